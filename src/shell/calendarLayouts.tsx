import { titledStack } from '@/common/headers/titledStack';

export { PlainStack as ParentCalendarLayout, PlainStack as StudentAcademicCalendarLayout } from '@/ui/PlainStack';

/** The teachers' stack shows no header of its own above this route. */
export const TeacherAcademicCalendarLayout = titledStack('Teacher', { index: 'Academic Calendar' });
