// The weekly routine, the registers of its periods, and who stands in for whom.
import type { Lesson } from './data.mts';
import { chance, instant, isSchoolDay, lessons, routine, teachers, weekday } from './data.mts';
import type { Answers, Context } from './kit.mts';
import { among, count, days, fine, refused } from './kit.mts';

type Period = { date: string; periodId: string; classId: string; sectionId: string };
const keyOf = ({ date, periodId, classId, sectionId }: Period) => [date, periodId, classId, sectionId].join('-');

export function classPeriods(): Answers {
  const sessions = new Map<
    string,
    { topic: string; remarks: string; submittedAt: string; marks: Map<string, string> }
  >();
  const exchanges = new Map<
    string,
    { exchangeId: string; status: string; toTeacherId: string; toTeacherName: string }
  >();
  const setting = { requireApproval: true, updatedAt: null };

  /** The register of a period. Of the past ones, nine in ten were taken. */
  function session(lesson: Lesson, date: string, today: string) {
    const key = keyOf({ ...lesson, date });
    const stored = sessions.get(key);
    if (!stored && !(date < today && chance(key, 10))) return null;
    const totalStudents = among(lesson).length;
    const [absentCount = 0, lateCount = 0] = ['absent', 'late'].map((word) =>
      stored ? count([...stored.marks.values()], (one) => one === word) : chance(key + word, 3),
    );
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
  function period(lesson: Lesson, date: string, { today }: Context) {
    const exchange = exchanges.get(keyOf({ ...lesson, date }));
    const taken = session(lesson, date, today);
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
  const periodsOf = (date: string, context: Context, teacherId?: string) =>
    (isSchoolDay(date) ? lessons : [])
      .filter((one) => one.days.includes(weekday(date)))
      .map((one) => period(one, date, context))
      .filter((one) => !teacherId || one.scheduledTeacherId === teacherId || one.actualTeacherId === teacherId)
      .sort((a, b) => a.periodId.localeCompare(b.periodId));
  const find = (key: Period, context: Context) => periodsOf(key.date, context).find((one) => keyOf(one) === keyOf(key));

  const assign =
    (status: () => string): Answers[string] =>
    ({ input }, context) => {
      const to = teachers.find((one) => one.teacherId === input.toTeacherId);
      if (!to || !find(input, context)) return refused('There is no such class or teacher.');
      const exchange = { exchangeId: `exchange-${keyOf(input)}`, status: status(), reason: input.reason ?? '' };
      exchanges.set(keyOf(input), { ...exchange, toTeacherId: to.teacherId, toTeacherName: to.fullName });
      const outcome =
        exchange.status === 'pending' ? 'The request waits for approval.' : `${to.fullName} takes the class.`;
      return { ...fine(outcome), exchangeRequestId: exchange.exchangeId };
    };
  function decide(exchangeRequestId: string, status: string) {
    const one = [...exchanges.values()].find((each) => each.exchangeId === exchangeRequestId);
    if (!one) return refused('There is no such request.');
    one.status = status;
    return { ...fine(`The request is ${status}.`), exchangeRequestId };
  }

  return {
    getClassRoutine: (_, { about: [student] }) =>
      routine((one) => one.classId === student?.classId && one.sectionId === student.sectionId),
    getClassRoutineByParent: (_, { about: [child] }) =>
      routine((one) => one.classId === child?.classId && one.sectionId === child.sectionId),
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
    getClassPeriodAttendanceRoster: ({ input }, context) => {
      const marks = sessions.get(keyOf(input))?.marks;
      const students = among(input).map((one) => ({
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
      sessions.set(keyOf(input), { topic, remarks, submittedAt: context.now.toISOString(), marks });
      return { ...fine('Attendance saved.'), sessionId: `session-${keyOf(input)}` };
    },
    getClassPeriodAttendanceLedger: ({ filters }, context) => {
      const { startDate = context.today, endDate = startDate, limit = 100 } = filters ?? {};
      const records = days(startDate, endDate).flatMap((day) => periodsOf(day, context));
      const taken = records.filter((one) => one.session);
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
    updateProxyClassSetting: ({ input }, { now }) => Object.assign(setting, input, { updatedAt: now.toISOString() }),
  };
}
