export { TeacherExamRoutineLayout as default } from '@/features/exams/layouts';
