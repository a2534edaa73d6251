/*
 * Runs the marks settings screen against made-up server answers and checks the requests it sends
 * and the messages it gives. Each test sets the route parameter first, opens the screen with the
 * shared lookups plus answers of its own, and then works through radios, switches and text fields.
 * `asked` returns the inputs sent for one operation, so the tests can prove both what was sent and
 * that nothing was. The answers are functions that read local variables, so a test can change the
 * server's state between two presses.
 */
import { fireEvent, screen, waitFor } from '@testing-library/react-native';
import { open, press } from '@/common/testing';
import { agree, onDialog, said, titles } from '@/ui/testing';
import { MarksSettingsScreen } from './MarksSettingsScreen';

/**
 * Jest moves `jest.mock` calls above the imports and lets their factories use outer variables only
 * if the names begin with `mock`. The object is read when the hook runs, so a test can set `tab`
 * before it opens the screen.
 */
const mockParams = { tab: '' };
jest.mock('expo-router', () => ({ useLocalSearchParams: () => mockParams }));
jest.mock('@/core/auth', () => ({ useAuth: () => ({}) }));
// The year must have an id here, because the list of examinations isn't requested without one.
jest.mock('@/core/years', () => ({ useCurrentAcademicYear: () => ({ academicYearId: 'year-2082' }) }));

beforeEach(() => onDialog(agree));

/**
 * The fields that the answers have in common. Spread it first, so that an answer can add its own
 * data.
 */
const outcome = { message: null, success: true };
/**
 * Answers by operation name, used by every test here. Examinations have the same text as id and
 * name, so a test can choose `first` by its label and find `first` in the request.
 */
const lookups = {
  FindAllExams: () => ({
    findAllExams: {
      ...outcome,
      exams: ['first', 'second'].map((examId) => ({
        examId,
        examName: examId,
        examType: null,
        submissionDeadline: null,
        examStartDate: null,
        examEndDate: null,
        academicYear: null,
      })),
      total: 2,
    },
  }),
  GetClassList: () => ({ classrooms: [{ classId: 'c8', className: 'Class 8', sectionIds: [], subjectIds: [] }] }),
  GetSubjectList: () => ({ findSubjectsByClassId: [{ subjectId: 'nepali', subjectName: 'Nepali' }] }),
};
const choose = (name: string) => press(name, 'radio');

test('a save changes only the settings that were changed here, and none can be saved before they have loaded', async () => {
  mockParams.tab = 'settings';
  // Settings by examination id. Only `second` has an entry at the start, so loading `first` ends
  // in an error.
  const stored: Record<string, object> = {
    second: {
      examId: 'second',
      evaluationType: 'grade',
      gradingTemplate: 'letters',
      visibleToStudents: true,
      visibleToTeachers: false,
      visibleToParents: true,
    },
  };
  let refused = false;
  const { asked } = await open(<MarksSettingsScreen />, {
    ...lookups,
    // `refused` is checked before `stored`, so while it is true even `second` would have no
    // settings. Otherwise a stored entry is returned, and an examination without one gets an
    // error.
    GetExamSettings: ({ examId }) =>
      refused
        ? { getExamSettings: { success: false, message: 'There are no settings.', settings: null } }
        : stored[String(examId)]
          ? { getExamSettings: { ...outcome, settings: stored[String(examId)] } }
          : new Error('The school is closed'),
    // The thrown `TypeError` stands for a request with no answer, which the screen must report as
    // not confirmed instead of failed.
    SaveOrUpdateExamSettings: () => (refused ? new TypeError('Lost') : { saveOrUpdateExamSettings: outcome }),
  });
  await screen.findByRole('radio', { name: 'first' });
  // No examination is chosen yet, so this press may only give the title "Select exam". The check
  // for exactly one request further down proves that it sent nothing.
  await press('Save Settings');
  await choose('first');
  await screen.findByText('The school is closed');
  // After a failed load the form has no save button. Otherwise its starting values could replace
  // settings that nobody has seen.
  expect(screen.queryByRole('button', { name: 'Save Settings' })).toBeNull();

  await choose('second');
  await press('Visible to Parents', 'switch');
  // A colleague has changed another setting meanwhile.
  stored.second = { ...stored.second, visibleToTeachers: true };
  await press('Save Settings');
  await waitFor(() => expect(titles()).toEqual(['Select exam', 'Settings saved']));
  // The form was loaded with `visibleToTeachers: false`, but the request must carry the
  // colleague's `true`. Only `visibleToParents`, switched here from true to false, may differ from
  // what is stored.
  expect(asked('SaveOrUpdateExamSettings')).toEqual([{ input: { ...stored.second, visibleToParents: false } }]);

  // A new examination has no settings yet.
  refused = true;
  await choose('first');
  await screen.findByRole('switch', { name: 'Visible to Teachers', checked: true });
  await press('Save Settings');
  await waitFor(() => expect(asked('SaveOrUpdateExamSettings')).toHaveLength(2));
  expect(asked('SaveOrUpdateExamSettings')[1]).toMatchObject({ input: { examId: 'first', visibleToTeachers: true } });
  await waitFor(() => expect(titles().at(-1)).toBe('Not confirmed'));

  // A colleague has saved settings for this new examination meanwhile. The form shows them, and doesn't replace them.
  refused = false;
  // The fake save stores nothing, so this copy still has `visibleToParents: true`. A new form
  // starts with that switch off, so finding it on shows that the colleague's settings were loaded.
  stored.first = { ...stored.second, examId: 'first' };
  await press('Save Settings');
  await screen.findByRole('switch', { name: 'Visible to Parents', checked: true });
  expect(said.at(-1)).toMatch(/^Save failed: This has changed/);
  // Still two requests: the last press found the newer settings and sent nothing.
  expect(asked('SaveOrUpdateExamSettings')).toHaveLength(2);
});

