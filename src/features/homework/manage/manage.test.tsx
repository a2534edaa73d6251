/*
 * Drives the three screens on which teachers set work, against prepared server answers, and
 * compares what is sent and what the teacher is told with what is expected. `open` mounts a screen
 * on the answers of `school` and gives `asked`, which lists the variables sent under an
 * operation's name. `press`, `choose` and `type` act on the form. `hear` checks the messages and
 * then empties the shared list `said`, so a test has to hear its messages in the order in which
 * they come. Clock, time zone and the reply to dialogs are set again before each test.
 */
import { DateTimePickerAndroid } from '@react-native-community/datetimepicker';
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { getDocumentAsync } from 'expo-document-picker';
import { AppState } from 'react-native';
import { open, press, setNow, setZone } from '@/common/testing';
import { FileService } from '@/core/files';
import { NO_ANSWER } from '@/data/send';
import { agree, onDialog, said } from '@/ui/testing';
import { useToast } from '@/ui/toast';
import { AssignmentScreen, HomeworkScreen, VacationHomeworkScreen } from './screens';

// Jest moves these mocks above the imports, so the screens already load with them. Whatever is
// read from `useAuth()` is undefined here.
jest.mock('@/core/auth', () => ({ useAuth: () => ({}) }));
// Opens nothing. A test takes the options of the last call and calls `onValueChange` itself, as if
// a time had been picked.
jest.mock('@react-native-community/datetimepicker', () => ({ DateTimePickerAndroid: { open: jest.fn() } }));
jest.mock('expo-document-picker', () => ({ getDocumentAsync: jest.fn() }));

beforeEach(() => {
  // At this moment it is 2 in the morning of 2 June in Nepal, and still 1 June in UTC.
  setNow('2025-06-01T20:15:00Z');
  setZone('Asia/Kathmandu');
  onDialog(agree);
});

// ---- the school ----

const outcome = { success: true, message: null };
const subject = (subjectId: string) => ({ id: subjectId, subjectId, subjectName: `Subject ${subjectId}` });
const section = (name: string) => ({ id: `s${name}`, sectionId: `s${name}`, sectionName: name, sectionVisible: true });
const room = (classId: string, sectionIds: string[], subjectIds: string[]) => ({
  id: classId,
  classId,
  className: `Class ${classId}`,
  sectionIds,
  groupIds: [],
  subjectIds,
  createdAt: null,
  updatedAt: null,
});
/**
 * The answer for the screen that offers only the teacher's own classes. Maths hangs on the
 * sections and art on the class itself, so both places where a subject can stand occur.
 */
const taught = ['7', '8'].map((classId) => ({
  classId,
  className: `Class ${classId}`,
  sections: ['A', 'B'].map((one) => ({ ...section(one), subjects: [subject('maths')] })),
  subjects: [subject('art')],
}));

const texts = { title: 'Circles', description: 'Draw them', classId: '8', subjectId: 'maths', points: 10 };
/**
 * The address and the path differ on purpose: a correction of homework sends the path
 * `x/a%20b.pdf`, while the assignment below has files without a path and sends the whole address.
 */
const file = { fileId: '1', fileName: 'a b.pdf', fileUrl: 'https://cdn.np/x/a%20b.pdf', filePath: 'x/a%20b.pdf' };
/**
 * Serves twice: as part of each record that the server gives, and as the input expected back. A
 * correction that changes nothing must therefore return these values as they came.
 */
const stored = { ...texts, sectionIds: ['sA', 'sB'] };
const daily = { ...stored, homeworkId: 'one', dueDate: null, isActive: true, homeworkFiles: [file] };
/**
 * The days come in two forms. The end, 18:20 UTC on 10 June, is 00:05 on 11 June in Nepal, so
 * `2025-06-11` is what must be sent.
 */
const vacation = {
  ...stored,
  vacationId: 'one',
  vacationType: 'winter',
  startDate: '2025-06-10',
  endDate: '2025-06-10T18:20:00.000Z',
  vacationFiles: [file],
  submissions: [],
};
/**
 * 18:15 UTC on 9 June is midnight in Nepal, where 10 June begins. The deadline sent is one day
 * earlier, 9 June at 23:59:59, because the server reads it in UTC.
 */
