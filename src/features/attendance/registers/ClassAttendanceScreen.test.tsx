/*
 * Runs the screen of a teacher's class periods against a small server in memory, from the list
 * through the register to the request for a substitute. `serve` gives the answers together with
 * the `state` behind them: the app changes that state by saving, and a test changes it directly to
 * act as somebody else. Messages to the user are gathered in `said`, and the requests are read
 * with `asked`. The tests dwell on what happens when the server has changed meanwhile or gives no
 * answer, since marks could get lost or a request could be sent twice there.
 */
import '@/common/classes/testing';
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { isDisabled, labels, open, press, said, setNow } from '@/common/classes/testing';
import { sortStudents } from '@/common/people/students';
import { CHANGED, NO_ANSWER } from '@/data/send';
import { ClassAttendanceScreen } from './ClassAttendanceScreen';
import { asSortable, type PeriodStudent } from './periods';

// Both modules are replaced by the same one, so that opening a route and reading its parameters
// can work together. Jest moves these calls above the imports, so the factories load the module
// themselves with `require`.
jest.mock('expo-router', () => require('./testingRouter'));
jest.mock('@/common/openRoute', () => require('./testingRouter'));

const PERIODS = 'GetMyClassPeriodAttendanceToday';
const ROSTER = 'GetClassPeriodAttendanceRoster';
const SAVE = 'SubmitClassPeriodAttendance';
const PROXY = 'RequestClassPeriodExchange';

const fields = 'date routineId periodName startTime endTime className sectionName subjectName scheduledTeacherName';
const more = 'actualTeacherId actualTeacherName submitWindowMessage currentState exchange session';
/**
 * Gives each of the names the value null. `period` spreads this first, so its own values win.
 */
const empty = Object.fromEntries(`${fields} ${more}`.split(' ').map((field) => [field, null]));
const session = {
  sessionId: 'x',
  status: 'submitted',
  source: 'teacher',
  topic: 'Angles',
  remarks: '',
  submittedAt: '',
};
const counts = { presentCount: 1, absentCount: 0, lateCount: 0, totalStudents: 1 };
const period: Record<string, unknown> = {
  ...empty,
  periodId: 'p1',
  classId: 'c8',
  sectionId: 'a',
  subjectId: 'maths',
  subjectName: 'Mathematics',
  scheduledTeacherId: 'sita',
  canSubmit: true,
};
/**
 * The id doubles as the first name, which lets the tests name students in requests and on the
 * screen alike.
 */
const student = (studentId: string, roll: string, status: string | null) => ({
  studentId,
  studentFirstName: studentId,
  studentLastName: null,
  studentRollNumber: roll,
  studentGeneratedId: null,
  status,
  remarks: null,
});
/**
 * What identifies a register. The requests for the roster, the save and the substitute all carry
 * these five fields.
 */
const key = { date: '2025-06-02', periodId: 'p1', classId: 'c8', sectionId: 'a', subjectId: 'maths' };

/** A made-up server that stores what the app sends. */
function serve(change: object = {}, students = [student('Bina', '2', 'late'), student('Asha', '1', 'P')]) {
  // The answers read this object anew at each request, so a test can replace `state.period` or set
  // `broken` after the screen has opened.
  const state = { period: { ...period, ...change }, students, broken: false };
  const answers: Parameters<typeof open>[1] = {
    [PERIODS]: () => ({ getMyClassPeriodAttendanceToday: { success: true, message: null, periods: [state.period] } }),
    [ROSTER]: () =>
      state.broken
        ? new Error('Broken')
        : {
            getClassPeriodAttendanceRoster: {
              success: true,
              message: null,
              period: state.period,
              students: state.students,
            },
          },
    // Stores the topic, the remarks and the marks, so that the next load brings back what was
    // saved. A student who is missing in the request ends up without a mark.
    [SAVE]: ({ input }) => {
      const { topic, remarks, students: marks } = input as { [name: string]: string } & { students: PeriodStudent[] };
      state.period = { ...state.period, currentState: 'submitted', session: { ...session, ...counts, topic, remarks } };
      state.students = state.students.map((one) => ({
        ...one,
        status: marks.find(({ studentId }) => studentId === one.studentId)?.status ?? null,
      }));
      return { submitClassPeriodAttendance: { success: true, message: 'Attendance saved.', sessionId: 'x' } };
    },
    [PROXY]: () => ({
      requestClassPeriodExchange: { success: true, message: 'The request waits.', exchangeRequestId: 'e' },
    }),
    // "sita" is also the scheduled teacher of `period`, so the form should offer "hari" alone.
    SearchTeachersForProxy: () => ({
      searchTeachersForProxy: {
        totalCount: 2,
        teachers: ['sita', 'hari'].map((name) => ({
          personalInfoId: name,
          fullName: name,
          profilePicture: null,
          department: null,
        })),
      },
    }),
  };
  return { state, answers };
}
const type = (label: RegExp, text: string) => fireEvent.changeText(screen.getByLabelText(label), text);
const typed = (label: RegExp) => screen.getByLabelText(label).props.value;
/**
 * Reads the rows from their accessibility labels, such as "Asha, Present", in the order in which
 * they are drawn.
 */
