import { EXPIRED as SIGN_IN_OVER, signInEnded, signInNumber, stands } from '@/data/signIn';
import { filePart } from '@/platform/filePart';
import { inBrowser } from '@/platform/kind';
import { API_URL } from './config';
import { TOO_LONG } from './connection';
import { getValidAccessToken } from './tokens';

/** Where a stored file is: its id, its public address, its storage path and its name there. */
export type UploadResult = {
  fileId?: string;
  cdnUrl?: string;
  objectName?: string;
  fileName?: string;
  url?: string;
  fileUrl?: string;
};
type Answer = UploadResult & { data?: UploadResult | null; message?: string | string[]; error?: string };

/** What the pickers of documents and of pictures give. */
export type PickedFile = { uri: string; name?: string | null; fileName?: string | null; mimeType?: string | null };

type Upload<Kept> = {
  folder: string;
  folderIn: 'query' | 'form' | 'both';
  fileType?: string;
  source?: string;
  /** The name of a file that the picker gives without one; `at` is its place among the files that were picked together. */
  name: (time: number, at: number) => string;
  /** The MIME type of a file that the picker gives without one. */
  type: string;
  /** Takes what the caller needs from a good answer. If that is missing, the upload has failed. */
  keep: (answer: Answer) => Kept | undefined;
  /** The message when the server gives no reason. */
  refused: string | ((status: number) => string);
  /** The message when the answer isn't JSON. Without it, `refused` is shown. */
  unreadable?: (good: boolean, text: string) => string;
};

const EXPIRED = 'Your session has expired. Please sign in again.';
const PATIENCE = 300_000;

function fail(message: string): never {
  throw new Error(message);
}

/**
 * The `Authorization` header. It fails when the sign-in `owner` is over: reading a file takes time, and the file must not be sent in the
 * next person's name.
 */
async function bearer(owner: number) {
  const token = await getValidAccessToken().catch((error: Error) => {
    // Other errors, such as a missing connection, keep their own message.
    if (error.message === SIGN_IN_OVER) return null;
    throw error;
  });
  if (!stands(owner)) throw signInEnded();
  const bare = token?.replace(/^bearer\s+/i, '').trim();
  return `Bearer ${bare || fail(EXPIRED)}`;
}

/** Sends by XMLHttpRequest, since `fetch` can't send a file that lies on a phone. */
async function send(owner: number, method: 'POST' | 'DELETE', path: string, form?: FormData) {
  const authorization = await bearer(owner);
  const answer = new Promise<{ status: number; good: boolean; text: string }>((done, failed) => {
    const request = new XMLHttpRequest();
    request.open(method, `${API_URL}${path}`);
    request.setRequestHeader('Accept', 'application/json');
    request.setRequestHeader('Authorization', authorization);
    request.timeout = PATIENCE;
    request.onload = () =>
      done({ status: request.status, good: request.status >= 200 && request.status < 300, text: request.responseText });
    request.onerror = () => failed(new TypeError('No connection. Please check the internet and try again.'));
    request.ontimeout = () => failed(new Error(TOO_LONG));
    request.send(form);
  });
  return answer.finally(() => {
    // The next person sees neither the answer nor a failure.
    if (!stands(owner)) throw signInEnded();
  });
}

function parse(text: string): Answer | undefined {
  try {
    return (text && JSON.parse(text)) || {};
  } catch {
    return undefined;
  }
}

const reason = ({ message, error }: Answer) => [message ?? []].flat().join(', ') || error;

/** Uploads one file and gives what `kind.keep` takes from the answer. The messages of its errors can be shown to the person. */
async function upload<Kept>(file: PickedFile, kind: Upload<Kept>, at = 0): Promise<Kept> {
  const owner = signInNumber();
  const { folder, folderIn, fileType, source } = kind;
  const form = new FormData();
  const name = file.name || file.fileName || kind.name(Date.now(), at);
  form.append('file', await filePart({ uri: file.uri, name, type: file.mimeType || kind.type }));
  if (folderIn !== 'query') form.append('folderPath', folder);
  if (fileType) form.append('fileType', fileType);
  if (source) form.append('source', source);

  const query = folderIn === 'form' ? '' : `?folderPath=${encodeURIComponent(folder)}`;
  const { status, good, text } = await send(owner, 'POST', `/files/upload${query}`, form);
  const answer = parse(text);
  const refused = typeof kind.refused === 'string' ? kind.refused : kind.refused(status);
  if (!answer) return fail(kind.unreadable?.(good, text) || refused);
  return (good && kind.keep(answer)) || fail(reason(answer) || refused);
}

/** Removes a stored file by its id, its stored name or its storage path. */
async function remove(key: string) {
  const { good, text } = await send(signInNumber(), 'DELETE', `/files/${encodeURIComponent(key)}`);
  if (!good) fail(reason(parse(text) ?? {}) || 'Failed to delete file');
}

