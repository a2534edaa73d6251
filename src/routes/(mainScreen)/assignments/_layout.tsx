export { StudentAssignmentsLayout as default } from '@/features/homework/layouts';
