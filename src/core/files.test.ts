/*
 * Runs uploads and removals against a fake XMLHttpRequest and checks both what goes out and what
 * the caller gets back. A test puts replies into `answers`, `Connection.send` takes them from the
 * front, and each request is noted in `sent` in the order of sending. When `answers` is empty, a
 * request succeeds with a path that carries its number. Both lists, the token and the global
 * classes are set anew before each test, so a test may leave replies unused.
 */
import { act, renderHook } from '@testing-library/react-native';
import { File } from 'expo-file-system';
import { nextSignIn } from '@/data/signIn';
import { filePart } from '@/platform/filePart';
import { pause } from '@/platform/turns';
import { API_URL } from './config';
import { TOO_LONG } from './connection';
import { FileService, Uploads, useUploadLabel } from './files';
import { getValidAccessToken, noteRefused } from './tokens';

jest.mock('./tokens', () => ({ getValidAccessToken: jest.fn(), noteRefused: jest.fn() }));
// The real `filePart` still does the work, but inside a mock, so that one test can put a sign-out
// into the middle of a single reading.
jest.mock('@/platform/filePart', () => {
  const { filePart, isThere } = jest.requireActual('@/platform/filePart');
  return { filePart: jest.fn(filePart), isThere };
});
const token = jest.mocked(getValidAccessToken);

type Part = [field: string, value: string | { uri: string; name: string; type: string }];
type Sent = { call: string; headers: Record<string, string>; parts: Part[] };
let sent: Sent[] = [];
let answers: ([status: number, body: unknown] | 'offline' | 'slow')[] = [];
/** The request whose answer was 'slow': the test itself moves it on. */
let slow: Connection;

/**
 * Keeps the parts in the order in which they were appended, as plain values that a test can
 * compare.
 */
class Form {
  parts: Part[] = [];
  append(...part: Part) {
    this.parts.push(part);
  }
}

/** Takes the place of XMLHttpRequest and gives the test's `answers`, one after the other. */
class Connection {
  status = 0;
  responseText = '';
  headers: Record<string, string> = {};
  call = '';
  onload = () => {};
  onerror = () => {};
  upload = { onprogress: (_: { loaded: number; total: number }) => {} };
  /**
   * Each connection has its own mock, so a count of 1 speaks of that one request and not of an
   * earlier one.
   */
  abort = jest.fn();
  open(method: string, address: string) {
    this.call = `${method} ${address.replace(API_URL, '')}`;
  }
  setRequestHeader(name: string, value: string) {
    this.headers[name] = value;
  }
  send(form?: Form) {
    sent.push({ call: this.call, headers: this.headers, parts: form?.parts ?? [] });
    // The request is already in `sent` here, so the first one gets "stored/1" and not "stored/0".
    const answer = answers.shift() ?? [200, { data: { objectName: `stored/${sent.length}` } }];
    if (answer === 'offline') return void setTimeout(this.onerror);
    if (answer === 'slow') {
      slow = this;
      return;
    }
    this.status = answer[0];
    // A text goes out as it is, which lets a test answer with a web page, with nothing at all or
    // with broken JSON.
    this.responseText = typeof answer[1] === 'string' ? answer[1] : JSON.stringify(answer[1]);
    // The file that is sent first is answered last.
    setTimeout(this.onload, 20 - sent.length);
  }
}

afterEach(() => jest.useRealTimers());
beforeEach(() => {
  sent = [];
  answers = [];
  // The reset also drops tokens that an earlier test had lined up with `mockResolvedValueOnce` and
  // not used.
  token.mockReset().mockResolvedValue('abc');
  global.XMLHttpRequest = Connection as unknown as typeof XMLHttpRequest;
  global.FormData = Form as unknown as typeof FormData;
  // Names made from the time become predictable: a task file without a name is "task-file-1000".
  jest.spyOn(Date, 'now').mockReturnValue(1000);
});

/**
 * Turns a failure into its message, so that good and bad results can be compared in the same way.
 */
const outcome = (work: Promise<unknown>) => work.catch((error: Error) => error.message);
const file = { uri: 'file:///a.pdf' };

