import { useEffect, useEffectEvent, useState } from 'react';
import type { ResultOf } from '@/api/graphql';
import { GET_LIVE_TRANSPORT_JOURNEYS } from '@/api/principal';
import {
  COMPLETE_TRANSPORT_JOURNEY,
  MARK_TRANSPORT_STUDENT,
  START_TRANSPORT_JOURNEY,
  UPDATE_TRANSPORT_JOURNEY_LOCATION,
} from '@/api/staff';
import { readInstant } from '@/calendar/NepaliDate';
import { positionFix } from '@/core/positionFix';
import { formatKathmanduDateKey, kathmanduTodayKey, type Moment } from '@/core/schoolTime';
import { createPersonal, signInNumber, stands } from '@/core/signIn';
import { explain } from '@/data/ask';
import { useSend } from '@/data/send';
import { useSendOnce } from '@/data/sendOnce';
import { type Server, useServer } from '@/data/server';
import { stayAwake } from '@/platform/awake';
import { tell } from '@/ui/dialogs';
import { capitalised } from '@/ui/text';

const EVERY = 15_000;

export type Direction = 'PICKUP' | 'DROP';
type Journey = NonNullable<ResultOf<typeof START_TRANSPORT_JOURNEY>['startTransportJourney']>;
export type Rider = NonNullable<Journey['students']>[number];

/**
 * The server gives nobody a running journey back. So it outlives its screen here, and so does the wait for its start: after a wrong
 * touch on Back the driver goes on where the children are.
 */
const useRunningJourney = createPersonal<{ starting: boolean; journey: (Journey & { chosen: Direction }) | null }>(
  () => ({
    starting: false,
    journey: null,
  }),
);

/** An answer may come when another journey has begun. */
const change = (journeyId: string, news: (journey: Journey) => Partial<Journey>) =>
  useRunningJourney.setState(({ journey }) =>
    journey?.journeyId === journeyId ? { journey: { ...journey, ...news(journey) } } : {},
  );

/** What has ended goes with the screen that shows it. */
const leaveEnded = () =>
  useRunningJourney.setState(({ journey }) => (journey?.status === 'STARTED' ? {} : { journey: null }));

const timeOf = (value: Moment) => readInstant(value)?.getTime() ?? 0;
/** One of yesterday that nobody has ended would bring yesterday's marks along. */
const isOfToday = ({ startedAt }: { startedAt: Moment }) =>
  !timeOf(startedAt) || formatKathmanduDateKey(timeOf(startedAt)) === kathmanduTodayKey();

/** The journeys of today that run on a route in one direction, the latest first. */
async function runningOn(server: Server, { routeId, direction }: { routeId: string; direction: string }) {
  const { getLiveTransportJourneys: all } = await server(GET_LIVE_TRANSPORT_JOURNEYS, {});
  return (all ?? [])
    .filter((one) => one.routeId === routeId && one.direction === direction && one.status === 'STARTED')
    .filter(isOfToday)
    .sort((one, other) => timeOf(other.startedAt) - timeOf(one.startedAt))
    .map(({ students, ...one }): Journey => {
      const { journeyId } = one;
      return { ...one, students: students?.map((rider) => ({ ...rider, journeyId, note: null })) ?? null };
    });
}
/** A journey as the school has it, for after a lost answer. */
async function atSchool(server: Server, journeyId: string) {
  const { getLiveTransportJourneys: all } = await server(GET_LIVE_TRANSPORT_JOURNEYS, {});
  return all?.find((one) => one.journeyId === journeyId);
}

const getCurrentPoint = (silent = false) => positionFix({ fixes: 1, refused: '', rough: true, silent });

/** The journey that the driver runs, and what can be done with it. Its positions go out for as long as the screen is open. */
export function useJourney() {
  const { journey, starting } = useRunningJourney();
  const [hidden, setHidden] = useState(false);
  const server = useServer();
  const [sendStart] = useSendOnce(
    START_TRANSPORT_JOURNEY,
    { refused: ['Transport', 'Unable to start journey.'] },
    {
      verb: 'Start',
      to: ({ input }) => [input.routeId, input.direction],
      says: ({ input }) => capitalised(input.direction.toLowerCase()),
      find: async ({ input }) => (await runningOn(server, input)).map((one) => [one.journeyId, true]),
    },
  );
  const [sendPosition] = useSend(UPDATE_TRANSPORT_JOURNEY_LOCATION);
  const [sendMark, marking] = useSend(MARK_TRANSPORT_STUDENT, {
    refused: ['Transport', 'Unable to update student status.'],
  });
  const [sendEnd, ending] = useSend(COMPLETE_TRANSPORT_JOURNEY, {
    refused: ['Transport', 'Unable to complete journey.'],
  });
  const journeyId = journey?.journeyId ?? '';
  const started = journey?.status === 'STARTED';
  const running = started && !hidden;

  useEffect(() => {
    leaveEnded();
    return leaveEnded;
  }, []);

  // In the dark a phone stops all timers, and the bus would stand still for the parents.
  useEffect(() => (started ? stayAwake() : undefined), [started]);

  const send = useEffectEvent(sendPosition);
  useEffect(() => {
    if (!running) return;
    let over = false;
    async function tick() {
      // The next one comes soon, so nobody hears of a position that failed.
      const fix = await getCurrentPoint(true).catch(() => undefined);
      if (over) return;
      if (fix) send({ input: { journeyId, ...fix } }, { refresh: 'none' });
      else if (fix === null) setHidden(true);
    }
    tick();
    const timer = setInterval(tick, EVERY);
    return () => {
      over = true;
      clearInterval(timer);
    };
  }, [running, journeyId]);

  async function start(routeId: string, chosen: Direction) {
    if (useRunningJourney.getState().starting) return;
    const number = signInNumber();
    useRunningJourney.setState({ starting: true });
    try {
      const fix = await getCurrentPoint();
      if (!fix) setHidden(true);
      const input = { routeId, direction: chosen, ...fix };
      // After a restart the phone no longer knows the one that runs, and beside a second one nobody could end it.
      let [begun]: (Journey | null)[] = await runningOn(server, input).catch(() => []);
      begun ??= await sendStart({ input });
      // Of one whose answer was lost the school knows the children.
      if (begun && !begun.journeyId) [begun] = await runningOn(server, input);
      if (begun && stands(number)) useRunningJourney.setState({ journey: { ...begun, chosen } });
    } catch (error) {
      if (stands(number)) tell('Transport', explain(error as Error, 'Unable to start journey.'));
    }
    if (stands(number)) useRunningJourney.setState({ starting: false });
  }

  async function mark(studentId: string, status: string) {
    // Else the driver sees the old mark, and the parents the new one.
    const arrived = async () =>
      (await atSchool(server, journeyId))?.students?.some(
        (one) => one.studentId === studentId && one.status === status,
      );
    const marked: Partial<Rider> | null = await sendMark(
      { input: { journeyId, studentId, status } },
      { refresh: 'none', arrived },
    );
    if (marked)
      change(journeyId, ({ students }) => ({
        students: students?.map((one) => (one.studentId === studentId ? { ...one, status, ...marked } : one)),
      }));
  }

  async function complete() {
    // The school may refuse to end it twice, and without an end no other journey begins.
    const arrived = async () => (await atSchool(server, journeyId))?.status === 'COMPLETED';
    const ended = await sendEnd({ journeyId }, { refresh: 'none', arrived });
    if (ended) change(journeyId, () => ({ ...ended, status: ended.status ?? 'COMPLETED' }));
  }

  return { journey, starting, start, mark, marking, complete, ending, hidden };
}
