export { TeacherResultDetailsScreen as default } from '@/features/results/ledgers/details';
