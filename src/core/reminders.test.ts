/*
 * Checks which morning greetings a sync leaves scheduled on a fake phone, given the saved
 * accounts, the preferences, the permission and the time of day. Each test saves accounts, sets
 * the clock with `at`, runs the sync and then reads `phone.scheduled`. The real platform layer
 * runs on top of the fake `expo-notifications`. The clock starts at 07:59, a minute before a sync
 * also greets at once, so a test has to move it to see that second greeting.
 */
import { runInThisContext } from 'node:vm';
import AsyncStorage from '@react-native-async-storage/async-storage';
import { runDailyMorningNotificationSync, syncDailyMorningNotifications } from './reminders';
import { plain, safeStorage } from './storage';
import { SETTINGS_STORAGE_KEY } from './storedPreferences';
import { phone, resetPhone } from './testing/phone';

jest.mock('expo-notifications', () => require('./testing/phone'));
jest.mock('@/platform/notifications', () => jest.requireActual('../platform/notifications'));
jest.mock('@/platform/secureStore', () => require('./testing/stores').secureStore);

/**
 * The offset is written out, so the moment is the same whatever time zone the computer is in.
 */
const at = (time: string) => jest.setSystemTime(new Date(`2027-01-05T${time}:00+05:45`));

beforeEach(async () => {
  // Jest gives tests a copy of `process`, and Node changes its time zone only when the real one is
  // written to. So this runs outside the test's own context.
  runInThisContext(`process.env.TZ = 'Asia/Kathmandu'`);
  // No test here lets the fake timers run, so code that waited for a faked `setImmediate` or
  // `nextTick` would hang.
  jest.useFakeTimers({ doNotFake: ['setImmediate', 'nextTick'] });
  at('07:59');
  resetPhone();
  await AsyncStorage.clear();
  jest.spyOn(console, 'log').mockImplementation(() => {});
  jest.spyOn(console, 'warn').mockImplementation(() => {});
});

const save = (...accounts: unknown[]) => safeStorage.setItemAsync('savedCredentials', JSON.stringify(accounts));
const identifiers = () => [...phone.scheduled.keys()];
/**
 * The blanks around the names have to be gone in the greeting. The identifier comes from the
 * email, with "@" and "." turned into "-".
 */
const ram = { source: 'Student', email: 'ram@school.np', name: ' Ram ', schoolName: ' Himal School ', schoolId: 's1' };

test('greets a person in the name of the school every morning, over a channel that is heard', async () => {
  await save(ram);
  expect(await syncDailyMorningNotifications()).toEqual({ scheduledCount: 1 });
  // Comparing the whole list also shows that nothing is sent at once before eight.
  expect([...phone.scheduled.values()]).toEqual([
    {
      identifier: 'daily-morning-ram-school-np',
      content: {
        title: 'Good Morning',
        subtitle: 'Himal School',
        body: 'Good morning, Ram. Himal School wishes you a nice and energetic day. Remember to be prepared for the day.',
        data: {
          type: 'dailyMorningReminder',
          isLocalMorningReminder: true,
          schoolId: 's1',
          schoolName: 'Himal School',
        },
        sound: true,
        color: '#FFFFFF',
        priority: 'high',
      },
      trigger: { type: 'daily', hour: 9, minute: 53, channelId: 'daily-morning-v2' },
    },
  ]);
  expect(phone.channels.get('daily-morning-v2')).toEqual({
    name: 'Kelvra School Morning Reminders',
    importance: 6,
    sound: 'default',
    vibrationPattern: [0, 250, 250, 250],
  });
  expect(await plain.getItemAsync('dailyMorningNotificationIds')).toBe('["daily-morning-ram-school-np"]');
});

