/*
 * Checks the date and role helpers first, then the whole screen in front of a small server in
 * memory. `openTasks` renders the screen, and the server's `line` decides whether a change is
 * stored and whether its answer comes back. The tests then compare what the server holds, what the
 * app asked for (`asked`) and what the person was told (`said`). `said` grows during a test, so
 * its positions depend on the order of the steps.
 */
import { fireEvent, screen, waitFor, within } from '@testing-library/react-native';
import { getDocumentAsync } from 'expo-document-picker';
import { answers, isDisabled, later, open, press, said, setNow, settled } from '@/common/classes/testing';
import { setZone } from '@/common/testing';
import { FileService } from '@/core/files';
import { CHANGED, NO_ANSWER } from '@/data/send';
import { nextSignIn } from '@/data/signIn';
import { TaskManagementMobileScreen } from './TaskManagementMobileScreen';
import { type Assignment, deadlineOf, formatNepaliDeadline, managesTasks, type Task } from './tasks';

// Jest moves this call above the imports, so the `getDocumentAsync` imported here is already the
// mock.
jest.mock('expo-document-picker', () => ({ getDocumentAsync: jest.fn() }));
const takeBack = jest.spyOn(FileService, 'takeBack').mockResolvedValue();
/**
 * There is no fake result yet. The test about files sets one before it uploads.
 */
const upload = jest.spyOn(FileService, 'upload');

beforeEach(() => {
  // This is 09:45 on the same day in Nepal, which is 5:45 ahead of UTC.
  setNow('2024-07-15T04:00:00Z');
  // Clears the recorded calls but keeps the fake results, so `takeBack` still resolves. The
  // numbers of the uploaded files are taken from the call count and have to start again at 1.
  jest.clearAllMocks();
  nextSignIn();
});

// 18:15 UTC on 19 July is midnight in Nepal, so it already belongs to 20 July. No value,
// unreadable text and a day outside the calendar all give the same words.
test.each([
  ['2024-07-20T00:00:00.000Z', '2081-04-05 BS'],
  ['2024-07-19T18:15:00.000Z', '2081-04-05 BS'],
  ['2024-07-20', '2081-04-05 BS'],
  [Date.UTC(2024, 6, 20), '2081-04-05 BS'],
  [null, 'No deadline'],
  ['soon', 'No deadline'],
  ['1800-01-01', 'No deadline'],
])('a deadline of %s is written as "%s" in every time zone', (value, text) => {
  // Midnight UTC on 20 July is still 17:00 on 19 July in Los Angeles. Code that used the phone's
  // own day would write 2081-04-04 there.
  for (const zone of ['America/Los_Angeles', 'Pacific/Auckland', 'Asia/Kathmandu']) {
    setZone(zone);
    expect(formatNepaliDeadline(value)).toBe(text);
  }
  // This is the first value of the table above, so a day that is sent to the server reads back as
  // the same day.
  expect(deadlineOf('2024-07-20')).toBe('2024-07-20T00:00:00.000Z');
});

test('principals and administrators can create tasks, and no other roles', () => {
  // Upper and lower case don't matter, but a space does: " Principal" gets no rights.
  const roles = ['Principal', 'superAdmin', 'ADMINISTRATOR', 'Admin', 'Management', 'Teacher', ' Principal'];
  expect(roles.filter(managesTasks)).toEqual(['Principal', 'superAdmin', 'ADMINISTRATOR', 'Admin']);
});

// ---- the screen in front of a server that keeps what arrives ----

/** The state of the connection. "breaks" loses the answer to a change that has arrived, and everything after it. */
type Line = 'good' | 'refused' | 'answer lost' | 'change lost' | 'breaks' | 'dead';
type Input = Record<string, string>;

/**
 * The assignment's ID is made from the task's, such as "for a". Fields in `more` replace the
 * defaults whole, so a given `assignments` list drops Sita.
 */
const task = (taskId: string, more: Partial<Task> = {}): Task => ({
  taskId,
  title: `Task ${taskId}`,
  description: null,
  priority: 'MEDIUM',
  dueDate: null,
  notes: [],
  files: [],
  assignments: [
    {
      assignmentId: `for ${taskId}`,
      assigneeName: 'Sita',
      assigneeRole: 'Teacher',
      status: 'PENDING',
      extendedDueDate: null,
      extensions: [],
    },
  ],
  ...more,
});

/**
 * Fields that the query selects for notes or files, but that these tests don't look at.
 */
const ROW = { authorName: '', authorRole: '', createdAt: null, uploadedByName: '' };