const assignment = {
  ...stored,
  assignmentId: 'one',
  dueDate: '2025-06-09T18:15:00.000Z',
  assignmentFiles: [{ fileId: '1', fileName: 'a b.pdf', fileUrl: file.fileUrl }],
};
/** The answers of a school that has one work of each kind. The fields in `more` replace those of each work. */
const school = (more: object = {}) => ({
  // The two classes share only section B and maths. Work for class 8 with sections A and B that
  // moves to class 7 can therefore keep just `sB` and `maths`.
  GetClassrooms: () => ({
    classrooms: [room('7', ['sB', 'sC'], ['maths']), room('8', ['sA', 'sB'], ['maths', 'art'])],
  }),
  sections: () => ({ sections: ['A', 'B', 'C'].map(section) }),
  GetSubjects: () => ({ subjects: ['maths', 'art'].map(subject) }),
  GetTeacherClassroomSubject: () => ({ getTeacherClassSubjects: { ...outcome, data: taught } }),
  // The total comes as a number here, as a text for vacation homework and as null for assignments,
  // so the lists have to cope with all three.
  GetHomeworksByTeacher: () => ({ getHomeworksByTeacher: { homeworks: [{ ...daily, ...more }], total: 1 } }),
  GetVacationHomeworksByTeacher: () => ({
    getVacationHomeworksByTeacher: { homeworks: [{ ...vacation, ...more }], total: '1', totalPages: 1 },
  }),
  GetAssignmentsByTeacher: () => ({ getAssignments: { assignments: [{ ...assignment, ...more }], total: null } }),
  CreateHomework: () => ({ createHomework: outcome }),
  CreateVaccationHomework: () => ({ createVaccationHomework: outcome }),
  CreateAssignment: () => ({ createAssignment: outcome }),
  UpdateHomework: () => ({ updateHomework: outcome }),
  UpdateVacationHomework: () => ({ updateVaccationHomework: outcome }),
  UpdateAssignment: () => ({ updateAssignment: outcome }),
});

// ---- the person ----

const type = (field: string, text: string) => fireEvent.changeText(screen.getByLabelText(field), text);
async function choose(field: string, option: string) {
  await press(field);
  await press(option, 'radio');
}
/** Waits until the app has shown exactly these messages since the last call. */
async function hear(...texts: string[]) {
  // The comparison is exact: a message too many fails as well as a missing one. The list is
  // emptied in place, since other modules hold the same array.
  await waitFor(() => expect(said).toEqual(texts));
  said.length = 0;
}

// ---- corrections ----

const files = { homeworkFiles: [{ fileName: 'a b.pdf', fileUrl: 'x/a%20b.pdf' }] };
/**
 * For each kind, the screen, the words on its buttons and messages, and the fields that a
 * correction sends besides those in `stored`.
 */
const kinds = {
  daily: { Screen: HomeworkScreen, noun: 'Homework', save: 'Homework', sent: files },
  vacation: {
    Screen: VacationHomeworkScreen,
    noun: 'Homework',
    save: 'Vacation Homework',
    sent: { ...files, startDate: '2025-06-10', endDate: '2025-06-11', vacationType: 'winter' },
  },
  assignment: {
    Screen: AssignmentScreen,
    noun: 'Assignment',
    save: 'Assignment',
    sent: {
      instructions: 'Draw them',
      deadline: '2025-06-09',
      deadlineTime: '23:59:59',
      attachmentUrls: [{ fileName: 'a b.pdf', fileUrl: file.fileUrl }],
    },
  },
};
/**
 * `record` replaces fields of the stored work, `choices` maps a field's label to the option
 * picked, and `changed` holds what the input must have instead of the usual values.
 */
type Case = [kind: keyof typeof kinds, what: string, record: object, choices: Record<string, string>, changed: object];

/**
 * 10:45:30 UTC is 16:30:30 in Nepal.
 */
const late = { dueDate: '2025-06-10T10:45:30.000Z' };
/**
 * Milliseconds as a text: 18:20 UTC on 9 June, which is 00:05 on 10 June in Nepal. Both day and
 * time would be wrong if read in UTC.
 */
const early = { dueDate: '1749493200000' };
/**
 * Neither the class nor the section occurs in `school`. A correction must send them back unchanged
 * rather than drop what it can't name.
 */
