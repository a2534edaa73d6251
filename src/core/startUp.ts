/*
 * Ties the update prompt, reminders, push registration and notification listeners to the life of
 * the component that uses the hook, and takes them down with it.
 */
import { useEffect, useState } from 'react';
import { onReceived, onTapped } from '@/platform/notifications';
import { openTappedNotification, receiveNotification } from './notifications';
import { useAppPreferences } from './preferences';
import { leavePush, registerForPush } from './push';
import { syncDailyMorningNotifications } from './reminders';
import { checkForAppUpdates, setShowUpdateNotification } from './updates';

/** Does what can wait until the first screen shows: reminders, push messages and updates. `visible` is true to offer an update. */
export function useStartUp() {
  const { preferences, hydrated } = useAppPreferences();
  const { push } = preferences;
  const [visible, setVisible] = useState(false);

  useEffect(() => {
    setShowUpdateNotification(() => setVisible(true));
    return () => setShowUpdateNotification(null);
  }, []);

  // The greeting waits for `hydrated`, but the timers don't: they are cleared and begin again when
  // `hydrated` or `push` changes, so a quick change leaves just the last run.
  useEffect(() => {
    const failed = (what: string) => (error: unknown) => console.warn(what, error);
    if (hydrated && push) syncDailyMorningNotifications().catch(failed('Daily morning notification sync failed:'));
    const timers = [
      setTimeout(() => checkForAppUpdates().catch(failed('App update check failed:')), 1000),
      setTimeout(() => {
        // Registration begins only after `leavePush` has succeeded; with push off, nothing follows
        // it.
        leavePush()
          .then(() => (push ? registerForPush() : undefined))
          .catch(failed('Unexpected error registering for push notifications:'));
      }, 2000),
    ];
    const listeners = [onReceived(receiveNotification), onTapped(openTappedNotification)];
    // Without this, each new run would add a second pair of listeners, and one notification would
    // be handled twice.
    return () => {
      timers.forEach(clearTimeout);
      for (const end of listeners) end();
    };
  }, [hydrated, push]);

  return { visible, hide: () => setVisible(false) };
}
