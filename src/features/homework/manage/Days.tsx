// The date fields in the forms for daily homework, vacation homework and assignments.

import CalendarDays from 'lucide-react-native/icons/calendar-days';
import Clock from 'lucide-react-native/icons/clock';
import { View } from 'react-native';
import { DayButton } from '@/calendar/DayButton';
import { numericDay } from '@/calendar/written';
import { formatUtcClockTime } from '@/core/schoolTime';
import { DateInput, type DateInputProps } from '@/platform/DateInput';
import type { Icon } from '@/ui/Button';
import { Line } from '@/ui/Card';
import { Colors, Radius, Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';

export type DayField = 'dueDate' | 'startDate' | 'endDate';
/** What was typed and chosen in a form. The fields have the server's names. Those that a kind of work doesn't have stay empty. */
export type Draft = Record<'title' | 'description' | 'points' | 'dueTime' | 'vacationType' | DayField, string>;
export type DaysProps = { draft: Draft; onChange: (change: Partial<Draft>) => void };

type PickedProps = Pick<DateInputProps, 'label' | 'mode' | 'value' | 'onValue'> & { icon?: Icon; text: string };

/** Shows a date or a time, and opens a picker when it is pressed. Two of them stand side by side. */
const Picked = ({ label, icon: Picture = CalendarDays, text, ...input }: PickedProps) => (
  <View style={{ flex: 1, gap: Spacing.xs }}>
    <Words size="sm" strong quiet>
      {label}
    </Words>
    <DateInput {...input} label={text ? `${label}, ${text}` : label}>
      <Line style={frame}>
        <Picture size={18} color={Colors.textSecondary} />
        <Words size="md" lines={1}>
          {text}
        </Words>
      </Line>
    </DateInput>
  </View>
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

/** `dueTime` is the time in Nepal, such as "16:30:00". */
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

export const AssignmentDay = ({ draft: { dueDate }, onChange }: DaysProps) => (
  <DayButton
    label="Due Date"
    title="Select Due Date (BS)"
    day={dueDate}
    onDay={(day) => onChange({ dueDate: day })}
    framed
  />
);
