/*
 * Tests the attendance screens of staff and principals against a fake server that keeps its codes
 * in `stored`. A test opens a screen through `openStaff` or `open`, taps rows and buttons by their
 * labels, and then compares the rows, the messages in `said` and the requests that were sent. Most
 * of the cases concern saves that go wrong: refused marks, lost answers, a dead line, a sign-out.
 * The variables `stored`, `refused` and `reason` are shared by the handlers and set anew by
 * `openStaff`.
 */
import '@/common/classes/testing';
import { act, screen, waitFor } from '@testing-library/react-native';
import { answers, isDisabled, labels, open, press, said, setNow } from '@/common/classes/testing';
import { useAttendanceDateStore } from '@/core/day';
import { noteChange } from '@/data/changes';
import { NO_ANSWER } from '@/data/send';
import { signInEnded } from '@/data/signIn';
import { PrincipalAttendanceScreen, StaffAttendanceScreen } from './MarkingScreen';

const ROSTER = 'GetDaywiseStaffAttendance';
const SAVE = 'UpdateStaffAttendance';
const NAMES = ['Asha', 'Bina', 'Chet', 'Dil', 'Esha'];

/** The ids of the people whose rows were drawn. */
const mockDrawn: string[] = [];
// Wraps `useMark` to note each call, since a row calls it once whenever it is drawn. Jest lifts
// this call above the imports and lets the factory use outer variables only if their names begin
// with "mock", so `mockDrawn` must keep that prefix.
jest.mock('@/data/register', () => {
  const register = jest.requireActual('@/data/register');
  const useMark = (one: unknown, id: string) => {
    mockDrawn.push(id);
    return register.useMark(one, id);
  };
  return { ...register, useMark };
});

/** The code that the server has for each member of the staff. */
let stored: (string | null)[];
/** The ids of the people whose marks the server refuses. */
let refused: string[];
/**
 * The message that the server gives with a refusal. It may be null, as the server need not say
 * why.
 */
let reason: string | null;
type Sent = { input: { staffId: string; date: string; status: string } };
/**
 * The handlers of the fake server, by operation name. They read the shared variables at each call,
 * so a test can change the server's behaviour between two taps.
 */
const school: Parameters<typeof open>[1] = {
  [ROSTER]: () => ({
    getDaywiseAttendanceWithNamesForStaff: {
      success: true,
      message: null,
      stats: null,
      data: stored.map((status, at) => ({ staffId: `s${at}`, customId: `K${at}`, name: NAMES[at] ?? null, status })),
    },
  }),
  [SAVE]: (variables) => {
    const { staffId, status } = (variables as Sent).input;
    const success = !refused.includes(staffId);
    // Only an accepted mark is stored, so the next roster shows what a real save would have left
    // behind.
    if (success) stored = stored.map((old, at) => (staffId === `s${at}` ? status : old));
    return { updateStaffAttendance: { success, message: success ? null : reason } };
  },
};
/**
 * Handlers in `server` replace those of `school` with the same name. `refused` and `reason` are
 * cleared here, so a test must set them after this call.
 */
async function openStaff(marks: (string | null)[], server = {}) {
  stored = marks;
  refused = [];
  reason = null;
  const view = await open(<StaffAttendanceScreen />, { ...school, ...server });
  // Writes each request as its input's values in order, such as "s0 2025-06-02 p".
  const sent = () => view.asked(SAVE).map((one) => Object.values((one as Sent).input).join(' '));
  return { ...view, sent };
}
const rows = () => labels(/^(Asha|Bina|Chet|Dil|Esha|Staff Member), /);
/**
 * Reads the figures above the list. It relies on each label's first match being the one in the
 * panel and on the number being the first child beside it, so a new layout of the panel can break
 * it.
 */
const figures = () =>
  ['Total', 'Present', 'Absent', 'Late', 'Unmarked'].map((label) => {
    const [sum] = screen.getAllByText(label)[0]?.parent?.children ?? [];
    return String((sum as { children: unknown[] }).children[0]);
  });

beforeEach(() => {
  // This is 09:45 in Kathmandu, on the same date as in UTC.
  setNow('2025-06-02T04:00:00Z');
  // Forgets a day chosen in an earlier test, as the store outlives the screen.
  useAttendanceDateStore.setState({ selectedDate: null, chosenOn: '' });
});

