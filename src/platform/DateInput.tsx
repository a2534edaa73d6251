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
  /** What shows the value. */
  children: ReactNode;
};

/** Opens the system's own English calendar, or its clock. Days and times are texts, so the phone's zone has no part in them. */
export function DateInput({ mode = 'date', value, onValue, label, style, children }: DateInputProps) {
  const open = () =>
    DateTimePickerAndroid.open({
      mode,
      timeZoneName: 'GMT',
      value: mode === 'date' ? new Date(`${value}T12:00Z`) : new Date(`2025-01-01T${value || '12:00'}Z`),
      is24Hour: false,
      onValueChange: (_, date) =>
        onValue(mode === 'date' ? date.toISOString().slice(0, 10) : date.toISOString().slice(11, 16)),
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
