/*
 * Shows the events of an academic year as a month grid, with counters, a legend of types and the
 * next events to come. One request loads the year's events, and choosing a month only changes
 * which of them are picked from that answer. The month comes from the person's choice while that
 * is valid, otherwise from the clock and the academic year; `firstDay` then settles its AD year,
 * on which the grid and the year box rest. Pressing an event opens a sheet with its facts, and
 * roles that may add events also get a form for the day they press.
 */
import ChevronDown from 'lucide-react-native/icons/chevron-down';
import { useState } from 'react';
import { View } from 'react-native';
import { GET_CALENDAR_EVENTS } from '@/api/calendar';
import { shortDay } from '@/calendar/written';
import { useAuth } from '@/core/auth';
import { mayAddEvents } from '@/core/roles';
import { useCurrentAcademicYear } from '@/core/years';
import { explain, useAsk } from '@/data/ask';
import { inBrowser } from '@/platform/browser';
import { heardAs } from '@/platform/heard';
import { scrolledByKeys } from '@/platform/keys';
import { usePageTitle } from '@/platform/usePageTitle';
import { Card, Column, Line } from '@/ui/Card';
import { Note, PageNotes, useNoteRoom } from '@/ui/Note';
import { Pill } from '@/ui/Pill';
import { Press } from '@/ui/Press';
import { usePageEnd } from '@/ui/pageEnd';
import { ReloadControl } from '@/ui/ReloadControl';
import { OptionSheet } from '@/ui/Select';
import { ScrollView } from '@/ui/scrolling';
import { Colors, Radius, RoleColors, Spacing, tint } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { AddEventForm } from './AddEventForm';
import { DayCell } from './DayCell';
import { EventFacts } from './EventFacts';
import { EventSheet } from './EventSheet';
import { type CalendarEvent, readTime } from './events';
import { MonthGrid, Weekdays } from './MonthGrid';
import { AD_MONTHS, sameDay, useSchoolNow, WEEKDAYS } from './months';

/**
 * `primary` colours text and accents, `light` fills areas such as the row of counters, and `tint`
 * draws the border of the boxes.
 */
type Palette = { primary: string; light: string; tint: string };
/**
 * One object serves both spellings of the role, so the two can't drift apart.
 */
const parents = { primary: RoleColors.Parent.primary, light: '#F3E8FF', tint: '#DDD6FE' };

/** The calendar's colours for each role, as the server writes it. A role that isn't listed gets the students' colours. */
export const CALENDAR_ROLE_PALETTE: Record<string, Palette> = {
  Student: { primary: RoleColors.Student.primary, light: RoleColors.Student.light, tint: Colors.primaryMid },
  Teacher: { primary: RoleColors.Teacher.primary, light: RoleColors.Teacher.light, tint: '#A7F3D0' },
  Parents: parents,
  Parent: parents,
  Principal: { primary: RoleColors.Principal.primary, light: RoleColors.Principal.light, tint: '#FECACA' },
  Staff: { primary: RoleColors.Staff.primary, light: RoleColors.Staff.light, tint: '#A5F3FC' },
};

/** Whether `now` lies in the year that begins on the day `start`. */
const isInYear = (start: Date, now: Date) =>
  now >= start && now < new Date(start.getFullYear() + 1, start.getMonth(), start.getDate());

/** The first day of a month. The academic year decides on its AD year: if it begins in April 2025, its January is that of 2026. */
function firstDay(month: number, start: Date | null, now: Date) {
  // An academic year ends in the month in which it began, such as April. In its last days "April" means the present month, not last year's.
  if (!start || (month === now.getMonth() && isInYear(start, now))) return new Date(now.getFullYear(), month, 1);
  // Months before the starting one belong to the following AD year. With a start in April 2025
  // (month 3), March (2) gives 2026 and December (11) gives 2025. The starting month itself stays
  // in the first year, hence `<` and not `<=`.
  return new Date(start.getFullYear() + (month < start.getMonth() ? 1 : 0), month, 1);
}

