/*
 * Checks the teachers' attendance screen from the outside: which buttons it offers, which requests
 * it sends and which messages it shows. Each test opens the screen with answers that are keyed by
 * operation name. Where the server's data has to change during a test, the answer reads a variable
 * that the test reassigns, so the screen learns of the change at its next request.
 */
import '@/common/classes/testing';
import { screen, waitFor } from '@testing-library/react-native';
import { answers, isDisabled, labels, open, press, said, setNow } from '@/common/classes/testing';
import { TeacherAttendanceScreen } from './TeacherAttendanceUI';

/**
 * An administrator's screen asks for `DAY`, a principal's for `PAGE`.
 */
const DAY = 'GetAllTeacherAttendance';
const PAGE = 'GetPaginatedTeacherAttendance';
const PUNCH = 'UpdateTeacherAttendance';

const signIn = (role: string) => {
  // Replaces the hook inside the mocked module, so it has to run before the screen is opened.
  jest.requireMock('@/core/auth').useAuth = () => ({ userDetails: { id: 'x', role } });
};
/**
 * `out` sets both punch flags. With an `attendanceId` and `out` left false, the screen offers
 * "Punch Out"; with `out` true, it shows "Done".
 */
const record = (attendanceDate: string, status: string | null, attendanceId: string | null = null, out = false) => ({
  attendanceId,
  status,
  attendanceDate,
  hasPunchedIn: out,
  hasPunchedOut: out,
});
/**
 * The id is the name in lower case, which is why 'Asha' appears as 'asha' in the expected
 * requests.
 */
const teacher = (fullName: string, ...attendance: object[]) => ({
  teacherId: fullName.toLowerCase(),
  customId: null,
  fullName,
  photo: null,
  attendance,
});
const punched = () => ({ updateTeacherAttendance: { success: true, message: 'Attendance updated.' } });
const MARK = 'Mark Unmarked Teachers Absent';
const buttons = () => labels(/^Punch/);

beforeEach(() => {
  // This is 09:45 on 2 June in Kathmandu, which is 5 hours and 45 minutes ahead of UTC.
  setNow('2025-06-02T04:00:00Z');
  signIn('Admin');
});

test('each teacher is offered the next punch of the shown day, and records of other days stay unchanged', async () => {
  // Chet's record is from 19:00 UTC on 1 June, which is 00:45 on 2 June in Kathmandu, so it
  // belongs to the shown day. Asha's is from the day before, so her punch must go out without the
  // id 'old'.
  const { asked } = await open(<TeacherAttendanceScreen />, {
    [DAY]: () => ({
      getAllTeacherAttendance: [
        teacher('Asha', record('2025-06-01', 'present', 'old')),
        teacher('Bina', record('2025-06-01', 'present', 'old'), record('2025-06-02', 'absent', 'b')),
        teacher('Chet', record('2025-06-01T19:00:00Z', 'late', 'c')),
        teacher('Dil', record('2025-06-02', 'present', 'd', true)),
      ],
    }),
    [PUNCH]: punched,
  });
  await screen.findByText('Done');
  expect(buttons()).toEqual(['Punch In: Asha', 'Punch Out: Bina', 'Punch Out: Chet']);
  // The names are read once, before the first press. The day's answer stays the same in this test,
  // so each button returns under its old name, and its being enabled again shows that the saving
  // has ended.
  for (const name of buttons()) {
    await press(name);
    await waitFor(() => expect(isDisabled(name)).toBe(false));
  }
  // Matches up to the minute, since the seconds may move on while the test runs.
  const now = expect.stringMatching(/^2025-06-02T04:00:/);
  // Bina's 'absent' turns into 'present' because she is punched after all, whereas Chet stays
  // 'late'.
  expect(asked(PUNCH).map(({ input }) => input)).toEqual([
    { teacherId: 'asha', date: '2025-06-02', punchInTime: now, status: 'present' },
    { teacherId: 'bina', attendanceId: 'b', date: '2025-06-02', punchOutTime: now, status: 'present' },
    { teacherId: 'chet', attendanceId: 'c', date: '2025-06-02', punchOutTime: now, status: 'late' },
  ]);
});

test('a punch is shown even if the day can not be loaded again', async () => {
  let day: object = { getAllTeacherAttendance: [teacher('Asha')] };
  await open(<TeacherAttendanceScreen />, {
    [DAY]: () => day,
    [PUNCH]: () => {
      // From here on every loading of the day fails, so the new button can only come from the
      // punch itself.
      day = new Error('Broken');
      return punched();
    },
  });
  await screen.findByText('Asha');
  await press('Punch In: Asha');
  await waitFor(() => expect(buttons()).toEqual(['Punch Out: Asha']));
  expect(said).toEqual(['Attendance updated: Attendance updated.']);
});

