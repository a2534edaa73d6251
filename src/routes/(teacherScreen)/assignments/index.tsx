export { TeacherAssignmentsScreen as default } from '@/features/homework/manage/screens';
