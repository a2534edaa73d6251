/*
 * Draws a student's fee ledger: a summary with totals, lists of open bills, upcoming fees,
 * payments and fines, and the bus fee. One query loads the ledger, and the student ID in its
 * answer starts a second query for transport. The totals are worked out once and shared by the
 * summary card, its bar and the metric cards, while each list takes its own rows from the ledger.
 * Without a ledger the lists give way to a failure card with a retry.
 */
import CircleCheck from 'lucide-react-native/icons/circle-check';
import Clock from 'lucide-react-native/icons/clock';
import CreditCard from 'lucide-react-native/icons/credit-card';
import Receipt from 'lucide-react-native/icons/receipt';
import TriangleAlert from 'lucide-react-native/icons/triangle-alert';
import type { ResultOf } from '@/api/graphql';
import { GET_MY_APPROVED_STUDENT_PAYMENT, GET_STUDENT_TRANSPORT_OVERVIEW } from '@/api/shared';
import { shortDate } from '@/calendar/written';
import { amount, npr, rounded } from '@/core/money';
import { explain, Outdated, useAsk } from '@/data/ask';
import { FailureCard } from '@/ui/ErrorScreen';
import { Page } from '@/ui/Page';
import { Pill } from '@/ui/Pill';
import { Placeholder } from '@/ui/Placeholder';
import { RecordCard } from '@/ui/RecordCard';
import { Section } from '@/ui/Section';
import { joinParts } from '@/ui/text';
import { RoleColors, Tones } from '@/ui/tokens';
import { BusFee } from './BusFee';
import { paidShare, spaced, sumsOf, titled } from './ledger';
import { AmountLine, Inks, isLost, MetricCards, PaidBar, Records, type RecordsProps, SummaryCard } from './parts';

/** What the signed-in student owes and has paid, with the fee of the school bus. */
export function StudentFeeScreen() {
  const asked = useAsk({ query: GET_MY_APPROVED_STUDENT_PAYMENT });
  // The whole result stays in use next to these parts, because Outdated takes it as it is.
  const { data, error, loading, refetch } = asked;
  const ledger = data?.getMyApprovedStudentPayment;
  const studentId = ledger?.student?.studentId ?? '';
  // Needs the student ID from the ledger, so it is skipped on the first render and starts by
  // itself once the ledger has arrived.
  const bus = useAsk({
    query: GET_STUDENT_TRANSPORT_OVERVIEW,
    variables: { studentId },
    orNull: true,
    skip: !studentId,
  });
  // Only a load without a ledger blanks the page; a reload keeps the known figures in view. A
  // failed first load passes this line and ends at the failure card below. Hooks must stay above
  // this return, since React needs the same hooks in the same order on every render.
  if (!ledger && loading) return <Placeholder text="Loading fee ledger..." />;

  // The fallback to an empty object lets this work without a ledger. The title then reads
  // "Student" and the line under it stays blank.
  const { name, generatedId, rollNumber } = ledger?.student ?? {};
  const sums = sumsOf(ledger, error);
  // Keeps "unknown" apart from "nothing": undefined becomes a dash, while 0 is written as an
  // amount.
  const write = (sum: number | undefined) => (sum === undefined ? '—' : npr(sum));
  // Receivable 1500 and fines 50 give 1550. Adding decimals can leave a tiny remainder, as 0.1 +
  // 0.2 does, and the colour below depends on an exact 0: green for 0, red for any other sum, no
  // colour while the sum is unknown.
  const due = sums && rounded(sums.receivable + sums.fines);
  // The array is filled from left to right, so transport is asked again only after the ledger has
  // answered, and not at all if that request rejects. The ID is the one of this render; when the
  // first ID comes with this very reload, the query above starts through its skip option instead.
  const reload = async () => [await refetch(), studentId && (await bus.refetch())];
  // The summary and metric cards are drawn with or without a ledger, with dashes for missing sums.
  // The lists and the bus fee need one.
  return (
    <Page reload={reload} gap="lg">
      <SummaryCard
        gradient={RoleColors.Student.gradient}
        caption="STUDENT FEE LEDGER"
        title={name || 'Student'}
        line={`${generatedId ?? ''}${rollNumber ? ` · Roll ${rollNumber}` : ''}`}
        sums={[
          {
            label: 'Total Due',
            value: write(due),
            color: due ? Inks.red : due === 0 ? Inks.green : undefined,
          },
          { label: 'Paid', value: write(sums?.paid), color: Inks.green },
          { label: 'Receivable', value: write(sums?.receivable) },
          { label: 'Discount', value: write(sums?.discount), color: Inks.amber },
        ]}
      >
        <PaidBar share={sums && paidShare(sums.paid, due ?? 0)} text="% paid from ledger total" />
      </SummaryCard>
      {ledger ? <Outdated asked={asked} /> : null}
      <MetricCards
        items={[
          { label: 'Bills', value: write(sums?.bills) },
          { label: 'Payments', value: write(sums?.paid) },
          { label: 'Discounts', value: write(sums?.discount) },
        ]}
      />

      {ledger ? (
        <>
          <Entries
            title="Bills & Receivable"
            rows={ledger.outstandingCharges}
            error={error}
            icon={CircleCheck}
            empty="No pending fee bills right now."
          >
            {(charge, key) => (
              <RecordCard
                key={charge.chargeId ?? key}
                icon={Clock}
                tone="amber"
                ink="red"
                title={charge.chargeName ?? ''}
                lines={[
                  joinParts([sourceText(charge.sourceType), charge.periodKey], ' · '),
                  charge.description,
                  dueText(charge.dueDate),
                ]}
                label="Due"
                amount={npr(charge.remainingAmount)}
                note={amount(charge.paidAmount) > 0 && `Paid ${npr(charge.paidAmount)}`}
              />
            )}
          </Entries>
          <Entries
            title="Upcoming Fees"
            rows={ledger.upcomingPayments}
            error={error}
            icon={Receipt}
            empty="No upcoming scheduled fees."
          >
            {(payment, key) => (
              <RecordCard
                key={key}
                icon={Receipt}
                tone="indigo"
                ink="red"
                title={payment.categoryName ?? ''}
                lines={[joinParts([payment.periodLabel, payment.periodicity], ' · '), dueText(payment.dueDate)]}
                amount={npr(payment.amount)}
              />
            )}
          </Entries>
          <Entries
            title="Payments & Discounts"
            rows={ledger.existingPaymentHistory}
            error={error}
            icon={CreditCard}
            empty="No payment records found."
          >
            {(payment, key) => <PaymentCard key={payment.paymentId ?? key} payment={payment} />}
          </Entries>
          <Entries
            title="Fines"
            rows={ledger.appliedFines}
            error={error}
            icon={TriangleAlert}
            empty="No fines applied."
          >
            {(fine, key) => (
              <RecordCard
                key={fine.chargeId ?? key}
                icon={fine.isPaid ? CircleCheck : TriangleAlert}
                tone={fine.isPaid ? 'emerald' : 'red'}
                title={fine.fineName ?? ''}
                lines={[sourceText(fine.sourceType), fine.baseReferenceLabel, dueText(fine.dueDate)]}
                label={fine.isPaid ? 'Paid' : 'Due'}
                amount={npr(fine.isPaid ? fine.paidAmount : fine.remainingAmount)}
              />
            )}
          </Entries>
          <Section title="Bus Fee & Transport Payments">
            <BusFee asked={bus} />
          </Section>
        </>
      ) : (
        <FailureCard text={explain(error)} onRetry={refetch} />
      )}
    </Page>
  );
}

