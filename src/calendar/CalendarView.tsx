import Calendar from 'lucide-react-native/icons/calendar';
import ChevronDown from 'lucide-react-native/icons/chevron-down';
import Clock from 'lucide-react-native/icons/clock';
import FileText from 'lucide-react-native/icons/file-text';
import MapPin from 'lucide-react-native/icons/map-pin';
import Tag from 'lucide-react-native/icons/tag';
import { useState } from 'react';
import { ActivityIndicator, Pressable, ScrollView, Text, View } from 'react-native';
import { GET_CALENDAR_EVENTS } from '@/api/calendar';
import { useAuth } from '@/core/auth';
import { useNow } from '@/core/clock';
import { mayAddEvents } from '@/core/roles';
import { useCurrentAcademicYear } from '@/core/years';
import { RefreshControl } from '@/platform/RefreshControl';
import { type Icon, usePress } from '@/ui/Button';
import { useAsk } from '@/ui/data';
import { Pill } from '@/ui/Pill';
import { OptionSheet } from '@/ui/Select';
import { Colors, FontSize, FontWeight, Radius, Spacing, tint } from '@/ui/tokens';
import { AddEventForm } from './AddEventForm';
import { EventSheet } from './EventSheet';
import { type CalendarEvent, hasTime, readTime } from './events';
import { MonthGrid, Weekdays } from './MonthGrid';
import { AD_MONTHS, sameDay, shortDay, WEEKDAYS } from './months';
import { useEvents } from './useEvents';

type Palette = { primary: string; light: string; tint: string };
const parents = { primary: '#7C3AED', light: '#F3E8FF', tint: '#DDD6FE' };

/** Looked up with the role as the server writes it; a role without an entry has the students' colours. */
export const CALENDAR_ROLE_PALETTE: Record<string, Palette> = {
  Student: { primary: '#4338CA', light: '#EEF2FF', tint: '#C7D2FE' },
  Teacher: { primary: '#059669', light: '#ECFDF5', tint: '#A7F3D0' },
  Parents: parents,
  Parent: parents,
  Principal: { primary: '#DC2626', light: '#FEF2F2', tint: '#FECACA' },
  Staff: { primary: '#0891B2', light: '#ECFEFF', tint: '#A5F3FC' },
};

/** The first day of a month, which lies in the AD year that the academic year gives it. */
function firstDay(month: number, start: Date | null, now: Date) {
  if (!start) return new Date(now.getFullYear(), month, 1);
  return new Date(start.getFullYear() + (month < start.getMonth() ? 1 : 0), month, 1);
}

/** Whole weeks, from the Sunday on or before the first day of the month to the Saturday on or after its last. */
function weeksOf(first: Date) {
  const [year, month] = [first.getFullYear(), first.getMonth()];
  const length = new Date(year, month + 1, 0).getDate();
  const count = Math.ceil((first.getDay() + length) / 7) * 7;
  return Array.from({ length: count }, (_, index) => new Date(year, month, index + 1 - first.getDay()));
}

const JUNE = 5;

