export { LearnScreen as default } from '@/features/learning/skills/LearnScreen';
