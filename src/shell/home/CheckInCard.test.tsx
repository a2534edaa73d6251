/*
 * Tests the attendance card through the whole staff home screen, for schools with one check-in a
 * day and for schools with shifts. Each test opens the screen with a table of server answers and
 * then changes that same table, so that the next request sees what the server has recorded
 * meanwhile. An answer that is undefined or deleted plays a lost connection. Position and
 * reminders are mocked, and the clock is set, so times and messages can be compared exactly.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { syncShiftAttendanceNotifications } from '@/core/shiftReminders';
import { locate } from '@/platform/location';
import { onDialog, said } from '@/ui/testing';
import { StaffHomeScreen } from './StaffHomeScreen';
import { type Answers, openHome } from './testing';

jest.mock('@/platform/location', () => ({ locate: jest.fn() }));
// Scheduling is replaced so that no real notification is set and the tests can look at the lists
// that were passed.
jest.mock('@/core/shiftReminders', () => ({
  syncShiftAttendanceNotifications: jest.fn(async () => ({ scheduledCount: 0 })),
  cancelShiftPunchInNotification: jest.fn(async () => {}),
  cancelShiftPunchOutNotification: jest.fn(async () => {}),
}));
const synced = jest.mocked(syncShiftAttendanceNotifications);

beforeEach(() => {
  jest.useFakeTimers();
  // This is 10:15 in the morning in Nepal, a quarter of an hour after the punch time `IN`. The
  // date also decides which saved records count as today's.
  jest.setSystemTime(new Date('2027-01-05T04:30:00Z'));
  onDialog();
  // The mock is shared by the whole file, so calls from an earlier test would otherwise be counted
  // in the next one.
  synced.mockClear();
  jest.mocked(locate).mockResolvedValue({ latitude: 27.7, longitude: 85.3, accuracy: 12 } as GeolocationCoordinates);
});
afterEach(() => jest.useRealTimers());

const button = (name: string) => screen.getByRole('button', { name });
const mode = (attendanceMode: string) => ({ settingId: 's1', attendanceMode });
/**
 * 04:15 UTC is 10:00 AM in Nepal, the text that the tests look for on the card.
 */
const IN = '2027-01-05T04:15:00.000Z';
const YESTERDAY = '2027-01-04T04:15:00.000Z';

/**
 * Derives the two flags from the times, so a record cannot say "checked in" without a time for it.
 */
const day = (punchInTime: string | null, punchOutTime: string | null = null) => ({
  checkedIn: !!punchInTime,
  checkedOut: !!punchOutTime,
  punchInTime,
  punchOutTime,
  status: null,
});
/**
 * A school with one check-in a day, where nobody has come yet. The given answers are spread last,
 * so they replace the defaults, and an explicit undefined also replaces one.
 */
const regular = (answers: Answers = {}): Answers => ({
  getSchoolAttendanceSetting: mode('REGULAR'),
  getStaffTodayAttendanceStatus: day(null),
  staffCheckIn: { message: null, status: day(IN) },
  ...answers,
});

/**
 * One shift of the day, with a record only if a punch-in time is given. The name also serves as
 * the assignment's id, which lets a test recognise the shift in a request.
 */
const shift = (name: string, punchInTime: string | null = null) => ({
  assignment: { assignmentId: name, personType: 'STAFF', personId: 'p1', personName: 'Kamala', customId: null },
  shift: {
    shiftId: name,
    name,
    code: name,
    startTime: '1970-01-01T08:00:00.000Z',
    endTime: null,
    activeDays: [],
    graceMinutes: 10,
    isActive: true,
  },
  record: punchInTime && {
    recordId: name,
    punchInTime,
    punchOutTime: null,
    effectivePunchOutTime: null,
    isPunchOutCapped: false,
    isForgottenPunchOut: false,
    lateMinutes: 0,
    earlyLeaveMinutes: 0,
    workedMinutes: 0,
    status: 'late',
    scheduledStartTime: null,
    scheduledEndTime: null,
  },
});
const shifts = (...list: unknown[]): Answers => ({
  getSchoolAttendanceSetting: mode('SHIFT_WISE'),
  getMyTodayShiftAttendance: list,
  shiftAttendanceCheckIn: { message: null, record: null },
});
/**
 * Keeps only the variables of check-ins and check-outs, so the queries that load the screen do not
 * disturb the comparison.
 */
