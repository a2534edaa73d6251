export { ChildAssignmentsScreen as default } from '@/features/homework/parent/ChildAssignmentsScreen';
