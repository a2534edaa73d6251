export { SeatPlanDetailScreen as default } from '@/features/exams/seats/SeatPlanDetailScreen';
