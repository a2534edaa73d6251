// Turns the lists of a school's public page into what is drawn.
import type { ImageSourcePropType } from 'react-native';
import { formatKathmanduDateTime, readInstant } from '@/core/schoolTime';
import { firstText } from '@/ui/text';
import { Tones, tint } from '@/ui/tokens';
import { type Landing, textsOf } from '../landingData';
import { GALLERY, SLIDES } from './content';

type Entry<List extends 'calendarEvents' | 'holidays' | 'notices' | 'carousel'> = NonNullable<Landing[List]>[number];

/** An event, a holiday or an announcement. The page shows its title and date, and a sheet all the rest. */
export type Item = {
  id: string;
  kind: 'calendar' | 'holiday' | 'announcement';
  icon: string;
  color: string;
  bg: string;
  title: string;
  date: string;
  badge: string;
  /** The beginning of the details, which the page shows of an announcement. */
  body?: string;
  details: string;
};

// ---- lists that a school may write as it likes ----

/** Gives each entry its place in the list as its id, since the entries of a school may have none. */
const numbered = <Entry extends object>(list: readonly Entry[]) =>
  list.map((entry, index) => ({ ...entry, id: String(index) }));

/** The school's own list, even if it is empty. If the school has none, it is the built-in one. */
export function listOf(content: unknown, name: string, builtIn: readonly object[]): Record<string, string>[] {
  const own = (content as Record<string, unknown> | null | undefined)?.[name];
  return numbered(
    (Array.isArray(own) ? own : builtIn).filter((entry) => typeof entry === 'object' && entry).map(textsOf),
  );
}

// ---- colours and pictures ----

const BLUE = Tones.blue.icon;
const PALETTE = [
  Tones.red.icon,
  Tones.amber.icon,
  Tones.emerald.icon,
  BLUE,
  Tones.violet.icon,
  Tones.cyan.icon,
] as const;

/** The same text always has the same colour. */
export function paletteColor(text: string | null | undefined) {
  if (!text) return BLUE;
  let hash = 0;
  for (let at = 0; at < text.length; at++) hash = (Math.imul(hash, 31) + text.charCodeAt(at)) >>> 0;
  return PALETTE[hash % PALETTE.length] ?? BLUE;
}

/** Whether a colour is written as "#RRGGBB". `tint` can add an opacity only to such a colour. */
export const isColor = (text: string | null | undefined): text is string => /^#[\da-f]{6}$/i.test(text ?? '');

type Rules = readonly (readonly [words: RegExp, result: string])[];
const firstRule = (rules: Rules, text: string | null | undefined) =>
  rules.find(([words]) => words.test(text?.toLowerCase() ?? ''))?.[1];

const EVENT_ICONS: Rules = [
  [/exam|test/, 'document-text-outline'],
  [/sport|game/, 'trophy-outline'],
  [/science|lab/, 'flask-outline'],
  [/holiday|break/, 'sunny-outline'],
  [/academic|school/, 'school-outline'],
  [/meeting|parent/, 'people-outline'],
];
const NOTICE_ICONS: Rules = [
  [/exam/, 'newspaper-outline'],
  [/holiday/, 'calendar-outline'],
  [/event/, 'trophy-outline'],
];
const NOTICE_COLORS: Rules = [
  [/exam/, Tones.red.icon],
  [/holiday/, Tones.emerald.icon],
  [/event|sport/, Tones.amber.icon],
  [/admission/, BLUE],
];

// ---- days ----

type Day = string | number | null | undefined;

/** "May 20, 2026" on the school's calendar; a text that isn't a date stays as it is. */
export const fmtDate = (day: Day) =>
  formatKathmanduDateTime(day, { year: 'numeric', month: 'long', day: 'numeric' }) || String(day ?? '');

export function dateRange(start: Day, end: Day) {
  const [from, to] = [fmtDate(start), fmtDate(end)];
  return from && to && from !== to ? `${from} – ${to}` : from || to;
}

/** "3 Days" from the first to the last day. Without a last day that can be read, it is "1 Day". */
export function duration(start: Day, end: Day) {
  const [first, last] = [readInstant(start), readInstant(end)];
  const days = first && last ? Math.round((last.getTime() - first.getTime()) / 86_400_000) + 1 : 1;
  return days > 1 ? `${days} Days` : '1 Day';
}

// ---- the lists ----

function eventItem(event: Entry<'calendarEvents'>): Omit<Item, 'id'> {
  const type = event.eventTypeName;
  const color = isColor(event.eventTypeColorCode) ? event.eventTypeColorCode : paletteColor(type);
  return {
    kind: 'calendar',
    icon: firstRule(EVENT_ICONS, type) ?? 'calendar-outline',
    color,
    bg: tint(color, '18'),
    title: event.title ?? '',
    date: dateRange(event.startDate, event.endDate),
    badge: type || 'Event',
    details: event.description || 'No description available.',
  };
}

function holidayItem({ name, description, startDate, endDate }: Entry<'holidays'>): Omit<Item, 'id'> {
  const color = paletteColor(name);
  return {
    kind: 'holiday',
    icon: 'calendar-outline',
    color,
    bg: tint(color, '18'),
    title: name ?? '',
    date: dateRange(startDate, endDate),
    badge: duration(startDate, endDate),
    details: description || `${name ?? ''} — school holiday.`,
  };
}

const SHOWN = 130;

function noticeItem({ title, content, category, createdAt }: Entry<'notices'>): Omit<Item, 'id'> {
  const color = firstRule(NOTICE_COLORS, category) ?? paletteColor(category);
  const details = content ?? '';
  return {
    kind: 'announcement',
    icon: firstRule(NOTICE_ICONS, category) ?? 'document-text-outline',
    color,
    bg: tint(color, '18'),
    title: title ?? '',
    date: fmtDate(createdAt),
    badge: category || 'Notice',
    body: details.length > SHOWN ? `${details.slice(0, SHOWN)}…` : details,
    details,
  };
}

/** Each list shows only where the school has switched it on. */
export const calendarItems = ({ settings, calendarEvents }: Landing) =>
  settings?.academicCalendarEnabled ? numbered((calendarEvents ?? []).map(eventItem)) : [];
export const holidayItems = ({ settings, holidays }: Landing) =>
  settings?.holidayEnabled ? numbered((holidays ?? []).map(holidayItem)) : [];
export const noticeItems = ({ settings, notices }: Landing) =>
  settings?.noticeEnabled ? numbered((notices ?? []).map(noticeItem)) : [];

export type Slide = { id: string; image: ImageSourcePropType; title: string; subtitle: string };

export function slidesOf({ settings, carousel, appDetails }: Landing): Slide[] {
  const texts = textsOf(appDetails);
  const own = (settings?.carouselEnabled ? (carousel ?? []) : []).flatMap(({ image, imageUrl, title, description }) => {
    const uri = firstText(imageUrl?.[0], image?.[0]);
    if (!uri) return [];
    return {
      image: { uri },
      title: title || texts.tagline || 'Welcome',
      subtitle: description || texts.description || '',
    };
  });
  return numbered(own.length ? own : SLIDES);
}

export function galleryOf(content: unknown): { id: string; image: ImageSourcePropType }[] {
  const own = listOf(content, 'gallery', []).flatMap(({ url, imageUrl, image }) => {
    const uri = firstText(url, imageUrl, image);
    return uri ? { image: { uri } } : [];
  });
  return numbered<{ image: ImageSourcePropType }>(own.length ? own : GALLERY.map((image) => ({ image })));
}
