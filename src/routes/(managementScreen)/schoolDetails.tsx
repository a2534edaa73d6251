export { SchoolDetailsScreen as default } from '@/features/people/management/details';
