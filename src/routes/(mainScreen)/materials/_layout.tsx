export { MaterialsLayout as default } from '@/features/learning/layouts';
