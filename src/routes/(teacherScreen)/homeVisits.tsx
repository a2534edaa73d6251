export { HomeVisitScreen as default } from '@/features/pastoral/visits/HomeVisitScreen';
