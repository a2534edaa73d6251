// The files of homework and assignments: opened, downloaded, picked, stored and deleted.
import { getDocumentAsync } from 'expo-document-picker';
import { FileService, Uploads } from '@/core/files';
import { openPage } from '@/core/links';
import { explain } from '@/data/ask';
import { download, share } from '@/platform/download';
import { choose, tell } from '@/ui/dialogs';
import type { WorkFile } from './work';

type Told = readonly [title: string, text: string, keep?: 'always'];

/** Says why something failed, or what is always said. Nobody waits for what belongs to a sign-in that is over. */
export function tellFailure(error: unknown, [title, text, keep]: Told): null {
  if ((error as Error).name !== 'AbortError') tell(title, keep ? text : explain(error as Error, text));
  return null;
}

/** Hands a stored file to the system's browser. `refused` is said when that can't be done; gives whether it could. */
export const openWorkFile = (fileUrl: string | null | undefined, refused = '') =>
  openPage(fileUrl ? FileService.address(fileUrl) : '', { refused: refused && ['Error', refused] });

// ---- downloading ----

const cleaned = (name: string) => name.replace(/[^A-Za-z0-9.-]/g, '_');
/** What follows the last point, or everything. */
const ending = (name: string) => name.slice(name.lastIndexOf('.') + 1);

/** The name of a copy: the file's own with its ending once more, for servers that leave the ending out. */
export function downloadName({ fileName, fileUrl }: Pick<WorkFile, 'fileName' | 'fileUrl'>, nameless: string) {
  const inAddress = /\.([^./?#]+)(?:[?#].*)?$/.exec(fileUrl ?? '')?.[1];
  return `${fileName ? cleaned(fileName) : nameless}.${cleaned(ending(fileName ?? '') || inAddress || 'pdf')}`;
}

type Download = {
  /** For a file without a name. */
  nameless: string;
  /** From a list, which says less. */
  short?: boolean;
  /** Gets the running download, for a `DownloadSheet` that ends it when it is closed, and nothing once it is over. */
  onWait: (running?: AbortController) => void;
};

let downloading = false;

/** Fetches a copy, and offers it to the phone's other apps. One at a time. */
export async function downloadWorkFile(
  file: Pick<WorkFile, 'fileName' | 'fileUrl'>,
  { nameless, short, onWait }: Download,
) {
  if (downloading) return;
  downloading = true;
  const running = new AbortController();
  onWait(running);
  const name = downloadName(file, nameless);
  const copy = file.fileUrl
    ? await download(FileService.address(file.fileUrl), name, running.signal).catch((error: Error) => error)
    : new Error();
  onWait();
  downloading = false;
  if (running.signal.aborted) return;

  if (typeof copy === 'string') await offer(copy, file.fileName || name, () => openWorkFile(file.fileUrl), short);
  else if (!(await openWorkFile(file.fileUrl)))
    tell(
      'Error',
      explain(copy, `Failed to download file.${short ? '' : ' Please check your internet connection and try again.'}`),
    );
  else if (!short) tell('Info', 'Opening file in browser since download failed...');
}

async function offer(copy: string, name: string, open: () => unknown, short = false) {
  const where = share
    ? 'Choose "Save or share" to keep it on this device.'
    : short
      ? ''
      : "You can find it in your device's Downloads folder or file manager.";
  const text = [`File "${name}" has been downloaded successfully!`, where].join('\n\n').trim();
  let next: string | undefined = 'Save or share';
  while (next === 'Save or share') {
    // The sheet may be closed without a choice.
    await share?.(copy).catch(() => {});
    next = await choose('Download Complete', text, [...(share ? ['Save or share'] : []), 'Open in Browser', 'OK']);
  }
  if (next === 'Open in Browser') open();
}

// ---- picking and storing ----

const pickPdfs = async (multiple: boolean) =>
  (await getDocumentAsync({ type: 'application/pdf', multiple, copyToCacheDirectory: true })).assets ?? [];

/** The stored paths of what a student has picked, in that order, and what tells the same files from others. */
export type StoredPdfs = { paths: string[]; names: string[]; files: string };

/**
 * Stores what the student picks; null when that is nothing. Files that an earlier attempt has `stored` don't travel again. Fails with
 * a text for the student.
 */
export async function pickAndUploadHomeworkPdfs(
  kind: Parameters<typeof FileService.uploadAll<string>>[1],
  stored?: StoredPdfs,
): Promise<StoredPdfs | null> {
  const picked = await pickPdfs(true);
  if (!picked.length) return null;
  const files = JSON.stringify(picked.map(({ name, size, lastModified }) => [name, size, lastModified]));
  if (files === stored?.files) return stored;
  return { paths: await FileService.uploadAll(picked, kind), names: picked.map(({ name }) => name), files };
}

/** A file in the form of a teacher: `fileUrl` is what is saved, and names the stored file. */
export type FormFile = { fileName: string; fileUrl: string; shown: string };

/** A lone "%" makes decoding fail; then the text is no code. */
export function decoded(name: string) {
  try {
    return decodeURIComponent(name);
  } catch {
    return name;
  }
}

/** A file that was stored while the form is open. */
export function storedFile(path: string): FormFile {
  const shown = path.slice(path.lastIndexOf('/') + 1);
  return { shown, fileName: decoded(shown), fileUrl: path };
}

/** A file that the work has already. */
export const keptFile = ({ fileName, fileUrl, filePath }: WorkFile & { filePath?: string | null }): FormFile => ({
  shown: fileName ?? '',
  fileName: fileName ?? '',
  fileUrl: filePath || fileUrl || '',
});

const attachments = {
  daily: { kind: Uploads.dailyHomework, several: false },
  vacation: { kind: Uploads.vacationHomework, several: false },
  assignment: { kind: Uploads.assignmentFile, several: true },
};

/** Stores what a teacher picks, and tells the outcome. Null when nothing was picked or stored. */
export async function pickAndUploadWorkFile(of: keyof typeof attachments): Promise<FormFile[] | null> {
  const { kind, several } = attachments[of];
  try {
    const files = await pickPdfs(several);
    if (!files.length) return null;
    const stored = (await FileService.uploadAll<string>(files, kind)).map(storedFile);
    const named = stored.map((file, at) => {
      const fileName = files[at]?.name ?? file.fileName;
      return several ? { ...file, fileName, shown: fileName } : file;
    });
    tell(
      'Success',
      several ? `${files.length} PDF file(s) uploaded successfully.` : 'Homework files uploaded successfully!',
    );
    return named;
  } catch (error) {
    return tellFailure(error, ['Upload failed', 'Unable to upload the PDF. Please try again.']);
  }
}

/** Deletes a file of a homework at once, before anything is saved, and tells the outcome. */
export async function deleteStoredWorkFile({ fileUrl }: FormFile) {
  try {
    await FileService.remove(fileUrl);
    tell('Success', 'File deleted successfully!');
    return true;
  } catch (error) {
    tellFailure(error, ['Error', 'Failed to delete file!', 'always']);
    return false;
  }
}
