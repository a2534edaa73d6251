/*
 * Renders the three overview screens of attendance with made-up answers and checks the words on
 * the screen as well as the requests that went out. `open` takes a map from the name of an
 * operation to a function that gives its answer, and `asked` returns the variables of the requests
 * sent under a name, in order. The answer functions read variables of the test, so a test can
 * change these halfway to let a later request bring something else. An operation that was given no
 * answer fails, and some tests rely on that to show a part that could not be loaded.
 */
import '@/common/classes/testing';
import { act, screen, waitFor } from '@testing-library/react-native';
import { GET_CLASS_LIST } from '@/api/principal';
import { later, open, press, setNow, settled } from '@/common/classes/testing';
import { AttendanceAnalyticsScreen } from './AttendanceAnalyticsScreen';
import { ClassAttendanceLedgerScreen } from './ClassAttendanceLedgerScreen';
import { ClassTeacherWiseAttendanceScreen } from './ClassTeacherWiseAttendanceScreen';

jest.mock('expo-router', () => ({ router: { push: jest.fn() } }));

const today = '2025-06-02';
// 04:00 UTC is 09:45 in Kathmandu, so the school day is June 2 in both time zones.
beforeEach(() => setNow(`${today}T04:00:00Z`));

const DAY = 'GetStudentsAttendanceClassTeacherWise';
/**
 * Without a second argument the student has no record at all. With null there is a record whose
 * mark is empty.
 */
const student = (studentFirstName: string, status?: string | null) => ({
  studentId: studentFirstName,
  studentFirstName,
  studentLastName: null,
  studentRollNumber: null,
  studentGeneratedId: null,
  attendance: status === undefined ? [] : [{ attendanceId: null, status }],
});

test('the register of a class is never asked for with a section of another class', async () => {
  // The sections of class b are held back until `slow.come()`, so that the test can look at the
  // time between the choice of a class and the arrival of its sections.
  const slow = later({ sectionsByClassId: [{ sectionId: 'b1', sectionName: 'B1' }] });
  let classes = ['a', 'b'];
  const { asked, client } = await open(<ClassTeacherWiseAttendanceScreen />, {
    GetClassList: () => ({
      classrooms: classes.map((classId) => ({
        classId,
        className: `Class ${classId}`,
        sectionIds: [],
        subjectIds: [],
      })),
    }),
    GetSectionList: ({ classId }) =>
      classId === 'b'
        ? slow.promise
        : { sectionsByClassId: ['a1', 'a2'].map((id) => ({ sectionId: id, sectionName: id })) },
    // The marks exist for today alone. Any other day has the same five students without records,
    // which brings up the message that nothing is recorded.
    [DAY]: ({ date }) => ({
      getStudentsAttendanceClassTeacherWise: {
        success: true,
        message: null,
        data: [
          student('Asha', 'LATE'),
          student('Bina', 'a'),
          student('Chet'),
          student('Dil', 'n'),
          student('Esha', 'excused'),
        ].map((one) => (date === today ? one : { ...one, attendance: [] })),
      },
    }),
  });
  const choose = async (filter: string, option: string) => {
    await press(filter);
    await press(option, 'radio');
  };
  await screen.findByText('Asha');
  // `getByText` throws when a text occurs more than once, so these three words stand for one
  // student each and leave two of the five for "Absent".
  for (const word of ['Late', 'Not Marked', 'Excused']) screen.getByText(word);
  expect(screen.getAllByText('Absent')).toHaveLength(2);
  expect(screen.queryByText(/^No attendance is recorded/)).toBeNull();

  await choose('Section', 'a2');
  await choose('Section', 'All sections');
  await press('Previous day');
  await screen.findByText(/^No attendance is recorded for this day/);
  await choose('Class', 'Class b');
  // Until here a request for class b with no section, or with a section of class a, would have
  // been sent too early and would show up as an extra entry below.
  await act(async () => slow.come());
  await waitFor(() => expect(asked(DAY)).toHaveLength(5));
  // "All sections" is sent as a null section. That choice belongs to class a and does not carry
  // over: class b starts with its own first section, while the chosen day stays.
  expect(asked(DAY).map(({ date, classId, sectionId }) => [date, classId, sectionId])).toEqual([
    [today, 'a', 'a1'],
    [today, 'a', 'a2'],
    [today, 'a', null],
    ['2025-06-01', 'a', null],
    ['2025-06-01', 'b', 'b1'],
  ]);

  await choose('Section', 'B1');
  // Class b disappears from the school while its section B1 is chosen. The screen has to move to
  // class c and to the first section of that class, a1.
  classes = ['c'];
  await act(async () => void (await client.refetchQueries({ include: [GET_CLASS_LIST] })));
  await waitFor(() => expect(asked(DAY).at(-1)).toMatchObject({ classId: 'c', sectionId: 'a1' }));
});

test('classes that could not be loaded can be asked for again, and nobody is told to select one', async () => {
  // No answers are given, so even the list of classes fails, and "Select a class" would ask for
  // something that can't be done.
  await open(<ClassTeacherWiseAttendanceScreen />);
  await screen.findByText('No answer to GetClassList');
  screen.getByRole('button', { name: 'Try Again: Class' });
  expect(screen.queryByText('Select a class')).toBeNull();
});

/**
 * The operation that brings the teachers, which depends on the role. Both give the same rows under
 * different field names.
 */
const LIST = { ADMIN: 'GetAllTeacherAttendance', others: 'GetPaginatedTeacherAttendance' };
/**
 * The date may be a plain day or a moment. The moment 2025-06-01T19:00:00Z below is 00:45 on June
 * 2 in Kathmandu.
 */
