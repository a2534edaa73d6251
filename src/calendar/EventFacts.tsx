/*
 * Lists what is known of an event as rows of a picture, a label and a value. The rows come from a
 * table, where each entry knows how to read its value from the event, so a new fact needs a new
 * entry and no new markup. Facts marked optional disappear when they have no value, while the
 * others keep their row even if it is blank.
 */
import Calendar from 'lucide-react-native/icons/calendar';
import Clock from 'lucide-react-native/icons/clock';
import FileText from 'lucide-react-native/icons/file-text';
import MapPin from 'lucide-react-native/icons/map-pin';
import Tag from 'lucide-react-native/icons/tag';
import { View } from 'react-native';
import { twoDigits } from '@/core/schoolTime';
import type { Icon } from '@/ui/Button';
import { Column, Line } from '@/ui/Card';
import { Words } from '@/ui/Words';
import { type CalendarEvent, hasTime, readTime } from './events';
import { AD_MONTHS } from './months';

/** "June 1st, 2025 at 14:30"; the day alone when no time was set. */
function longMoment(value: CalendarEvent['startDate']) {
  const moment = readTime(value);
  // Without a readable start the row stays, with an empty value.
  if (!moment) return '';
  const day = moment.getDate();
  // The last digit picks the ending: 22 gives "nd", and 24 finds nothing in the list and falls
  // back to "th". The days 11 to 19 skip the list, otherwise 13 would become "13rd".
  const ending = (day > 10 && day < 20 ? undefined : ['th', 'st', 'nd', 'rd'][day % 10]) ?? 'th';
  // The raw value is asked, because a `Date` has hours even if no time was set. Hours run from 0
  // to 23.
  const time = hasTime(value) ? ` at ${twoDigits(moment.getHours())}:${twoDigits(moment.getMinutes())}` : '';
  return `${AD_MONTHS[moment.getMonth()]} ${day}${ending}, ${moment.getFullYear()}${time}`;
}

type Fact = {
  label: string;
  /**
   * A fact without an icon gets a dot in the event's colour.
   */
  icon?: Icon;
  /**
   * Called once to filter an optional fact and again to draw it, so it should do nothing but read.
   */
  value: (event: CalendarEvent) => string | null | undefined;
  /** The fact is left out if the event has no such value. */
  optional?: boolean;
};

/**
 * The order here is the order on the screen. The labels serve as keys and must differ.
 */
const FACTS: Fact[] = [
  { label: 'Date & Time', icon: Clock, value: (event) => longMoment(event.startDate) },
  { label: 'Type', icon: Tag, value: (event) => event.eventTypeName },
  { label: 'Location', icon: MapPin, value: (event) => event.location, optional: true },
  { label: 'Description', icon: FileText, value: (event) => event.description, optional: true },
  { label: 'Category', icon: Tag, value: (event) => event.eventCategoryName },
  { label: 'Academic Year', icon: Calendar, value: (event) => event.academicYear },
  { label: 'Status', value: (event) => event.status },
];

/** All that is known of an event, a line for each fact. */
export function EventFacts({ event, colour }: { event: CalendarEvent; colour: string }) {
  // An empty string counts as no value, just like null.
  return FACTS.filter(({ value, optional }) => !optional || value(event)).map(({ label, icon: Picture, value }) => (
    <Line key={label} top gap="md">
      <View style={{ width: 18, alignItems: 'center', paddingTop: 2 }}>
        {Picture ? (
          <Picture size={16} color={colour} />
        ) : (
          <View style={{ width: 8, height: 8, marginTop: 4, borderRadius: 4, backgroundColor: colour }} />
        )}
      </View>
      <Column gap={0}>
        <Words size="xs" strong quiet capitals>
          {label}
        </Words>
        <Words>{value(event)}</Words>
      </Column>
    </Line>
  ));
}
