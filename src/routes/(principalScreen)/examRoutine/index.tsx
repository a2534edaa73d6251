export { PrincipalExamRoutine as default } from '@/features/exams/schoolSchedules';
