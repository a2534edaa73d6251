/*
 * Renders the screen with a fixed routine and a clock that the tests move by hand. The first test
 * follows one Monday from 10:45 to 11:36 and then opens a lesson; the second one lets the first
 * load fail and the next one succeed with an empty routine.
 */
import { act, screen, waitFor } from '@testing-library/react-native';
import { open, press, setNow } from '@/common/classes/testing';
import { ParentClassRoutineScreen } from './ParentClassRoutineScreen';

// The screen reads the child's id from the route, which doesn't exist in a test, so the mock
// supplies one.
jest.mock('expo-router', () => ({ useLocalSearchParams: () => ({ id: 'asha' }), router: {} }));

/**
 * An empty list of days leaves the subject on every day: Social has none and is shown on Monday.
 */
const subject = (subjectName: string, days: string[] = []) => ({
  subjectId: subjectName,
  subjectName,
  teacherId: subjectName,
  teacherName: `${subjectName} teacher`,
  days,
  classId: null,
  sectionId: null,
});
const period = (periodName: string, startTime: string, endTime: string, ...subjects: object[]) => ({
  periodId: periodName,
  periodName,
  startTime,
  endTime,
  subjects,
});
/**
 * The periods are out of order, and some times have AM or PM while others don't. Sorting the times
 * as text would put '01:15 PM' first, so the order can only come out right if they are read as
 * times.
 */
const routine = {
  routineId: 'r',
  routineName: 'Class 8',
  breakTime: [{ breakTimeId: 'b', breakName: 'Tiffin', startTime: '11:30', endTime: '11:45', breakTime: null }],
  periods: [
    period('Third', '01:15 PM', '02:00 PM', subject('English')),
    period('Nap', '11:30', '12:15', subject('Science')),
    period('Second', '10:45', '11:30', subject('Maths', ['MONDAY']), subject('Nepali', ['TUESDAY'])),
    period('First', '10:00 AM', '10:45 AM', subject('Social')),
  ],
};
/**
 * Returns the names in the order in which they are on the screen. The pattern covers the whole
 * text, so 'Maths teacher' isn't counted as a lesson.
 */
const order = () => screen.getAllByText(/^(Social|Maths|Nepali|Science|English|Tiffin)$/).map((one) => one.children[0]);

test('lessons are sorted by time, and in the minute between two lessons both are marked "Now"', async () => {
  // It is Monday, 10:45, in Kathmandu.
  setNow('2025-06-02T05:00:00Z');
  await open(<ParentClassRoutineScreen />, { GetClassRoutineByParent: () => ({ getClassRoutineByParent: routine }) });
  await screen.findByText('Class 8');
  // Nepali is absent because it is taught on Tuesday. Science and Tiffin both start at 11:30, and
  // the lesson stays ahead of the break.
  expect(order()).toEqual(['Social', 'Maths', 'Science', 'Tiffin', 'English']);
  // Social ends at 10:45 and Maths begins at 10:45, and both ends of a lesson count.
  expect(screen.getAllByText('Now')).toHaveLength(2);
  // One minute later, at 10:46, Social is over and Maths alone is left.
  await act(async () => jest.advanceTimersByTime(60_000));
  expect(screen.getAllByText('Now')).toHaveLength(1);
  // During a break, "Now" marks the class that runs at the same time, and never the break.
  await act(async () => jest.advanceTimersByTime(50 * 60_000));
  // It is 11:36 now. Science runs from 11:30 to 12:15, and Tiffin from 11:30 to 11:45.
  expect(screen.getAllByText('Now')).toHaveLength(1);

  // Nepali has no card today, so it can only be found in the sheet, and it has to be gone once the
  // sheet is closed.
  await press(/Maths/);
  for (const text of ['Maths teacher', 'All Subjects This Period', 'Nepali']) screen.getAllByText(text);
  await press('Close');
  expect(screen.queryByText('Nepali')).toBeNull();
});

test('a routine that failed to load does not look like a day without classes', async () => {
  let down = true;
  setNow('2025-06-02T05:00:00Z');
  await open(<ParentClassRoutineScreen />, {
    GetClassRoutineByParent: () =>
      down
        ? new TypeError()
        : { getClassRoutineByParent: { ...routine, routineName: null, periods: [], breakTime: [] } },
  });
  await screen.findByText('Unable to load schedule');
  // The numbers of classes and breaks are both a dash. A 0 would claim that the day is free.
  expect(screen.getAllByText('—')).toHaveLength(2);
  expect(screen.queryByText('No classes scheduled')).toBeNull();
  down = false;
  await press('Try Again');
  // The second answer has no lessons and no breaks, and this time the empty day is real. Its name
  // is null, so the title falls back to 'Class Schedule'.
  await waitFor(() => screen.getByText('No classes scheduled'));
  screen.getByText('Class Schedule');
});
