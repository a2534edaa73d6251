/*
 * Runs the month screens of students, parents and principals, and the parent's view of today,
 * against answers given by operation name. The builders at the top make the server's replies, and
 * each test passes them to open, often through a variable that it changes later to play a lost
 * connection or a new mark. Time is set before each test, since the expected dates all depend on
 * it. Most checks read what a user would see or hear: texts and the accessibility value of a day.
 */
import '@/common/classes/testing';
import { act, screen, waitFor } from '@testing-library/react-native';
import { type ReactElement, useState } from 'react';
import { later, open, press, setNow } from '@/common/classes/testing';
import { Button } from '@/ui/Button';
import { studentList } from '../overview/testing';
import { AttendanceDetailScreen } from './AttendanceDetailScreen';
import { ParentAttendanceScreen } from './ParentAttendanceScreen';
import { StudentAttendanceDetailScreen } from './StudentAttendanceDetailScreen';
import { StudentOwnAttendanceScreen } from './StudentOwnAttendanceScreen';

// The id in the route is that of the child in the answers below, so the screens that read it find
// Anu Rai. Jest lifts this call above the imports, so the screens already get the replaced router.
jest.mock('expo-router', () => ({ useLocalSearchParams: () => ({ id: 'anu' }), router: { push: jest.fn() } }));

/**
 * The date is a plain day or a full timestamp; both forms occur in the tests.
 */
type Mark = [date: string, status: string];
type Variables = Record<string, unknown>;

/**
 * The average can be a text or a number, as in '84.9' and 90, so that both ways of reading it are
 * tried.
 */
const year = (averageAttendance: string | number | null, missed: number | null = 4) => ({
  success: true,
  message: null,
  data: {
    studentId: 'anu',
    attendance: [],
    averageAttendance,
    totalClassAttended: 40,
    totalClassMissed: missed,
    academicYear: '2082',
  },
});
/**
 * Sends back the year and month that were asked for, so one builder serves every month. Only the
 * exact word "Present" is counted. The attendancePercentage stays at 50 whatever the marks are,
 * and the texts expected below show another share: 3 present of 30 days is 10.0%.
 */
const month = ({ nepaliYear, nepaliMonth }: Variables, marks: Mark[], totalDays = 30) => ({
  success: true,
  message: null,
  data: {
    studentId: 'anu',
    attendance: marks.map(([date, status]) => ({ attendanceId: date, date, status })),
    nepaliYear,
    nepaliMonth,
    present: marks.filter(([, status]) => status === 'Present').length,
    absent: 0,
    late: 0,
    totalDays,
    attendancePercentage: 50,
  },
});
/**
 * Already has the shape of an answer function, so tests pass it on without calling it. Its
 * studentId must stay equal to the id of the mocked route.
 */
const children = () => ({
  getStudentDetailsByParent: {
    success: true,
    message: null,
    data: [
      {
        studentId: 'anu',
        studentGeneratedId: 'K1',
        studentName: 'Anu Rai',
        studentClass: 'Class 8',
        studentSection: 'A',
        studentRollNumber: null,
        studentPhotoUrl: null,
        studentPhotoPath: null,
      },
    ],
  },
});

const OWN_MONTH = 'GetStudentAttendanceByNepaliMonth';
/**
 * Takes the day without leading zeros, such as 2082-2-19, and gives the status that a screen
 * reader would tell. It throws if that day is not on the screen, which is why tests wait for it
 * after a change.
 */
const statusOf = (day: string) => screen.getByLabelText(`Nepali date ${day}`).props.accessibilityValue.text;

// This is 09:45 on 2 June 2025 in Kathmandu, 5 hours 45 minutes ahead of UTC, and the 19th of the
// second month of 2082. The screens therefore open at month 2.
beforeEach(() => setNow('2025-06-02T04:00:00Z'));

