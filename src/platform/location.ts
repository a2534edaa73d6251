import * as Location from 'expo-location';

export const mayLocate = async () => (await Location.requestForegroundPermissionsAsync()).status === 'granted';

/** Where the phone is now, as exactly as it can tell. */
export const locate = async () =>
  (await Location.getCurrentPositionAsync({ accuracy: Location.Accuracy.BestForNavigation })).coords;
