/*
 * Calls the answers of `staffDays` directly, with a hand-made context in place of a request. Each
 * test opens its own school, so punches do not leak between tests. Within a test the calls build
 * on each other, and their order matters.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { User } from './accounts.mts';
import { accounts } from './accounts.mts';
import { dayKey } from './data.mts';
import type { Context } from './kit.mts';
import { staffDays } from './staffDays.mts';

const HERE = { latitude: 27.7172, longitude: 85.324, accuracy: 5 };

/** Opens a school. The result asks it something as the person with a login, at a time in Nepal. */
function open(options = {}) {
  // Made once per school, so what one person stores is seen by the next one who asks.
  const answers = staffDays(options);
  return (login: string, time: string, name: string, asked: object = {}) => {
    // The offset of Nepal turns 10:00 into 04:15 UTC, which is why the expected instants look 5:45
    // early.
    const now = new Date(`${time}:00+05:45`);
    const { userId: id, role, name: fullName } = accounts.find((one) => one.login === login) ?? assert.fail(login);
    // Only these three fields are filled in; the cast covers the rest of the type.
    const me = { id, role, name: fullName } as User;
    const context: Context = { me, now, today: dayKey(now), year: 2083, about: [], answers };
    return answers[name]?.(asked, context);
  };
}

test('everybody sees the same punch, and only the office can change it', () => {
  const ask = open();
  const at = '2027-01-05T10:00';
  const own = (name: string, time = at) => ask('staff', time, name, HERE);
  assert.equal(own('getStaffTodayAttendanceStatus').checkedIn, false);
  assert.throws(() => own('staffCheckOut'), /not checked in/);
  // 27.8 is about 0.083 degrees further north, some 9 km at 111,000 m per degree. The arrival
  // below succeeds, which also shows that this refusal stored nothing.
  assert.throws(() => ask('staff', at, 'staffCheckIn', { ...HERE, latitude: 27.8 }), /m away/);
  assert.equal(own('staffCheckIn').status.punchInTime, '2027-01-05T04:15:00.000Z');
  assert.throws(() => own('staffCheckIn'), /already/);

  const date = '2027-01-05';
  const letters = () => ask('staff', at, 'getDaywiseAttendanceWithNamesForStaff', { date }).data[0].status;
  const words = () => ask('principal', at, 'getAllStaffAttendance', { date })[0].attendance;
  assert.deepEqual([letters(), words()], ['p', [{ status: 'present' }]]);
  const mark = (login: string, staffId: string) =>
    ask(login, at, 'updateStaffAttendance', { input: { staffId, date, status: 'l' } }).success;
  // The teacher is stopped by role. The second call passes that check and is refused because of
  // the person it names; only the third one stores a mark.
  assert.deepEqual(
    [mark('teacher', 'staff-1'), mark('staff', 'staff-11'), mark('staff', 'staff-1')],
    [false, false, true],
  );
  assert.deepEqual([letters(), words()], ['l', [{ status: 'late' }]]);
  // The key contains the date, so the next day starts without a punch.
  assert.equal(own('getStaffTodayAttendanceStatus', '2027-01-06T06:00').checkedIn, false);
});

test('teachers mark their own day, and the office marks only missing teachers absent', () => {
  const ask = open();
  const at = '2027-01-05T17:00';
  const date = '2027-01-05';
  const day = (login: string) => {
    const { name } = accounts.find((one) => one.login === login) ?? {};
    const rows = ask('admin@kelvra.example', at, 'getAllTeacherAttendance', { date });
    const [{ status, hasPunchedIn }] = rows.find((one: { fullName: string }) => one.fullName === name).attendance;
    return [status, hasPunchedIn];
  };
  // 04:00 UTC is 09:45 in Nepal.
  const input = { teacherId: 'teacher-1', date, status: 'present', punchInTime: '2027-01-05T04:00:00.000Z' };
  assert.equal(ask('twoschools', at, 'markAttendanceByTeacher', { input }).success, false);
  assert.equal(ask('teacher', at, 'updateTeacherAttendance', { input }).success, false);
  // Neither refused call has left a trace.
  assert.deepEqual(day('teacher'), ['Not done yet', false]);
  assert.equal(ask('teacher', at, 'markAttendanceByTeacher', { input }).success, true);
  assert.equal(ask('admin@kelvra.example', at, 'markTeacherAbsent', { input: { date } }).success, true);
  // The teacher's own mark survives the sweep, and only the one without a day becomes absent.
  assert.deepEqual(
    [day('teacher'), day('twoschools')],
    [
      ['present', true],
      ['absent', false],
    ],
  );
  assert.equal(ask('teacher', at, 'getTeacherTodayAttendanceStatus').data.canCheckOut, true);
});

test('each shift of a day has its own punches, and they make the day', () => {
  const ask = open({ shifts: true });
  const shifts = (time: string) => ask('staff', time, 'getMyTodayShiftAttendance', { personType: 'STAFF' });
  // Adds the position to each assignment, so that one object holds everything a shift punch asks
  // for.
  const [morning, day] = shifts('2027-01-05T06:00').map((one: { assignment: object }) => ({
    ...one.assignment,
    ...HERE,
  }));
  // The role does not match the `STAFF` of the assignment, so this teacher has no shifts to
  // search.
  assert.throws(() => ask('teacher', '2027-01-05T06:00', 'shiftAttendanceCheckIn', morning), /not yours/);
  ask('staff', '2027-01-05T06:30', 'shiftAttendanceCheckIn', morning);
  ask('staff', '2027-01-05T10:05', 'shiftAttendanceCheckOut', morning);
  ask('staff', '2027-01-05T10:30', 'shiftAttendanceCheckIn', day);
  const [first, second] = shifts('2027-01-05T11:00').map((one: { record: object }) => one.record);
  // 06:30 is 15 minutes after the start, less 10 of grace. Leaving at 10:05 is capped to 10:00, or
  // 04:15 UTC, and 06:30 to 10:00 makes 210 minutes.
  assert.deepEqual(
    [first.status, first.lateMinutes, first.isPunchOutCapped, first.effectivePunchOutTime, first.workedMinutes],
    ['late', 5, true, '2027-01-05T04:15:00.000Z', 210],
  );
  assert.deepEqual([second.status, second.punchOutTime], ['present', null]);
  // The morning departure had closed the day; the second arrival opened it again.
  assert.equal(ask('staff', '2027-01-05T11:00', 'getStaffTodayAttendanceStatus').checkedOut, false);
  assert.deepEqual(
    shifts('2027-01-06T06:00').map((one: { record: object }) => one.record),
    [null, null],
  );
});
