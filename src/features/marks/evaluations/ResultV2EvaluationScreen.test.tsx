/*
 * Runs the whole screen against a small made-up school and checks both what is shown and what is
 * sent. `serve` gives the answers together with the state they read, and a save writes into that
 * state, so a later request for the evaluations returns what was saved before. The first test
 * follows one evaluation from its creation through two saves of its marks, so its steps depend on
 * their order. The second one lets the list fail and then load.
 */
import '@/common/classes/testing';
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { isDisabled, later, open, press, setNow, settled } from '@/common/classes/testing';
import { ResultV2EvaluationScreen } from './ResultV2EvaluationScreen';

/**
 * Used both as the key of the answer and to look up what was sent, so the two can't drift apart.
 */
const SAVE = 'SaveResultV2Evaluation';
const fine = { success: true, message: null };
const subjects = [{ subjectId: 'maths', subjectName: 'Maths', orderNumber: 1 }];
/**
 * Two sections with the same subject, so that the first test can switch between them and see whose
 * students are used.
 */
const sections = ['A', 'B'].map((name) => ({ sectionId: name, sectionName: `Section ${name}`, subjects }));
const classes = [{ classId: 'c8', className: 'Class 8', orderNumber: 1, sections }];
/**
 * The first name is also the id, which lets the expected scores be written with names.
 */
const student = (firstName: string) => ({ studentId: firstName, firstName, lastName: null, rollNumber: null });
type Evaluation = { evaluationId: string | null; sectionId: string; title: string; scores: object[] };

/**
 * The answers read `state` when they are called. A test can therefore change it after the screen
 * is open, and the next request sees the change.
 */
function serve() {
  const state = {
    meanwhile: () => {},
    evaluations: [] as Evaluation[],
    rosters: {} as Record<string, string[] | Promise<object>>,
  };
  const answers: Parameters<typeof open>[1] = {
    GetTeacherAssignedClasses: () => ({ getTeacherAssignedClasses: { ...fine, classes } }),
    GetStudentListForClassSectionWise({ filters }) {
      // A section without an entry has no students. A promise is passed on as it is, which keeps
      // the request waiting until the test resolves it.
      const roster = state.rosters[(filters as { sectionIds: string[] }).sectionIds[0] ?? ''] ?? [];
      return roster instanceof Promise
        ? roster
        : { GetStudentListForClassSectionWise: { students: roster.map(student), total: roster.length } };
    },
    ResultV2Evaluations: () => ({
      resultV2Evaluations: {
        ...fine,
        evaluations: state.evaluations.map((one) => ({
          ...one,
          className: 'Class 8',
          sectionName: 'B',
          subjectName: 'Maths',
        })),
      },
    }),
    [SAVE]({ input }) {
      // Runs before the save is stored and answered, which is the moment to imitate typing during
      // a save.
      state.meanwhile();
      const sent = input as Evaluation;
      // An evaluation without an id is a new one and becomes 'new'; a later save keeps that id.
      const evaluationId = sent.evaluationId ?? 'new';
      // Replaces the whole list, so the school has one evaluation at most.
      state.evaluations = [{ ...sent, evaluationId }];
      return { saveResultV2Evaluation: { ...fine, evaluationId } };
    },
  };
  return { state, answers };
}
async function choose(field: string, option: string) {
  await press(field);
  await press(option, 'radio');
}

// The expected date below depends on this time. Its pattern leaves the last digit of the minutes
// open, as the clock may go on during the test.
beforeEach(() => setNow('2025-06-02T04:00:00Z'));

