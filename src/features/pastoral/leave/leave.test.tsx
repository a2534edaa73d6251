/*
 * Renders the leave screens against stubbed server answers, keyed by operation name, and checks
 * what the user sees and what was sent. The stubs read local variables of their test, so a test
 * can lose the line, change an answer or decide a note halfway through. said holds the dialogs in
 * order as "title: text", and asked gives the variables of the requests for one operation. The
 * order of the steps matters, since many expectations depend on the index of a message or on which
 * request came last.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { open, press, said, setNow, settled } from '@/common/classes/testing';
import { useLeaveDataStore } from '@/common/leaveForm';
import { useParentStudentStore } from '@/common/people/parentStudent';
import { setZone } from '@/common/testing';
import { NO_ANSWER } from '@/data/send';
import { nextSignIn } from '@/data/signIn';
import { type LeaveNote, LeaveNoteCard, leaveDays } from './LeaveNoteCard';
import { LeaveApplyScreen } from './ParentLeaveNoteManager';
import { PrincipalLeaveApprovalList } from './PrincipalLeaveApprovalList';

beforeEach(() => {
  // In Nepal, 5 hours 45 minutes ahead of UTC, this is 9:45 on January 5, the day that the
  // calendars offer and the notes carry.
  setNow('2025-01-05T04:00:00Z');
  // Both stores live outside the components, so an open form or a chosen child would otherwise
  // carry over into the next test.
  useLeaveDataStore.setState({ showAddForm: false });
  useParentStudentStore.setState({ selectedStudent: null });
});

/**
 * A pending note of the child "anu" unless more overrides it. Its timestamps, 18:20 UTC on January
 * 4, are 12:05 AM on January 5 in Nepal, so a date taken in the wrong zone shows up as the day
 * before.
 */
const note = (number: number, more: object = {}) => ({
  leaveNotesId: `note-${number}`,
  studentId: 'anu',
  fromDate: '2025-01-05',
  toDate: '2025-01-05',
  leaveType: 'Sick Leave',
  reason: `Reason ${number}`,
  emergencyContact: null,
  status: 'pending',
  createdAt: '2025-01-04T18:20:00.000Z',
  updatedAt: '2025-01-04T18:20:00.000Z',
  ...more,
});
/**
 * The name is made from the id, so "bina" appears on the screen as "bina Rai".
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

test('the length of a leave counts its first and last day, and its dates are those in Nepal in every time zone', async () => {
  expect(leaveDays('2025-01-01', '2025-01-01')).toBe('1 day');
  // The end lies two days before the start, and counting both ends adds one: -2 + 1 = -1.
  expect(leaveDays('2025-01-05', '2025-01-03')).toBe('-1 days');
  // 18:15 UTC on March 8 is midnight in Nepal at the start of March 9, so the leave covers March 9
  // and 10. Read as a UTC date it would be three days.
  expect(leaveDays('2025-03-08T18:15:00.000Z', '2025-03-10')).toBe('2 days');
  expect(leaveDays(null, '2025-01-03')).toBe('—');
  // In New York the note's timestamps still fall on January 4, so a card that used the device's
  // zone would show the wrong day.
  setZone('America/New_York');
  await open(<LeaveNoteCard note={note(1, { toDate: null }) as LeaveNote} />);
  // The zone is set back before the expectations, so a failing one can't leave New York behind for
  // later tests. The card has been rendered by then.
  setZone('Asia/Kathmandu');
  expect(screen.getAllByText('Jan 05, 2025')).toHaveLength(2);
  screen.getByText('Last updated: Jan 05, 2025 • 12:05 AM');
});

test('the list says that a child has no leave notes only after all notes of the parent were loaded', async () => {
  // Ten notes of "anu" fill the first page. With a total of 11, the only note of "bina" is on the
  // second.
  const notes = [...Array(10)].map((_, at) => note(at));
  let line: 'lost' | 'good' = 'lost';
  await open(<LeaveApplyScreen />, {
    GetStudentDetailsByParent: () => family('anu', 'bina', 'chet'),
    GetLeaveNotesOfParent: ({ page }) => {
      if (page === 2 && line === 'lost') return new Error('The line is bad');
      const data = page === 1 ? notes : [note(11, { studentId: 'bina' })];
      return { leaveNoteOfParent: { success: true, message: null, data, total: 11 } };
    },
  });
  const choose = (id: string) => act(async () => useParentStudentStore.setState({ selectedStudent: child(id) }));
  await screen.findByText('Choose a student');
  // No row of page 1 belongs to this child, so the list has to go on to page 2, which fails at
  // first.
  await choose('bina');
  await screen.findByText('The line is bad');
  // With a page still unread, nobody knows whether the child has notes, so the error must not come
  // with the text for an empty list.
  expect(screen.queryByText('No Leave Notes')).toBeNull();
  line = 'good';
  await press('Try Again');
  await screen.findByText('Reason 11');
  // The count is that of the child's own rows, not the server's total of 11, which covers all
  // children.
  screen.getByText('1 leave request');
  // Both pages have been read without a match, so now the empty text is true.
  await choose('chet');
  await screen.findByText('No leave requests have been submitted yet for this student.');
});

/**
 * Fills the fields that the form requires besides the child and the reason. Both dates become
 * 2025-01-05.
 */
