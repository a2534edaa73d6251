export { ParentAssignmentDetailScreen as default } from '@/features/homework/details/screens';