const unknown = { classId: '9', sectionIds: ['sZ'] };
const another = { 'Section *': 'B', 'Subject *': 'Subject maths' };
test.each<Case>([
  ['daily', 'its time by the clock of the school', late, {}, { dueDate: '2025-06-10', dueTime: '16:30:30' }],
  ['daily', 'a time soon after midnight', early, {}, { dueDate: '2025-06-10', dueTime: '00:05:00' }],
  ['daily', 'sections that come as a text, and no day', { sectionIds: 'sA, sB' }, {}, {}],
  ['daily', 'a section of another class', { sectionIds: ['sA', 'sC'] }, {}, { sectionIds: ['sA', 'sC'] }],
  ['daily', 'a class that nobody knows', unknown, {}, unknown],
  ['daily', 'all but the section', {}, { 'Section *': 'B' }, { sectionIds: ['sB'] }],
  ['daily', 'what belongs to the new class', {}, { 'Class *': 'Class 7' }, { classId: '7', sectionIds: ['sB'] }],
  ['daily', 'that it has no points', { points: null }, {}, { points: null }],
  ['vacation', 'its sections, chosen again, and its days', {}, { 'Section *': 'A, B' }, {}],
  ['vacation', 'all but the type', {}, { 'Vacation Type *': 'Other' }, { vacationType: 'other' }],
  ['assignment', 'its sections and its day', {}, {}, {}],
  ['assignment', 'a day that was not picked but taken from the clock', late, {}, {}],
  ['assignment', 'a class and a subject of others', { ...unknown, subjectId: 'x' }, {}, { ...unknown, subjectId: 'x' }],
  ['assignment', 'all but section and subject', {}, another, { sectionIds: ['sB'] }],
])('a correction (%s) keeps %s', async (kind, _, record, choices, changed) => {
  // Puts the phone far from the school. Read by the phone's clock, 10:45:30 UTC would be 06:45:30,
  // so a use of local time shows up in the expected 16:30:30.
  setZone('America/New_York');
  const { Screen, noun, save, sent } = kinds[kind];
  const { asked } = await open(<Screen />, school(record));
  await press(`Edit ${noun.toLowerCase()} Circles`);
  // One after the other, in the order written: the section is picked before the subject.
  for (const [field, option] of Object.entries(choices)) await choose(field, option);
  await press(`Update ${save}`);
  await hear(`Success: ${noun} updated successfully!`);
  // Gathers the updates of all three kinds, so that a second request, or one sent as another kind,
  // also fails.
  const updates = [...asked('UpdateHomework'), ...asked('UpdateVacationHomework'), ...asked('UpdateAssignment')];
  // Later spreads win, so `changed` overrides the rest. `toEqual` ignores undefined fields, which
  // is why homework without a readable due date needs no entry for day and time.
  expect(updates).toEqual([{ input: { id: 'one', ...stored, ...sent, ...changed } }]);
});

// Class 8 has only A and B, so `sC` alone leaves no valid section and nothing is sent. In the case
// above with `sA` and `sC`, one section still fits and both are kept.
test('a section that the class no longer has must be chosen again', async () => {
  const { asked } = await open(<HomeworkScreen />, school({ sectionIds: ['sC'] }));
  await press('Edit homework Circles');
  await press('Update Homework');
  await hear('Error: Please fill in the sectionIds field');
  expect(asked('UpdateHomework')).toEqual([]);
});

// ---- new work ----

const fields = { 'Class *': 'Class 8', 'Section *': 'B', 'Subject *': 'Subject maths' };
/**
 * Zero points are a value, not a missing field: the "0" typed below must arrive as 0.
 */
const sentNew = { ...stored, sectionIds: ['sB'], points: 0, homeworkFiles: [] };
/**
 * Nobody picks these days, so they are the day of sending in Nepal. In UTC it would still be 1
 * June.
 */
const today = { startDate: '2025-06-02', endDate: '2025-06-02' };

