/*
 * Checks the typed payment, sends it once, and closes the sheet through deliver. The fields live
 * in useForm, and submitPayment turns their texts into the mutation's input. The same input serves
 * the confirmation text and the search in a fresh report, where whatIsPaid makes a listed payment
 * and the sent one comparable.
 */
import { View } from 'react-native';
import { useForm } from '@/core/form';
import { amount, readSum, rs, typedNumber } from '@/core/money';
import { kathmanduTodayKey } from '@/core/schoolTime';
import { firstPage, useSendOnce } from '@/data/sendOnce';
import { isAlike } from '@/data/server';
import { Button, CancelButton } from '@/ui/Button';
import { Column, Line } from '@/ui/Card';
import { tell } from '@/ui/dialogs';
import { Field } from '@/ui/Field';
import { Sheet } from '@/ui/Sheet';
import { Spacing } from '@/ui/tokens';
import { GET_HOSTEL_REPORT_SUMMARY, MAKE_HOSTEL_PAYMENT } from '../documents';
import { outcome, type SheetProps } from './words';

const WORDS = outcome('Payment updated', 'Hostel Payment');

/**
 * Wide enough for both a payment from the report and the input of the mutation, whose amounts and
 * dates may differ in being text or number.
 */
type Paid = Record<'studentId' | 'paymentMethod', string | null> &
  Record<'amount' | 'year' | 'month', string | number | null>;
/**
 * Sums, years and months pass through amount, so that a text and a number of the same value
 * compare as equal. The order of the parts must be the same on both sides, which is why both go
 * through this function.
 */
const whatIsPaid = ({ studentId, paymentMethod, amount: sum, year, month }: Paid) => [
  studentId,
  paymentMethod,
  amount(sum),
  amount(year),
  amount(month),
];

/** The form that books a payment for a student's bed. After a lost answer the report tells whether it was booked. */
export function PaymentForm({ student, onClose }: SheetProps) {
  // The key starts with year and month, and the form counts months from 0: "2027-02-01" suggests
  // the year 2027 and month 1.
  const [year = '', month] = kathmanduTodayKey().split('-');
  const { form, typed, begin, isOut, deliver } = useForm(undefined, {
    amount: '',
    year,
    month: String(Number(month) - 1),
    method: 'cash',
  });
  const [pay] = useSendOnce(MAKE_HOSTEL_PAYMENT, WORDS, {
    verb: 'Pay',
    to: ({ input }) => input.studentId,
    // Shows the month as it is sent, so 1 stands for February here too.
    says: ({ input }) =>
      `${student.name ?? ''}, ${rs(input.amount)}, ${input.paymentMethod}\nYear ${input.year}, month ${input.month}`,
    // Asks for a new report, since the one on the screen is older than the payment.
    async find({ input }, server) {
      const { hostelReportSummary: report } = await server(GET_HOSTEL_REPORT_SUMMARY, {});
      // The school may list only a part of the payments. Their total shows that there is another one.
      return firstPage(report.payments, { limit: 0, total: report.totals?.totalPayments }, (one) => [
        one.paymentId,
        isAlike(whatIsPaid(one), whatIsPaid(input)),
      ]);
    },
  });

  async function submitPayment() {
    const sum = readSum(form.amount);
    // Where no number can be read, the fallbacks are values that the check below refuses. For the
    // month that must be -1, as 0 is January.
    const inYear = typedNumber(form.year) ?? 0;
    const inMonth = typedNumber(form.month) ?? -1;
    const isMonth = Number.isInteger(inMonth) && inMonth >= 0 && inMonth < 12;
    if (!sum || !Number.isInteger(inYear) || inYear < 1 || !isMonth)
      return tell('Hostel Payment', 'Enter a valid amount, year, and month.');
    // A method of blanks only counts as cash.
    const paymentMethod = form.method.trim() || 'cash';
    const input = { studentId: student.studentId ?? '', amount: sum, year: inYear, month: inMonth, paymentMethod };
    await deliver(pay({ input }, { begin }), onClose);
  }

  const field = (name: keyof typeof form, label: string, inputMode: 'text' | 'numeric' | 'decimal') => (
    <Field label={label} inputMode={inputMode} {...typed(name)} />
  );
  return (
    <Sheet open title="Hostel Payment" subtitle={student.name ?? ''} closeOnBackdrop={false} onClose={onClose}>
      <View style={{ gap: Spacing.md, paddingHorizontal: Spacing.base }}>
        {field('amount', 'Amount', 'decimal')}
        <Line gap="md">
          <Column>{field('year', 'Year', 'numeric')}</Column>
          <Column>{field('month', 'Month 0-11', 'numeric')}</Column>
        </Line>
        {field('method', 'Payment method', 'text')}
        <Line>
          <CancelButton disabled={isOut} onPress={onClose} />
          <Button label="Save Payment" busyLabel="Saving..." onPress={submitPayment} style={{ flex: 1 }} />
        </Line>
      </View>
    </Sheet>
  );
}
