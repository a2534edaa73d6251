/*
 * Shows staff their own salary: the monthly figures, the totals, the parts that make it up and a
 * card for each payment. One question brings all of it, and the screen hands the inner record to
 * Answered, which calls the render function with it once it is there. That function splits off the
 * three lists and leaves the rest as the monthly figures. The role changes only the wording and
 * the header; the question itself has no role in it.
 */
import Banknote from 'lucide-react-native/icons/banknote';
import CreditCard from 'lucide-react-native/icons/credit-card';
import { View } from 'react-native';
import type { ResultOf } from '@/api/graphql';
import { GET_MY_SALARY_HISTORY } from '@/api/teacher';
import { shortDate } from '@/calendar/written';
import { QuickAccessHeader } from '@/common/headers/QuickAccessHeader';
import { amount, nprGrouped, sumOf } from '@/core/money';
import { Answered, useAsk } from '@/data/ask';
import { Card, Line } from '@/ui/Card';
import { Page } from '@/ui/Page';
import { Pill } from '@/ui/Pill';
import { Placeholder } from '@/ui/Placeholder';
import { useScreenColors } from '@/ui/palette';
import { RecordCard } from '@/ui/RecordCard';
import { Section } from '@/ui/Section';
import { joinParts } from '@/ui/text';
import { Colors, Spacing, Tones, tint } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { monthName } from './ledger';
import { AmountLine, Inks, Metric, MetricCards, Records, SummaryCard } from './parts';

/**
 * The label is shown as text and also passed to the header as its role, so it has to be one of
 * these exact words.
 */
type SalaryScreenProps = { roleLabel: 'Principal' | 'Staff' | 'Teacher' };

/**
 * These wrappers take no props, so a navigator can use each as a screen while the role stays
 * fixed.
 */
export const PrincipalSalaryScreen = () => <SalaryScreen roleLabel="Principal" />;
export const StaffSalaryScreen = () => <SalaryScreen roleLabel="Staff" />;
export const TeacherSalaryScreen = () => <SalaryScreen roleLabel="Teacher" />;

/** The salary of the signed-in person: the monthly amount, and all payments. */
export function SalaryScreen({ roleLabel }: SalaryScreenProps) {
  // The data is taken out because Answered should get the salary record itself and not the object
  // around it. The rest of the answer, with its error state and refetch, is passed on unchanged.
  const { data, ...answer } = useAsk({ query: GET_MY_SALARY_HISTORY, whole: true });
  // The colours come from the screen's surroundings, not from roleLabel.
  const { primary: roleColor, gradient: roleGradient } = useScreenColors();
  // "Total Paid" adds up all payments in the history, but "Remaining" is read from the first one
  // alone, so it depends on the order in which the server lists them. The section with the
  // components is left out when both lists are empty, since it would be a bare title.
  return (
    <View style={{ flex: 1, backgroundColor: Colors.background }}>
      <QuickAccessHeader title="Salary" subtitle={`${roleLabel} · salary details`} role={roleLabel} />
      <Answered
        asked={{ ...answer, data: data?.getMySalaryHistory }}
        waiting={<Placeholder text="Loading salary details…" />}
        failure={{ title: 'Salary Unavailable', retry: 'Retry' }}
      >
        {({ paymentHistory, allowancesList, deductionsList, ...monthly }) => (
          <Page reload={answer.refetch} gap="lg">
            <SummaryCard
              gradient={roleGradient}
              caption={`${roleLabel.toUpperCase()} · SALARY`}
              over="Monthly Net Salary"
              title={nprGrouped(monthly.netSalary)}
              sums={[
                { label: 'Basic', value: nprGrouped(monthly.basicSalary) },
                { label: 'Allowances', value: `+${nprGrouped(monthly.allowances)}`, color: Inks.green },
                { label: 'Deductions', value: `-${nprGrouped(monthly.deductions)}`, color: Inks.red },
              ]}
            />
            <MetricCards
              items={[
                {
                  capitals: true,
                  icon: Banknote,
                  tint: Tones.emerald.icon,
                  label: 'Total Paid',
                  value: nprGrouped(sumOf(paymentHistory, (one) => one.amountPaid)),
                  color: Tones.emerald.ink,
                },
                {
                  capitals: true,
                  icon: CreditCard,
                  tint: Tones.amber.icon,
                  label: 'Remaining',
                  value: nprGrouped(paymentHistory?.[0]?.debitRemain),
                  color: Tones.amber.ink,
                },
              ]}
            />
            {allowancesList?.length || deductionsList?.length ? (
              <Section title="Salary Components">
                <Components title="Allowances" tone="emerald" items={allowancesList} />
                <Components title="Deductions" tone="red" items={deductionsList} sign="-" />
              </Section>
            ) : null}
            <Section
              title="Payment History"
              right={<Pill text={`${paymentHistory?.length ?? 0}`} colors={[roleColor, Colors.textOnPrimary]} />}
            >
              <Records rows={paymentHistory} icon={Banknote} empty="No salary payments recorded yet.">
                {(payment, key) => <PaymentCard key={payment.paymentId ?? key} payment={payment} />}
              </Records>
            </Section>
          </Page>
        )}
      </Answered>
    </View>
  );
}

