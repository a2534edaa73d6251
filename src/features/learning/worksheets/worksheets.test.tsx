/*
 * Drives the principal's screen as a user would, with made-up server answers, and then compares
 * the requests that were sent and the messages that were shown. The tests share the answers in
 * `school` and add or replace single ones. They cover choices left over from another class, the
 * exact input of the list query, and sections that failed to load.
 */
import { fireEvent, screen, waitFor } from '@testing-library/react-native';
import { open, press, said, setNow } from '@/common/classes/testing';
import { PrincipalWorksheetScreen } from './PrincipalWorksheetScreen';

jest.mock('expo-router', () => ({ router: { push: jest.fn() } }));

beforeEach(() => setNow('2025-06-02T04:00:00Z'));

const worksheet = (at: number) => ({
  worksheetId: `w${at}`,
  title: `Sheet ${at}`,
  description: null,
  schoolId: null,
  createdBy: null,
  isPublic: false,
  subject: null,
  className: null,
  academicYear: null,
  createdAt: null,
  updatedAt: null,
  files: [],
  assignments: [],
});
const room = (classId: string, subjectIds: string[]) => ({
  classId,
  className: `Class ${classId}`,
  sectionIds: [],
  subjectIds,
});
/**
 * Maths gets the id `s0` and Music `s1`.
 */
const subjects = ['Maths', 'Music'].map((subjectName, at) => ({ id: `s${at}`, subjectId: `s${at}`, subjectName }));
const school = {
  // Class 8 names no subjects and so offers both, while class 9 offers only Maths. The first test
  // relies on this difference.
  GetClassList: () => ({ classrooms: [room('8', []), room('9', ['s0'])] }),
  GetSubjects: () => ({ subjects }),
  GetSectionList: () => ({ sectionsByClassId: ['A', 'B'].map((name) => ({ sectionId: name, sectionName: name })) }),
  ListWorksheets: () => ({
    listWorksheets: { items: [worksheet(1)], total: 1, page: 1, limit: 50, hasMore: false },
  }),
};
const choose = (name: string) => press(name, 'radio');
const tick = (name: string) => press(name, 'checkbox');

test('a worksheet is assigned only to the class that was chosen last, with sections and subjects of that class', async () => {
  // The mocked answer reads this variable at each request, so assigning to it changes the next
  // reply.
  let answer: object = { success: false, message: null };
  const view = await open(<PrincipalWorksheetScreen />, {
    ...school,
    AssignWorksheetToClasses: () => ({ assignWorksheetToClasses: answer }),
  });
  await press(/^Assign to class/);
  // The filter above the list is also a button called "Class". The sheet is rendered after it, so
  // the last match is the sheet's. It is looked up again for each press.
  const classField = () => screen.getAllByRole('button', { name: 'Class' }).at(-1);
  await fireEvent.press(classField() as never);
  await choose('Class 8');
  for (const name of ['Music', 'Maths', 'A']) await tick(name);
  await fireEvent.press(classField() as never);
  await choose('Class 9');
  expect(screen.queryByRole('checkbox', { name: 'Music' })).toBeNull();
  await press('Assign worksheet');
  // The section ticked for class 8 doesn't count for class 9, so pressing the button only brings
  // up the "Select target" message.
  expect(view.asked('AssignWorksheetToClasses')).toEqual([]);

  // B is pressed three times, so it goes on, off and on again and ends up behind A: ['A', 'B'].
  // Maths isn't pressed again, yet `s0` is expected in the input.
  for (const name of ['B', 'A', 'B', 'B']) await tick(name);
  await press('Assign worksheet');
  // Waits for the refusal to be reported before the answer changes, or the first request might
  // already get the success.
  await waitFor(() => expect(said).toHaveLength(2));
  answer = { success: true, message: null };
  await press('Assign worksheet');
  await waitFor(() => expect(screen.queryByText('Assign worksheet')).toBeNull());
  const input = { worksheetId: 'w1', classId: '9', sectionIds: ['A', 'B'], subjectIds: ['s0'] };
  // The same input twice: a refused attempt leaves the sheet open with its ticks, so it can simply
  // be sent again.
  expect(view.asked('AssignWorksheetToClasses')).toEqual([{ input }, { input }]);
  expect(said).toEqual([
    'Select target: Please select a class, at least one section, and at least one subject.',
    'Could not assign: Please try again.',
    'Assigned: Worksheet assigned successfully.',
  ]);
});

test('the search is sent without outer blanks, the subject by its name, and `assignedOnly` only for assigned worksheets', async () => {
  const view = await open(<PrincipalWorksheetScreen />, school);
  await screen.findByText('1 worksheet');
  // Three changes but only two requests, as "al " is trimmed to the "al" that was asked before.
  for (const text of ['a', 'al', 'al ']) await fireEvent.changeText(screen.getByLabelText('Search worksheets'), text);
  await press('Subject');
  await choose('Music');
  await press('Library', 'tab');
  const page = { page: 1, limit: 50 };
  // Compared as JSON, so keys that are undefined disappear and the order of the keys matters.
  await waitFor(() =>
    expect(JSON.stringify(view.asked('ListWorksheets').map((sent) => sent.input))).toBe(
      JSON.stringify([
        { ...page, assignedOnly: true },
        { ...page, search: 'a', assignedOnly: true },
        { ...page, search: 'al', assignedOnly: true },
        { ...page, search: 'al', subject: 'Music', assignedOnly: true },
        { ...page, search: 'al', subject: 'Music' },
      ]),
    ),
  );
});

// One request fails outright, the other is answered with null instead of a list. Neither proves
// that the class has no sections.
test.each([
  ['lost on the way', new TypeError('Network request failed')],
  ['answered with nothing', { sectionsByClassId: null }],
])('sections that were %s are not called missing', async (_, answer) => {
  // The replaced answer must come after the spread, or the one in `school` would win.
  await open(<PrincipalWorksheetScreen />, { ...school, GetSectionList: () => answer });
  await press(/^Assign to class/);
  await fireEvent.press(screen.getAllByRole('button', { name: 'Class' }).at(-1) as never);
  await choose('Class 8');
  // Waiting for the retry button comes first. Before the answer arrives, the check below could
  // pass merely because nothing has been shown yet.
  await screen.findByRole('button', { name: 'Try Again: Sections in Class 8' });
  expect(screen.queryByText('No sections found.')).toBeNull();
});