const rows = () => labels(/, (Present|Absent|Late)$/);

beforeEach(() => setNow('2025-06-02T04:00:00Z'));

test('a period is marked, reloaded, saved and shown as the server has it', async () => {
  const { state, answers } = serve({ session: { ...session, ...counts } });
  const { asked, client } = await open(<ClassAttendanceScreen />, answers);
  await screen.findByText('1 period');
  await press(/Mathematics/);
  // The server sends Bina first and writes the marks as "late" and "P". The rows are sorted by
  // roll number, and both spellings are understood.
  await waitFor(() => expect(rows()).toEqual(['Asha, Present', 'Bina, Late']));
  expect(asked(ROSTER)).toEqual([{ input: key }]);
  await press(/^Asha/);
  await type(/^Topic/, 'Triangles');
  // Somebody else changes both texts. The topic was typed here and stays as typed, while the
  // untouched remarks take the new value "Quiet".
  state.period = { ...state.period, session: { ...session, ...counts, topic: 'Circles', remarks: 'Quiet' } };
  await act(async () => void (await client.refetchQueries({ include: 'active' })));
  expect([rows()[0], typed(/^Topic/), typed(/^Remarks/)]).toEqual(['Asha, Absent', 'Triangles', 'Quiet']);

  // Somebody else has changed the topic to "Circles" since it was typed here, so nothing is saved.
  await press('Save Attendance');
  await waitFor(() => expect(said).toEqual([expect.stringMatching(/^Not saved: Somebody else/)]));
  // The topic gives way to the one on the server, so that the teacher sees it before replacing it.
  // The mark stays, since nobody else has changed it.
  expect([rows()[0], typed(/^Topic/)]).toEqual(['Asha, Absent', 'Circles']);
  // Puts "Triangles" back. The second save goes through because "Circles" has been shown by now.
  await press('Bring back');
  await press('Save Attendance');
  await waitFor(() => expect(said.at(-1)).toBe('Saved: Attendance saved.\nMathematics'));
  // The students are sent in the order of the server, not in the order of the rows.
  const students = [
    { studentId: 'Bina', status: 'late' },
    { studentId: 'Asha', status: 'absent' },
  ];
  expect(asked(SAVE)).toEqual([{ input: { ...key, topic: 'Triangles', remarks: 'Quiet', students } }]);
  await screen.findByText('Update Attendance');
  screen.getByText('Saved');
  // A tap moves a mark from Present to Absent, then to Late, and then to Present again. This is
  // the last of these steps.
  await press('Mark all Late');
  await press(/^Asha/);
  expect(rows()).toEqual(['Asha, Present', 'Bina, Late']);
});

// The columns are the change to the period, the students, whether the roster fails, and the text
// to wait for. Where the students are undefined, `serve` uses its two default ones.
test.each([
  ['the window is closed', { canSubmit: false }, undefined, false, 'Asha'],
  ['the class is empty', {}, [], false, 'No Students'],
  ['the students did not come', {}, undefined, true, 'Broken'],
])('nothing can be saved when %s', async (_, change, students, broken, shown) => {
  const { state, answers } = serve(change, students);
  state.broken = broken;
  await open(<ClassAttendanceScreen />, answers);
  await screen.findByText('1 period');
  await press(/Mathematics/);
  // Checked before waiting for the roster and once more after it, so that the button isn't enabled
  // in between by what arrives.
  expect(isDisabled('Save Attendance')).toBe(true);
  await screen.findByText(shown);
  expect(isDisabled('Save Attendance')).toBe(true);
});

test('a register that is left open overnight closes, and the list shows the new day', async () => {
  const { answers } = serve();
  const { asked } = await open(<ClassAttendanceScreen />, answers);
  await screen.findByText('1 period');
  await press(/Mathematics/);
  await waitFor(() => expect(rows()).toHaveLength(2));
  await press(/^Asha/);
  // 15 hours after 09:45 it is 00:45 of the next day in Kathmandu.
  await act(async () => jest.advanceTimersByTime(15 * 3_600_000));
  await screen.findByText('Tuesday, June 3, 2025');
  // The message names the register and the day that the lost change belonged to, Jestha 19, not
  // the day that has just begun.
  expect(said).toEqual([
    expect.stringMatching(/^A new school day .* 1 change was left unsaved\nMath.*Jestha 19, 2082$/),
  ]);
  expect([rows(), asked(PERIODS).at(-1)]).toEqual([[], { date: '2025-06-03' }]);
});