async function chooseTypeAndDays() {
  await press('Select Leave Type');
  await fireEvent.press(screen.getByText('Sick Leave'));
  for (const day of ['From', 'To']) {
    await press(`Select ${day} Date`);
    // The calendar opens on today in Nepal, so that day is confirmed.
    await press('Confirm');
  }
}

test('a leave form keeps its texts after a refusal and a reload, and is sent for the child that was chosen in it', async () => {
  // The stub reads this variable at each request, so the same form is first refused and later
  // accepted.
  let answer: object = { success: false, message: 'School is closed on that day.' };
  const { asked, client } = await open(<LeaveApplyScreen />, {
    GetStudentDetailsByParent: () => family('anu', 'bina'),
    GetLeaveNotesOfParent: () => ({ leaveNoteOfParent: { success: true, message: null, data: [], total: 0 } }),
    createLeaveNoteForAllUserRoles: () => ({ createLeaveNoteForAllUserRoles: answer }),
  });
  await act(async () => useLeaveDataStore.getState().setShowAddForm(true));
  // The spaces are there on purpose: the request below is expected to carry the reason exactly as
  // typed.
  await fireEvent.changeText(screen.getByLabelText('Reason for Leave *'), ' Fever ');
  // No child is chosen yet, so this gives the warning. The next attempt has a child but no type or
  // dates, and gives the error.
  await press('Submit Application');
  await press('Select Student: none');
  await fireEvent.press(await screen.findByText('bina Rai'));
  await press('Submit Application');
  expect(said).toEqual(['Warning: Please select student properly', 'Error: Please fill in all required fields']);

  await chooseTypeAndDays();
  await press('Submit Application');
  await waitFor(() => expect(said[2]).toBe('Error: School is closed on that day.'));
  // Fresh data renders the form again while it is open; the typed texts and the picked child must
  // outlast that.
  await act(async () => void (await client.refetchQueries({ include: 'active' })));
  // When another child is chosen on the screen behind, the form stays with its child.
  await act(async () => useParentStudentStore.setState({ selectedStudent: child('anu') }));
  answer = { success: true, message: 'Saved.' };
  await press('Submit Application');
  await waitFor(() =>
    expect(said[3]).toBe('Success!: Your leave application has been submitted to your class teacher.'),
  );
  const sent = {
    leaveNote: {
      studentId: 'bina',
      leaveType: 'Sick Leave',
      fromDate: '2025-01-05',
      toDate: '2025-01-05',
      reason: ' Fever ',
      emergencyContact: '',
    },
  };
  // The refused and the accepted attempt carry the same values, so neither the refusal, the reload
  // nor the other child behind the form changed them.
  expect(asked('createLeaveNoteForAllUserRoles')).toEqual([sent, sent]);
  expect(useLeaveDataStore.getState().showAddForm).toBe(false);
});

