import { locate, mayLocate } from '@/platform/location';
import { tell } from '@/ui/dialogs';
import { pause } from './signIn';

const MOST_FIXES = 3;
const METRES = 50;

/** Where the person stands, for a check-in at school. Nothing without the permission to ask, which has been said then. */
export async function positionFix() {
  if (!(await mayLocate())) {
    tell('Permission Denied', 'Location permission is required.');
    return null;
  }
  for (let fixes = 1; ; fixes++) {
    const { latitude, longitude, accuracy } = await locate();
    if ((accuracy && accuracy <= METRES) || fixes === MOST_FIXES)
      return { latitude, longitude, accuracy: accuracy || null };
    await pause(1_000);
  }
}
