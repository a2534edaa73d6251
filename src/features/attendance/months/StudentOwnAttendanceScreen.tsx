import CalendarClock from 'lucide-react-native/icons/calendar-clock';
import CalendarDays from 'lucide-react-native/icons/calendar-days';
import CheckCircle from 'lucide-react-native/icons/circle-check';
import XCircle from 'lucide-react-native/icons/circle-x';
import TrendingUp from 'lucide-react-native/icons/trending-up';
import { Text, View } from 'react-native';
import type { Icon } from '@/ui/Button';
import { Colors, FontSize, FontWeight, Radius, Shadow, Spacing } from '@/ui/tokens';
import { AttendanceWarning, NoteCard } from './overall';
import { ownMonths, StudentMonths } from './StudentMonths';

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

/** A student's own months. They stand there from the first school day on, before anything has been marked. */
export const StudentOwnAttendanceScreen = () => (
  <StudentMonths
    source={ownMonths}
    monthNames={MONTHS}
    always
    above={(overall, failed) => (
      <>
        <View style={{ flexDirection: 'row', gap: Spacing.sm }}>
          <Card icon={CheckCircle} color="#059669" label="Present" value={overall?.totalClassAttended || 0} />
          <Card icon={XCircle} color="#E11D48" label="Absent" value={overall?.totalClassMissed || 0} />
          <Card
            icon={TrendingUp}
            color={Colors.primary}
            label="Average"
            value={`${overall?.averageAttendance || 0}%`}
          />
        </View>
        {overall ? null : failed ? (
          <NoteCard
            icon={CalendarClock}
            title="Attendance data unavailable"
            text="We could not load records right now, but the attendance view is ready."
          />
        ) : (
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

type CardProps = { icon: Icon; color: string; label: string; value: string | number };

const Card = ({ icon: Picture, color, label, value }: CardProps) => (
  <View
    accessible
    style={{
      ...Shadow.sm,
      flex: 1,
      alignItems: 'center',
      gap: Spacing.xs,
      padding: Spacing.md,
      borderRadius: Radius.lg,
      backgroundColor: Colors.surface,
    }}
  >
    <Picture size={22} color={color} />
    <Text style={{ fontSize: FontSize.xl, fontWeight: FontWeight.bold, color: Colors.text }}>{value}</Text>
    <Text style={{ fontSize: FontSize.sm, color: Colors.textSecondary }}>{label}</Text>
  </View>
);
