/*
 * Runs the whole student home against prepared answers, under a fake clock, and checks what a
 * person would see or hear. The first test covers the change of day, and the others cover
 * failures, retries, saved data and the remembered view. The fixtures fit together: their days,
 * dates and null values are chosen so that a wrong time zone or a missing fallback changes the
 * expected texts.
 */
import AsyncStorage from '@react-native-async-storage/async-storage';
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { press, setZone } from '@/common/testing';
import { nextSignIn } from '@/data/signIn';
import { HomeScreen } from './HomeScreen';
import { openHome } from './testing';

// It is Monday evening in London and Tuesday morning at the school.
beforeEach(() => {
  setZone('Europe/London');
  // 20:00 UTC is 01:45 on Tuesday in Nepal, which is 5 hours 45 minutes ahead. A day taken from
  // the device's zone would give Monday's lessons.
  jest.useFakeTimers({ now: new Date('2027-01-04T20:00:00Z') });
});
// Gives the real clock back, so that the fake one doesn't outlive its test.
afterEach(() => jest.useRealTimers());

/**
 * A subject without days is taught daily: English has none, and is expected on Tuesday and on
 * Wednesday.
 */
const subject = (subjectName: string, ...days: string[]) => ({
  subjectId: subjectName,
  subjectName,
  teacherId: 't1',
  teacherName: 'Sita Sharma',
  days,
  classId: 'c1',
  sectionId: 's1',
});
/**
 * The number becomes the first digit of the hour, so 2 gives 20:00 to 20:45. The 30:00 of period 3
 * is no real hour, and is expected on the screen as it stands.
 */
const period = (at: number, ...subjects: object[]) => ({
  periodId: `p${at}`,
  periodName: `Period ${at}`,
  startTime: `${at}0:00`,
  endTime: `${at}0:45`,
  subjects,
});
/**
 * On Tuesday this leaves Science and English, since Nepali is only for Monday. The break without a
 * start and the period without an end check that no "null" is shown.
 */
const getClassRoutine = {
  routineId: 'r1',
  routineName: '',
  breakTime: [{ breakTimeId: 'b1', breakName: 'Tiffin', startTime: null, endTime: null, breakTime: '30' }],
  periods: [
    period(1, subject('Nepali', 'MONDAY')),
    period(2, subject('Maths', 'MONDAY', 'WEDNESDAY'), subject('Science', 'TUESDAY')),
    { ...period(3, subject('English')), endTime: null },
  ],
};
/**
 * The number is the id and also the day of the month, so a higher number is a newer notice.
 */
const notice = (at: number, priority: string | null) => ({
  noticeId: `n${at}`,
  title: `Notice ${at}`,
  content: 'Please read.',
  category: '',
  priority,
  targetAudience: [],
  startDate: null,
  endDate: null,
  createdAt: `2027-01-0${at}T19:00:00Z`,
  selectiveClass: [],
});
/**
 * Four notices, one more than the board shows, so the count and the number of cards can be told
 * apart.
 */
const getStudentNotification = {
  success: true,
  message: null,
  data: [notice(4, 'HIGH'), notice(3, null), notice(2, 'low'), notice(1, 'medium')],
};
/**
 * The first date can't be read and must be passed over. The second is the day in London and the
 * third the day in Nepal, so "Present" proves that the school's day was used.
 */
const getAttendanceDetailsStudentWise = {
  success: true,
  message: null,
  data: {
    studentId: 's1',
    attendance: [
      { attendanceId: 'a0', status: 'late', date: 'soon' },
      { attendanceId: 'a1', status: 'absent', date: '2027-01-04' },
      { attendanceId: 'a2', status: 'present', date: '2027-01-05' },
    ],
    averageAttendance: 0,
    totalClassAttended: 0,
    totalClassMissed: 0,
    academicYear: null,
  },
};
const answers = { getSchoolServices: [], getClassRoutine, getStudentNotification, getAttendanceDetailsStudentWise };

/**
 * Reads the spoken labels of the figures. A card that holds a retry button has no such label, and
 * is missing from the result.
 */
const figures = () =>
  screen.getAllByLabelText(/: .*, (Attendance|Today|Unread)$/).map((one) => one.props['aria-label']);
/**
 * In the order of the screen: the hero comes first, so the next lesson is listed twice, there and
 * in the timeline.
 */
const titles = () => screen.getAllByText(/^(Nepali|Maths|Science|English|Tiffin)$/).map((one) => one.children[0]);

