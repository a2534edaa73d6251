import CalendarDays from 'lucide-react-native/icons/calendar-days';
import ChevronRight from 'lucide-react-native/icons/chevron-right';
import { useState } from 'react';
import { Pressable, Text, View, type ViewStyle } from 'react-native';
import { dayKey } from '@/calendar/months';
import { formatNepaliDate } from '@/calendar/NepaliDate';
import { NepaliDatePicker } from '@/calendar/NepaliDatePicker';
import { formatKathmanduDateTime, SCHOOL_UTC_OFFSET } from '@/core/schoolTime';
import { Colors, FontSize, FontWeight, Radius, Shadow, Spacing } from '@/ui/tokens';

/** "June 2, 2025", or "Monday, June 2, 2025" when it is `full`. */
export const englishDay = (day: string, dateStyle: 'long' | 'full' = 'long') =>
  formatKathmanduDateTime(`${day}T12:00:00${SCHOOL_UTC_OFFSET}`, { dateStyle });

// The calendar works on the days of the phone's own zone, so the day must not pass through a moment in Nepal.
const localNoon = (day: string) => new Date(`${day}T12:00:00`);

/** "Jestha 19, 2082"; in English where the Nepali calendar has no such day. */
export const nepaliDay = (day: string) => formatNepaliDate(localNoon(day), () => englishDay(day));

type DayButtonProps = {
  /** As "2025-06-02". */
  day: string;
  onDay: (day: string) => void;
  /** What a press does; the title of the calendar that it opens. */
  title: string;
  label?: string;
  /** Shows the English date too, long or with its weekday. Without it the button needs half a row only. */
  english?: 'long' | 'full';
  /** A word at the right end. */
  action?: string;
  color?: string;
  style?: ViewStyle;
};

/** Shows the day of a screen and lets it be changed. */
export function DayButton({ day, onDay, title, label, english, action, color, style }: DayButtonProps) {
  const [open, setOpen] = useState(false);
  const accent = color ?? Colors.primary;
  const small = { fontSize: FontSize.sm, color: Colors.textSecondary };
  return (
    <>
      <Pressable
        role="button"
        aria-label={`${title}, ${nepaliDay(day)}`}
        onPress={() => setOpen(true)}
        style={({ pressed }) => ({
          ...Shadow.sm,
          minHeight: 48,
          flexDirection: 'row',
          alignItems: 'center',
          gap: Spacing.sm,
          paddingHorizontal: Spacing.md,
          paddingVertical: Spacing.sm,
          borderRadius: Radius.md,
          backgroundColor: Colors.surface,
          opacity: pressed ? 0.6 : 1,
          ...style,
        })}
      >
        <CalendarDays size={20} color={accent} />
        <View style={{ flex: 1 }}>
          {label ? <Text style={small}>{label}</Text> : null}
          <Text style={{ fontSize: FontSize.base, fontWeight: FontWeight.bold, color: Colors.text }}>
            {nepaliDay(day)}
          </Text>
          {english ? <Text style={small}>{englishDay(day, english)}</Text> : null}
        </View>
        {action ? <Text style={{ ...small, fontWeight: FontWeight.semibold, color: accent }}>{action}</Text> : null}
        {english ? <ChevronRight size={18} color={accent} /> : null}
      </Pressable>
      <NepaliDatePicker
        visible={open}
        title={title}
        initialDate={localNoon(day)}
        onClose={() => setOpen(false)}
        onSelectDate={(date) => onDay(dayKey(date))}
      />
    </>
  );
}
