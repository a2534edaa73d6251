import * as Location from 'expo-location';
import { within } from './turns';

const PATIENCE = 30_000;

export type Locating = {
  /** A rough position serves. People may allow that alone, and it can be streets away. */
  rough?: boolean;
  /** Nobody is there who could answer a dialog. */
  silent?: boolean;
};

/** Where the phone is now, as exactly as it can tell; nothing when it may not be asked. */
export async function locate({
  rough = false,
  silent = false,
}: Locating = {}): Promise<Location.LocationObjectCoords | 'rough' | null> {
  const serves = ({ granted, android }: Location.LocationPermissionResponse) =>
    granted && (rough || android?.accuracy !== 'coarse');
  let permission = await Location.getForegroundPermissionsAsync();
  // Android leaves the app to ask, even for what is granted, and the way back loads every question anew.
  if (!silent && !serves(permission)) permission = await Location.requestForegroundPermissionsAsync();
  if (!permission.granted) return null;
  if (!serves(permission)) return 'rough';
  if (!silent) await Location.enableNetworkProviderAsync();
  // Some devices never say that they can't tell where they are. The dialogs before it may take their time.
  const options = { accuracy: Location.Accuracy.BestForNavigation, mayShowUserSettingsDialog: false };
  return (await within(Location.getCurrentPositionAsync(options), PATIENCE)).coords;
}

/** Whether the phone may tell any app where it is. */
export const locationOn = () => Location.hasServicesEnabledAsync();