export const FileService = {
  upload,
  /** Uploads all files at the same time and gives the results in the order of the files. It fails as soon as one file fails. */
  uploadAll: <Kept>(files: readonly PickedFile[], kind: Upload<Kept>) =>
    Promise.all(files.map((file, at) => upload(file, kind, at))),
  remove,
  /** Removes files that belong to a refused post or record. Failures are ignored, since a file that nobody uses does no harm. */
  takeBack: async (paths: readonly string[]) => {
    await Promise.allSettled(paths.map(remove));
  },
  /** The full address of a stored file. In a browser `API_URL` may be empty, which means the server of the page itself. */
  address(reference: string) {
    if (reference.startsWith('http')) return reference;
    const address = `${API_URL}/${reference.replace(/^\/+/, '')}`;
    return inBrowser ? new URL(address, location.href).href : address;
  },
  /** Whether the school has the AI assistant; false when the server can't be asked. */
  hasAssistant: async (schoolId: string): Promise<boolean> => {
    try {
      const response = await fetch(`${API_URL}/api/ai/status?schoolId=${encodeURIComponent(schoolId)}`);
      return (await response.json()).enabled === true;
    } catch {
      return false;
    }
  },
};

// ---- what the callers send ----

/** Takes the first of these values that the answer has. */
const firstOf =
  (...names: (keyof UploadResult)[]) =>
  (answer: Answer) =>
    names.map((name) => (answer.data ?? answer)[name]).find(Boolean);
const fileId = ({ data }: Answer) => data?.fileId;
const address = firstOf('cdnUrl', 'url', 'fileUrl', 'fileName', 'fileId');
const path = ({ data, url }: Answer) =>
  data?.objectName || url || fail('The upload completed but no file path was returned.');
const photoFailed = (status: number) => `Photo upload failed (${status}).`;

const image = (prefix: string) =>
  ({
    folderIn: 'form',
    fileType: 'image',
    name: (time: number) => `${prefix}-${time}.jpg`,
    type: 'image/jpeg',
  }) as const;
const pdf = { name: (time: number) => `file-${time}.pdf`, type: 'application/pdf' };
const attached = { ...pdf, folderIn: 'query', keep: path, refused: 'Failed to upload file' } as const;
const submitted = {
  ...attached,
  name: (time: number, at: number) => `homework-${time}-${at}.pdf`,
  refused: 'Failed to upload PDF.',
  unreadable: (good: boolean, text: string) => (good ? 'The upload server returned an invalid response.' : text),
};
const posted = {
  ...image('newsfeed'),
  source: 'UPLOAD',
  keep: ({ data }: Answer) =>
    data?.fileId && data.cdnUrl ? { fileId: data.fileId, cdnUrl: data.cdnUrl, fileName: data.fileName } : undefined,
  refused: photoFailed,
};

export const Uploads = {
  postImage: { ...posted, folder: 'newsfeed/media' },
  questionImage: (at: number) => ({ ...posted, folder: `newsfeed/questions/${at}` }),
  taskFile: {
    folder: 'task-management',
    folderIn: 'both',
    fileType: 'document',
    name: (time: number) => `task-file-${time}`,
    type: 'application/octet-stream',
    keep: (answer: Answer) => {
      const fileUrl = address(answer);
      return fileUrl ? { fileUrl, objectName: (answer.data ?? answer).objectName } : undefined;
    },
    refused: 'File upload failed.',
  },
  assignmentFile: {
    ...pdf,
    folder: 'assignment/files',
    folderIn: 'both',
    fileType: 'document',
    keep: firstOf('cdnUrl', 'url', 'fileUrl', 'fileName'),
    refused: 'Failed to upload PDF',
  },
  assignmentSubmission: (assignmentId: string) => ({ ...attached, folder: `assignments/${assignmentId}` }),
  olderDailySubmission: { ...attached, folder: 'daily-homework' },
  dailySubmission: { ...submitted, folder: 'daily-homework' },
  vacationSubmission: { ...submitted, folder: 'vacation-homework' },
  dailyHomework: { ...attached, folder: 'homework/dailyHomework' },
  vacationHomework: { ...attached, folder: 'homework/vaccationHomework' },
  homeVisit: {
    ...image('home-visit'),
    folder: 'home-visits',
    source: 'upload',
    keep: fileId,
    refused: 'Image upload failed',
  },
  observation: {
    ...image('observation'),
    folder: 'student-observations',
    source: 'upload',
    keep: fileId,
    refused: 'Image upload failed.',
  },
  studentPhoto: {
    ...image('student'),
    folder: 'student-photos',
    source: 'UPLOAD',
    keep: ({ data }: Answer) => {
      if (data && !/^https?:\/\//i.test(data.cdnUrl ?? '')) fail('The server did not return a valid Bunny CDN URL.');
      return data?.cdnUrl ? { cdnUrl: data.cdnUrl, objectName: data.objectName } : undefined;
    },
    refused: (status: number) => (status === 401 ? EXPIRED : photoFailed(status)),
    unreadable: (good: boolean) => (good ? 'The server returned an invalid upload response.' : ''),
  },
} as const satisfies Record<string, Upload<unknown> | ((id: never) => Upload<unknown>)>;
