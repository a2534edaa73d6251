import { locate } from '@/platform/location';
import { tell } from '@/ui/dialogs';
import { pause } from '@/ui/turns';

const METRES = 50;
const PATIENCE = 30_000;

/** Some devices never say that they can't tell where they are. */
const locateInTime = () => Promise.race([locate(), pause(PATIENCE).then(() => Promise.reject(new Error()))]);

/**
 * Where the person stands, after at most `fixes` readings. Nothing without the permission to ask: the person is told in the words of
 * `refused`, or not at all when it is empty. It throws when there is no position, perhaps without a message.
 */
export async function positionFix({ refused = 'Location permission is required.', fixes = 3 } = {}) {
  for (let taken = 1; ; taken++) {
    const position = await locateInTime();
    if (!position) {
      if (refused) tell('Permission Denied', refused);
      return null;
    }
    const { latitude, longitude, accuracy } = position;
    if ((accuracy && accuracy <= METRES) || taken >= fixes) return { latitude, longitude, accuracy: accuracy || null };
    await pause(1_000);
  }
}
