// A signed-in teacher in front of a register or a grid, for their tests. Comes before what it tests.
import { onDialog } from '@/ui/testing';

export * from '@/common/testing';
export { said } from '@/ui/testing';

// The package measures what it draws, and here nothing has a size.
jest.mock('@shopify/flash-list', () => ({ FlashList: require('react-native').FlatList }));

const mockTeacher = { id: '' };
jest.mock('@/core/auth', () => ({ useAuth: () => ({ userDetails: { id: mockTeacher.id } }) }));
const mockYear = { academicYearId: '', error: undefined as Error | undefined, refetch: jest.fn() };
jest.mock('@/core/years', () => ({ useCurrentAcademicYear: () => mockYear }));
export const year = mockYear;
jest.mock('@/core/refresh', () => ({ useAppRefresh: () => ({ refreshing: false, refreshApp: async () => {} }) }));

/** Whether the app's questions are answered with no, and what happens while they stand there. */
export const answers = { no: false, meanwhile: () => {} };
let tests = 0;
beforeEach(() => {
  // Nobody has left anything behind.
  mockTeacher.id = `sita ${++tests}`;
  Object.assign(year, { academicYearId: 'year-2082', error: undefined });
  Object.assign(answers, { no: false, meanwhile: () => {} });
  onDialog(({ choices, answer }) => {
    answers.meanwhile();
    answer(answers.no ? 0 : choices.length - 1);
  });
});
