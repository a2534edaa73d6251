/*
 * Tests the written marks grid from typing to the check that follows a save. `serve` plays a
 * school that stores what it is sent, and `show` opens the grid on it and waits for a row. A test
 * then disturbs `state`, presses the save button and compares the messages, the cell texts and the
 * requests. Since loads and saves share `state.stored`, a save can be rounded, lost or overtaken
 * by a colleague, and the app finds that out only by reading again.
 */
import '@/common/classes/testing';
import { fireEvent, screen, waitFor } from '@testing-library/react-native';
import { answers, open, press, said, setNow } from '@/common/classes/testing';
import { StudentMarkEntry } from './StudentMarkEntry';

const SAVE = 'CreateOrUpdateResult';
const ids = { academicYearId: 'y', examId: 'e', classId: 'c', sectionId: 's', subjectId: 'maths' };
const names = { examName: 'Finals', className: 'Class 8', sectionName: 'A', subjectName: 'Mathematics' };
/**
 * Makes an object with null for each name in a list separated by single spaces.
 */
const nothing = (fields: string) => Object.fromEntries(fields.split(' ').map((field) => [field, null]));
/**
 * The replacement turns the line break and indent into one space. Without it the split would give
 * empty names and one with a line break in it.
 */
const row = nothing(
  `firstName lastName classId className sectionId sectionName subjectId subjectName theoryObtainMark practicalObtainMark totalMark
  theoryGrade practicalGrade totalGrade theoryGradePoint practicalGradePoint totalGradePoint nonGradableValue isGradable entryType`.replace(
    /\s+/g,
    ' ',
  ),
);
const full = nothing(
  'subjectMarksId subjectId subjectName orderNumber isCreditHourSystemEnabled theoryCreditHour practicalCreditHour entryType',
);
type Row = { studentId: string; theoryObtainMark: number; practicalObtainMark: number };

/** A school that stores the marks it gets. A test can disturb it by changing `state`. */
function serve() {
  const fine = { success: true, message: null };
  // Marks are stored as theory and practical, and the grid labels the practical one "Internal".
  // Zoya comes before Asha, so the order of roll numbers differs from the order of names.
  const state = {
    stored: { Zoya: [40, 10], Asha: [30, 20] } as Record<string, [number | null, number | null]>,
    deadline: null as string | null | Error,
    /** Gives the theory mark that the school stores for a sent one, such as a rounded mark. */
    keep: (mark: number) => mark,
    /** True while the marks can't be loaded. "after a save" makes it true with the next save. */
    unreadable: false as boolean | 'after a save',
    /** The answer to a save. */
    answer: fine as { success: boolean; message: string | null } | Error,
    /** Whether a save is lost on its way to the school, so that nothing is stored. */
    lost: false,
  };
  const answers: Parameters<typeof open>[1] = {
    GetExamDeadline: () => (state.deadline instanceof Error ? state.deadline : { getExamDeadline: state.deadline }),
    GetFullMarksForASubject: () => ({
      getFullMarksForASubject: {
        ...fine,
        marks: { ...full, theoryFullMark: 75, practicalFullMark: 25, isGradable: true, allowedLetterGrades: [] },
      },
    }),
    FindResult: () => {
      // The comparison with true is needed: "after a save" is truthy too, but must let the marks
      // load until a save has been made.
      if (state.unreadable === true) return new Error('Broken');
      const results = Object.entries(state.stored).map(([name, [theoryObtainMark, practicalObtainMark]], at) => ({
        ...row,
        studentId: name,
        studentName: `${name} Rai`,
        rollNumber: String(at + 1),
        theoryObtainMark,
        practicalObtainMark,
      }));
      // This school lists its last student twice.
      return { findResult: { ...fine, results: [...results, ...results.slice(-1)] } };
    },
    [SAVE]: ({ input }) => {
      const { answer } = state;
      // An error as the answer still stores the marks, like a connection that drops on the way
      // back. With `lost` it drops on the way there, and nothing is stored. A refusal stores
      // nothing either.
      if (!state.lost && (answer instanceof Error || answer.success))
        for (const one of (input as { results: Row[] }).results)
          state.stored[one.studentId] = [state.keep(one.theoryObtainMark), one.practicalObtainMark];
      // "after a save" becomes true here, and either boolean becomes false.
      state.unreadable = state.unreadable === 'after a save';
      return answer instanceof Error ? answer : { createOrUpdateResult: answer };
    },
  };
  return { state, answers };
}
const cell = (label: string) => screen.getByLabelText(label);
const textOf = (label: string) => cell(label).props.value;
async function show(school: ReturnType<typeof serve>) {
  const view = await open(<StudentMarkEntry {...ids} {...names} resultV2Enabled={false} />, school.answers);
  await screen.findByLabelText('Asha Rai, Theory');
  return view;
}

