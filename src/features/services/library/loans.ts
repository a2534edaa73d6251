// The words about a loan. The server sends its dates as milliseconds, as digits in a text, or as an ISO text.

import { shortDate } from '@/calendar/written';
import { amount, rs } from '@/core/money';
import { formatKathmanduDateKey, type Moment, readInstant } from '@/core/schoolTime';
import { joinParts } from '@/ui/text';

type Loan = {
  status: string | null;
  dueDate: string | number | null;
  overdueDays: string | number | null;
  fineAmount: string | number | null;
};

/** "Jan 5, 2025" */
export const loanDay = (value: Moment) => shortDate(value) || '—';

/** Whether a borrowed book is late. The due date decides this, and not the server's status. A date without a time lasts until midnight. */
export function isOverdue({ status, dueDate }: Pick<Loan, 'status' | 'dueDate'>, now: Date) {
  if (status === 'returned') return false;
  if (/^\d{4}-\d\d-\d\d$/.test(`${dueDate}`)) return `${dueDate}` < formatKathmanduDateKey(now);
  const due = readInstant(dueDate);
  return due !== null && due < now;
}

/** "3 days overdue · Fine: Rs. 15", or only one of the two. */
export function fineText({ overdueDays, fineAmount }: Pick<Loan, 'overdueDays' | 'fineAmount'>) {
  const days = amount(overdueDays);
  return joinParts(
    [
      days > 0 ? `${days} day${days === 1 ? '' : 's'} overdue` : '',
      amount(fineAmount) > 0 ? `Fine: ${rs(fineAmount)}` : '',
    ],
    ' · ',
  );
}

/** The count in a tab's badge, at most "99+". For zero it is undefined, so that there is no badge. */
export const badgeCount = (total: number | undefined) => (total ? (total > 99 ? '99+' : String(total)) : undefined);
