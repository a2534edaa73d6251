// Three screens with fixed content, for showing the app. Nothing leads to them but their own addresses.
import { Stack } from 'expo-router';
import Book from 'lucide-react-native/icons/book';
import BookOpen from 'lucide-react-native/icons/book-open';
import Calendar from 'lucide-react-native/icons/calendar';
import CheckCircle2 from 'lucide-react-native/icons/circle-check';
import XCircle from 'lucide-react-native/icons/circle-x';
import Clock from 'lucide-react-native/icons/clock';
import Mail from 'lucide-react-native/icons/mail';
import MapPin from 'lucide-react-native/icons/map-pin';
import Phone from 'lucide-react-native/icons/phone';
import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { Button, type Icon } from '@/ui/Button';
import { capitalised } from '@/ui/text';
import { Colors, FontSize, FontWeight, Radius, Shadow, Spacing } from '@/ui/tokens';
import { GlobalRefreshControl } from '../GlobalRefreshControl';
import { ATTENDANCE, PROFILE, TIMETABLE } from './data';

const BLUE = '#2563EB';
const STATUS = {
  present: [CheckCircle2, '#22c55e'],
  absent: [XCircle, '#ef4444'],
} as const;

export const MenuLayout = () => (
  <Stack>
    <Stack.Screen name="attendance" options={{ title: 'Attendance' }} />
    <Stack.Screen name="profile" options={{ title: 'My Profile' }} />
    <Stack.Screen name="timetable" options={{ title: 'Time Table' }} />
  </Stack>
);

const Page = ({ children }: { children: ReactNode }) => (
  <ScrollView
    style={{ backgroundColor: Colors.background }}
    contentContainerStyle={{ gap: Spacing.md, padding: Spacing.base }}
    refreshControl={<GlobalRefreshControl />}
  >
    {children}
  </ScrollView>
);

const SampleCard = ({ title, children }: { title?: string; children: ReactNode }) => (
  <View style={styles.card}>
    {title ? (
      <Text role="heading" style={styles.title}>
        {title}
      </Text>
    ) : null}
    {children}
  </View>
);

type LineProps = { icon: Icon; color?: string; caption?: string; text: string };
const Line = ({ icon: Picture, color = BLUE, caption, text }: LineProps) => (
  <View style={styles.line}>
    <Picture size={18} color={color} />
    <View style={{ flexShrink: 1 }}>
      {caption ? <Text style={styles.quiet}>{caption}</Text> : null}
      <Text style={styles.text}>{text}</Text>
    </View>
  </View>
);

export const SampleAttendanceScreen = () => (
  <Page>
    <SampleCard>
      <View style={{ alignItems: 'center' }}>
        <Text style={styles.large}>{ATTENDANCE.percentage}%</Text>
        <Text style={styles.quiet}>Attendance</Text>
      </View>
      <View style={[styles.row, styles.divided]}>
        {ATTENDANCE.figures.map(([caption, days]) => (
          <View key={caption} style={{ flex: 1, alignItems: 'center' }}>
            <Text style={styles.title}>{days}</Text>
            <Text style={styles.quiet}>{caption}</Text>
          </View>
        ))}
      </View>
    </SampleCard>
    <SampleCard title="Recent Attendance">
      {ATTENDANCE.recent.map(([date, status]) => {
        const [Picture, color] = STATUS[status];
        return (
          <View key={date} style={[styles.row, styles.divided]}>
            <Line icon={Calendar} color={Colors.textSecondary} text={date} />
            <View style={[styles.line, { gap: Spacing.xs }]}>
              <Picture size={18} color={color} />
              <Text style={[styles.text, { color }]}>{capitalised(status)}</Text>
            </View>
          </View>
        );
      })}
    </SampleCard>
  </Page>
);

export const SampleProfileScreen = () => (
  <Page>
    <SampleCard>
      <View style={{ alignItems: 'center', gap: Spacing.xs }}>
        <View aria-hidden style={styles.badge}>
          <Text style={styles.initials}>{PROFILE.initials}</Text>
        </View>
        <Text role="heading" style={styles.name}>
          {PROFILE.name}
        </Text>
        <Text style={styles.quiet}>Student</Text>
      </View>
    </SampleCard>
    <SampleCard title="Personal Information">
      <Line icon={Mail} caption="Email" text={PROFILE.email} />
      <Line icon={Phone} caption="Phone" text={PROFILE.phone} />
      <Line icon={MapPin} caption="Address" text={PROFILE.address} />
    </SampleCard>
    <SampleCard title="Academic Information">
      <Line icon={Book} caption="Class" text={PROFILE.className} />
      <Line icon={Calendar} caption="Roll Number" text={PROFILE.rollNumber} />
    </SampleCard>
    <Button label="Edit Profile" color={BLUE} onPress={() => {}} />
  </Page>
);

export const SampleTimetableScreen = () => (
  <Page>
    <SampleCard>
      <Text role="heading" style={styles.name}>
        {TIMETABLE.day}
      </Text>
      <Text style={styles.quiet}>{TIMETABLE.date}</Text>
    </SampleCard>
    {TIMETABLE.periods.map(([time, subject, teacher, room]) => (
      <SampleCard key={time}>
        <Line icon={Clock} color={Colors.textSecondary} text={time} />
        <View style={{ gap: Spacing.xs, paddingLeft: Spacing.lg }}>
          <Line icon={BookOpen} text={subject} />
          <View style={{ paddingLeft: 30 }}>
            <Text style={styles.quiet}>{teacher}</Text>
            <Text style={styles.quiet}>{room}</Text>
          </View>
        </View>
      </SampleCard>
    ))}
  </Page>
);

const styles = StyleSheet.create({
  card: {
    ...Shadow.sm,
    gap: Spacing.md,
    padding: Spacing.base,
    borderRadius: Radius.lg,
    backgroundColor: Colors.surface,
  },
  title: { fontSize: FontSize.md, fontWeight: FontWeight.bold, color: Colors.text },
  large: { fontSize: 40, fontWeight: FontWeight.extraBold, color: BLUE },
  name: { fontSize: FontSize['2xl'], fontWeight: FontWeight.bold, color: Colors.text },
  text: { fontSize: FontSize.base, fontWeight: FontWeight.medium, color: Colors.text },
  quiet: { fontSize: FontSize.sm, color: Colors.textSecondary },
  row: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  divided: { paddingTop: Spacing.md, borderTopWidth: 1, borderColor: Colors.border },
  line: { flexDirection: 'row', alignItems: 'center', gap: Spacing.md, flexShrink: 1 },
  badge: {
    width: 88,
    height: 88,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: Radius.full,
    backgroundColor: BLUE,
  },
  initials: { fontSize: FontSize['3xl'], fontWeight: FontWeight.bold, color: Colors.textOnPrimary },
});
