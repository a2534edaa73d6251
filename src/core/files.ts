import { create } from 'zustand';
import { EXPIRED as SIGN_IN_OVER, signInEnded, signInNumber, stands, useSignInNumber } from '@/data/signIn';
import { inBrowser } from '@/platform/browser';
import { filePart, isThere } from '@/platform/filePart';
import { API_URL } from './config';
import { TOO_LONG } from './connection';
import { getValidAccessToken, noteRefused } from './tokens';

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
const GONE = 'This file is no longer on this device. Please choose it again.';
const TOO_LARGE = 'This file is too large for the school server. Please choose a smaller one.';
/**
 * A request has failed after so many steps in which nothing has moved. A large file may take much longer in all. On a slow line its last
 * part still lies in the phone for a minute or more when everything seems to be sent. The silence isn't one long timer, because that would
 * end first when a locked phone wakes up, before the app hears of the bytes that have gone out meanwhile.
 */
const SILENCE = 6;
const STEP = 30_000;

function fail(message: string): never {
  throw new Error(message);
}

/** How many requests are running, and how many bytes of each have been sent. An ended one counts until all have ended. */
let running = 0;
const useSent = create<ReadonlyMap<XMLHttpRequest, { loaded: number; total: number }>>()(() => new Map());

/** The label of a button that is busy with an upload, with how far that is: "Submitting... 34%". */
export function useUploadLabel(label: string) {
  const percent = useSent((all) => {
    const sum = (what: 'loaded' | 'total') => [...all.values()].reduce((before, one) => before + one[what], 0);
    return Math.floor((100 * sum('loaded')) / sum('total'));
  });
  // Once everything is sent, the server still works on it.
  return percent < 100 ? `${label} ${percent}%` : label;
}

/**
 * The access token. This fails when the sign-in `owner` is over: reading a file takes time, and the file must not be sent in the next
 * person's name.
 */
async function tokenOf(owner: number) {
  const token = await getValidAccessToken().catch((error: Error) => {
    // Other errors, such as a missing connection, keep their own message.
    if (error.message === SIGN_IN_OVER) return null;
    throw error;
  });
  if (!stands(owner)) throw signInEnded();
  return token || fail(EXPIRED);
}

type Call = { method: 'POST' | 'DELETE'; path: string; form?: FormData; signal?: AbortSignal };

/** Sends by XMLHttpRequest, since `fetch` can't send a file that lies on a phone, and doesn't tell how much has been sent. */
const exchange = ({ method, path, form, signal }: Call, token: string) =>
  new Promise<{ status: number; good: boolean; text: string }>((done, failed) => {
    const request = new XMLHttpRequest();
    let silence = 0;
    // Without a file nothing moves before the answer.
    const patience = form ? SILENCE : 1;
    const watch = setInterval(() => ++silence === patience && stop(new Error(TOO_LONG)), STEP);
    // After a sign-out the next person sees neither the answer nor a failure, and neither does anybody who has left the form.
    const leave = () => stop(signInEnded());
    const unwatch = useSignInNumber.subscribe(leave);
    signal?.addEventListener('abort', leave);
    running++;
    function end() {
      clearInterval(watch);
      unwatch();
      signal?.removeEventListener('abort', leave);
      if (!--running) useSent.setState(new Map(), true);
    }
    function stop(error: Error) {
      end();
      failed(error);
      request.abort();
    }
    request.open(method, `${API_URL}${path}`);
    request.setRequestHeader('Accept', 'application/json');
    request.setRequestHeader('Authorization', `Bearer ${token.replace(/^bearer\s+/i, '').trim()}`);
    request.upload.onprogress = ({ loaded, total }) => {
      silence = 0;
      useSent.setState((all) => new Map(all).set(request, { loaded, total }), true);
    };
    request.onload = () => {
      end();
      done({ status: request.status, good: request.status >= 200 && request.status < 300, text: request.responseText });
    };
    request.onerror = () => {
      end();
      failed(new TypeError('No connection. Please check the internet and try again.'));
    };
    if (signal?.aborted) leave();
    else request.send(form);
  });

async function send(owner: number, call: Call) {
  const token = await tokenOf(owner);
  const answer = await exchange(call, token);
  if (answer.status !== 401) return answer;
  // The token may have expired while a large file was on its way.
  noteRefused(token);
  return exchange(call, await tokenOf(owner));
}

function parse(text: string): Answer | undefined {
  try {
    return (text && JSON.parse(text)) || {};
  } catch {
    return undefined;
  }
}

const reason = ({ message, error }: Answer) => [message ?? []].flat().join(', ') || error;

/**
 * Uploads one file and gives what `kind.keep` takes from the answer. The messages of its errors can be shown to the person. `signal` ends the
 * upload with an `AbortError`; if the file has arrived by then, it is deleted again.
 */
async function upload<Kept>(file: PickedFile, kind: Upload<Kept>, at = 0, signal?: AbortSignal): Promise<Kept> {
  const owner = signInNumber();
  const { folder, folderIn, fileType, source } = kind;
  const form = new FormData();
  const name = file.name || file.fileName || kind.name(Date.now(), at);
  const part = filePart({ uri: file.uri, name, type: file.mimeType || kind.type });
  form.append('file', await part.catch(() => fail(GONE)));
  if (folderIn !== 'query') form.append('folderPath', folder);
  if (fileType) form.append('fileType', fileType);
  if (source) form.append('source', source);

  const query = folderIn === 'form' ? '' : `?folderPath=${encodeURIComponent(folder)}`;
  const sent = send(owner, { method: 'POST', path: `/files/upload${query}`, form, signal });
  const { status, good, text } = await sent.catch((error) => {
    // A phone reads the file only now, and if it is gone, reports a missing connection.
    if (stands(owner) && !isThere(file.uri)) fail(GONE);
    throw error;
  });
  const answer = parse(text);
  const refused = status === 413 ? TOO_LARGE : typeof kind.refused === 'string' ? kind.refused : kind.refused(status);
  if (!answer) return fail(kind.unreadable?.(good, text) || refused);
  const kept = (good && kind.keep(answer)) || fail(reason(answer) || refused);
  const key = answer.data?.fileId || answer.data?.objectName || answer.url;
  signal?.addEventListener('abort', () => key && stands(owner) && FileService.takeBack([key]));
  return kept;
}

/**
 * Removes a stored file by its id, its stored name or its storage path. Gives false if the school refuses, and fails without an answer. A file
 * that isn't there any more counts as removed.
 */
async function remove(key: string) {
  const path = `/files/${encodeURIComponent(key)}`;
  const { good, status } = await send(signInNumber(), { method: 'DELETE', path });
  return good || status === 404;
}

export const FileService = {
  upload,
  /** Uploads all files at the same time and gives the results in the order of the files. It fails as soon as one file fails. */
  uploadAll: <Kept>(files: readonly PickedFile[], kind: Upload<Kept>, signal?: AbortSignal) =>
    Promise.all(files.map((file, at) => upload(file, kind, at, signal))),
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
  // A server in front of the school's own may answer with a web page, which nobody can read as a message.
  unreadable: (good: boolean, text: string) =>
    good ? 'The upload server returned an invalid response.' : text.trimStart().startsWith('<') ? '' : text,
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
