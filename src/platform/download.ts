import { File, Paths } from 'expo-file-system';
import { shareAsync } from 'expo-sharing';

/** Downloads a file into the app's cache, over an older one of that name, and gives its address there. */
export const download = async (address: string, name: string, signal?: AbortSignal): Promise<string> =>
  (await File.downloadFileAsync(address, new File(Paths.cache, name), { idempotent: true, signal })).uri;

/**
 * Offers a file of the app in the phone's sheet for sharing and saving, and ends when that is closed. `mimeType` tells other apps the
 * type of a file whose name has no ending.
 */
export const share: ((uri: string, mimeType?: string) => Promise<void>) | undefined = (uri, mimeType) =>
  shareAsync(uri, { mimeType });
