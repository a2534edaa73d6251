export { LeaveNotesScreen as default } from '@/features/pastoral/leave/OwnLeaveNoteManager';
