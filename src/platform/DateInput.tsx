import { DateTimePickerAndroid } from '@react-native-community/datetimepicker';
import type { ReactNode } from 'react';
import { Pressable, type ViewStyle } from 'react-native';

export type DateInputProps = {
  mode?: 'date' | 'time';
  /** "2025-12-17" or "16:30"; empty while nothing has been chosen. */
  value: string;
  onValue: (value: string) => void;
  label: string;
  style?: ViewStyle;
  /** Shows the value. A press on it opens the picker. */
  children: ReactNode;
};

/** Turns a day or a time into the `Date` that the picker needs, and back. In UTC, that `Date` has this day or this time. */
const modes = {
  date: {
    read: (day: string) => new Date(day ? `${day}T12:00Z` : Date.now()),
    write: (moment: Date) => moment.toISOString().slice(0, 10),
  },
  time: {
    read: (time: string) => new Date(`2025-01-01T${time || '12:00'}Z`),
    write: (moment: Date) => moment.toISOString().slice(11, 16),
  },
};

/** Opens the phone's own AD calendar or clock. The phone's time zone doesn't change what is chosen. */
export function DateInput({ mode = 'date', value, onValue, label, style, children }: DateInputProps) {
  const { read, write } = modes[mode];
  const open = () =>
    DateTimePickerAndroid.open({
      mode,
      timeZoneName: 'GMT',
      value: read(value),
      is24Hour: false,
      onValueChange: (_, moment) => onValue(write(moment)),
      onDismiss: () => {},
    });
  return (
    <Pressable
      role="button"
      aria-label={label}
      onPress={open}
      style={({ pressed }) => ({ ...style, opacity: pressed ? 0.6 : 1 })}
    >
      {children}
    </Pressable>
  );
}
