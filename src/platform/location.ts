import * as Location from 'expo-location';
import { within } from './turns';

const PATIENCE = 30_000;

export type Locating = {
  /** A rough position is enough, which can be streets away. People may allow the app no other. */
  rough?: boolean;
  /** Opens no dialog, since nobody may be there to answer it, such as while a bus tells its position again and again. */
  silent?: boolean;
};

/** The phone's position, as exact as it can be. Null without permission, and 'rough' where people allow only that and it isn't enough. */
export async function locate({
  rough = false,
  silent = false,
}: Locating = {}): Promise<Location.LocationObjectCoords | 'rough' | null> {
  const serves = ({ granted, android }: Location.LocationPermissionResponse) =>
    granted && (rough || android?.accuracy !== 'coarse');
  let permission = await Location.getForegroundPermissionsAsync();
  // Only a missing permission is asked for. Android leaves the app even to ask for a granted one, and all screens load again afterwards.
  if (!silent && !serves(permission)) permission = await Location.requestForegroundPermissionsAsync();
  if (!permission.granted) return null;
  if (!serves(permission)) return 'rough';
  if (!silent) await Location.enableNetworkProviderAsync();
  // Some phones never answer, so the position has a time limit. The dialogs above have none.
  const options = { accuracy: Location.Accuracy.BestForNavigation, mayShowUserSettingsDialog: false };
  return (await within(Location.getCurrentPositionAsync(options), PATIENCE)).coords;
}

/** Whether location is switched on in the phone's settings. */
export const locationOn = () => Location.hasServicesEnabledAsync();
