import { useApolloClient } from '@apollo/client/react';
import { StatusBar } from 'expo-status-bar';
import CalendarDays from 'lucide-react-native/icons/calendar-days';
import Clock from 'lucide-react-native/icons/clock';
import MapPin from 'lucide-react-native/icons/map-pin';
import Tag from 'lucide-react-native/icons/tag';
import { type ReactNode, useState } from 'react';
import { ActivityIndicator, Pressable, ScrollView, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { GET_PUBLIC_LANDING_DATA } from '@/api/calendar';
import { GET_CALENDAR_EVENTS_BY_NEPALI_MONTH } from '@/api/shared';
import { useAuth } from '@/core/auth';
import { useNow } from '@/core/clock';
import { mayAddEvents } from '@/core/roles';
import { RefreshControl } from '@/platform/RefreshControl';
import { type Icon, usePress } from '@/ui/Button';
import { useAsk } from '@/ui/data';
import { Pill } from '@/ui/Pill';
import { Colors, FontSize, FontWeight, Radius, Shadow, Spacing, tint } from '@/ui/tokens';
import { AddEventForm } from './AddEventForm';
import { EventCalendar, type NepaliDateParts, nepaliToEnglish } from './EventCalendar';
import { EventSheet } from './EventSheet';
import { type CalendarEvent, formatEventDateRange, roleAccent, rowsOf, sortByDay } from './events';
import { type BsMonth, bsDayName, bsMonthOf } from './months';
import { isFailure, useEvents } from './useEvents';

const SATURDAY = 6;

const keyOf = ({ year, month }: BsMonth) => `${year}-${month}`;

/** One month of events after another. A month that has answered since the screen opened is not asked for again. */
function useMonthEvents(first: BsMonth) {
  const client = useApolloClient();
  const [month, setMonth] = useState(first);
  const [answered, setAnswered] = useState<Record<string, boolean>>({});
  const question = {
    query: GET_CALENDAR_EVENTS_BY_NEPALI_MONTH,
    variables: { nepaliMonth: month.month, nepaliYear: month.year },
  };
  const fetchPolicy = answered[keyOf(month)] ? 'cache-first' : 'cache-and-network';
  const { data, loading, error, refetch } = useAsk({ ...question, fetchPolicy });
  const answer = data?.getCalendarEventsByNepaliMonth;
  const { events, failed } = useEvents(keyOf(month), answer, { loading, error });

  const settle = (one: BsMonth, good: boolean) => setAnswered((known) => ({ ...known, [keyOf(one)]: good }));

  function show(next: BsMonth) {
    if (!loading) settle(month, !failed);
    // A request ends when its month is left. This joins it, so that its answer is not lost.
    else
      client
        .query({ ...question, fetchPolicy: 'network-only' })
        .then(({ data, error }) => settle(month, !isFailure(error, data?.getCalendarEventsByNepaliMonth)))
        .catch(() => {});
    setMonth(next);
  }
  const forget = (one: BsMonth) => settle(one, false);
  return { events, loading, failed, refetch, show, forget };
}

/** The school's year by the Bikram Sambat calendar, for every role in its colour. */
export default function AcademicCalendarScreen() {
  const { userDetails } = useAuth();
  const accent = roleAccent(userDetails?.role);
  const mayAdd = mayAddEvents(userDetails?.role);
  const now = useNow();
  const { top, bottom } = useSafeAreaInsets();
  const { events, loading, failed, refetch, show, forget } = useMonthEvents(bsMonthOf(now));
  const schoolId = userDetails?.schoolId ?? '';
  const school = useAsk({ query: GET_PUBLIC_LANDING_DATA, variables: { schoolId }, skip: !schoolId });
  const [refresh, refreshing] = usePress(refetch);
  const [told, setTold] = useState({ open: false, title: '', events: [] as CalendarEvent[] });
  const [entry, setEntry] = useState({ open: false, heading: '', date: now });

  const tell = (title: string, list: CalendarEvent[]) => setTold({ open: true, title, events: list });
  function pressDay({ year, month, day }: NepaliDateParts, own: CalendarEvent[]) {
    const name = bsDayName({ year, month }, day);
    if (!mayAdd) return tell(name, own);
    setEntry({ open: true, heading: `Add Event — ${name}`, date: nepaliToEnglish(year, month, day) });
  }
  return (
    <View style={{ flex: 1, backgroundColor: Colors.background }}>
      {/* The tabs keep the inset at the top for themselves. Elsewhere a coloured header has a status bar to match. */}
      {top ? null : <StatusBar style="dark" />}
      <ScrollView
        refreshControl={
          <RefreshControl refreshing={refreshing} onRefresh={refresh} colors={[accent]} tintColor={accent} />
        }
        contentContainerStyle={{ gap: Spacing.md, padding: Spacing.md, paddingBottom: 98 + bottom }}
      >
        {loading && !events.length ? (
          <Card row>
            <ActivityIndicator size="small" color={accent} />
            <Text style={{ fontSize: FontSize.base, color: Colors.textSecondary }}>Loading events...</Text>
          </Card>
        ) : null}
        {failed ? (
          <Card colour="#FFE4E6">
            <Text role="alert" style={{ fontSize: FontSize.base, color: '#E11D48' }}>
              Failed to load events. Please try again.
            </Text>
          </Card>
        ) : null}
        <EventCalendar
          events={events}
          currentDate={now}
          onMonthChange={show}
          onDayPress={pressDay}
          holidayDates={rowsOf(school.data?.getPublicLandingData?.holidays)}
          weeklyHolidayDays={[SATURDAY]}
        />
        {mayAdd ? (
          <Text style={{ textAlign: 'center', fontSize: FontSize.sm, color: Colors.textSecondary }}>
            Tap any date to add an event
          </Text>
        ) : null}
        <MonthEvents events={events} now={now} accent={accent} onPress={(event) => tell(event.title ?? '', [event])} />
      </ScrollView>
      <EventSheet {...told} onClose={() => setTold({ ...told, open: false })}>
        {(event) => <EventDetails key={event.eventId} event={event} accent={accent} />}
      </EventSheet>
      {mayAdd ? (
        <AddEventForm
          {...entry}
          colour={accent}
          onClose={() => setEntry({ ...entry, open: false })}
          onSaved={(date) => {
            forget(bsMonthOf(date));
            setEntry((latest) => (latest.date === date ? { ...latest, open: false } : latest));
          }}
        />
      ) : null}
    </View>
  );
}

const SEGMENTS = [
  ['current', 'Current'],
  ['upcoming', 'Upcoming'],
  ['past', 'Past'],
] as const;

type MonthEventsProps = {
  events: CalendarEvent[];
  now: Date;
  accent: string;
  onPress: (event: CalendarEvent) => void;
};

function MonthEvents({ events, now, accent, onPress }: MonthEventsProps) {
  const [segment, setSegment] = useState<(typeof SEGMENTS)[number][0]>('current');
  const sorted = sortByDay(events, now);
  const label = SEGMENTS.find(([key]) => key === segment)?.[1];
  return (
    <Card>
      <View style={{ flexDirection: 'row', alignItems: 'center', gap: Spacing.sm }}>
        <View style={{ padding: Spacing.sm, borderRadius: Radius.sm, backgroundColor: tint(accent, '18') }}>
          <CalendarDays size={20} color={accent} />
        </View>
        <Text
          role="heading"
          style={{ flex: 1, fontSize: FontSize.md, fontWeight: FontWeight.bold, color: Colors.text }}
        >
          Events This Month
        </Text>
        <Pill colors={[tint(accent, '18'), accent]} text={String(events.length)} />
      </View>
      <View
        role="tablist"
        style={{ flexDirection: 'row', padding: 3, borderRadius: Radius.md, backgroundColor: Colors.background }}
      >
        {SEGMENTS.map(([key, name]) => (
          <Segment
            key={key}
            name={name}
            count={sorted[key].length}
            accent={accent}
            chosen={key === segment}
            onPress={() => setSegment(key)}
          />
        ))}
      </View>
      {sorted[segment].map((event) => (
        <EventCard key={event.eventId} event={event} accent={accent} onPress={() => onPress(event)} />
      ))}
      {sorted[segment].length ? null : (
        <View style={{ alignItems: 'center', gap: Spacing.xs, paddingVertical: Spacing.xl }}>
          <Text style={{ fontSize: FontSize.md, fontWeight: FontWeight.semibold, color: Colors.text }}>
            No {label} Events
          </Text>
          <Text style={{ textAlign: 'center', fontSize: FontSize.base, color: Colors.textSecondary }}>
            There are no {segment} events for the selected month.
          </Text>
        </View>
      )}
    </Card>
  );
}

type SegmentProps = { name: string; count: number; accent: string; chosen: boolean; onPress: () => void };

const Segment = ({ name, count, accent, chosen, onPress }: SegmentProps) => (
  <Pressable
    role="tab"
    aria-selected={chosen}
    onPress={onPress}
    style={{
      flexGrow: 1,
      minHeight: 44,
      flexDirection: 'row',
      alignItems: 'center',
      justifyContent: 'center',
      gap: 5,
      paddingHorizontal: Spacing.xs,
      borderRadius: Radius.sm,
      backgroundColor: chosen ? accent : undefined,
    }}
  >
    <Text
      style={{
        fontSize: FontSize.sm,
        fontWeight: FontWeight.semibold,
        color: chosen ? Colors.textOnPrimary : Colors.textSecondary,
      }}
    >
      {name}
    </Text>
    <View
      style={{
        minWidth: 20,
        alignItems: 'center',
        paddingHorizontal: 5,
        paddingVertical: 2,
        borderRadius: Radius.full,
        backgroundColor: chosen ? Colors.surface : Colors.border,
      }}
    >
      <Text
        style={{ fontSize: FontSize.xs, fontWeight: FontWeight.bold, color: chosen ? accent : Colors.textSecondary }}
      >
        {count}
      </Text>
    </View>
  </Pressable>
);

type EventCardProps = { event: CalendarEvent; accent: string; onPress: () => void };

function EventCard({ event, accent, onPress }: EventCardProps) {
  const colour = event.eventTypeColorCode || accent;
  return (
    <Pressable role="button" onPress={onPress} style={({ pressed }) => ({ opacity: pressed ? 0.6 : 1 })}>
      <Striped colour={colour}>
        <Text numberOfLines={2} style={{ fontSize: FontSize.md, fontWeight: FontWeight.semibold, color: Colors.text }}>
          {event.title}
        </Text>
        <Line icon={Clock} text={formatEventDateRange(event)} numberOfLines={1} />
        {event.location ? <Line icon={MapPin} text={event.location} numberOfLines={1} /> : null}
        {event.eventTypeName ? (
          <Pill dot colors={[tint(colour, '18'), colour]} text={event.eventTypeName} style={{ maxWidth: 190 }} />
        ) : null}
      </Striped>
    </Pressable>
  );
}

const capitaliseWords = (text: string) => text.replace(/(^|\s)\S/g, (start) => start.toUpperCase());

function EventDetails({ event, accent }: { event: CalendarEvent; accent: string }) {
  const colour = event.eventTypeColorCode || accent;
  const { eventTypeName, eventCategoryName, academicYear, location, description, status } = event;
  return (
    <Striped colour={colour}>
      <Text style={{ fontSize: FontSize.md, fontWeight: FontWeight.semibold, color: Colors.text }}>{event.title}</Text>
      {eventTypeName ? <Line icon={Tag} colour={colour} text={eventTypeName} /> : null}
      {eventCategoryName ? <Line text={eventCategoryName} /> : null}
      {academicYear ? <Line text={`Academic Year: ${academicYear}`} /> : null}
      <Line text={formatEventDateRange(event)} colour={accent} />
      {location ? <Line text={`Location: ${location}`} /> : null}
      {description ? <Line text={description} /> : null}
      {status ? <Pill colors={[tint(accent, '18'), accent]} text={capitaliseWords(status)} /> : null}
    </Striped>
  );
}

type CardProps = { colour?: string; row?: boolean; children: ReactNode };

const Card = ({ colour = Colors.surface, row, children }: CardProps) => (
  <View
    style={{
      ...Shadow.sm,
      flexDirection: row ? 'row' : 'column',
      gap: Spacing.md,
      padding: Spacing.md,
      borderRadius: Radius.lg,
      backgroundColor: colour,
    }}
  >
    {children}
  </View>
);

const Striped = ({ colour, children }: { colour: string; children: ReactNode }) => (
  <View
    style={{
      flexDirection: 'row',
      overflow: 'hidden',
      borderWidth: 1,
      borderColor: Colors.border,
      borderRadius: Radius.md,
      backgroundColor: Colors.surface,
    }}
  >
    <View style={{ width: 4, backgroundColor: colour }} />
    <View style={{ flex: 1, alignItems: 'flex-start', gap: 6, padding: Spacing.md }}>{children}</View>
  </View>
);

type LineProps = { icon?: Icon; text: string; colour?: string; numberOfLines?: number };

const Line = ({ icon: Picture, text, colour = Colors.textSecondary, numberOfLines }: LineProps) => (
  <View style={{ maxWidth: '100%', flexDirection: 'row', alignItems: 'center', gap: 6 }}>
    {Picture ? (
      <View style={{ width: 14 }}>
        <Picture size={14} color={colour} />
      </View>
    ) : null}
    <Text numberOfLines={numberOfLines} style={{ flexShrink: 1, fontSize: FontSize.base, color: colour }}>
      {text}
    </Text>
  </View>
);