async function openTasks(role: string, tasks: Task[]) {
  // The handlers read this object at the time of each request, so a test can change the line or
  // the tasks between two presses.
  const server = { line: 'good' as Line, slow: undefined as Promise<unknown> | undefined, tasks };
  // React Native's `fetch` fails with this same error when there is no connection.
  const lost = () => new TypeError('Network request failed');
  // Finds a task by its own ID or by that of its first assignment, because a status change names
  // only the assignment.
  const find = (id = '') => server.tasks.find((one) => one.taskId === id || one.assignments?.[0]?.assignmentId === id);
  // The order decides what each line means. "refused", "change lost" and "dead" return before
  // `make`, so nothing is stored. "answer lost" and "breaks" store the change first and then fail.
  const change = (name: string, make: (input: Input) => void) => (variables: Record<string, unknown>) => {
    if (server.line === 'refused') return { [name]: { success: false, message: 'Not today.' } };
    if (server.line === 'change lost' || server.line === 'dead') return lost();
    make(variables.input as Input);
    if (server.line === 'good') return { [name]: { success: true, message: null } };
    // From here on reading fails too, so the app can't look up whether the change arrived until
    // the test repairs the line.
    if (server.line === 'breaks') server.line = 'dead';
    return lost();
  };
  // Builds a new list and a new task instead of changing the old ones, so answers given earlier
  // stay as they were. An unknown ID changes nothing.
  const alter = (id: string, more: (one: Task) => Partial<Task>) => {
    server.tasks = server.tasks.map((one) => (one === find(id) ? { ...one, ...more(one) } : one));
  };
  const setStatus = change('updateTaskStatus', ({ assignmentId = '', status = '' }) =>
    alter(assignmentId, ({ assignments }) => ({ assignments: assignments?.map((one) => ({ ...one, status })) ?? [] })),
  );
  const view = await open(<TaskManagementMobileScreen role={role} />, {
    GetTasks: ({ pagination, filters }) => {
      // Only "dead" stops reading. After "answer lost" or "change lost" the app can still look at
      // the server's list.
      if (server.line === 'dead') return lost();
      const { page, limit } = pagination as { page: number; limit: number };
      const { status } = filters as { status?: string };
      const found = server.tasks.filter((one) => !status || one.assignments?.some((each) => each.status === status));
      // Pages count from 1: page 1 with a limit of 50 gives the rows 0 to 49.
      return { getTasks: { tasks: found.slice((page - 1) * limit, page * limit) } };
    },
    // The second person has neither a name nor an ID, which tests the words "Unnamed" and the
    // fallback to `authId`.
    GetTaskAssignableUsers: ({ role: of }) =>
      server.line === 'dead'
        ? lost()
        : {
            getTaskAssignableUsers: [
              { authId: 'a1', fullName: `${of} Hari`, generatedId: 'KT-2', role: of },
              { authId: 'a2', fullName: null, generatedId: null, role: of },
            ],
          },
    CreateTask: change('createTask', (input) => {
      // `Input` knows only texts, but a new task carries a list of assignees, hence the cast.
      const { title, assignees } = input as unknown as { title: string; assignees: { name?: string; role: string }[] };
      const made = task(`new ${server.tasks.length}`, { title });
      // A person without a name is sent without one and is stored here as null.
      const assignments = assignees.map(({ name = null, role }) => ({
        ...(made.assignments?.[0] as Assignment),
        assigneeName: name,
        assigneeRole: role,
      }));
      server.tasks = [{ ...made, assignments }, ...server.tasks];
    }),
    AddTaskNote: change('addTaskNote', ({ taskId = '', note = '' }) =>
      alter(taskId, ({ notes }) => ({ notes: [...(notes ?? []), { ...ROW, noteId: `${notes?.length}`, note }] })),
    ),
    AddTaskFile: change('addTaskFile', ({ taskId = '', fileUrl = '', fileName = '' }) =>
      alter(taskId, ({ files }) => ({ files: [...(files ?? []), { ...ROW, fileId: fileUrl, fileUrl, fileName }] })),
    ),
    // The line is read after the wait, in `setStatus`, so it is the line at the end of the delay
    // that counts. Without a `slow` promise the change goes on at once.
    async UpdateTaskStatus(variables) {
      await server.slow;
      return setStatus(variables);
    },
    ReviewTaskDeadlineExtension: change('reviewTaskDeadlineExtension', () => {}),
  });
  return { ...view, server };
}

