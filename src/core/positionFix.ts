import { openSettings } from '@/platform/device';
import { type Locating, locate } from '@/platform/location';
import { pause } from '@/platform/turns';
import { confirm, tell } from '@/ui/dialogs';

const METRES = 50;

const ROUGH =
  'This phone tells the app only roughly where you are. Allow the precise location in your device settings, then try again.';

type Wish = Locating & { refused?: string; fixes?: number };

/**
 * Where the person stands, after at most `fixes` readings. Null without the permission to ask: the person is told in the words of
 * `refused`, or not at all when it is empty. Undefined when the phone tells no more than a `rough` position, which must do where the
 * person can't be asked for a better one. It throws when there is no position, perhaps without a message.
 */
export async function positionFix({ refused = 'Location permission is required.', fixes = 3, ...how }: Wish = {}) {
  for (let taken = 1; ; taken++) {
    const position = await locate(how);
    if (!position) {
      if (refused) tell('Permission Denied', refused);
      return null;
    }
    if (position === 'rough') {
      if (await confirm('Precise location needed', ROUGH, 'Open settings', { no: 'Not now' })) await openSettings();
      return undefined;
    }
    const { latitude, longitude, accuracy } = position;
    if ((accuracy && accuracy <= METRES) || taken >= fixes) return { latitude, longitude, accuracy: accuracy || null };
    await pause(1_000);
  }
}
