/*
 * Gives the signed-in student's figures for the year and leaves the turning of months and the
 * calendar to StudentMonths. StudentMonths calls the function in its above prop with the year's
 * figures, which may be missing. Without them the three cards show 0, 0 and 0%, a note explains
 * that nothing is recorded yet, and AttendanceWarning draws nothing.
 */
import CalendarDays from 'lucide-react-native/icons/calendar-days';
import CheckCircle from 'lucide-react-native/icons/circle-check';
import XCircle from 'lucide-react-native/icons/circle-x';
import TrendingUp from 'lucide-react-native/icons/trending-up';
import { View } from 'react-native';
import type { Icon } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { Colors, Spacing, Tones } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { AttendanceWarning, NoteCard } from './overall';
import { ownMonths, StudentMonths } from './StudentMonths';

/**
 * In calendar order, because a month is found by its position: month 4 of 2082 is headed "Shrawan
 * 2082", the fourth entry.
 */
const MONTHS = [
  'Baisakh',
  'Jestha',
  'Ashadh',
  'Shrawan',
  'Bhadra',
  'Ashwin',
  'Kartik',
  'Mangsir',
  'Poush',
  'Magh',
  'Falgun',
  'Chaitra',
];

/** The signed-in student's attendance month by month. */
export const StudentOwnAttendanceScreen = () => (
  <StudentMonths
    source={ownMonths}
    monthNames={MONTHS}
    always
    above={(overall) => (
      <>
        <View style={{ flexDirection: 'row', gap: Spacing.sm }}>
          <Sum icon={CheckCircle} color={Tones.emerald.icon} label="Present" value={overall?.totalClassAttended || 0} />
          <Sum icon={XCircle} color={Tones.rose.icon} label="Absent" value={overall?.totalClassMissed || 0} />
          <Sum icon={TrendingUp} color={Colors.primary} label="Average" value={`${overall?.averageAttendance || 0}%`} />
        </View>
        {overall ? null : (
          <NoteCard
            icon={CalendarDays}
            title="No attendance records yet"
            text="Daily status and monthly summaries will appear here once your school records attendance."
          />
        )}
        <AttendanceWarning
          overall={overall}
          text="Your attendance is below 85%. Regular attendance is required for academic progress."
        />
      </>
    )}
  />
);

/**
 * The two counts come as they are, while the average is already a text with its percent sign, so
 * the value may be either.
 */
type SumProps = { icon: Icon; color: string; label: string; value: string | number };

/**
 * The icon is renamed to Picture because JSX takes a tag in lower case for a built-in element.
 * With flex 1 the three cards share the row equally, and accessible lets a screen reader read
 * figure and label as one.
 */
const Sum = ({ icon: Picture, color, label, value }: SumProps) => (
  <Card accessible style={{ flex: 1, alignItems: 'center', gap: Spacing.xs, padding: Spacing.md }}>
    <Picture size={22} color={color} />
    <Words size="xl" bold>
      {value}
    </Words>
    <Words size="sm" quiet>
      {label}
    </Words>
  </Card>
);
