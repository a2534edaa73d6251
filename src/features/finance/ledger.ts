// What the ledgers of fees and salaries come to, and how they write it.
import { AD_MONTHS } from '@/calendar/months';
import { amount, sumOf } from '@/core/money';
import { capitalised } from '@/ui/text';

type Money = string | number | null;
type Maybe<Row> = readonly Row[] | null;

/** As far as the student's and the parent's view of it agree. */
export type Ledger = {
  summary: { totalAmountDue: Money; totalAmountPaid: Money } | null;
  outstandingCharges: Maybe<{ originalAmount: Money; approvedAmount: Money; remainingAmount: Money }>;
  existingPaymentHistory: Maybe<{ amountPaid: Money; totalDiscount: Money }>;
  appliedFines: Maybe<{ remainingAmount: Money }>;
};

/** Nothing while the ledger is not known: a part that is missing beside an error is no empty one. */
export function sumsOf(ledger: Ledger | undefined, error: unknown) {
  if (!ledger) return undefined;
  const { summary, outstandingCharges: charges, existingPaymentHistory: payments, appliedFines: fines } = ledger;
  if (error && !(summary && charges && payments && fines)) return undefined;
  return {
    receivable: amount(summary?.totalAmountDue) || sumOf(charges, (one) => one.remainingAmount),
    bills: sumOf(charges, (one) => amount(one.originalAmount) || one.approvedAmount),
    fines: sumOf(fines, (one) => one.remainingAmount),
    /** As the school adds it up. */
    paid: amount(summary?.totalAmountPaid),
    payments: sumOf(payments, (one) => one.amountPaid),
    discount: sumOf(payments, (one) => one.totalDiscount),
  };
}

/** How much of everything is paid, in whole per cent. */
export const paidShare = (paid: number, due: number) => (paid + due > 0 ? Math.round((100 * paid) / (paid + due)) : 0);

export const spaced = (word: string | null | undefined) => (word ?? '').replaceAll('_', ' ');
/** "first term" as "First Term"; what has capitals keeps them. */
export const titled = (text: string) => text.replace(/\w+/g, capitalised);

/** "3", "03" and 3 as "Mar"; nothing for any other text. */
export const monthName = (month: string | number | null | undefined) =>
  AD_MONTHS[Number.parseInt(String(month ?? ''), 10) - 1]?.slice(0, 3);

type Scheduled = { period: string | null; periodicity: string | null; periodLabel: string | null };

/** When a payment to come is due: "2082-1" of every month is "Jan 2082", "first-term" is "First Term". */
export function periodText({ period, periodicity, periodLabel }: Scheduled) {
  if (periodLabel || !period) return periodLabel ?? '';
  const parts = period.split('-');
  if (periodicity !== 'monthly' || parts.length < 2) return titled(parts.join(' '));
  const month = monthName(parts.at(-1));
  return month ? `${month} ${parts[0]}` : period;
}
