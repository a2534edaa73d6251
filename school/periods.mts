// The weekly routine, the registers of its periods, and who stands in for whom.
import type { Lesson, Teacher } from './data.mts';
import { addDays, chance, instant, isSchoolDay, lessons, routine, teachers, weekday } from './data.mts';
import type { Answers, Context } from './kit.mts';
import { count, days, fine, refused, studentsIn } from './kit.mts';

type Period = { date: string; periodId: string; classId: string; sectionId: string };
/**
 * This text is the key of both maps below and the tail of the session and exchange ids, so its
 * parts must keep their order wherever a period is stored, found or compared.
 */
const keyOf = ({ date, periodId, classId, sectionId }: Period) => [date, periodId, classId, sectionId].join('-');
type Exchange = { exchangeId: string; status: string; reason: string; toTeacherId: string; toTeacherName: string };

const lessonsOf = (date: string) =>
  isSchoolDay(date) ? lessons.filter((one) => one.days.includes(weekday(date))) : [];

/** "01:45 PM" as "13:45". */
function clock24(time = '') {
  const [hour, minute] = time.split(/[: ]/);
  // The hour is taken modulo 12 before noon is added, so that 12 PM stays 12 instead of becoming
  // 24: "12:15 PM" gives 0 + 12, and "01:45 PM" gives 1 + 12. The AM or PM is split off as a third
  // part and dropped.
  return `${(Number(hour) % 12) + (time.endsWith('PM') ? 12 : 0)}:${minute}`;
}
/** A class's routine as its students and their parents see it. Class 10 has times such as "13:45", since the app must read both forms. */
function routineOf({ classId, sectionId }: { classId?: string; sectionId?: string } = {}) {
  const whole = routine((one) => one.classId === classId && one.sectionId === sectionId);
  if (classId !== 'class-10') return whole;
  const inHours = <One extends { startTime?: string; endTime?: string }>(one: One) => ({
    ...one,
    startTime: clock24(one.startTime),
    endTime: clock24(one.endTime),
  });
  return { ...whole, breakTime: whole.breakTime.map(inHours), periods: whole.periods.map(inHours) };
}

/**
 * Each call makes its own registers, exchanges and setting, which the returned answers share
 * through closures. They live in memory alone, so a new call starts without saved registers.
 */
