export { PlainStack as ExamLayout, PlainStack as ParentExamRoutineLayout } from '@/ui/PlainStack';
