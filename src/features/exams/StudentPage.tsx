import type { ReactNode } from 'react';
import { View } from 'react-native';
import { QuickAccessHeader } from '@/common/headers/QuickAccessHeader';

/** A page with the header for students' examinations, since the students' stack has none for them. */
export const StudentPage = ({ children }: { children: ReactNode }) => (
  <View style={{ flex: 1 }}>
    <QuickAccessHeader title="Exam Routine" role="Student" />
    {children}
  </View>
);