/**
 * A missing or blank type counts as "Fee". Serves both the bills and the fines.
 */
const sourceText = (type: string | null) => titled(spaced(type || 'Fee'));
/**
 * Gives false instead of a text when there is no date, so shortDate is not called with null here.
 * A numeric 0 counts as no date too.
 */
const dueText = (day: string | number | null) => !!day && `Due: ${shortDate(day)}`;

/** A titled list with the number of its entries. */
const Entries = <Row,>({ title, ...records }: RecordsProps<Row> & { title: string }) => (
  <Section
    title={title}
    right={<Pill text={isLost(records) ? '—' : String(records.rows?.length ?? 0)} tone="indigo" />}
  >
    <Records of={title} {...records} />
  </Section>
);

/**
 * Derived from the query, so a field removed there shows up here as a type error.
 */
type Ledger = NonNullable<ResultOf<typeof GET_MY_APPROVED_STUDENT_PAYMENT>['getMyApprovedStudentPayment']>;
type Payment = NonNullable<Ledger['existingPaymentHistory']>[number];

const GREEN = Tones.emerald.ink;

function PaymentCard({ payment }: { payment: Payment }) {
  const { paymentNo, paymentDate, paymentMethod, isPartialPayment, amountPaid, totalDiscount, details } = payment;
  // Decides on its own whether the card gets a breakdown, so a payment without details still shows
  // its discount.
  const hasDiscount = amount(totalDiscount) > 0;
  // The breakdown is left out when there are neither details nor a discount. Its keys join
  // position and category, because two lines of one payment may share a category.
  return (
    <RecordCard
      icon={CircleCheck}
      tone="emerald"
      title={paymentNo || 'Payment'}
      lines={[
        `${shortDate(paymentDate)}${paymentMethod ? ` · ${paymentMethod}` : ''}${isPartialPayment ? ' · Partial' : ''}`,
      ]}
      label="Paid"
      amount={npr(amountPaid)}
    >
      {details?.length || hasDiscount ? (
        <>
          {details?.map((one, at) => (
            <AmountLine key={`${at} ${one.feeCategoryId}`} name={one.categoryName || 'Fee'} value={npr(one.amount)} />
          ))}
          {hasDiscount ? <AmountLine name="Discount applied" value={`-${npr(totalDiscount)}`} color={GREEN} /> : null}
        </>
      ) : null}
    </RecordCard>
  );
}
