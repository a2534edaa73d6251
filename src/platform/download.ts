import { File, Paths } from 'expo-file-system';
import { shareAsync } from 'expo-sharing';

/** Fetches a file into the app's own cache, in place of an older one of that name, and gives where it lies. */
export const download = async (address: string, name: string, signal?: AbortSignal): Promise<string> =>
  (await File.downloadFileAsync(address, new File(Paths.cache, name), { idempotent: true, signal })).uri;

/**
 * The phone's sheet for sharing and saving a file of the app. Ends when the sheet is closed. Other apps need the type
 * of a file whose name doesn't tell it.
 */
export const share: ((uri: string, mimeType?: string) => Promise<void>) | undefined = (uri, mimeType) =>
  shareAsync(uri, { mimeType });
