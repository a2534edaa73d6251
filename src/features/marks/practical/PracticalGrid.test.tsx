/*
 * These tests run `PracticalGrid` against a small school in memory. `serve` keeps the marks in an
 * object that saving writes to and reading reads from, so a test can check what the grid shows
 * after a save as well as what it sent. Tests replace single answers to bring in lost replies,
 * failed reads and late arrivals. `asked` gives the inputs of the requests sent under a name, and
 * `said` collects the messages shown.
 */
import '@/common/classes/testing';
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { later, open, press, said, setNow } from '@/common/classes/testing';
import { pause } from '@/platform/turns';
import { PracticalGrid } from './PracticalGrid';

const SAVE = 'UpsertEvaluationMarks';
const fine = { success: true, message: null };
const selection = { examId: 'e', classId: 'c', sectionId: 's', subjectId: 'maths', academicYearId: 'y' };
/**
 * Makes an object with null under each name in the list: `nothing('a b')` gives `{ a: null, b:
 * null }`.
 */
const nothing = (fields: string) => Object.fromEntries(fields.split(' ').map((field) => [field, null]));
const row = nothing(
  'firstName lastName classId className sectionId sectionName subjectId subjectName theoryObtainMark practicalObtainMark totalMark ' +
    'theoryGrade practicalGrade totalGrade theoryGradePoint practicalGradePoint totalGradePoint nonGradableValue isGradable entryType',
);
/**
 * Zoya has roll number 1 and Asha 2, so sorting by roll and by name give opposite orders. The
 * first and last names stay null, which makes `rosterFrom` take the name from `studentName`.
 */
const results = ['Zoya', 'Asha'].map((studentName, at) => ({
  ...row,
  studentId: studentName,
  studentName,
  rollNumber: `${at + 1}`,
}));
/**
 * One weightage is a number and the other a text, so the grid has to cope with both.
 */
const criteria = [
  { criteriaId: 'oral', criteriaName: 'Oral test', weightage: 10 },
  { criteriaId: 'record', criteriaName: 'Record', weightage: '5' },
];

/**
 * `stored` maps "student criterion" to a mark, the reverse of the grid's own cell ids. `written`
 * changes only how a mark is given back, not how it is kept.
 */
function serve(stored: Record<string, number>, written: (mark: number) => number | string = (mark) => mark) {
  // The answers in `state.answers` go before the normal ones. They are looked up at each request,
  // so a test can replace them between two requests.
  const state = { stored, answers: {} as Record<string, () => object | Promise<object>> };
  const answers: Parameters<typeof open>[1] = {
    FindResult: () => state.answers.FindResult?.() ?? { findResult: { ...fine, results } },
    GetCurriculamEvaluationDetails: () =>
      state.answers.GetCurriculamEvaluationDetails?.() ?? {
        getCurriculamEvaluationDetails: { evaluationId: 'v', totalMark: 15, criteria },
      },
    GetEvaluationMarks() {
      const marks = Object.entries(state.stored).map(([id, obtainMark]) => {
        const [studentId, criteriaId] = id.split(' ');
        return {
          ...selection,
          markId: null,
          evaluationId: 'v',
          studentId,
          criteriaId,
          obtainMark: written(obtainMark),
        };
      });
      return state.answers.GetEvaluationMarks?.() ?? { getEvaluationMarks: { ...fine, marks } };
    },
    // Only the marks that were sent are overwritten. A cell that the grid leaves out therefore
    // keeps its old mark here, which the first test relies on.
    [SAVE]({ input }) {
      for (const one of (input as { marks: { studentId: string; criteriaId: string; obtainMark: number }[] }).marks)
        state.stored[`${one.studentId} ${one.criteriaId}`] = one.obtainMark;
      return { upsertEvaluationMarks: fine };
    },
  };
  return { state, answers };
}
const onEditing = jest.fn();
/**
 * `editing` is fixed to true and `onEditing` is only a mock, so the grid stays in editing after a
 * save. The tests look at the mock's last call instead.
 */
const grid = (order: 'roll' | 'name' = 'roll') => (
  <PracticalGrid {...selection} locked={false} savable order={order} onOrder={() => {}} editing onEditing={onEditing} />
);
const cell = (label: string) => screen.getByLabelText(label);
const type = (label: string, text: string) => fireEvent.changeText(cell(label), text);

beforeEach(() => setNow('2025-06-02T04:00:00Z'));

