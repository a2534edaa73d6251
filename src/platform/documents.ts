/*
 * Each function builds the same path from folder and name, so a text is found again only under the
 * pair it was written with.
 */
import { Directory, File, Paths } from 'expo-file-system';

// Reads and writes text files in folders of the app's own documents.
export async function readDocument(folder: string, name: string) {
  const file = new File(Paths.document, folder, name);
  return file.exists ? file.text() : null;
}

export async function writeDocument(folder: string, name: string, text: string) {
  // With these options it can run before every write: missing parents are made, and an existing
  // folder is no error.
  new Directory(Paths.document, folder).create({ intermediates: true, idempotent: true });
  const file = new File(Paths.document, folder, name);
  if (!file.exists) file.create();
  await file.write(text);
}

export async function removeDocument(folder: string, name: string) {
  const file = new File(Paths.document, folder, name);
  if (file.exists) file.delete();
}
