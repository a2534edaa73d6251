// The attendance of teachers, staff and principals: their own punches, and the marks of the office. A past day is worked out from
// person and day until somebody changes it. Today, those who can sign in haven't come yet, so that they can punch in.
import { GraphQLError } from 'graphql';
import type { Options } from './accounts.mts';
import { accounts } from './accounts.mts';
import * as data from './data.mts';
import { addDays, chance, instant, isSchoolDay, schoolLocation } from './data.mts';
import type { Answers, Context } from './kit.mts';
import { count, cut, days, fine, matches, percent, refused, withData } from './kit.mts';

/** The attendance list of the staff has letters as marks; all other answers have words. */
const LETTERS: Record<string, string> = { n: '', p: 'present', a: 'absent', l: 'late' };
/**
 * Looks the table up backwards. No word at all becomes `''`, which belongs to `n`, and a word that
 * the table lacks ends as `n` too.
 */
const letterOf = (word = '') => Object.keys(LETTERS).find((letter) => LETTERS[letter] === word) ?? 'n';

/** The shifts. `startTime` and `endTime` are written as UTC but mean the clock in Nepal. */
const SHIFTS = [
  { name: 'Morning shift', code: 'MORNING', start: '06:15', end: '10:00', graceMinutes: 10 },
  { name: 'Day shift', code: 'DAY', start: '10:30', end: '16:30', graceMinutes: 0 },
].map((one) => ({
  ...one,
  shiftId: one.code.toLowerCase(),
  startTime: `1970-01-01T${one.start}:00.000Z`,
  endTime: `1970-01-01T${one.end}:00.000Z`,
  activeDays: ['SUNDAY', 'MONDAY', 'TUESDAY', 'WEDNESDAY', 'THURSDAY', 'FRIDAY'],
  isActive: true,
}));
type Shift = (typeof SHIFTS)[number];

/**
 * `in` and `out` are ISO instants in UTC. A day can have a status without `in`, as when the office
 * marks somebody absent, so readers test `in` to learn whether a person came.
 */
type Day = { status: string; in?: string | null; out?: string | null };
/**
 * Whole minutes from one instant to the other, rounded, and 0 when `to` comes first. Callers use
 * that floor: somebody who arrives before the start of a shift is 0 minutes late, not a negative
 * number.
 */
const minutes = (from: string, to: string) => Math.max(0, Math.round((Date.parse(to) - Date.parse(from)) / 60_000));

/** How far from the school somebody stands, in metres. */
const awayFromSchool = ({ latitude, longitude }: { latitude: number; longitude: number }) =>
  Math.round(Math.hypot((latitude - schoolLocation[0]) * 111_000, (longitude - schoolLocation[1]) * 98_000));
/**
 * Metres, with the limit itself included. The distance is rounded before it is compared, so 200.4
 * m still counts as 200 and passes.
 */
const RADIUS = 200;

/**
 * Builds the answers around one `kept` map. Punches and office marks write to it, and the lists,
 * day views and shift records read from it, mostly through `dayOf`. The map belongs to a single
 * call, so two calls share no attendance.
 */
