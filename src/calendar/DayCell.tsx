/*
 * Draws one cell of a month: the number of the day, the titles of its first two events and a count
 * of the others. A press on an event row opens that event, and a press elsewhere falls to a button
 * that fills the cell. The number and the count let touches pass through to that button. The cell
 * keeps no state, so the caller decides what is today, what is muted and what a press leads to.
 */
import { View } from 'react-native';
import { shortDay } from '@/calendar/written';
import { Press } from '@/ui/Press';
import { Colors, Deep, FontWeight, Radius, tint } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import type { CalendarEvent } from './events';

type DayCellProps = {
  day: Date;
  /**
   * Gives the cell another background and a grey number. On today's cell the number keeps its
   * highlight, but the background still follows this.
   */
  muted: boolean;
  today: boolean;
  /**
   * Drawn in the given order. Five events give two rows and "+3 more". The rows are keyed by
   * `eventId`, so the ids must differ within a day.
   */
  events: CalendarEvent[];
  /**
   * Marks today, and stands in for the colour of an event that has none.
   */
  primary: string;
  /**
   * Undefined where events can't be added. The button behind the events is then hidden from screen
   * readers and skipped by the keyboard.
   */
  onAdd: (() => void) | undefined;
  onEvent: (event: CalendarEvent) => void;
};

/** A day of the AD calendar. Its own button lies behind the events and not around them, since a button must not hold another one. */
export function DayCell({ day, muted, today, events, primary, onAdd, onEvent }: DayCellProps) {
  // Stays undefined unless the day has exactly one event, as it would be unclear which of several
  // a press means.
  const [only] = events.length === 1 ? events : [];
  // Adding goes first, even on a day with one event. Without `onAdd`, a day with no event or with
  // two gets no button of its own.
  const onPress = onAdd ?? (only && (() => onEvent(only)));
  return (
    <View
      style={{
        flexGrow: 1,
        // Each day has room for its events from the beginning. Otherwise the days would move when the events arrive.
        minHeight: 104,
        margin: 1,
        padding: 2,
        gap: 2,
        borderWidth: 1,
        borderColor: today ? primary : Colors.border,
        borderRadius: Radius.sm,
        backgroundColor: muted ? Colors.surfaceAlt : Colors.surface,
      }}
    >
      {onPress ? (
        <Press
          role="button"
          aria-label={`Add event on ${shortDay(day)}`}
          aria-hidden={!onAdd}
          tabIndex={onAdd ? 0 : -1}
          onPress={onPress}
          style={{ position: 'absolute', top: 0, right: 0, bottom: 0, left: 0 }}
        />
      ) : null}
      <View
        style={{
          pointerEvents: 'none',
          alignSelf: 'center',
          minWidth: 24,
          alignItems: 'center',
          paddingVertical: 3,
          borderRadius: Radius.full,
          backgroundColor: today ? primary : undefined,
        }}
      >
        <Words
          size="sm"
          color={today ? Colors.textOnPrimary : muted ? Deep.grey : undefined}
          style={{ fontWeight: today ? FontWeight.bold : FontWeight.medium }}
        >
          {day.getDate()}
        </Words>
      </View>
      {events.slice(0, 2).map((event) => (
        <Press
          key={event.eventId}
          role="button"
          onPress={() => onEvent(event)}
          hitSlop={{ left: 2, right: 2 }}
          style={{
            minHeight: 24,
            justifyContent: 'center',
            paddingHorizontal: 2,
            borderLeftWidth: 3,
            borderLeftColor: event.eventTypeColorCode || primary,
            backgroundColor: tint(event.eventTypeColorCode || primary, '18'),
          }}
        >
          <Words size="xs" lines={1}>
            {event.title}
          </Words>
        </Press>
      ))}
      {events.length > 2 ? (
        <Words size="xs" color={primary} style={{ pointerEvents: 'none' }}>
          +{events.length - 2} more
        </Words>
      ) : null}
    </View>
  );
}
