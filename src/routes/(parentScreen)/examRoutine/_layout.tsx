export { ParentExamRoutineLayout as default } from '@/features/exams/layouts';