/** The days of a month in whole weeks: from the Sunday on or before its first day to the Saturday on or after its last. */
function weeksOf(first: Date) {
  const [year, month] = [first.getFullYear(), first.getMonth()];
  // Day 0 of the next month is the last day of this one. For December `month + 1` is 12, which
  // `Date` carries over into January.
  const length = new Date(year, month + 1, 0).getDate();
  // The days before the first one in its week count too. August 2025 begins on a Friday, so 5 + 31
  // = 36 days round up to 42, while February 2026 begins on a Sunday and needs just 28.
  const count = Math.ceil((first.getDay() + length) / 7) * 7;
  // `Date` accepts day numbers outside the month. For August 2025 index 0 gives day -4, which is
  // Sunday, 27 July, and index 5 gives 1 August. Counting by day number instead of adding 24 hours
  // keeps the days in step where clocks change.
  return Array.from({ length: count }, (_, index) => new Date(year, month, index + 1 - first.getDay()));
}

/** The month that shows first if the chosen academic year is not the present one. */
const JUNE = 5;

/** The events of the active academic year by the months of the AD calendar. */
export default function CalendarView() {
  usePageTitle('Calendar');
  const { userDetails } = useAuth();
  const year = useCurrentAcademicYear();
  // Someone whose details or role are absent counts as a student, for the colours as well as for
  // the right to add events.
  const role = userDetails?.role || 'Student';
  // `Object.hasOwn` ignores inherited names, so a role such as "constructor" gets the students'
  // palette and not a built-in function.
  const palette = CALENDAR_ROLE_PALETTE[Object.hasOwn(CALENDAR_ROLE_PALETTE, role) ? role : 'Student'];
  // This decides both whether the cells offer to add an event and whether the form is mounted at
  // all, and with it the request for event types.
  const mayAdd = mayAddEvents(role);
  const now = useSchoolNow();
  // A chosen month stays until the next one begins.
  const [chosen, choose] = useState<{ month: number; in: number }>();
  // Closing changes only `open`. The title and the events stay until another event is shown.
  const [eventSheet, setEventSheet] = useState({ open: false, title: '', events: [] as CalendarEvent[] });
  // The date is a mere placeholder until a day is pressed, since the form starts closed.
  const [newEvent, setNewEvent] = useState({ open: false, date: now });
  // Nothing is asked until an academic year is known. The year comes as a single page of up to 500
  // events, and the counters work from this page, not from a total given by the server.
  const answer = useAsk({
    query: GET_CALENDAR_EVENTS,
    variables: { currentPage: 1, pageSize: 500, searchQuery: '', academicYearId: year.academicYearId },
    skip: !year.academicYearId,
    fetchPolicy: 'network-only',
  });

  // Without an academic year, or with a first day that can't be read, there is no start. The steps
  // below then go by the present AD year.
  const start = readTime(year.academicYear?.startDateAD);
  const present = now.getMonth();
  // On 5 June 2025, with a start on 14 April 2025, this is the present month, 5. On 20 April 2026
  // that year is over, so June is taken.
  const begin = !start || isInYear(start, now) ? present : JUNE;
  // A choice remembers the month in which it was made. One made in June (5) no longer matches once
  // `present` is 6, so it lapses without an effect to clear it.
  const month = chosen?.in === present ? chosen.month : begin;
  const first = firstDay(month, start, now);
  const events = answer.data?.calanderEvents.calanderEvent ?? [];
  // Pairs each event with its parsed start, so that the steps below needn't parse it again. Events
  // without a readable start drop out here: they still count in the year total and the legend, but
  // they appear on no day.
  const dated = events.flatMap((event) => {
    const start = readTime(event.startDate);
    return start ? [{ event, start }] : [];
  });
  // A `Map` keeps one entry for each type name, in the order of first appearance. If events of one
  // type differ in colour, the last one wins without moving the entry. Events without a type name
  // add nothing.
  const types = new Map(
    events.flatMap(({ eventTypeName, eventTypeColorCode }) =>
      eventTypeName ? [[eventTypeName, eventTypeColorCode || palette.primary] as const] : [],
    ),
  );
  // The "Types" counter uses this shortened list too, so with five types it shows 4.
  const legend = [...types].slice(0, 4);
  // `filter` returns a new array, so sorting it leaves the order of `dated`, and thus of the
  // events within a day, as it was. The comparison is with the present moment, so an event from
  // earlier today is left out.
  const coming = dated
    .filter(({ start }) => start >= now)
    .sort((one, other) => one.start.getTime() - other.start.getTime())
    .slice(0, 3);

  const pageEnd = usePageEnd();
  const noteRoom = useNoteRoom();
  const showEvent = (event: CalendarEvent) => setEventSheet({ open: true, title: event.title ?? '', events: [event] });
  // A dash means that the number isn't known, while loading or after a failure. Once there is
  // data, an empty list counts as 0.
  const count = (number: number) => (answer.data ? number : '—');
  // The same element serves in two places: as a button beside the boxes in browsers, and as the
  // list's refresh control elsewhere. Without an academic year the second entry is just the empty
  // id, which `Promise.all` accepts as already done, so the skipped request isn't sent.
  const reloadControl = (
    <ReloadControl
      reload={() => Promise.all([year.refetch(), year.academicYearId && answer.refetch()])}
      color={palette.primary}
    />
  );
  // Neighbouring days that fill the weeks are muted, but they show their own events and can take
  // new ones. The month counter compares month numbers alone, so for a year that begins in
  // mid-April it counts the events of both Aprils, while the grid shows one of them.
  return (
    <View style={{ flex: 1, backgroundColor: Colors.background }}>
      <View style={{ flexDirection: 'row', paddingVertical: Spacing.md, backgroundColor: palette.light }}>
        <Counter label="Month events" count={count(dated.filter(({ start }) => start.getMonth() === month).length)} />
        <Counter label="Year total" count={count(events.length)} />
        <Counter label="Types" count={count(legend.length)} />
      </View>
      <View style={{ flexDirection: 'row', alignItems: 'center', gap: Spacing.sm, padding: Spacing.sm }}>
        <Box
          label="Academic Year"
          text={year.academicYear ? `${first.getFullYear()} · ${year.academicYear.academicYear}` : 'Current Year'}
          palette={palette}
        />
        <MonthBox month={month} onMonth={(month) => choose({ month, in: present })} palette={palette} />
        {/* In browsers this is a button. It stands here, since over the grid it would separate the weekdays from the days. */}
        {inBrowser ? reloadControl : null}
      </View>
      <ScrollView
        horizontal
        {...scrolledByKeys('Event types')}
        tabIndex={legend.length ? 0 : -1}
        showsHorizontalScrollIndicator={false}
        style={{ flexGrow: 0, flexShrink: 0 }}
        contentContainerStyle={{ gap: Spacing.sm, paddingHorizontal: Spacing.sm }}
      >
        {legend.map(([name, colour]) => (
          <Pill key={name} dot text={name} colors={[tint(colour, '14'), colour]} />
        ))}
        {legend.length ? null : <Pill text={'\u00a0'} colors={['transparent', 'transparent']} />}
      </ScrollView>
      <View style={{ paddingHorizontal: Spacing.xs }}>
        <Weekdays names={WEEKDAYS} />
      </View>
      <ScrollView
        refreshControl={inBrowser ? undefined : reloadControl}
        style={{ flex: 1 }}
        contentContainerStyle={{
          gap: Spacing.md,
          paddingHorizontal: Spacing.xs,
          paddingBottom: pageEnd + noteRoom,
        }}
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
              onAdd={mayAdd ? () => setNewEvent({ open: true, date: new Date(day) }) : undefined}
              onEvent={showEvent}
            />
          )}
        />
        {coming.length ? (
          <Card style={{ gap: 0, padding: Spacing.md }}>
            <Line apart>
              <Words heading size="md" bold>
                Coming Up
              </Words>
              <Words size="sm" color={palette.primary}>
                Next {coming.length}
              </Words>
            </Line>
            {coming.map(({ event, start }) => (
              <ComingEvent
                key={event.eventId}
                title={event.title ?? ''}
                start={start}
                colour={event.eventTypeColorCode || palette.primary}
                onPress={() => showEvent(event)}
              />
            ))}
          </Card>
        ) : null}
      </ScrollView>
      {!answer.data && (year.loading || answer.loading) ? <Note text="Loading events..." /> : null}
      {year.error ? <Note text={explain(year.error)} onRetry={year.refetch} /> : null}
      {answer.error && !answer.loading ? (
        <Note text="Failed to load events. Please try again." onRetry={answer.refetch} />
      ) : null}
      <PageNotes bottom={pageEnd} />
      <EventSheet {...eventSheet} closeOnBackdrop={false} onClose={() => setEventSheet({ ...eventSheet, open: false })}>
        {(event) => (
          <EventFacts key={event.eventId} event={event} colour={event.eventTypeColorCode || palette.primary} />
        )}
      </EventSheet>
      {mayAdd ? (
        <AddEventForm
          {...newEvent}
          centred
          heading={`Add Event — ${shortDay(newEvent.date)}`}
          colour={palette.primary}
          onClose={() => setNewEvent({ ...newEvent, open: false })}
        />
      ) : null}
    </View>
  );
}

