import type { ErrorLike } from '@apollo/client';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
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
import { formatKathmanduTime, type Moment } from '@/core/schoolTime';
import { explain } from '@/data/ask';
import { LOOK } from '@/data/changes';
import { useSend } from '@/data/send';
import { useSendOnce } from '@/data/sendOnce';
import { type Server, useServer } from '@/data/server';
import { createPersonal, signInNumber, stands } from '@/data/signIn';
import { stayAwake } from '@/platform/awake';
import { choose, tell } from '@/ui/dialogs';
import { capitalised, joinParts } from '@/ui/text';

const EVERY = 15_000;
const HALF_A_DAY = 43_200_000;

export type Direction = 'PICKUP' | 'DROP';
type Started = NonNullable<ResultOf<typeof START_TRANSPORT_JOURNEY>['startTransportJourney']>;
/** A child on the bus, and the mark that is on its way to the school. */
export type Rider = NonNullable<Started['students']>[number] & { sending?: string };
type Journey = Omit<Started, 'students'> & { students?: Rider[] | null };

/**
 * The server gives nobody a running journey back. So it outlives its screen here, and so does the wait for its start: after a wrong
 * touch on Back the driver goes on where the children are.
 */
const useRunningJourney = createPersonal<{ starting: boolean; journey: Journey | null }>(() => ({
  starting: false,
  journey: null,
}));

/** An answer may come when another journey has begun. */
const change = (journeyId: string, news: (journey: Journey) => Partial<Journey>) =>
  useRunningJourney.setState(({ journey }) =>
    journey?.journeyId === journeyId ? { journey: { ...journey, ...news(journey) } } : {},
  );

const changeRider = (journeyId: string, studentId: string, news: Partial<Rider>) =>
  change(journeyId, ({ students }) => ({
    students: students?.map((one) => (one.studentId === studentId ? { ...one, ...news } : one)),
  }));

const timeOf = (value: Moment) => readInstant(value)?.getTime() ?? 0;
/** One of yesterday that nobody has ended would bring yesterday's marks along. An excursion comes back after midnight. */
const isRecent = ({ startedAt }: { startedAt: Moment }) =>
  !timeOf(startedAt) || Date.now() - timeOf(startedAt) < HALF_A_DAY;

/** What has ended goes with the screen that shows it, as does what nobody has ended yesterday. */
const leaveEnded = () =>
  useRunningJourney.setState(({ journey }) =>
    journey?.status === 'STARTED' && isRecent(journey) ? {} : { journey: null },
  );

/** The journeys that the school tells of; nothing where it keeps them from drivers. Fails without a line. */
async function journeysOf(server: Server) {
  const answer = await server(GET_LIVE_TRANSPORT_JOURNEYS, {}).catch((error: ErrorLike) => {
    if (['TypeError', 'TimeoutError', 'AbortError'].includes(error.name)) throw error;
  });
  return answer?.getLiveTransportJourneys;
}

/** A driver's own journeys that run on a route, the latest first. Other buses may serve it, too. */
async function runningOn(server: Server, routeId: string, staffId: string | null | undefined) {
  return (await journeysOf(server))
    ?.filter((one) => one.routeId === routeId && one.staffId === staffId && one.status === 'STARTED')
    .filter(isRecent)
    .sort((one, other) => timeOf(other.startedAt) - timeOf(one.startedAt))
    .map(({ students, ...one }): Journey => {
      const { journeyId } = one;
      return { ...one, students: students?.map((rider) => ({ ...rider, journeyId, note: null })) ?? null };
    });
}

const getCurrentPoint = (silent = false) => positionFix({ fixes: 1, refused: '', rough: true, silent });

/** Whether the driver goes on with the last journey of a route; nothing where the question about one in the other direction was left. */
async function isToGoOn(last: Journey | undefined, chosen: Direction) {
  if (!last || last.direction === chosen) return !!last;
  const [start, goOn] = [`Start ${chosen}`, `Go on with ${last.direction}`];
  const journey = joinParts([`Your ${last.direction}`, formatKathmanduTime(last.startedAt)], ' of ');
  const state = `${journey} is still running on this route. It ends when ${chosen} starts.`;
  const answer = await choose(`${start}?`, state, [start, goOn]);
  return answer && answer === goOn;
}

