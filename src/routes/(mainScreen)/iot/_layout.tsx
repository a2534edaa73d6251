export { IOTLayout as default } from '@/features/learning/layouts';
