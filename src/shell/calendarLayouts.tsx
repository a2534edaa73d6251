import { Stack } from 'expo-router';
import { QuickAccessHeader } from './QuickAccessHeader';

export { PlainStack as ParentCalendarLayout, PlainStack as StudentAcademicCalendarLayout } from '@/ui/PlainStack';

const HEADER = { title: 'Academic Calendar', role: 'Teacher' } as const;

/** The teachers' stack shows no header of its own above this route. */
export const TeacherAcademicCalendarLayout = () => (
  <Stack>
    <Stack.Screen name="index" options={{ header: () => <QuickAccessHeader {...HEADER} /> }} />
  </Stack>
);
