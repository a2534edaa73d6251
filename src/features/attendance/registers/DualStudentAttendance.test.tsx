/*
 * Drives the dual attendance screens from the list of registers to a save, and checks what is sent
 * and what the teacher is told. `serve` builds one handler for each operation around a single
 * register object, so a save changes what the next load returns. `open` renders the screen with
 * these handlers and gives `asked`, which lists the variables sent to an operation. `said`
 * collects the dialogs, and `phone` decides how they are answered.
 */
import '@/common/classes/testing';
import { act, screen, waitFor } from '@testing-library/react-native';
import { isDisabled, open, answers as phone, press, said, setNow } from '@/common/classes/testing';
import { DualStudentAttendance } from './DualStudentAttendance';

// Jest moves these calls above the imports, so the factories have to use `require` and can't refer
// to an imported name.
jest.mock('expo-router', () => require('./testingRouter'));
jest.mock('@/common/openRoute', () => require('./testingRouter'));

const REGISTER = 'GetStudentDualAttendanceRegister';
const SAVE = 'SaveStudentDualAttendanceSession';
/**
 * Ten minutes before `NOW` and on the same school day in Kathmandu (09:35 and 09:45), so a kept
 * time can be told from a new one.
 */
const CAME = '2025-06-02T03:50:00.000Z';
const NOW = '2025-06-02T04:00:00.000Z';

/**
 * The id doubles as the name, which lets the tests find a student by it. Without a roll number,
 * the row shows the generated id, such as `K-Asha`.
 */
const entry = (studentId: string, status: string | null, recordedAt: string | null = null) => ({
  studentId,
  studentName: studentId,
  generatedId: `K-${studentId}`,
  rollNumber: null,
  status,
  recordedAt,
  remarks: null as string | null,
});
/**
 * Without a class name the title falls back to the class id, which is why the tests expect `c8 ·
 * A`.
 */
const assignment = (sessionType: string) => ({
  assignmentId: sessionType,
  classId: 'c8',
  className: null,
  sectionId: 'a',
  sectionName: 'A',
  sessionType,
  effectiveFrom: null,
  effectiveTo: null,
});
type Sent = { input: { state: string; entries: ReturnType<typeof entry>[] } };

/** A made-up server that stores what the app sends. */
function serve(entries: ReturnType<typeof entry>[] = [], mode = 'DUAL') {
  // There is no session and no state at first; the screen shows such a register as DRAFT.
  const register = { sessionId: null as string | null, state: null as string | null, submittedAt: null, entries };
  const server: NonNullable<Parameters<typeof open>[1]> = {
    '': () => ({
      getStudentDualAttendanceSetting: { mode, defaultInDeadline: null, defaultOutTime: null, dualEffectiveDate: null },
    }),
    GetMyStudentDualAttendanceAssignments: () => ({
      getMyStudentDualAttendanceAssignments: ['IN', 'OUT'].map(assignment),
    }),
    // The answer is a deep copy. Changes that a test or a save makes to the register reach the app
    // only through another request.
    [REGISTER]: () => ({ getStudentDualAttendanceRegister: JSON.parse(JSON.stringify(register)) }),
    [SAVE]: (sent) => {
      const { state, entries: next } = (sent as Sent).input;
      // A save creates the session and stores its state, the two things the app looks for when it
      // checks whether a save has arrived.
      Object.assign(register, { sessionId: 'x', state });
      // Entries are merged by position, not by id, so this relies on the app sending them in the
      // order in which it got them.
      register.entries = register.entries.map((one, index) => ({ ...one, ...next[index], remarks: null }));
      return { saveStudentDualAttendanceSession: register };
    },
  };
  return server;
}
const choose = (choice: string) => press(choice, 'radio');
/**
 * Turns a label such as `Asha, present` into `Asha present`. Only the first comma is removed.
 */
const chosen = () =>
  screen.getAllByRole('radio', { checked: true }).map((one) => one.props.accessibilityLabel.replace(',', ''));

// Needed before each test, since one of them moves the clock to the next day.
beforeEach(() => setNow(NOW));

// The register already has the state DRAFT and a mark, but no session. The state alone would make
// the lost draft look saved.
test('a draft that has not arrived is not taken for saved at a school that fills in the marks beforehand', async () => {
  const register = { sessionId: null, state: 'DRAFT', submittedAt: null, entries: [entry('Asha', 'PRESENT')] };
  await open(<DualStudentAttendance />, {
    ...serve(),
    [REGISTER]: () => ({ getStudentDualAttendanceRegister: register }),
    // `fetch` fails with a `TypeError` when there is no connection, so the app takes this for a
    // lost request.
    [SAVE]: () => new TypeError(),
  });
  await press(/Morning school IN/);
  await press('Save draft');
  await waitFor(() => expect(said).toEqual([expect.stringMatching(/^Could not save: No connection/)]));
});