// The deadline tests count on this time: 03:59 on the same day has passed, and a day in 2083 has
// not.
beforeEach(() => setNow('2025-06-02T04:00:00Z'));

test('marks stay with their students in any order, and those of all students are sent', async () => {
  const school = serve();
  const { asked, client } = await show(school);
  // These Devanagari digits read 20.0, the same as the stored 20. So the grid still says "Saved":
  // values are compared, not texts.
  await fireEvent.changeText(cell('Asha Rai, Internal'), '२०.०');
  screen.getByText('Saved');
  await fireEvent.changeText(cell('Asha Rai, Theory'), '४५.५');
  // 76 is above the full mark of 75 and is refused, so the 45.5 typed before it stays in the cell.
  await fireEvent.changeText(cell('Asha Rai, Theory'), '76');
  await screen.findByText('Theory marks cannot exceed 75');
  await fireEvent.changeText(cell('Zoya Rai, Internal'), '');
  await press('Name A-Z', 'radio');
  // A colleague's mark arrives with a reload, as when somebody comes back to the app.
  school.state.stored.Zoya = [50, 10];
  await client.refetchObservableQueries();
  // Zoya's theory cell was not touched and takes the colleague's 50. The two edited cells, one of
  // them emptied, keep what was typed.
  await waitFor(() => expect(textOf('Zoya Rai, Theory')).toBe('50'));
  expect([textOf('Asha Rai, Theory'), textOf('Zoya Rai, Internal')]).toEqual(['४५.५', '']);

  await fireEvent.changeText(cell('Zoya Rai, Internal'), 'AB');
  await press('Save Marks');
  expect([said, asked(SAVE)]).toEqual([['Some entries are not marks: Zoya Rai: AB'], []]);
  await fireEvent.changeText(cell('Zoya Rai, Internal'), '');
  // Zoya still has a theory mark, so her empty cell is saved as 0 without a question, and her
  // total is 50 + 0.
  await press('Save Marks');
  await screen.findByText('Results saved successfully!');
  const sent = (studentId: string, theoryObtainMark: number, practicalObtainMark: number) => ({
    studentId,
    subjectId: 'maths',
    theoryObtainMark,
    practicalObtainMark,
    totalObtainMark: theoryObtainMark + practicalObtainMark,
    nonGradableValue: null,
  });
  const { academicYearId: _, ...place } = ids;
  // The entries follow the order by name that was chosen above. Asha is listed twice by the school
  // but sent once, with a total of 45.5 + 20 = 65.5. The academic year is not part of the input.
  expect(asked(SAVE)).toEqual([{ input: { ...place, results: [sent('Asha', 45.5, 20), sent('Zoya', 50, 0)] } }]);
  screen.getByText('Saved');
});

test('when a student has left the class, the marks of the others can be saved at the second try', async () => {
  const school = serve();
  const { asked } = await show(school);
  await fireEvent.changeText(cell('Asha Rai, Theory'), '41');
  // Zoya leaves after the grid has loaded, so the first save still contains her and is refused.
  delete school.state.stored.Zoya;
  school.state.answer = { success: false, message: 'A student is not in this class.' };
  await press('Save Marks');
  await screen.findByText('A student is not in this class.');
  // The refusal makes the grid load again, which drops her row. Asha's typed 41 has to survive
  // that load, as the second request shows.
  await waitFor(() => expect(screen.queryByLabelText('Zoya Rai, Theory')).toBeNull());
  school.state.answer = { success: true, message: null };
  await press('Save Marks');
  await screen.findByText('Results saved successfully!');
  expect(asked(SAVE)[1]).toMatchObject({ input: { results: [{ studentId: 'Asha', theoryObtainMark: 41 }] } });
});

test('the app asks before it saves 0 for students without any mark', async () => {
  const school = serve();
  for (const name of ['Bina', 'Chet']) school.state.stored[name] = [null, null];
  const { asked } = await show(school);
  // Bina now has one of her two marks and no longer counts as missing, which leaves only Chet for
  // the question.
  await fireEvent.changeText(cell('Bina Rai, Theory'), '41');
  answers.no = true;
  await press('Save Marks');
  expect(said).toEqual(['Save with marks missing?: 1 student has no mark, and will be saved with 0.']);
  // Declining sends nothing and keeps the typed mark.
  expect([asked(SAVE), textOf('Bina Rai, Theory')]).toEqual([[], '41']);
});

