export { PrincipalExamRoutineDetail as default } from '@/features/exams/schoolRoutines';