const type = (name: string, text: string) => fireEvent.changeText(screen.getByLabelText(name), text);
const typed = (name: string) => screen.getByLabelText(name).props.value;

test('a note is added once, or the app says that it failed and keeps the text', async () => {
  const { server, asked } = await openTasks('Teacher', [task('a'), task('b')]);
  await screen.findByText('Task a');
  // Reads the server again at each call, because `alter` replaces the list.
  const notes = () => server.tasks.find((one) => one.taskId === 'a')?.notes?.map((one) => one.note);
  // The line is set before the press, so it also holds for whatever the app reads after sending.
  const send = async (line: Line) => {
    server.line = line;
    await press('Send note to Task a');
    await settled();
  };
  expect(isDisabled('Send note to Task a')).toBe(true);
  // This text has to survive everything that is sent for the other task.
  await type('Add note to Task b', 'For b');
  await type('Add note to Task a', ' Half done ');

  await send('refused');
  expect(said).toEqual(['Task not updated: Not today.']);
  expect(typed('Add note to Task a')).toBe(' Half done ');

  // The note arrives, but the app can't know that. The next attempt finds it at the school and doesn't send it again.
  await send('breaks');
  expect(said.slice(1)).toEqual([`Not confirmed: ${NO_ANSWER}`]);
  expect(typed('Add note to Task a')).toBe(' Half done ');
  // Answers the question "Send again?" with no.
  answers.no = true;
  await send('good');
  expect(said.slice(2)).toEqual([expect.stringMatching(/^Send again\?: Half done/)]);
  // The refused attempt and the one that broke off are the two requests. The third press found the
  // note and sent nothing.
  expect(asked('AddTaskNote')).toHaveLength(2);
  expect(notes()).toEqual([' Half done ']);
  expect(typed('Add note to Task a')).toBe('');
  expect(typed('Add note to Task b')).toBe('For b');

  // When only the answer is lost, the app finds the note at the school. A later note with the same words is a new one.
  await type('Add note to Task a', ' Half done ');
  await send('answer lost');
  expect(notes()).toEqual([' Half done ', ' Half done ']);
  expect(typed('Add note to Task a')).toBe('');
  // Nothing was said this time: the three messages are the refusal, the missing confirmation and
  // the question.
  expect(said).toHaveLength(3);
});

test('a note that was typed for one task is never sent to another one', async () => {
  const { server, asked } = await openTasks('Teacher', [task('a'), task('b')]);
  await screen.findByText('Task b');
  await type('Add note to Task a', 'For a');
  // After the reload the tasks are in another order.
  server.tasks = [task('c'), task('b'), task('a')];
  await press('Refresh tasks');
  await screen.findByText('Task c');
  // Task c now stands first, where a was. Texts kept by position would show "For a" there.
  expect(['a', 'b', 'c'].map((id) => typed(`Add note to Task ${id}`))).toEqual(['For a', '', '']);
  await press('Send note to Task a');
  await settled();
  expect(asked('AddTaskNote')).toEqual([{ input: { taskId: 'a', note: 'For a' } }]);
});

test('a refused file is deleted from the file service, and one that may have arrived is not sent again', async () => {
  const file = { name: 'plan.pdf', size: 5, lastModified: 1, uri: 'file:plan', mimeType: 'application/pdf' };
  jest.mocked(getDocumentAsync).mockResolvedValue({ canceled: false, assets: [file] });
  upload.mockImplementation(async () => {
    // Jest records a call before it runs the fake, so the first upload already has the number 1.
    const number = upload.mock.calls.length;
    return { fileUrl: `https://cdn/${number}`, objectName: `tasks/${number}` };
  });
  // Three older files make the new one the fourth.
  const older = ['1', '2', '3'].map((fileId) => ({ ...ROW, fileId, fileName: `${fileId}.pdf`, fileUrl: fileId }));
  const { server, asked } = await openTasks('Teacher', [task('a', { files: older })]);
  await screen.findByText('Task a');
  const add = async (line: Line) => {
    server.line = line;
    await press('Upload file to Task a');
    await settled();
  };
  await add('refused');
  expect(said).toEqual(['Upload failed: Not today.']);
  // One call, whose single argument is a list with the name of the refused upload.
  expect(takeBack.mock.calls).toEqual([[['tasks/1']]]);

  await add('breaks');
  expect(said[1]).toBe(`Not confirmed: ${NO_ANSWER}`);
  answers.no = true;
  await add('good');
  expect(said[3]).toBe('Uploaded: File added to task.');
  expect(server.tasks[0]?.files).toHaveLength(4);
  // Two uploads and two requests for three presses, as the last press found the file at the
  // school. Only the refused file was taken back: deleting the second would have broken a task
  // that already links to it.
  expect([upload.mock.calls.length, asked('AddTaskFile').length, takeBack.mock.calls.length]).toEqual([2, 2, 1]);
  // The new file is the fourth one. The list is unfolded, so it is visible.
  await screen.findByText('plan.pdf');

  // Here the file service itself fails, and its own message reaches the person.
  upload.mockRejectedValueOnce(new Error('The file is too large'));
  await add('good');
  expect(said[4]).toBe('Upload failed: The file is too large');
});