/**
 * NonNullable takes away the case without a salary, so the types below can name its fields
 * directly.
 */
type Salary = NonNullable<ResultOf<typeof GET_MY_SALARY_HISTORY>['getMySalaryHistory']>;
/**
 * A salary payment, with other fields than the type of the same name on the parents' fee screen.
 */
type Payment = NonNullable<Salary['paymentHistory']>[number];
type ComponentsProps = {
  title: string;
  tone: 'emerald' | 'red';
  items: Salary['allowancesList'];
  sign?: string;
};

/**
 * Gives nothing for an empty or missing list, so the section can hold only one of the two cards.
 * The sign is set in front of the finished amount: deductions pass "-", and allowances leave it
 * empty. The position is part of the key because two entries may have the same name, or none.
 */
const Components = ({ title, tone, items, sign = '' }: ComponentsProps) =>
  items?.length ? (
    <Card style={{ backgroundColor: Tones[tone].bg }}>
      <Words strong color={Tones[tone].ink}>
        {title}
      </Words>
      {items.map((one, at) => (
        <AmountLine
          key={`${at} ${one.name}`}
          name={one.name ?? ''}
          value={`${sign}${nprGrouped(one.amount)}`}
          color={Tones[tone].ink}
        />
      ))}
    </Card>
  ) : null;

/** The salary of one month. A press unfolds how it was calculated. */
export function PaymentCard({ payment }: { payment: Payment }) {
  // The colours are read again here because the card is exported and can stand without the screen
  // above.
  const { primary } = useScreenColors();
  const { paymentMonth, paymentYear, paymentDate, paymentMethod, debitRemain, referenceNumber, remarks } = payment;
  // Tries the short date, then the value as it came, then a dash when there is no date.
  const day = paymentDate ? shortDate(paymentDate) || `${paymentDate}` : '—';
  // Extras of this one month, beyond the usual allowances and deductions. They get a box only when
  // they are above zero, while the four regular figures are always there.
  const { extraAllowanceAmount: more, extraDeductionAmount: less } = payment;
  // The title uses the month's name, or the month as the server sent it if it has no name,
  // followed by the year. The note on what remains is false at zero, so a payment in full has
  // none. Reference and remarks appear only if they are filled in.
  return (
    <RecordCard
      folds
      edge={primary}
      tone={[tint(primary, '14'), primary]}
      title={joinParts([monthName(paymentMonth) ?? paymentMonth, paymentYear], ' ')}
      lines={[joinParts([day, paymentMethod], ' · ')]}
      badge={payment.isPartialPayment ? <Pill small text="Partial" tone="amber" /> : null}
      label="Paid"
      amount={nprGrouped(payment.amountPaid)}
      note={amount(debitRemain) > 0 && `Remaining ${nprGrouped(debitRemain)}`}
      noteInk="amber"
    >
      <Line wrap style={{ alignItems: 'stretch' }}>
        <DetailItem label="Net Salary" value={nprGrouped(payment.netSalary)} />
        <DetailItem label="Basic" value={nprGrouped(payment.basicSalary)} />
        <DetailItem label="Allowances" value={nprGrouped(payment.allowanceAmount)} positive />
        <DetailItem label="Deductions" value={`-${nprGrouped(payment.deductionAmount)}`} negative />
        {amount(more) > 0 ? <DetailItem label="Extra Allow." value={nprGrouped(more)} positive /> : null}
        {amount(less) > 0 ? <DetailItem label="Extra Deduct." value={`-${nprGrouped(less)}`} negative /> : null}
      </Line>
      {referenceNumber ? (
        <Words size="sm" quiet style={{ fontStyle: 'italic' }}>{`Ref: ${referenceNumber}`}</Words>
      ) : null}
      {remarks ? <Words size="sm" quiet style={{ fontStyle: 'italic' }}>{`"${remarks}"`}</Words> : null}
    </RecordCard>
  );
}

type DetailItemProps = { label: string; value: string; positive?: boolean; negative?: boolean };

/**
 * Two boxes of 45% fit side by side and a third would not, so the boxes stand in pairs and grow to
 * fill the row. With five of them the last one takes a whole row. Without either flag the colour
 * is left to Metric; if both were set, positive would win.
 */
const DetailItem = ({ label, value, positive, negative }: DetailItemProps) => (
  <Card framed style={{ flexGrow: 1, flexBasis: '45%', padding: Spacing.sm }}>
    <Metric
      capitals
      label={label}
      value={value}
      color={positive ? Tones.emerald.ink : negative ? Tones.red.ink : undefined}
    />
  </Card>
);
