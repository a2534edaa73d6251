import { titledStack } from '@/common/headers/titledStack';

export { PlainStack as ParentCalendarLayout, PlainStack as StudentAcademicCalendarLayout } from '@/ui/PlainStack';

/** Gives the teachers' academic calendar its header, since the teachers' stack has none for it. */
export const TeacherAcademicCalendarLayout = titledStack('Teacher', { index: 'Academic Calendar' });