test('each mark is sent by itself, after a question about the people without one', async () => {
  const { sent, asked } = await openStaff([null, 'n', 'leave', 'l', null]);
  await waitFor(() => expect(rows()).toHaveLength(5));
  expect(asked(ROSTER)).toEqual([{ date: '2025-06-02' }]);
  expect(rows()).toEqual(['Asha, Not Marked', 'Bina, Not Marked', 'Chet, Not Marked', 'Dil, Late', 'Esha, Not Marked']);
  // Unmarked is 4 because Chet's "leave" counts there, while the question below names only 3: a
  // save does send his code.
  expect(figures()).toEqual(['5', '0', '0', '1', '4']);

  answers.no = true;
  await press('Save attendance');
  expect(said).toEqual(['Incomplete Attendance: 3 staff member(s) are not marked. Save anyway?']);
  // Answering no to the question must leave the server untouched.
  expect(sent()).toEqual([]);
  answers.no = false;
  await press(/^Asha/);
  await press('Save attendance');
  // "leave" is no mark of this screen. A save sends it back unchanged.
  await waitFor(() => expect(said.at(-1)).toBe('Success: Attendance saved for 3 staff member(s).'));
  expect(sent()).toEqual(['s0 2025-06-02 p', 's2 2025-06-02 leave', 's3 2025-06-02 l']);
  // The roster is asked for when it opens, before the save and once after all marks.
  await waitFor(() => expect(asked(ROSTER)).toHaveLength(3));
  // Chet's unknown mark looks like "Not Marked", so one tap must lead to "Present".
  await press(/^Chet/);
  expect(rows()[2]).toBe('Chet, Present');
});

test('refused marks stay unsaved, and marks that others give later are shown and not replaced', async () => {
  const { sent } = await openStaff([null, 'p', 'p', 'p']);
  await waitFor(() => expect(rows()).toHaveLength(4));
  refused = ['s1'];
  await press('All Absent');
  // Two taps lead Dil from "Absent" to "Not Marked", which leaves his stored mark as it is.
  await press(/^Dil/);
  // The taps go from absent to late and from late to not marked.
  await press(/^Dil/);
  await press('Save attendance');
  await waitFor(() => expect(said.at(-1)).toBe('Success: Attendance saved for 2 staff member(s).'));
  await screen.findByText('ID: K1 · Not saved');
  // Dil shows "Present" again after the save, since his mark was not sent and the stored one
  // holds. Bina keeps the refused "Absent" although the server still has "p".
  expect(rows()).toEqual(['Asha, Absent', 'Bina, Absent', 'Chet, Absent', 'Dil, Present']);
  screen.getByText('Not saved yet');

  // Somebody else has now marked Asha and Dil late. Bina's stored code is unchanged, so her
  // unsaved mark must survive the reload.
  stored = ['l', 'p', 'a', 'l'];
  await act(async () => noteChange());
  await waitFor(() => expect(rows()).toEqual(['Asha, Late', 'Bina, Absent', 'Chet, Absent', 'Dil, Late']));
  refused = [];
  // Three requests came from the first save. Only those after them are compared below.
  const before = sent().length;
  await press('Save attendance');
  await waitFor(() => expect(said.at(-1)).toBe('Success: Attendance saved for 4 staff member(s).'));
  expect(
    sent()
      .slice(before)
      .map((one) => one.slice(-1)),
  ).toEqual(['l', 'a', 'a', 'l']);
  await screen.findByText('Saved');
  expect(screen.queryByText(/Not saved/)).toBeNull();
});

test('the message names each person whose mark was refused, and the reason', async () => {
  await openStaff(['p', 'p']);
  await waitFor(() => expect(rows()).toHaveLength(2));
  // One person is refused and one accepted, so the title is still "Success", with the refusal on a
  // line of its own.
  [refused, reason] = [['s1'], 'On leave.'];
  await press('Save attendance');
  await waitFor(() => expect(said).toEqual(['Success: Attendance saved for 1 staff member(s).\nBina: On leave.']));
  // With everybody refused, the reasons stand alone under "Error". Asha's mark is sent again
  // although it was stored, because a save isn't limited to changed marks.
  refused = ['s0', 's1'];
  await press('Save attendance');
  await waitFor(() => expect(said.at(-1)).toBe('Error: Asha: On leave.\nBina: On leave.'));
});

test('a save is called unconfirmed if no answer comes to it, nor to the question whether it has arrived', async () => {
  let open = true;
  const { sent } = await openStaff(['p', null], {
    // The roster fails too once a save has been tried, so the app can't look up whether the marks
    // have arrived.
    [ROSTER]: (variables: Record<string, unknown>) => (open ? school[ROSTER]?.(variables) : new Error('Closed')),
    [SAVE]() {
      open = false;
      return new Error('Closed');
    },
  });
  await waitFor(() => expect(rows()).toHaveLength(2));
  await press(/^Bina/);
  await press('Save attendance');
  await waitFor(() => expect(said).toEqual([`Not confirmed: ${NO_ANSWER}`]));
  expect(rows()).toEqual(['Asha, Present', 'Bina, Present']);
  await press('Save attendance');
  // The second save fails at the roster that is loaded first. The count of 2 below shows that no
  // further mark was sent.
  await waitFor(() => expect(said.at(-1)).toBe('Not saved: Closed\nJestha 19, 2082'));
  expect(sent()).toHaveLength(2);
});

test('marks that were stored although their answer got lost count as saved, and the others as failed', async () => {
  // Stores the mark first and then fails, as when the line breaks between the request and its
  // answer.
  const lost = (variables: object) => {
    school[SAVE]?.(variables as Record<string, unknown>);
    return new TypeError('Network request failed');
  };
  await openStaff([null, null], { [SAVE]: lost });
  await waitFor(() => expect(rows()).toHaveLength(2));
  await press('All Present');
  await press('Save attendance');
  await waitFor(() => expect(said).toEqual(['Success: Attendance saved for 2 staff member(s).']));
  refused = ['s1'];
  await press('All Absent');
  await press('Save attendance');
  // Asha's mark was stored and Bina's wasn't. One lost mark is enough for the failure message, but
  // only Bina's row is called unsaved.
  await waitFor(() => expect(said.at(-1)).toBe('Error: Failed to save attendance. Please try again.'));
  await screen.findByText('ID: K1 · Not saved');
});

