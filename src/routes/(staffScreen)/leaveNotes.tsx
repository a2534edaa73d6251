export { OwnLeaveNoteManager as default } from '@/features/pastoral/leave/OwnLeaveNoteManager';
