/*
 * Runs the teachers' home against a pretended school: a test opens it with openHome, presses its
 * buttons and reads the labels, the messages in `said` and the requests sent. Positions come from
 * a mocked `locate`, and time is faked, so that waits and midnight are reached by advancing the
 * clock. Several tests keep the answers object and change it once the first state is on the
 * screen, which works because openHome looks the answer up anew for each request. The last test
 * checks shiftSummary alone.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { press } from '@/common/testing';
import { CHANGED, NO_ANSWER } from '@/data/send';
import { locate } from '@/platform/location';
import { onDialog, said } from '@/ui/testing';
import { shiftSummary, TeacherHomeScreen } from './TeacherHomeScreen';
import { openHome } from './testing';

jest.mock('@/platform/location', () => ({ locate: jest.fn() }));
const fixes = jest.mocked(locate);

beforeEach(() => {
  jest.useFakeTimers();
  onDialog();
  // A reset also drops positions queued with mockResolvedValueOnce that a test left unused; they
  // would otherwise be served to the next one.
  fixes.mockReset();
});
afterEach(() => jest.useRealTimers());

/**
 * The status as the school sends it. Only `false` for canCheckIn brings a check-in time, 09:05 in
 * the local time zone; `null` leaves the time empty, like `true`.
 */
const today = (canCheckIn: boolean | null, canCheckOut: boolean | null) => ({
  success: true,
  message: null,
  data: {
    attendanceId: 'a1',
    checkInTime: canCheckIn === false ? new Date(2027, 0, 4, 9, 5).toISOString() : null,
    checkOutTime: null,
    status: null,
    canCheckIn,
    canCheckOut,
  },
});
const done = { success: true, message: 'Welcome', attendanceId: 'a1', isWithinRadius: true, distanceFromSchool: 3 };

// An accuracy of 30 is sent after one position. 120 and 80 are each followed by another try, and
// the third position goes out even with 70. An accuracy of 0 counts as none, so the last row sends
// null.
test.each([
  ['an exact position at once', [30], 30],
  ['the third position, however inexact', [120, 80, 70], 70],
  ['no accuracy when the phone gives none', [null, 0, null], null],
])('a check-in sends %s, once, and then shows the new state', async (_what, accuracies, accuracy) => {
  for (const one of accuracies)
    fixes.mockResolvedValueOnce({ latitude: 27.7, longitude: 85.3, accuracy: one } as GeolocationCoordinates);
  const school: Record<string, unknown> = { getTeacherTodayAttendanceStatus: today(null, null), teacherCheckIn: done };
  const { asked } = await openHome(<TeacherHomeScreen />, school);
  await screen.findByLabelText('Check-in: Pending, Status');
  // This has to wait until "Pending" is shown, or the first load would already read the new state.
  // The load that follows the check-in finds it.
  school.getTeacherTodayAttendanceStatus = today(false, true);

  const button = screen.getByRole('button', { name: 'Check In' });
  await fireEvent.press(button);
  // The second press comes while the first is still under way, and must not lead to a second
  // request.
  await fireEvent.press(button);
  // The tries are a second apart: three positions need 2,000 ms, a single one needs none.
  await act(() => jest.advanceTimersByTimeAsync(1_000 * (accuracies.length - 1)));
  expect(await screen.findByText('In: 09:05 AM')).toBeTruthy();
  expect(screen.getByLabelText('Check-in: Done, Status')).toBeTruthy();
  expect(asked('TeacherCheckIn')).toEqual([{ latitude: 27.7, longitude: 85.3, accuracy }]);
  expect(fixes).toHaveBeenCalledTimes(accuracies.length);
  expect(said).toEqual(['Success: Welcome']);
  expect(screen.getByRole('button', { name: 'Check In' })).toBeDisabled();
  expect(screen.getByRole('button', { name: 'Check Out' })).toBeEnabled();
});

// Each row holds the title and text of the one message expected, and the answers of the school. No
// row has an answer for the status, so the button has to work while that is unknown.
test.each([
  ['without the permission', ['Permission Denied', 'Location permission is required.'], {}],
  ['without a position', ['Error', 'No satellites'], {}],
  ['when the position does not come', ['Error', 'Failed to get location.'], {}],
  [
    'when the server refuses',
    ['Error', 'Too far away'],
    { teacherCheckIn: { ...done, success: false, message: 'Too far away' } },
  ],
  ['when nothing answers', ['Not confirmed', NO_ANSWER], {}],
])('a check-in %s fails with a message and can be repeated', async (when, alert, answers) => {
  // `locate` gives null without the permission and rejects when it finds no position. An error
  // without words of its own gets the usual sentence.
  if (when === 'without the permission') fixes.mockResolvedValue(null);
  else if (when === 'without a position') fixes.mockRejectedValue(new Error('No satellites'));
  else if (when === 'when the position does not come') fixes.mockRejectedValue(new Error());
  else fixes.mockResolvedValue({ latitude: 27.7, longitude: 85.3, accuracy: 10 } as GeolocationCoordinates);
  await openHome(<TeacherHomeScreen />, answers);
  await press('Check In');
  await act(() => jest.advanceTimersByTimeAsync(30_000));
  await waitFor(() => expect(said).toEqual([alert.join(': ')]));
  expect(screen.getByRole('button', { name: 'Check In' })).toBeEnabled();
});

