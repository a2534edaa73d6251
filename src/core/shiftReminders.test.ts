/*
 * Runs the shift reminders against a phone kept in memory and compares what is left in its list of
 * scheduled notifications. The tests set the clock in Kathmandu time, call the sync with shifts
 * made by `shift`, and read the planned moments back with `when`. The phone's state is shared, so
 * it is reset and given two old notifications before each test.
 */
import { runInThisContext } from 'node:vm';
import AsyncStorage from '@react-native-async-storage/async-storage';
import { nextSignIn } from '@/data/signIn';
import {
  cancelShiftPunchOutNotification,
  type ShiftToday,
  syncShiftAttendanceNotifications as sync,
} from './shiftReminders';
import * as notifications from './testing/phone';

const { phone, resetPhone } = notifications;

jest.mock('expo-notifications', () => require('./testing/phone'));
jest.mock('@/platform/notifications', () => jest.requireActual('../platform/notifications'));

/**
 * Jest gives tests a copy of `process.env`, so the variable is set in Node's main context, where
 * it changes the zone of `Date`.
 */
const zone = (name: string) => runInThisContext(`process.env.TZ = '${name}'`);
const at = (time: string) => jest.setSystemTime(new Date(`2027-01-05T${time}:00+05:45`));
const when = () =>
  Object.fromEntries(
    [...phone.scheduled].map(([id, { trigger }]) => [id, (trigger as { date?: Date } | null)?.date?.toISOString()]),
  );

beforeEach(async () => {
  await AsyncStorage.clear();
  jest.useFakeTimers({ doNotFake: ['setImmediate', 'nextTick'] });
  resetPhone();
  phone.scheduled.set('daily-morning-ram', { identifier: 'daily-morning-ram', content: {}, trigger: null });
  // Has the prefix of shift reminders but belongs to no shift in these tests, so a sync has to
  // clear it.
  phone.scheduled.set('shift-attendance-gone-in', {
    identifier: 'shift-attendance-gone-in',
    content: {},
    trigger: null,
  });
});
afterEach(() => zone('Asia/Kathmandu'));

/**
 * Only the clock part of the times counts: 08:00 means 08:00 in Kathmandu, or 02:15 UTC, so the
 * reminder is due at 02:10 UTC.
 */
const shift = (assignmentId: string, record: ShiftToday['record'] = null, startTime = '1970-01-01T08:00:00.000Z') => ({
  assignment: { assignmentId },
  shift: { name: 'Morning', startTime, endTime: '1970-01-01T14:00:00.000Z' },
  record,
});
const [IN, OUT] = ['2027-01-05T02:10:00Z', '2027-01-05T08:20:00Z'];
const morning = { 'daily-morning-ram': undefined };

test.each([
  ['before the shift starts', '07:00', shift('a'), { 'shift-attendance-a-in': '2027-01-05T02:10:00.000Z' }],
  ['not when its time has passed', '07:56', shift('a'), {}],
  ['not when its time is now', '07:55', shift('a'), {}],
  [
    'before the shift ends, once the person has punched in',
    '10:00',
    shift('a', { punchInTime: IN, punchOutTime: null }),
    { 'shift-attendance-a-out': '2027-01-05T08:10:00.000Z' },
  ],
  ['not once the person has punched out', '10:00', shift('a', { punchInTime: IN, punchOutTime: OUT }), {}],
  ['not when the start of the shift cannot be read', '07:00', shift('a', null, 'eight'), {}],
])('a reminder comes %s, in every time zone', async (_, time, one, reminders) => {
  // At 07:00 in Kathmandu it is still 20:15 on 4 January in New York, so a date taken from the
  // phone's own zone would be a day off.
  for (const name of ['Asia/Kathmandu', 'America/New_York', 'Pacific/Auckland']) {
    zone(name);
    at(time);
    // The next shift gets its reminder even if this one needs none.
    const next = shift('b', null, '1970-01-01T12:00:00.000Z');
    expect(await sync([one, next])).toEqual({ scheduledCount: Object.keys(reminders).length + 1 });
    expect(when()).toEqual({ ...morning, ...reminders, 'shift-attendance-b-in': '2027-01-05T06:10:00.000Z' });
  }
  expect(phone.scheduled.get('shift-attendance-b-in')).toMatchObject({
    content: { title: 'Punch in for Morning', body: 'Your shift is about to start.', sound: true, priority: 'high' },
    trigger: { type: 'date', channelId: 'shift-attendance-v1' },
  });
  expect(phone.channels.get('shift-attendance-v1')).toMatchObject({ name: 'Shift Attendance', importance: 6 });
});

// The usual moment is 07:55. At 07:00 half of the 55 minutes left exceeds 10, so the reminder
// moves to 07:45; at 07:45 half of the last 10 minutes gives 07:50.
test.each([
  ['10 minutes earlier', '07:00', '2027-01-05T02:00:00.000Z'],
  ['after half of the remaining time when the shift is near', '07:45', '2027-01-05T02:05:00.000Z'],
])('a phone that may show reminders late gets them %s', async (_, time, moment) => {
  phone.exact = false;
  at(time);
  await sync([shift('a')]);
  expect(when()).toEqual({ ...morning, 'shift-attendance-a-in': moment });
});

test('on a day without shifts nobody is asked for the permission, and a refused permission leaves no reminder', async () => {
  at('07:00');
  phone.permission = 'undetermined';
  phone.answer = 'denied';
  expect(await sync([])).toEqual({ scheduledCount: 0 });
  expect([phone.asked, when()]).toEqual([0, morning]);
  expect(await sync([shift('a')])).toEqual({ scheduledCount: 0 });
  expect([phone.asked, when()]).toEqual([1, morning]);
});

test('cancels and syncs run one after the other, and after a sign-out nothing is scheduled', async () => {
  at('10:00');
  const punched = shift('a', { punchInTime: IN, punchOutTime: null });
  await sync([punched]);
  // The first cancel takes long.
  let turns = 50;
  const slow = jest.spyOn(notifications, 'cancelScheduledNotificationAsync').mockImplementation(async (identifier) => {
    // The first call takes all 50 turns and leaves none for later ones. Without the queue it would
    // end last and delete the reminder that the final sync sets under the same identifier.
    const mine = turns;
    turns = 0;
    for (let turn = 0; turn < mine; turn++) await new Promise(setImmediate);
    phone.scheduled.delete(identifier);
  });
  await Promise.all([cancelShiftPunchOutNotification('a'), sync([]), sync([punched])]);
  expect(slow).toHaveBeenCalledWith('shift-attendance-a-out');
  slow.mockRestore();
  expect(Object.keys(when())).toEqual(['daily-morning-ram', 'shift-attendance-a-out']);

  // The sync notes the sign-in number when called, so the number must go up before the await. It
  // then stops before cancelling anything, which is why the reminder of shift a remains.
  const late = sync([shift('theirs', { punchInTime: IN, punchOutTime: null })]);
  nextSignIn();
  expect(await late).toEqual({ scheduledCount: 0 });
  expect(Object.keys(when())).toEqual(['daily-morning-ram', 'shift-attendance-a-out']);
});
