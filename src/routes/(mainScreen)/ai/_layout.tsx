export { AILayout as default } from '@/features/learning/layouts';
