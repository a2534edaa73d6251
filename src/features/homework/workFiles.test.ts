/*
 * Tests how homework files are named, downloaded, opened and attached, with the picker, the
 * download and the browser replaced by mocks. Dialogs are answered by a handler that notes each
 * one in `told` and presses the next button from `presses`, so a test can play a whole
 * conversation and then compare it. `get` runs one download and returns the waiting states it
 * reported.
 */
import { getDocumentAsync } from 'expo-document-picker';
import { Linking } from 'react-native';
import { API_URL } from '@/core/config';
import { FileService } from '@/core/files';
import { download, share } from '@/platform/download';
import { onDialog } from '@/ui/testing';
import { downloadName, downloadWorkFile, keptFile, openWorkFile, pickAndUploadWorkFile, storedFile } from './workFiles';

jest.mock('expo-document-picker', () => ({ getDocumentAsync: jest.fn() }));
jest.mock('@/platform/download', () => ({ download: jest.fn(), share: jest.fn() }));
const fetched = jest.mocked(download);
const shared = jest.mocked(share as NonNullable<typeof share>);
const opened = jest.spyOn(Linking, 'openURL');

let told: string[];
/** The buttons to press in the next dialogs, one for each. In later dialogs, "OK" is pressed. */
let presses: string[];
// Clearing the mocks removes their calls but not their results, so the tests that make `fetched`
// or `opened` fail rely on the successful results being set again here.
beforeEach(() => {
  jest.clearAllMocks();
  told = [];
  presses = [];
  fetched.mockResolvedValue('file:///a.pdf');
  shared.mockResolvedValue();
  opened.mockResolvedValue(undefined);
  jest.spyOn(console, 'warn').mockImplementation(() => {});
  onDialog(({ title, text, choices, answer }) => {
    const buttons = choices.map((one) => one.text);
    told.push([title, text, ...buttons].join('|'));
    answer(buttons.indexOf(presses.shift() ?? 'OK'));
  });
});

// Characters that don't fit become "_", and the part after the last dot of the name is added once
// more: "Week 3.pdf" gives "Week_3.pdf" and then ".pdf". Without a name the ending comes from the
// last part of the address, before the "?", so neither the dot in "cdn.np" nor the one in
// "key=1.2" counts. If there is none, it is "pdf".
test.each([
  ['Week 3.pdf', 'a/b.pdf', 'Week_3.pdf.pdf'],
  ['notes', 'a/b.pdf', 'notes.notes'],
  ['a.b/c', null, 'a.b_c.b_c'],
  ['../../etc/passwd', null, '.._.._etc_passwd._etc_passwd'],
  ['पाठ.pdf', null, '___.pdf.pdf'],
  [null, 'https://cdn.np/a.b/work.PDF?key=1.2', 'homework_file.PDF'],
  ['', 'https://cdn.np/work', 'homework_file.pdf'],
  [undefined, null, 'homework_file.pdf'],
])('a copy of the file %j at %j is named %s', (fileName, fileUrl, name) => {
  expect(downloadName({ fileName, fileUrl }, 'homework_file')).toBe(name);
});

const file = { fileName: 'Week 3.pdf', fileUrl: 'files/a%20b.pdf' };
const address = `${API_URL}/files/a%20b.pdf`;
const get = async (one: Parameters<typeof downloadWorkFile>[0] = file, short = false) => {
  const waits: boolean[] = [];
  // `onWait` gets an object that can abort the download when it begins and nothing when it ends,
  // so a full run gives `[true, false]`.
  await downloadWorkFile(one, { fallbackName: 'homework_file', short, onWait: (running) => waits.push(!!running) });
  return waits;
};

test('a downloaded copy can be shared, and is offered again until the student chooses something else', async () => {
  presses = ['Save or share', 'Open in Browser'];
  expect(await get()).toEqual([true, false]);
  expect(fetched).toHaveBeenCalledWith(address, 'Week_3.pdf.pdf', expect.anything());
  const complete =
    'Download Complete|File "Week 3.pdf" has been downloaded successfully!\n\n' +
    'Choose "Save or share" to keep it on this device.|Save or share|Open in Browser|OK';
  expect(told).toEqual([complete, complete]);
  // One press of "Save or share" accounts for one of the two calls to `share`; the other happens
  // without a press. The browser gets the address at the school, not the local copy.
  expect([shared.mock.calls, opened.mock.calls]).toEqual([[['file:///a.pdf'], ['file:///a.pdf']], [[address]]]);
});

