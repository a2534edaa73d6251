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
  phone.scheduled.set('shift-attendance-gone-in', {
    identifier: 'shift-attendance-gone-in',
    content: {},
    trigger: null,
  });
});
afterEach(() => zone('Asia/Kathmandu'));

const shift = (assignmentId: string, record: ShiftToday['record'] = null, startTime = '1970-01-01T08:00:00.000Z') => ({
  assignment: { assignmentId },
  shift: { name: 'Morning', startTime, endTime: '1970-01-01T14:00:00.000Z' },
  record,
});
const [IN, OUT] = ['2027-01-05T02:10:00Z', '2027-01-05T08:20:00Z'];
const morning = { 'daily-morning-ram': undefined };

test.each([
  ['before its start', '07:00', shift('a'), { 'shift-attendance-a-in': '2027-01-05T02:10:00.000Z' }],
  ['not when its minute has passed', '07:56', shift('a'), {}],
  ['not in that very minute', '07:55', shift('a'), {}],
  [
    'before its end, once punched in',
    '10:00',
    shift('a', { punchInTime: IN, punchOutTime: null }),
    { 'shift-attendance-a-out': '2027-01-05T08:10:00.000Z' },
  ],
  ['not once punched out', '10:00', shift('a', { punchInTime: IN, punchOutTime: OUT }), {}],
  ['not without a time that can be read', '07:00', shift('a', null, 'eight'), {}],
])('a shift is remembered %s, in every zone', async (_, time, one, reminders) => {
  for (const name of ['Asia/Kathmandu', 'America/New_York', 'Pacific/Auckland']) {
    zone(name);
    at(time);
    // What can't be reminded of keeps nothing from the shift after it.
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

test.each([
  ['leaves time for a late one', '07:00', '2027-01-05T02:00:00.000Z'],
  ['comes at half time when the shift is near', '07:45', '2027-01-05T02:05:00.000Z'],
])('where the phone keeps no time, a reminder %s', async (_, time, moment) => {
  phone.exact = false;
  at(time);
  await sync([shift('a')]);
  expect(when()).toEqual({ ...morning, 'shift-attendance-a-in': moment });
});

test('a day without shifts asks for no permission, and a refused one leaves no reminder', async () => {
  at('07:00');
  phone.permission = 'undetermined';
  phone.answer = 'denied';
  expect(await sync([])).toEqual({ scheduledCount: 0 });
  expect([phone.asked, when()]).toEqual([0, morning]);
  expect(await sync([shift('a')])).toEqual({ scheduledCount: 0 });
  expect([phone.asked, when()]).toEqual([1, morning]);
});

test('one sync waits for the other, and one for somebody who has left schedules nothing', async () => {
  at('10:00');
  const punched = shift('a', { punchInTime: IN, punchOutTime: null });
  await sync([punched]);
  // The first one takes its time.
  let turns = 50;
  const slow = jest.spyOn(notifications, 'cancelScheduledNotificationAsync').mockImplementation(async (identifier) => {
    const mine = turns;
    turns = 0;
    for (let turn = 0; turn < mine; turn++) await new Promise(setImmediate);
    phone.scheduled.delete(identifier);
  });
  await Promise.all([cancelShiftPunchOutNotification('a'), sync([]), sync([punched])]);
  expect(slow).toHaveBeenCalledWith('shift-attendance-a-out');
  slow.mockRestore();
  expect(Object.keys(when())).toEqual(['daily-morning-ram', 'shift-attendance-a-out']);

  const late = sync([shift('theirs', { punchInTime: IN, punchOutTime: null })]);
  nextSignIn();
  expect(await late).toEqual({ scheduledCount: 0 });
  expect(Object.keys(when())).toEqual(['daily-morning-ram', 'shift-attendance-a-out']);
});
