import { useEffect, useEffectEvent, useRef, useState } from 'react';
import type { ResultOf } from '@/api/graphql';
import { GET_LIVE_TRANSPORT_JOURNEYS } from '@/api/principal';
import {
  COMPLETE_TRANSPORT_JOURNEY,
  MARK_TRANSPORT_STUDENT,
  START_TRANSPORT_JOURNEY,
  UPDATE_TRANSPORT_JOURNEY_LOCATION,
} from '@/api/staff';
import { positionFix } from '@/core/positionFix';
import { formatKathmanduTime, type Moment, readInstant, schoolNow } from '@/core/schoolTime';
import { explain } from '@/data/ask';
import { LOOK } from '@/data/changes';
import { unlessAnswered, useChange, useSend } from '@/data/send';
import { firstPage, useSendOnce } from '@/data/sendOnce';
import { type Server, useServer } from '@/data/server';
import { createPersonal, signInNumber, stands } from '@/data/signIn';
import { stayAwake } from '@/platform/awake';
import { choose, tell } from '@/ui/dialogs';
import { capitalised, joinParts } from '@/ui/text';

const INTERVAL = 15_000;
const HALF_A_DAY = 43_200_000;

export type Direction = 'PICKUP' | 'DROP';
type Started = NonNullable<ResultOf<typeof START_TRANSPORT_JOURNEY>['startTransportJourney']>;
/** A child on the bus. `sending` is the mark that the app is sending to the school now. */
export type Rider = NonNullable<Started['students']>[number] & { sending?: string };
type Journey = Omit<Started, 'students'> & {
  students?: Rider[] | null;
  /** True after a change that nobody has confirmed, until the school has said how things are. */
  isOutdated?: boolean;
  /** Whether the driver has tried to end it. */
  isEnding?: boolean;
};

/**
 * The journey that the driver runs. It is kept here and not in the screen, so that a driver who leaves the screen by mistake finds the
 * children again. The same goes for `starting`, while the start is being sent.
 */
const useRunningJourney = createPersonal<{ starting: boolean; journey: Journey | null }>(() => ({
  starting: false,
  journey: null,
}));

/** Changes the journey with this id, and does nothing when another one has begun meanwhile. */
const change = (journeyId: string, changes: (journey: Journey) => Partial<Journey>) =>
  useRunningJourney.setState(({ journey }) =>
    journey?.journeyId === journeyId ? { journey: { ...journey, ...changes(journey) } } : {},
  );

const changeRider = (journeyId: string, studentId: string, changes: Partial<Rider>) =>
  change(journeyId, ({ students }) => ({
    students: students?.map((one) => (one.studentId === studentId ? { ...one, ...changes } : one)),
  }));

const timeOf = (value: Moment) => readInstant(value)?.getTime() ?? 0;
/**
 * Whether a journey has started in the last twelve hours. An older one was never ended, and its marks are yesterday's. The date
 * alone is not enough, since an excursion may come back after midnight.
 */
const isRecent = ({ startedAt }: { startedAt: Moment }) =>
  !timeOf(startedAt) || schoolNow().getTime() - timeOf(startedAt) < HALF_A_DAY;

/**
 * Forgets a journey that has ended or is too old. Runs when the screen is opened and when it is left. A journey that the driver has tried to
 * end goes too: if the school has ended it, and only the answer was lost, another one could not begin otherwise.
 */
const leaveEnded = () =>
  useRunningJourney.setState(({ journey }) =>
    journey?.status === 'STARTED' && !journey.isEnding && isRecent(journey) ? {} : { journey: null },
  );

/** Asks for all running journeys. Undefined when the school doesn't show them to drivers. Throws without a connection. */
async function journeysOf(server: Server) {
  const answer = await server(GET_LIVE_TRANSPORT_JOURNEYS, {}).catch(unlessAnswered);
  return answer?.getLiveTransportJourneys;
}

/** The driver's own running journeys on a route, the latest first. Other drivers may be on the same route. */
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

/** Shows the marks that the school has. Throws without a connection. */
async function showState(server: Server, journeyId: string) {
  const now = (await journeysOf(server))?.find((one) => one.journeyId === journeyId);
  const latest = new Map(now?.students?.map((one) => [one.studentId, one.status]));
  change(journeyId, ({ status, students }) => ({
    isOutdated: false,
    status: now?.status ?? status,
    students: students?.map((one) => ({ ...one, status: latest.get(one.studentId) ?? one.status })),
  }));
}

const getCurrentPoint = (silent = false) => positionFix({ fixes: 1, refused: '', rough: true, silent });

/**
 * Whether to continue the driver's last journey on the route instead of starting a new one. If that journey goes in the other direction, a
 * dialog asks the driver. Undefined means that the driver has closed it without an answer.
 */
async function wantsToContinue(last: Journey | undefined, chosen: Direction) {
  if (!last || last.direction === chosen) return !!last;
  const start = `Start ${chosen}`;
  const old = last.direction ?? 'journey';
  const goOn = `Go on with ${old}`;
  const journey = joinParts([`Your ${old}`, formatKathmanduTime(last.startedAt)], ' of ');
  const state = `${journey} is still running on this route. It ends when ${chosen} starts.`;
  const answer = await choose(`${start}?`, state, [start, goOn]);
  return answer ? answer === goOn : undefined;
}

