import type { ResultOf } from '@/api/graphql';
import { readInstant } from '@/core/schoolTime';
import { joinParts } from '@/ui/text';
import type { Tone } from '@/ui/tokens';
import type { GET_MY_LIVE_CLASSES } from './documents';

type Answer = NonNullable<ResultOf<typeof GET_MY_LIVE_CLASSES>['myLiveClasses']>;
export type LiveClassSessionDto = NonNullable<Answer['sessions']>[number];

const STATUSES = ['live', 'scheduled', 'completed', 'cancelled'] as const;
export type LiveClassStatus = (typeof STATUSES)[number];

/** The status that the server gives a session, whatever the time is. Undefined for a status that the app doesn't know. */
export const statusOf = ({ status }: Pick<LiveClassSessionDto, 'status'>) =>
  STATUSES.find((one) => one === (status || 'scheduled').toLowerCase());

const FILTERS = {
  All: undefined,
  Live: ['live'],
  Upcoming: ['scheduled'],
  History: ['completed', 'cancelled'],
} satisfies Record<string, LiveClassStatus[] | undefined>;
export type Filter = keyof typeof FILTERS;
export const filters = Object.keys(FILTERS) as Filter[];

export function filterSessions(sessions: readonly LiveClassSessionDto[], filter: Filter) {
  const statuses: readonly (LiveClassStatus | undefined)[] | undefined = FILTERS[filter];
  return statuses ? sessions.filter((one) => statuses.includes(statusOf(one))) : sessions;
}

export const count = (sessions: readonly LiveClassSessionDto[], status: LiveClassStatus) =>
  sessions.filter((one) => statusOf(one) === status).length;

const PILLS: Partial<Record<LiveClassStatus, readonly [text: string, tone: Tone]>> = {
  live: ['Live', 'emerald'],
  completed: ['Completed', 'indigo'],
  cancelled: ['Cancelled', 'red'],
};
export const pillOf = (status: LiveClassStatus | undefined, upcoming: Tone) =>
  (status && PILLS[status]) ?? (['Upcoming', upcoming] as const);

const CLOCK = { hour: '2-digit', minute: '2-digit' } as const;
let formats: Record<'start' | 'end', Intl.DateTimeFormat> | undefined;

/** The time of a session in the phone's language and time zone: "Jul 20, 10:15 AM - 11:00 AM". */
export function timeLine({ scheduledStartTime, scheduledEndTime }: LiveClassSessionDto) {
  // The formatters are made only once, since that is slow on cheap phones.
  formats ??= {
    start: new Intl.DateTimeFormat(undefined, { month: 'short', day: 'numeric', ...CLOCK }),
    end: new Intl.DateTimeFormat(undefined, CLOCK),
  };
  const start = readInstant(scheduledStartTime);
  const end = readInstant(scheduledEndTime);
  return joinParts([start ? formats.start.format(start) : 'Not set', end && formats.end.format(end)], ' - ');
}
