import { File } from 'expo-file-system';

export type LocalFile = { uri: string; name: string; type: string };

/**
 * Makes a file a part of a `FormData`. The phone reads it only while it sends, so a large file doesn't fill the memory. This fails if the
 * file is gone: Android clears away the copies of picked files and photos when the phone is full.
 */
export async function filePart(file: LocalFile) {
  if (file.uri.startsWith('file:') && !new File(file.uri).exists) throw new Error(`There is no ${file.uri}`);
  return file as unknown as Blob;
}