/**
 * `accessible` joins the number and its label into one element, so a screen reader announces them
 * together.
 */
const Counter = ({ label, count }: { label: string; count: number | string }) => (
  <View accessible style={{ flex: 1 }}>
    <Words size="xl" bold centred>
      {count}
    </Words>
    <Words size="xs" quiet centred>
      {label}
    </Words>
  </View>
);

/**
 * `onPress` settles three things at once: the spoken label, the reaction to a press and the arrow.
 * The year box goes without it and is for reading only.
 */
type BoxProps = { label: string; text: string; palette: Palette; onPress?: () => void };

/** The year or the month that the grid shows. With `onPress` the person can change it. */
const Box = ({ label, text, palette, onPress }: BoxProps) => (
  <Card
    framed
    {...(onPress && heardAs(`${label}, ${text}`))}
    onPress={onPress}
    style={{
      flex: 1,
      minHeight: 48,
      justifyContent: 'center',
      paddingHorizontal: Spacing.md,
      paddingVertical: 6,
      borderColor: palette.tint,
      borderRadius: Radius.md,
    }}
  >
    <Line style={{ alignItems: 'flex-end' }}>
      <Column gap={0}>
        <Words size="xs" strong capitals color={palette.primary}>
          {label}
        </Words>
        <Words strong>{text}</Words>
      </Column>
      {onPress ? <ChevronDown size={16} color={palette.primary} /> : null}
    </Line>
  </Card>
);

