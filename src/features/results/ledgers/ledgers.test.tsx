/*
 * Renders `TeacherResultLedger` with made-up server answers and checks what the teacher sees and
 * what goes into the PDF. The answers are functions keyed by the name of the operation, so a test
 * can change the outcome between two requests. Sign-in, academic year, printing, files and sharing
 * are replaced by mocks. `isLost` and `mockCanShare` are shared switches that the first test sets
 * step by step, so the order of its steps matters.
 */
import { act, screen, waitFor } from '@testing-library/react-native';
import { open, press } from '@/common/testing';
import { TeacherResultLedger } from './TeacherResultLedger';

jest.mock('expo-router', () => ({ router: { push: jest.fn() } }));
// The "&" in the school's name is there to check that the heading of the PDF is escaped.
jest.mock('@/core/auth', () => ({ useAuth: () => ({ userDetails: { id: 'maya', schoolName: 'Tom & Jerry' } }) }));
/**
 * Jest moves `jest.mock` calls above the imports and lets their factories use outer variables only
 * if the names begin with "mock".
 */
const mockYear = { academicYear: { academicYear: '2083' }, academicYearId: 'y', loading: false };
jest.mock('@/core/years', () => ({ useCurrentAcademicYear: () => mockYear }));
const mockPrint = jest.fn(async ({ html }: { html: string }) => ({ uri: `file:${html.length}` }));
const mockShare = jest.fn(async () => {});
let mockCanShare = true;
// The arrow function puts off reading `mockPrint` until something is printed. The factory itself
// runs during the imports, when the constant has no value yet.
jest.mock('expo-print', () => ({ printToFileAsync: (options: { html: string }) => mockPrint(options) }));
// Just enough of a file to follow its address: the parts are joined with "/", and a move takes
// over the address of the target. That is how the shared file comes to be
// "cache/class-result-ledger.pdf".
jest.mock('expo-file-system', () => ({
  Paths: { cache: 'cache' },
  File: class {
    uri: string;
    constructor(...parts: string[]) {
      this.uri = parts.join('/');
    }
    async move(there: { uri: string }) {
      this.uri = there.uri;
    }
  },
}));
jest.mock('expo-sharing', () => ({
  isAvailableAsync: async () => mockCanShare,
  shareAsync: (...sent: []) => mockShare(...sent),
}));

const fine = { success: true, message: null };
const assignment = { classId: 'c', className: 'Class 8', sectionId: 'a', sectionName: 'A', academicYearId: 'y' };
const ASSIGNMENT = 'GetMyClassTeacherAssignment';
/**
 * Two students are special: number 3 has a name with an apostrophe and a tag, to test escaping,
 * and number 60 has the roll number "2A", to test sorting.
 */
const student = (at: number) => ({
  studentId: `${at}`,
  studentGeneratedId: null,
  studentName: at === 3 ? "O'Neil <b>" : `Student ${at}`,
  rollNumber: at === 60 ? '2A' : `${at}`,
  totalMarks: 45.5,
  totalGrade: 'A',
  totalGradePoint: 4,
  percentage: 85.5,
  rank: null,
  subjects: [],
});
/**
 * Runs from 60 down to 1, so the rows come out in order only if the ledger sorts them.
 */
const students = Array.from({ length: 60 }, (_, at) => student(60 - at));
let isLost = false;
const sheet = {
  [ASSIGNMENT]: () => ({ getMyClassTeacherAssignment: { ...fine, data: assignment } }),
  GetExamsByYear: () => ({
    findExamsByYear: { ...fine, exams: [{ examId: 'e', examName: 'First Term', resultV2Enabled: false }] },
  }),
  // Page 1 with a limit of 50 starts at 0 and gives students 60 to 11; page 2 starts at 50 and
  // gives the last ten. Since 0 is falsy, `isLost` makes only the later page fail, and the first
  // still appears on the screen.
  ResultLedgerTeacherSummary: ({ page, limit }: Record<string, unknown>) => {
    const first = (Number(page) - 1) * Number(limit);
    if (first && isLost) return new TypeError();
    const rows = students.slice(first, first + Number(limit));
    return { resultLedgerTeacherSummary: { ...fine, total: '60', totalPages: 2, students: rows } };
  },
};

