export { MaterialDetailsScreen as default } from '@/features/learning/materials/MaterialDetailsScreen';
