import { activateKeepAwakeAsync, deactivateKeepAwake } from 'expo-keep-awake';

const failed = (error: unknown) => console.warn('Could not hold the display:', error);

/** Keeps the display from going dark by itself. Returns what ends that. */
export function stayAwake() {
  activateKeepAwakeAsync().catch(failed);
  return () => void deactivateKeepAwake().catch(failed);
}
