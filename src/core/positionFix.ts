import { locate } from '@/platform/location';
import { tell } from '@/ui/dialogs';
import { pause } from './signIn';

const MOST_FIXES = 3;
const METRES = 50;
const PATIENCE = 30_000;

/** Some devices never say that they can't tell where they are. */
const locateInTime = () => Promise.race([locate(), pause(PATIENCE).then(() => Promise.reject(new Error()))]);

/**
 * Where the person stands, for a check-in at school. Nothing without the permission to ask, which has been said then; it throws
 * when there is no position, perhaps without a message.
 */
export async function positionFix() {
  for (let fixes = 1; ; fixes++) {
    const position = await locateInTime();
    if (!position) {
      tell('Permission Denied', 'Location permission is required.');
      return null;
    }
    const { latitude, longitude, accuracy } = position;
    if ((accuracy && accuracy <= METRES) || fixes === MOST_FIXES)
      return { latitude, longitude, accuracy: accuracy || null };
    await pause(1_000);
  }
}
