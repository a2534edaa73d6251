import { deviceDate } from '@/calendar/written';
import { amount, rounded } from '@/core/money';
import type { Moment } from '@/core/schoolTime';
import { Column, Line } from '@/ui/Card';
import { Words } from '@/ui/Words';

/** "Rs. 12,500", grouped as the device does it. */
export const rupees = (value: string | number | null | undefined) => `Rs. ${rounded(amount(value)).toLocaleString()}`;

type Payment = {
  studentName?: string | null;
  paymentMethod: string | null;
  paymentDate: Moment;
  amount: string | number | null;
};

/** One payment for the hostel; the parent's own ones name no student. */
export const PaymentRow = ({ payment }: { payment: Payment }) => (
  <Line apart>
    <Column>
      <Words strong>{payment.studentName || payment.paymentMethod}</Words>
      <Words size="sm" quiet>{`${payment.paymentMethod ?? ''} - ${deviceDate(payment.paymentDate) || '-'}`}</Words>
    </Column>
    <Words bold>{rupees(payment.amount)}</Words>
  </Line>
);