test('marks stay on the screen after a failed refresh, below a line that says so', async () => {
  let isCut = false;
  const { client } = await open(<StudentOwnAttendanceScreen />, {
    GetStudentAttendance: () => (isCut ? new TypeError() : { getAttendanceDetailsStudentWise: year(90) }),
    [OWN_MONTH]: (variables) =>
      isCut ? new TypeError() : { getAttendanceByNepaliMonth: month(variables, [['2025-06-02', 'Present']]) },
  });
  await waitFor(() => expect(statusOf('2082-2-19')).toBe('Present'));
  isCut = true;
  // Asks the active queries again, now with the connection cut. The void drops the result, so that
  // the callback of act resolves to nothing.
  await act(async () => void (await client.refetchObservableQueries()));
  await screen.findByText('No connection. Please check the internet and try again.');
  // The mark from the first answer must still be there, although the message about the connection
  // has appeared.
  expect(statusOf('2082-2-19')).toBe('Present');
});

test('every month is asked for once, and a late answer stays with its own month', async () => {
  const warned = jest.spyOn(console, 'warn').mockImplementation();
  // The answer for month 3 is held back until slow.come() is called. Its 32 days tell it apart
  // from the other months, which have 30 here.
  const slow = later({ getAttendanceByNepaliMonth: month({ nepaliYear: 2082, nepaliMonth: 3 }, [], 32) });
  // Marks by month number. The timestamps fall on the next day in Kathmandu: 19:00 UTC on 1 June
  // is 00:45 on 2 June, day 19, and 20:00 UTC on 14 May is 01:45 on 15 May, day 1. "Leave" is not
  // a known status, and "soon" is not a date.
  const answers: Record<number, Mark[]> = {
    1: [['2025-05-14', 'absent']],
    2: [
      ['2025-06-01T19:00:00Z', 'Present'],
      ['2025-05-14T20:00:00Z', 'Present'],
      ['2025-06-03', 'Leave'],
      ['soon', 'Present'],
    ],
    4: [],
  };
  const { asked } = await open(<StudentOwnAttendanceScreen />, {
    GetStudentAttendance: () => ({ getAttendanceDetailsStudentWise: year(90) }),
    [OWN_MONTH]: (variables) =>
      variables.nepaliMonth === 3
        ? slow.promise
        : { getAttendanceByNepaliMonth: month(variables, answers[Number(variables.nepaliMonth)] ?? []) },
  });
  const months = () => asked(OWN_MONTH).map(({ nepaliYear, nepaliMonth }) => `${nepaliYear}-${nepaliMonth}`);

  // The sum is the server's count, which includes the mark dated "soon", while the calendar can
  // place only the other two.
  await screen.findByText('Present: 3 (10.0%)');
  // Day 18 would be marked if the timestamp were read by its UTC date, and day 20 has the mark
  // "Leave", which gives no status.
  expect(['1', '18', '19', '20'].map((day) => statusOf(`2082-2-${day}`))).toEqual([
    'Present',
    'No attendance recorded',
    'Present',
    'No attendance recorded',
  ]);

  await press('Previous month');
  await waitFor(() => expect(statusOf('2082-1-31')).toBe('Absent'));
  await press('Next month');
  screen.getByText('Present: 3 (10.0%)');
  // Coming back to month 2 sent no third request.
  expect(months()).toEqual(['2082-2', '2082-1']);

  await press('Next month');
  screen.getByText('Loading month data...');
  // Moves on while month 3 is still being loaded, so that its answer comes when month 4 is on the
  // screen.
  await press('Next month');
  await screen.findByText('Others: 30 (100.0%)');
  // Were the late answer taken for the month on the screen, the sum would change from 30 to 32
  // days.
  await act(async () => slow.come());
  screen.getByText('Shrawan 2082');
  screen.getByText('Others: 30 (100.0%)');
  await press('Previous month');
  // The answer that came late was kept for month 3 and is shown without another request, as the
  // list of months below proves.
  await screen.findByText('Others: 32 (100.0%)');
  expect(months()).toEqual(['2082-2', '2082-1', '2082-3', '2082-4']);
  expect(warned).toHaveBeenCalledWith('Invalid date in attendance record:', 'soon');
});

/**
 * A new key makes React throw the screen away and mount a fresh one, while everything around it,
 * such as the client, stays. That is the same as leaving the screen and opening it again.
 */