test('new homework is due on a day and at a time in Nepal', async () => {
  const { asked } = await open(<HomeworkScreen />, school());
  await press('Add homework');
  await press('Add Homework');
  await hear('Error: Please fill in the classId field');
  for (const [field, option] of Object.entries(fields)) await choose(field, option);
  await type('Title *', 'Circles');
  await type('Description *', 'Draw them');
  await type('Points *', '0');
  await press('Due Time');
  const [picker] = jest.mocked(DateTimePickerAndroid.open).mock.lastCall ?? [];
  // Only the 16:30 in UTC counts. The date of the picked moment is dropped, and the time is sent
  // with today's date, 2 June.
  await act(async () => picker?.onValueChange?.({} as never, new Date('2025-01-01T16:30:00Z')));
  await press('Add Homework');
  await hear('Success: Homework added successfully!');
  const due = { dueDate: '2025-06-02', dueTime: 'Mon Jun 02 2025 16:30:00 GMT+0545' };
  expect(asked('CreateHomework')).toEqual([{ input: { ...sentNew, ...due } }]);
  // The button that saves is gone, so the form has closed.
  expect(screen.queryByText('Add Homework')).toBeNull();
});

// The stored start is 10 June, so an end on 9 June is refused before any request. The missing
// field reads "section ids" because this kind has `spell`; daily homework says "sectionIds".
test('the form for vacation homework names missing fields, and refuses an end before the start', async () => {
  const { asked } = await open(<VacationHomeworkScreen />, school({ endDate: '2025-06-09' }));
  await press('Edit homework Circles');
  await press('Update Vacation Homework');
  await hear('Error: End date cannot be before start date');
  await press('Cancel');
  await press('Add homework');
  await choose('Class *', 'Class 8');
  await press('Add Vacation Homework');
  await hear('Error: Please fill in the section ids field');
  for (const [field, option] of Object.entries({ ...fields, 'Vacation Type *': 'Other' })) await choose(field, option);
  await type('Title *', 'Circles');
  await type('Description *', 'Draw them');
  await type('Points *', 'ten');
  await press('Add Vacation Homework');
  await hear('Error: Points must be a number, such as 10 or 7.5');
  // Nepali digits with a comma as the decimal sign: they must be sent as the number 7.5.
  await type('Points *', '७,५');
  await press('Add Vacation Homework');
  await hear('Success: Vacation Homework added successfully!');
  expect(asked('CreateVaccationHomework')).toEqual([
    { input: { ...sentNew, ...today, points: 7.5, vacationType: 'other' } },
  ]);
});

test('what was typed for new homework is there again after the phone has ended the app, and not after "Cancel"', async () => {
  const app = await open(<HomeworkScreen />, school());
  await press('Add homework');
  for (const [field, option] of Object.entries(fields)) await choose(field, option);
  await type('Title *', 'Circles');
  // Must be set before the unmount, so that the form goes away while the app counts as in the
  // background. That is how this test plays the phone ending the app.
  AppState.currentState = 'background';
  await app.unmount();
  AppState.currentState = 'active';

  await open(<HomeworkScreen />, school());
  await press('Add homework');
  await screen.findByDisplayValue('Circles');
  for (const option of Object.values(fields)) await screen.findByText(option);
  await press('Cancel');
  await press('Add homework');
  // Lets pending work finish first. Otherwise a draft that is restored late would slip past the
  // check for an empty title.
  await act(async () => {});
  expect(screen.getByLabelText('Title *').props.value).toBe('');
});

// ---- files ----

test('a new file replaces those of a homework, and the form can not be saved while it is uploaded', async () => {
  // Replaced once `uploadAll` is called. Calling it earlier would do nothing, and the upload would
  // never end.
  let arrive = () => {};
  jest.mocked(getDocumentAsync).mockResolvedValue({ canceled: false, assets: [{ name: 'b.pdf' }] } as never);
  jest.spyOn(FileService, 'uploadAll').mockImplementation(
    () =>
      new Promise((done) => {
        arrive = () => done(['x/b%201.pdf'] as never);
      }),
  );
  const remove = jest.spyOn(FileService, 'remove').mockResolvedValue(true);
  const { asked } = await open(<HomeworkScreen />, school());
  await press('Edit homework Circles');
  // Not awaited yet: the upload ends only with `arrive()`, and the disabled button has to be seen
  // before that.
  const storing = press('Tap to change homework files');
  await screen.findByRole('button', { name: 'Update Homework', disabled: true });
  arrive();
  await storing;
  await hear('Success: Homework files uploaded successfully!');
  await screen.findByRole('button', { name: 'Update Homework', disabled: false });
  await press('Update Homework');
  await hear('Success: Homework updated successfully!');
  // The name comes from the stored path, decoded, and not from the picked `b.pdf`. The array must
  // also match in length, so `a b.pdf` is no longer sent.
  expect(asked('UpdateHomework')).toMatchObject([
    { input: { homeworkFiles: [{ fileName: 'b 1.pdf', fileUrl: 'x/b%201.pdf' }] } },
  ]);

  // The prepared list never changes, so the form starts with `a b.pdf` again.
  await press('Edit homework Circles');
  await press('Remove a b.pdf');
  await hear('Success: File deleted successfully!');
  // One call in the whole test: replacing the file above deleted nothing.
  expect(remove.mock.calls).toEqual([['x/a%20b.pdf']]);
  screen.getByText('Select File');
});

