export { ParentExamRoutine as default } from '@/features/exams/schedules';
