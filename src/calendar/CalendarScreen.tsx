import { StatusBar } from 'expo-status-bar';
import { BelowStatusBar } from '@/ui/BelowStatusBar';
import AcademicCalendarScreen from './AcademicCalendarScreen';
import CalendarView from './CalendarView';

/** The calendar of parents, principals and administrators. */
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

/** The teachers' calendar. It stands under the header of their stack, whose colour also fills the status bar. */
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
