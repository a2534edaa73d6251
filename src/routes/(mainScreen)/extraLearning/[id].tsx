export { ExtraLearningDetail as default } from '@/features/learning/extra/ExtraLearningDetail';
