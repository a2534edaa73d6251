export { PrincipalFeedbackScreen as default } from '@/features/pastoral/feedback/PrincipalFeedbackScreen';
