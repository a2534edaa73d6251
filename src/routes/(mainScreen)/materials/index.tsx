export { MaterialsScreen as default } from '@/features/learning/materials/MaterialsScreen';