export function staffDays({ shifts = false }: Options): Answers {
  /** The stored days, by day and person, or by day, person and shift. */
  const kept = new Map<string, Day>();
  // Two parts name a whole day, three a day of one shift, so both kinds live in the same map
  // without replacing each other. Writers and readers must pass the parts in the same order.
  const keyOf = (date: string, ...parts: (string | undefined)[]) => [date, ...parts].join(' ');

  // A stored day wins over a worked-out one. Without either the result is undefined, and it is
  // left to the caller whether that means absent or not marked yet.
  function dayOf(id: string | undefined, date: string, today: string): Day | undefined {
    const stored = kept.get(keyOf(date, id));
    // Dates are compared as text, which works because `YYYY-MM-DD` sorts by time. Today is worked
    // out only for people without an account, since nobody will punch in for them. Later days are
    // not worked out.
    const expected = date === today ? !accounts.some((one) => one.userId === id) : date < today;
    if (stored || !expected || !isSchoolDay(date)) return stored;
    // 0 yields no day, 1 yields a late arrival at 10:25, and other numbers yield 09:50. `out`
    // stays null for today, so a person worked out as present has not left yet.
    const luck = chance(`${date}${id}`, 12);
    const out = date < today ? instant(date, '16:10') : null;
    if (luck)
      return { status: luck === 1 ? 'late' : 'present', in: instant(date, luck === 1 ? '10:25' : '09:50'), out };
  }

  /** Keeps a punch, or says why not. */
  function punch(key: string, leaving: boolean, now: string, today?: Day): string | undefined {
    // Returns undefined once the punch is stored. A refusal comes back as text and leaves the map
    // untouched.
    const day = kept.get(key) ?? today;
    // These two checks allow one arrival and one departure per key. After leaving, `in` is still
    // set, so a second arrival is refused as well.
    if (leaving && (!day?.in || day.out)) return 'You are not checked in.';
    if (!leaving && day?.in) return 'You have checked in already.';
    // A day that already has an arrival keeps its status, so leaving does not wipe out a `late`
    // set by the office. A day without one, even if marked absent, becomes `present`.
    kept.set(key, { status: day?.in ? day.status : 'present', in: day?.in ?? now, out: leaving ? now : null });
  }

  // Makes the answer for arriving or for leaving. It reports a refusal in the result instead of
  // throwing, and `staffCheck` builds on that.
  const check =
    (leaving: boolean): Answers[string] =>
    (place, { me, today, now }) => {
      const distanceFromSchool = awayFromSchool(place);
      const key = keyOf(today, me?.id);
      const isWithinRadius = distanceFromSchool <= RADIUS;
      // The distance comes first: `punch` stores as it runs, so it must not be called for somebody
      // outside the radius.
      const error = isWithinRadius
        ? punch(key, leaving, now.toISOString())
        : `You are ${distanceFromSchool} m away from the school.`;
      const answer = { distanceFromSchool, isWithinRadius, attendanceId: `punch-${key}` };
      return { ...answer, ...(error ? refused(error) : fine(leaving ? 'Checked out.' : 'Checked in.')) };
    };

  // Teachers
  function teacherMark(id: string, date: string, { today }: Context) {
    // Without a day, a school day in the past reads `absent`, while today, a later day or a
    // holiday reads `Not done yet`.
    const day = dayOf(id, date, today);
    return {
      attendanceId: day ? `punch-${date}-${id}` : null,
      attendanceDate: date,
      status: day?.status ?? (date < today && isSchoolDay(date) ? 'absent' : 'Not done yet'),
      puchInTime: day?.in ?? null,
      punchOutTime: day?.out ?? null,
      hasPunchedIn: !!day?.in,
      hasPunchedOut: !!day?.out,
    };
  }
  const attending: Answers[string] = ({ date, page, limit = 1000, search }, context) => {
    // The search runs before the cut, so pages are counted over the matching teachers only. Each
    // row carries its single mark in a list.
    const found = data.teachers.filter((one) => matches(search, one.fullName, one.customId));
    return cut(found, page, limit).map((one) => ({ ...one, attendance: [teacherMark(one.teacherId, date, context)] }));
  };
  type TeacherInput = {
    teacherId: string;
    date: string;
    status: string;
    punchInTime?: string;
    punchOutTime?: string;
  };
  // Writes a teacher's day without looking at who asks. Both ways in check that first:
  // `fromOffice` by role, `markAttendanceByTeacher` by comparing ids.
  const putTeacher = ({ input }: { input: TeacherInput }, { today }: Context) => {
    const { teacherId, date, status, punchInTime, punchOutTime } = input;
    if (!data.teachers.some((one) => one.teacherId === teacherId)) return refused('There is no such teacher.');
    if (date > today) return refused('Attendance cannot be taken before its day.');
    // Read before the write, because the stored day is replaced as a whole. Times that the input
    // leaves out are taken from here, including those of a worked-out day.
    const day = dayOf(teacherId, date, today);
    // If only a departure is known, it also serves as the arrival. An `out` without an `in` would
    // look like a day on which nobody came.
    kept.set(keyOf(date, teacherId), {
      status,
      in: punchInTime ?? day?.in ?? punchOutTime,
      out: punchOutTime ?? day?.out,
    });
    return fine('Attendance updated.');
  };
  // Wraps an answer so that these roles are refused before it runs, which means before it can
  // store anything.
  const fromOffice =
    (answer: Answers[string]): Answers[string] =>
    (asked, context) =>
      /^(Student|Parents|Teacher)$/.test(context.me?.role ?? '')
        ? refused('Only the office changes the days of others.')
        : answer(asked, context);

  // Staff
  const statusToday = ({ me, today }: Context) => {
    const day = dayOf(me?.id, today, today);
    return {
      checkedIn: !!day?.in,
      checkedOut: !!day?.out,
      punchInTime: day?.in ?? null,
      punchOutTime: day?.out ?? null,
      status: day?.status ?? null,
    };
  };
  /** Refuses by an error: the cards of staff and of shifts have no field that says whether a punch was accepted. */
  const orError = (message?: string | null) => {
    // Null, undefined and an empty message pass, so callers can hand over the result of a check
    // without testing it.
    if (message) throw new GraphQLError(message, { extensions: { code: 'BAD_REQUEST' } });
  };
  const staffCheck =
    (leaving: boolean): Answers[string] =>
    (place, context) => {
      // Reuses the plain check and turns its refusal into an error. The status is read after the
      // punch is stored, so the reply already shows it.
      const { success, message } = check(leaving)(place, context);
      orError(success ? null : message);
      return { message, status: statusToday(context) };
    };
  const tally = (words: string[]) => {
    // The three words always give three counts; the zeros are only defaults for the destructuring.
    // Whatever is none of these words falls into `totalUnmarked`: `present`, `late` and an empty
    // word give 1 present, 0 absent, 1 late and 1 unmarked.
    const [totalPresent = 0, totalAbsent = 0, totalLate = 0] = ['present', 'absent', 'late'].map((word) =>
      count(words, (one) => one === word),
    );
    return {
      totalPresent,
      totalAbsent,
      totalLate,
      totalUnmarked: words.length - totalPresent - totalAbsent - totalLate,
    };
  };

  // Shifts
  const assignmentOf = ({ shiftId }: Shift, { me }: Context, personType: string) => ({
    assignmentId: `${me?.id}-${shiftId}`,
    personType,
    personId: me?.id,
    personName: me?.name,
    customId: null,
  });
  // Works out one shift of one day for the signed-in person, or null if there was no arrival.
  function shiftRecord(shift: Shift, date: string, { me, today }: Context) {
    const key = keyOf(date, me?.id, shift.shiftId);
    const [start, end] = [instant(date, shift.start), instant(date, shift.end)];
    // Past days only: without a punch for the shift, somebody who came that day is taken to have
    // worked the shift from start to end. Today is left out, so a shift not punched yet stays
    // null.
    const whole = date < today ? dayOf(me?.id, date, today) : undefined;
    const record = kept.get(key) ?? (whole?.in ? { status: whole.status, in: start, out: end } : undefined);
    if (!record?.in) return null;
    // ISO instants in UTC sort as text. Leaving the morning shift at 10:05 is capped to its end at
    // 10:00, while `punchOutTime` still reports 10:05.
    const capped = !!record.out && record.out > end;
    const left = capped ? end : record.out;
    // The grace is subtracted, not just used as a threshold. Arriving at 06:30 for 06:15 is 15
    // minutes, less 10 of grace, so 5 late; 06:25 gives 0.
    const lateMinutes = Math.max(0, minutes(start, record.in) - shift.graceMinutes);
    // The status follows from `lateMinutes`, not from the stored status. While there is no
    // departure, worked and early-leave minutes are 0.
    return {
      recordId: key,
      attendanceDate: date,
      punchInTime: record.in,
      punchOutTime: record.out ?? null,
      effectivePunchOutTime: left ?? null,
      isPunchOutCapped: capped,
      isForgottenPunchOut: date < today && !record.out,
      lateMinutes,
      earlyLeaveMinutes: left ? minutes(left, end) : 0,
      workedMinutes: left ? minutes(record.in, left) : 0,
      status: lateMinutes ? 'late' : 'present',
      scheduledStartTime: shift.startTime,
      scheduledEndTime: shift.endTime,
      shift,
    };
  }
  /**
   * The shifts of the signed-in person, if the school has shifts and that person belongs to the group "TEACHER" or "STAFF" that
   * is asked for.
   */
  const ownShifts = ({ me }: Context, personType: string) =>
    shifts && me?.role.toUpperCase() === personType ? SHIFTS : [];
  const shiftCheck =
    (leaving: boolean): Answers[string] =>
    ({ assignmentId, personType, ...place }, context) => {
      const { me, today, now } = context;
      // The id is built again from the signed-in person and compared, so an assignment of somebody
      // else finds no shift here.
      const mine = ownShifts(context, personType).find(
        (one) => assignmentOf(one, context, personType).assignmentId === assignmentId,
      );
      if (!mine) throw new GraphQLError('This shift is not yours.', { extensions: { code: 'FORBIDDEN' } });
      const away = awayFromSchool(place);
      orError(away > RADIUS ? `You are ${away} m away from the school.` : null);
      const time = now.toISOString();
      // Throws if the punch is refused, so the whole day below is changed only by an accepted one.
      orError(punch(keyOf(today, me?.id, mine.shiftId), leaving, time));
      // The day begins with the first shift and ends with the last.
      const key = keyOf(today, me?.id);
      // Each arrival sets `out` back to null. Leaving the morning shift at 10:05 closes the day,
      // and arriving at 10:30 for the next shift opens it again with the first `in` kept.
      kept.set(key, { status: 'present', in: kept.get(key)?.in ?? time, out: leaving ? time : null });
      return { message: `${mine.name}: ${leaving ? 'left' : 'arrived'}.`, record: shiftRecord(mine, today, context) };
    };

  return {
    getSchoolAttendanceSetting: () => ({ settingId: 'attendance', attendanceMode: shifts ? 'SHIFT_WISE' : 'REGULAR' }),
    ...(shifts && { getSchoolServices: () => [...data.services, 'VORTANIS-attendance-shift'] }),

    getAllTeacherAttendanceForPrincipal: attending,
    getAllTeacherAttendance: attending,
    getTeacherAttendance: ({ date }, context) => {
      const id = context.me?.id ?? '';
      // Holidays are dropped before anything is counted, so the totals and the percentage refer to
      // school days.
      const past = days(addDays(date, -29), date).filter(isSchoolDay).reverse();
      const attendanceDate = past.map((day) => teacherMark(id, day, context));
      // Counts arrivals, not statuses, so a late day is a present one. Today counts as absent
      // until the punch is made.
      const presentDays = count(attendanceDate, (one) => one.hasPunchedIn);
      const counts = { totalDays: past.length, presentDays, absentDays: past.length - presentDays };
      return { teacherId: id, attendanceDate, ...counts, avaerageAttendance: `${percent(presentDays, past.length)}%` };
    },
    getTeacherTodayAttendanceStatus: (_, context) => {
      const { checkedIn, checkedOut, punchInTime, punchOutTime, status } = statusToday(context);
      // After leaving, both `canCheckIn` and `canCheckOut` are false, in line with the single pair
      // that `punch` accepts.
      return withData({
        attendanceId: checkedIn ? `punch-${keyOf(context.today, context.me?.id)}` : null,
        checkInTime: punchInTime,
        checkOutTime: punchOutTime,
        status,
        canCheckIn: !checkedIn,
        canCheckOut: checkedIn && !checkedOut,
      });
    },
    getTeacherSchedule: (_, { me, year }) => {
      const [startDate, endDate] = [data.bsDay(year, 1), data.bsDay(year + 1, 1)];
      // These times are written as UTC but mean the clock in Nepal.
      const times = { comingTime: `${startDate}T10:00:00.000Z`, leavingTime: `${startDate}T16:00:00.000Z` };
      return {
        scheduleId: 'schedule-1',
        personalInfoId: me?.id,
        teacherName: me?.name,
        startDate,
        endDate,
        days: [0, 1, 2, 3, 4, 5],
        ...times,
      };
    },
    teacherCheckIn: check(false),
    teacherCheckOut: check(true),
    markAttendanceByTeacher: (asked, context) =>
      asked.input.teacherId === context.me?.id
        ? { ...putTeacher(asked, context), message: null }
        : refused('You can only mark your own attendance.'),
    updateTeacherAttendance: fromOffice(putTeacher),
    markTeacherAbsent: fromOffice(({ input: { date } }, { today }) => {
      if (date > today) return refused('Attendance cannot be taken before its day.');
      // Picks out the teachers without a day before writing, so existing punches and marks stay.
      // Asking again for the same day finds nobody and reports 0.
      const missing = data.teachers.filter((one) => !dayOf(one.teacherId, date, today));
      for (const one of missing) kept.set(keyOf(date, one.teacherId), { status: 'absent' });
      return fine(`${missing.length} teacher(s) marked absent.`);
    }),

    getStaffTodayAttendanceStatus: (_, context) => statusToday(context),
    staffCheckIn: staffCheck(false),
    staffCheckOut: staffCheck(true),
    getDaywiseAttendanceWithNamesForStaff: ({ date }, { today }) => {
      // Keeps the word beside each row, because the list needs it as a letter and the totals need
      // it as a word.
      const rows = data.staff.map((one) => ({ ...one, word: dayOf(one.staffId, date, today)?.status }));
      return {
        ...withData(rows.map((one) => ({ ...one, name: one.fullName, status: letterOf(one.word) }))),
        stats: { ...tally(rows.map((one) => one.word ?? '')), totalStaff: rows.length },
      };
    },
    getAllStaffAttendance: ({ date }, { today }) =>
      data.staff.map((one) => {
        // Without a date this means today. No day and an empty status both give an empty list.
        const day = dayOf(one.staffId, date ?? today, today);
        return { ...one, attendance: day?.status ? [{ status: day.status }] : [] };
      }),
    updateStaffAttendance: fromOffice(({ input: { staffId, date, status } }, { today }) => {
      const person = data.staff.find((one) => one.staffId === staffId);
      // An unknown id has no status either, so it gets the same refusal as somebody who has left.
      if (person?.status !== 'active') return refused('Does not work here now.');
      if (date > today) return refused('Attendance cannot be taken before its day.');
      if (!(status in LETTERS)) return refused(`"${status}" is no mark.`);
      // The new status goes last to override the old one, and the times stay. The mark `n` stores
      // an empty status; that is still a stored day, so the worked-out one does not return.
      kept.set(keyOf(date, staffId), { ...dayOf(staffId, date, today), status: LETTERS[status] ?? '' });
      return fine('Attendance updated.');
    }),

    getDaywisePrincipalAttendance: ({ date }) => {
      // Reads the map directly instead of through `dayOf`: a principal's day is never worked out
      // here and stays null until something is stored.
      const rows = data.principals.map((one) => ({
        ...one,
        status: kept.get(keyOf(date, one.principalId))?.status ?? null,
      }));
      return {
        ...withData(rows),
        stats: { ...tally(rows.map((one) => one.status ?? '')), totalPrincipals: rows.length },
      };
    },
    updatePrincipalAttendance: fromOffice(({ input: { principalId, date, status } }, { today }) => {
      if (date > today) return refused('Attendance cannot be taken before its day.');
      kept.set(keyOf(date, principalId), { status });
      return fine('Attendance updated.');
    }),

    getMyTodayShiftAttendance: ({ personType }, context) =>
      (isSchoolDay(context.today) ? ownShifts(context, personType) : []).map((shift) => ({
        assignment: assignmentOf(shift, context, personType),
        shift,
        record: shiftRecord(shift, context.today, context),
      })),
    // Days without a record drop out. Reversing the flat list also turns the shifts around, so the
    // day shift comes before the morning shift of the same date.
    getMyRecentShiftAttendance: ({ personType }, context) =>
      days(addDays(context.today, -13), context.today)
        .flatMap((day) => ownShifts(context, personType).map((shift) => shiftRecord(shift, day, context)))
        .filter((one) => one !== null)
        .reverse(),
    shiftAttendanceCheckIn: shiftCheck(false),
    shiftAttendanceCheckOut: shiftCheck(true),
  };
}
