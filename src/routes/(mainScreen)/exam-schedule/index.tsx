export { StudentExamRoutine as default } from '@/features/exams/schedules';
