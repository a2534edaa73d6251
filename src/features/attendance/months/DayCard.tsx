import CalendarDays from 'lucide-react-native/icons/calendar-days';
import { Text, View } from 'react-native';
import type { NepaliDateParts } from '@/calendar/EventCalendar';
import { Pill } from '@/ui/Pill';
import { capitalised } from '@/ui/text';
import { Colors, FontSize, FontWeight, Radius, RoleColors, Shadow, Spacing } from '@/ui/tokens';
import type { AttendanceStatus } from './marks';

export type PressedDay = NepaliDateParts & { englishDate: string; status?: AttendanceStatus };

const BADGES = {
  present: ['#E8F8EE', '#198754'],
  absent: ['#FDECEC', '#D92D20'],
  late: ['#FFF8D6', '#8A6500'],
  none: ['#F2F2F7', '#6E6E73'],
} as const;
const two = (number: number) => String(number).padStart(2, '0');

/** The pressed day of the month in both calendars, and how it was marked. */
export function DayCard({ year, month, day, englishDate, status }: PressedDay) {
  return (
    <View
      role="status"
      aria-live="polite"
      style={{ ...Shadow.sm, gap: 6, padding: Spacing.base, borderRadius: Radius.lg, backgroundColor: Colors.surface }}
    >
      <View style={{ flexDirection: 'row', alignItems: 'center', gap: Spacing.sm }}>
        <CalendarDays size={18} color={RoleColors.Parent.primary} />
        <Text style={{ fontSize: FontSize.base, fontWeight: FontWeight.semibold, color: Colors.textSecondary }}>
          Selected Date
        </Text>
      </View>
      <Text style={{ fontSize: FontSize.md, fontWeight: FontWeight.bold, color: Colors.text }}>
        {year}-{two(month)}-{two(day)} B.S.
      </Text>
      <Text style={{ fontSize: FontSize.base, color: Colors.textSecondary }}>{englishDate} A.D.</Text>
      <View style={{ alignSelf: 'flex-start' }}>
        <Pill text={capitalised(status) || 'No attendance recorded'} colors={BADGES[status ?? 'none']} />
      </View>
    </View>
  );
}
