import type { ErrorLike } from '@apollo/client';
import { useEffect, useState } from 'react';
import { rs, sumOf } from '@/core/money';
import { useActiveYears } from '@/core/years';
import { explain, loaded, refusal, useAsk } from '@/data/ask';
import type { Begin } from '@/data/begin';
import type { Outcome } from '@/data/send';
import { useSendOnce } from '@/data/sendOnce';
import { isAlike, type Server, useServer } from '@/data/server';
import { confirm } from '@/ui/dialogs';
import { joinParts } from '@/ui/text';
import { toast } from '@/ui/toast';
import { CREATE_SCHOOL_FEE, GET_PAID_PEOPLE, GET_STUDENT_PAYMENT_INFO, SAVE_SALARY_PAYMENT } from '../documents';
import { dueOf, feeInput, isBooked, openCharges, owedIn, salaryInput } from './payments';
import type { ChosenStudent } from './StudentPick';

type Typed = { sum: number; method: string; remarks: string };

const wordsFor = (what: string): Outcome => ({
  done: [`${what} saved`],
  refused: [`${what} payment failed`, 'GraphQL request failed.'],
  failed: ['Payment failed', 'Unable to save payment right now.'],
  as: 'toast',
  time: 5000,
  errors: 'refused',
});
const FEE = wordsFor('Fee');
const SALARY = wordsFor('Salary');

/**
 * Gives the academic and the fiscal year of a payment. A payment without them would be missing in the sums of the year. Until the years are
 * loaded, the function gives undefined and shows a message. In a school without years both are missing.
 */
function useYearsToBook() {
  const { activeAcademicYearId, activeFiscalYearId, loading, error, fiscalError, refreshYears } = useActiveYears();
  return () => {
    const lost = [error, fiscalError].find((one) => one?.name === 'TypeError' || one?.name === 'AbortError');
    const isKnown = activeAcademicYearId && activeFiscalYearId;
    if (isKnown || !(loading || lost))
      return { academicYearId: activeAcademicYearId, fiscalYearId: activeFiscalYearId };
    refreshYears().catch(() => {});
    toast('error', 'Payment failed', explain(lost, 'The school year is not loaded yet. Please try again.'), 5000);
  };
}

const tellProblem = (problem: string) => toast('error', 'Student fee info unavailable', problem);
const tellFailure = (error: ErrorLike) => {
  if (error.name !== 'AbortError') tellProblem(explain(error, LOST));
};
const UNSEEN = ['Charges were not loaded', 'They are now: please look at them before you save.'] as const;
const LOST = 'Unable to load outstanding charges.';

/** The charges of one student, and a function that pays them. If the school has changed the charges meanwhile, nothing is sent. */
export function useFeePayment(student: ChosenStudent | null) {
  const studentId = student?.studentId ?? '';
  const yearsToBook = useYearsToBook();
  const { data, error, loading, refetch } = useAsk({
    query: GET_STUDENT_PAYMENT_INFO,
    variables: { studentId },
    fetchPolicy: 'network-only',
    skip: !studentId,
  });
  // Charges are shown only after a fresh answer for this student: those in the phone's memory may have been paid since.
  const [asked, setAsked] = useState(student);
  if (!loading && asked !== student) setAsked(student);
  const info = error || asked !== student ? undefined : data?.getStudentPayment;
  const server = useServer();
  const [send] = useSendOnce(CREATE_SCHOOL_FEE, FEE, {
    verb: 'Pay',
    to: ({ input }) => input.studentId,
    says: ({ input }) =>
      joinParts([`${student?.name}, ${rs(input.amountPaid)}, ${input.paymentMethod}`, input.notes], '\n'),
    async find({ input }, server) {
      const { getStudentPayment: now } = await server(GET_STUDENT_PAYMENT_INFO, { studentId: input.studentId });
      const isThere = isBooked(now.outstandingCharges, input.paymentDetails);
      return isThere === undefined ? undefined : [[`${isThere}`, isThere]];
    },
  });

  const problem = studentId && !loading && !info ? explain(error, LOST) : '';
  // If the school refuses, a message says why. Other failures are only shown in place of the charges, with a button to try again.
  const refused = refusal(error) !== undefined && problem;
  useEffect(() => {
    if (refused) tellProblem(refused);
  }, [refused]);

  /** Books a payment, and gives true when that was done. */
  async function pay(typed: Typed, begin: Begin) {
    if (!info) {
      // Without the charges nothing can be paid. Loads them again, since the connection may be back.
      await loaded(refetch()).then(() => toast('error', ...UNSEEN, 5000), tellFailure);
      return;
    }
    const name = student?.name;
    const due = dueOf(openCharges(info));
    if (!due) return toast('error', 'No outstanding charges', `${name} has no outstanding charges to pay.`, 5000);
    const question = `${name} owes ${rs(due)}, and you have typed ${rs(typed.sum)}. A payment can't be taken back.`;
    if (typed.sum > due && !(await confirm('More than is owed', question, 'Pay Anyway'))) return;
    const years = yearsToBook();
    if (!years) return;
    async function unchanged() {
      const { getStudentPayment: now } = await server(GET_STUDENT_PAYMENT_INFO, { studentId });
      if (owedIn(now) === owedIn(info)) return true;
      throw new Error('Charges have changed. Please look at them again before you save.');
    }
    return (await send({ input: feeInput(studentId, info, { ...typed, ...years }) }, { unchanged, begin })) !== null;
  }
  return { charges: openCharges(info), loading, problem, refetch, pay };
}

/** True when no employee of the school has this ID. */
async function isNobody(userId: string, server: Server) {
  const {
    getAllStaffs: staff,
    getAllTeachers: teachers,
    getAllPrincipals: heads,
  } = await server(GET_PAID_PEOPLE, {
    most: 1000,
  });
  const people = [
    ...(staff.staffList ?? []).map((one) => [one.staffId, one.customId]),
    ...(teachers.teachers ?? []).map((one) => [one.personalInfoId, one.generatedId]),
    ...(heads.principals ?? []).map((one) => [one.principalId, one.generatedId]),
  ];
  const count = sumOf([staff.totalStaffs, teachers.totalCount, heads.totalCount], (total) => total);
  return people.length === count && !people.flat().some((id) => isAlike(id, userId));
}

/**
 * Books a salary, and gives true when that was done. The app can't load booked salaries. So after a lost answer, the next press asks the
 * person whether to send it again.
 */
export function useSalaryPayment() {
  const yearsToBook = useYearsToBook();
  const [send] = useSendOnce(SAVE_SALARY_PAYMENT, SALARY, {
    verb: 'Pay',
    to: ({ input }) => input.userId.toLowerCase(),
    says: ({ input }) =>
      joinParts(
        [
          `${input.userId}, ${rs(input.amountPaid)}, ${input.paymentMethod}`,
          `${input.paymentMonth} ${input.paymentYear}`,
          input.remarks,
        ],
        '\n',
      ),
    isImpossible: ({ input }, server) => isNobody(input.userId, server),
    maybe: 'The salary may have been paid all the same: please ask whoever gets it before you pay again.',
  });
  return async (userId: string, typed: Typed, begin: Begin) => {
    const years = yearsToBook();
    return !!years && (await send({ input: salaryInput(userId, { ...typed, ...years }) }, { begin })) !== null;
  };
}
