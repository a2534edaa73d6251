import { StatusBar } from 'expo-status-bar';
import { View } from 'react-native';
import { SafeAreaView } from 'react-native-safe-area-context';
import CalendarView from './CalendarView';

/** Students see no header above the calendar. */
export const StudentCalendarScreen = () => (
  <SafeAreaView edges={['top', 'bottom']} style={{ flex: 1 }}>
    <StatusBar style="dark" />
    <CalendarView />
  </SafeAreaView>
);

export const ParentCalendarScreen = () => (
  <View style={{ flex: 1 }}>
    <CalendarView />
  </View>
);

/** Stands under the header of the teachers' stack, which fills the status bar with their colour. */
export const TeacherCalendarScreen = () => (
  <View style={{ flex: 1, backgroundColor: '#FFFFFF' }}>
    <StatusBar style="light" />
    <CalendarView />
  </View>
);

/** The principals' and the administrators'. */
export const PrincipalCalendarScreen = () => (
  <SafeAreaView edges={['top', 'bottom']} style={{ flex: 1 }}>
    <CalendarView />
  </SafeAreaView>
);
