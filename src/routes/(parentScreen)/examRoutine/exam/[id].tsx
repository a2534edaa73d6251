export { ParentExamRoutineDetail as default } from '@/features/exams/ExamRoutine';
