import { PlainStack } from '@/ui/PlainStack';

// The stacks of homework and assignments. Their screens stand under the header of the role's stack, or draw their own.
export const NotificationsLayout = PlainStack;
export const StudentAssignmentsLayout = PlainStack;
export const ParentAssignmentsLayout = PlainStack;
export const ParentAssignmentDetailsLayout = PlainStack;
export const ParentHomeworkLayout = PlainStack;
export const ParentVacationHomeworkLayout = PlainStack;
export const ParentVacationHomeworkDetailLayout = PlainStack;
export const TeacherHomeworkLayout = PlainStack;
export const TeacherVacationHomeworkLayout = PlainStack;
export const TimeTableLayout = PlainStack;