test('an upload says what it stores, where, and for whom', async () => {
  // This token brings its own "Bearer", which must not stand twice in the header.
  token.mockResolvedValue('Bearer abc');
  await FileService.upload(
    { ...file, name: 'daily a.pdf', mimeType: 'text/plain' },
    Uploads.assignmentSubmission('a 1'),
  );
  // The usual answer has only an `objectName`. That is too little for a task file or a question
  // image, so these two uploads fail after sending; only their requests matter here.
  await outcome(FileService.upload(file, Uploads.taskFile));
  await outcome(FileService.upload({ ...file, fileName: 'me.png' }, Uploads.questionImage(2)));
  // Flattens one level: the pairs of field and value stand in one row, while the object of the
  // file stays whole.
  const words = sent.map(({ call, parts }) => [call, ...parts.flat()]);
  expect(words).toEqual([
    ['POST /files/upload?folderPath=assignments%2Fa%201', 'file', { ...file, name: 'daily a.pdf', type: 'text/plain' }],
    [
      'POST /files/upload?folderPath=task-management',
      ...['file', { ...file, name: 'task-file-1000', type: 'application/octet-stream' }],
      ...['folderPath', 'task-management', 'fileType', 'document'],
    ],
    [
      'POST /files/upload',
      ...['file', { ...file, name: 'me.png', type: 'image/jpeg' }],
      ...['folderPath', 'newsfeed/questions/2', 'fileType', 'image', 'source', 'UPLOAD'],
    ],
  ]);
  expect(sent.map(({ headers }) => headers.Authorization)).toEqual(Array(3).fill('Bearer abc'));
});

const TOO_LARGE = 'This file is too large for the school server. Please choose a smaller one.';
const NO_PATH = 'The upload completed but no file path was returned.';
// The last column is the kept value or the message of the error. Where an answer has `data`, a
// task file's address is looked for only in there: with `url` "outside" and `data.fileId` "1", the
// result is "1". An empty body counts as an empty object, so it lacks a path, while "ok" isn't
// JSON and gets the message for unreadable answers.
test.each<[keyof typeof Uploads, number, unknown, unknown]>([
  ['dailyHomework', 201, { data: { objectName: 'a/b.pdf', cdnUrl: 'https://b' }, url: 'c' }, 'a/b.pdf'],
  ['dailyHomework', 200, { data: {}, url: 'c' }, 'c'],
  ['dailyHomework', 200, {}, NO_PATH],
  ['dailyHomework', 413, { message: 'Too large' }, 'Too large'],
  ['dailyHomework', 502, '<html>', 'Failed to upload file'],
  ['dailySubmission', 200, '', NO_PATH],
  ['dailySubmission', 200, 'ok', 'The upload server returned an invalid response.'],
  ['dailySubmission', 413, 'File is too large', 'File is too large'],
  ['dailySubmission', 413, '\n<html><h1>413 Request Entity Too Large</h1>', TOO_LARGE],
  ['dailySubmission', 502, '<html><h1>502 Bad Gateway</h1>', 'Failed to upload PDF.'],
  ['postImage', 413, '<html>', TOO_LARGE],
  ['dailySubmission', 500, '', 'Failed to upload PDF.'],
  ['taskFile', 200, { fileName: 'a', fileId: '1' }, { fileUrl: 'a' }],
  ['taskFile', 200, { url: 'outside', data: { fileId: '1', objectName: 'x/a' } }, { fileUrl: '1', objectName: 'x/a' }],
  ['taskFile', 200, { data: {} }, 'File upload failed.'],
  ['assignmentFile', 200, { data: { fileId: '1' } }, 'Failed to upload PDF'],
  [
    'postImage',
    200,
    { data: { fileId: '1', cdnUrl: 'https://a', fileName: 'a' } },
    { fileId: '1', cdnUrl: 'https://a', fileName: 'a' },
  ],
  ['postImage', 200, { data: { fileId: '1' }, error: 'Storage is full' }, 'Storage is full'],
  ['postImage', 502, '<html>', 'Photo upload failed (502).'],
  ['homeVisit', 200, { data: { fileId: '1' } }, '1'],
  ['homeVisit', 400, { data: { fileId: '1' } }, 'Image upload failed'],
  ['studentPhoto', 200, { data: { cdnUrl: 'HTTPS://a', objectName: 'a' } }, { cdnUrl: 'HTTPS://a', objectName: 'a' }],
  ['studentPhoto', 200, { data: { cdnUrl: 'photos/a.jpg' } }, 'The server did not return a valid Bunny CDN URL.'],
  ['studentPhoto', 200, 'ok', 'The server returned an invalid upload response.'],
  ['studentPhoto', 200, {}, 'Photo upload failed (200).'],
  ['studentPhoto', 400, { message: ['No face', 'Too dark'] }, 'No face, Too dark'],
  ['studentPhoto', 401, {}, 'Your session has expired. Please sign in again.'],
])('%s answered with %s %j gives %j', async (name, status, body, expected) => {
  // After the status 401 the file is sent a second time.
  answers = [
    [status, body],
    [status, body],
  ];
  // The type of `name` also allows `questionImage` and `assignmentSubmission`, but those are
  // functions that must be called first, so the table can't name them.
  const kind = Uploads[name] as typeof Uploads.dailyHomework;
  expect(await outcome(FileService.upload(file, kind))).toEqual(expected);
});

