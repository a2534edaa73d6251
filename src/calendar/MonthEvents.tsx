/*
 * Shows the events of a month as cards under three tabs, and a single event in full. `MonthEvents`
 * sorts the events by the given time on each render and keeps just the chosen tab as state, so the
 * counts and the cards follow new events at once. A press on a card goes up to the caller with its
 * event; nothing is opened here. The cards of the list and the full view share `Striped`, a frame
 * with a coloured edge.
 */
import CalendarDays from 'lucide-react-native/icons/calendar-days';
import Clock from 'lucide-react-native/icons/clock';
import MapPin from 'lucide-react-native/icons/map-pin';
import Tag from 'lucide-react-native/icons/tag';
import { type ReactNode, useState } from 'react';
import { View } from 'react-native';
import { Card, Line } from '@/ui/Card';
import { IconSquare } from '@/ui/IconRows';
import { IconWords } from '@/ui/IconWords';
import { Pill } from '@/ui/Pill';
import { Press } from '@/ui/Press';
import { Colors, Radius, Spacing, tint } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { type CalendarEvent, formatEventDateRange, sortByDay } from './events';

/**
 * The first word of each pair does three jobs: it picks the group from the result of `sortByDay`,
 * marks the chosen tab, and stands in the sentence shown for an empty tab. The second is the tab's
 * name. `as const` keeps the keys as exact words, so that the compiler can check them against the
 * groups.
 */
const SEGMENTS = [
  ['current', 'Current'],
  ['upcoming', 'Upcoming'],
  ['past', 'Past'],
] as const;

type MonthEventsProps = {
  /** Undefined until the server has answered. */
  events: CalendarEvent[] | undefined;
  /**
   * The moment that divides the events into the three groups. The caller has to pass a new one for
   * an event to change its tab as time goes by.
   */
  now: Date;
  /**
   * Colours the header and the chosen tab, and replaces the colour of an event whose type has
   * none.
   */
  accent: string;
  onPress: (event: CalendarEvent) => void;
};

/** The events of a month in three tabs: those of today, those to come and those that are over. */
export function MonthEvents({ events, now, accent, onPress }: MonthEventsProps) {
  // The tab stays chosen when the events of another month arrive, even if it is empty for that
  // month.
  const [segment, setSegment] = useState<(typeof SEGMENTS)[number][0]>('current');
  // Stays undefined until the events are there. The counts then show a dash in place of 0, and the
  // message for an empty tab is held back, since it needs a length of exactly 0.
  const sorted = events && sortByDay(events, now);
  // The capitalised name for the heading of an empty tab, as in "No Past Events"; the sentence
  // below it uses the key.
  const label = SEGMENTS.find(([key]) => key === segment)?.[1];
  return (
    <Card style={{ gap: Spacing.md, padding: Spacing.md }}>
      <Line>
        <IconSquare icon={CalendarDays} tone={[tint(accent, '18'), accent]} />
        <Words heading size="md" bold style={{ flex: 1 }}>
          Events This Month
        </Words>
        <Pill colors={[tint(accent, '18'), accent]} text={String(events?.length ?? '—')} />
      </Line>
      <View
        role="tablist"
        style={{
          flexDirection: 'row',
          flexWrap: 'wrap',
          padding: 3,
          borderRadius: Radius.md,
          backgroundColor: Colors.background,
        }}
      >
        {SEGMENTS.map(([key, name]) => (
          <Segment
            key={key}
            name={name}
            count={sorted?.[key].length ?? '—'}
            accent={accent}
            chosen={key === segment}
            onPress={() => setSegment(key)}
          />
        ))}
      </View>
      {sorted?.[segment].map((event) => (
        <EventCard key={event.eventId} event={event} accent={accent} onPress={() => onPress(event)} />
      ))}
      {sorted?.[segment].length === 0 ? (
        <View aria-live="polite" style={{ gap: Spacing.xs, paddingVertical: Spacing.xl }}>
          <Words size="md" strong centred>
            No {label} Events
          </Words>
          <Words quiet centred>
            There are no {segment} events for the selected month.
          </Words>
        </View>
      ) : null}
    </Card>
  );
}

