import { getDocumentAsync } from 'expo-document-picker';
import { copyPicture } from '@/ui/pictures';

/** Lets the person choose an image, and gives its address; undefined when none was chosen. */
export async function pickImage() {
  const { assets } = await getDocumentAsync({ type: 'image/*', copyToCacheDirectory: true });
  const file = assets?.[0];
  if (!file) return undefined;
  if (!file.uri) throw new Error('The selected file could not be opened.');
  if (file.mimeType && !file.mimeType.startsWith('image/')) throw new Error('Please select an image file.');
  return file.uri;
}

/** The longest side of a stored photo in pixels. The app shows none larger, and larger files take long on a bad connection. */
const SIDE = 1024;
const UNREADABLE = 'The selected photo could not be read.';

/** Copies an image as a JPEG, which every phone and browser can show. */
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
