/*
 * Tests a teacher's punching screen and the page with that teacher's own history, with the
 * server's answers, the phone's position and the clock replaced by fixed ones. Each test opens a
 * screen with a table of answers by operation name, presses buttons, and then checks the buttons,
 * the messages in `said` and the variables that `asked` gives back. Answers given as functions are
 * worked out when they are asked for, so a test can change what the server says halfway through.
 * Punches go through the phone's real storage key, `attendanceRecords`, which is therefore emptied
 * before each test.
 */
import '@/common/classes/testing';
import { act, screen, waitFor } from '@testing-library/react-native';
import { isDisabled, later, open, press, said, setNow } from '@/common/classes/testing';
import { useTeacherAttendanceDateStore } from '@/core/day';
import { plain } from '@/core/storage';
import { CHANGED } from '@/data/send';
import { locate } from '@/platform/location';
import { calculateDistance, MakeAttendanceScreen } from './TakeTeacherAttendance';
import { TeacherAttendanceHistoryScreen } from './TeacherAttendanceHistoryScreen';

// Jest lifts this call above the imports, so the screens get the mocked `locate` as well.
jest.mock('@/platform/location', () => ({ locate: jest.fn() }));
/**
 * The longitude equals the school's, so the latitude alone decides how far away the teacher
 * stands.
 */
const stand = (latitude: number) =>
  jest.mocked(locate).mockResolvedValue({ latitude, longitude: 85.324, accuracy: 90 } as GeolocationCoordinates);

/**
 * The coordinates are strings here, so the screen has to turn them into numbers before it can
 * measure.
 */
const SCHOOL = { getSchoolLocation: { success: true, message: null, schoolLocation: ['27.7172', '85.3240'] } };
const TODAY = 'GetTeacherTodayAttendanceStatus';
/**
 * The day as the server knows it: `null` means no punch in yet, a time means one that may come
 * from another device.
 */
const status = (checkInTime: string | null) => {
  const data = {
    attendanceId: null,
    checkInTime,
    checkOutTime: null,
    status: null,
    canCheckIn: null,
    canCheckOut: null,
  };
  return { getTeacherTodayAttendanceStatus: { success: true, message: null, data } };
};
const MARK = 'MarkTeacherAttendance';
const marked = { markAttendanceByTeacher: { success: true, message: 'Stored.' } };
/**
 * Reads the store directly instead of through the screen. A deleted key counts as an empty list.
 */
const records = async () => JSON.parse((await plain.getItemAsync('attendanceRecords')) ?? '[]');

beforeEach(async () => {
  // This is 00:15 on 17 December in Kathmandu (UTC+5:45), while the UTC date is still the 16th. A
  // date taken from UTC would thus fail the tests that expect "2025-12-17".
  setNow('2025-12-16T18:30:00Z');
  // The reset also drops answers queued with `mockResolvedValueOnce`, so `stand` has to come after
  // it to set the default position at the school.
  jest.mocked(locate).mockReset();
  stand(27.7172);
  await plain.deleteItemAsync('attendanceRecords');
});

test('the distance between two places is measured along the great circle', () => {
  // 0.0038 degrees of latitude are about 422.5 m. The next line adds 0.004 degrees of longitude,
  // which are only some 394 m at this latitude, and both together give about 577.6 m.
  expect(calculateDistance(27.7172, 85.324, 27.721, 85.324)).toBeCloseTo(422.54, 1);
  expect(calculateDistance(27.7172, 85.324, 27.721, 85.328)).toBeCloseTo(577.55, 1);
});

test.each([
  [27.721, '✓ Location verified (423m from office)', true],
  // 500.4 metres are too many, though the message rounds them to 500.
  [27.7217, '✗ You are 500m away. You must be within 500m to mark attendance.', false],
])('a teacher at latitude %p reads the distance, also when the school answers late', async (latitude, text, near) => {
  stand(latitude);
  // The school's answer is held back until `slow.come()`, so the phone's position can be there
  // first and has to wait for it.
  const slow = later(SCHOOL);
  await open(<MakeAttendanceScreen />, { GetSchoolLocation: () => slow.promise, [TODAY]: () => status(null) });
  expect(await screen.findByText('Verifying location...')).toBeTruthy();
  await act(async () => slow.come());
  expect(await screen.findByText(text)).toBeTruthy();
  // "Punch Out" is disabled at either distance, because there is no punch in to follow.
  expect([isDisabled('Punch In'), isDisabled('Punch Out')]).toEqual([!near, true]);
  // The late answer must be compared with the position already found, without locating the phone a
  // second time.
  expect(locate).toHaveBeenCalledTimes(1);
});