/**
 * `count` is a dash while the events are loading, which is why it can be a string.
 */
type SegmentProps = { name: string; count: number | string; accent: string; chosen: boolean; onPress: () => void };

/**
 * The chosen tab is filled with the accent colour, and its count swaps the colours: accent on a
 * light ground. The tabs grow to fill the row, and `flexWrap` on their container lets them move to
 * a second row when they don't fit.
 */
const Segment = ({ name, count, accent, chosen, onPress }: SegmentProps) => (
  <Press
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
    <Words size="sm" strong quiet color={chosen ? Colors.textOnPrimary : undefined}>
      {name}
    </Words>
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
      <Words size="xs" bold quiet color={chosen ? accent : undefined}>
        {count}
      </Words>
    </View>
  </Press>
);

type EventCardProps = { event: CalendarEvent; accent: string; onPress: () => void };

/**
 * A short form of the event: the title is cut after two lines, the time and the place after one.
 * The pill is left out if the type has no name.
 */
function EventCard({ event, accent, onPress }: EventCardProps) {
  // `||` rather than `??`, so that an empty colour code falls back to the accent too.
  const colour = event.eventTypeColorCode || accent;
  return (
    <Striped colour={colour} onPress={onPress}>
      <Words size="md" strong lines={2}>
        {event.title}
      </Words>
      <IconWords icon={Clock} quiet lines={1}>
        {formatEventDateRange(event)}
      </IconWords>
      <IconWords icon={MapPin} quiet lines={1}>
        {event.location}
      </IconWords>
      {event.eventTypeName ? (
        <Pill dot colors={[tint(colour, '18'), colour]} text={event.eventTypeName} style={{ maxWidth: 190 }} />
      ) : null}
    </Striped>
  );
}

/**
 * Raises the first letter after the start or a space and leaves the rest alone: "in progress"
 * becomes "In Progress", but "on-hold" becomes "On-hold". The match includes the space, which
 * `toUpperCase` doesn't change.
 */
const capitaliseWords = (text: string) => text.replace(/(^|\s)\S/g, (start) => start.toUpperCase());

/** All that is known of an event. */
export function EventDetails({ event, accent }: { event: CalendarEvent; accent: string }) {
  // The type's colour marks the edge and the tag, while the date and the status keep the accent
  // colour.
  const colour = event.eventTypeColorCode || accent;
  // Category, year, location, description and status are each tested before they are drawn, so a
  // missing one leaves no bare label such as "Location: " behind.
  const { eventTypeName, eventCategoryName, academicYear, location, description, status } = event;
  return (
    <Striped colour={colour}>
      <Words size="md" strong>
        {event.title}
      </Words>
      <IconWords icon={Tag} color={colour}>
        {eventTypeName}
      </IconWords>
      {eventCategoryName ? <Words quiet>{eventCategoryName}</Words> : null}
      {academicYear ? <Words quiet>{`Academic Year: ${academicYear}`}</Words> : null}
      <Words color={accent}>{formatEventDateRange(event)}</Words>
      {location ? <Words quiet>{`Location: ${location}`}</Words> : null}
      {description ? <Words quiet>{description}</Words> : null}
      {status ? <Pill colors={[tint(accent, '18'), accent]} text={capitaliseWords(status)} /> : null}
    </Striped>
  );
}

/**
 * `onPress` is left out by `EventDetails`, which already shows the whole event and leads nowhere.
 */
type StripedProps = { colour: string; onPress?: () => void; children: ReactNode };

/**
 * The card has no padding or gap, so the stripe touches its edge, and `overflow` clips the stripe
 * to the round corners. The inner view brings the padding back and aligns its children to the
 * left, which keeps a pill as narrow as its text.
 */
const Striped = ({ colour, onPress, children }: StripedProps) => (
  <Card
    framed
    onPress={onPress}
    style={{ flexDirection: 'row', gap: 0, padding: 0, overflow: 'hidden', borderRadius: Radius.md }}
  >
    <View style={{ width: 4, backgroundColor: colour }} />
    <View style={{ flex: 1, alignItems: 'flex-start', gap: 6, padding: Spacing.md }}>{children}</View>
  </Card>
);