const punches = (requests: [string, object][]) =>
  requests.filter(([operation]) => /Check(In|Out)$/.test(operation)).map(([, variables]) => variables);

test('two quick presses check a member of staff in once, and the card shows it', async () => {
  const school = regular();
  const { requests } = await openHome(<StaffHomeScreen />, school);
  await screen.findByRole('button', { name: 'Check In' });
  expect(button('Check Out')).toBeDisabled();
  // Changed before the press, because the card reads the status again after sending and must then
  // find the check-in.
  school.getStaffTodayAttendanceStatus = day(IN);
  await fireEvent.press(button('Check In'));
  // The second press comes while the first punch may still be running. The single entry in
  // `punches` below proves that it sent nothing.
  await fireEvent.press(button('Check In'));
  expect(await screen.findByText('In: 10:00 AM')).toBeTruthy();
  expect([said, punches(requests)]).toEqual([
    ['Success: Attendance recorded'],
    [{ latitude: 27.7, longitude: 85.3, accuracy: 12 }],
  ]);
  expect(button('Check In')).toBeDisabled();
  expect(button('Check Out')).toBeEnabled();
});

// The second and third rows lose the answer in the same way. They differ only in whether the
// server has the check-in afterwards, and that alone decides between the error and the success
// message.
test.each<[string, string, Answers, string[]]>([
  ['is refused', '', { staffCheckIn: new Error('You are 900 m away.') }, ['Attendance', 'You are 900 m away.']],
  [
    'got lost',
    '',
    { staffCheckIn: undefined },
    ['Attendance', 'No connection. Please check the internet and try again.'],
  ],
  ['arrived though its answer got lost', IN, { staffCheckIn: undefined }, ['Success', 'Attendance recorded']],
])('the message and the buttons after a check-in that %s', async (_, arrived, answers, alert) => {
  const school = regular(answers);
  await openHome(<StaffHomeScreen />, school);
  await screen.findByRole('button', { name: 'Check In' });
  // An empty string stands for a check-in that did not arrive and becomes null, so `day` gives a
  // record without a check-in.
  school.getStaffTodayAttendanceStatus = day(arrived || null);
  await fireEvent.press(button('Check In'));
  await waitFor(() => expect(said).toEqual([alert.join(': ')]));
  // Looks for enabled buttons only and expects exactly one: checking out after an arrival, or
  // checking in again after a failure.
  await waitFor(() => {
    const next = arrived ? 'Check Out' : 'Check In';
    expect(['Check In', 'Check Out'].filter((name) => screen.queryByRole('button', { name, disabled: false }))).toEqual(
      [next],
    );
  });
});

test.each([
  ['of today is shown', IN, 1],
  ['of yesterday is hidden', YESTERDAY, 0],
])('while the server does not answer, a saved check-in %s, and there are no buttons', async (_, time, lines) => {
  const school = regular({ getStaffTodayAttendanceStatus: day(time) });
  const before = await openHome(<StaffHomeScreen />, school);
  await screen.findByRole('button', { name: 'Check In' });
  // The first screen exists only to fill the cache. Its contents are then given to a second screen
  // whose status request gets no answer.
  await before.unmount();
  delete school.getStaffTodayAttendanceStatus;
  await openHome(<StaffHomeScreen />, school, { saved: before.cache.extract() });
  const again = await screen.findByRole('button', { name: 'Try Again: Attendance' });
  // A saved time from yesterday must not look like today's, so the line appears once for `IN` and
  // not at all for `YESTERDAY`.
  expect(screen.queryAllByText(/^In: /)).toHaveLength(lines);
  expect(screen.queryByRole('button', { name: 'Check In' })).toBeNull();
  school.getStaffTodayAttendanceStatus = day(null);
  await fireEvent.press(again);
  expect(await screen.findByRole('button', { name: 'Check In' })).toBeEnabled();
});

