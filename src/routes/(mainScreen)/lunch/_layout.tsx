export { LunchLayout as default } from '@/features/services/layouts';
