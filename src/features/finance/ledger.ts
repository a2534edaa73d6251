// The sums of fees and salaries, and how their dates and words are written.
import { AD_MONTHS } from '@/calendar/months';
import { amount, sumIn, sumOf } from '@/core/money';
import { capitalised } from '@/ui/text';

type Money = string | number | null;
type Maybe<Row> = readonly Row[] | null;

/** The part of a student's ledger that both the student's and the parent's answer have. */
export type Ledger = {
  summary: { totalAmountDue: Money; totalAmountPaid: Money } | null;
  outstandingCharges: Maybe<{ originalAmount: Money; approvedAmount: Money; remainingAmount: Money }>;
  existingPaymentHistory: Maybe<{ amountPaid: Money; totalDiscount: Money }>;
  appliedFines: Maybe<{ remainingAmount: Money }>;
};

/** The school's own total. If that is 0 or can't be read, it is what the rows add up to. */
export const totalOr = (total: number, inRows: number) => total || inRows || total;

/**
 * The sums of a ledger. Undefined until the ledger is loaded, and also if a part of it is missing because of an error. A sum that can't
 * be read is NaN, which is written as "—".
 */
export function sumsOf(ledger: Ledger | undefined, error: unknown) {
  if (!ledger) return undefined;
  const { summary, outstandingCharges: charges, existingPaymentHistory: payments, appliedFines: fines } = ledger;
  if (error && !(summary && charges && payments && fines)) return undefined;
  return {
    receivable: totalOr(
      sumIn(summary?.totalAmountDue),
      sumOf(charges, (one) => one.remainingAmount),
    ),
    bills: sumOf(charges, (one) => amount(one.originalAmount) || one.approvedAmount),
    fines: sumOf(fines, (one) => one.remainingAmount),
    /** The total that the school itself gives. */
    paid: sumIn(summary?.totalAmountPaid),
    payments: sumOf(payments, (one) => one.amountPaid),
    discount: sumOf(payments, (one) => one.totalDiscount),
  };
}

/** How much of everything is paid, in whole per cent; undefined if a sum can't be read. */
export function paidShare(paid: number, due: number) {
  const all = paid + due;
  return Number.isNaN(all) ? undefined : all > 0 ? Math.round((100 * paid) / all) : 0;
}

export const spaced = (word: string | null | undefined) => (word ?? '').replaceAll('_', ' ');
/** Turns "first term" into "First Term", and keeps other capitals. */
export const titled = (text: string) => text.replace(/\w+/g, capitalised);

/** Turns "3", "03" and 3 into "Mar". Undefined for anything that is no month. */
export const monthName = (month: string | number | null | undefined) =>
  AD_MONTHS[Number.parseInt(String(month ?? ''), 10) - 1]?.slice(0, 3);

type Scheduled = { period: string | null; periodicity: string | null; periodLabel: string | null };

/** The period of a future payment in words: "2082-1" becomes "Jan 2082" for a monthly one, and "first-term" becomes "First Term". */
export function periodText({ period, periodicity, periodLabel }: Scheduled) {
  if (periodLabel || !period) return periodLabel ?? '';
  const parts = period.split('-');
  if (periodicity !== 'monthly' || parts.length < 2) return titled(parts.join(' '));
  const month = monthName(parts.at(-1));
  return month ? `${month} ${parts[0]}` : period;
}