/** Lets the teacher pick a PDF for new homework, and gives the calls that delete files. */
async function attach() {
  // Needs an open homework screen and a mocked `uploadAll`. `mockReset` drops calls left by
  // earlier tests, because `spyOn` gives back a spy that already exists.
  jest.mocked(getDocumentAsync).mockResolvedValue({ canceled: false, assets: [{ name: 'c.pdf' }] } as never);
  const remove = jest.spyOn(FileService, 'remove').mockReset().mockResolvedValue(true);
  await press('Add homework');
  await press('Select File');
  return remove;
}

test('a file that is removed is deleted, and comes back if the school refuses, but not if it may be gone', async () => {
  jest.spyOn(FileService, 'uploadAll').mockResolvedValue(['x/c.pdf'] as never);
  await open(<HomeworkScreen />, school());
  const remove = await attach();
  await hear('Success: Homework files uploaded successfully!');
  // Holds for one call; after that, deleting succeeds again. The next press on "Remove c.pdf"
  // works only because the refused file is back on the form.
  remove.mockResolvedValueOnce(false);
  await press('Remove c.pdf');
  await hear('Error: Failed to delete file!');
  await press('Remove c.pdf');
  await hear('Success: File deleted successfully!');
  await press('Select File');
  await hear('Success: Homework files uploaded successfully!');
  // No answer at all, unlike the refusal above: the file may already be deleted, so it stays off
  // the form.
  remove.mockRejectedValueOnce(new TypeError('lost'));
  await press('Remove c.pdf');
  await screen.findByText('Select File');
  expect(remove.mock.calls).toEqual([['x/c.pdf'], ['x/c.pdf'], ['x/c.pdf']]);
});

test('a file of homework that may have arrived is taken off the form, and not deleted', async () => {
  jest.spyOn(FileService, 'uploadAll').mockResolvedValue(['x/c.pdf'] as never);
  await open(<HomeworkScreen />, { ...school(), CreateHomework: () => new Error('lost') });
  const remove = await attach();
  for (const [field, option] of Object.entries(fields)) await choose(field, option);
  for (const field of ['Title *', 'Description *', 'Points *']) await type(field, '1');
  await press('Add Homework');
  // One message for the upload and one for the failed sending. Waiting for both makes sure that
  // the file is removed after the request has failed, when the homework may already point to it.
  await waitFor(() => expect(said).toHaveLength(2));
  await press('Remove c.pdf');
  await screen.findByText('Select File');
  expect(remove).not.toHaveBeenCalled();
});

test('a file that is still being uploaded when "Cancel" drops its form is cut off, without a word', async () => {
  const upload = jest.spyOn(FileService, 'uploadAll').mockImplementation(
    (_files, _kind, signal) =>
      new Promise((_, fail) => {
        // The upload never ends by itself; it fails only when its signal is aborted.
        signal?.addEventListener('abort', () => fail(Object.assign(new Error(), { name: 'AbortError' })));
      }),
  );
  await open(<HomeworkScreen />, school());
  // Not awaited, since the upload would hold it up. The next line waits until the upload runs, so
  // that "Cancel" meets one in progress.
  attach();
  await waitFor(() => expect(upload).toHaveBeenCalled());
  await type('Title *', 'Circles');
  await press('Cancel');
  await press('Add homework');
  await screen.findByText('Select File');
  expect([said, useToast.getState().shown]).toEqual([[], null]);
});

