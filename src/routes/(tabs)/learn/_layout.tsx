export { LearnLayout as default } from '@/features/learning/layouts';
