/*
 * Runs the details screen against a scripted server, to check what it shows and sends while the
 * record changes elsewhere. `openDetails` puts the list's record into the route parameters and
 * answers the search through a function. So a test can hold an answer back, change it between two
 * reads or turn it into an error. Messages from the dialogs are then read from `said`.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { open, press } from '@/common/testing';
import { agree, onDialog, said } from '@/ui/testing';
import { PrincipalStudentDetailsScreen } from './PrincipalStudentDetailsScreen';
import { record } from './testing';

/**
 * Jest lifts the `jest.mock` calls above the imports, and their factories may use an outside
 * variable if its name begins with `mock`. The object is shared by the tests, and `openDetails`
 * overwrites both of its entries.
 */
const mockParams: Record<string, string> = {};
jest.mock('expo-router', () => ({ router: {}, useLocalSearchParams: () => mockParams }));
jest.mock('@/core/auth', () => ({ useAuth: () => ({ userDetails: { role: 'Principal' } }) }));
jest.mock('@/core/refresh', () => ({ useAppRefresh: () => ({ refreshing: false, refreshApp: async () => {} }) }));

type Server = { found: () => object; saved?: () => object };
async function openDetails({ found, saved }: Server, handed: object = record('s2')) {
  Object.assign(mockParams, { id: 's2', details: JSON.stringify(handed) });
  return open(<PrincipalStudentDetailsScreen />, {
    SearchStudentProfile: async () => {
      const rows = await found();
      // An error goes back bare and not as rows, so a test can play a lost connection.
      return rows instanceof Error ? rows : { searchStudentProfile: rows };
    },
    GetClassList: () => ({ classrooms: [] }),
    GetSectionList: () => ({ sectionsByClassId: [] }),
    GetGroupList: () => ({ groupsByClassId: [] }),
    UpdateStudentFromList: saved ?? (() => ({ UpdateStudentFromList: { success: true, message: null } })),
  });
}
beforeEach(() => onDialog(agree));
const type = (label: string, text: string) => fireEvent.changeText(screen.getByLabelText(label), text);

test('an open form takes in what a colleague has corrected, and keeps what the user has typed', async () => {
  // The promise below puts its own `done` in here as soon as it is created, so `come` is ready
  // before the screen opens.
  let come = (_rows: object) => {};
  let rows: object = new Promise<object>((done) => {
    come = done;
  });
  // `rows` is looked up at each request, so a later assignment changes what the next read finds.
  const { asked } = await openDetails({ found: () => rows });
  await press('Edit');
  await type('Roll Number', '26');
  // The search returns other students before this one.
  const others = [record('s20', { phone: '20' }), record('s2', { phone: '9811111111' })];
  // The first answer arrives after the typing, so the form was opened with the record from the
  // list and has to take in the new phone number.
  await act(async () => come(others));
  await waitFor(() => expect(screen.getByLabelText('Phone').props.value).toBe('9811111111'));
  expect(screen.getByLabelText('Roll Number').props.value).toBe('26');

  // Somebody else corrects the record while the form is open.
  rows = [record('s2', { phone: '9822222222' })];
  // Saving reads the record again. The message therefore carries 9822222222, although the form
  // last showed 9811111111.
  await press('Save Changes');
  await waitFor(() => expect(said).toEqual(['Student updated: Student updated successfully.']));
  const [{ input }] = asked('UpdateStudentFromList') as [{ input: object }];
  expect(input).toMatchObject({ studentId: 's2', phone: '9822222222', rollNumber: '26' });
  expect(screen.queryByLabelText('Roll Number')).toBeNull();
});

test('what is typed while a save is running is not there in the next form', async () => {
  const saved = () => {
    // The server's answer types into the form that is still open, by calling the field's handler
    // in the middle of the save.
    screen.getByLabelText('Phone').props.onChangeText('9822222222');
    return { UpdateStudentFromList: { success: true, message: null } };
  };
  await openDetails({ found: () => [record('s2')], saved });
  await press('Edit');
  await type('Phone', '9811111111');
  await press('Save Changes');
  await waitFor(() => expect(said).toHaveLength(1));
  await press('Edit');
  // The test leaves open which number the new form shows, as long as it is not the late text.
  expect(screen.getByLabelText('Phone').props.value).not.toBe('9822222222');
});

test('nothing is saved over a record that could not be read, and the form keeps its text', async () => {
  const { asked } = await openDetails({ found: () => new TypeError('offline') });
  // The search has failed, so this name can come just from the record that the list handed over.
  expect(await screen.findByText('Asha Rai')).toBeTruthy();
  await press('Edit');
  await type('Phone', '1');
  await press('Save Changes');
  await waitFor(() => expect(said).toEqual([expect.stringMatching(/^Update failed: No connection/)]));
  // The read before the save fails too, and so no update may have been asked for.
  expect(asked('UpdateStudentFromList')).toEqual([]);
  expect(screen.getByLabelText('Phone').props.value).toBe('1');
});

test('nobody else is shown in place of a student who is not found', async () => {
  // The route asks for s2, while both the list's record and the server's answer are s20. Neither
  // may be shown.
  await openDetails({ found: () => [record('s20')] }, record('s20'));
  expect(await screen.findByText('Student profile unavailable')).toBeTruthy();
  expect(screen.queryByRole('button', { name: /Edit|Reset/ })).toBeNull();
});
