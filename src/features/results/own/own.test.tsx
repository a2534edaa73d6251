/*
 * Tests the result screens of students and parents as a whole, with made-up answers in place of
 * the server. Each test sets the route parameters, and the academic year if it matters, then opens
 * a screen with answers keyed by operation name and looks for texts. The helpers `subject`, `row`
 * and `exam` fill in the fields of an answer, so that a test names only what it is about.
 */
import { act, screen, waitFor } from '@testing-library/react-native';
import { open } from '@/common/testing';
import { ParentResultDetail } from './ParentResultDetail';
import { StudentResultDetail } from './StudentResultDetail';

/**
 * Jest moves `jest.mock` calls above the imports and lets their factories use outer variables only
 * if the names start with `mock`. The value is read at each call of the hook, so a test can assign
 * new parameters before it opens a screen.
 */
let mockParams: Record<string, string> = {};
jest.mock('expo-router', () => ({ useLocalSearchParams: () => mockParams, router: {} }));
jest.mock('@/core/auth', () => ({ useAuth: () => ({ userDetails: { id: 'maya' } }) }));
jest.mock('@/core/refresh', () => ({ useAppRefresh: () => ({ refreshing: false, refreshApp: async () => {} }) }));
let mockYear = {};
jest.mock('@/core/years', () => ({ useCurrentAcademicYear: () => mockYear }));
// The last test replaces the year with an error; setting it anew before each test keeps that from
// reaching another one.
beforeEach(() => {
  mockYear = { academicYearId: 'y', loading: false };
});

/**
 * The theory mark of 0 is there to make the 'Theory' row disappear, and the practical mark is a
 * text to cover marks that don't come as numbers.
 */
const subject = (subjectName: string, subjectOrder: number, marks = {}) => ({
  subjectId: subjectName,
  subjectName,
  subjectCode: null,
  subjectOrder,
  isNonCredit: false,
  theoryObtainMark: 0,
  practicalObtainMark: '20',
  totalMark: '20',
  theoryGrade: null,
  practicalGrade: 'A',
  totalGrade: 'A',
  theoryGradePoint: null,
  practicalGradePoint: 3.65,
  theoryCreditHour: 3,
  practicalCreditHour: 1,
  totalGradePoint: null,
  weightedGradePoint: 0,
  percentage: 80,
  ...marks,
});
/**
 * Art has place 2 and Maths place 1, so the list is out of order on purpose and the screen has to
 * sort it.
 */
const row = (studentId: string, totalMarks: number | null) => ({
  studentId,
  studentGeneratedId: null,
  studentName: studentId,
  rollNumber: '7',
  boardNumbers: [],
  subjects: [subject('Art', 2), subject('Maths', 1)],
  totalMarks,
  totalGrade: 'A',
  totalGradePoint: 3.25,
  percentage: null,
  rank: 1,
  sectionRank: null,
  classRank: 0,
});

const exam = (examinationId: string, examinationName: string) => ({
  examinationId,
  examinationName,
  examinationType: null,
  examinationStatus: null,
  examinationStartDate: null,
  examinationEndDate: null,
  examinationYear: null,
  resultV2Enabled: false,
});

test('a result that the school keeps back is removed from the screen and the phone, and stays away without a connection', async () => {
  mockParams = { id: 'e' };
  let answer: object | Error = { success: true, message: null, ledger: row('Maya', 512.5) };
  const { client } = await open(<StudentResultDetail />, {
    // `answer` is read at each request, so assigning a new one and reloading changes what the
    // server says.
    GetStudentResultLedger: () => (answer instanceof Error ? answer : { resultLedgerStudent: answer }),
  });
  const reload = () => act(async () => void (await client.refetchObservableQueries()));
  await screen.findByText('512.50');
  // Fails unless exactly one text is 'N/A' as a whole; the 'GP: N/A' of the subjects doesn't
  // match.
  screen.getByText('N/A');
  expect(screen.getAllByText(/^(Art|Maths)$/).map((one) => one.children.join(''))).toEqual(['Maths', 'Art']);
  expect(screen.queryByText('Theory')).toBeNull();

  answer = { success: false, message: 'Ask at the office.', ledger: null };
  await reload();
  await screen.findByText('Ask at the office.');
  // The cache holds the raw number, not the formatted '512.50', so the search is for '512.5'.
  expect(JSON.stringify(client.cache.extract())).not.toContain('512.5');
  // `fetch` rejects with a TypeError when there is no connection. The refusal must outlast it,
  // which `useWithheld` does by keeping the held message while the request has an error.
  answer = new TypeError();
  await reload();
  screen.getByText('Ask at the office.');
  expect(screen.queryByText('512.50')).toBeNull();

  answer = { success: true, message: null, ledger: row('Maya', 500) };
  await reload();
  await screen.findByText('500.00');
  // After a failed reload the result stays, and a message says why it may be old.
  answer = new TypeError();
  await reload();
  await screen.findByText(/^No connection/);
  screen.getByText('500.00');
});

test('a parent sees only the result of the own child, or that there is none', async () => {
  // The wrong names in this address are not shown.
  mockParams = { id: 'e', examName: 'Finals', studentId: 'Bina', studentName: 'Anu Rai' };
  // The totals tell the rows apart: '2.00' on the screen means Bina's result and '1.00' would be
  // Anu's. Chet, the third child, has no row.
  const rows = [row('Anu', 1), row('Bina', 2)];
  const children = ['Anu', 'Bina', 'Chet'].map((name) => ({
    studentId: name,
    studentGeneratedId: null,
    studentName: `${name} Rai`,
    studentClass: null,
    studentSection: null,
    studentRollNumber: null,
    studentPhotoUrl: null,
    studentPhotoPath: null,
  }));
  const answers = {
    GetStudentDetailsByParent: () => ({ getStudentDetailsByParent: { success: true, message: null, data: children } }),
    // The address calls the examination 'Finals', but its id 'e' belongs to 'First Term', so the
    // name must come from this list.
    GetStudentExaminationsForParent: () => ({
      getStudentExaminationsForParent: [exam('d', 'Finals'), exam('e', 'First Term')],
    }),
    ResultLedgerParent: () => ({
      resultLedgerParent: { success: true, message: null, total: 2, totalPages: 1, ledger: rows },
    }),
  };
  const { unmount } = await open(<ParentResultDetail />, answers);
  await screen.findByText('2.00');
  screen.getByText('First Term');
  screen.getByText('Bina Rai • Roll: 7');
  expect(screen.queryByText('1.00')).toBeNull();
  // Without this the texts of the first screen could still be found after the second one opens.
  await unmount();

  mockParams = { id: 'e', studentId: 'Chet' };
  await open(<ParentResultDetail />, answers);
  await screen.findByText("Chet Rai's result for this examination is not available yet.");
});

test('when the children or the years can not be loaded, the screen says that, and not that there is no result', async () => {
  mockParams = { id: 'e' };
  const { unmount } = await open(<ParentResultDetail />, {
    GetStudentDetailsByParent: () => new Error('No children now'),
  });
  await screen.findByText('No children now');
  expect(screen.queryByText('No Result Found')).toBeNull();
  await unmount();

  // Without a year the plain query is skipped, so the screen has to show the error of the year
  // itself. The empty list of requests below proves that no ledger was asked for.
  mockYear = { academicYearId: '', loading: false, error: new Error('No years now') };
  const { asked } = await open(<StudentResultDetail />);
  await waitFor(() => screen.getByText('No years now'));
  expect(asked('GetStudentResultLedger')).toEqual([]);
});
