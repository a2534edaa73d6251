/*
 * Renders the exam screens for students and parents against faked server answers, and calls the
 * grouping and colour functions of `./routine` directly. `open` takes one handler for each
 * operation name and gives back `asked`, which lists the variables sent, and `client`, which can
 * repeat the queries. The clock is set before each test, since the examinations have fixed dates.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';
import { router } from 'expo-router';
import { useParentStudentStore } from '@/common/people/parentStudent';
import { open, press, setNow } from '@/common/testing';
import { ParentExamRoutineDetail } from './ExamRoutine';
import { type ExamScheduleEntry, groupRoutineByDay, subjectColour } from './routine';
import { ParentExamRoutine, StudentExamRoutine } from './schedules';

// Jest lifts these mocks above the imports, so the screens get the fakes. A factory replaces the
// whole module: an export that isn't listed here is undefined for the screens.
jest.mock('expo-router', () => ({ useLocalSearchParams: () => ({ id: 'first' }), router: { push: jest.fn() } }));
jest.mock('@/core/auth', () => ({ useAuth: () => ({ userDetails: { id: 'maya' } }) }));
jest.mock('@/core/refresh', () => ({ useAppRefresh: () => ({ refreshing: false, refreshApp: async () => {} }) }));

// This is 09:45 in Kathmandu on the same date, months after the examinations of March 2025 that
// the tests use.
beforeEach(() => setNow('2025-06-02T04:00:00Z'));

const exam = (examinationId: string, examinationStatus: string | null = null) => ({
  examinationId,
  examinationName: `Exam ${examinationId}`,
  examinationType: 'TERMINAL',
  examinationStatus,
  examinationStartDate: '2025-03-10',
  examinationEndDate: '2025-03-12',
  examinationYear: '2081',
  resultV2Enabled: false,
});

test('a student sees every examination with its days, and how many are still to come', async () => {
  // The five examinations share the same past dates, so differences between the counts can come
  // only from the status. The mixed capitals check that case doesn't matter, and the total of 5
  // exceeds 2 upcoming plus 1 done because some states belong to neither.
  const statuses = ['upcoming', 'Ongoing', null, 'cancelled', 'Postponed'];
  await open(<StudentExamRoutine />, {
    // The position in the list serves as the id, so "Exam 3" is the cancelled one, which must
    // still open its routine.
    GetStudentExaminations: () => ({ getStudentExaminations: statuses.map((status, at) => exam(`${at}`, status)) }),
  });
  await screen.findByLabelText('Total: 5, Exams');
  screen.getByLabelText('Upcoming: 2, Scheduled');
  screen.getByLabelText('Done: 1, Completed');
  screen.getByText('Postponed');
  expect(screen.getAllByText('Falgun 26, 2081')).toHaveLength(5);
  await fireEvent.press(screen.getByText('Exam 3'));
  expect(router.push).toHaveBeenCalledWith({ pathname: '/(mainScreen)/exam-schedule/[id]', params: { id: '3' } });
});

test('a parent sees the examinations of the chosen child or else of the first, and no "There is no exam" after a failure', async () => {
  const child = (studentId: string) => ({
    studentId,
    studentGeneratedId: null,
    studentName: `Child ${studentId}`,
    studentClass: null,
    studentSection: null,
    studentRollNumber: null,
    studentPhotoUrl: null,
    studentPhotoPath: null,
  });
  // Both handlers read this at the time of each request, so changing it turns failures into
  // answers without rendering the screen anew.
  let lost = true;
  const { asked } = await open(<ParentExamRoutine />, {
    GetStudentDetailsByParent: () =>
      lost
        ? new Error('The school is closed')
        : { getStudentDetailsByParent: { success: true, message: null, data: ['anu', 'bina'].map(child) } },
    GetStudentExaminationsForParent: () =>
      lost ? new Error('The school is closed') : { getStudentExaminationsForParent: [exam('a', 'finished')] },
  });
  await screen.findByText('The school is closed');
  // The list of children failed, so nothing is known about examinations yet, and the text for an
  // empty list would be untrue.
  expect(screen.queryByText('There is no exam')).toBeNull();
  lost = false;
  await press('Try Again');
  await screen.findByText('Exam a');
  screen.getByText('Child anu');
  // The store is changed from outside React, so `act` is needed to let the screen render again
  // before the next check.
  await act(async () => useParentStudentStore.setState({ selectedStudent: child('bina') }));
  await screen.findByText('Child bina');
  // Exactly two requests are expected. None was sent while the children were unknown, which proves
  // that the empty placeholder id never reaches the server.
  expect(asked('GetStudentExaminationsForParent')).toEqual([{ studentId: 'anu' }, { studentId: 'bina' }]);
});

const paper = (subjectName: string, examDate: string | null, startTime: string | null, more = {}) =>
  ({
    subjectName,
    examDate,
    startTime,
    endTime: null,
    isHoliday: false,
    subjectId: null,
    holidayName: null,
    theoryFullMark: null,
    practicalFullMark: null,
    ...more,
  }) as ExamScheduleEntry;

test('papers stand under the day before `examDate`, sorted by time, however that is written', () => {
  // In minutes, 9:00 is 540, and both 01:00 PM and 13:00 are 780, so Science stays before English
  // as given. Art falls on May 10 too, since 18:15 UTC is midnight in Kathmandu, and comes last
  // for want of a time.
  const given = [
    paper('Science', '2024-05-10', '01:00 PM'),
    paper('Lost', 'soon', '09:00'),
    paper('Maths', '2024-05-10', '9:00'),
    paper('Art', '2024-05-09T18:15:00Z', null),
    paper('English', '2024-05-10', '13:00'),
    paper('Nepali', '2024-05-09', '12:00'),
  ];
  // Keeps the given order for the check below that grouping doesn't sort the caller's own array.
  const before = [...given];
  expect(
    groupRoutineByDay(given).map(({ entries, classes: _, ...day }) => [day, entries.map((one) => one.subjectName)]),
  ).toEqual([
    [{ label: 'Baisakh 26, 2081', weekday: 'Wednesday' }, ['Nepali']],
    [{ label: 'Baisakh 27, 2081', weekday: 'Thursday' }, ['Maths', 'Science', 'English', 'Art']],
    [{ label: 'Invalid Date', weekday: '' }, ['Lost']],
  ]);
  expect(given).toEqual(before);

  const ofClass = (name: string, className: string, sectionName?: string) =>
    paper(name, '2024-05-10', '9:00', { className, sectionName });
  // With equal times the classes keep the order in which they first appear, so "8 · B" precedes "8
  // · A". The blank class name of Dance leads to the fallback.
  const [{ classes }] = groupRoutineByDay(
    [ofClass('Maths', '8', 'B'), ofClass('Dance', ''), ofClass('English', '8', 'A'), ofClass('Art', '8', 'B')],
    { separator: ' · ', fallback: 'General' },
  );
  expect(classes.map(({ label, entries }) => [label, entries.map((one) => one.subjectName)])).toEqual([
    ['8 · B', ['Maths', 'Art']],
    ['General', ['Dance']],
    ['8 · A', ['English']],
  ]);
});

test('a subject always has the same colour', () => {
  const places = ['0', '1', '2', '3', '4', '5', '6', '7'];
  // The palette holds its own indexes, so the result shows the place chosen. For "abc" the hash is
  // (97 × 31 + 98) × 31 + 99 = 96354, and 96354 modulo 8 is 2. An empty name has the hash 0.
  expect(['', 'abc', 'Nepali', 'English'].map((name) => subjectColour(name, places))).toEqual(['0', '2', '3', '0']);
});

test('a routine counts holidays and shows full marks of 0, and an empty one differs from a missing one and from a failure', async () => {
  // Without a return value the mock answers undefined, which the screen must show as a failure.
  // The later steps give it real answers.
  const answer = jest.fn();
  const { client } = await open(<ParentExamRoutineDetail />, { GetExamRoutineForStudentClass: answer });
  await screen.findByText('Unable to load routine');

  const routine = (schedules: ExamScheduleEntry[]) => ({
    getExamRoutineForStudentClass: {
      examRoutineId: 'r',
      examType: null,
      noticeDescription: null,
      holidayCount: 1,
      startDate: null,
      endDate: null,
      schedules,
    },
  });
  // Repeats the active queries on the same mounted screen, so each step also checks the change
  // from the state before it.
  const again = async (data: object) => {
    answer.mockReturnValue(data);
    await act(async () => void (await client.refetchObservableQueries()));
  };
  await again({ getExamRoutineForStudentClass: null });
  await screen.findByText('No Exam Routine Found');
  await again(routine([]));
  await screen.findByText('No Exams Scheduled');
  // A mark of 0 must be shown as 0, while a missing one becomes a dash. One paper and one holiday
  // must give the figure 2, so the holiday is counted. The paper of March 10 stands under March 9,
  // a Sunday.
  await again(
    routine([
      paper('Maths', '2025-03-10', '09:00', { theoryFullMark: 0 }),
      paper('Holi', '2025-03-11', null, { isHoliday: true }),
    ]),
  );
  await screen.findByText('Holi');
  screen.getByText('Theory: 0');
  screen.getByText('Practical: -');
  expect(screen.getAllByText('2')).toHaveLength(2);
  screen.getByText('Falgun 25, 2081');
  screen.getByText('Sunday');
});
