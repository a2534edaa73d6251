// The days in the form of each kind of set work.

import CalendarDays from 'lucide-react-native/icons/calendar-days';
import Clock from 'lucide-react-native/icons/clock';
import { DayButton } from '@/calendar/DayButton';
import { numericDay } from '@/calendar/written';
import { formatKathmanduDateKey, formatUtcClockTime, schoolMoment } from '@/core/schoolTime';
import { DateInput, type DateInputProps } from '@/platform/DateInput';
import type { Icon } from '@/ui/Button';
import { Line } from '@/ui/Card';
import { Colors, Radius, Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';

/** What is typed and picked in a form, by the names that the server gives it. What a kind doesn't have stays empty. */
export type Draft = Record<
  'title' | 'description' | 'points' | 'dueDate' | 'dueTime' | 'startDate' | 'endDate' | 'vacationType',
  string
>;
export type DaysProps = { draft: Draft; onChange: (change: Partial<Draft>) => void };

type PickedProps = Pick<DateInputProps, 'label' | 'mode' | 'value' | 'onValue'> & { icon?: Icon; text: string };

/** Half a line that shows a day or a time, and opens what changes it. */
const Picked = ({ label, icon: Picture = CalendarDays, text, ...input }: PickedProps) => (
  <DateInput {...input} label={text ? `${label}, ${text}` : label} style={{ flex: 1, gap: Spacing.xs }}>
    <Words size="sm" strong quiet>
      {label}
    </Words>
    <Line style={frame}>
      <Picture size={18} color={Colors.textSecondary} />
      <Words size="md" lines={1}>
        {text}
      </Words>
    </Line>
  </DateInput>
);
const frame = {
  minHeight: 48,
  paddingHorizontal: Spacing.md,
  borderWidth: 1,
  borderColor: Colors.border,
  borderRadius: Radius.md,
};

const Day = (picked: Omit<PickedProps, 'text'>) => (
  <Picked {...picked} text={picked.value && numericDay(picked.value)} />
);

/** The school's day, and its clock as "16:30:00". */
export const DueDayAndTime = ({ draft: { dueDate, dueTime }, onChange }: DaysProps) => (
  <Line top>
    <Day label="Due Date" value={dueDate} onValue={(day) => onChange({ dueDate: day })} />
    <Picked
      label="Due Time"
      icon={Clock}
      mode="time"
      value={dueTime.slice(0, '16:30'.length)}
      text={formatUtcClockTime(`2025-01-01T${dueTime}Z`)}
      onValue={(time) => onChange({ dueTime: `${time}:00` })}
    />
  </Line>
);

export const VacationDays = ({ draft: { startDate, endDate }, onChange }: DaysProps) => (
  <Line top>
    <Day label="Start Date" value={startDate} onValue={(day) => onChange({ startDate: day })} />
    <Day label="End Date" value={endDate} onValue={(day) => onChange({ endDate: day })} />
  </Line>
);

/** The draft holds a whole instant. */
export const AssignmentDay = ({ draft: { dueDate }, onChange }: DaysProps) => (
  <DayButton
    label="Due Date"
    title="Select Due Date (BS)"
    day={formatKathmanduDateKey(dueDate)}
    onDay={(day) => onChange({ dueDate: schoolMoment(day).toISOString() })}
    framed
  />
);
