export { NewsLayout as default } from '@/features/learning/layouts';
