export { ParentAssignmentsScreen as default } from '@/features/homework/parent/children';
