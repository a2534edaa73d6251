export { ParentLeaveApplyLayout as default } from '@/features/pastoral/layouts';
