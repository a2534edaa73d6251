import { StatusBar } from 'expo-status-bar';
import type { ReactNode } from 'react';
import { type Edges, SafeAreaView } from 'react-native-safe-area-context';
import { Colors } from '@/ui/tokens';
import AcademicCalendarScreen from './AcademicCalendarScreen';
import CalendarView from './CalendarView';

/** Keeps a calendar without a header above it clear of the status bar. */
const BelowStatusBar = ({ edges = ['top', 'bottom'], children }: { edges?: Edges; children: ReactNode }) => (
  <SafeAreaView edges={edges} style={{ flex: 1, backgroundColor: Colors.background }}>
    {children}
  </SafeAreaView>
);

/** The parents', the principals' and the administrators'. */
export const CalendarScreen = () => (
  <BelowStatusBar>
    <CalendarView />
  </BelowStatusBar>
);

export const StudentCalendarScreen = () => (
  <BelowStatusBar>
    <StatusBar style="dark" />
    <CalendarView />
  </BelowStatusBar>
);

/** Stands under the header of the teachers' stack, which fills the status bar with their colour. */
export const TeacherCalendarScreen = () => (
  <SafeAreaView edges={['bottom']} style={{ flex: 1, backgroundColor: Colors.surface }}>
    <StatusBar style="light" />
    <CalendarView />
  </SafeAreaView>
);

export const StaffAcademicCalendarScreen = () => (
  <BelowStatusBar edges={['top']}>
    <StatusBar style="dark" />
    <AcademicCalendarScreen />
  </BelowStatusBar>
);