function Visits() {
  const [visit, setVisit] = useState(1);
  return (
    <>
      <Button label="Open again" onPress={() => setVisit(visit + 1)} />
      <StudentOwnAttendanceScreen key={visit} />
    </>
  );
}

test('a month is asked for again when the screen is opened again', async () => {
  // The answer function reads this array at each request, so a mark pushed later is in the next
  // answer only. The share goes from 1 of 30, 3.3%, to 2 of 30, 6.7%.
  const marks: Mark[] = [['2025-06-01', 'Present']];
  await open(<Visits />, {
    GetStudentAttendance: () => ({ getAttendanceDetailsStudentWise: year(90) }),
    [OWN_MONTH]: (variables) => ({ getAttendanceByNepaliMonth: month(variables, marks) }),
  });
  await screen.findByText('Present: 1 (3.3%)');
  marks.push(['2025-06-02', 'Present']);
  await press('Open again');
  await screen.findByText('Present: 2 (6.7%)');
});

// Runs the same tests for three screens. The suffix is added to the names of the operations and of
// their fields, since parents and principals share queries that students do not use. The last text
// is how the warning begins for that reader.
describe.each<[string, () => ReactElement, string, string]>([
  ['a student', StudentOwnAttendanceScreen, '', 'Your attendance is below 85%'],
  ['a parent', AttendanceDetailScreen, 'ForParents', 'Attendance is below 85% for Anu Rai'],
  ['a principal', StudentAttendanceDetailScreen, 'ForParents', "Anu Rai's attendance is below 85%"],
])('%s', (who, Screen, suffix, warning) => {
  const own = who === 'a student';
  // Takes functions instead of values, so that a test can change the answer between two requests.
  // Without an answer for the month, it is one of 30 days without marks.
  const show = (answer: () => object, monthAnswer: () => object | undefined = () => undefined) =>
    open(<Screen />, {
      [`GetStudentAttendance${suffix}`]: () => {
        const data = answer();
        // An error must be handed over bare to count as a failed request; wrapped in the field it
        // would be ordinary data.
        return data instanceof Error ? data : { [`getAttendanceDetailsStudentWise${suffix}`]: data };
      },
      [`GetStudentAttendanceByNepaliMonth${suffix}`]: (variables) =>
        monthAnswer() ?? { [`getAttendanceByNepaliMonth${suffix}`]: month(variables, []) },
      GetStudentDetailsByParent: children,
      GetStudents: () => studentList({ studentId: 'anu', firstName: 'Anu', lastName: 'Rai' }),
    });

  test('is warned below 85 %', async () => {
    await show(() => year('84.9'));
    await screen.findByText(new RegExp(`^${warning}`));
    screen.getByText('84.9%');
  });

  test('reads a year without a missed day', async () => {
    await show(() => year(100, 0));
    await screen.findByText('100%');
    screen.getByText(own ? '0' : 'N/A');
    expect(screen.queryByText('Attendance Warning')).toBeNull();
  });

  // The store is reset after the month was turned, which drops the cached data and asks again. The
  // chosen month must outlast that and not jump back to the current one.
  test('can turn the months even if the year has no figures', async () => {
    const { client } = await show(() => ({ success: true, message: null, data: null }));
    await screen.findByText('जेठ २०८२');
    await press('Previous month');
    screen.getByText('बैशाख २०८२');
    await act(async () => void (await client.resetStore()));
    screen.getByText('बैशाख २०८२');
  });

  test('can go on when the records could not be loaded', async () => {
    let answer: object = new TypeError('Network request failed');
    await show(() => answer);
    // The student's screen keeps the calendar when only the year fails: 30 days without marks are
    // all "Others". The two other screens offer a second attempt instead.
    if (own) {
      await screen.findByText('Attendance data unavailable');
      screen.getByText('Others: 30 (100.0%)');
      return;
    }
    await screen.findByText('Try Again');
    answer = year(85);
    await press('Try Again');
    await screen.findByText('85%');
    // An average of exactly 85 is not below the limit, so no warning follows.
    expect(screen.queryByText('Attendance Warning')).toBeNull();
  });
});

