export { TeacherExamRoutineDetail as default } from '@/features/exams/schoolRoutines';
