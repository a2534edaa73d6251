import type { ErrorLike } from '@apollo/client';
import { useApolloClient } from '@apollo/client/react';
import { useEffect } from 'react';
import { useActiveYears } from '@/core/years';
import { explain, type Outcome, useAsk } from '@/ui/data';
import { useSendOnce } from '@/ui/sendOnce';
import { toast } from '@/ui/toast';
import { CREATE_SCHOOL_FEE, GET_STUDENT_PAYMENT_INFO, SAVE_SALARY_PAYMENT } from '../documents';
import { feeInput, hasPaid, openCharges, salaryInput, stateOf } from './payments';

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

/** The charges of one student, and the way to pay them. Nothing is paid on what was not read from the school just before. */
export function useFeePayment(studentId: string) {
  const client = useApolloClient();
  const { activeAcademicYearId: academicYearId, activeFiscalYearId: fiscalYearId } = useActiveYears();
  const [send] = useSendOnce(CREATE_SCHOOL_FEE, FEE, {
    verb: 'Pay',
    same: ({ input }) => [input.studentId, input.amountPaid],
    find: async ({ input }, server) =>
      stateOf((await server(GET_STUDENT_PAYMENT_INFO, { studentId: input.studentId })).getStudentPayment),
    compare: (before, now, { input }) => hasPaid(input.amountPaid, before, now),
  });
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

  /** True when the payment is booked. */
  async function pay(typed: Typed) {
    if (!info) return tellProblem(problem);
    const answer = await client.query(question).catch((error: ErrorLike) => ({ data: undefined, error }));
    const latest = answer.error ? undefined : answer.data?.getStudentPayment;
    if (!latest) return tellProblem(why(answer.error));
    const years = { academicYearId, fiscalYearId };
    const input = feeInput(studentId, latest, { ...typed, ...years });
    const lines = JSON.stringify(input.paymentDetails);
    if (lines !== JSON.stringify(feeInput(studentId, info, { ...typed, ...years }).paymentDetails))
      return toast('error', 'Charges have changed', 'Please look at them again before you save.', FEE.time);
    return (await send({ input })) !== null;
  }
  return { charges: openCharges(info), loading, problem, refetch, pay };
}

/** Pays a salary; true when it is booked. Nobody can look up whether a lost one was, so the same one asks back. */
export function useSalaryPayment() {
  const { activeAcademicYearId: academicYearId } = useActiveYears();
  const [send] = useSendOnce(SAVE_SALARY_PAYMENT, SALARY, {
    verb: 'Pay',
    same: ({ input }) => [input.userId, input.amountPaid],
  });
  return async (userId: string, typed: Typed) =>
    (await send({ input: salaryInput(userId, { ...typed, academicYearId }) })) !== null;
}