test('a new task goes to the chosen person, and the form keeps its texts until that has worked', async () => {
  const { server, asked } = await openTasks('Principal', [task('a')]);
  await screen.findByText('Task a');
  const create = async (line: Line = 'good') => {
    server.line = line;
    await press('Create Task');
    await settled();
  };
  // A title of spaces alone counts as missing.
  await type('Task title', '  ');
  await create();
  await type('Task title', ' Water the plants ');
  await press('Staff', 'radio');
  await create();
  expect(said).toEqual(['Missing details: Enter a task title.', 'Missing details: Please select a Staff.']);

  await press('Select Staff');
  await screen.findByText('Staff Hari');
  await type('Search by name or ID', 'kt-2 ');
  // The space after "kt-2" is part of the search, so "KT-2" isn't found.
  await screen.findByText('No staffs found');
  await type('Search by name or ID', '');
  await fireEvent.press(await screen.findByText('Unnamed'));
  await type('Description', ' ');
  await create('refused');
  expect(said[2]).toBe('Task not created: Not today.');
  expect(typed('Task title')).toBe(' Water the plants ');
  // The change didn't arrive, but the list can still be read and doesn't have the task. So the app
  // can say "not created" instead of "not confirmed".
  await create('change lost');
  expect(said[3]).toBe('Task not created: No connection. Please check the internet and try again.');
  await create('answer lost');
  expect(said[4]).toBe('Success: Task created.');
  // Three attempts leave one new task: the first two stored nothing, and the third was stored
  // although its answer was lost.
  expect(server.tasks.map((one) => one.title)).toEqual(['Water the plants', 'Task a']);
  // The word "Unnamed" is only for the screen and must not be sent as a name. `toEqual` treats an
  // undefined field like an absent one, which also shows that the blank description was left out.
  const assignees = [{ authId: 'a2', role: 'Staff', name: undefined }];
  expect(asked('CreateTask')[0]).toEqual({ input: { title: 'Water the plants', priority: 'MEDIUM', assignees } });
  expect(typed('Task title')).toBe('');
  // The chosen person is forgotten after success, but the role stays at Staff.
  screen.getByRole('button', { name: 'Select Staff' });
});

test('a lost task for one person is not taken for an equal one for somebody else', async () => {
  const { server } = await openTasks('Principal', [task('a')]);
  await screen.findByText('Task a');
  const create = async (name: string, line: Line) => {
    await type('Task title', 'Water the plants');
    // The button's label changes once somebody is chosen, so the pattern accepts both forms.
    await press(/^(Select Teacher|Teacher: )/);
    await fireEvent.press(await screen.findByText(name));
    server.line = line;
    await press('Create Task');
    await settled();
  };
  await create('Teacher Hari', 'change lost');
  await create('Unnamed', 'good');
  await create('Teacher Hari', 'good');
  // Newest first. When Hari's task is tried again, the server has an equal title for the unnamed
  // person. Comparing titles alone would take that one for Hari's and not send it.
  expect(server.tasks.map((one) => one.assignments?.[0]?.assigneeName)).toEqual(['Teacher Hari', null, 'Sita']);
  expect(said.slice(1)).toEqual(['Success: Task created.', 'Success: Task created.']);
});

test('a search that finds nobody says when the list of people could not be reloaded', async () => {
  const { server } = await openTasks('Admin', [task('a')]);
  await press('Select Teacher');
  await screen.findByText('Teacher Hari');
  // The people are asked for again when the sheet opens, so closing it first makes the next
  // request meet the dead line.
  await press('Close');
  server.line = 'dead';
  await press('Select Teacher');
  await type('Search by name or ID', 'Gita');
  // The list loaded earlier is still searched, so this text and the message about the connection
  // appear together.
  screen.getByText('No teachers found');
  await screen.findByText('No connection. Please check the internet and try again.');
  server.line = 'good';
  await press('Try Again');
  await waitFor(() => expect(screen.queryByText(/^No connection/)).toBeNull());
});

