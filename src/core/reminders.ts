/*
 * Gives each saved student or teacher account on this phone a greeting at 9:53, plus at most one
 * catch-up round a day. A sync reads the preferences and the accounts, removes the pending
 * greetings, schedules new ones and then saves their identifiers. Removal goes by the identifier
 * prefix, not by the saved list. A sync that is under way is shared by its callers, and its
 * failures end as a count of 0.
 */
import { cancelScheduled, type Message, schedule, scheduledIdentifiers } from '@/platform/notifications';
import { Colors } from '@/ui/tokens';
import { notificationsAllowed, setUpChannel } from './notifications';
import { loadSavedCredentials, type SavedCredential } from './savedAccounts';
import { plain } from './storage';
import { readPreferences } from './storedPreferences';

const PREFIX = 'daily-morning-';
const CHANNEL = 'daily-morning-v2';
const IDENTIFIERS = 'dailyMorningNotificationIds';
const CATCH_UP_DAY = 'dailyMorningCatchUpDate';
const MORNING = { hour: 9, minute: 53 };
const CATCH_UP_HOUR = 8;
const CATCH_UP_DELAY = { seconds: 5 };

export const isMorningReminderCredential = ({ source }: SavedCredential) =>
  source === 'Student' || source === 'Teacher';

export function makeNotificationIdentifier({ authId, uniqueId, email }: SavedCredential) {
  const person = authId || uniqueId || email;
  return person ? PREFIX + person.replace(/[^\w-]/g, '-') : undefined;
}

function greeting(identifier: string, account: SavedCredential): Message {
  // A name of blanks trims to an empty text, so the greeting leaves it out. With neither name nor
  // school the body begins "Have a nice and energetic day."
  const name = account.name?.trim();
  const schoolName = account.schoolName?.trim();
  const wish = schoolName ? `${schoolName} wishes you a ` : 'Have a ';
  return {
    identifier,
    title: 'Good Morning',
    ...(schoolName && { subtitle: schoolName }),
    body: `${name ? `Good morning, ${name}. ` : ''}${wish}nice and energetic day. Remember to be prepared for the day.`,
    color: Colors.textOnPrimary,
    data: {
      type: 'dailyMorningReminder',
      isLocalMorningReminder: true,
      schoolId: account.schoolId,
      ...(schoolName && { schoolName }),
    },
  };
}

/** Today's date in UTC. In Nepal it changes at 05:45, before any greeting of the day. */
export const getTodayKey = () => new Date().toISOString().slice(0, 10);

/** Whether to show today's greeting at the start of the app. This happens once a day, from 8 o'clock on. */
export const shouldSendCatchUpNotification = async () =>
  new Date().getHours() >= CATCH_UP_HOUR && (await plain.getItemAsync(CATCH_UP_DAY)) !== getTodayKey();

export async function cancelExistingMorningNotifications() {
  // The prefix leaves the app's other notifications alone, and also matches catch-ups that are
  // still pending.
  const ours = (await scheduledIdentifiers()).filter((identifier) => identifier.startsWith(PREFIX));
  await Promise.all(ours.map(cancelScheduled));
}

export const ensureMorningNotificationChannel = () => setUpChannel(CHANNEL);
export const saveScheduledMorningNotificationIds = (ids: string[]) =>
  plain.setItemAsync(IDENTIFIERS, JSON.stringify(ids));

async function replaceReminders() {
  // Only an explicit false turns the greetings off; a preference that was never set lets them
  // through.
  if ((await readPreferences()).push === false) {
    await cancelExistingMorningNotifications();
    return 0;
  }
  // Read before anything is cancelled: if the store can't be read, this throws and the old
  // reminders stay.
  const accounts = (await loadSavedCredentials()).filter(isMorningReminderCredential);
  await cancelExistingMorningNotifications();
  if (!accounts.length || !(await notificationsAllowed())) {
    await saveScheduledMorningNotificationIds([]);
    return 0;
  }
  await ensureMorningNotificationChannel();

  const greetings = new Map<string, Message>();
  for (const account of accounts) {
    const identifier = makeNotificationIdentifier(account);
    // Saved entries that lead to the same identifier get one greeting, from the first of them.
    if (!identifier || greetings.has(identifier)) continue;
    const message = greeting(identifier, account);
    await schedule(message, MORNING, CHANNEL);
    greetings.set(identifier, message);
  }
  await saveScheduledMorningNotificationIds([...greetings.keys()]);

  if (greetings.size && (await shouldSendCatchUpNotification())) {
    const today = getTodayKey();
    // The catch-up needs its own identifier beside the 9:53 one, but keeps the prefix so that the
    // next sync can find it.
    const catchUp = ({ identifier, data, ...message }: Message) => ({
      ...message,
      identifier: `${identifier}-catch-up-${today}`,
      data: { ...data, isCatchUpNotification: true },
    });
    await Promise.all([...greetings.values()].map((one) => schedule(catchUp(one), CATCH_UP_DELAY, CHANNEL)));
    // Marked only after every catch-up is scheduled, so a failure leaves the day open for another
    // try.
    await plain.setItemAsync(CATCH_UP_DAY, today);
  }
  console.log(`Daily morning notifications synced: ${greetings.size} scheduled`);
  return greetings.size;
}

export async function runDailyMorningNotificationSync() {
  try {
    return { scheduledCount: await replaceReminders() };
  } catch (error) {
    console.warn('Error syncing daily morning notifications:', error);
    // Greetings scheduled before the failure stay, so 0 doesn't prove that none are pending.
    return { scheduledCount: 0 };
  }
}

let running: ReturnType<typeof runDailyMorningNotificationSync> | undefined;
export const runningSync = () => running;

/** Schedules the morning greetings for this phone's saved accounts, or removes them if the preferences say so. One sync runs at a time. */
export function syncDailyMorningNotifications() {
  // Two runs at once could cancel each other's new greetings, so callers during a run get its
  // promise. The field is cleared on success and failure alike, and the next call starts afresh.
  running ??= runDailyMorningNotificationSync().finally(() => {
    running = undefined;
  });
  return running;
}