test('after a lost answer, the same application for a sister is not taken for the lost one', async () => {
  // Plays the school's records: the create stub adds the note before it fails, so the application
  // is stored although its answer is lost.
  const data: object[] = [];
  let isLost = false;
  await open(<LeaveApplyScreen />, {
    GetStudentDetailsByParent: () => family('anu', 'bina'),
    GetLeaveNotesOfParent: () =>
      isLost ? new TypeError() : { leaveNoteOfParent: { success: true, message: null, data, total: 1 } },
    createLeaveNoteForAllUserRoles({ leaveNote }) {
      data.push(note(1, leaveNote as object));
      // The list fails from here on too, so the app can't look up whether the note arrived and has
      // to say that it isn't confirmed.
      isLost = true;
      return new TypeError();
    },
  });
  await act(async () => useLeaveDataStore.getState().setShowAddForm(true));
  await fireEvent.changeText(screen.getByLabelText('Reason for Leave *'), 'Fever');
  await chooseTypeAndDays();
  const applyFor = async (name: string) => {
    await press(/^Select Student: /);
    // The name may stand in several places at once, and the last match is the row in the sheet
    // that was just opened.
    await fireEvent.press((await screen.findAllByText(name)).at(-1) as never);
    await press('Submit Application');
  };
  await applyFor('bina Rai');
  await waitFor(() => expect(said[0]).toMatch(/^Not confirmed/));
  isLost = false;
  // The list answers again and holds the note for "bina", with the same days and reason. As the
  // child differs, it must not pass for this application, so the app asks first and quotes the
  // unconfirmed one.
  await applyFor('anu Rai');
  await waitFor(() => expect(said[1]).toMatch(/^Send this too\?: anu Rai\n\n.*\n\nbina Rai\n.*\nSick Leave\nFever\n/));
});

test('a form that was begun for one child is there again after a restart, but not for another child', async () => {
  nextSignIn();
  await open(<LeaveApplyScreen />, {
    GetStudentDetailsByParent: () => family('anu', 'bina'),
    GetLeaveNotesOfParent: () => ({ leaveNoteOfParent: { success: true, message: null, data: [], total: 0 } }),
  });
  await settled();
  // Reads the field anew at each call, because the form is rendered again between the checks.
  const reason = () => screen.getByLabelText('Reason for Leave *').props.value;
  async function openFor(id: string) {
    await act(async () => useParentStudentStore.setState({ selectedStudent: child(id) }));
    await act(async () => useLeaveDataStore.getState().setShowAddForm(true));
  }
  await openFor('anu');
  await fireEvent.changeText(screen.getByLabelText('Reason for Leave *'), 'Fever');
  // Stands for the restart: what was typed before must come back from the kept draft.
  await act(async () => void nextSignIn());
  await openFor('bina');
  expect(reason()).toBe('');
  // The form notes its child only when it mounts, so it is closed before it is opened for "anu"
  // again.
  await press('Close');
  await openFor('anu');
  await waitFor(() => expect(reason()).toBe('Fever'));
});

test('a form for an only child, who was chosen automatically after it had been opened, is there again', async () => {
  // Holds back the list of children, so that the form is opened and filled in before any child is
  // known.
  const { promise, resolve } = Promise.withResolvers<void>();
  await open(<LeaveApplyScreen />, {
    GetStudentDetailsByParent: () => promise.then(() => family('anu')),
    GetLeaveNotesOfParent: () => ({ leaveNoteOfParent: { success: true, message: null, data: [], total: 0 } }),
  });
  const openForm = () => act(async () => useLeaveDataStore.getState().setShowAddForm(true));
  await openForm();
  await fireEvent.changeText(screen.getByLabelText('Reason for Leave *'), 'Fever');
  await act(async () => resolve());
  await screen.findByLabelText('Select Student: anu Rai');
  await press('Close');
  // This time the form opens with "anu" already chosen, and the first time with nobody. The text
  // is found again only because the key leaves out the name of an only child.
  await openForm();
  expect(screen.getByLabelText('Reason for Leave *').props.value).toBe('Fever');
});

