import { StatusBar } from 'expo-status-bar';
import { BelowStatusBar } from '@/ui/BelowStatusBar';
import AcademicCalendarScreen from './AcademicCalendarScreen';
import CalendarView from './CalendarView';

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
  <>
    <StatusBar style="light" />
    <CalendarView />
  </>
);

export const StaffAcademicCalendarScreen = () => (
  <BelowStatusBar>
    <StatusBar style="dark" />
    <AcademicCalendarScreen />
  </BelowStatusBar>
);
