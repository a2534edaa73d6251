export { ParentObservationsScreen as default } from '@/features/pastoral/ParentObservationsScreen';
