/*
 * Checks how the selector fills, keeps and empties the shared choice of a child, in front of a
 * made-up server. Each test first puts a child into the store and then opens the selector, so that
 * an earlier choice meets a new answer. The tests look at the texts on the screen and at the id
 * that the store holds.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';
import { open as openScreen, press } from '../testing';
import { useParentStudentStore } from './parentStudent';
import { StudentSelector } from './StudentSelector';

const child = (studentId: string, more: object = {}) => ({
  studentId,
  studentGeneratedId: '',
  studentName: `Child ${studentId}`,
  studentClass: '5',
  studentSection: 'A',
  studentRollNumber: '12',
  studentPhotoUrl: '',
  studentPhotoPath: '',
  ...more,
});
const openWith = (getStudentDetailsByParent: object | Error) =>
  openScreen(<StudentSelector />, {
    // An `Error` is passed on bare, since inside an object it would count as data and not as a
    // broken connection.
    GetStudentDetailsByParent: () =>
      getStudentDetailsByParent instanceof Error ? getStudentDetailsByParent : { getStudentDetailsByParent },
  });
const open = (...children: object[]) => openWith({ success: true, message: '', data: children });
const held = () => useParentStudentStore.getState().selectedStudent?.studentId;

test('an only child is chosen at once, in place of a child that was chosen before', async () => {
  useParentStudentStore.setState({ selectedStudent: child('9') as never });
  // Without class, section and roll number there are no details, so the row shows "Tap to change
  // student" instead.
  const { unmount } = await open(child('1', { studentClass: '', studentSection: '', studentRollNumber: '' }));
  expect(await screen.findByText('Tap to change student')).toBeTruthy();
  expect(held()).toBe('1');
  await unmount();
});

test('a parent of several children chooses one on every screen, and a refresh keeps the choice', async () => {
  useParentStudentStore.setState({ selectedStudent: child('2') as never });
  const { client } = await open(child('1'), child('2', { studentSection: '' }), child('3', { studentName: '' }));
  await press('Choose a student');
  // The list is empty until the answer arrives, and that has cleared child 2.
  expect(held()).toBeUndefined();
  expect(screen.getAllByRole('radio')).toHaveLength(3);
  // These are children 1 and 3. Child 2 has no section, so its line is "5 | Roll 12".
  expect(screen.getAllByText('5 - A | Roll 12')).toHaveLength(2);
  // Child 3 has no name to take initials from.
  expect(screen.getByText('ST', { includeHiddenElements: true })).toBeTruthy();

  await fireEvent.press(screen.getByText('Child 2'));
  expect(screen.queryByRole('radio')).toBeNull();
  expect(screen.getByText('5 | Roll 12')).toBeTruthy();
  await act(() => client.refetchQueries({ include: 'active' }));
  expect(held()).toBe('2');
});

test.each([
  ['a parent without children', { success: true, message: '', data: [] }, 'No students linked to your account.'],
  ['a list that could not be loaded', new TypeError('offline'), 'Error loading students.'],
])('%s leaves no child chosen', async (_, getStudentDetailsByParent, text) => {
  useParentStudentStore.setState({ selectedStudent: child('9') as never });
  await openWith(getStudentDetailsByParent);
  expect(await screen.findByText(text)).toBeTruthy();
  expect(held()).toBeUndefined();
});