test("a punch counts only for its teacher, school and day, and is no failure if the phone can't store it", async () => {
  const school = { GetSchoolLocation: () => SCHOOL, [TODAY]: () => status(null) };
  // Somebody else's finished day on the same date. If it were taken for this teacher's, both
  // buttons would be disabled.
  const others = { userId: 'somebody else', date: '2025-12-17', punchInTime: 'x', punchOutTime: 'x' };
  await plain.setItemAsync('attendanceRecords', JSON.stringify([others]));
  const first = await open(<MakeAttendanceScreen />, { ...school, [MARK]: () => marked });
  await waitFor(() => expect(isDisabled('Punch In')).toBe(false));
  await press('Punch In');
  await waitFor(() => expect(isDisabled('Punch Out')).toBe(false));
  const [{ input }] = first.asked(MARK) as [{ input: { teacherId: string } }];
  const punchInTime = expect.stringMatching(/^2025-12-16T18:30:.*Z$/);
  expect(input).toEqual({ teacherId: input.teacherId, date: '2025-12-17', status: 'present', punchInTime });
  const mine = { userId: input.teacherId, date: '2025-12-17', punchInTime, punchOutTime: null };
  // The other teacher's record has to survive the writing. `mine` names no school because the
  // school's ID is undefined here, and JSON leaves such a field out.
  expect(await records()).toEqual([others, mine]);
  await first.unmount();

  // The server still reports no check-in, so the enabled "Punch Out" can come only from the record
  // kept on the phone.
  const second = await open(<MakeAttendanceScreen />, { ...school, [MARK]: () => marked });
  await waitFor(() => expect(isDisabled('Punch Out')).toBe(false));
  expect(isDisabled('Punch In')).toBe(true);
  // Storing fails once, after the server has accepted the punch. The teacher must still read of a
  // success, since a second try would send the punch again.
  jest.spyOn(plain, 'setItemAsync').mockRejectedValueOnce(new Error('The store is full'));
  jest.spyOn(console, 'warn').mockImplementation();
  await press('Punch Out');
  expect(await screen.findByText('✓ Both Punch In and Punch Out marked for today')).toBeTruthy();
  expect(said).toEqual(['Success: Punch In marked successfully!', 'Success: Punch Out marked successfully!']);
  await second.unmount();

  // The same teacher can still punch in at another school.
  const elsewhere = (await records()).map((record: object) => ({ ...record, schoolId: 'another' }));
  // With another `schoolId` the stored punches no longer match this workday, so "Punch In" is
  // offered again.
  await plain.setItemAsync('attendanceRecords', JSON.stringify(elsewhere));
  await open(<MakeAttendanceScreen />, school);
  await waitFor(() => expect(isDisabled('Punch In')).toBe(false));
});

test('nobody can punch in before the server has told of punches made elsewhere, nor replace one of those', async () => {
  // Read anew at each request: first a lost connection, then a day without punches, then a punch
  // from elsewhere.
  let today: object = new TypeError('Network request failed');
  const { asked } = await open(<MakeAttendanceScreen />, { GetSchoolLocation: () => SCHOOL, [TODAY]: () => today });
  await screen.findByText('✓ Location verified (0m from office)');
  await screen.findByText(/^No connection/);
  expect(screen.queryByRole('button', { name: 'Punch In' })).toBeNull();
  today = status(null);
  await press('Try Again: Attendance');
  await waitFor(() => expect(isDisabled('Punch In')).toBe(false));
  // The punch appears on the server after the screen has loaded. Pressing has to ask for the day
  // again and send nothing, hence the empty list for `MARK` below.
  today = status('2025-12-17T02:15:00Z');
  await press('Punch In');
  await waitFor(() => expect([isDisabled('Punch In'), isDisabled('Punch Out')]).toEqual([true, false]));
  expect([asked(MARK), said]).toEqual([[], [`Error: ${CHANGED}`]]);
});

