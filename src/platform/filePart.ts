import { File } from 'expo-file-system';

export type LocalFile = { uri: string; name: string; type: string };

/** Makes a file a part of a `FormData`. The phone reads it only while it sends, so a large file doesn't fill the memory. */
export const filePart = async (file: LocalFile) => file as unknown as Blob;

/** Whether a picked file can still be read. When a phone is full, Android clears away the copies that the pickers have made. */
export const isThere = (uri: string) => !uri.startsWith('file:') || new File(uri).exists;
