import { titledStack } from '@/common/headers/titledStack';
import { PlainStack } from '@/ui/PlainStack';

// The stacks of the screens for entering marks. Most have no header of their own, since the teacher's stack shows one.
export const AddResultLayout = PlainStack;
export const ResultV2Layout = PlainStack;
export const CasMarksEntryLayout = PlainStack;
export const CasLayout = titledStack('Teacher', {
  objectiveSetup: 'CAS Objective Setup',
  marksEntry: 'CAS Marks Entry',
});
