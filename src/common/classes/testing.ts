// For tests of registers and grids: signs a teacher in. Import it before the screen that is tested, because it mocks modules.
import { onDialog } from '@/ui/testing';

export * from '@/common/testing';
export { said } from '@/ui/testing';

const mockTeacher = { id: '' };
jest.mock('@/core/auth', () => ({ useAuth: () => ({ userDetails: { id: mockTeacher.id } }) }));
const mockYear = { academicYearId: '', error: undefined as Error | undefined, refetch: jest.fn() };
jest.mock('@/core/years', () => ({ useCurrentAcademicYear: () => mockYear }));
export const year = mockYear;
jest.mock('@/core/refresh', () => ({ useAppRefresh: () => ({ refreshing: false, refreshApp: async () => {} }) }));

/** How tests answer the app's dialogs: `no` declines them, and `meanwhile` runs while one is open. */
export const answers = { no: false, meanwhile: () => {} };
let tests = 0;
beforeEach(() => {
  // A new teacher for each test, so that no unsaved marks of an earlier test come back.
  mockTeacher.id = `sita ${++tests}`;
  Object.assign(year, { academicYearId: 'year-2082', error: undefined });
  Object.assign(answers, { no: false, meanwhile: () => {} });
  onDialog(({ choices, answer }) => {
    answers.meanwhile();
    answer(answers.no ? 0 : choices.length - 1);
  });
});
