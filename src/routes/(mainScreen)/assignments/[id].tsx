export { StudentAssignmentDetailScreen as default } from '@/features/homework/details/screens';