const day = (attendanceDate: string, status: string) => ({ attendanceDate, status });
/** Four teachers: present today, absent today, not here yet, and one whose only record is of another day. */
const teachers = [
  [day('2025-06-01', 'absent'), day('2025-06-02', 'present')],
  [day('2025-06-01T19:00:00Z', 'absent')],
  [day('2025-06-02', 'Not done yet')],
  [day('2025-06-01', 'present')],
].map((attendance, index) => ({ teacherId: `t${index}`, fullName: null, photo: null, customId: null, attendance }));
const more = { attendanceId: null, hasPunchedIn: null, hasPunchedOut: null, puchInTime: null, punchOutTime: null };
const rows = teachers.map((one) => ({ ...one, attendance: one.attendance.map((record) => ({ ...more, ...record })) }));

// A rate up to 1 is read as a fraction, so 0.853 gives 85% and 1 gives 100%, while 85.3 is taken
// as a percentage already. Capitals in the name of the role make no difference.
test.each([
  ['Admin', 0.853, '85%', LIST.ADMIN],
  ['administrator', 1, '100%', LIST.ADMIN],
  ['superAdmin', 85.3, '85%', LIST.others],
  ['Staff', null, '0%', LIST.others],
])('the analytics of the role %s with a rate of %p', async (role, rate, text, list) => {
  // This has to happen before the screen is opened, since the role decides which list of teachers
  // is asked for.
  jest.requireMock('@/core/auth').useAuth = () => ({ userDetails: { id: 'x', role } });
  const { asked } = await open(<AttendanceAnalyticsScreen />, {
    GetPrincipalDashboardSummary: () => ({
      getPrincipalDashboardSummary: {
        totalStudents: null,
        totalTeachers: null,
        totalStaff: null,
        courseCompletionPercentage: null,
        todayStudentAttendanceRate: rate,
        todayTeacherAttendanceRate: 12,
        pendingLeaveRequests: null,
      },
    }),
    [LIST.ADMIN]: () => ({ getAllTeacherAttendance: rows }),
    [LIST.others]: () => ({ getAllTeacherAttendanceForPrincipal: rows }),
  });
  await screen.findByText(text);
  await screen.findByText('Unable to load analytics.');
  // Takes the first text in the parent of each label, which is the figure. It depends on the
  // figure being drawn before its label in the same parent.
  const figures = ['Total', 'Present', 'Absent', 'Unmarked'].map(
    (label) =>
      screen.getByText(label).parent?.children.map((child) => (child as { children: unknown[] }).children[0])[0],
  );
  expect(figures).toEqual(['4', '2', '1', '1']);
  // Just one of the two lists may have been asked for, whatever the role.
  expect(Object.values(LIST).filter((one) => asked(one).length)).toEqual([list]);
});

test('the percentage of present students is worked out from the counts', async () => {
  // 1 of 148 is 0.68%, which rounds to 1%. Counting the late students as present would give 3%,
  // and leaving out the unmarked ones 25%.
  const stats = { totalStudents: 148, totalPresent: 1, totalAbsent: 0, totalLate: 3, totalUnmarked: 144 };
  await open(<AttendanceAnalyticsScreen />, {
    GetDaywiseAttendanceAnalytics: () => ({
      getDaywiseAttendanceAnalytics: { success: true, message: null, stats },
    }),
  });
  await screen.findByText('144');
  screen.getByText('1%');
});

test('figures that could not be loaded are not shown as zero', async () => {
  await open(<AttendanceAnalyticsScreen />);
  await screen.findByText(/^Unable to load/);
  expect(screen.getAllByText('—')).toHaveLength(2);
  expect(screen.queryByText(/^0/)).toBeNull();
});

test('the ledger asks for the chosen days, and keeps its periods when a reload fails', async () => {
  // Nearly all fields are null, so that the card has to fall back on "Subject" and "-".
  const period = {
    date: today,
    periodId: 'p1',
    periodName: null,
    startTime: null,
    endTime: null,
    classId: null,
    className: 'Class 8',
    sectionId: null,
    sectionName: null,
    subjectId: null,
    subjectName: null,
    scheduledTeacherName: null,
    actualTeacherName: null,
    currentState: null,
    exchange: null,
    session: null,
  };
  const totals = {
    scheduledPeriods: 205,
    completedPeriods: 0,
    missedPeriods: 0,
    exchangedPeriods: 0,
    teacherWiseTaughtCount: null,
  };
  // While this is set, it takes the place of the answer, and a returned error makes the request
  // fail.
  let refusal: Error | undefined;
  const { asked } = await open(<ClassAttendanceLedgerScreen />, {
    GetClassPeriodAttendanceLedger: () =>
      refusal ?? { getClassPeriodAttendanceLedger: { success: true, message: null, totals, records: [period] } },
  });
  await screen.findByText('Class 8');
  for (const text of ['The first 1 of 205', 'Subject', today, 'Scheduled: -', 'Taught by: -']) screen.getByText(text);
  await press(/^Select Start Date/);
  await press('1 जेष्ठ 2082');
  await press('Confirm');
  // The first day of Jestha 2082 is 2025-05-15. Opening the calendar and picking the day add no
  // requests of their own, so there are two in all.
  await waitFor(() => expect(asked('GetClassPeriodAttendanceLedger')).toHaveLength(2));
  expect(asked('GetClassPeriodAttendanceLedger')).toEqual([
    { filters: { startDate: today, endDate: today, limit: 100 } },
    { filters: { startDate: '2025-05-15', endDate: today, limit: 100 } },
  ]);

  // Lets the second load end first, so that the refusal belongs to the press on "Refresh".
  await settled();
  refusal = new Error('Closed for today');
  await press('Refresh');
  await screen.findByText('Closed for today');
  screen.getByText('Class 8');
});