test('new files are added to those of an assignment, and removed ones are not deleted', async () => {
  jest.mocked(getDocumentAsync).mockResolvedValue({ canceled: false, assets: [{ name: 'b.pdf' }] } as never);
  jest.spyOn(FileService, 'uploadAll').mockResolvedValue(['https://cdn.np/b.pdf'] as never);
  const remove = jest.spyOn(FileService, 'remove').mockResolvedValue(true);
  // The spy may still hold calls of earlier tests, which would break the check at the end.
  remove.mockClear();
  const { asked } = await open(<AssignmentScreen />, school());
  await press('Edit assignment Circles');
  await press('Tap to add more files');
  await hear('Success: 1 PDF file(s) uploaded successfully.');
  await press('Remove a b.pdf');
  await press('Update Assignment');
  await hear('Success: Assignment updated successfully!');
  expect(asked('UpdateAssignment')).toMatchObject([
    { input: { attachmentUrls: [{ fileName: 'b.pdf', fileUrl: 'https://cdn.np/b.pdf' }] } },
  ]);
  expect(remove).not.toHaveBeenCalled();
});

// ---- failures ----

test('lists that could not be loaded are not called empty', async () => {
  // Read anew at each request, so setting it to false mends both answers at once.
  let lost = true;
  const answers = school();
  const gone =
    <Answer,>(answer: () => Answer) =>
    () =>
      lost ? new Error('The school is closed') : answer();
  await open(<AssignmentScreen />, {
    GetAssignmentsByTeacher: gone(answers.GetAssignmentsByTeacher),
    GetTeacherClassroomSubject: gone(() => ({ getTeacherClassSubjects: { ...outcome, data: [] } })),
  });
  // One message for the list of assignments and one for the classes; each has its own button to
  // try again.
  await waitFor(() => expect(screen.getAllByText('The school is closed')).toHaveLength(2));
  for (const text of [/^No classes are assigned/, 'No assignments found']) expect(screen.queryByText(text)).toBeNull();
  lost = false;
  await press('Try Again: Class');
  // This answer succeeds with no classes, and only now may the form say so.
  await screen.findByText(/^No classes are assigned/);
  await press('Try Again');
  await screen.findByText('Circles');
});

test('after a refusal the form and the delete dialog stay open, and "Cancel" is disabled until the answer comes', async () => {
  let refused = true;
  let reply = () => {};
  // Looks at `refused` when the answer is made, so the same handlers first refuse and later
  // succeed.
  const answer = (success: object) => () => (refused ? { success: false, message: 'Locked' } : success);
  const { asked } = await open(<HomeworkScreen />, {
    ...school(),
    UpdateHomework: () =>
      new Promise((done) => {
        reply = () => done({ updateHomework: answer(outcome)() });
      }),
    DeleteHomework: () => ({ removeHomework: answer(outcome)() }),
  });
  await press('Edit homework Circles');
  await type('Title *', 'Squares');
  const saving = press('Update Homework');
  // Only once the request has arrived does `reply` hold the function that answers it.
  await waitFor(() => expect(asked('UpdateHomework')).toHaveLength(1));
  await screen.findByRole('button', { name: 'Cancel', disabled: true });
  reply();
  await saving;
  await hear('Error: Locked');
  screen.getByDisplayValue('Squares');
  await press('Cancel');

  await press('Delete homework Circles');
  await press('Delete');
  await hear('Error: Locked');
  refused = false;
  // Pressed without opening the dialog again, which proves that it stayed open after the refusal.
  await press('Delete');
  await hear('Success: Homework deleted successfully!');
  await waitFor(() => expect(screen.queryByText('Delete Homework')).toBeNull());
  expect(asked('DeleteHomework')).toEqual([{ id: 'one' }, { id: 'one' }]);
});

test('a homework whose deletion got no answer leaves the list when the school has deleted it', async () => {
  let there = true;
  const answers = school();
  await open(<HomeworkScreen />, {
    ...answers,
    GetHomeworksByTeacher: () =>
      there ? answers.GetHomeworksByTeacher() : { getHomeworksByTeacher: { homeworks: [], total: 0 } },
    // The school deletes the homework but its answer is lost: later requests for the list come
    // back empty, while the app sees only a network error.
    DeleteHomework() {
      there = false;
      return new TypeError('Failed to fetch');
    },
  });
  await press('Delete homework Circles');
  await press('Delete');
  await hear(`Not confirmed: ${NO_ANSWER}`);
  await screen.findByText('No homework found');
  expect(screen.queryByText('Delete Homework')).toBeNull();
});