test('files picked at once keep their order, and one failure fails them all', async () => {
  const picked = [file, file, file];
  // The answers come after 19, 18 and 17 milliseconds, so the last file is done first. The results
  // still have to follow the order of the picked files.
  expect(await FileService.uploadAll(picked, Uploads.dailySubmission)).toEqual(['stored/1', 'stored/2', 'stored/3']);
  expect(sent.map(({ parts }) => parts[0]?.[1])).toMatchObject(
    [0, 1, 2].map((at) => ({ name: `homework-1000-${at}.pdf` })),
  );
  answers = [[200, { url: 'a' }], 'offline', [200, { url: 'c' }]];
  expect(await outcome(FileService.uploadAll(picked, Uploads.dailySubmission))).toMatch('No connection');
  // Three requests from before and three new ones: the files go out together, so the failure of
  // the second doesn't hold back the third, and a lost connection isn't tried again.
  expect(sent).toHaveLength(6);
});

test('whoever sends a photo that the phone has cleared away reads that it is gone', async () => {
  answers = ['offline', 'offline'];
  const send = () => outcome(FileService.upload(file, Uploads.studentPhoto));
  expect(await send()).toBe('No connection. Please check the internet and try again.');
  // The connection is lost both times. Only the file's absence makes the second message differ,
  // and the getter reports it just once.
  jest.spyOn(File.prototype, 'exists', 'get').mockReturnValueOnce(false);
  expect(await send()).toBe('This file is no longer on this device. Please choose it again.');
});

test('a large file may take as long as it needs while its bytes go out, and the button tells how far it is', async () => {
  jest.useFakeTimers();
  const { result: label } = await renderHook(() => useUploadLabel('Uploading...'));
  const labels: string[] = [];
  function begin() {
    answers = ['slow'];
    return outcome(FileService.upload(file, Uploads.dailyHomework));
  }
  const pass = (minutes: number) => act(() => jest.advanceTimersByTimeAsync(minutes * 60_000));
  const stored = begin();
  // Two minutes are four steps of silence, fewer than the six that end an upload, and each
  // progress event starts the count again. So eight minutes pass in all without a failure. The
  // percentage is rounded down: 19,999,999 of 20,000,000 bytes are still 99%, and at 100 the
  // number goes away.
  for (const loaded of [1, 10_000_000, 19_999_999, 20_000_000]) {
    await pass(2);
    await act(async () => slow.upload.onprogress({ loaded, total: 20_000_000 }));
    labels.push(label.current);
  }
  expect(labels).toEqual(['Uploading... 0%', 'Uploading... 50%', 'Uploading... 99%', 'Uploading...']);
  // The status and the text must be there before `onload` is called, because it reads them at
  // once.
  Object.assign(slow, { status: 200, responseText: '{"url":"a"}' }).onload();
  expect(await stored).toBe('a');

  const stalled = begin();
  // Without any progress the sixth step ends the request after three minutes. No bytes were
  // counted, so the percentage is 0 / 0, which is not below 100, and the label stays bare.
  await pass(4);
  expect([await stalled, slow.abort.mock.calls.length, label.current]).toEqual([TOO_LONG, 1, 'Uploading...']);
});

test('a file whose token has expired on the way is sent again with a new one', async () => {
  token.mockResolvedValueOnce('old');
  // Only the first request is refused. The second one finds the list empty and succeeds as
  // "stored/2".
  answers = [[401, { message: 'Unauthorized' }]];
  expect(await FileService.upload(file, Uploads.dailyHomework)).toBe('stored/2');
  expect(sent.map(({ headers }) => headers.Authorization)).toEqual(['Bearer old', 'Bearer abc']);
  expect(noteRefused).toHaveBeenCalledWith('old');
});

