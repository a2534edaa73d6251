export { PrincipalDetailsScreen as default } from '@/features/people/management/details';