test('a check-in whose answer got lost is reported as done when the school has it', async () => {
  fixes.mockResolvedValue({ latitude: 27.7, longitude: 85.3, accuracy: 10 } as GeolocationCoordinates);
  // There is no answer for teacherCheckIn, so that request breaks off, while the status can still
  // be asked for. The status then decides what the teacher is told.
  const school: Record<string, unknown> = { getTeacherTodayAttendanceStatus: today(true, false) };
  await openHome(<TeacherHomeScreen />, school);
  await screen.findByLabelText('Check-in: Pending, Status');
  school.getTeacherTodayAttendanceStatus = today(false, true);
  await press('Check In');
  await waitFor(() => expect(said).toEqual(['Success: You are checked in.']));
});

test('after a check-in that nobody has confirmed, the next press sends none if it has arrived', async () => {
  fixes.mockResolvedValue({ latitude: 27.7, longitude: 85.3, accuracy: 10 } as GeolocationCoordinates);
  const school: Record<string, unknown> = { getTeacherTodayAttendanceStatus: today(true, false) };
  const { asked } = await openHome(<TeacherHomeScreen />, school);
  await screen.findByLabelText('Check-in: Pending, Status');
  // Now the status can't be loaded either, so nothing can tell whether the check-in arrived.
  school.getTeacherTodayAttendanceStatus = undefined;
  await press('Check In');
  await waitFor(() => expect(said).toEqual([`Not confirmed: ${NO_ANSWER}`]));
  // The button is busy until the first attempt has ended, and the second press has to come after
  // that.
  await screen.findByRole('button', { name: 'Check In', busy: false });
  school.getTeacherTodayAttendanceStatus = today(false, true);
  await press('Check In');
  await screen.findByText('In: 09:05 AM');
  // The count is still 1: the second press found the check-in at the school and sent nothing.
  expect([said[1], asked('TeacherCheckIn').length]).toEqual([`Error: ${CHANGED}`, 1]);
});

test('a second check-out that has not arrived is not taken for the first one', async () => {
  fixes.mockResolvedValue({ latitude: 27.7, longitude: 85.3, accuracy: 10 } as GeolocationCoordinates);
  const left = today(false, true);
  // The school already has a check-out before the press. The same time read again afterwards
  // proves nothing about the new one, so no success may be reported.
  left.data.checkOutTime = '2027-01-04T10:00:00Z' as never;
  await openHome(<TeacherHomeScreen />, { getTeacherTodayAttendanceStatus: left });
  await screen.findByLabelText('Check-in: Done, Status');
  await press('Check Out');
  await waitFor(() => expect(said).toEqual([expect.stringMatching(/^Error: /)]));
});

test("a new day begins without yesterday's check-in", async () => {
  // 18:00 UTC is 23:45 in Kathmandu: 14 minutes later it is 23:59 and the old state stands, and
  // one more minute starts the new day.
  jest.setSystemTime(new Date('2027-01-04T18:00:00Z'));
  const school: Record<string, unknown> = { getTeacherTodayAttendanceStatus: today(false, false) };
  await openHome(<TeacherHomeScreen />, school);
  await screen.findByLabelText('Check-in: Done, Status');
  school.getTeacherTodayAttendanceStatus = today(true, false);
  await act(() => jest.advanceTimersByTimeAsync(14 * 60_000));
  expect(screen.getByRole('button', { name: 'Check In' })).toBeDisabled();
  await act(() => jest.advanceTimersByTimeAsync(60_000));
  expect(await screen.findByLabelText('Check-in: Pending, Status')).toBeTruthy();
  expect(screen.getByRole('button', { name: 'Check In' })).toBeEnabled();
});

test.each([
  ['saved on the phone', 0],
  ['still on the screen', 24],
])("yesterday's check-in %s does not disable today's while the server does not answer", async (_, hours) => {
  jest.setSystemTime(new Date('2027-01-04T06:00:00Z'));
  const school: Record<string, unknown> = { getTeacherTodayAttendanceStatus: today(false, false) };
  const yesterday = await openHome(<TeacherHomeScreen />, school);
  await screen.findByLabelText('Check-in: Done, Status');
  // From here on the status request fails like a broken connection.
  delete school.getTeacherTodayAttendanceStatus;
  if (hours) await act(() => jest.advanceTimersByTimeAsync(hours * 3_600_000));
  else {
    // The second home starts from what the first one left in the cache. The status is asked for
    // with "no-cache", so it isn't in there.
    await yesterday.unmount();
    await openHome(<TeacherHomeScreen />, school, { saved: yesterday.cache.extract() });
  }
  expect(await screen.findByRole('button', { name: 'Try Again: Check-in' })).toBeTruthy();
  expect(screen.queryByText(/^In: /)).toBeNull();
  // An unknown status counts as one that allows a check-in.
  expect(screen.getByRole('button', { name: 'Check In' })).toBeEnabled();
});

test('the periods of a day are counted by shift', () => {
  const shifts = (...names: (string | null)[]) => shiftSummary(names.map((shiftName) => ({ shiftName })));
  // The space after "Day" is trimmed, and the shifts keep the order in which they first appear.
  expect(shifts('Morning', 'Day ', 'Morning')).toBe('Morning: 2 · Day: 1');
  expect(shifts(null, ' ')).toBe('');
});
