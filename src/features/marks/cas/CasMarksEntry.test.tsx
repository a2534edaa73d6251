/*
 * Walks through one teacher's entry of CAS marks against a small school that keeps its answers in
 * a changeable state. The steps build on each other: a load that is partly refused, two saves
 * stopped by missing input, one cut off by the end of the sign-in, one stopped by a colleague's
 * change, and one that succeeds. The marks entered early are the ones expected in the request at
 * the end, so the order of the steps matters.
 */
import '@/common/classes/testing';
import { fireEvent, screen, waitFor } from '@testing-library/react-native';
import { isDisabled, open, press, said, setNow } from '@/common/classes/testing';
import { signInEnded } from '@/data/signIn';
import { CasMarksEntry } from './CasMarksEntry';

const SAVE = 'BulkCreateOrUpdateEvaluations';
const fine = { success: true, message: null };
const subjects = [{ subjectId: 'maths', subjectName: 'Maths', orderNumber: 1 }];
const sections = [{ sectionId: 'a', sectionName: 'A', subjects }];
const classes = [{ classId: 'c8', className: 'Class 8', orderNumber: 1, sections }];
const elaborations = [{ elaborationId: 'adds', description: 'Adds', learningMaterial: null }];
const keyLearningOutcomes = [{ kloId: 'k', description: 'Fractions', elaborations }];
const themes = [
  { themeId: 't', name: 'Numbers', classId: 'c8', sectionId: 'a', subjectId: 'maths', keyLearningOutcomes },
];
/**
 * The school sends the roll numbers as 10, 2, B, and the save is expected to hold 2, 10, B.
 * Sorting them as plain text would leave '10' before '2', so this list shows that the numbers are
 * compared as numbers.
 */
const students = ['10', '2', 'B'].map((rollNumber) => ({
  studentId: rollNumber,
  firstName: `S${rollNumber}`,
  lastName: null,
  rollNumber,
}));

/**
 * The handlers read `state` at the time of each request, so a test can change the school between
 * two steps. A save writes into the same state, and the next query returns what was sent.
 */
function serve() {
  const state = { unread: true, materials: null as string | null, isOver: false, evaluations: [] as object[] };
  const answers: Parameters<typeof open>[1] = {
    GetTeacherAssignedClasses: () => ({ getTeacherAssignedClasses: { ...fine, classes } }),
    GetThemes: () => ({ getThemes: { ...fine, themes } }),
    GetStudentListForClassSectionWise: () => ({ GetStudentListForClassSectionWise: { students, total: 3 } }),
    // Some schools answer with a refusal when an elaboration has no learning materials yet.
    GetLearningMaterial: () =>
      state.isOver
        ? signInEnded()
        : {
            getLearningMaterial: state.materials
              ? { ...fine, learningMaterial: { materialId: 'm', elaborationId: 'adds', materials: state.materials } }
              : { success: false, message: 'None yet', learningMaterial: null },
          },
    GetStudentEvaluations: () =>
      state.unread
        ? { getStudentEvaluations: { success: false, message: 'Not now', evaluations: null } }
        : { getStudentEvaluations: { ...fine, evaluations: state.evaluations } },
    [SAVE]({ input }) {
      const { learningMaterials, evaluations } = input as { learningMaterials: string; evaluations: object[] };
      state.materials = learningMaterials;
      // The sent rows don't say which elaboration they belong to, so that is filled in for the
      // rows that are read back.
      state.evaluations = evaluations.map((one) => ({ evaluationId: null, elaborationId: 'adds', ...one }));
      return { bulkCreateOrUpdateEvaluations: { ...fine, evaluations: state.evaluations } };
    },
  };
  return { state, answers };
}
async function choose(field: string, option: string) {
  await press(field);
  await press(option, 'radio');
}
const score = (name: string) => press(name, 'radio');
const materials = () => screen.getByLabelText('Learning Materials *');

// The expected `regularDate` is matched up to `T04:0`, so the clock may run on from here until
// 04:09 without breaking the test.
beforeEach(() => setNow('2025-06-02T04:00:00Z'));

