/*
 * Tests handing in an assignment against a fake school that can accept, refuse, lose the answer or
 * lose the connection. `reply` and `online` steer the fake, `arrived` records what reached it, and
 * the same fake answers the list query from `arrived`, so the hook can look up what became of a
 * lost submission. `open` renders the hook as the list and the page would use it together and
 * returns a function that presses submit. The tests then compare the messages in `said`, the
 * arrivals and the calls that delete files.
 */
import type { ApolloLink } from '@apollo/client';
import { ApolloProvider } from '@apollo/client/react';
import AsyncStorage from '@react-native-async-storage/async-storage';
import { act, renderHook } from '@testing-library/react-native';
import { getDocumentAsync } from 'expo-document-picker';
import { GET_ASSIGNMENTS_FOR_STUDENT } from '@/api/shared';
import { clientOf } from '@/common/testing';
import { FileService } from '@/core/files';
import { useAsk } from '@/data/ask';
import { NO_ANSWER } from '@/data/send';
import { nextSignIn } from '@/data/signIn';
import { agree, onDialog, said } from '@/ui/testing';
import { useSubmitWork } from './useSubmitWork';

jest.mock('expo-document-picker', () => ({ getDocumentAsync: jest.fn() }));
const pick = jest.mocked(getDocumentAsync);
const upload = jest.spyOn(FileService, 'uploadAll');
const takeBack = jest.spyOn(FileService, 'takeBack').mockResolvedValue();

/** What becomes of a submission. With 'lost' it arrives, but the answer gets lost. With 'breaks' the connection is also gone after that. */
type Reply = 'yes' | 'no' | 'neither' | 'errors' | 'lost' | 'breaks' | 'lost on the way';
/**
 * React Native's `fetch` fails with this type and message when there is no connection.
 */
const lost = new TypeError('Network request failed');

/** The files of each submission that has reached the school. */
let arrived: string[][];
let reply: Reply;
let online: boolean;
function answer({ operationName, variables }: ApolloLink.Operation): ApolloLink.Result {
  if (operationName === 'GetAssignmentsForStudent') {
    if (!online) throw lost;
    const files = (paths: string[]) =>
      paths.map((path, at) => ({
        fileId: String(at),
        submissionId: '',
        fileUrl: `https://cdn.np/${encodeURI(path)}?key=1`,
      }));
    const submissions = arrived.map((paths, at) => ({
      submissionId: String(at),
      assignmentId: 'map',
      studentId: 'ram',
      submissionDate: null,
      marks: null,
      remarks: null,
      status: 'submitted',
      files: files(paths),
    }));
    const texts = { title: '', description: '', instructions: '', dueDate: null, isActive: true };
    return {
      data: { getAssignmentsForStudent: [{ assignmentId: 'map', ...texts, assignmentFiles: [], submissions }] },
    };
  }
  // The order of these checks matters. Work that is lost on the way fails before it is recorded,
  // while 'lost' and 'breaks' fail after it, so only those two leave files at the school without
  // an answer.
  if (reply === 'lost on the way') throw lost;
  if (reply !== 'no') arrived.push(variables.input.filePath);
  if (reply === 'breaks') online = false;
  if (reply === 'lost' || reply === 'breaks') throw lost;
  if (reply === 'errors') return { data: null, errors: [{ message: 'Internal server error' }] };
  // 'neither' gives null, 'yes' gives true and 'no' gives false. Null must not be taken for a
  // refusal, since the work has arrived.
  const success = reply === 'neither' ? null : reply === 'yes';
  return { data: { submitAssignment: { success, message: reply === 'no' ? 'Too late' : null } } };
}

const client = clientOf(answer);

beforeEach(async () => {
  jest.clearAllMocks();
  nextSignIn();
  // All tests share one client, so a list cached by an earlier test would otherwise show that
  // test's submissions.
  await client.clearStore();
  await AsyncStorage.clear();
  arrived = [];
  reply = 'yes';
  online = true;
  onDialog(agree);
  pick.mockResolvedValue({ canceled: false, assets: [{ name: 'a.pdf' }, { name: 'b.pdf' }] } as never);
  // The number goes on counting through a test: the first upload gives 1 and 2, the next gives 3
  // and 4. A path therefore shows whether files were uploaded again or reused.
  let stored = 0;
  upload.mockImplementation(async (files) => files.map(({ name }) => `assignments/map/${++stored} ${name}`) as never);
});

/**
 * Without a due date the work never closes, whatever the day on which the tests run.
 */
const assignment = { assignmentId: 'map', dueDate: null };
const DONE = 'Success: Assignment submitted successfully!';
const SENT = ['assignments/map/1 a.pdf', 'assignments/map/2 b.pdf'];
const NO_CONNECTION = 'Error: No connection. Please check the internet and try again.';
const NOBODY_KNOWS = `Not confirmed: ${NO_ANSWER}`;