test('a save keeps the time of each unchanged status, and remarks that the office has written meanwhile', async () => {
  const asha = entry('Asha', 'PRESENT', NOW);
  const { asked } = await open(
    <DualStudentAttendance />,
    serve([asha, entry('Bina', 'PRESENT', CAME), entry('Chet', null)]),
  );
  await press(/Morning school IN/);
  // Chet has no status on the server and still appears as present, the mark a student starts with.
  await waitFor(() => expect(chosen()).toEqual(['Asha present', 'Bina present', 'Chet present']));
  screen.getByText('c8 · A (IN)');
  screen.getByText('2025-06-02 · DRAFT');
  expect(asked(REGISTER)).toEqual([
    { classId: 'c8', sectionId: 'a', academicYearId: 'year-2082', attendanceDate: '2025-06-02', sessionType: 'IN' },
  ]);
  await choose('Bina, late');
  // `asha` is the very object that the server holds, so this acts like an edit by the office after
  // the app has loaded. The save must send 03:50 and the remark, not the 04:00 that was on screen.
  Object.assign(asha, { recordedAt: CAME, remarks: 'Came with her uncle' });
  await press('Save draft');
  await waitFor(() => expect(said).toEqual(['Saved: Draft saved.\nc8 · A (IN)']));
  const rest = { remarks: null, parentVisibleRemark: false };
  // Accepts 04:00 to 04:09, as the clock may run on during the test, but not the 03:50 of `CAME`.
  const soon = expect.stringMatching(/^2025-06-02T04:0/);
  expect(asked(SAVE)).toEqual([
    {
      input: {
        classId: 'c8',
        sectionId: 'a',
        academicYearId: 'year-2082',
        attendanceDate: '2025-06-02',
        sessionType: 'IN',
        state: 'DRAFT',
        entries: [
          { studentId: 'Asha', status: 'PRESENT', recordedAt: CAME, ...rest, remarks: 'Came with her uncle' },
          { studentId: 'Bina', status: 'LATE', recordedAt: soon, ...rest },
          { studentId: 'Chet', status: 'PRESENT', recordedAt: soon, ...rest },
        ],
      },
    },
  ]);
});

test('marks that were left unsaved can be brought back, and a register is submitted after a question', async () => {
  const { asked } = await open(<DualStudentAttendance />, serve([entry('Asha', null)]));
  await press(/Afternoon school OUT/);
  await screen.findByText('EARLY');
  await choose('Asha, early');
  // Leaving the register doesn't save the change. When it is opened again it shows the server's
  // mark, until the teacher asks for the other one back.
  await press('‹ Registers');
  await press(/Afternoon school OUT/);
  await waitFor(() => expect(chosen()).toEqual(['Asha present']));
  await press('Bring back');
  expect(chosen()).toEqual(['Asha early']);

  // The question is answered with no, so the list of saves must stay empty.
  phone.no = true;
  await press('Submit');
  expect([said, asked(SAVE)]).toEqual([
    ['Submit attendance?: This updates the official daily register for afternoon OUT.'],
    [],
  ]);
  phone.no = false;
  await press('Submit');
  await waitFor(() => expect(said.at(-1)).toBe('Saved: OUT attendance submitted successfully.\nc8 · A (OUT)'));
  expect((asked(SAVE)[0] as Sent).input).toMatchObject({ state: 'SUBMITTED', entries: [{ status: 'EARLY_LEAVE' }] });
  await screen.findByText('2025-06-02 · SUBMITTED');
});

test('nothing is submitted if midnight passes while the app asks whether to submit', async () => {
  const { asked } = await open(<DualStudentAttendance />, serve([entry('Asha', null)]));
  await press(/Morning school IN/);
  await screen.findByText('LATE');
  // Changes the clock while the question is open. The screen was rendered for 2 June, and the
  // answer comes on 3 June.
  phone.meanwhile = () => jest.setSystemTime(new Date('2025-06-03T04:00:00Z'));
  await press('Submit');
  await waitFor(() => expect(said.at(-1)).toBe('Could not save: A new school day has begun.'));
  expect(asked(SAVE)).toEqual([]);
});

test('a refused save keeps the changes, and nothing can be saved without students', async () => {
  const server = serve([entry('Asha', null)]);
  // The server answers, but with null instead of a session. This is a refusal and not a lost
  // connection, so the message differs.
  server[SAVE] = () => ({ saveStudentDualAttendanceSession: null });
  const { client } = await open(<DualStudentAttendance />, server);
  await press(/Morning school IN/);
  await screen.findByText('LATE');
  await choose('Asha, late');
  await press('Save draft');
  await waitFor(() => expect(said).toEqual(['Could not save: Please check your connection and retry.\nc8 · A (IN)']));
  // The reloaded answer still has no status for Asha. It must not replace the mark that couldn't
  // be saved.
  await act(async () => void (await client.refetchQueries({ include: 'active' })));
  expect(chosen()).toEqual(['Asha late']);

  // After a failed load there are no entries, so both buttons have to be disabled.
  server[REGISTER] = () => new Error('Broken');
  await press('‹ Registers');
  await press(/Morning school IN/);
  await screen.findByText('Broken');
  expect([isDisabled('Save draft'), isDisabled('Submit')]).toEqual([true, true]);
});

test('a teacher reads that the school has no such registers, but not when its setting could not be loaded', async () => {
  const server = serve([], 'SINGLE');
  // The working handler is kept, so that the retry further down can succeed.
  const setting = server[''];
  server[''] = () => new Error('Broken');
  await open(<DualStudentAttendance />, server);
  await screen.findByText('Broken');
  expect(screen.queryByText('Single attendance is active')).toBeNull();
  server[''] = setting as never;
  await press('Try Again');
  await screen.findByText('Single attendance is active');
});