test('the first settings can be entered at a school that answers with null when there are none', async () => {
  mockParams.tab = 'settings';
  const { asked } = await open(<MarksSettingsScreen />, {
    ...lookups,
    GetExamSettings: () => ({ getExamSettings: null }),
    SaveOrUpdateExamSettings: () => ({ saveOrUpdateExamSettings: outcome }),
  });
  await choose('first');
  await press('Enter First Settings');
  await press('Visible to Parents', 'switch');
  await press('Save Settings');
  await waitFor(() => expect(asked('SaveOrUpdateExamSettings')).toHaveLength(1));
  // Only one switch was pressed, so `marks` is the evaluation type that a new form starts with.
  expect(asked('SaveOrUpdateExamSettings')).toMatchObject([
    { input: { evaluationType: 'marks', visibleToParents: true } },
  ]);
});

test('full marks may have Nepali digits, an empty credit hour is left out, and a text that is no number is refused', async () => {
  mockParams.tab = '';
  const { asked } = await open(<MarksSettingsScreen />, { ...lookups, AssignMarks: () => ({ assignMarks: outcome }) });
  // The order matters: subjects are requested for a class, so "Nepali" can't be chosen before
  // "Class 8".
  for (const name of ['first', 'Class 8', 'Nepali']) await choose(name);
  await press('Save Subject Marks');
  await waitFor(() => expect(said).toHaveLength(1));
  // An empty full mark counts as 0. The second text must lose its spaces and become 37.5, with the
  // comma as decimal sign. A credit hour of 0 is a real value and must be sent.
  const typed = { 'Theory Full Mark': '', 'Practical Full Mark': ' ३७,५ ', 'Theory Credit Hour': '0' };
  for (const [name, text] of Object.entries({ ...typed, 'Practical Credit Hour': '1 h' }))
    await fireEvent.changeText(screen.getByLabelText(name), text);
  await press('Save Subject Marks');
  expect(said.at(-1)).toBe('Not a number: Practical Credit Hour: 1 h');
  await fireEvent.changeText(screen.getByLabelText('Practical Credit Hour'), '1,5');
  await press('Save Subject Marks');
  await waitFor(() => expect(titles()).toEqual(['Marks saved', 'Not a number', 'Marks saved']));
  const sent = (marks: object) => ({
    input: { examId: 'first', classId: 'c8', marks: [{ subjectId: 'nepali', ...marks }] },
  });
  // Three presses give two requests, since "1 h" stops the second one. `toEqual` treats an
  // undefined field like a missing one, so the first entry proves that empty credit hours carry no
  // value.
  expect(asked('AssignMarks')).toEqual([
    sent({ theoryFullMark: 75, practicalFullMark: 25 }),
    sent({ theoryFullMark: 0, practicalFullMark: 37.5, theoryCreditHour: 0, practicalCreditHour: 1.5 }),
  ]);
});