test('each mark is sent for its own student and criterion, and an emptied cell keeps its stored mark', async () => {
  const school = serve({ 'Zoya oral': 4, 'Asha oral': 8 });
  const { asked } = await open(grid('name'), school.answers);
  await screen.findByLabelText('Asha, Oral test');
  // An emptied cell has nothing to send. Its 8 must be missing from the request below and come
  // back into the cell after the save.
  await type('Asha, Oral test', '');
  await type('Asha, Record', '२.५');
  await type('Zoya, Oral test', '10.');
  // Both texts are above the full mark of 10, the second being 10.5 in Devanagari digits with a
  // comma. The cell refuses them and keeps "10." with its point, just as it was typed.
  for (const text of ['99.', '१०,५']) await type('Zoya, Oral test', text);
  await screen.findByText('Marks cannot exceed 10 for Oral test');
  expect(cell('Zoya, Oral test').props.value).toBe('10.');

  // The cell itself takes "-3", since it isn't too high. `areMarks` stops it at saving, before any
  // request goes out.
  await type('Zoya, Record', '-3');
  await press('Save Changes');
  expect([said, asked(SAVE)]).toEqual([['Some entries are not marks: Zoya: -3'], []]);
  await type('Zoya, Record', '');
  await press('Save Changes');
  await screen.findByText('Evaluation marks saved successfully');
  const sent = (studentId: string, criteriaId: string, obtainMark: number) => ({
    ...selection,
    evaluationId: 'v',
    studentId,
    criteriaId,
    obtainMark,
  });
  // The marks follow the order of the grid, here by name: first Asha's "२.५" as 2.5, then Zoya's
  // "10." as 10. Asha's emptied oral mark and Zoya's emptied record are left out.
  expect(asked(SAVE)).toEqual([{ input: { marks: [sent('Asha', 'record', 2.5), sent('Zoya', 'oral', 10)] } }]);
  await waitFor(() => expect(cell('Asha, Oral test').props.value).toBe('8'));
  expect([cell('Zoya, Record').props.value, onEditing.mock.lastCall]).toEqual(['', [false]]);
});

test('a mark counts as saved when the school writes it with more decimals', async () => {
  const school = serve({ 'Asha oral': 8 }, (mark) => mark.toFixed(2));
  await open(grid(), {
    ...school.answers,
    // The school stores the mark, but its reply is lost. Success can then be told only from the
    // marks read afterwards: 7.5 comes back as "7.50", and `asWritten` makes both it and the typed
    // "7,5" into "7.5".
    [SAVE](variables) {
      school.answers?.[SAVE]?.(variables);
      return new TypeError('Failed to fetch');
    },
  });
  await screen.findByLabelText('Asha, Oral test');
  await type('Asha, Oral test', '7,5');
  await press('Save Changes');
  await screen.findByText('Evaluation marks saved successfully');
  expect([cell('Asha, Oral test').props.value, said]).toEqual(['7.5', []]);
});

test('the stored mark is shown again when the school has not kept the new one', async () => {
  const school = serve({ 'Asha oral': 8 });
  await open(grid(), {
    ...school.answers,
    // The pause leaves a moment after the save in which the marks have not yet been read again,
    // which is why the test waits for the 8 at its end.
    GetEvaluationMarks: async (variables) => {
      await pause(5);
      return school.answers?.GetEvaluationMarks?.(variables) as object;
    },
    // The school reports success but stores nothing, so the next read still gives 8.
    [SAVE]: () => ({ upsertEvaluationMarks: fine }),
  });
  await screen.findByLabelText('Asha, Oral test');
  await type('Asha, Oral test', '9');
  await press('Save Changes');
  await screen.findByText('Evaluation marks saved successfully');
  await waitFor(() => expect(cell('Asha, Oral test').props.value).toBe('8'));
});

test('nothing is shown or saved before students, criteria and marks have arrived, in whatever order', async () => {
  const school = serve({ 'Asha oral': 8 });
  // The students arrive only when the test calls `roster.come()`.
  const roster = later({ findResult: { ...fine, results } });
  let lost = true;
  school.state.answers = {
    FindResult: () => roster.promise,
    GetEvaluationMarks: () => (lost ? new Error('Broken') : { getEvaluationMarks: { ...fine, marks: [] } }),
  };
  const { asked } = await open(grid(), school.answers);
  await screen.findByText('Broken');
  // The criteria are there by now and the students are not, so `save` gets past its check of the
  // criteria and stops at the next one.
  await press('Save Changes');
  expect(said).toEqual(['Error: No students found']);
  await act(async () => roster.come());
  // The arrival of the students must not hide the failed read of the marks.
  screen.getByText('Broken');
  await press('Save Changes');
  lost = false;
  // Without replacements, the next requests get the normal answers, including the stored 8.
  school.state.answers = {};
  await press('Try Again');
  expect((await screen.findByLabelText('Asha, Oral test')).props.value).toBe('8');
  expect(asked(SAVE)).toEqual([]);
});
