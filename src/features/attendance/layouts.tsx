import { Stack } from 'expo-router';

export { PlainStack as AttendanceLayout } from '@/ui/PlainStack';

/** A list and the student behind each of its rows. The stack around them, or they themselves, draw the header. */
export const ParentAttendanceLayout = () => <Stack screenOptions={{ headerShown: false }} />;
export const StudentAttendanceLayout = ParentAttendanceLayout;
