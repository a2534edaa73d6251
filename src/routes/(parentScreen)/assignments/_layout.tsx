export { ParentAssignmentsLayout as default } from '@/features/homework/layouts';
