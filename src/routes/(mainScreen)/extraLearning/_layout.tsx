export { ExtraLearningLayout as default } from '@/features/learning/layouts';
