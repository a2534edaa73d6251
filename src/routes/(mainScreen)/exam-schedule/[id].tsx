export { StudentExamRoutineDetail as default } from '@/features/exams/ExamRoutine';