test('files of a form that was left are cut off, and deleted if they have arrived', async () => {
  answers = [[200, { data: { fileId: '7', objectName: 'a' } }], 'slow'];
  const form = new AbortController();
  const stored = FileService.uploadAll([file, file], Uploads.dailyHomework, form.signal);
  // The first file is answered after 19 milliseconds, so by now it is stored, while the second is
  // still on its way.
  await pause(30);
  form.abort();
  await expect(stored).rejects.toMatchObject({ name: 'AbortError' });
  await pause(0);
  // The first two requests are the uploads. The stored file is deleted by its `fileId`, which goes
  // before its `objectName`; the one that was cut off has no key to delete.
  expect([slow.abort.mock.calls.length, sent.slice(2).map(({ call }) => call)]).toEqual([1, ['DELETE /files/7']]);
});

test('a file is removed by its path, which is encoded as one part of the address', async () => {
  await FileService.remove('homework/daily a.pdf');
  expect(sent[0]).toMatchObject({
    call: 'DELETE /files/homework%2Fdaily%20a.pdf',
    headers: { Authorization: 'Bearer abc' },
  });
  // A file that is gone counts as removed.
  answers = [[404, { message: 'Gone' }], [500, 'x'], 'offline', [500, {}]];
  expect([await FileService.remove('a'), await FileService.remove('a')]).toEqual([true, false]);
  // The first removal finds no connection, the second is refused and the third succeeds.
  // `takeBack` must send all three and still not fail.
  await FileService.takeBack(['x/1', 'x/2', 'x/3']);
  expect(sent.slice(3).map(({ call }) => call)).toEqual([
    'DELETE /files/x%2F1',
    'DELETE /files/x%2F2',
    'DELETE /files/x%2F3',
  ]);
});

test('nothing is sent without a token', async () => {
  const expired = 'Your session has expired. Please sign in again.';
  // A missing token and the error of an ended sign-in give the same message. The third error has
  // another text and keeps it.
  token
    .mockResolvedValueOnce(null)
    .mockRejectedValueOnce(new Error('Session expired. Please log in again.'))
    .mockRejectedValueOnce(new TypeError('Offline'));
  expect(await outcome(FileService.upload(file, Uploads.taskFile))).toBe(expired);
  expect(await outcome(FileService.remove('a'))).toBe(expired);
  expect(await outcome(FileService.remove('a'))).toBe('Offline');
  expect(sent).toEqual([]);
});

test("a file that is still being read at the sign-out does not go out in the next person's name", async () => {
  // `upload` notes the sign-in before it reads the file, so a change during the reading is noticed
  // when the token is fetched, before anything is sent.
  jest.mocked(filePart).mockImplementationOnce(async () => {
    nextSignIn();
    return new Blob();
  });
  await expect(FileService.upload(file, Uploads.taskFile)).rejects.toMatchObject({ name: 'AbortError' });
  expect(sent).toEqual([]);
});

test.each<[string, (typeof answers)[number]]>([
  ['stored', [200, { url: 'a' }]],
  ['lost', 'offline'],
])('whoever signs in next is not told that a file was %s', async (_, answer) => {
  answers = [answer];
  const upload = FileService.upload(file, Uploads.dailyHomework);
  // Waits in microtasks only. The answer hangs on a timer, which can't fire meanwhile, so the next
  // sign-in surely falls between the request and its answer. An upload that needed a timer before
  // sending would hang here.
  while (!sent.length) await Promise.resolve();
  nextSignIn();
  await expect(upload).rejects.toMatchObject({ name: 'AbortError' });
});

test('a stored file has a full address', () => {
  const addresses = ['https://cdn/a', 'homework/a.pdf', '/a.pdf'].map(FileService.address);
  expect(addresses).toEqual(['https://cdn/a', `${API_URL}/homework/a.pdf`, `${API_URL}/a.pdf`]);
});

// Only the boolean true counts, not the text "true". The body "null" is valid JSON, but reading
// `enabled` from it throws, which gives false as well. The last row, without a body, stands for a
// lost connection.
test.each([
  ['{"enabled":true}', true],
  ['{"enabled":"true"}', false],
  ['null', false],
  ['<html>', false],
  [null, false],
])('after the answer %s the school has the AI assistant: %s', async (body, on) => {
  const ask = jest.fn(async () => (body === null ? Promise.reject(new TypeError('offline')) : new Response(body)));
  global.fetch = ask as unknown as typeof fetch;
  expect(await FileService.hasAssistant('s 1')).toBe(on);
  expect(ask).toHaveBeenCalledWith(`${API_URL}/api/ai/status?schoolId=s%201`);
});