test('one download runs at a time', async () => {
  // The second call starts while the first is running. It gives up without reporting any wait,
  // hence the empty list.
  expect(await Promise.all([get(), get()])).toEqual([[true, false], []]);
  expect(fetched).toHaveBeenCalledTimes(1);
});

test('closing the window ends a stalled download without a message, and the next one can begin', async () => {
  // This download never ends by itself and fails only when its signal is aborted.
  fetched.mockImplementationOnce(
    (_address, _name, signal) => new Promise((_, fail) => signal?.addEventListener('abort', () => fail(new Error()))),
  );
  // The timeout lets the download begin and attach its listener before the abort. At the end
  // `running` is empty, so the second call aborts nothing.
  await downloadWorkFile(file, { fallbackName: '', onWait: (running) => setTimeout(() => running?.abort()) });
  // An abort must not count as a failed download, which would open the file in the browser.
  expect([told, opened.mock.calls]).toEqual([[], []]);
  expect(await get()).toEqual([true, false]);
  expect(told).toHaveLength(1);
});

test('a file that can not be downloaded opens in the browser, and if that fails too, the person is told', async () => {
  fetched.mockRejectedValue(new Error('No room'));
  await get(file, true);
  await get();
  expect(told).toEqual(['Info|Opening file in browser since download failed...|OK']);
  opened.mockRejectedValue(new Error());
  await get();
  await get({ fileName: 'a', fileUrl: null }, true);
  await openWorkFile(null, 'Cannot open this file');
  expect(told.slice(1)).toEqual([
    'Error|No room|OK',
    'Error|Failed to download file.|OK',
    'Error|Cannot open this file|OK',
  ]);
  // The browser is tried for the first three downloads only. The two calls without an address
  // report an error without trying it.
  expect(opened.mock.calls).toEqual(Array(3).fill([address]));
});

test('the form saves and deletes files by their paths at the school', () => {
  // The path stays encoded in `fileUrl` and `key`, and only `fileName` is decoded. "100%.pdf" is
  // not valid encoding, so its name is kept as it stands.
  expect([storedFile('x/daily%20a.pdf'), storedFile('x/100%.pdf')]).toEqual([
    { shown: 'daily%20a.pdf', fileName: 'daily a.pdf', fileUrl: 'x/daily%20a.pdf', key: 'x/daily%20a.pdf' },
    { shown: '100%.pdf', fileName: '100%.pdf', fileUrl: 'x/100%.pdf', key: 'x/100%.pdf' },
  ]);
  const kept = keptFile({ fileId: '1', fileName: 'a.pdf', fileUrl: 'https://cdn.np/x/a.pdf', filePath: 'x/a.pdf' });
  // The form takes `filePath` and drops the full address, so a kept file and a new one are
  // identified in the same way.
  expect(kept).toMatchObject({ fileUrl: 'x/a.pdf', key: 'x/a.pdf' });
});

test('a teacher attaches one file to a homework, and several to an assignment', async () => {
  const pick = jest.mocked(getDocumentAsync).mockResolvedValue({ canceled: true, assets: null });
  expect(await pickAndUploadWorkFile('daily')).toBeNull();
  const upload = jest.spyOn(FileService, 'uploadAll').mockResolvedValue(['https://cdn.np/1-a.pdf'] as never);
  pick.mockResolvedValue({ canceled: false, assets: [{ name: 'a.pdf' }] } as never);
  // A homework file is named after its stored address, "1-a.pdf", while an assignment file keeps
  // the name that was picked, "a.pdf".
  expect(await pickAndUploadWorkFile('daily')).toMatchObject([{ fileName: '1-a.pdf' }]);
  expect(await pickAndUploadWorkFile('assignment')).toMatchObject([{ fileName: 'a.pdf', shown: 'a.pdf' }]);
  upload.mockRejectedValue(new Error('Too large'));
  expect(await pickAndUploadWorkFile('vacation')).toBeNull();
  expect(pick.mock.calls.map(([options]) => options?.multiple)).toEqual([false, false, true, false]);
  // Four picks give three messages, because cancelling the picker says nothing.
  expect(told).toEqual([
    'Success|Homework files uploaded successfully!|OK',
    'Success|1 PDF file(s) uploaded successfully.|OK',
    'Upload failed|Too large|OK',
  ]);
});
