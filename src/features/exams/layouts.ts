export {
  PlainStack as ExaminationModuleLayout,
  PlainStack as ExamLayout,
  PlainStack as ParentExamRoutineLayout,
} from '@/ui/PlainStack';
