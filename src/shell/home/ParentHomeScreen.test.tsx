/*
 * Renders the parent's home with canned server answers, keyed by the name of the query, and checks
 * what a parent can read on it. The table of cases varies only the children and the routine, since
 * those two decide the hero, the schedule and the figures. The second test opens the screen three
 * times and hands the cache of the first run to the last, to prove that attendance is not read
 * from it.
 */
import { screen } from '@testing-library/react-native';
import { ParentHomeScreen } from './ParentHomeScreen';
import { openHome } from './testing';

/**
 * The name serves as the id too, so two children of one family need different names: the
 * attendance rows use the id as their key.
 */
const child = (studentName: string, studentClass: string | null, studentSection: string | null) => ({
  studentId: studentName,
  studentGeneratedId: '',
  studentName,
  studentClass,
  studentSection,
  studentRollNumber: '',
  studentPhotoUrl: null,
  studentPhotoPath: null,
});
/**
 * Without arguments this is a successful answer with an empty list, which the screen treats
 * differently from a failed request.
 */
const listed = (...data: object[]) => ({ success: true, message: null, data });
/**
 * An empty `days` still counts as a lesson of today, as the first case expects 1 period. 'NEVER'
 * matches no day, so that case expects 0.
 */
const lesson = (days: string[]) => ({
  subjectId: 's',
  subjectName: 'Science',
  teacherId: '',
  teacherName: '',
  days,
  classId: '',
  sectionId: '',
});
const routine = (...subjects: object[]) => ({
  routineId: '',
  routineName: '',
  breakTime: [],
  periods: [{ periodId: 'p', periodName: 'Period 1', startTime: '10:00', endTime: '10:45', subjects }],
});

const family = listed(child('Anisha Thapa', '5', 'A'), child('Ashok Thapa', '2', 'B'));
/**
 * Spread before the answers of a case, so a case can override it. The children and the routine are
 * left out on purpose: a case that doesn't answer them expects the failure texts.
 */
const quiet = { getSchoolServices: [], getParentNotification: listed(), getTodayAttendanceForAllChildren: listed() };

// The last pair holds the figures for children and periods. '0' means that the number is known to
// be none, '—' that it could not be found out.
test.each([
  [
    'follows the first child',
    { getStudentDetailsByParent: family, getClassRoutineByParent: routine(lesson([])) },
    ['Anisha Thapa', 'Class 5 · A', "Anisha Thapa's Day", 'Period 1 · 10:00–10:45'],
    ['2', '1'],
  ],
  [
    'shows a day without classes',
    {
      getStudentDetailsByParent: listed(child('Anisha', null, null)),
      getClassRoutineByParent: routine(lesson(['NEVER'])),
    },
    ['Class — · ', 'No Classes Today', 'Enjoy the day!'],
    ['1', '0'],
  ],
  [
    'says that no child is linked',
    { getStudentDetailsByParent: listed() },
    ['Your Children', "Today's Schedule", 'No Student Linked'],
    ['0', '0'],
  ],
  [
    'says that the children could not be loaded',
    {},
    ["Today's Schedule", 'Something went wrong', 'Try Again'],
    ['—', '—'],
  ],
  [
    'says that the child is not enrolled',
    { getStudentDetailsByParent: family, getClassRoutineByParent: new Error('Student is not enrolled') },
    ['Schedule Unavailable', 'Your child is not enrolled in any class yet.'],
    ['2', '0'],
  ],
  [
    'says that there is no routine',
    { getStudentDetailsByParent: family, getClassRoutineByParent: new Error('No routine') },
    ['Schedule Unavailable', 'No routine assigned yet. Please contact your school admin.'],
    ['2', '0'],
  ],
  [
    'says that the routine could not be loaded',
    { getStudentDetailsByParent: family },
    ['Schedule Unavailable', 'No connection. Please check the internet and try again.', 'Try Again'],
    ['2', '—'],
  ],
])("a parent's home %s", async (_what, answers, texts, [children, periods]) => {
  await openHome(<ParentHomeScreen />, { ...quiet, ...answers });
  // Waiting for the texts comes first, because the labels below are read at once and would
  // otherwise show the state before the answers.
  for (const text of texts) expect(await screen.findByText(text)).toBeTruthy();
  expect(screen.getByLabelText(`Children: ${children}, Enrolled`)).toBeTruthy();
  expect(screen.getByLabelText(`Periods: ${periods}, Today`)).toBeTruthy();
});

test('the attendance of today is shown when there is some, and never comes from saved data', async () => {
  const mark = (studentName: string, status: string) => ({ studentId: studentName, studentName, status });
  const marks = listed(mark('Anisha Thapa', 'absent'), mark('Ashok Thapa', ''));
  const { unmount, cache } = await openHome(<ParentHomeScreen />, {
    ...quiet,
    getTodayAttendanceForAllChildren: marks,
  });
  expect(await screen.findByText('absent')).toBeTruthy();
  // The empty status of the second child must turn into words, not into an empty pill.
  expect(screen.getByText('Not Marked')).toBeTruthy();
  const saved = cache.extract();
  await unmount();

  await openHome(<ParentHomeScreen />, { ...quiet, getStudentDetailsByParent: listed() });
  // Wait for the settled screen first. Before that the section is missing anyway, and its absence
  // would prove nothing.
  await screen.findByText('No Student Linked');
  expect(screen.queryByText('Today Attendance')).toBeNull();
  await unmount();

  // Attendance has no answer here, so the rows come from the children. The second child's name is
  // looked up because the hero and the schedule name only the first.
  await openHome(<ParentHomeScreen />, { getStudentDetailsByParent: family }, { saved });
  expect(await screen.findByText('Today Attendance')).toBeTruthy();
  screen.getByText('Ashok Thapa');
  expect(screen.queryByText('absent')).toBeNull();
});