// Three presses, three outcomes: a lost second page prevents the PDF, a device that can't share
// gets it printed but not shared, and at last it is printed and shared.
test('the PDF of the grade sheet has every student of the class, or is not made', async () => {
  isLost = true;
  const { asked } = await open(<TeacherResultLedger />, sheet);
  await screen.findByText('Student 60');
  await press('Download PDF');
  await screen.findByText('The PDF could not be made. Please try again.');
  expect(mockPrint).not.toHaveBeenCalled();

  isLost = false;
  mockCanShare = false;
  await press('Download PDF');
  await waitFor(() => expect(mockPrint).toHaveBeenCalledTimes(1));
  expect(mockShare).not.toHaveBeenCalled();
  mockCanShare = true;
  await press('Download PDF');
  await waitFor(() => expect(mockShare).toHaveBeenCalledTimes(1));
  const [uri, options] = mockShare.mock.calls[0] as unknown as [string, object];
  expect(options).toMatchObject({ mimeType: 'application/pdf', dialogTitle: 'Download class-result-ledger.pdf' });
  expect(asked('ResultLedgerTeacherSummary')[0]).toEqual({ examId: 'e', page: 1, limit: 50, academicYearId: 'y' });

  // The second call, because the first PDF was printed while sharing was unavailable.
  const html = mockPrint.mock.calls[1][0].html;
  expect(uri).toBe('cache/class-result-ledger.pdf');
  // The header row has `th` cells and so doesn't match. Each tag becomes a bar, which makes an
  // empty cell visible: "||1||||Student 1" is the roll number 1, an empty student ID and the name.
  const rows = [...html.matchAll(/<tr><td>.*?<\/tr>/g)].map(([row]) => row.replace(/<\/?t[rd]>/g, '|'));
  // In the grade sheet "2A" stands between 1 and 2, unlike in the subject ledger, where roll
  // numbers with letters come first.
  expect([rows.length, ...rows.slice(0, 4)]).toEqual([
    60,
    '||1||||Student 1||45.5||A||4.0||85.50%||||',
    '||2A||||Student 60||45.5||A||4.0||85.50%||||',
    '||2||||Student 2||45.5||A||4.0||85.50%||||',
    '||3||||O&#039;Neil &lt;b&gt;||45.5||A||4.0||85.50%||||',
  ]);
  expect(html).toContain('<h1>Tom &amp; Jerry</h1>');
  expect(html).toContain('Academic Year: 2083 | Exam: First Term | Class: Class 8 | Section: A');
});

test('a teacher without a class sees only the subject ledger, and is told if the class could not be loaded', async () => {
  const rest = {
    GetTeacherAssignedClasses: () => ({ getTeacherAssignedClasses: { ...fine, classes: [] } }),
    GetExamsByYear: sheet.GetExamsByYear,
    GetAssignedClasses: () => ({ getAssignedClasses: { ...fine, classes: [] } }),
  };
  // The server did answer here, it just has no class for this teacher. So neither the tabs nor the
  // failure line may appear.
  const none = { getMyClassTeacherAssignment: { success: false, message: 'No class teacher', data: null } };
  const { unmount } = await open(<TeacherResultLedger />, { ...rest, [ASSIGNMENT]: () => none });
  await screen.findByText('No subject assignments found for this academic year.');
  expect(screen.queryByRole('tab')).toBeNull();
  expect(screen.queryByText(/grade sheet/)).toBeNull();
  await unmount();

  // The handler reads this variable at each request, so the new value below is what "Try Again"
  // receives. `[ASSIGNMENT]` must come after `...sheet`, which has an entry of the same name.
  let answer: object = new Error('Closed');
  await open(<TeacherResultLedger />, { ...rest, ...sheet, [ASSIGNMENT]: () => answer });
  await screen.findByText('Your grade sheet could not be loaded. Closed');
  answer = sheet[ASSIGNMENT]();
  await act(async () => press('Try Again'));
  // The grade sheet is selected as soon as the tabs appear, although the subject ledger was on the
  // screen until then.
  await screen.findByRole('tab', { name: 'Grade Sheet', selected: true });
});