/** The journey that a driver runs, and what can be done with it. Its positions go out for as long as the screen is open. */
export function useJourney(staffId: string | null | undefined) {
  const { journey, starting } = useRunningJourney();
  const [hidden, setHidden] = useState(false);
  const server = useServer();
  /** What has just been found on the route: the start that follows need not ask for it again. */
  const found = useRef<Journey[]>(undefined);
  const [sendStart] = useSendOnce(
    START_TRANSPORT_JOURNEY,
    { refused: ['Transport', 'Unable to start journey.'] },
    {
      verb: 'Start',
      // The children are waiting, too.
      patience: LOOK,
      to: ({ input }) => [input.routeId, input.direction],
      says: ({ input }) => capitalised(input.direction.toLowerCase()),
      async find({ input }) {
        const running = found.current ?? (await runningOn(server, input.routeId, staffId));
        found.current = undefined;
        return running?.filter((one) => one.direction === input.direction).map((one) => [one.journeyId, true]);
      },
    },
  );
  const [sendPosition] = useSend(UPDATE_TRANSPORT_JOURNEY_LOCATION);
  const [, , endAll] = useSend(COMPLETE_TRANSPORT_JOURNEY);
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

  /** A new journey on a route, in place of those that run there. */
  async function begin(input: Parameters<typeof sendStart>[0]['input'], running: Journey[]) {
    const begun = await sendStart({ input }, { refresh: 'none' });
    if (!begun) return null;
    const { routeId, direction } = input;
    const isIt = (one: Journey) => one.direction === direction;
    // Of one whose answer was lost the school knows the children.
    const journey = begun.journeyId ? begun : (await runningOn(server, routeId, staffId))?.find(isIt);
    // The school may have gone on with one of them.
    const others = running.filter((one) => one.journeyId !== journey?.journeyId);
    endAll(others.map(({ journeyId }) => ({ journeyId: journeyId ?? '' })));
    return journey && { ...journey, direction };
  }

  async function start(routeId: string, chosen: Direction) {
    if (useRunningJourney.getState().starting) return;
    const number = signInNumber();
    useRunningJourney.setState({ starting: true });
    try {
      // After a restart the phone no longer knows the one that runs, and beside a second one nobody could end it.
      const [fix, known] = await Promise.all([getCurrentPoint(), runningOn(server, routeId, staffId)]);
      if (!fix) setHidden(true);
      found.current = known;
      const running = known ?? [];
      const goesOn = await isToGoOn(running[0], chosen);
      const input = { routeId, direction: chosen, ...fix };
      const journey = goesOn === false ? await begin(input, running) : goesOn && running[0];
      if (journey && stands(number)) useRunningJourney.setState({ journey });
    } catch (error) {
      if (stands(number)) tell('Transport', explain(error as Error, 'Unable to start journey.'));
    }
    if (stands(number)) useRunningJourney.setState({ starting: false });
  }

  async function complete() {
    // The school may refuse to end it twice, and without an end no other journey begins. It may tell of those alone that run.
    async function arrived() {
      const all = await journeysOf(server);
      return all && !all.some((one) => one.journeyId === journeyId && one.status === 'STARTED');
    }
    const ended = await sendEnd({ journeyId }, { refresh: 'none', arrived });
    if (ended) change(journeyId, () => ({ ...ended, status: ended.status ?? 'COMPLETED' }));
  }

  return { journey, starting, start, complete, ending, hidden };
}

/** Sends the mark of one child. Until it is over, the others can be marked. */
export function useRiderMark({ studentId, studentName }: Rider) {
  const server = useServer();
  const [send] = useSend(MARK_TRANSPORT_STUDENT, {
    refused: ['Transport', 'Unable to update student status.'],
    name: studentName ?? undefined,
  });
  return async (status: string) => {
    const { journeyId, students } = useRunningJourney.getState().journey ?? {};
    const isSending = students?.some((one) => one.studentId === studentId && one.sending);
    if (!journeyId || !studentId || isSending) return;
    // Else the driver sees the old mark, and the parents the new one.
    async function arrived() {
      const journey = (await journeysOf(server))?.find((one) => one.journeyId === journeyId);
      return journey?.students?.some((one) => one.studentId === studentId && one.status === status);
    }
    changeRider(journeyId, studentId, { sending: status });
    const marked: Partial<Rider> | null = await send(
      { input: { journeyId, studentId, status } },
      { refresh: 'none', arrived },
    );
    changeRider(journeyId, studentId, { ...(marked && { status, ...marked }), sending: undefined });
  };
}
