export { TeacherFeedbackScreen as default } from '@/features/pastoral/feedback/TeacherFeedbackScreen';
