// The five routes on which teachers and staff set homework and assignments.
import { StatusBar } from 'expo-status-bar';
import type { ReactNode } from 'react';
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Colors } from '@/ui/tokens';
import { assignment, dailyHomework, vacationHomework } from './kinds';
import { WorkManager } from './WorkManager';

/** Keeps clear of the status bar where no header stands over the screen. */
function AtTop({ children }: { children: ReactNode }) {
  const { top } = useSafeAreaInsets();
  return (
    <View style={{ flex: 1, paddingTop: top, backgroundColor: Colors.background }}>
      <StatusBar style="dark" />
      {children}
    </View>
  );
}

export const HomeworkScreen = () => <WorkManager kind={dailyHomework} />;

export const VacationHomeworkScreen = () => (
  <AtTop>
    <WorkManager kind={vacationHomework} />
  </AtTop>
);

const AssignmentManager = () => <WorkManager kind={assignment} />;

export { AssignmentManager as AssignmentScreen, AssignmentManager as TeacherAssignmentsScreen };

export const StaffAssignmentsScreen = () => (
  <AtTop>
    <AssignmentManager />
  </AtTop>
);
