// Opens, downloads, picks, uploads and deletes the files of homework and assignments.
import { getDocumentAsync } from 'expo-document-picker';
import { FileService, Uploads } from '@/core/files';
import { type Attached, type useFormFiles, withoutKeys } from '@/core/formFiles';
import { openPage } from '@/core/links';
import { explain } from '@/data/ask';
import { download, share } from '@/platform/download';
import { choose, tell } from '@/ui/dialogs';
import type { WorkFile } from './work';

/** A title and a text. If the reason for a failure is known, it replaces the text, unless `keep` is set. */
type Told = readonly [title: string, text: string, keep?: 'always'];

/** Tells the person about a failure. An `AbortError` means that the person has signed out meanwhile, so nobody is told. */
export function tellFailure(error: unknown, [title, text, keep]: Told): null {
  if ((error as Error).name !== 'AbortError') tell(title, keep ? text : explain(error as Error, text));
  return null;
}

/** Opens a file of the school in the phone's browser, and gives whether that worked. If it didn't, the message `refused` is shown. */
export const openWorkFile = (fileUrl: string | null | undefined, refused = '') =>
  openPage(fileUrl ? FileService.address(fileUrl) : '', { refused: refused && ['Error', refused] });

// ---- downloading ----

const cleaned = (name: string) => name.replace(/[^A-Za-z0-9.-]/g, '_');
/** "pdf" for "notes.pdf", and "notes" for "notes", which has no ending. */
const ending = (name: string) => name.slice(name.lastIndexOf('.') + 1);

/**
 * The name of a downloaded copy. An ending follows the name even if that has one, since copies have always been named so, and a new download
 * must replace the last copy: "notes.pdf.pdf" for "notes.pdf", and "notes.notes" for "notes".
 */
export function downloadName({ fileName, fileUrl }: Pick<WorkFile, 'fileName' | 'fileUrl'>, fallbackName: string) {
  const inAddress = /\.([^./?#]+)(?:[?#].*)?$/.exec(fileUrl ?? '')?.[1];
  return `${fileName ? cleaned(fileName) : fallbackName}.${cleaned(ending(fileName ?? '') || inAddress || 'pdf')}`;
}

type Download = {
  /** The name of the copy if the file has none. */
  fallbackName: string;
  /** True for downloads from a list, which show fewer and shorter messages. */
  short?: boolean;
  /** Called with the download when it begins, and with nothing when it is over. In between, the screen shows a `DownloadSheet`. */
  onWait: (running?: AbortController) => void;
};

let downloading = false;

/** Downloads a file and offers the copy to the phone's other apps. Does nothing while another download is running. */
export async function downloadWorkFile(
  file: Pick<WorkFile, 'fileName' | 'fileUrl'>,
  { fallbackName, short, onWait }: Download,
) {
  if (downloading) return;
  downloading = true;
  const running = new AbortController();
  onWait(running);
  const name = downloadName(file, fallbackName);
  // A text that says where the downloaded copy is, or the error if the download has failed.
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
    // Ignore errors: closing the sheet without a choice may count as one.
    await share?.(copy).catch(() => {});
    next = await choose('Download Complete', text, [...(share ? ['Save or share'] : []), 'Open in Browser', 'OK']);
  }
  if (next === 'Open in Browser') open();
}

// ---- picking and storing ----

const pickPdfs = async (multiple: boolean) =>
  (await getDocumentAsync({ type: 'application/pdf', multiple, copyToCacheDirectory: true })).assets ?? [];

/** PDFs that were uploaded for a student. `paths` and `names` have the same order. */
export type UploadedPdfs = {
  paths: string[];
  names: string[];
  /** The names, sizes and dates of the files as one text, to notice when the student picks the same files again. */
  fingerprint: string;
};

/**
 * Lets the student pick PDFs and uploads them; null if none was picked. The same files as in an `earlier` attempt are not uploaded again.
 * The messages of its errors can be shown to the student.
 */
export async function pickAndUploadHomeworkPdfs(
  kind: Parameters<typeof FileService.uploadAll<string>>[1],
  earlier?: UploadedPdfs,
): Promise<UploadedPdfs | null> {
  const picked = await pickPdfs(true);
  if (!picked.length) return null;
  const fingerprint = JSON.stringify(picked.map(({ name, size, lastModified }) => [name, size, lastModified]));
  if (fingerprint === earlier?.fingerprint) return earlier;
  return { paths: await FileService.uploadAll(picked, kind), names: picked.map(({ name }) => name), fingerprint };
}

/** A file in a teacher's form. The form shows the name `shown`, and saves `fileName` and `fileUrl`. */
export type FormFile = Attached & { fileName: string; fileUrl: string; shown: string };

/** "a b.pdf" for "a%20b.pdf". A name such as "100%.pdf" can't be decoded and stays as it is. */
export function decoded(name: string) {
  try {
    return decodeURIComponent(name);
  } catch {
    return name;
  }
}

/** The form's entry for a file that was just uploaded to this path. */
export function storedFile(path: string): FormFile {
  const shown = path.slice(path.lastIndexOf('/') + 1);
  return { shown, fileName: decoded(shown), fileUrl: path, key: path };
}

/** The form's entry for a file that the homework or assignment already had. */
export function keptFile({ fileName, fileUrl, filePath }: WorkFile & { filePath?: string | null }): FormFile {
  const path = filePath || fileUrl || '';
  return { shown: fileName ?? '', fileName: fileName ?? '', fileUrl: path, key: path };
}

const attachments = {
  daily: { kind: Uploads.dailyHomework, several: false },
  vacation: { kind: Uploads.vacationHomework, several: false },
  assignment: { kind: Uploads.assignmentFile, several: true },
};

/** Uploads the PDFs that a teacher picks, and tells the outcome. Null if nothing was picked or the upload failed. */
export async function pickAndUploadWorkFile(
  of: keyof typeof attachments,
  signal?: AbortSignal,
): Promise<FormFile[] | null> {
  const { kind, several } = attachments[of];
  try {
    const files = await pickPdfs(several);
    if (!files.length || signal?.aborted) return null;
    const stored = (await FileService.uploadAll<string>(files, kind, signal)).map(storedFile);
    tell(
      'Success',
      several ? `${files.length} PDF file(s) uploaded successfully.` : 'Homework files uploaded successfully!',
    );
    if (!several) return stored;
    // An assignment keeps the names that the files have on the phone, a homework the names that the school has given them.
    const named = stored.map((file, at) => ({ ...file, fileName: files[at]?.name ?? file.fileName }));
    return withoutKeys(named.map((file) => ({ ...file, shown: file.fileName })));
  } catch (error) {
    return tellFailure(error, ['Upload failed', 'Unable to upload the PDF. Please try again.']);
  }
}

/** Takes a file off a homework's form, and deletes it right away, without waiting until the form is saved. */
export const deleteStoredWorkFile = (
  held: ReturnType<typeof useFormFiles>,
  file: FormFile,
  onFiles: (change: (files: readonly FormFile[]) => FormFile[]) => void,
) => held.remove(file, onFiles, ['File deleted successfully!', 'Failed to delete file!']);