test('a month that could not be loaded says so, until it comes', async () => {
  let lost = true;
  await open(<StudentOwnAttendanceScreen />, {
    GetStudentAttendance: () => ({ getAttendanceDetailsStudentWise: year(90) }),
    [OWN_MONTH]: (variables) =>
      lost ? new Error('Broken') : { getAttendanceByNepaliMonth: month(variables, [['2025-06-01', 'Present']]) },
  });
  await screen.findByText('This month could not be loaded');
  // A failed month must not look like one of 30 days without a record.
  expect(screen.queryByText(/Others/)).toBeNull();
  lost = false;
  await press('Try Again');
  await screen.findByText('Present: 1 (3.3%)');
});

test('a pressed day tells both dates and its mark until the month changes', async () => {
  await open(<AttendanceDetailScreen />, {
    GetStudentAttendanceForParents: () => ({ getAttendanceDetailsStudentWiseForParents: year(90) }),
    GetStudentAttendanceByNepaliMonthForParents: (variables) => ({
      getAttendanceByNepaliMonthForParents: month(variables, [['2025-06-01', 'ABSENT']]),
    }),
    GetStudentDetailsByParent: children,
  });
  // The server's "ABSENT" is shown as "Absent", so the case of the word does not matter. 1 June
  // 2025 is day 18 of month 2.
  await waitFor(() => expect(statusOf('2082-2-18')).toBe('Absent'));
  await press('Nepali date 2082-2-18');
  for (const text of ['2082-02-18 B.S.', 'June 1, 2025 A.D.', 'Absent']) screen.getByText(text);
  await press('Next month');
  // The chosen day belongs to the month that was left, so its details must go with it.
  expect(screen.queryByText('Selected Date')).toBeNull();
});

/**
 * 04:05 UTC is 09:50 in Kathmandu, the time that the first case expects.
 */
const IN = { inStatus: 'PRESENT', inTime: '2025-06-02T04:05:00Z' };
// Each record overrides the empty one in the test, and an empty list of texts means that the card
// must not appear. Zero minutes on campus is a real value and gives "0h 0m", unlike null, and 452
// minutes are 7 times 60 plus 32.
test.each<[string, Variables, string[]]>([
  ['arrived', { ...IN }, ['PRESENT', '09:50 AM', 'Pending', 'Not recorded']],
  ['left at once', { ...IN, minutesOnCampus: 0 }, ['Time on campus: 0h 0m']],
  ['left', { ...IN, outStatus: 'EARLY_LEAVE', minutesOnCampus: 452 }, ['EARLY_LEAVE', 'Time on campus: 7h 32m']],
  ['has only the times of yesterday', { ...IN, inTime: '2025-06-01T04:05:00Z' }, []],
  ['goes to a school that does not record the times', { ...IN, mode: 'SINGLE' }, []],
])('the times of today for a child that %s', async (_, record, texts) => {
  await open(<ParentAttendanceScreen />, {
    GetStudentDetailsByParent: children,
    GetStudentDualAttendanceToday: () => ({
      getStudentDualAttendanceToday: {
        mode: 'DUAL',
        inStatus: null,
        outStatus: null,
        inTime: null,
        outTime: null,
        minutesOnCampus: null,
        ...record,
      },
    }),
  });
  await screen.findByText('Anu Rai');
  // Where no card is expected there is no text to wait for, so the clock is moved on by 100 ms to
  // let the answer arrive. Otherwise the check below could pass merely because it came too early.
  if (texts.length) await screen.findByText('Today at school');
  else await act(() => jest.advanceTimersByTimeAsync(100));
  expect(screen.queryByText('Today at school') !== null).toBe(texts.length > 0);
  for (const text of texts) screen.getByText(text);
});

test('a day at school that could not be loaded says so on the card of the child', async () => {
  // The query for the day at school gets no answer function here, and that is what makes it fail
  // while the child itself loads.
  await open(<ParentAttendanceScreen />, { GetStudentDetailsByParent: children });
  await screen.findByText('The day at school could not be loaded.');
});
