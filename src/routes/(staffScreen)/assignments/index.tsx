export { StaffAssignmentsScreen as default } from '@/features/homework/manage/screens';