export function classPeriods(): Answers {
  // Holds only registers that somebody submitted; marks go from student id to status. The made-up
  // registers of past days are worked out in session() and not stored here.
  const sessions = new Map<
    string,
    { topic: string; remarks: string; submittedAt: string; marks: Map<string, string> }
  >();
  // At most one entry per period: a later request or assignment for the same period replaces the
  // earlier one, whatever its status was.
  const exchanges = new Map<string, Exchange>();
  const setting = { requireApproval: true, updatedAt: null };

  function give(lesson: Period, to: Teacher, status: string, reason = '') {
    const exchangeId = `exchange-${keyOf(lesson)}`;
    exchanges.set(keyOf(lesson), {
      exchangeId,
      status,
      reason,
      toTeacherId: to.teacherId,
      toTeacherName: to.fullName,
    });
    return exchangeId;
  }
  // Days whose substitutes have been made up. Without it, each reading of a day would call give()
  // again and overwrite the requests and decisions made since.
  const begun = new Set<string>();
  /**
   * Makes up the substitutes of a day: a teacher is away, and another one takes the first class. Today the request for the second
   * class is pending.
   */
  function begin(date: string, today: string) {
    // Dates are compared as text, which works for year-month-day. A future day returns before it
    // is added to the set, so its substitutes can still be made up once the day has come.
    if (date > today || begun.has(date)) return;
    begun.add(date);
    const away = teachers[2 + chance(date, 8)];
    const [first, second] = lessonsOf(date).filter((one) => one.teacherId === away?.teacherId);
    // The two lessons get neighbouring teachers, never the same one, because 0 or 1 is added
    // before the remainder: with a chance of 3 they are those at 15 and 16. The remainder keeps
    // the index between 12 and 21.
    const substitute = (more: number) => teachers[12 + ((chance(date, 5) + more) % 10)] as Teacher;
    if (first) give({ ...first, date }, substitute(0), 'approved');
    if (second && date === today) give({ ...second, date }, substitute(1), 'pending', 'Dentist at noon');
  }

  /** The register of a period; null if it wasn't taken. For past periods, nine in ten were. */
  function session(lesson: Lesson, date: string, today: string) {
    const key = keyOf({ ...lesson, date });
    const stored = sessions.get(key);
    // A submitted register comes first; otherwise only a past day can have one, depending on
    // chance. Today and later days give null until somebody saves.
    if (!stored && !(date < today && chance(key, 10))) return null;
    const totalStudents = studentsIn(lesson).length;
    const [absentCount = 0, lateCount = 0] = ['absent', 'late'].map((word) =>
      stored ? count([...stored.marks.values()], (one) => one === word) : chance(key + word, 3),
    );
    // Present is what remains, so a student without a mark, or with a word other than absent and
    // late, counts as present: 40 students with 2 absent and 1 late give 37.
    const counts = { absentCount, lateCount, presentCount: totalStudents - absentCount - lateCount, totalStudents };
    const { topic, remarks, submittedAt } = stored ?? {
      topic: 'Revision',
      remarks: '',
      submittedAt: instant(date, '16:00'),
    };
    return {
      sessionId: `session-${key}`,
      status: 'submitted',
      source: 'teacher',
      topic,
      remarks,
      submittedAt,
      ...counts,
    };
  }
  // Joins a lesson with its exchange and register. A register decides the state first, even today;
  // without one, today is open, an earlier day closed and a later one pending.
  function period(lesson: Lesson, date: string, { today }: Context) {
    const exchange = exchanges.get(keyOf({ ...lesson, date }));
    const taken = session(lesson, date, today);
    // Only an approved exchange changes who actually teaches. A pending or rejected one still
    // appears in the answer, with the scheduled teacher in place.
    const proxy = exchange?.status === 'approved' ? exchange : undefined;
    const { teacherId, teacherName } = lesson;
    return {
      ...lesson,
      date,
      scheduledTeacherId: teacherId,
      scheduledTeacherName: teacherName,
      actualTeacherId: proxy?.toTeacherId ?? teacherId,
      actualTeacherName: proxy?.toTeacherName ?? teacherName,
      canSubmit: date === today,
      submitWindowMessage: `Attendance can be saved ${date === today ? 'until the end of the day' : 'on its day only'}.`,
      currentState: taken ? 'submitted' : date === today ? 'open' : date < today ? 'closed' : 'pending',
      exchange: exchange
        ? { ...exchange, fromTeacherId: teacherId, fromTeacherName: teacherName, rejectionReason: null }
        : null,
      session: taken,
    };
  }
  // begin() has to come first, since period() reads the exchanges it makes. The filter follows the
  // mapping because the actual teacher is known only then, so a lesson appears for the scheduled
  // teacher and for the substitute.
  function periodsOf(date: string, context: Context, teacherId?: string) {
    begin(date, context.today);
    return lessonsOf(date)
      .map((one) => period(one, date, context))
      .filter((one) => !teacherId || one.scheduledTeacherId === teacherId || one.actualTeacherId === teacherId)
      .sort((a, b) => a.periodId.localeCompare(b.periodId));
  }
  const find = (key: Period, context: Context) => periodsOf(key.date, context).find((one) => keyOf(one) === keyOf(key));

  // The status is a function so that requireApproval is read at each request; a plain value would
  // be fixed when the answers are built.
  const assign =
    (status: () => string): Answers[string] =>
    ({ input }, context) => {
      const to = teachers.find((one) => one.teacherId === input.toTeacherId);
      if (!to || !find(input, context)) return refused('There is no such class or teacher.');
      // Looks for another class in the same period that this teacher already covers. The requested
      // period itself is left out, so its assignment can be repeated, and pending requests do not
      // block.
      const busy = periodsOf(input.date, context).some(
        ({ exchange, ...one }) =>
          one.periodId === input.periodId &&
          keyOf(one) !== keyOf(input) &&
          exchange?.status === 'approved' &&
          exchange.toTeacherId === to.teacherId,
      );
      if (busy) return refused(`${to.fullName} stands in for somebody else at that time.`);
      const word = status();
      const exchangeRequestId = give(input, to, word, input.reason ?? '');
      const outcome = word === 'pending' ? 'The request waits for approval.' : `${to.fullName} takes the class.`;
      return { ...fine(outcome), exchangeRequestId };
    };
  function decide(exchangeRequestId: string, status: string) {
    const one = [...exchanges.values()].find((each) => each.exchangeId === exchangeRequestId);
    if (!one) return refused('There is no such request.');
    // A request is decided once: rejecting after an approval is refused. Changing the stored
    // object below is enough, as period() reads it at the next question.
    if (one.status !== 'pending') return refused('This request has been decided already.');
    one.status = status;
    return { ...fine(`The request is ${status}.`), exchangeRequestId };
  }

  return {
    getClassRoutine: (_, { about: [student] }) => routineOf(student),
    getClassRoutineByParent: (_, { about: [child] }) => routineOf(child),
    getTeacherRoutine: (_, { me }) => routine((one) => one.teacherId === me?.id),
    getMyClassPeriodAttendanceToday: ({ date }, context) => ({
      ...fine(),
      periods: periodsOf(date ?? context.today, context, context.me?.id),
    }),
    getTeacherClassPeriodsForDate: ({ teacherId, date }, context) => ({
      ...fine(),
      periods: periodsOf(date ?? context.today, context, teacherId),
    }),
    getProxyClassesForDate: ({ date }, context) => ({
      ...fine(),
      periods: periodsOf(date ?? context.today, context).filter((one) => one.exchange),
    }),
    getProxyClassMonthlySummary: ({ month, year }, context) => {
      const first = `${year}-${String(month).padStart(2, '0')}-01`;
      // The last day is found through the next month: for February 2026, the 28th plus 10 days
      // falls in March, which leaves "2026-03-", and the day before its 1st is 2026-02-28. Ten
      // days reach the next month from a month of 31 too.
      const last = addDays(`${first.slice(0, 8)}28`, 10).slice(0, 8);
      const covered = days(first, addDays(`${last}01`, -1)).flatMap((day) =>
        periodsOf(day, context).filter((one) => one.exchange?.status === 'approved'),
      );
      const teacherWise = teachers
        .map(({ teacherId, fullName }) => ({
          teacherId,
          teacherName: fullName,
          proxyClassCount: count(covered, (one) => one.actualTeacherId === teacherId),
        }))
        .filter((one) => one.proxyClassCount);
      return { ...fine(), month, year, totalProxyClasses: covered.length, teacherWise };
    },
    getClassPeriodAttendanceRoster: ({ input }, context) => {
      // Marks exist only for submitted registers. With a made-up one, the period has counts while
      // the status of each student is null.
      const marks = sessions.get(keyOf(input))?.marks;
      const students = studentsIn(input).map((one) => ({
        ...one,
        status: marks?.get(one.studentId) ?? null,
        remarks: null,
      }));
      return { ...fine(), period: find(input, context) ?? null, students };
    },
    submitClassPeriodAttendance: ({ input }, context) => {
      if (!find(input, context)?.canSubmit) return refused('Attendance can be saved on its day only.');
      const marks = new Map<string, string>(
        input.students.map((one: { studentId: string; status: string }) => [one.studentId, one.status]),
      );
      const { topic = '', remarks = '' } = input;
      // Saving again replaces the whole register, so students left out of the new input lose their
      // earlier mark.
      sessions.set(keyOf(input), { topic, remarks, submittedAt: context.now.toISOString(), marks });
      return { ...fine('Attendance saved.'), sessionId: `session-${keyOf(input)}` };
    },
    getClassPeriodAttendanceLedger: ({ filters }, context) => {
      const { startDate = context.today, endDate = startDate, limit = 100 } = filters ?? {};
      const records = days(startDate, endDate).flatMap((day) => periodsOf(day, context));
      const taken = records.filter((one) => one.session);
      // Totals are counted over the whole range before the limit cuts the records, so they can
      // exceed the length of the list.
      const totals = {
        scheduledPeriods: records.length,
        completedPeriods: taken.length,
        missedPeriods: count(records, (one) => one.currentState === 'closed'),
        exchangedPeriods: count(records, (one) => !!one.exchange),
        teacherWiseTaughtCount: teachers
          .map((one) => ({ ...one, taughtCount: count(taken, (each) => each.actualTeacherId === one.teacherId) }))
          .filter((one) => one.taughtCount),
      };
      return { ...fine(), totals, records: records.slice(0, limit) };
    },

    requestClassPeriodExchange: assign(() => (setting.requireApproval ? 'pending' : 'approved')),
    adminAssignClassPeriodTeacher: assign(() => 'approved'),
    approveClassPeriodExchange: ({ exchangeRequestId }) => decide(exchangeRequestId, 'approved'),
    rejectClassPeriodExchange: ({ input }) => decide(input.exchangeRequestId, 'rejected'),
    getProxyClassSetting: () => setting,
    // Changes the one shared object in place, which later requests read. The time comes last, so
    // an updatedAt in the input is overwritten.
    updateProxyClassSetting: ({ input }, { now }) => Object.assign(setting, input, { updatedAt: now.toISOString() }),
  };
}