/** The events of the active academic year by the months of the AD calendar. */
export default function CalendarView() {
  const { userDetails } = useAuth();
  const { academicYear, academicYearId, refetch: refetchYears } = useCurrentAcademicYear();
  const role = userDetails?.role || 'Student';
  const palette = CALENDAR_ROLE_PALETTE[Object.hasOwn(CALENDAR_ROLE_PALETTE, role) ? role : 'Student'];
  const mayAdd = mayAddEvents(role);
  const now = useNow();
  const [month, setMonth] = useState(JUNE);
  const [told, setTold] = useState({ open: false, title: '', events: [] as CalendarEvent[] });
  const [entry, setEntry] = useState({ open: false, date: now });
  const ask = useAsk({
    query: GET_CALENDAR_EVENTS,
    variables: { currentPage: 1, pageSize: 500, searchQuery: '', academicYearId },
    skip: !academicYearId,
    fetchPolicy: 'network-only',
  });

  const { events, failed } = useEvents(academicYearId, ask.data?.calanderEvents, ask);
  const dated = events.flatMap((event) => {
    const start = readTime(event.startDate);
    return start ? [{ event, start }] : [];
  });
  const first = firstDay(month, readTime(academicYear?.startDateAD), now);
  const types = new Map(
    events.flatMap(({ eventTypeName, eventTypeColorCode }) =>
      eventTypeName ? [[eventTypeName, eventTypeColorCode || palette.primary] as const] : [],
    ),
  );
  const legend = [...types].slice(0, 4);
  const coming = dated
    .filter(({ start }) => start >= now)
    .sort((one, other) => one.start.getTime() - other.start.getTime())
    .slice(0, 3);

  const tell = (event: CalendarEvent) => setTold({ open: true, title: event.title ?? '', events: [event] });
  const [refresh, refreshing] = usePress(async () => {
    await refetchYears().catch(() => {});
    if (academicYearId) await ask.refetch();
  });
  return (
    <View style={{ flex: 1, backgroundColor: Colors.background }}>
      <View style={{ flexDirection: 'row', paddingVertical: Spacing.md, backgroundColor: palette.light }}>
        <Counter label="Month events" count={dated.filter(({ start }) => start.getMonth() === month).length} />
        <Counter label="Year total" count={events.length} />
        <Counter label="Types" count={legend.length} />
      </View>
      <View style={{ flexDirection: 'row', gap: Spacing.sm, padding: Spacing.sm }}>
        <Box label="Academic Year" palette={palette}>
          {academicYear ? `${first.getFullYear()} · ${academicYear.academicYear}` : 'Current Year'}
        </Box>
        <MonthBox month={month} onMonth={setMonth} palette={palette} />
      </View>
      {legend.length ? (
        <ScrollView
          horizontal
          showsHorizontalScrollIndicator={false}
          style={{ flexGrow: 0, flexShrink: 0 }}
          contentContainerStyle={{ gap: Spacing.sm, paddingHorizontal: Spacing.sm }}
        >
          {legend.map(([name, colour]) => (
            <Pill key={name} dot text={name} colors={[tint(colour, '14'), colour]} />
          ))}
        </ScrollView>
      ) : null}
      <View style={{ paddingHorizontal: Spacing.xs }}>
        <Weekdays names={WEEKDAYS} />
      </View>
      {ask.loading && !refreshing ? (
        <View style={{ flexDirection: 'row', justifyContent: 'center', gap: Spacing.sm, padding: Spacing.xs }}>
          <ActivityIndicator size="small" color={palette.primary} />
          <Text style={{ fontSize: FontSize.base, color: palette.primary }}>Loading events...</Text>
        </View>
      ) : null}
      {failed ? (
        <Text
          role="alert"
          style={{ padding: Spacing.xs, textAlign: 'center', fontSize: FontSize.base, color: '#B91C1C' }}
        >
          Failed to load events. Please try again.
        </Text>
      ) : null}
      <ScrollView
        refreshControl={
          <RefreshControl
            refreshing={refreshing}
            onRefresh={refresh}
            colors={[palette.primary]}
            tintColor={palette.primary}
          />
        }
        style={{ flex: 1 }}
        contentContainerStyle={{ gap: Spacing.md, paddingHorizontal: Spacing.xs, paddingBottom: Spacing.xl }}
      >
        <MonthGrid
          days={weeksOf(first)}
          renderDay={(day) => (
            <DayCell
              day={day}
              muted={day.getMonth() !== month}
              today={sameDay(day, now)}
              events={dated.flatMap(({ event, start }) => (sameDay(start, day) ? [event] : []))}
              primary={palette.primary}
              onAdd={mayAdd ? () => setEntry({ open: true, date: new Date(day) }) : undefined}
              onEvent={tell}
            />
          )}
        />
        {coming.length ? (
          <View style={{ padding: Spacing.md, borderRadius: Radius.lg, backgroundColor: Colors.surface }}>
            <View style={{ flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' }}>
              <Text role="heading" style={{ fontSize: FontSize.md, fontWeight: FontWeight.bold, color: Colors.text }}>
                Coming Up
              </Text>
              <Text style={{ fontSize: FontSize.sm, color: palette.primary }}>Next {coming.length}</Text>
            </View>
            {coming.map(({ event, start }) => (
              <ComingEvent
                key={event.eventId}
                title={event.title ?? ''}
                start={start}
                colour={event.eventTypeColorCode || palette.primary}
                onPress={() => tell(event)}
              />
            ))}
          </View>
        ) : null}
      </ScrollView>
      <EventSheet {...told} closeOnBackdrop={false} onClose={() => setTold({ ...told, open: false })}>
        {(event) => <Facts key={event.eventId} event={event} colour={event.eventTypeColorCode || palette.primary} />}
      </EventSheet>
      {mayAdd ? (
        <AddEventForm
          {...entry}
          centred
          heading={`Add Event — ${shortDay(entry.date)}`}
          colour={palette.primary}
          onClose={() => setEntry({ ...entry, open: false })}
          onSaved={(date) => setEntry((latest) => (latest.date === date ? { ...latest, open: false } : latest))}
        />
      ) : null}
    </View>
  );
}

const Counter = ({ label, count }: { label: string; count: number }) => (
  <View style={{ flex: 1, alignItems: 'center' }}>
    <Text style={{ fontSize: FontSize.xl, fontWeight: FontWeight.bold, color: Colors.text }}>{count}</Text>
    <Text numberOfLines={1} style={{ fontSize: FontSize.xs, color: Colors.textSecondary }}>
      {label}
    </Text>
  </View>
);

const Box = ({ label, palette, children }: { label: string; palette: Palette; children: string }) => (
  <View
    style={{
      flex: 1,
      minHeight: 48,
      justifyContent: 'center',
      paddingHorizontal: Spacing.md,
      paddingVertical: 6,
      borderWidth: 1,
      borderColor: palette.tint,
      borderRadius: Radius.md,
      backgroundColor: Colors.surface,
    }}
  >
    <Text
      numberOfLines={1}
      style={{
        fontSize: FontSize.xs,
        fontWeight: FontWeight.semibold,
        textTransform: 'uppercase',
        color: palette.primary,
      }}
    >
      {label}
    </Text>
    <Text numberOfLines={1} style={{ fontSize: FontSize.base, fontWeight: FontWeight.semibold, color: Colors.text }}>
      {children}
    </Text>
  </View>
);

type MonthBoxProps = { month: number; onMonth: (month: number) => void; palette: Palette };

function MonthBox({ month, onMonth, palette }: MonthBoxProps) {
  const [open, setOpen] = useState(false);
  return (
    <>
      <Pressable
        role="button"
        aria-label={`Month, ${AD_MONTHS[month]}`}
        onPress={() => setOpen(true)}
        style={{ flex: 1 }}
      >
        <Box label="Month" palette={palette}>
          {AD_MONTHS[month]}
        </Box>
        <View style={{ position: 'absolute', right: Spacing.md, bottom: Spacing.sm }}>
          <ChevronDown size={16} color={palette.primary} />
        </View>
      </Pressable>
      <OptionSheet
        open={open}
        title="Select month"
        items={AD_MONTHS.map((name) => ({ label: name, value: name }))}
        value={AD_MONTHS[month]}
        onSelect={(name) => onMonth(AD_MONTHS.indexOf(name))}
        onClose={() => setOpen(false)}
      />
    </>
  );
}

type DayCellProps = {
  day: Date;
  muted: boolean;
  today: boolean;
  events: CalendarEvent[];
  primary: string;
  onAdd: (() => void) | undefined;
  onEvent: (event: CalendarEvent) => void;
};

/** The day lies under its events, not around them: a screen reader finds no button inside another one. */
function DayCell({ day, muted, today, events, primary, onAdd, onEvent }: DayCellProps) {
  const [only] = events.length === 1 ? events : [];
  const onPress = onAdd ?? (only && (() => onEvent(only)));
  return (
    <View
      style={{
        flexGrow: 1,
        minHeight: 84,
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
        <Pressable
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
        <Text
          style={{
            fontSize: FontSize.sm,
            fontWeight: today ? FontWeight.bold : FontWeight.medium,
            color: today ? Colors.textOnPrimary : muted ? '#64748B' : Colors.text,
          }}
        >
          {day.getDate()}
        </Text>
      </View>
      {events.slice(0, 2).map((event) => (
        <Pressable
          key={event.eventId}
          role="button"
          onPress={() => onEvent(event)}
          hitSlop={{ left: 2, right: 2 }}
          style={{
            paddingHorizontal: 2,
            paddingVertical: 3,
            borderLeftWidth: 3,
            borderLeftColor: event.eventTypeColorCode || primary,
            backgroundColor: tint(event.eventTypeColorCode || primary, '18'),
          }}
        >
          <Text numberOfLines={1} style={{ fontSize: 10, color: Colors.text }}>
            {event.title}
          </Text>
        </Pressable>
      ))}
      {events.length > 2 ? (
        <Text style={{ pointerEvents: 'none', fontSize: 10, color: primary }}>+{events.length - 2} more</Text>
      ) : null}
    </View>
  );
}

type ComingEventProps = { title: string; start: Date; colour: string; onPress: () => void };

const ComingEvent = ({ title, start, colour, onPress }: ComingEventProps) => (
  <Pressable
    role="button"
    onPress={onPress}
    style={{ minHeight: 48, flexDirection: 'row', alignItems: 'center', gap: Spacing.md }}
  >
    <View style={{ width: 4, height: 28, borderRadius: 2, backgroundColor: colour }} />
    <Text style={{ minWidth: 48, fontSize: FontSize.sm, fontWeight: FontWeight.bold, color: Colors.textSecondary }}>
      {shortDay(start).split(',')[0].toUpperCase()}
    </Text>
    <Text numberOfLines={1} style={{ flex: 1, fontSize: FontSize.base, color: Colors.text }}>
      {title}
    </Text>
  </Pressable>
);

const two = (value: number) => String(value).padStart(2, '0');

/** "June 1st, 2025 at 14:30"; the day alone when no time was set. */
function longMoment(value: CalendarEvent['startDate']) {
  const moment = readTime(value);
  if (!moment) return '';
  const day = moment.getDate();
  const ending = (day > 10 && day < 20 ? undefined : ['th', 'st', 'nd', 'rd'][day % 10]) ?? 'th';
  const time = hasTime(value) ? ` at ${two(moment.getHours())}:${two(moment.getMinutes())}` : '';
  return `${AD_MONTHS[moment.getMonth()]} ${day}${ending}, ${moment.getFullYear()}${time}`;
}

type Fact = {
  label: string;
  icon?: Icon;
  value: (event: CalendarEvent) => string | null | undefined;
  /** Left out when there is nothing to tell. */
  optional?: boolean;
};

const FACTS: Fact[] = [
  { label: 'Date & Time', icon: Clock, value: (event) => longMoment(event.startDate) },
  { label: 'Type', icon: Tag, value: (event) => event.eventTypeName },
  { label: 'Location', icon: MapPin, value: (event) => event.location, optional: true },
  { label: 'Description', icon: FileText, value: (event) => event.description, optional: true },
  { label: 'Category', icon: Tag, value: (event) => event.eventCategoryName },
  { label: 'Academic Year', icon: Calendar, value: (event) => event.academicYear },
  { label: 'Status', value: (event) => event.status },
];

function Facts({ event, colour }: { event: CalendarEvent; colour: string }) {
  return FACTS.filter(({ value, optional }) => !optional || value(event)).map(({ label, icon: Picture, value }) => (
    <View key={label} style={{ flexDirection: 'row', gap: Spacing.md }}>
      <View style={{ width: 18, alignItems: 'center', paddingTop: 2 }}>
        {Picture ? (
          <Picture size={16} color={colour} />
        ) : (
          <View style={{ width: 8, height: 8, marginTop: 4, borderRadius: 4, backgroundColor: colour }} />
        )}
      </View>
      <View style={{ flex: 1 }}>
        <Text
          style={{
            fontSize: FontSize.xs,
            fontWeight: FontWeight.semibold,
            textTransform: 'uppercase',
            color: Colors.textSecondary,
          }}
        >
          {label}
        </Text>
        <Text style={{ fontSize: FontSize.base, color: Colors.text }}>{value(event)}</Text>
      </View>
    </View>
  ));
}