/**
 * Months count from 0 here, as in `Date.getMonth()`, both in `month` and in what `onMonth`
 * reports.
 */
type MonthBoxProps = { month: number; onMonth: (month: number) => void; palette: Palette };

/**
 * The sheet deals in names, so the month is turned into its name and back by its position in
 * `AD_MONTHS`: 5 is "June", and "June" is 5 again. This needs distinct names in calendar order,
 * beginning with January.
 */
function MonthBox({ month, onMonth, palette }: MonthBoxProps) {
  const [open, setOpen] = useState(false);
  return (
    <>
      <Box label="Month" text={AD_MONTHS[month]} palette={palette} onPress={() => setOpen(true)} />
      <OptionSheet
        open={open}
        title="Select month"
        items={AD_MONTHS.map((name) => ({ label: name, value: name }))}
        value={AD_MONTHS[month]}
        color={palette.primary}
        fill={palette.light}
        onSelect={(name) => onMonth(AD_MONTHS.indexOf(name))}
        onClose={() => setOpen(false)}
      />
    </>
  );
}

/**
 * `start` is the parsed time from `dated`, so a row never has to deal with an unreadable one.
 */
type ComingEventProps = { title: string; start: Date; colour: string; onPress: () => void };

/**
 * `shortDay` gives text such as "Jul 5, 2025", and the part before the comma drops the year. The
 * minimum width of this label helps the titles line up, and a long title is cut to one line.
 */
const ComingEvent = ({ title, start, colour, onPress }: ComingEventProps) => (
  <Press role="button" onPress={onPress} style={{ minHeight: 48, justifyContent: 'center' }}>
    <Line gap="md">
      <View style={{ width: 4, height: 28, borderRadius: 2, backgroundColor: colour }} />
      <Words size="sm" bold quiet capitals style={{ minWidth: 48, flexShrink: 0 }}>
        {shortDay(start).split(',')[0]}
      </Words>
      <Words lines={1} style={{ flex: 1 }}>
        {title}
      </Words>
    </Line>
  </Press>
);