/** The driver's journey, and the functions that start and end it. The bus's position is sent while the screen is open. */
export function useJourney(staffId: string | null | undefined) {
  const { journey, starting } = useRunningJourney();
  const [hidden, setHidden] = useState(false);
  const server = useServer();
  /** The running journeys that `start` has just found, so that `find` needn't ask for them again. */
  const found = useRef<Journey[]>(undefined);
  const [sendStart] = useSendOnce(
    START_TRANSPORT_JOURNEY,
    { refused: ['Transport', 'Unable to start journey.'] },
    {
      verb: 'Start',
      // A driver with waiting children can't wait a whole minute for the answer.
      patience: LOOK,
      to: ({ input }) => [input.routeId, input.direction],
      says: ({ input }) => capitalised(input.direction.toLowerCase()),
      async find({ input }) {
        const running = found.current ?? (await runningOn(server, input.routeId, staffId));
        found.current = undefined;
        const same = running?.filter((one) => one.direction === input.direction);
        // Some schools don't show drivers their journeys. So a journey that is missing here may run all the same.
        return same && firstPage(same, { limit: 0 }, (one) => [one.journeyId, true]);
      },
    },
  );
  const [sendPosition] = useSend(UPDATE_TRANSPORT_JOURNEY_LOCATION);
  const endQuietly = useChange(COMPLETE_TRANSPORT_JOURNEY, LOOK);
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

  // When the phone's screen turns off, its timers stop, and the parents would see the bus stand still.
  useEffect(() => (started ? stayAwake() : undefined), [started]);

  const isOutdated = journey?.isOutdated;
  const look = useEffectEvent(() => showState(server, journeyId).catch(() => {}));
  useEffect(() => {
    if (!isOutdated) return;
    look();
    const timer = setInterval(look, INTERVAL);
    return () => clearInterval(timer);
  }, [isOutdated]);

  const send = useEffectEvent(sendPosition);
  useEffect(() => {
    if (!running) return;
    let over = false;
    async function tick() {
      // A position that could not be taken is not reported, since the next one follows soon.
      const fix = await getCurrentPoint(true).catch(() => undefined);
      if (over) return;
      if (fix) send({ input: { journeyId, ...fix } }, { refresh: 'none' });
      else if (fix === null) setHidden(true);
    }
    tick();
    const timer = setInterval(tick, INTERVAL);
    return () => {
      over = true;
      clearInterval(timer);
    };
  }, [running, journeyId]);

  /** Starts a new journey on a route, and ends the driver's others there. */
  async function begin(input: Parameters<typeof sendStart>[0]['input'], running: Journey[]) {
    const begun = await sendStart({ input }, { refresh: 'none' });
    if (!begun) return null;
    const { routeId, direction } = input;
    const isSameDirection = (one: Journey) => one.direction === direction;
    // After a lost answer the journey's id and children are missing. The list of running journeys has them.
    const journey = begun.journeyId ? begun : (await runningOn(server, routeId, staffId))?.find(isSameDirection);
    // The school may have continued one of the running journeys instead of starting a new one. That one must not be ended.
    const others = running.filter((one) => one.journeyId !== journey?.journeyId);
    for (const { journeyId } of others) endQuietly({ journeyId: journeyId ?? '' });
    return journey && { ...journey, direction };
  }

  async function start(routeId: string, chosen: Direction) {
    if (useRunningJourney.getState().starting) return;
    const number = signInNumber();
    useRunningJourney.setState({ starting: true });
    try {
      // After a restart the phone has forgotten a running journey. Look for it first: nobody could end it once a second one has begun.
      const [fix, known] = await Promise.all([getCurrentPoint(), runningOn(server, routeId, staffId)]);
      if (!fix) setHidden(true);
      found.current = known;
      const running = known ?? [];
      const continues = await wantsToContinue(running[0], chosen);
      const input = { routeId, direction: chosen, ...fix };
      let journey: Journey | null | undefined;
      if (continues === true) journey = running[0];
      if (continues === false) journey = await begin(input, running);
      if (journey && stands(number)) useRunningJourney.setState({ journey });
    } catch (error) {
      if (stands(number)) tell('Transport', explain(error as Error, 'Unable to start journey.'));
    }
    if (stands(number)) useRunningJourney.setState({ starting: false });
  }

  async function complete() {
    const ended = await sendEnd({ journeyId }, { refresh: 'none' });
    change(journeyId, () =>
      ended ? { ...ended, status: ended.status ?? 'COMPLETED' } : { isOutdated: true, isEnding: true },
    );
  }

  return { journey, starting, start, complete, ending, hidden };
}

/** Sends the mark of one child. Meanwhile the other children can be marked. */
export function useRiderMark({ studentId, studentName }: Rider) {
  const [send] = useSend(MARK_TRANSPORT_STUDENT, {
    refused: ['Transport', 'Unable to update student status.'],
    name: studentName ?? undefined,
  });
  return async (status: string) => {
    const { journeyId, students } = useRunningJourney.getState().journey ?? {};
    const isSending = students?.some((one) => one.studentId === studentId && one.sending);
    if (!journeyId || !studentId || isSending) return;
    changeRider(journeyId, studentId, { sending: status });
    const marked = await send({ input: { journeyId, studentId, status } }, { refresh: 'none' });
    changeRider(journeyId, studentId, { ...marked, sending: undefined });
    // The parents may see the new mark already, and the driver must not see the old one.
    if (!marked) change(journeyId, () => ({ isOutdated: true }));
  };
}