test('a decided request leaves the list at once, and the next page follows', async () => {
  const request = (number: number) => ({
    ...note(number),
    userName: `Person ${number}`,
    customId: null,
    role: 'Teacher',
    rejectionReason: null,
  });
  // Set by the rejection itself, so each reload after it fails. Person 1 can then vanish only
  // through the decision recorded on the device.
  let lost = false;
  const { asked } = await open(<PrincipalLeaveApprovalList />, {
    GetSchoolLeaveNotes: ({ page, status }) => {
      if (lost) return new TypeError();
      // A full page of 25 and a 26th request behind it, which matches the page size of the list.
      const pending = page === 1 ? [...Array(25)].map((_, at) => request(at + 1)) : [request(26)];
      const data = status === 'pending' ? pending : [];
      return { leaveNoteData: { success: true, message: null, data, total: 26 } };
    },
    RejectSchoolLeaveNote: () => {
      lost = true;
      return { rejectLeaveNote: { success: true, message: null } };
    },
  });
  await press('Reject Person 1');
  // Spaces alone must not count as a reason, and no request may go out for them.
  await fireEvent.changeText(screen.getByLabelText('Rejection reason'), '  ');
  await press('Reject');
  expect(said).toEqual(['Reason required: Enter a reason for rejecting this request.']);
  await fireEvent.changeText(screen.getByLabelText('Rejection reason'), ' Examinations ');
  await press('Reject');
  await waitFor(() => expect(screen.queryByText('Person 1')).toBeNull());
  expect(said[1]).toBe('Rejected: The leave request has been rejected.');
  screen.getByText('Person 2');
  // One request only, with the reason trimmed; the attempt with spaces sent nothing.
  expect(asked('RejectSchoolLeaveNote')).toEqual([{ leaveNotesId: 'note-1', rejectionReason: 'Examinations' }]);
  lost = false;
  await settled();
  // "Try Again" stands above the rows and at their end.
  for (const again of screen.getAllByRole('button', { name: 'Try Again' })) await fireEvent.press(again);
  // The stub still sends Person 1 as pending, so the hidden row leaves 24 of 25 on page 1, and the
  // list goes on to page 2.
  await waitFor(() => expect(asked('GetSchoolLeaveNotes').at(-1)).toEqual({ page: 2, limit: 25, status: 'pending' }));
});

test('a note leaves the list when it is decided, also when the answer was lost or somebody else has decided', async () => {
  const request = (number: number) => ({
    ...note(number),
    userName: `Person ${number}`,
    customId: null,
    role: 'Teacher',
    rejectionReason: null,
  });
  const approved = new Set<unknown>();
  await open(<PrincipalLeaveApprovalList />, {
    GetSchoolLeaveNotes: ({ status }) => {
      const all = [1, 2, 3].map(request);
      // Each note appears under exactly one of the two filters, so an approved one is missing when
      // the pending notes are read again.
      const data = all.filter((one) => status === (approved.has(one.leaveNotesId) ? 'approved' : 'pending'));
      return { leaveNoteData: { success: true, message: null, data, total: data.length } };
    },
    ReviewLeaveNote: ({ input }) => {
      // The approval takes effect before the answer is lost, so the reloaded list lacks the note
      // although the app could only report "Not confirmed".
      approved.add((input as { leaveNotesId: string }).leaveNotesId);
      return new TypeError();
    },
    RejectSchoolLeaveNote: () => {
      return { rejectLeaveNote: { success: false, message: 'The school is closed.' } };
    },
  });
  await press('Approve Person 1');
  await waitFor(() => expect(screen.queryByText('Person 1')).toBeNull());
  expect(said).toEqual([`Not confirmed: ${NO_ANSWER}`]);

  // Adding the id directly acts as a decision by somebody else, made while the note is still on
  // this screen.
  approved.add('note-2');
  await press('Approve Person 2');
  await waitFor(() => expect(screen.queryByText('Person 2')).toBeNull());
  const overtaken = 'This has changed in the meantime. Please look at it again.';
  expect(said[1]).toBe(`Unable to approve: ${overtaken}`);

  // The dialog names the person whose leave is rejected.
  await press('Reject Person 3');
  expect(screen.getByRole('heading', { name: 'Reject leave request' })).toBeTruthy();
  screen.getByText(/^Person 3 · Jan 5, 2025/);
  await fireEvent.changeText(screen.getByLabelText('Rejection reason'), 'Examinations');
  await press('Reject');
  await waitFor(() => expect(said[2]).toBe('Unable to reject: The school is closed.'));
  // After a plain refusal the note is still pending, so the dialog stays open for another try.
  screen.getByLabelText('Rejection reason');
  // Now the note is decided elsewhere, so the same button ends with the dialog closed and the
  // message about the change.
  approved.add('note-3');
  await press('Reject');
  await waitFor(() => expect(screen.queryByLabelText('Rejection reason')).toBeNull());
  expect(said[3]).toBe(`Unable to reject: ${overtaken}`);
});
