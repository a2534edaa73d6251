export { PrincipalObservationsScreen as default } from '@/features/pastoral/observations/PrincipalObservationsScreen';
