/*
 * The tests render screens of this feature through `open`, which takes the answers to queries
 * under their operation names, and then press and type as a person would. The answers are
 * functions, so a test can change what a later request gets, or hold an answer back. The rules of
 * a complaint are checked without a screen, by calling `complaintErrors`. The selected child lives
 * in a store outside the screens, so the complaint tests set that store themselves where its value
 * matters.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { Linking } from 'react-native';
import { open, press, said } from '@/common/classes/testing';
import { useParentStudentStore } from '@/common/people/parentStudent';
import { complaintErrors, EMPTY_COMPLAINT } from './complaint';
import { HelpScreen } from './HelpScreen';
import { ParentComplaintApp } from './ParentComplaintApp';
import { ParentObservationsScreen } from './ParentObservationsScreen';

/**
 * Children differ just in ID and name: `child('anu')` is shown as "anu Rai", the text that the
 * tests press and compare.
 */
const child = (studentId: string) => ({
  studentId,
  studentName: `${studentId} Rai`,
  studentClass: '5',
  studentSection: 'A',
  studentRollNumber: '1',
  studentGeneratedId: null,
  studentPhotoUrl: null,
  studentPhotoPath: null,
});
const family = (...ids: string[]) => ({
  getStudentDetailsByParent: { success: true, message: null, data: ids.map(child) },
});

test('a parent filters observations by child and kind, and a failure does not look like an empty list', async () => {
  // Both requests fail at first. The answers read these flags at the time of the request, so
  // clearing one before "Try Again" lets the retry succeed.
  const lost = { family: true, list: true };
  const { asked } = await open(<ParentObservationsScreen />, {
    GetStudentDetailsByParent: () => (lost.family ? new Error('No children now') : family('anu', 'bina')),
    GetParentStudentObservations: () =>
      lost.list ? new Error('No list now') : { getParentStudentObservations: { observations: [], total: 0 } },
  });
  await screen.findByText('No children now');
  lost.family = false;
  await press('Try Again');
  await screen.findByText('No list now');
  // A failed request must not claim that there are no observations. That text may appear after the
  // server has really answered with an empty list.
  expect(screen.queryByText('No observations released')).toBeNull();
  lost.list = false;
  await press('Try Again');
  await screen.findByText('No observations released');
  await fireEvent.press(screen.getByText('bina Rai'));
  await fireEvent.press(screen.getByText('Concern'));
  const page = { page: 1, limit: 50 };
  // The last three requests are compared, which leaves out the one that failed. They show the
  // retry for the first child, then the change of child, then the kind added while the child
  // stays.
  await waitFor(() =>
    expect(asked('GetParentStudentObservations').slice(-3)).toEqual([
      { ...page, studentId: 'anu' },
      { ...page, studentId: 'bina' },
      { ...page, studentId: 'bina', type: 'concern' },
    ]),
  );
});

test('the unfolded answer is remembered by its place in the filtered list', async () => {
  await open(<HelpScreen />);
  const opened = () => screen.queryAllByRole('button', { expanded: true }).length;
  await fireEvent.press(screen.getByText('How do I track my progress?'));
  expect(opened()).toBe(1);
  const search = (text: string) => fireEvent.changeText(screen.getByLabelText('Search for help...'), text);
  await search('PASSWORD');
  screen.getByText('How do I change my password?');
  // The search hides the unfolded answer but doesn't forget it: once the search is empty again,
  // the count returns to 1.
  expect(opened()).toBe(0);
  await search('');
  expect(opened()).toBe(1);
  await search('no such words');
  screen.getByText('No results found');
});