test('a missing position of the phone or the school can be asked for again, and so can a punch that failed', async () => {
  let school: object = { getSchoolLocation: { success: true, message: null, schoolLocation: [] } };
  // The first attempt finds no permission, the second throws, and later ones fall back to the
  // position set in `beforeEach`.
  jest.mocked(locate).mockResolvedValueOnce(null).mockRejectedValueOnce(new Error('No satellites'));
  await open(<MakeAttendanceScreen />, {
    GetSchoolLocation: () => school,
    [TODAY]: () => status(null),
    [MARK]: () => ({ markAttendanceByTeacher: null }),
  });
  await waitFor(() => expect(said).toEqual(['Permission Denied: Location permission is required to mark attendance']));
  await press('Refresh Location');
  expect(await screen.findByText('Failed to get location. Please try again.')).toBeTruthy();
  await press('Refresh Location');
  expect(await screen.findByText('Institution coordinates not available.')).toBeTruthy();
  // "Refresh Location" must ask for the school's coordinates again too, or this change would go
  // unnoticed.
  school = SCHOOL;
  await press('Refresh Location');
  await waitFor(() => expect(isDisabled('Punch In')).toBe(false));
  await press('Punch In');
  await waitFor(() => expect(said.at(-1)).toBe('Error: Failed to mark punch-in attendance. Please try again.'));
  // A refused punch leaves nothing on the phone. A stored record would disable the button and
  // block another try.
  expect([isDisabled('Punch In'), await records()]).toEqual([false, []]);
});

test("a teacher's own attendance is empty before a day is chosen, and another day can be chosen after a failure", async () => {
  const { asked } = await open(<TeacherAttendanceHistoryScreen />, {
    GetTeacherAttendance: ({ date }) => {
      if (date === '2025-12-17') return new TypeError('Network request failed');
      const day = (attendanceDate: string, status: string | null) => ({ attendanceDate, status, attendanceId: null });
      const attendanceDate = [
        day('2025-12-14T19:00:00Z', 'present'),
        day('2025-12-14', 'late'),
        day('2025-12-13', null),
      ];
      const days = { totalDays: 3, presentDays: 1, absentDays: 0 };
      return { getTeacherAttendance: { avaerageAttendance: '33%', teacherId: 't', attendanceDate, ...days } };
    },
  });
  for (const text of ['N/A\nN/A', '0%', 'No attendance records available']) screen.getByText(text);
  // Without a chosen day the server isn't asked at all, and the three zeros are placeholders.
  expect([screen.getAllByText('0').length, asked('GetTeacherAttendance')]).toEqual([3, []]);

  await press(/^Select Attendance Date/);
  // The calendar opens on today, 17 December 2025, which is 2 Poush 2082, although no day has been
  // chosen yet.
  screen.getByRole('button', { name: '2 पौष 2082', selected: true });
  expect(isDisabled('Confirm')).toBe(false);
  await press('Close');

  // Sets the day in the store directly, without going through the calendar. `act` lets the screen
  // render the change before the test goes on.
  const choose = (time: string) =>
    act(async () => useTeacherAttendanceDateStore.getState().setSelectedDate(new Date(time)));
  await choose('2025-12-16T18:30:00Z');
  expect(await screen.findByText(/^Error: No connection/)).toBeTruthy();
  // A failure must not look like an attendance of zero.
  expect(screen.queryByText('0%')).toBeNull();
  screen.getByRole('button', { name: 'Select Attendance Date, Poush 2, 2082' });

  // Noon on 15 December in Kathmandu. The first record's time, 19:00 UTC on the 14th, is 00:45 on
  // the 15th there, so it belongs to that day as well.
  await choose('2025-12-15T06:15:00Z');
  for (const text of ['33%', '2025-12-15', 'Present', 'Late']) await screen.findAllByText(text);
  expect(asked('GetTeacherAttendance').at(-1)).toEqual({ date: '2025-12-15', page: 1, limit: 20 });
});
