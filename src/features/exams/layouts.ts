/*
 * Chooses the navigation stack around each group of exam screens: an office stack for
 * administrators, titled stacks for teachers, and plain stacks elsewhere.
 */
import { titledStack } from '@/common/headers/titledStack';
import { officeStack } from '@/shell/OfficeStack';

export const ExaminationModuleLayout = officeStack('Admin');
export {
  PlainStack as ExamLayout,
  PlainStack as ParentExamRoutineLayout,
  PlainStack as PrincipalExamRoutineLayout,
} from '@/ui/PlainStack';
export const TeacherExamRoutineLayout = titledStack('Teacher', { index: 'Exam Routine' });
export const SeatPlanLayout = titledStack('Teacher', { index: 'Seat Plan' });
