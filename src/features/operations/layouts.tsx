/*
 * Names the stacks around these screens: a titled one for the class routine, and one shared plain
 * stack under seven names.
 */
import { titledStack } from '@/common/headers/titledStack';

export const ClassRoutineLayout = titledStack('Parent', { index: 'Class Routine' });

export {
  PlainStack as AIHomeworkLayout,
  PlainStack as OnlineClassLayout,
  PlainStack as PrincipalDaybookLayout,
  PlainStack as PrincipalLiveClassLayout,
  PlainStack as PrincipalTasksLayout,
  PlainStack as StaffTasksLayout,
  PlainStack as TeacherTasksLayout,
} from '@/ui/PlainStack';
