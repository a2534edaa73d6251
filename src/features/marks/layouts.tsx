import { titledStack } from '@/common/headers/titledStack';
import { PlainStack } from '@/ui/PlainStack';

// The stacks of marks entry. Most of their screens stand under the header of the teacher's stack.
export const AddResultLayout = PlainStack;
export const ResultV2Layout = PlainStack;
export const CasMarksEntryLayout = PlainStack;
export const CasLayout = titledStack('Teacher', {
  objectiveSetup: 'CAS Objective Setup',
  marksEntry: 'CAS Marks Entry',
});
