export { LeaveApplyScreen as default } from '@/features/pastoral/leave/ParentLeaveNoteManager';
