export { ChildExamRoutine as default } from '@/features/exams/schedules';
