import * as Location from 'expo-location';

/** Where the phone is now, as exactly as it can tell; nothing when it may not be asked. */
export async function locate() {
  const { status } = await Location.requestForegroundPermissionsAsync();
  if (status !== 'granted') return null;
  return (await Location.getCurrentPositionAsync({ accuracy: Location.Accuracy.BestForNavigation })).coords;
}

/** Whether the phone may tell any app where it is. */
export const locationOn = () => Location.hasServicesEnabledAsync();
