import { Stack } from 'expo-router';
import { SafeAreaView } from 'react-native-safe-area-context';
import { Colors } from '@/ui/tokens';

/** The attendance of administrators and staff: a hub and what only they open from it. */
export const AttendanceModuleLayout = () => (
  <SafeAreaView edges={['top']} style={{ flex: 1, backgroundColor: Colors.surface }}>
    <Stack screenOptions={{ headerShown: false, contentStyle: { backgroundColor: Colors.background } }} />
  </SafeAreaView>
);
