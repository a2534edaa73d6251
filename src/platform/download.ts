import { File, FileMode, Paths } from 'expo-file-system';
import { shareAsync } from 'expo-sharing';

/** Whether a file is a web page, by its first characters. */
async function isPage(file: File) {
  const handle = file.open(FileMode.ReadOnly);
  const start = await handle.readBytes(100).finally(() => handle.close());
  return /^[^\w<]*<(!doctype\s+)?html\b/i.test(String.fromCharCode(...start));
}

/**
 * Downloads a file into the app's cache, over an older one of that name, and gives its address there. It fails if a web page comes in place
 * of the file, as in a network that first wants a login.
 */
export async function download(address: string, name: string, signal?: AbortSignal): Promise<string> {
  const file = await File.downloadFileAsync(address, new File(Paths.cache, name), { idempotent: true, signal });
  if (!(await isPage(file))) return file.uri;
  file.delete();
  throw new Error();
}

/**
 * Offers a file of the app in the phone's sheet for sharing and saving, and ends when that is closed. `mimeType` tells other apps the
 * type of a file whose name has no ending.
 */
export const share: ((uri: string, mimeType?: string) => Promise<void>) | undefined = (uri, mimeType) =>
  shareAsync(uri, { mimeType });
