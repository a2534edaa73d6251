export { PrincipalLeaveApprovalList as default } from '@/features/pastoral/leave/PrincipalLeaveApprovalList';
