export { SeatPlanScreen as default } from '@/features/exams/seats/SeatPlanScreen';