test('scores are saved only when everything was loaded, for all students, in the order on the screen', async () => {
  const school = serve();
  const { asked } = await open(<CasMarksEntry />, school.answers);
  await screen.findByText('Select Class');
  await choose('Class', 'Class 8');
  await choose('Section', 'A');
  await choose('Subject', 'Maths');
  await screen.findByText('Numbers');
  await press('Numbers');
  await press('Fractions');
  await press('Adds, Enter marks');
  await screen.findByText('Not now');
  expect(isDisabled('Save Marks')).toBe(true);
  // The field for the materials is there while they load. If it came later, the buttons below would move.
  expect(materials().props.editable).toBe(false);
  // The school refuses the learning materials as well, but that counts as none yet. The refused
  // evaluations are all that still blocks the sheet, so this one switch lets it load.
  school.state.unread = false;
  await press('Try Again');

  await screen.findByText('2 - S2 ');
  // This press fails for want of learning materials. The next one has them, and a remark for S2,
  // but a remark alone doesn't make a student evaluated, so it fails too.
  await press('Save Marks');
  await fireEvent.changeText(materials(), ' Stones ');
  await fireEvent.changeText(screen.getByLabelText('S2, Remarks'), 'new here');
  await press('Save Marks');
  expect(said).toEqual(['Error: Please enter learning materials', 'Error: Please evaluate at least one student']);

  await score('S10, Regular Study 2');
  // A press on another level replaces the first choice: the request below has a `regularScore` of
  // 3, not 2.
  await score('S10, Regular Study 3');
  // S2 gets a score and is then marked absent. In the request the absence wins: the score goes out
  // as null, while the remark is kept.
  await score('S2, Remedial Support 4');
  await fireEvent(screen.getByLabelText('S2, Absent'), 'valueChange', true);
  // When the sign-in ends during a save, no message appears, since the next person would read it.
  school.state.isOver = true;
  await press('Save Marks');
  await screen.findByRole('button', { name: 'Try Again' });
  expect(said).toHaveLength(2);
  school.state.isOver = false;
  // What was entered outlives the failed save and the new load. The score of 3 and the remark are
  // sent later without being entered again.
  await press('Try Again');
  await screen.findByText('2 - S2 ');
  // A colleague has saved other learning materials in the meantime.
  school.state.materials = 'Beads';
  await press('Save Marks');
  await waitFor(() => expect(said.at(-1)).toMatch(/^Not saved: Somebody else has changed the learning materials/));
  // No request went out, and the field now shows the colleague's text. 'Bring back' restores the
  // typed text, so the next save sends 'Stones'.
  expect([asked(SAVE), materials().props.value]).toEqual([[], 'Beads']);
  await press('Bring back');
  await press('Save Marks');
  await waitFor(() => expect(said.at(-1)).toBe('Success: Marks saved successfully'));

  const none = { regularIsAble: false, regularScore: null, regularDate: null, remarks: null, isAbsent: false };
  const more = { additionalIsAble: false, additionalScore: null, additionalDate: null };
  const regular = { regularIsAble: true, regularScore: 3, regularDate: expect.stringMatching(/^2025-06-02T04:0/) };
  // Exactly one save reached the school. It has the materials without their outer spaces, and a
  // row for B too, although nothing was entered for that student.
  expect(asked(SAVE)).toEqual([
    {
      input: {
        elaborationId: 'adds',
        learningMaterials: 'Stones',
        academicYearId: 'year-2082',
        evaluations: [
          { ...none, ...more, studentId: '2', remarks: 'new here', isAbsent: true },
          { ...none, ...more, ...regular, studentId: '10' },
          { ...none, ...more, studentId: 'B' },
        ],
      },
    },
  ]);
  await waitFor(() => expect(screen.queryByText('Student Evaluations')).toBeNull());

  // Closing the sheet drops what was not saved.
  await press('Adds, Enter marks');
  // The sheet was closed after the save, so this score comes from the rows that the school stored.
  await screen.findByRole('radio', { name: 'S10, Regular Study 3', checked: true });
  await score('S10, Regular Study 1');
  await press('Cancel');
  expect(said.at(-1)).toMatch(/^Close without saving\?/);
  await press('Adds, Enter marks');
  // The stored 3 is back in place of the dropped 1.
  await screen.findByRole('radio', { name: 'S10, Regular Study 3', checked: true });
  expect(materials().props.value).toBe('Stones');
});
