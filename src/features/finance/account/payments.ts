// Builds what is sent to book a fee or a salary, and tells whether a fee was booked.
import type { ResultOf, VariablesOf } from '@/api/graphql';
import { AD_MONTHS } from '@/calendar/months';
import { amount, rounded, sumOf } from '@/core/money';
import { formatKathmanduDateKey, schoolNow } from '@/core/schoolTime';
import type { CREATE_SCHOOL_FEE, GET_STUDENT_PAYMENT_INFO, SAVE_SALARY_PAYMENT } from '../documents';

/** What a student owes, as the server sends it. */
type PaymentInfo = NonNullable<ResultOf<typeof GET_STUDENT_PAYMENT_INFO>['getStudentPayment']>;
type FeeInput = VariablesOf<typeof CREATE_SCHOOL_FEE>['input'];
type SalaryInput = VariablesOf<typeof SAVE_SALARY_PAYMENT>['input'];
type Charges = NonNullable<PaymentInfo['outstandingCharges']>;
/** The fields that the forms for fees and salaries share. */
type Typed = { sum: number; method: string; remarks: string; academicYearId: string };

export const openCharges = (info: PaymentInfo | undefined) =>
  info?.outstandingCharges?.filter((one) => amount(one.remainingAmount) > 0) ?? [];

export const dueOf = (charges: Charges) => sumOf(charges, (one) => one.remainingAmount);

/** Spreads an amount over the charges: each is paid in full before the next one gets anything. */
export function buildPaymentDetails(sum: number, charges: Charges): FeeInput['paymentDetails'] {
  let left = sum;
  return charges.flatMap((charge) => {
    const owed = amount(charge.remainingAmount);
    const part = Math.min(left, owed);
    if (part <= 0) return [];
    left = rounded(left - part);
    return {
      studentChargeId: charge.chargeId ?? '',
      type: 'fee',
      amount: part,
      isPartialPayment: part < owed,
      remainingAmount: rounded(owed - part),
    };
  });
}

/** The open charges as a text such as "charge-1 2500". When it differs later, somebody else has changed them. */
export const owedIn = (info: PaymentInfo | undefined) =>
  openCharges(info)
    .map(({ chargeId, remainingAmount }) => `${chargeId} ${amount(remainingAmount)}`)
    .join();

/**
 * Whether a payment was booked, which shows in the amounts that are still open. Undefined when nobody can know: the charges could not be
 * loaded, or another payment has changed them too.
 */
export function isBooked(charges: Charges | null, lines: FeeInput['paymentDetails']) {
  if (!charges) return undefined;
  const left = lines.map((line) =>
    amount(charges.find((one) => one.chargeId === line.studentChargeId)?.remainingAmount),
  );
  if (lines.every((line, at) => left[at] === line.remainingAmount)) return true;
  return lines.every((line, at) => left[at] === rounded(line.amount + line.remainingAmount)) ? false : undefined;
}

const methodOf = ({ method }: Typed) => method.trim().toLowerCase() || 'cash';

export function feeInput(
  studentId: string,
  info: PaymentInfo,
  typed: Typed & { fiscalYearId: string },
  now = schoolNow(),
): FeeInput {
  const { sum, remarks, academicYearId, fiscalYearId } = typed;
  const charges = openCharges(info);
  return {
    paymentNo: '',
    studentId,
    classId: info.student?.classId ?? '',
    sectionId: info.student?.sectionId ?? '',
    amountPaid: sum,
    paymentMethod: methodOf(typed),
    paymentDate: now.toISOString(),
    ...(academicYearId && { academicYearId }),
    ...(fiscalYearId && { fiscalYearId }),
    isPartialPayment: sum < dueOf(charges),
    paymentDetails: buildPaymentDetails(sum, charges),
    totalAmount: sum,
    totalDiscount: 0,
    remainingCredit: 0,
    ...(remarks.trim() && { notes: remarks.trim() }),
  };
}

export function salaryInput(userId: string, typed: Typed, now = schoolNow()): SalaryInput {
  const { sum, remarks, academicYearId } = typed;
  const [year = '', month] = formatKathmanduDateKey(now).split('-');
  return {
    userId,
    role: 'Staff',
    basicSalary: sum,
    allowanceAmount: 0,
    deductionAmount: 0,
    netSalary: sum,
    amountPaid: sum,
    debitRemain: 0,
    paymentMonth: AD_MONTHS[Number(month) - 1] ?? '',
    paymentYear: year,
    paymentDate: now.toISOString(),
    paymentMethod: methodOf(typed),
    referenceNumber: '',
    remarks: remarks.trim(),
    isPartialPayment: false,
    ...(academicYearId && { academicYearId }),
  };
}
