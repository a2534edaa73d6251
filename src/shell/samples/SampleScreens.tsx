// Three screens with fixed content, for showing the app to others. No button leads to them, only their addresses.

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
import { View } from 'react-native';
import { GlobalRefreshControl } from '@/common/GlobalRefreshControl';
import { usePageTitle } from '@/platform/usePageTitle';
import { Button } from '@/ui/Button';
import { Card, Line } from '@/ui/Card';
import { Fact } from '@/ui/Fact';
import { Figures } from '@/ui/Figures';
import { IconWords } from '@/ui/IconWords';
import { Page } from '@/ui/Page';
import { Photo } from '@/ui/Photo';
import { capitalised } from '@/ui/text';
import { Colors, Spacing, Tones } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { ATTENDANCE, PROFILE, TIMETABLE } from './data';

const BLUE = Tones.blue.icon;
/**
 * The keys are the status words used in the sample attendance, each with its icon and colour. A
 * new status there needs an entry here, or the lookup no longer passes the type check.
 */
const STATUS = {
  present: [CheckCircle2, '#22c55e'],
  absent: [XCircle, Colors.error],
} as const;

/**
 * The names must match the route files beside the layout. These titles appear in the header of the
 * stack; each screen gives SamplePage its title again for the browser, so the two have to be
 * changed together.
 */
export const MenuLayout = () => (
  <Stack>
    <Stack.Screen name="attendance" options={{ title: 'Attendance' }} />
    <Stack.Screen name="profile" options={{ title: 'My Profile' }} />
    <Stack.Screen name="timetable" options={{ title: 'Time Table' }} />
  </Stack>
);

/** Sets the title of the browser's tab, which the stack's header doesn't do. */
function SamplePage({ title, children }: { title: string; children: ReactNode }) {
  // Runs on the page and not in the layout, so the title follows the screen that is on display.
  usePageTitle(title);
  return (
    <Page reload={<GlobalRefreshControl />} gap="md">
      {children}
    </Page>
  );
}

/**
 * Groups content under an optional heading. Without a title no heading is drawn, so the card's gap
 * doesn't leave an empty space at the top.
 */
const SampleCard = ({ title, children }: { title?: string; children: ReactNode }) => (
  <Card style={{ gap: Spacing.md }}>
    {title ? (
      <Words heading size="md" bold>
        {title}
      </Words>
    ) : null}
    {children}
  </Card>
);

/**
 * The percentage is a fixed string and isn't worked out from the figures next to it. They agree
 * now, as 120 of 130 days is 92.31%, but a change to one has to be carried over to the other by
 * hand.
 */
export const SampleAttendanceScreen = () => (
  <SamplePage title="Attendance">
    <SampleCard>
      <View style={{ alignItems: 'center' }}>
        <Words size="4xl" bold color={BLUE}>{`${ATTENDANCE.percentage}%`}</Words>
        <Words size="sm" quiet>
          Attendance
        </Words>
      </View>
      <Figures items={ATTENDANCE.figures} style={divided} />
    </SampleCard>
    <SampleCard title="Recent Attendance">
      {ATTENDANCE.recent.map(([date, status]) => {
        // The name starts with a capital because JSX takes a tag in lower case for a built-in
        // element, not for a variable that holds a component.
        const [Picture, color] = STATUS[status];
        // The date is the key, so each day may appear just once in the list. The style draws a
        // line above every row, the first included, which parts it from the heading.
        return (
          <Line key={date} gap="md" style={divided}>
            <Calendar size={18} color={Colors.textSecondary} />
            <Words style={{ flex: 1 }}>{date}</Words>
            <Picture size={18} color={color} />
            <Words color={color}>{capitalised(status)}</Words>
          </Line>
        );
      })}
    </SampleCard>
  </SamplePage>
);

/**
 * Reads everything from PROFILE except the word "Student" and the headings, which are written
 * here. The initials are a field of their own there and don't follow from the name, so a new name
 * needs new initials as well.
 */
export const SampleProfileScreen = () => (
  <SamplePage title="My Profile">
    <SampleCard>
      <View style={{ alignItems: 'center', gap: Spacing.xs }}>
        <Photo initials={PROFILE.initials} color={Colors.textOnPrimary} background={BLUE} size={88} />
        <Words heading size="2xl" bold>
          {PROFILE.name}
        </Words>
        <Words size="sm" quiet>
          Student
        </Words>
      </View>
    </SampleCard>
    <SampleCard title="Personal Information">
      <Fact icon={Mail} tint={BLUE} label="Email" value={PROFILE.email} />
      <Fact icon={Phone} tint={BLUE} label="Phone" value={PROFILE.phone} />
      <Fact icon={MapPin} tint={BLUE} label="Address" value={PROFILE.address} />
    </SampleCard>
    <SampleCard title="Academic Information">
      <Fact icon={Book} tint={BLUE} label="Class" value={PROFILE.className} />
      <Fact icon={Calendar} tint={BLUE} label="Roll Number" value={PROFILE.rollNumber} />
    </SampleCard>
    <Button label="Edit Profile" color={BLUE} onPress={() => {}} />
  </SamplePage>
);

/**
 * Draws one card for the day and then one for each period, in the order of the data; nothing is
 * sorted here. The periods are taken apart by position, and the time serves as the key, so two
 * periods with the same time would clash.
 */
export const SampleTimetableScreen = () => (
  <SamplePage title="Time Table">
    <SampleCard>
      <Words heading size="2xl" bold>
        {TIMETABLE.day}
      </Words>
      <Words size="sm" quiet>
        {TIMETABLE.date}
      </Words>
    </SampleCard>
    {TIMETABLE.periods.map(([time, subject, teacher, room]) => (
      <SampleCard key={time}>
        <IconWords icon={Clock}>{time}</IconWords>
        <View style={{ gap: Spacing.xs, paddingLeft: Spacing.lg }}>
          <IconWords icon={BookOpen} tint={BLUE}>
            {subject}
          </IconWords>
          <View style={{ paddingLeft: 30 }}>
            <Words size="sm" quiet>
              {teacher}
            </Words>
            <Words size="sm" quiet>
              {room}
            </Words>
          </View>
        </View>
      </SampleCard>
    ))}
  </SamplePage>
);

/**
 * Shared by the figures and the rows of the attendance screen. It stands below them in the file,
 * which works because they read it only when they render, after the whole module has run.
 */
const divided = { paddingTop: Spacing.md, borderTopWidth: 1, borderColor: Colors.border } as const;
