export { ExtraLearningScreen as default } from '@/features/learning/extra/ExtraLearningScreen';
