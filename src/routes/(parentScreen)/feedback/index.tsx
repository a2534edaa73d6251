export { ParentFeedbackApp as default } from '@/features/pastoral/feedback/ParentFeedbackApp';
