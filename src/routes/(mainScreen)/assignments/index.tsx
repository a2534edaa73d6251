export { StudentAssignmentsScreen as default } from '@/features/homework/student/StudentAssignmentsScreen';