test('a request for a later deadline disappears once it is decided, and a list that failed to load does not look empty', async () => {
  const [assignment] = task('b').assignments ?? [];
  const waiting = { extensionId: 'x', requestedDueDate: '2024-07-20', reason: 'Rain', status: 'PENDING' };
  // The request hangs on Sita's assignment. The server's handler for decisions stores nothing, so
  // each reload brings the request back as PENDING.
  const late = task('b', { assignments: [{ ...(assignment as Assignment), extensions: [waiting] }] });
  const { server, asked } = await openTasks('Admin', [task('a'), late]);
  await screen.findByText('2081-04-05 BS - Rain');
  expect(asked('GetTasks')).toEqual([{ filters: {}, pagination: { page: 1, limit: 50 } }]);
  server.line = 'refused';
  await press('Approve: Task b');
  // A refused decision leaves the request on the screen, where it can be approved again.
  await waitFor(() => expect(said).toEqual(['Task not updated: Not today.']));
  server.line = 'good';
  await press('Approve: Task b');
  // The request disappears, although the reloaded list still has it.
  await waitFor(() => expect(screen.queryByText('Deadline Requests')).toBeNull());
  // Position 0 is the refused attempt with the same input.
  expect(asked('ReviewTaskDeadlineExtension')[1]).toEqual({ input: { extensionId: 'x', approve: true } });

  server.line = 'dead';
  // The cards have chips with the same name. The filter stands above them, so its chip is the
  // first.
  await fireEvent.press(screen.getAllByRole('radio', { name: 'COMPLETED' })[0]);
  await screen.findByText('No connection. Please check the internet and try again.');
  // "No Tasks" would be a false statement here, as the app doesn't know what the server has.
  expect(screen.queryByText('No Tasks')).toBeNull();
  server.line = 'good';
  await press('Try Again');
  await screen.findByText('No Tasks');
  expect(asked('GetTasks').at(-1)?.filters).toEqual({ status: 'COMPLETED' });
});

test('the last chosen status counts, also when the first one is still being sent', async () => {
  const { server, asked } = await openTasks('Teacher', [task('a'), task('b')]);
  await screen.findByText('Task a');
  // Looks only inside Sita's row on Task a, since the filter and the other card have chips with
  // the same names.
  const chip = (name: string) => within(screen.getByLabelText('Status of Sita: Task a')).getByRole('radio', { name });
  const choose = async (first: string, last: string) => {
    const slow = later({});
    // Holds back the first change, so the second press happens while it is still being sent.
    server.slow = slow.promise;
    await fireEvent.press(chip(first));
    await fireEvent.press(chip(last));
    slow.come();
    await settled();
    // Returns what the card shows and what the server holds, which have to agree in the end.
    return [chip(last).props.accessibilityState.checked, server.tasks[0]?.assignments?.[0]?.status];
  };
  expect(await choose('IN PROGRESS', 'COMPLETED')).toEqual([true, 'COMPLETED']);
  expect(await choose('PENDING', 'COMPLETED')).toEqual([true, 'COMPLETED']);
  // Two rounds with two changes each make four requests, and none of them gave a message.
  expect([said, asked('UpdateTaskStatus').length]).toEqual([[], 4]);
  server.line = 'refused';
  // The refusal of the first change also drops the one that was waiting. So there is one message,
  // and the card goes back to the server's COMPLETED.
  expect(await choose('IN PROGRESS', 'PENDING')).toEqual([false, 'COMPLETED']);
  expect(said).toEqual(['Task not updated: Not today.']);

  // The status that a card shows is sent too, since the list may be old. Then the person hears of it, and sees the new one.
  server.line = 'good';
  await fireEvent.press(chip('COMPLETED'));
  await settled();
  // Four requests from the first rounds, one refused and this one.
  expect(asked('UpdateTaskStatus')).toHaveLength(6);
  // The task is PENDING at the server again, while the card still shows COMPLETED.
  server.tasks = [task('a')];
  await fireEvent.press(chip('COMPLETED'));
  await settled();
  // The count stays at 6: the app noticed the difference and told the person instead of
  // overwriting the newer status.
  expect([said.slice(1), asked('UpdateTaskStatus').length]).toEqual([[`Task not updated: ${CHANGED}`], 6]);
  expect(chip('PENDING').props.accessibilityState.checked).toBe(true);
});
