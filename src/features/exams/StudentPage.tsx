import type { ReactNode } from 'react';
import { View } from 'react-native';
import { QuickAccessHeader } from '@/common/headers/QuickAccessHeader';

/** The students' stack shows no header above their examinations. */
export const StudentPage = ({ children }: { children: ReactNode }) => (
  <View style={{ flex: 1 }}>
    <QuickAccessHeader title="Exam Routine" role="Student" />
    {children}
  </View>
);