test('a save of zeros that never reached the school does not count as made, though students without marks also read 0', async () => {
  const school = serve();
  school.state.stored = { Zoya: [null, null], Asha: [null, null] };
  await show(school);
  // The stored marks stay null while the save sent zeros. If the check after the error took null
  // for 0, it would report a success that never happened. `gone` is declared further down, but is
  // set by the time a test runs.
  Object.assign(school.state, { answer: gone, lost: true });
  await press('Save Marks');
  await screen.findByText('Gone');
  expect(screen.queryByText(/saved successfully/)).toBeNull();
});

const gone = new Error('Gone');
type State = ReturnType<typeof serve>['state'];
// The columns are the name of the case, the change to the school, the expected message, the text
// left in the cell, the notice about unsaved changes and the number of saves sent. When the server
// rounds, 45.5 is stored as 46, so the cell shows 46 and the change counts as unsaved. When the
// line drops on the way back, reading again finds 45.5, and the save counts as made.
test.each<[string, Partial<State>, RegExp, string, string, number]>([
  ['the server rounds', { keep: Math.round }, /could not be verified/, '46', '1 change was left unsaved', 1],
  ['the server refuses', { answer: { success: false, message: 'Too late' } }, /Too late/, '45.5', 'Not saved yet', 1],
  ['the line drops on the way there', { answer: gone, lost: true }, /Gone/, '45.5', 'Not saved yet', 1],
  ['the line drops on the way back', { answer: gone }, /saved successfully/, '45.5', 'Saved', 1],
  ['the marks can not be read again', { unreadable: 'after a save' }, /saved successfully/, '45.5', 'Saved', 1],
  ['nobody can look first', { unreadable: true }, /^Not saved: Broken/, '45.5', 'Not saved yet', 0],
  [
    'a colleague was faster',
    { stored: { Zoya: [40, 10], Asha: [60, 20] } },
    /^Not saved: Somebody else/,
    '60',
    '1 change was left unsaved',
    0,
  ],
])('a save when %s', async (_, change, words, text, draft, times) => {
  const school = serve();
  const { asked } = await show(school);
  await fireEvent.changeText(cell('Asha Rai, Theory'), '45.5');
  // Changed only after the grid has loaded and the mark was typed, so the disturbance is first met
  // by the save itself.
  Object.assign(school.state, change);
  await press('Save Marks');
  // The message may come as a dialog, which ends up in `said`, or as text on the screen.
  await waitFor(() =>
    expect(said.some((one) => words.test(one)) || screen.queryAllByText(words).length > 0).toBe(true),
  );
  // The list with one `expect.anything()` demands that the notice is on screen exactly once.
  await waitFor(() =>
    expect([textOf('Asha Rai, Theory'), screen.queryAllByText(draft)]).toEqual([text, [expect.anything()]]),
  );
  // 0 means that the save stopped at the load before sending: it failed, or it showed a
  // colleague's 60 where the grid had loaded 30.
  expect(asked(SAVE)).toHaveLength(times);
});

// Times are shown at UTC+5:45, so 11:15 UTC becomes 05:00 PM, and a day without a time counts from
// midnight UTC and becomes 05:45 AM. A text that isn't read as a date is shown as it stands and
// must not lock the grid.
test.each([
  ['2083-11-15T11:15:00Z', 'November 15, 2083 at 05:00 PM'],
  ['end of Magh 2083', 'end of Magh 2083'],
  ['20831115', '20831115'],
  ['2083-1-5', 'January 5, 2083 at 05:45 AM'],
])('the deadline %s is shown as %s and locks nobody out', async (deadline, text) => {
  const school = serve();
  school.state.deadline = deadline;
  await show(school);
  await screen.findByText(`Submit before ${text}`);
  expect(cell('Asha Rai, Theory').props.editable).toBe(true);
});

test('marks can not be saved while the deadline is unknown, nor after it', async () => {
  const school = serve();
  school.state.deadline = new Error('Broken');
  await show(school);
  await screen.findByText(/deadline could not be loaded/);
  // A function, because the button has to be looked up anew after each change on the screen.
  const save = () => screen.getByRole('button', { name: 'Save Marks' });
  expect(save().props.accessibilityState.disabled).toBe(true);
  // One minute before the time set for these tests. Only the deadline is loaded again by the
  // button below.
  school.state.deadline = '2025-06-02T03:59:00Z';
  await press('Try Again: Deadline');
  await screen.findByText('Submission deadline has passed. Marks entry is locked.');
  // After the deadline the save button is gone, while an unknown deadline only disables it.
  expect([screen.queryByRole('button', { name: 'Save Marks' }), cell('Asha Rai, Theory').props.editable]).toEqual([
    null,
    false,
  ]);
});
