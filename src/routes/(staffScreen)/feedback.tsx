export { StaffFeedbackScreen as default } from '@/features/pastoral/feedback/PrincipalFeedbackScreen';