test('a person who came last night can check out this morning, even when the answer gets lost', async () => {
  const school = regular({ getStaffTodayAttendanceStatus: day(YESTERDAY), staffCheckOut: undefined });
  await openHome(<StaffHomeScreen />, school);
  await waitFor(() => expect(button('Check Out')).toBeEnabled());
  expect(button('Check In')).toBeDisabled();
  // The check-out has reached the server although its answer is lost. The card finds it by asking
  // for the status again, and so reports success.
  school.getStaffTodayAttendanceStatus = day(YESTERDAY, IN);
  await fireEvent.press(button('Check Out'));
  await waitFor(() => expect(said).toEqual(['Success: Attendance recorded']));
  expect(screen.getByText('Out: 10:00 AM')).toBeTruthy();
});

test('each shift has its own check-in, and only one of them runs at a time', async () => {
  const school = shifts(shift('Morning', IN), shift('Day'), shift('Night', YESTERDAY));
  const { requests } = await openHome(<StaffHomeScreen />, school);
  // Morning and Night have an open punch-in, Night's from the day before. Day has no record and is
  // the one shown as pending.
  await waitFor(() => expect(screen.getAllByText('In: 10:00 AM - Out: --:--')).toHaveLength(2));
  expect(screen.getAllByText('08:00 AM - --:-- - 10m grace')).toHaveLength(3);
  expect(screen.getAllByText('pending')).toHaveLength(1);
  expect(button('Punch In: Morning')).toBeDisabled();
  expect(button('Punch Out: Morning')).toBeEnabled();
  expect(button('Punch Out: Night')).toBeEnabled();

  // The server's next list already has the punch for Day, ready for the request that follows the
  // punch.
  school.getMyTodayShiftAttendance = [shift('Morning', IN), shift('Day', IN), shift('Night', YESTERDAY)];
  let found = (_: GeolocationCoordinates) => {};
  // The position stays open until `found` is called, which keeps the first punch running while
  // another shift's button is pressed.
  jest.mocked(locate).mockReturnValue(new Promise((resolve) => (found = resolve)));
  await fireEvent.press(button('Punch In: Day'));
  await fireEvent.press(button('Punch Out: Morning'));
  // An accuracy of 0 is expected to be sent as null, as the request below shows.
  await act(async () => found({ latitude: 27.7, longitude: 85.3, accuracy: 0 } as GeolocationCoordinates));
  await act(() => jest.advanceTimersByTimeAsync(2_000));
  await waitFor(() => expect(button('Punch Out: Day')).toBeEnabled());
  expect(punches(requests)).toEqual([
    { assignmentId: 'Day', personType: 'STAFF', latitude: 27.7, longitude: 85.3, accuracy: null },
  ]);
  expect(said).toEqual(['Success: Punch-in successful']);
  // Reminders are set once for the first list and once for the list after the punch. Only the
  // middle shift changes, from no record to a record.
  expect(synced.mock.calls.map(([list]) => list.map(({ record }) => !!record))).toEqual([
    [true, false, true],
    [true, true, true],
  ]);
});

test('reminders follow the list of shifts from the server, and stay as they are when it cannot be loaded', async () => {
  const school = shifts();
  delete school.getMyTodayShiftAttendance;
  await openHome(<StaffHomeScreen />, school);
  const again = await screen.findByRole('button', { name: 'Try Again: Attendance' });
  expect(screen.queryByText('No shift assigned for today')).toBeNull();
  // A failed load must not be taken for an empty list, since syncing with no shifts would go on to
  // replace the reminders of the real ones.
  expect(synced).not.toHaveBeenCalled();
  school.getMyTodayShiftAttendance = [];
  await fireEvent.press(again);
  expect(await screen.findByText('No shift assigned for today')).toBeTruthy();
  // One call with one argument, an empty list: the server has now said that there are no shifts.
  expect(synced.mock.calls).toEqual([[[]]]);
  await act(() => jest.advanceTimersByTimeAsync(0));
});
