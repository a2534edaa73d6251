export { LunchScreen as default } from '@/features/services/lunch/LunchScreen';
