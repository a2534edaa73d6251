import type { ErrorLike } from '@apollo/client';
import { useApolloClient } from '@apollo/client/react';
import { useEffect } from 'react';
import { createPersonal } from '@/core/signIn';
import { useActiveYears } from '@/core/years';
import { noteChange } from '@/ui/changes';
import { explain, NO_ANSWER, type Outcome, useAsk, useSend } from '@/ui/data';
import { ask } from '@/ui/dialogs';
import { toast } from '@/ui/toast';
import { CREATE_SCHOOL_FEE, GET_STUDENT_PAYMENT_INFO, SAVE_SALARY_PAYMENT } from '../documents';
import { type FeeInput, feeInput, isBooked, openCharges, salaryInput } from './payments';

type Typed = { sum: number; method: string; remarks: string };

const wordsFor = (what: string): Outcome => ({
  done: [`${what} saved`],
  refused: [`${what} payment failed`, 'GraphQL request failed.'],
  failed: ['Payment failed', NO_ANSWER, 'always'],
  as: 'toast',
  time: 5000,
  errors: 'refused',
});
const FEE = wordsFor('Fee');
const SALARY = wordsFor('Salary');

// What went out without an answer, by the id of whom it is about: it may have been booked, or still be.
const lostFees = createPersonal<Record<string, FeeInput | undefined>>(() => ({}));
const lostSalaries = createPersonal<Record<string, number | undefined>>(() => ({}));

/** The charges of one student, and the way to pay them. Nothing is paid on what was not read from the school just before. */
export function useFeePayment(studentId: string) {
  const client = useApolloClient();
  const { activeAcademicYearId: academicYearId, activeFiscalYearId: fiscalYearId } = useActiveYears();
  const [send] = useSend(CREATE_SCHOOL_FEE);
  const question = { query: GET_STUDENT_PAYMENT_INFO, variables: { studentId }, fetchPolicy: 'network-only' } as const;
  const { data, error, loading, refetch } = useAsk({ ...question, skip: !studentId });

  // What is remembered beside a failure may have been paid since.
  const info = error ? undefined : data?.getStudentPayment;
  const why = (failure: ErrorLike | undefined) => explain(failure, 'Unable to load outstanding charges.');
  const problem = studentId && !loading && !info ? why(error) : '';
  const tellProblem = (text: string) => toast('error', 'Student fee info unavailable', text);
  useEffect(() => {
    if (problem) tellProblem(problem);
  }, [problem]);

  async function look() {
    const answer = await client.query(question).catch((error: ErrorLike) => ({ data: undefined, error }));
    return { error: answer.error, info: answer.error ? undefined : answer.data?.getStudentPayment };
  }

  /** True when the payment is booked. */
  async function pay(typed: Typed) {
    if (!info) return tellProblem(problem);
    const { info: latest, error } = await look();
    if (!latest) return tellProblem(why(error));
    const forget = () => lostFees.setState({ [studentId]: undefined });
    const lost = lostFees.getState()[studentId];
    if (lost && isBooked(lost.paymentDetails, openCharges(latest))) {
      const isRepeated = lost.amountPaid === typed.sum;
      // Who saw the charges after it may mean another payment.
      const isSeen = isBooked(lost.paymentDetails, openCharges(info));
      if (isRepeated && isSeen && !(await ask('Pay again?', 'The same payment before had arrived.', 'Pay Again')))
        return false;
      forget();
      if (isRepeated && !isSeen) {
        toast('success', 'Fee saved', 'The payment before had arrived.', FEE.time);
        noteChange();
        return true;
      }
    }
    const years = { academicYearId, fiscalYearId };
    const input = feeInput(studentId, latest, { ...typed, ...years });
    const lines = JSON.stringify(input.paymentDetails);
    if (lines !== JSON.stringify(feeInput(studentId, info, { ...typed, ...years }).paymentDetails))
      return toast('error', 'Charges have changed', 'Please look at them again before you save.', FEE.time);

    const arrived = async () => {
      lostFees.setState({ [studentId]: input });
      const { info: after } = await look();
      return !!after && isBooked(input.paymentDetails, openCharges(after));
    };
    const answer = await send({ input }, { words: { ...FEE, arrived, onRefused: forget } });
    if (answer) forget();
    return answer !== null;
  }
  return { charges: openCharges(info), loading, problem, refetch, pay };
}

/** Pays a salary; true when it is booked. Nobody can look up whether a lost one was, so the same one asks back. */
export function useSalaryPayment() {
  const { activeAcademicYearId: academicYearId } = useActiveYears();
  const [send] = useSend(SAVE_SALARY_PAYMENT);

  return async (userId: string, typed: Typed) => {
    const isRepeated = lostSalaries.getState()[userId] === typed.sum;
    const question = 'No answer came to the same payment before. It may have been saved all the same.';
    if (isRepeated && !(await ask('Pay again?', question, 'Pay Again'))) return false;
    const remember = (sum?: number) => lostSalaries.setState({ [userId]: sum });
    const arrived = async () => {
      remember(typed.sum);
      return false;
    };
    const input = salaryInput(userId, { ...typed, academicYearId });
    const answer = await send({ input }, { words: { ...SALARY, arrived, onRefused: remember } });
    if (answer) remember();
    return answer !== null;
  };
}
