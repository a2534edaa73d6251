/*
 * Looks for a new version of the app, offers it through a function that the user interface hands
 * in, and on request downloads it and restarts. `checkForAppUpdates` reports only to the console,
 * while `handleUpdate` also answers the person in a dialog. Both stop at once where updates are
 * not enabled, and both catch failures of the platform calls.
 */
import { downloadUpdate, isUpdateAvailable, restart, updatesEnabled } from '@/platform/updates';
import { tell } from '@/ui/dialogs';

let showUpdateNotification: (() => void) | null = null;

/** Sets the function that offers an update to the person; null when the app can't show it any more. */
export const setShowUpdateNotification = (show: (() => void) | null) => {
  showUpdateNotification = show;
};

/**
 * The fallback serves only for null or undefined. A thrown string is used as it is, and an Error
 * gives its own message, even an empty one.
 */
const messageOf = (error: unknown, fallback: string) =>
  error instanceof Error ? error.message : String(error ?? fallback);

export async function checkForAppUpdates() {
  if (!updatesEnabled) return console.log('Update check skipped - running in development or updates not enabled');
  try {
    if (!(await isUpdateAvailable())) console.log('App is up to date - no updates available');
    else if (showUpdateNotification) {
      console.log('Update available - showing notification');
      showUpdateNotification();
    } else console.warn('Update notification callback not set');
  } catch (error) {
    console.warn('Error checking for app updates:', messageOf(error, ''));
  }
}

/** Downloads the new version and restarts the app with it, or tells the person why that isn't possible. */
export async function handleUpdate() {
  if (!updatesEnabled) return tell('Update Not Available', 'Updates are not enabled for this build.');
  try {
    // Asks again, since an earlier offer may be out of date by now. `return await` keeps a failing
    // dialog inside this `try`.
    if (!(await isUpdateAvailable())) return await tell('No Update Available', 'Your app is already up to date.');
    console.log('Downloading update...');
    if (await downloadUpdate()) {
      console.log('Update downloaded successfully - reloading app...');
      await restart();
    } else {
      console.log('No new update to download');
      await tell('Update Error', 'No new update was found. Please try again later.');
    }
  } catch (error) {
    console.warn('Error handling update:', messageOf(error, 'Unknown error'));
    await tell('Update Error', 'Unable to download the update. Please try again later or restart the app.');
  }
}

export const handleLater = () => console.log('User chose to update later');
