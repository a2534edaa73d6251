/*
 * Shows one day as a status region, so that a screen reader announces another day without moving
 * the focus. The card keeps no state. `StudentMonths` puts the day together from a press in the
 * calendar, and drops it when the month changes.
 */
import CalendarDays from 'lucide-react-native/icons/calendar-days';
import type { NepaliDateParts } from '@/calendar/EventCalendar';
import { twoDigits } from '@/core/schoolTime';
import { Card } from '@/ui/Card';
import { IconWords } from '@/ui/IconWords';
import { Pill } from '@/ui/Pill';
import { capitalised } from '@/ui/text';
import { Words } from '@/ui/Words';
import type { AttendanceStatus } from './marks';

/**
 * `status` is missing on a day without a mark. The pill then takes the colours of `none` and says
 * so in words.
 */
export type PressedDay = NepaliDateParts & { englishDate: string; status?: AttendanceStatus };

const BADGES = {
  present: ['#E8F8EE', '#198754'],
  absent: ['#FDECEC', '#D92D20'],
  late: ['#FFF8D6', '#8A6500'],
  none: ['#F2F2F7', '#6E6E73'],
} as const;
/** The day that was pressed in the calendar: its Nepali and its English date, and the student's mark. */
export function DayCard({ year, month, day, englishDate, status }: PressedDay) {
  return (
    <Card role="status" aria-live="polite" style={{ gap: 6 }}>
      <IconWords icon={CalendarDays} tint strong quiet>
        Selected Date
      </IconWords>
      <Words size="md" bold>
        {year}-{twoDigits(month)}-{twoDigits(day)} B.S.
      </Words>
      <Words quiet>{englishDate} A.D.</Words>
      <Pill
        text={capitalised(status) || 'No attendance recorded'}
        colors={BADGES[status ?? 'none']}
        style={{ alignSelf: 'flex-start' }}
      />
    </Card>
  );
}
