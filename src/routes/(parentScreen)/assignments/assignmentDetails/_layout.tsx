export { ParentAssignmentDetailsLayout as default } from '@/features/homework/layouts';
