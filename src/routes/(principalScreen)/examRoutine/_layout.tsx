export { PrincipalExamRoutineLayout as default } from '@/features/exams/layouts';
