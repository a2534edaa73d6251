import { signInNumber, stands } from '@/data/signIn';
import { cancelScheduled, mayKeepTime, schedule, scheduledIdentifiers } from '@/platform/notifications';
import { makeQueue } from '@/platform/turns';
import { notificationsAllowed, setUpChannel } from './notifications';
import { combineKathmanduDateWithUtcClock, type Moment } from './schoolTime';
import { plain } from './storage';

const PREFIX = 'shift-attendance-';
const CHANNEL = 'shift-attendance-v1';
const AHEAD = 5 * 60_000;
/** How much earlier a reminder is set on a phone that delays reminders to save its battery. */
const SLACK = 10 * 60_000;

const SHIFTS = 'hasShifts';
/** Whether anybody on this phone works in shifts. */
export const hasShifts = async () => (await plain.getItemAsync(SHIFTS)) !== null;

/** One shift of today and what its person has punched so far. */
export type ShiftToday = {
  assignment: { assignmentId: string | null } | null;
  shift: { name: string | null; startTime: Moment; endTime: Moment } | null;
  record: { punchInTime: Moment; punchOutTime: Moment } | null;
};

const identifierOf = (assignmentId: string, kind: 'in' | 'out') => `${PREFIX}${assignmentId}-${kind}`;

/** Cancels and syncs run one after another: a new reminder has the old one's identifier, so a late cancel would remove it. */
const inTurn = makeQueue();

export const cancelShiftPunchInNotification = (assignmentId: string) =>
  inTurn(() => cancelScheduled(identifierOf(assignmentId, 'in')));
export const cancelShiftPunchOutNotification = (assignmentId: string) =>
  inTurn(() => cancelScheduled(identifierOf(assignmentId, 'out')));

/** The next punch of a shift, if there is one left to remind of. */
function nextPunch({ assignment, shift, record }: ShiftToday) {
  if (!assignment?.assignmentId || record?.punchOutTime) return undefined;
  const kind = record?.punchInTime ? 'out' : 'in';
  const moment = combineKathmanduDateWithUtcClock(Date.now(), kind === 'in' ? shift?.startTime : shift?.endTime);
  return { kind, identifier: identifierOf(assignment.assignmentId, kind), at: moment.getTime() - AHEAD } as const;
}

/** Sets a reminder 10 minutes earlier, since it may come late, but by no more than half of the time that is left. */
export const earlier = (at: number, now: number) => at - Math.min(SLACK, (at - now) / 2);

/**
 * Puts the reminders of today's shifts in the place of all earlier ones: five minutes before the start of a shift, and before the end
 * of one that has been punched in, or earlier on a phone that may show reminders too late. After a sign-out it schedules nothing more.
 */
export function syncShiftAttendanceNotifications(shifts: readonly ShiftToday[]) {
  const signIn = signInNumber();
  return inTurn(async () => {
    let scheduledCount = 0;
    if (!stands(signIn)) return { scheduledCount };
    const ours = (await scheduledIdentifiers()).filter((identifier) => identifier.startsWith(PREFIX));
    await Promise.all(ours.map(cancelScheduled));
    if (!shifts.length) return { scheduledCount };
    await plain.setItemAsync(SHIFTS, 'yes');
    if (!(await notificationsAllowed())) return { scheduledCount };
    await setUpChannel(CHANNEL);
    const exact = await mayKeepTime();

    for (const one of shifts) {
      const next = nextPunch(one);
      // An unreadable time is NaN, which is never greater than now.
      if (!next || !(next.at > Date.now())) continue;
      if (!stands(signIn)) break;
      const { kind, identifier, at } = next;
      const message = {
        identifier,
        title: `Punch ${kind} for ${one.shift?.name ?? 'your shift'}`,
        body: `Your shift is about to ${kind === 'in' ? 'start' : 'end'}.`,
        data: { type: 'shiftAttendance', identifier },
      };
      await schedule(message, { date: new Date(exact ? at : earlier(at, Date.now())) }, CHANNEL);
      scheduledCount++;
    }
    return { scheduledCount };
  });
}