const useList = () => void useAsk({ query: GET_ASSIGNMENTS_FOR_STUDENT });
async function open(useOther = useList) {
  const { result } = await renderHook(
    () => {
      useOther();
      return [useSubmitWork('assignment', 'list'), useSubmitWork('assignment', 'page')] as const;
    },
    { wrapper: ({ children }) => <ApolloProvider client={client}>{children}</ApolloProvider> },
  );
  // Lets the list query get its answer before the first press.
  await act(async () => {});
  return async (presses = 1) => {
    let outcomes: boolean[] = [];
    await act(async () => {
      const [list, page] = result.current;
      // Both calls start before either is awaited. The first sets the shared running id
      // synchronously, so the second finds it and gives false.
      outcomes = await Promise.all([list, page].slice(0, presses).map((one) => one.submit(assignment)));
    });
    // The running id must be cleared after failures as well, or no assignment could be handed in
    // again.
    expect(result.current[0].running).toBeUndefined();
    return outcomes[0];
  };
}

// The last two columns count the submissions that arrive and the calls that delete uploaded files.
// Only a plain refusal deletes them; files lost on the way are kept for the next try.
test.each<[string, Reply, outcome: string, arrivals: number, deleted: number]>([
  ['taken', 'yes', DONE, 1, 0],
  ['refused', 'no', 'Error: Too late', 0, 1],
  ['taken, but the answer gets lost', 'lost', DONE, 1, 0],
  ['taken, but the school breaks down after that', 'errors', DONE, 1, 0],
  ['taken, but the answer says neither yes nor no', 'neither', DONE, 1, 0],
  ['lost on the way', 'lost on the way', NO_CONNECTION, 0, 0],
])('work that is %s', async (_, now, outcome, arrivals, deleted) => {
  const submit = await open();
  reply = now;
  expect(await submit()).toBe(outcome === DONE);
  expect(said).toEqual([outcome]);
  expect(arrived).toEqual(arrivals ? [SENT] : []);
  expect(takeBack.mock.calls).toEqual(deleted ? [[SENT]] : []);
});

test('two quick presses, on the list and on the page, hand in the files once', async () => {
  const submit = await open();
  await submit(2);
  expect([arrived, said, pick.mock.calls.length]).toEqual([[SENT], [DONE], 1]);
});

test('after a lost answer the same files are sent again only if they have not arrived', async () => {
  const submit = await open();
  reply = 'breaks';
  expect(await submit()).toBe(false);
  // Without a connection nobody can tell whether the files have arrived, so they must not be sent again.
  expect(await submit()).toBe(false);
  // The second press neither sends nor uploads anything: the list can't be read, so the question
  // stays open.
  expect([said, arrived]).toEqual([[NOBODY_KNOWS, expect.stringMatching(/^Not confirmed: No connection/)], [SENT]]);
  online = true;
  // Presses the first button of each dialog. `said` starts afresh here, so the messages from
  // before are not in the next expectation.
  onDialog(({ answer }) => answer(0));
  expect(await submit()).toBe(true);
  // `reply` is still 'breaks', so a second sending would have added to `arrived`. The files were
  // found in the list instead.
  expect([said, arrived]).toEqual([[expect.stringMatching(/^Send again\?: a.pdf\nb.pdf\n/), DONE], [SENT]]);

  reply = 'lost on the way';
  await submit();
  reply = 'yes';
  const again = ['assignments/map/3 a.pdf', 'assignments/map/4 b.pdf'];
  // Paths 3 and 4 were uploaded for the try that got lost and are sent again as they are, which
  // makes two uploads in the whole test.
  expect([await submit(), arrived.at(-1), upload.mock.calls.length]).toEqual([true, again, 2]);

  reply = 'lost on the way';
  await submit();
  reply = 'no';
  expect([await submit(), said.at(-1)]).toEqual([false, 'Error: Too late']);
  // An earlier sending of these files went unanswered, so the refusal of the repeat does not
  // delete them, unlike the refusal in the table above.
  expect(takeBack).not.toHaveBeenCalled();
});

test('work that has arrived is found although its list is not open', async () => {
  // No query for the list is active here, so the hook has to ask the server itself.
  const submit = await open(() => {});
  reply = 'lost';
  expect([await submit(), said, arrived]).toEqual([true, [DONE], [SENT]]);
});

test('other files are sent whether or not the first ones have arrived', async () => {
  const submit = await open();
  reply = 'breaks';
  await submit();
  [reply, online] = ['yes', true];
  pick.mockResolvedValueOnce({ canceled: false, assets: [{ name: 'corrected.pdf' }] } as never);
  expect([await submit(), arrived]).toEqual([true, [SENT, ['assignments/map/3 corrected.pdf']]]);
});

test('nothing is handed in when no file is picked or uploaded, or after the due day', async () => {
  const submit = await open();
  pick.mockResolvedValueOnce({ canceled: true, assets: null });
  await submit();
  expect(said).toEqual([]);
  upload.mockRejectedValueOnce(new Error('Too large'));
  await submit();
  // An upload that ends with an `AbortError` gives no message, while the one before it shows the
  // general text instead of "Too large".
  upload.mockRejectedValueOnce(Object.assign(new Error(), { name: 'AbortError' }));
  await submit();
  jest.replaceProperty(assignment, 'dueDate', '2025-06-01' as never);
  await submit();
  // Puts the due date back before the last expectations, so it is restored even if they fail. It
  // also removes the spies on `FileService`, which are set only once, so a test added below would
  // call the real functions.
  jest.restoreAllMocks();
  expect(said).toEqual([
    'Error: Failed to upload files. Please try again.',
    'Submission Closed: The due date for this assignment has passed.',
  ]);
  expect(arrived).toEqual([]);
});
