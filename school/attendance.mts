// The attendance of students. A mark is worked out from student and day until somebody changes it.
import { bsMonthLength } from '../src/calendar/bs.ts';
import type { Student } from './data.mts';
import { addDays, bsDay, chance, instant, isSchoolDay, students } from './data.mts';
import type { Answers, Context } from './kit.mts';
import { count, days, fine, percent, refused, studentsIn, teacher, withData } from './kit.mts';

/**
 * A word outside the three known ones, the empty text included, ends up in `unmarked`, so the four
 * counts add up to the number of words. For example ['present', 'late', ''] gives 1 present, 0
 * absent, 1 late and 1 unmarked.
 */
const tally = (words: string[]) => {
  const [present = 0, absent = 0, late = 0] = ['present', 'absent', 'late'].map((word) =>
    count(words, (one) => one === word),
  );
  return { present, absent, late, unmarked: words.length - present - absent - late };
};
const stats = (words: string[]) => {
  const { present, absent, late, unmarked } = tally(words);
  return { totalPresent: present, totalAbsent: absent, totalLate: late, totalUnmarked: unmarked };
};

export function attendance(): Answers {
  /** The changed marks, by day and student. An empty text stands for a deleted mark. */
  const register = new Map<string, string>();
  // The single source for a mark: the lists, the statistics and the deletion ask here. A changed
  // mark wins over everything else, then come the cases that have no mark, and what is left is
  // worked out with `chance`.
  function statusOf({ studentId, classId, sectionId }: Student, date: string, { today }: Context) {
    const stored = register.get(`${date} ${studentId}`);
    // Class 8 A has not taken the register of today yet.
    const open = date === today && classId === 'class-8' && sectionId === 'section-A';
    // A stored empty text must count as stored, so the test is against `undefined`. A plain truth
    // test would let a deleted mark fall through to the computed one.
    if (stored !== undefined || date > today || open || !isSchoolDay(date)) return stored ?? '';
    // The same day and student give the same number from 0 to 99, so a mark doesn't change between
    // requests. 0 to 89 means present, 90 to 95 absent and 96 to 99 late.
    const luck = chance(date + studentId, 100);
    return luck < 90 ? 'present' : luck < 96 ? 'absent' : 'late';
  }
  function marks(student: Student, date: string, context: Context) {
    const { studentId } = student;
    const status = statusOf(student, date, context);
    // A day without a mark gives an empty list, which `flatMap` in `between` drops. Holidays and
    // open days therefore don't weigh on the percentage.
    return status ? [{ attendanceId: `mark-${date}-${studentId}`, studentId, status, date, attendanceDate: date }] : [];
  }
  /** Stores a mark, or says why not. */
  function mark(student: Student | undefined, date: string, status: string, { today }: Context) {
    // The short forms p, a and l become full words here. Any other text goes on unchanged to the
    // check below, which refuses what isn't one of the three words.
    const word = { p: 'present', a: 'absent', l: 'late' }[status] ?? status;
    if (!student) return 'The student is not in your class.';
    if (date > today) return 'Attendance cannot be taken before its day.';
    if (!['present', 'absent', 'late'].includes(word)) return `"${status}" is no mark.`;
    // Reached after the checks have passed. The method then returns nothing, and callers read a
    // missing text as success.
    register.set(`${date} ${student.studentId}`, word);
  }
  function between(student: Student, first: string, last: string, context: Context) {
    // Future days are cut off at today. Comparing the days as text works because they are written
    // as YYYY-MM-DD.
    const attendance = days(first, last < context.today ? last : context.today).flatMap((day) =>
      marks(student, day, context),
    );
    const { present, absent, late } = tally(attendance.map((one) => one.status));
    // Being late counts as having attended. With 18 present, 1 late and 1 absent, `percent` gets
    // 19 and 20, since unmarked days aren't in the list.
    const share = percent(present + late, attendance.length);
    const counts = { present, absent, late, totalClassAttended: present + late, totalClassMissed: absent };
    return {
      studentId: student.studentId,
      attendance,
      ...counts,
      averageAttendance: share,
      attendancePercentage: share,
    };
  }
  const yearOf: Answers[string] = (_, context) => {
    const {
      year,
      about: [student],
    } = context;
    // The year ends on the day before the next one begins, so the length of the twelfth month
    // needn't be known.
    const last = addDays(bsDay(year + 1, 1), -1);
    return withData(
      student ? { ...between(student, bsDay(year, 1), last, context), academicYear: String(year) } : null,
    );
  };
  const monthOf: Answers[string] = ({ nepaliYear, nepaliMonth }, context) => {
    const [student] = context.about;
    const first = bsDay(nepaliYear, nepaliMonth);
    const totalDays = bsMonthLength(nepaliYear, nepaliMonth);
    // Both ends belong to the range, hence one day less than the length: a month of 31 days ends
    // 30 days after its first. Without a student `marked` is undefined and the answer carries
    // null.
    const marked = student && between(student, first, addDays(first, totalDays - 1), context);
    return withData(marked ? { ...marked, nepaliYear, nepaliMonth, totalDays } : null);
  };
  const rows = (list: Student[], date: string, context: Context) => ({
    ...withData(list.map((one) => ({ ...one, attendance: marks(one, date, context) }))),
    pagination: { total: list.length, totalPages: 1, currentPage: 1 },
  });
  // Somebody without a class section of their own gets an empty list. Bulk entries then fail one
  // by one, and a deletion finds nothing to delete.
  const homeroom = (context: Context) => {
    const room = teacher(context)?.homeroom;
    return room ? studentsIn(room) : [];
  };

  // The registers of arrival and departure.
  type Entry = { studentId: string; status: string; recordedAt: string };
  // One session for each day, class, section and type (IN or OUT), under the text that `dualKey`
  // builds. Reading and saving must pass the parts in the same order, or a saved session isn't
  // found again.
  const dual = new Map<string, { sessionId: string; state: string; submittedAt: string | null; entries: Entry[] }>();
  const dualKey = (...parts: (string | undefined)[]) => parts.join(' ');

  return {
    getAttendanceDetailsStudentWise: yearOf,
    getAttendanceDetailsStudentWiseForParents: yearOf,
    getAttendanceByNepaliMonth: monthOf,
    getAttendanceByNepaliMonthForParents: monthOf,
    getTodayAttendanceForAllChildren: (_, context) =>
      withData(context.about.map((one) => ({ ...one, status: statusOf(one, context.today, context) }))),
    getStudentsAttendanceClassTeacherWise: ({ date, ...room }, context) =>
      rows(studentsIn(room), date ?? context.today, context),
    getStudentsAttendance: ({ date, status, ...room }, context) => {
      const day = date ?? context.today;
      // The filter uses the same `statusOf` as the marks in the rows, so a row chosen by a status
      // also shows that status.
      return rows(
        studentsIn(room).filter((one) => !status || statusOf(one, day, context) === status),
        day,
        context,
      );
    },
    getDaywiseAttendanceAnalytics: ({ date, ...room }, context) => {
      const words = studentsIn(room).map((one) => statusOf(one, date, context));
      return { ...fine(), stats: { ...stats(words), totalStudents: words.length } };
    },
    createBulkAttendance: ({ input }, context) => {
      // The entries arrive as JSON in a text. If it can't be parsed, this throws before a single
      // mark is stored.
      const entries: { studentId: string; date: string; status: string }[] = JSON.parse(input);
      // An id from outside the teacher's own section isn't in this map, so `mark` gets undefined
      // and answers with its refusal.
      const mine = new Map(homeroom(context).map((one) => [one.studentId, one]));
      // This step stores the good marks while it collects the errors, so one bad row doesn't hold
      // back the others. Three entries with one refused give 2 successes, 1 failure and the text
      // of that refusal as message.
      const errors = entries
        .map((one) => ({ ...one, error: mark(mine.get(one.studentId), one.date, one.status, context) }))
        .filter((one) => one.error);
      const successCount = entries.length - errors.length;
      return { successCount, failedCount: errors.length, errors, message: errors[0]?.error ?? 'Attendance saved.' };
    },
    deleteDayAttendanceForTeacher: ({ date }, context) => {
      // The list is made before anything is written, so the count covers the students who had a
      // mark, computed ones included.
      const marked = homeroom(context).filter((one) => statusOf(one, date, context));
      // An empty text is stored instead of removing the entry, because without an entry `statusOf`
      // would work the mark out again.
      for (const one of marked) register.set(`${date} ${one.studentId}`, '');
      return { ...fine('Attendance deleted.'), deletedCount: marked.length };
    },
    updateIndividualAttendance: ({ input }, context) => {
      const { studentId, date, status } = JSON.parse(input);
      const error = mark(
        students.find((one) => one.studentId === studentId),
        date,
        status,
        context,
      );
      return error ? refused(error) : fine('Attendance updated.');
    },

    getStudentDualAttendanceSetting: () => ({ mode: 'DUAL', defaultInDeadline: '10:15', defaultOutTime: '16:00' }),
    getMyStudentDualAttendanceAssignments: (_, context) => {
      const room = teacher(context)?.homeroom;
      const assignment = (sessionType: string) => ({
        ...room,
        sessionType,
        assignmentId: `${room?.classId} ${sessionType}`,
      });
      // Gives one assignment for arrival and one for departure, or none to somebody without a
      // section of their own.
      return room ? ['IN', 'OUT'].map(assignment) : [];
    },
    getStudentDualAttendanceRegister: ({ classId, sectionId, attendanceDate, sessionType }) => {
      const stored = dual.get(dualKey(attendanceDate, classId, sectionId, sessionType));
      const empty = { status: null, recordedAt: null, remarks: null };
      // The class list leads, not the saved entries. A student who is missing from the session
      // still gets a row, with nulls for status, time and remarks.
      const entries = studentsIn({ classId, sectionId }).map((one) => ({
        ...one,
        ...(stored?.entries.find((each) => each.studentId === one.studentId) ?? empty),
      }));
      // The order matters: the stored session replaces the draft defaults, and `entries` comes
      // last so that the completed list replaces the shorter stored one.
      return { sessionId: null, state: 'DRAFT', submittedAt: null, ...stored, entries };
    },
    saveStudentDualAttendanceSession: ({ input }, context) => {
      const { attendanceDate, classId, sectionId, sessionType, state } = input;
      const entries: Entry[] = input.entries;
      // The id is also the key in `dual`, so saving the same session again replaces it.
      const sessionId = dualKey(attendanceDate, classId, sectionId, sessionType);
      const saved = {
        sessionId,
        state,
        submittedAt: state === 'SUBMITTED' ? context.now.toISOString() : null,
        entries,
      };
      // A draft has no `submittedAt`, so it is kept without touching the day's register. On
      // submission a status such as PRESENT is put in small letters for `mark`. A student without
      // an entry yields an empty text, which `mark` refuses, so an earlier mark stays as it was.
      dual.set(sessionId, saved);
      // Submitted arrivals also fill the normal register of the day.
      if (saved.submittedAt && sessionType === 'IN')
        for (const one of studentsIn({ classId, sectionId }))
          mark(
            one,
            attendanceDate,
            entries.find((each) => each.studentId === one.studentId)?.status.toLowerCase() ?? '',
            context,
          );
      return saved;
    },
    getStudentDualAttendanceToday: (_, context) => {
      const { about, today } = context;
      const [student] = about;
      // Where arrivals weren't recorded, the mark in the day's register gives a likely time.
      const mark = student && statusOf(student, today, context);
      // An absent student has no time in this table, so `recordedAt` becomes null. For a present
      // one 09:55 in Kathmandu becomes 04:10 UTC.
      const times: Record<string, string> = { present: '09:55', late: '10:25' };
      const recordedAt = mark && times[mark] ? instant(today, times[mark]) : null;
      const [arrival, departure] = ['IN', 'OUT'].map((type) =>
        dual
          .get(dualKey(today, student?.classId, student?.sectionId, type))
          ?.entries.find((one) => one.studentId === student?.studentId),
      );
      // Needs both records; with one of them missing the answer is null. From 10:00 to 16:00 gives
      // 360.
      const minutes =
        arrival && departure ? (Date.parse(departure.recordedAt) - Date.parse(arrival.recordedAt)) / 60_000 : null;
      // A recorded arrival goes before the mark in the register. The `||` turns an empty mark into
      // null, where `??` would let the empty text through.
      return {
        mode: 'DUAL',
        inStatus: arrival?.status ?? (mark?.toUpperCase() || null),
        outStatus: departure?.status ?? null,
        inTime: arrival?.recordedAt ?? recordedAt,
        outTime: departure?.recordedAt ?? null,
        minutesOnCampus: minutes && Math.round(minutes),
      };
    },
  };
}
