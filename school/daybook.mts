// The summary of a school day, put together from the registers, the accounts, the tasks and the calendar.
import { rounded, sumOf } from '../src/core/money.ts';
import { classes, dayKey, isSchoolDay, staff, students, subjects, teachers } from './data.mts';
import type { Answers, Context } from './kit.mts';
import { count, fine, percent } from './kit.mts';
import type { Task } from './tasks.mts';

type Marked = { attendance: { status: string }[] };
type Paid = { paymentDate: string; amountPaid: number; details?: { amount: number }[] };

const counts = (words: (string | null | undefined)[]) => {
  const [present = 0, absent = 0, late = 0] = ['present', 'absent', 'late'].map((word) =>
    count(words, (one) => one === word),
  );
  const total = words.length;
  return { total, present, absent, late, unmarked: total - present - absent - late };
};

/** The share of the curriculum that all classes have completed, in percent. */
function completed(context: Context) {
  const chapters = classes.flatMap(({ classId }) =>
    subjects.flatMap(({ subjectId }) => {
      const about = students.filter((one) => one.classId === classId).slice(0, 1);
      const parts: { parentCurriculum: { isCompleted: boolean }[] }[] =
        context.answers.getSchoolCurriculumLessonPlan?.({ subjectId }, { ...context, about }) ?? [];
      return parts.flatMap((one) => one.parentCurriculum);
    }),
  );
  return percent(
    count(chapters, (one) => one.isCompleted),
    chapters.length,
  );
}

export const daybook = (): Answers => ({
  /**
   * For the homes of principals and administrators, and the attendance module. The numbers are always those that a principal sees,
   * since staff may not read everything that is counted.
   */
  getPrincipalDashboardSummary: (_, { me, ...all }) => {
    const context = { ...all, me: me && { ...me, role: 'Principal' } };
    const day = context.answers.getPrincipalDaybookSummary?.({ date: context.today }, context);
    const share = (group?: { present: number; total: number }) => percent(group?.present ?? 0, group?.total ?? 0);
    return {
      totalStudents: students.length,
      totalTeachers: teachers.length,
      totalStaff: staff.length,
      todayStudentAttendanceRate: share(day.studentAttendance),
      todayTeacherAttendanceRate: share(day.teacherAttendance),
      courseCompletionPercentage: completed(context),
      pendingLeaveRequests: context.answers.leaveNoteData?.({ status: 'pending' }, context).total,
    };
  },
  getPrincipalDaybookSummary: ({ date }, context) => {
    const ask = (name: string, asked: object = {}, more: Partial<Context> = {}) =>
      context.answers[name]?.(asked, { ...context, ...more });
    const on = (moment: string) => dayKey(new Date(moment)) === date;

    const ofStudents = ask('getDaywiseAttendanceAnalytics', { date }).stats;
    const ofTeachers: Marked[] = ask('getAllTeacherAttendance', { date });
    const ofStaff: Marked[] = ask('getAllStaffAttendance', { date });
    const ofPrincipals: { status: string | null }[] = ask('getDaywisePrincipalAttendance', { date }).data;
    const words = (rows: Marked[]) => rows.map((one) => one.attendance[0]?.status);

    const { totals } = ask('getClassPeriodAttendanceLedger', { filters: { startDate: date, endDate: date } });
    const { scheduledPeriods: total, completedPeriods: completed, missedPeriods: missed } = totals;

    const fees: Paid[] = students
      .flatMap((one) => ask('getApprovedStudentPaymentForParent', {}, { about: [one] }).existingPaymentHistory)
      .filter((one) => on(one.paymentDate));
    const salaries: Paid[] = [...teachers.map((one) => one.teacherId), ...staff.map((one) => one.staffId)]
      .flatMap((id) => ask('getMySalaryHistory', {}, { me: { id } as Context['me'] }).paymentHistory)
      .filter((one) => on(one.paymentDate));
    const [totalRevenue, totalExpense] = [fees, salaries].map((rows) => sumOf(rows, (one) => one.amountPaid));

    const assigned = (ask('getTasks', { pagination: { limit: Number.MAX_SAFE_INTEGER } }).tasks as Task[])
      .flatMap((task) => task.assignments.map((one) => ({ ...one, due: one.extendedDueDate ?? task.dueDate })))
      .filter((one) => one.due && on(one.due));
    const withStatus = (status: string) => count(assigned, (one) => one.status === status);

    const observed = (ask('getStudentObservations', { page: 1, limit: 10_000 })?.observations ?? []).filter(
      (one: { observedAt: string | null; createdAt: string }) => on(one.observedAt ?? one.createdAt),
    );
    const visible = count(observed, (one: { parentVisible: boolean }) => one.parentVisible);

    const events = ask('calanderEvents')
      .calanderEvent.map((one: { startDate: string; endDate: string }) => ({
        ...one,
        startDate: dayKey(new Date(Number(one.startDate))),
        endDate: dayKey(new Date(Number(one.endDate))),
        status: date < context.today ? 'completed' : date > context.today ? 'upcoming' : 'ongoing',
      }))
      .filter((one: { startDate: string; endDate: string }) => one.startDate <= date && date <= one.endDate);

    const isOpen = isSchoolDay(date);
    return {
      ...fine(),
      date,
      studentAttendance: isOpen
        ? {
            total: ofStudents.totalStudents,
            present: ofStudents.totalPresent,
            absent: ofStudents.totalAbsent,
            late: ofStudents.totalLate,
            unmarked: ofStudents.totalUnmarked,
          }
        : null,
      teacherAttendance: isOpen ? counts(words(ofTeachers)) : null,
      staffAttendance: isOpen ? counts(words(ofStaff)) : null,
      principalAttendance: isOpen ? counts(ofPrincipals.map((one) => one.status)) : null,
      classPeriods: total
        ? { total, completed, missed, pending: total - completed - missed, completionRate: percent(completed, total) }
        : null,
      feeCollection: fees.length
        ? {
            totalPayments: fees.length,
            totalAmountPaid: totalRevenue,
            totalAmount: sumOf(
              fees.flatMap((one) => one.details ?? []),
              (one) => one.amount,
            ),
          }
        : null,
      finance:
        fees.length + salaries.length
          ? {
              totalRevenue,
              revenueCount: fees.length,
              totalExpense,
              expenseCount: salaries.length,
              netBalance: rounded((totalRevenue ?? 0) - (totalExpense ?? 0)),
            }
          : null,
      tasks: {
        dueTodayTotal: assigned.length,
        pendingCount: withStatus('PENDING'),
        inProgressCount: withStatus('IN_PROGRESS'),
        completedCount: withStatus('COMPLETED'),
      },
      observations: { total: observed.length, visibleToParents: visible, pending: observed.length - visible },
      events,
      eventsCount: events.length,
    };
  },
});
