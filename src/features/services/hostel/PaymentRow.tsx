import { deviceDate } from '@/calendar/written';
import { rounded, writeSum } from '@/core/money';
import type { Moment } from '@/core/schoolTime';
import { Column, Line } from '@/ui/Card';
import { Words } from '@/ui/Words';

/** Writes an amount such as "Rs. 12,500", with the phone's own separators. */
export const rupees = (value: string | number | null | undefined) =>
  writeSum(value, (sum) => `Rs. ${rounded(sum).toLocaleString()}`);

type Payment = {
  studentName?: string | null;
  paymentMethod: string | null;
  paymentDate: Moment;
  amount: string | number | null;
};

/** One payment for the hostel. It names the student, except among a parent's own payments. */
export const PaymentRow = ({ payment }: { payment: Payment }) => (
  <Line apart>
    <Column>
      <Words strong>{payment.studentName || payment.paymentMethod}</Words>
      <Words size="sm" quiet>{`${payment.paymentMethod ?? ''} - ${deviceDate(payment.paymentDate) || '-'}`}</Words>
    </Column>
    <Words bold>{rupees(payment.amount)}</Words>
  </Line>
);
