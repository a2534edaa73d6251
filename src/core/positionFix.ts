import { openSettings } from '@/platform/device';
import { type Locating, locate } from '@/platform/location';
import { pause } from '@/platform/turns';
import { confirm, tell } from '@/ui/dialogs';

const METRES = 50;

const ROUGH =
  'This phone tells the app only roughly where you are. Allow the precise location in your device settings, then try again.';

type Wish = Locating & { refused?: string; fixes?: number };

/**
 * Where the person is. Reads the position up to `fixes` times, until it is exact to 50 metres. The other outcomes:
 * - null: the person has not allowed the app to read the position. They are told `refused`, unless that is empty.
 * - undefined: the phone gives only a rough position, and the caller has not accepted that by `rough`.
 * - an error, perhaps without a message: the phone can't tell its position.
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