test('on a dead line the app soon stops sending the marks of a large staff, and the next save sends them all', async () => {
  let isDead = true;
  const { sent } = await openStaff(Array(40).fill(null), {
    [SAVE]: (variables: Record<string, unknown>) =>
      isDead ? new TypeError('Network request failed') : school[SAVE]?.(variables),
  });
  await press('All Present');
  await press('Save attendance');
  await waitFor(() => expect(said).toEqual(['Error: Failed to save attendance. Please try again.']));
  // Far fewer than 40 requests may go out before the app gives up.
  expect(sent().length).toBeLessThan(10);
  isDead = false;
  await press('Save attendance');
  await waitFor(() => expect(said.at(-1)).toBe('Success: Attendance saved for 40 staff member(s).'));
  expect(stored).toEqual(Array(40).fill('p'));
});

test('a mark that turns up after its answer was lost is not taken for a change by somebody else', async () => {
  let [isLost, isClosed] = [true, false];
  const { sent } = await openStaff([null, null], {
    [ROSTER]: (variables: Record<string, unknown>) => (isClosed ? new Error('Closed') : school[ROSTER]?.(variables)),
    [SAVE](variables: Record<string, unknown>) {
      // The mark is stored before the answer is dropped, so the server has Bina's "p" while the
      // app can't confirm it.
      const answer = school[SAVE]?.(variables);
      if (!isLost || (variables as Sent).input.staffId === 's0') return answer;
      isClosed = true;
      return new TypeError('Network request failed');
    },
  });
  await waitFor(() => expect(rows()).toHaveLength(2));
  await press('All Present');
  await press('Save attendance');
  await waitFor(() => expect(said).toEqual([`Not confirmed: ${NO_ANSWER}`]));
  [isLost, isClosed] = [false, false];
  // The tap turns Bina from present to absent. The save must go through, although the roster now
  // holds a "p" that the app never saw confirmed.
  await press(/^Bina/);
  await press('Save attendance');
  await waitFor(() => expect(said.at(-1)).toBe('Success: Attendance saved for 2 staff member(s).'));
  expect(sent().at(-1)).toBe('s1 2025-06-02 a');
});

test('no message tells of a save that a sign-out has cut off, since somebody else may sign in next', async () => {
  const { asked } = await openStaff([null], { [SAVE]: () => signInEnded() });
  await waitFor(() => expect(rows()).toHaveLength(1));
  await press('All Present');
  await press('Save attendance');
  await waitFor(() => expect(isDisabled('Save attendance')).toBe(false));
  expect([asked(SAVE).length, said]).toEqual([1, []]);
});

test('a tap redraws only its own row', async () => {
  await openStaff(Array(200).fill('p'));
  await waitFor(() => expect(rows().length).toBeGreaterThan(4));
  // Forgets the first drawing, so that only the tap's own redraw is counted.
  mockDrawn.length = 0;
  await press(/^Bina/);
  expect(mockDrawn).toEqual(['s1']);
});

test('a day that could not be loaded shows neither figures nor "No records", and can not be saved', async () => {
  await open(<PrincipalAttendanceScreen />);
  await screen.findByText('No answer to GetDaywisePrincipalAttendance');
  // Dashes and not zeros, since a zero would claim that the day is known.
  expect(figures()).toEqual(Array(5).fill('—'));
  expect([isDisabled('Save attendance'), labels(/^All/)]).toEqual([true, []]);
  expect(screen.queryByText('No principal records found.')).toBeNull();
});

test('the marks of principals are sent as words and not as codes', async () => {
  // "NA" is the principals' word for not marked. The empty name and missing id bring out the
  // fallbacks "Principal" and "ID: N/A".
  const rows = [{ principalId: 'p1', generatedId: null, name: '', status: 'NA' }];
  const { asked } = await open(<PrincipalAttendanceScreen />, {
    GetDaywisePrincipalAttendance: () => ({
      getDaywisePrincipalAttendance: { success: true, message: null, stats: null, data: rows },
    }),
    UpdatePrincipalAttendance: () => ({ updatePrincipalAttendance: { success: true, message: null } }),
  });
  await screen.findByText('ID: N/A');
  await press('Save attendance');
  expect(said).toEqual(['No Changes: Mark at least one principal before saving.']);
  await press('Principal, Not Marked');
  await press('Save attendance');
  // No question comes first here, because the only principal is marked.
  await waitFor(() => expect(said.at(-1)).toBe('Success: Attendance saved for 1 principal(s).'));
  expect(asked('UpdatePrincipalAttendance')).toEqual([
    { input: { principalId: 'p1', date: '2025-06-02', status: 'present' } },
  ]);
});