test('a complaint needs valid contacts and all its fields except the priority', () => {
  // `EMPTY_COMPLAINT` gives eight errors for the nine fields that `whole` lists below. The
  // priority is the one that may be missing.
  expect(Object.keys(complaintErrors(EMPTY_COMPLAINT))).toHaveLength(8);
  // These values are valid but close to the limits: ten digits between dashes, spaces around the
  // e-mail address, and a description whose 3 letters and 7 spaces make exactly 10 characters.
  const whole = {
    parentName: 'Krishna',
    contactNumber: '98-4123-4567',
    email: ' k@family.example ',
    studentName: 'Anu',
    studentClass: '5',
    complaintType: 'Other',
    priority: 'low',
    subject: 'Bus',
    description: 'bus       ',
  };
  expect(complaintErrors(whole)).toEqual({});
  // The country code makes 13 digits, the domain has no dot, and "Late" has 4 characters.
  expect(
    complaintErrors({ ...whole, contactNumber: '+977 9841234567', email: 'k@family', description: 'Late' }),
  ).toEqual({
    contactNumber: 'Please enter a valid 10-digit phone number',
    email: 'Please enter a valid email address',
    description: 'Description must be at least 10 characters long',
  });
  // Ten spaces would be long enough, but a blank description counts as missing, so the other
  // message is expected.
  expect(complaintErrors({ ...whole, description: ' '.repeat(10) })).toEqual({
    description: 'Description is required',
  });
});

test('a complaint becomes a mail draft, and the record of a child that comes late does not replace typed text', async () => {
  // The store outlives a screen, so a child selected earlier would otherwise fill the form here.
  useParentStudentStore.setState({ selectedStudent: null });
  let come = (_: object) => {};
  await open(<ParentComplaintApp />, {
    GetStudentDetailsByParent: () =>
      new Promise<object>((done) => {
        // Keeps the resolver, so that the test can type a name first and let the record arrive
        // afterwards.
        come = done;
      }),
  });
  const type = (label: string, text: string) => fireEvent.changeText(screen.getByLabelText(label), text);
  await type('Student Name', 'Anu (the younger one)');
  // The untouched class takes its value from the record, while the typed name stays.
  await act(async () => come(family('anu')));
  await waitFor(() => expect(screen.getByLabelText('Class/Grade').props.value).toBe('5'));
  expect(screen.getByLabelText('Student Name').props.value).toBe('Anu (the younger one)');

  await type('Parent/Guardian Name', 'Krishna');
  await type('Contact Number', '9841234567');
  await type('Email Address', 'k@family.example');
  await type('Subject/Title', 'Bus & driver');
  await type('Detailed Description', 'The bus is late.');
  await press('Complaint Type');
  await fireEvent.press(screen.getByText('Transportation'));

  // The first attempt to open the mail app fails and the later ones succeed, so one test covers
  // both messages.
  const openURL = jest.spyOn(Linking, 'openURL').mockRejectedValueOnce(new Error('No app')).mockResolvedValue();
  jest.spyOn(console, 'warn').mockImplementation(() => {});
  await press('Submit Complaint');
  await waitFor(() => expect(said[0]).toMatch(/^Error: No mail app could be opened. Please write to complaints@/));
  expect(screen.getByLabelText('Detailed Description').props.value).toBe('The bus is late.');
  await press('Submit Complaint');
  await waitFor(() => expect(said[1]).toMatch(/^Mail Draft Opened: .* It reaches the school when you send it.$/));
  // The ampersand must arrive as %26. Left as it is, it would end the subject and begin another
  // parameter of the mail link.
  expect(openURL.mock.lastCall?.[0]).toMatch(/^mailto:complaints@.*\?subject=Bus%20%26%20driver&body=Parent.*late\.$/);
});

test('a complaint that was left is still about the child for whom it was begun', async () => {
  const answers = { GetStudentDetailsByParent: () => family('anu', 'bina') };
  const shown = (label: string) => screen.getByLabelText(label).props.value;
  const first = await open(<ParentComplaintApp />, answers);
  await press('Choose a student');
  await fireEvent.press(screen.getByText('anu Rai'));
  await fireEvent.changeText(screen.getByLabelText('Detailed Description'), 'The bus is late.');
  await first.unmount();
  // Another child is selected while the complaint lies unfinished. The reopened form must keep
  // "anu Rai" and not take "bina Rai".
  useParentStudentStore.setState({ selectedStudent: child('bina') });
  await open(<ParentComplaintApp />, answers);
  await waitFor(() => expect(shown('Detailed Description')).toBe('The bus is late.'));
  expect([shown('Student Name'), shown('Class/Grade')]).toEqual(['anu Rai', '5']);
});
