import { activateKeepAwakeAsync, deactivateKeepAwake } from 'expo-keep-awake';

const failed = (error: unknown) => console.warn('Could not hold the display:', error);

/** Keeps the display from going dark by itself, until the returned function is called. */
export function stayAwake() {
  activateKeepAwakeAsync().catch(failed);
  return () => void deactivateKeepAwake().catch(failed);
}
