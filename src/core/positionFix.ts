import { openSettings } from '@/platform/device';
import { locate } from '@/platform/location';
import { pause, within } from '@/platform/turns';
import { ask, tell } from '@/ui/dialogs';

const METRES = 50;
const PATIENCE = 30_000;

/** Some devices never say that they can't tell where they are. */
const locateInTime = (rough: boolean) => within(locate(rough), PATIENCE);

const ROUGH =
  'This phone tells the app only roughly where you are. Allow the precise location in your device settings, then try again.';

/**
 * Where the person stands, after at most `fixes` readings. Null without the permission to ask: the person is told in the words of
 * `refused`, or not at all when it is empty. Undefined when the phone tells no more than a `rough` position, which must do where the
 * person can't be asked for a better one. It throws when there is no position, perhaps without a message.
 */
export async function positionFix({ refused = 'Location permission is required.', fixes = 3, rough = false } = {}) {
  for (let taken = 1; ; taken++) {
    const position = await locateInTime(rough);
    if (!position) {
      if (refused) tell('Permission Denied', refused);
      return null;
    }
    if (position === 'rough') {
      if (await ask('Precise location needed', ROUGH, 'Open settings', { no: 'Not now' })) await openSettings();
      return undefined;
    }
    const { latitude, longitude, accuracy } = position;
    if ((accuracy && accuracy <= METRES) || taken >= fixes) return { latitude, longitude, accuracy: accuracy || null };
    await pause(1_000);
  }
}
