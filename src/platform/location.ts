import * as Location from 'expo-location';

/**
 * Where the phone is now, as exactly as it can tell; nothing when it may not be asked. People may allow a rough position alone, which
 * can be streets away: that is given only where it serves.
 */
export async function locate(rough = false): Promise<Location.LocationObjectCoords | 'rough' | null> {
  const { status, android } = await Location.requestForegroundPermissionsAsync();
  if (status !== 'granted') return null;
  if (android?.accuracy === 'coarse' && !rough) return 'rough';
  return (await Location.getCurrentPositionAsync({ accuracy: Location.Accuracy.BestForNavigation })).coords;
}

/** Whether the phone may tell any app where it is. */
export const locationOn = () => Location.hasServicesEnabledAsync();
