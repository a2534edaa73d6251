export { FeedbackLayout as default } from '@/features/pastoral/layouts';