test('a student sees the lessons and the attendance of the day in Nepal, and other lessons after midnight', async () => {
  await openHome(<HomeScreen />, answers, { user: { schoolName: 'Himal School' } });
  await screen.findByText('Notice 4');
  expect(titles()).toEqual(['Science', 'Science', 'English', 'Tiffin']);
  expect(screen.getByText('Period 2 · 20:00 – 20:45')).toBeTruthy();
  expect(screen.getByText('Period 3 · 30:00  ·  Sita Sharma')).toBeTruthy();
  expect(screen.queryByText(/null/)).toBeNull();
  // A string must match the whole text, so the hero's "NEXT CLASS" isn't counted.
  expect(screen.getAllByText('NEXT')).toHaveLength(1);
  expect(figures()).toEqual(['Today: Present, Attendance', 'Periods: 2, Today', 'Notices: 4, Unread']);
  expect(screen.getAllByText(/^(HIGH|Notice|low|medium)$/).map((one) => one.children[0])).toEqual([
    'HIGH',
    'Notice',
    'low',
  ]);
  expect(screen.getByText('1h ago')).toBeTruthy();

  // One day later it is 01:45 on Wednesday in Nepal, when period 2 is Maths.
  await act(() => jest.advanceTimersByTime(24 * 3_600_000));
  expect(titles()).toEqual(['Maths', 'Maths', 'English', 'Tiffin']);
});

test("tiles can be pressed at once if the list of the school's features has failed to load", async () => {
  // Queries by role skip what is hidden from screen readers, so the result is null while the tiles
  // are still waiting.
  const tile = () => screen.queryByRole('button', { name: 'Exam Routine' });
  // Nobody remembers the features from a test before.
  nextSignIn();
  // A promise that never settles keeps the list of features loading.
  const features = { getSchoolServices: new Promise(() => {}) };
  const { unmount } = await openHome(<HomeScreen />, { ...answers, ...features });
  await screen.findByText('Notice 4');
  expect(tile()).toBeNull();
  await unmount();

  await openHome(<HomeScreen />, { ...answers, getSchoolServices: new Error('Closed') });
  await screen.findByText('Notice 4');
  expect(tile()).toBeTruthy();
});

test('each part that failed can be loaded again on its own, and a failed reload keeps what was shown', async () => {
  // This object is changed in place later on: filling it lets the next requests succeed, and
  // emptying it makes them fail.
  const school: Record<string, unknown> = { getSchoolServices: [] };
  const { requests, client } = await openHome(<HomeScreen />, school);
  expect(await screen.findByText('Your schedule could not be loaded.')).toBeTruthy();
  expect(figures()).toEqual(['Periods: —, Today', 'Notices: —, Unread']);
  expect(screen.queryByText(/No Classes Today|No notices available/)).toBeNull();

  Object.assign(school, answers);
  // Forgets the first requests, so that only the retries are counted below.
  requests.length = 0;
  await press('Try Again: Attendance');
  expect(await screen.findByLabelText('Today: Present, Attendance')).toBeTruthy();
  for (const button of screen.getAllByRole('button', { name: 'Try Again' })) await fireEvent.press(button);
  await screen.findByText('Notice 4');
  expect(titles()).toEqual(['Science', 'Science', 'English', 'Tiffin']);
  // Each query was sent once, so no retry loaded another part again. The order doesn't matter,
  // hence the sorting.
  expect(requests.map(([operation]) => operation).sort()).toEqual([
    'GetClassRoutine',
    'GetStudentAttendance',
    'GetStudentNotification',
  ]);

  for (const name of Object.keys(school)) delete school[name];
  await act(() => client.refetchQueries({ include: 'active' }));
  expect(screen.getByText('Notice 4')).toBeTruthy();
  expect(figures()).toEqual(['Today: Present, Attendance', 'Periods: 2, Today', 'Notices: 4, Unread']);
});

test('the saved data of the last visit show before any answer comes', async () => {
  const { cache, unmount } = await openHome(<HomeScreen />, answers);
  await screen.findByText('Notice 4');
  const saved = cache.extract();
  await unmount();

  const never = new Promise(() => {});
  // No request is ever answered here, so whatever shows must come from the saved cache.
  await openHome(<HomeScreen />, Object.fromEntries(Object.keys(answers).map((name) => [name, never])), { saved });
  expect(screen.getByText('Notice 4')).toBeTruthy();
  expect(figures()).toEqual(['Today: Present, Attendance', 'Periods: 2, Today', 'Notices: 4, Unread']);
  expect(screen.queryByText('Homework')).toBeNull();
});

test('the chosen view of the tiles is there again at the next visit', async () => {
  // Some of these words also occur outside the headings, such as "Attendance" on a figure, so the
  // test compares two counts and expects no fixed number.
  const headings = () => screen.queryAllByText(/^(Attendance|Exam|Result|Curriculum|Others)$/, { exact: true }).length;
  const view = (name: string) => screen.getByRole('radio', { name });
  const first = await openHome(<HomeScreen />, answers);
  expect(view('Current')).toBeChecked();
  const tilesAlone = headings();
  await fireEvent.press(view('Category'));
  expect(headings()).toBeGreaterThan(tilesAlone);
  await first.unmount();

  await openHome(<HomeScreen />, answers);
  // The stored view is read asynchronously, so the switch may show the default for a moment.
  await waitFor(() => expect(view('Category')).toBeChecked());
  expect(await AsyncStorage.getItem('homeQuickAccessView')).toBe('category');
});
