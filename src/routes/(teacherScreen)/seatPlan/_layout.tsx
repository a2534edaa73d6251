export { SeatPlanLayout as default } from '@/features/exams/layouts';