test('a new evaluation has the students of the chosen section, and saved marks are shown as the school has them', async () => {
  const school = serve();
  const slow = later({
    GetStudentListForClassSectionWise: { students: ['Bina', 'Chet', 'Dev'].map(student), total: 3 },
  });
  // Section A answers at once and B has to wait, so students of A are there when the section is
  // changed to B.
  school.state.rosters = { A: ['Asha'], B: slow.promise };
  const { asked } = await open(<ResultV2EvaluationScreen />, school.answers);
  // The spaces around the title must be gone in what is sent.
  await fireEvent.changeText(screen.getByLabelText('Evaluation title'), ' Model ');
  screen.getByText('Enter the full mark, a number above 0.');
  // Devanagari digits for 20; the save is expected to have the number 20.
  await fireEvent.changeText(screen.getByLabelText('Allocated full mark'), '२०');
  screen.getByText('Choose class, section and subject.');
  await waitFor(() => expect(isDisabled('Class')).toBe(false));
  await choose('Class', 'Class 8');
  await choose('Section', 'Section A');
  await choose('Section', 'Section B');
  await choose('Subject', 'Maths');
  // The students of B are still on their way. If this could be pressed now, the evaluation might
  // be created with the student of A.
  expect(isDisabled('Create Evaluation')).toBe(true);
  await act(async () => slow.come());
  // Requests for section B from here on get the names directly instead of the resolved promise.
  school.state.rosters.B = ['Bina', 'Chet', 'Dev'];
  await press('Create Evaluation');

  const evaluation = {
    evaluationType: 'attendance',
    title: 'Model',
    evaluationDate: expect.stringMatching(/^2025-06-02T04:0/),
    fullMark: 20,
    classId: 'c8',
    sectionId: 'B',
    subjectId: 'maths',
    academicYearId: 'year-2082',
  };
  // The defaults describe a student with nothing entered: no mark and not absent.
  const score = (studentId: string, obtainedMark: number | null = null, absent = false) => ({
    studentId,
    obtainedMark,
    absent,
  });
  // The new evaluation has three empty scores, so 0 of 3 marks are submitted.
  await screen.findByRole('button', { name: 'Class 8, 0% marks submitted' });
  await press(/^Class 8, /);
  expect(asked(SAVE)).toEqual([
    { input: { ...evaluation, evaluationId: null, scores: ['Bina', 'Chet', 'Dev'].map((name) => score(name)) } },
  ]);

  await press('Evaluate Model');
  // 20 is exactly the full mark and is accepted.
  await fireEvent.changeText(await screen.findByLabelText('Bina, Mark'), '20');
  // 25 is above the full mark, so the mark stays at 20, which is also what the save below sends.
  await fireEvent.changeText(screen.getByLabelText('Bina, Mark'), '25');
  await screen.findByText('Bina: 20');
  // The decimal comma is turned into a point: 7.5 is sent, and the cell shows it after the save.
  await fireEvent.changeText(screen.getByLabelText('Chet, Mark'), '7,5');
  await fireEvent(screen.getByLabelText('Dev, Absent'), 'valueChange', true);
  screen.getByText('3 of 3 students evaluated');
  await press('Save marks');
  await waitFor(() => expect(screen.getByLabelText('Chet, Mark').props.value).toBe('7.5'));
  // The second request has the id from the first one, so it changes the evaluation and doesn't
  // create another.
  expect(asked(SAVE)[1]).toEqual({
    input: {
      ...evaluation,
      evaluationId: 'new',
      scores: [score('Bina', 20), score('Chet', 7.5), score('Dev', null, true)],
    },
  });

  // A mark that is typed during a save is not saved yet.
  school.state.meanwhile = () => screen.getByLabelText('Chet, Mark').props.onChangeText('9');
  // 8 is what the save sends, and 9 arrives while it is being answered. The cell has to keep the 9
  // and still count as unsaved.
  await fireEvent.changeText(screen.getByLabelText('Chet, Mark'), '8');
  await press('Save marks');
  await waitFor(() => expect(screen.getByLabelText('Chet, Mark').props.value).toBe('9'));
  await settled();
  screen.getByText('Not saved yet');
});

test('evaluations that could not be loaded are not shown as an empty list', async () => {
  const school = serve();
  // Read at each request, so one change below makes the next attempt succeed.
  let lost = true;
  // The usual answer is taken out first, so that the replacement can fall back on it.
  const { ResultV2Evaluations: list } = school.answers as Record<string, () => object>;
  await open(<ResultV2EvaluationScreen />, {
    ...school.answers,
    ResultV2Evaluations: () => (lost ? new Error('Broken') : (list?.() ?? {})),
  });
  await press('Evaluate tab');
  await screen.findByText('Broken');
  expect(screen.queryByText('No matching evaluations.')).toBeNull();
  // Has to come before the press, or the new attempt would fail as well.
  lost = false;
  await press('Try Again');
  await screen.findByText('No matching evaluations.');
});
