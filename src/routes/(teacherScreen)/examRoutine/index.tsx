export { TeacherExamRoutine as default } from '@/features/exams/schoolSchedules';
