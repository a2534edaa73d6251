/*
 * Checks the password reset on the teacher list and the lookup behind the profile page. The first
 * test holds back both the user's answer and the server's, so that it can press buttons while the
 * question is open and again while the reset is running. The second calls `findTeacher` directly
 * with plain rows.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { open } from '@/common/testing';
import { agree, onDialog, said } from '@/ui/testing';
import { findTeacher } from './TeacherDetails';
import { TeacherListScreen } from './TeacherListScreen';

// Jest moves these mocks above the imports, so the screen gets them when it is loaded.
jest.mock('expo-router', () => ({ router: {} }));
jest.mock('@/core/auth', () => ({ useAuth: () => ({ userDetails: { role: 'Principal' } }) }));
jest.mock('@/core/refresh', () => ({ useAppRefresh: () => ({ refreshing: false, refreshApp: async () => {} }) }));

/**
 * The fields a teacher record needs in an answer. Splitting at white space allows the list to run
 * over several lines.
 */
const NAMES = `personalInfoId fullName email phone gender ethnicity generatedId profilePicture department joiningDate
  experienceYear teacherStatus teacherStreetAddress teacherCity teacherState teacherPinCode teacherCountry
  teacherAlternatePhone allergies medicalConditions currentMedications qualification teacherEmergencyContactName
  teacherEmergencyRelationship teacherEmergencyContactPhone teacherBio bloodGroup teacherClassAssignment
  teacherPreviousExperience`.split(/\s+/);
/**
 * Starts with null in each field, so a test names just what it needs. `known` is spread last and
 * therefore wins.
 */
const teacher = (personalInfoId: string, known: object) => ({
  ...Object.fromEntries(NAMES.map((name) => [name, null])),
  personalInfoId,
  ...known,
});

test('the password of the chosen teacher is reset, and not that of another one with the same name', async () => {
  // Replaced once the dialog opens. Keeping the answer for later leaves the question open during
  // the second press.
  let confirm = () => {};
  onDialog((question) => {
    confirm = () => agree(question);
  });
  // Will hold the `resolve` of the pending reset, so the test decides when the server answers.
  let come = (_answer: object) => {};
  const { asked } = await open(<TeacherListScreen />, {
    GetTeachers: () => ({
      getAllTeachers: {
        teachers: [
          teacher('t1', { fullName: 'Kamal Rijal' }),
          teacher('t2', { fullName: 'Kamal Rijal' }),
          teacher('t3', { generatedId: 'KT-3' }),
        ],
        totalCount: 3,
      },
    }),
    ResetTeacherPassword: () =>
      new Promise<object>((done) => {
        come = done;
      }),
  });
  expect((await screen.findAllByText('No classes assigned')).length).toBe(3);
  // A function, because the buttons must be looked up afresh after a render.
  const buttons = () => screen.getAllByRole('button', { name: /^Reset password of/ });
  // The third teacher has no name, so the code takes its place in the label.
  expect(buttons()[2]?.props.accessibilityLabel).toBe('Reset password of KT-3');
  await fireEvent.press(buttons()[1]);
  // Pressed while the question about t2 is open. It must neither open a second question nor change
  // whose password is reset.
  await fireEvent.press(buttons()[0]);
  expect(said).toEqual(['Reset password: Reset password for Kamal Rijal?']);
  await act(async () => confirm());
  // One running reset marks the buttons of all three rows, and the press that follows must send
  // nothing.
  expect(screen.getAllByText('Resetting').length).toBe(3);
  await fireEvent.press(buttons()[0]);
  expect(asked('ResetTeacherPassword')).toEqual([{ teacherId: 't2' }]);
  // A refusal without a message has to end in the fallback words, under the title for a failure.
  await act(async () => come({ resetPassword: { success: false, message: null } }));
  await waitFor(() => expect(said.at(-1)).toBe('Reset failed: Request completed.'));
});

test('a teacher is found by id, or else by code, and a missing code finds nobody', () => {
  const rows = [
    { id: 't10', generatedId: 'KT-10' },
    { id: 't1', generatedId: 'KT-1' },
    { id: 't7', generatedId: null },
  ];
  // The four cases: the id wins although the code belongs to t10, an unknown id falls back to the
  // code, an empty code doesn't match the null code of t7, and no wish at all finds nobody.
  const find = (wanted: { id?: string; generatedId?: string }) => findTeacher(rows, (one) => one.id, wanted)?.id;
  expect([
    find({ id: 't1', generatedId: 'KT-10' }),
    find({ id: 'gone', generatedId: 'KT-1' }),
    find({ id: 'gone', generatedId: '' }),
    find({}),
  ]).toEqual(['t1', 't1', undefined, undefined]);
});