test('another teacher is asked to take the period', async () => {
  const { answers } = serve();
  const { asked } = await open(<ClassAttendanceScreen />, answers);
  await screen.findByText('1 period');
  await press(/Mathematics/);
  await press('Set Proxy Teacher');
  // The first press opens the form and the second one sends it. As no teacher is chosen yet, there
  // is a message and no request.
  await press('Set Proxy Teacher');
  expect([said, asked(PROXY)]).toEqual([['Proxy teacher required: Choose a teacher to cover this class.'], []]);

  await press('Choose proxy teacher');
  await screen.findByText('hari');
  expect(screen.queryByText('sita')).toBeNull();
  await press('hari');
  await type(/^Reason/, 'Exam duty');
  // Hiding the form keeps the teacher and the reason. The next press opens it again, and the one
  // after that sends both.
  await press('Hide Proxy Form');
  await press('Set Proxy Teacher');
  await press('Set Proxy Teacher');
  await waitFor(() => expect(said.at(-1)).toBe('Proxy Teacher: The request waits.'));
  expect(asked(PROXY)).toEqual([{ input: { ...key, toTeacherId: 'hari', reason: 'Exam duty' } }]);
  expect(screen.queryByLabelText(/^Reason/)).toBeNull();
});

test('a save that has not arrived is not taken for one at a school that fills in the marks beforehand', async () => {
  const { answers } = serve({}, [student('Asha', '1', 'present')]);
  // The roster already reads "present" before anything is saved, and the save fails as it does
  // without a connection. Marks that match are therefore no proof that the save arrived.
  await open(<ClassAttendanceScreen />, { ...answers, [SAVE]: () => new TypeError() });
  await screen.findByText('1 period');
  await press(/Mathematics/);
  await waitFor(() => expect(rows()).toEqual(['Asha, Present']));
  await press('Save Attendance');
  await waitFor(() => expect(said).toEqual([expect.stringMatching(/^Error: No connection/)]));
});

// The columns are what the server holds as exchange when the button is pressed again, the message
// that follows, and the number of requests in all. If there is an exchange by then, whatever its
// status or teacher, no second request goes out.
test.each<[string, now: object | undefined, told: string, requests: number]>([
  ['was approved', { toTeacherId: 'hari', status: 'approved' }, `Error: ${CHANGED}`, 1],
  ['was rejected by the principal', { toTeacherId: 'hari', status: 'rejected' }, `Error: ${CHANGED}`, 1],
  ['had not arrived', undefined, 'Proxy Teacher: The request waits.', 2],
  [
    'had not arrived before the principal chose somebody else',
    { toTeacherId: 'nirmala', status: 'approved' },
    `Error: ${CHANGED}`,
    1,
  ],
])('pressing again after a request for a substitute that got no answer and %s', async (story, now, told, requests) => {
  // Each case has a period of its own, since the form of a period keeps what was not sent.
  const { state, answers } = serve({ periodId: story });
  // Takes out the two normal answers, to wrap them in ones that can fail.
  const { [PERIODS]: periods, [PROXY]: request } = answers as Record<string, () => object>;
  let isDown = false;
  const { asked } = await open(<ClassAttendanceScreen />, {
    ...answers,
    // The list of periods fails as well while the connection is down. The app then has no way to
    // find out whether the request arrived, and says "Not confirmed".
    [PERIODS]: () => (isDown ? new TypeError() : (periods?.() ?? {})),
    [PROXY]: () => {
      // During the first request there is no second entry yet, so the connection goes down. During
      // the second request the entry exists and the normal answer is given.
      isDown = !asked(PROXY)[1];
      return isDown ? new TypeError() : (request?.() ?? {});
    },
  });
  await screen.findByText('1 period');
  await press(/Mathematics/);
  await press('Set Proxy Teacher');
  await press('Choose proxy teacher');
  await screen.findByText('hari');
  await press('hari');
  await press('Set Proxy Teacher');
  await waitFor(() => expect(said).toEqual([`Not confirmed: ${NO_ANSWER}`]));

  isDown = false;
  const names = 'exchangeId fromTeacherId fromTeacherName toTeacherName reason rejectionReason';
  const none = Object.fromEntries(names.split(' ').map((name) => [name, null]));
  // Without an exchange the server still has the old period, which tells the app that the first
  // request did not arrive.
  if (now) state.period = { ...state.period, exchange: { ...none, ...now } };
  await press('Set Proxy Teacher');
  await waitFor(() => expect(said.at(-1)).toBe(told));
  expect(asked(PROXY)).toHaveLength(requests);
});

// Roll numbers are compared as numbers, so "2" and "2A" come before "10", and those without a
// number come last. By name, "É" sorts as an "e" and small letters mix with capitals.
test('students are sorted by roll number, or by name whatever its capitals', () => {
  const students = [
    ['Ram', '10'],
    ['sita', '2A'],
    ['Hari', '2'],
    ['Édith', 'B'],
    ['anil', ''],
  ].map(([name = '', roll = '']) => student(name, roll, null));
  const order = (by: 'roll' | 'name') => sortStudents(students, by, asSortable).map((one) => one.studentId);
  expect(order('roll')).toEqual(['sita', 'Hari', 'Ram', 'anil', 'Édith']);
  expect(order('name')).toEqual(['anil', 'Édith', 'Hari', 'Ram', 'sita']);
});
