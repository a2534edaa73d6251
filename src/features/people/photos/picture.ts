import { getDocumentAsync } from 'expo-document-picker';
import { copyPicture } from '@/ui/pictures';

/** Lets the user pick one image, and gives where it lies; nothing when none was picked. */
export async function pickImage() {
  const { assets } = await getDocumentAsync({ type: 'image/*', copyToCacheDirectory: true });
  const file = assets?.[0];
  if (!file) return undefined;
  if (!file.uri) throw new Error('The selected file could not be opened.');
  if (file.mimeType && !file.mimeType.startsWith('image/')) throw new Error('Please select an image file.');
  return file.uri;
}

/** More is never shown, and takes long on a bad line. */
const SIDE = 1024;
const UNREADABLE = 'The selected photo could not be read.';

/** A copy that every phone and browser can show, whatever the camera or the file was. */
export async function normalizeToJpeg(uri: string) {
  if (!uri.trim()) throw new Error(UNREADABLE);
  const copy = await copyPicture(uri, SIDE).catch((error) => {
    console.warn('The photo could not be opened:', error);
    throw new Error(UNREADABLE);
  });
  if (!copy.uri) throw new Error('The selected photo could not be converted to JPEG.');
  return copy.uri;
}

export const makeJpegFileName = (studentId: string) => `student-${studentId}-${Date.now()}.jpg`;
