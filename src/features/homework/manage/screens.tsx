// The five screens on which teachers and staff set homework and assignments.
import { StatusBar } from 'expo-status-bar';
import type { ReactNode } from 'react';
import { BelowStatusBar } from '@/ui/BelowStatusBar';
import { assignment, dailyHomework, vacationHomework } from './kinds';
import { WorkManager } from './WorkManager';

/**
 * Puts a screen inside BelowStatusBar and asks for dark status bar content. Only the vacation
 * homework and staff assignment screens are wrapped in it.
 */
const AtTop = ({ children }: { children: ReactNode }) => (
  <BelowStatusBar>
    <StatusBar style="dark" />
    {children}
  </BelowStatusBar>
);

export const HomeworkScreen = () => <WorkManager kind={dailyHomework} />;

export const VacationHomeworkScreen = () => (
  <AtTop>
    <WorkManager kind={vacationHomework} />
  </AtTop>
);

const AssignmentManager = () => <WorkManager kind={assignment} />;

/**
 * Both names are one component, so a change to AssignmentManager reaches both screens, and the
 * staff screen too, which wraps it.
 */
export { AssignmentManager as AssignmentScreen, AssignmentManager as TeacherAssignmentsScreen };

export const StaffAssignmentsScreen = () => (
  <AtTop>
    <AssignmentManager />
  </AtTop>
);
