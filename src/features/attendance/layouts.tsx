import { Stack } from 'expo-router';
import { Colors } from '@/ui/tokens';

/** Screens that draw their own header or stand under that of the stack around them. */
export const AttendanceLayout = () => (
  <Stack screenOptions={{ headerShown: false, contentStyle: { backgroundColor: Colors.background } }} />
);

/** A list of students, and the months of the one that was pressed. */
export const ParentAttendanceLayout = AttendanceLayout;
export const StudentAttendanceLayout = AttendanceLayout;

/** The hub of administrators and staff. */
export const AttendanceModuleLayout = AttendanceLayout;