test('a "Punch In" whose answer got lost is reported as done, since the next press would be a "Punch Out"', async () => {
  let attendance: object[] = [];
  await open(<TeacherAttendanceScreen />, {
    [DAY]: () => ({ getAllTeacherAttendance: [teacher('Asha', ...attendance)] }),
    [PUNCH]: () => {
      // The server has stored the punch, but the phone gets a network failure. Loading the day
      // again is the only way to find out, and as the server's message is lost, a general one is
      // expected.
      attendance = [record('2025-06-02', 'present', 'a')];
      return new TypeError('Network request failed');
    },
  });
  await screen.findByText('Asha');
  await press('Punch In: Asha');
  await waitFor(() => expect(buttons()).toEqual(['Punch Out: Asha']));
  expect(said).toEqual(['Attendance updated: Request completed.']);
});

test('a punch that somebody else has made meanwhile keeps its time', async () => {
  let attendance: object[] = [];
  const { asked } = await open(<TeacherAttendanceScreen />, {
    [DAY]: () => ({ getAllTeacherAttendance: [teacher('Asha', ...attendance)] }),
    [PUNCH]: punched,
  });
  await screen.findByText('Asha');
  // The list is already on the screen, so this change is unknown to it when the button is pressed.
  attendance = [record('2025-06-02', 'present', 'a')];
  await press('Punch In: Asha');
  // Waits for the button to be enabled as well as renamed, since a press during the saving would
  // do nothing.
  await waitFor(() => expect([buttons(), isDisabled('Punch Out: Asha')]).toEqual([['Punch Out: Asha'], false]));
  attendance = [record('2025-06-02', 'present', 'a', true)];
  await press('Punch Out: Asha');
  await screen.findByText('Done');
  expect(said).toEqual(Array(2).fill(expect.stringMatching(/^Update failed: This has changed/)));
  // Both punches were turned down before anything was sent.
  expect(asked(PUNCH)).toEqual([]);
});

test('teachers without a record of the day are marked absent, after a question', async () => {
  // Asha's record belongs to the day before, so she counts as unmarked like Bina, which makes the
  // 2 in the question.
  let teachers = [teacher('Asha', record('2025-06-01', 'present', 'old')), teacher('Bina')];
  const { asked } = await open(<TeacherAttendanceScreen />, {
    [DAY]: () => ({ getAllTeacherAttendance: teachers }),
    MarkTeacherAbsent: () => {
      teachers = teachers.map((one) => ({ ...one, attendance: [record('2025-06-02', 'absent', one.teacherId)] }));
      return { markTeacherAbsent: { success: true, message: '' } };
    },
  });
  await screen.findByText('Asha');
  // The first question is answered with no, and nothing may be sent then.
  answers.no = true;
  await press(MARK);
  expect(asked('MarkTeacherAbsent')).toEqual([]);
  answers.no = false;
  await press(MARK);
  // Waits until the new records are on the screen. Otherwise the third press could still count
  // unmarked teachers and ask once more.
  await waitFor(() => expect(screen.getAllByText('Absent')).toHaveLength(4));
  await press(MARK);
  expect(said).toEqual([
    'Mark absent: Mark 2 unmarked teachers absent for 2025-06-02?',
    'Mark absent: Mark 2 unmarked teachers absent for 2025-06-02?',
    'Attendance updated: Request completed.',
    'Attendance complete: All teachers already have attendance for this date.',
  ]);
  // Three presses lead to one request: the first was declined, and the third found nobody left to
  // mark.
  expect(asked('MarkTeacherAbsent')).toEqual([{ input: { date: '2025-06-02' } }]);
});

test('a principal reads the times page by page, and can not change them', async () => {
  signIn('Principal');
  // 04:05 UTC is 09:50 AM in Kathmandu. 'soon' is no valid time and has to appear as two dashes.
  const times = { puchInTime: '2025-06-02T04:05:00Z', punchOutTime: 'soon' };
  const { asked } = await open(<TeacherAttendanceScreen />, {
    [PAGE]: ({ page }) => ({
      getAllTeacherAttendanceForPrincipal: Array.from({ length: page === 1 ? 10 : 0 }, (_, at) =>
        teacher(`T${at}`, { ...record('2025-06-02', 'present', 'x'), ...times }),
      ),
    }),
  });
  await waitFor(() => expect(screen.getAllByText('In: 09:50 AM  Out: --')).toHaveLength(10));
  // The button is there for a principal too, but pressing it explains the rule and sends nothing.
  await press('Punch Out: T0');
  expect(said).toEqual([expect.stringMatching(/^Principal attendance: Editing teacher attendance/)]);
  expect([asked(DAY), asked(PUNCH)]).toEqual([[], []]);
  expect(labels(/^Mark/)).toEqual([]);
});

test.each(['Admin', 'Principal'])('%s does not read "No teachers found" when the list has failed', async (role) => {
  signIn(role);
  // No answers are given, so the request fails for either role.
  await open(<TeacherAttendanceScreen />);
  await screen.findByText('Failed to load teachers. Please try again.');
  // One dash for each of the three figures, since a 0 would claim that the list had been read.
  expect(screen.getAllByText('—')).toHaveLength(3);
  expect(screen.queryByText('No teachers found')).toBeNull();
  expect(labels(/^Mark/).filter((name) => !isDisabled(name))).toEqual([]);
});