test('students and teachers alone are greeted, each once, and old greetings go', async () => {
  // The first is a greeting for an account that is no longer saved, and has to go. The second
  // belongs to the shift reminders, which this sync must leave alone.
  for (const identifier of ['daily-morning-gone', 'shift-attendance-1-in'])
    phone.scheduled.set(identifier, { identifier, content: {}, trigger: null });
  // Two of these are greeted. The first two share an id, so the earlier entry wins, and its blank
  // name gives a greeting without a name. The third goes by `uniqueId` before `email`. "Nobody"
  // has no id and the next one's id is a number, so both are left out. Sources must match exactly,
  // so "student" doesn't count.
  await save(
    { source: 'Teacher', authId: 'a/1', name: '  ' },
    { source: 'Student', authId: 'a/1', name: 'The same person, earlier' },
    { source: 'Student', uniqueId: 'S_7', email: 'sita@school.np' },
    { source: 'Student', name: 'Nobody' },
    { source: 'Student', authId: 7, name: 'Damaged' },
    ...['Parents', 'Principal', 'Admin', 'Staff', 'student'].map((source) => ({ source, authId: source })),
  );
  expect(await syncDailyMorningNotifications()).toEqual({ scheduledCount: 2 });
  // A `Map` keeps the order of insertion, so the reminder that was there before comes first.
  expect(identifiers()).toEqual(['shift-attendance-1-in', 'daily-morning-a-1', 'daily-morning-S_7']);
  const { content } = phone.scheduled.get('daily-morning-a-1') ?? {};
  expect(content).toMatchObject({ body: 'Have a nice and energetic day. Remember to be prepared for the day.' });
  expect(content).not.toHaveProperty('subtitle');
});

test('from eight on the first sync of a day greets at once as well', async () => {
  await save(ram);
  await syncDailyMorningNotifications();
  expect(identifiers()).toHaveLength(1);
  at('08:00');
  await syncDailyMorningNotifications();
  const catchUp = 'daily-morning-ram-school-np-catch-up-2027-01-05';
  expect(phone.scheduled.get(catchUp)).toMatchObject({
    content: { title: 'Good Morning', data: { schoolId: 's1', isCatchUpNotification: true } },
    trigger: { type: 'timeInterval', seconds: 5, channelId: 'daily-morning-v2' },
  });
  // The same day's second sync after eight clears the extra greeting and doesn't schedule another,
  // which leaves the daily one.
  at('17:00');
  await syncDailyMorningNotifications();
  expect(identifiers()).toEqual(['daily-morning-ram-school-np']);
});

// The number is how often the phone asks for permission, which happens just in the row where it is
// still undetermined.
test.each([
  ['push is off', () => plain.setItemAsync(SETTINGS_STORAGE_KEY, '{"push":false}'), 0],
  ['the phone forbids it', () => Object.assign(phone, { permission: 'undetermined', answer: 'denied' }), 1],
  ['the saved accounts are damaged', () => safeStorage.setItemAsync('savedCredentials', '[{"sou'), 0],
  ['nobody has signed in yet', () => safeStorage.deleteItemAsync('savedCredentials'), 0],
])('nobody is greeted when %s', async (_, change, asked) => {
  await save(ram);
  // This schedules a greeting first, so the empty list at the end shows that the second sync took
  // it away.
  await syncDailyMorningNotifications();
  await change();
  expect(await syncDailyMorningNotifications()).toEqual({ scheduledCount: 0 });
  expect(identifiers()).toEqual([]);
  expect(phone.asked).toBe(asked);
});

test('calls share a running sync, and a failed one is made up for by the next', async () => {
  await save(ram);
  at('09:00');
  // Neither call is awaited before the other, so the second finds the first still running and gets
  // the very same promise.
  const [first, second] = [syncDailyMorningNotifications(), syncDailyMorningNotifications()];
  expect(first).toBe(second);
  expect(await second).toEqual({ scheduledCount: 1 });

  // Without the stored date the extra greeting is due again today.
  await plain.deleteItemAsync('dailyMorningCatchUpDate');
  // The first attempt to schedule fails. The sync has to report 0 instead of throwing.
  const remember = jest.spyOn(phone.scheduled, 'set').mockImplementationOnce(() => {
    throw new Error('Too many alarms');
  });
  expect(await runDailyMorningNotificationSync()).toEqual({ scheduledCount: 0 });
  remember.mockRestore();
  expect(await syncDailyMorningNotifications()).toEqual({ scheduledCount: 1 });
  // The daily greeting and the extra one are both there, though the count is 1 for one person. If
  // the failed sync had stored the date, the extra one would be missing.
  expect(identifiers()).toHaveLength(2);
});
