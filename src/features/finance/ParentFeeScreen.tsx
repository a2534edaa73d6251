/*
 * Shows a parent the fees of one child: the sums on top, and below them a list for the chosen tab.
 * The child comes from a shared choice and its id drives the fee question, which waits until there
 * is one. The answer, the ledger, feeds both the sums and the tabs, whose table names the ledger
 * field that each one counts. Small helpers turn dates and amounts into lines, or into false where
 * there is nothing to say.
 */
import Calendar from 'lucide-react-native/icons/calendar';
import CircleCheck from 'lucide-react-native/icons/circle-check';
import Clock from 'lucide-react-native/icons/clock';
import CreditCard from 'lucide-react-native/icons/credit-card';
import TriangleAlert from 'lucide-react-native/icons/triangle-alert';
import { useState } from 'react';
import type { ResultOf } from '@/api/graphql';
import { GET_APPROVED_STUDENT_PAYMENT_FOR_PARENT } from '@/api/parent';
import { shortDate } from '@/calendar/written';
import { useChild } from '@/common/people/children';
import { amount, nprGrouped } from '@/core/money';
import { explain, Outdated, useAsk } from '@/data/ask';
import { EmptyCard } from '@/ui/Card';
import { ChipRow } from '@/ui/ChipRow';
import { FailureCard } from '@/ui/ErrorScreen';
import { Page } from '@/ui/Page';
import { Pill } from '@/ui/Pill';
import { Placeholder } from '@/ui/Placeholder';
import { RecordCard } from '@/ui/RecordCard';
import { byWord, firstText } from '@/ui/text';
import { Colors, RoleColors, Tones } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { paidShare, periodText, spaced, sumsOf, totalOr } from './ledger';
import { AmountLine, Inks, PaidBar, Records, SummaryCard } from './parts';

const { primary, gradient } = RoleColors.Parent;

/** What is owed and was paid for one child: the one that the parent has chosen on another screen, or else the first. */
export function ParentFeeScreen() {
  const { child, ...list } = useChild();
  // An empty id means that no child is known yet. It also switches the question off, so the server
  // isn't asked about nobody.
  const studentId = child?.studentId ?? '';
  const asked = useAsk({ query: GET_APPROVED_STUDENT_PAYMENT_FOR_PARENT, variables: { studentId }, skip: !studentId });
  const ledger = asked.data?.getApprovedStudentPaymentForParent;
  const [tab, setTab] = useState<Tab>('due');

  // The list of children goes first. Without a child only the list is asked again; once it brings
  // one, the id is no longer empty and the fee question starts by itself.
  const reload = async () => [await list.refetch(), studentId && (await asked.refetch())];
  // With a ledger at hand a reload doesn't bring the placeholder back; the old figures stay on
  // screen meanwhile.
  const isWaiting = !ledger && (list.loading || asked.loading);
  const sums = sumsOf(ledger, asked.error);
  const due = sums?.receivable;
  const paid = sums && totalOr(sums.paid, sums.payments);
  // A sum that isn't known is written as a dash, so that it can't be mistaken for a sum of zero.
  const write = (sum: number | undefined) => (sum === undefined ? '—' : nprGrouped(sum));
  // Without a ledger there are two endings. Only when the list of children has arrived and holds
  // no child is the parent told that no student is linked; otherwise it is a failure with a retry.
  // Fines get a sum of their own only when they aren't zero, and a tab without rows passes no
  // count instead of 0.
  return (
    <Page reload={reload}>
      {isWaiting ? (
        <Placeholder text="Loading fee details..." />
      ) : (
        <>
          <SummaryCard
            gradient={gradient}
            caption="FEE SUMMARY"
            title={firstText(ledger?.student?.name, child?.studentName, 'your child')}
            sums={[
              { label: 'Total Due', value: write(due) },
              { label: 'Total Paid', value: write(paid) },
              ...(sums?.fines ? [{ label: 'Fines Due', value: write(sums.fines), color: Inks.red }] : []),
            ]}
          >
            <PaidBar share={sums && paidShare(paid ?? 0, due ?? 0)} text="% paid" />
          </SummaryCard>
          {ledger ? (
            <>
              <Outdated asked={asked} />
              <ChipRow
                scrolls
                label="Fees"
                items={TABS.map(([value, label, rows]) => ({ value, label, count: ledger[rows]?.length || undefined }))}
                value={tab}
                onSelect={setTab}
                color={primary}
              />
              <Entries key={`${studentId} ${tab}`} tab={tab} ledger={ledger} error={asked.error} />
            </>
          ) : list.data?.getStudentDetailsByParent.data && !child ? (
            <EmptyCard title="No students linked to your account." />
          ) : (
            <FailureCard text={explain(asked.error ?? list.error)} onRetry={reload} />
          )}
        </>
      )}
    </Page>
  );
}

type Ledger = NonNullable<
  ResultOf<typeof GET_APPROVED_STUDENT_PAYMENT_FOR_PARENT>['getApprovedStudentPaymentForParent']
>;
type Payment = NonNullable<Ledger['existingPaymentHistory']>[number];
type Fine = NonNullable<Ledger['appliedFines']>[number];

/**
 * Each row holds the tab's value, its label and the ledger field with its entries. "as const"
 * keeps the exact words, so that Tab can be derived from the table and ledger[rows] is checked
 * against the real fields.
 */
const TABS = [
  ['due', 'Due Now', 'outstandingCharges'],
  ['upcoming', 'Upcoming', 'upcomingPayments'],
  ['history', 'History', 'existingPaymentHistory'],
  ['fines', 'Fines', 'appliedFines'],
] as const;
type Tab = (typeof TABS)[number][0];

/**
 * A date that can't be written as a short date is shown as it came, and null becomes an empty
 * text.
 */
const day = (value: string | number | null) => shortDate(value) || String(value ?? '');
/**
 * Gives false without a date, so the caller can put it straight into a list of lines.
 */
const dueOn = (value: string | number | null) => !!value && `Due: ${day(value)}`;
/**
 * Gives false unless something was paid, so no card says that zero was paid.
 */
const paidPart = (value: string | number | null) => amount(value) > 0 && `Paid: ${nprGrouped(value)}`;

/**
 * The caller's key joins the child and the tab, so a change of either builds the list anew.
 * Without that, a card could stay unfolded for another child's entry where rows are keyed by
 * position.
 */
function Entries({ tab, ledger, error }: { tab: Tab; ledger: Ledger; error: unknown }) {
  if (tab === 'due')
    return (
      <Records rows={ledger.outstandingCharges} error={error} icon={CircleCheck} empty="No pending dues right now.">
        {(charge, key) => (
          <RecordCard
            key={charge.chargeId ?? key}
            icon={Clock}
            tone="amber"
            ink="red"
            title={charge.chargeName ?? ''}
            lines={[charge.periodKey || spaced(charge.sourceType), dueOn(charge.dueDate), charge.description]}
            label="Remaining"
            amount={nprGrouped(charge.remainingAmount)}
            note={paidPart(charge.paidAmount)}
            noteInk="emerald"
          />
        )}
      </Records>
    );
  // These payments are keyed by the key that Records hands out, not by an id of their own.
  if (tab === 'upcoming')
    return (
      <Records rows={ledger.upcomingPayments} error={error} icon={Calendar} empty="No upcoming scheduled payments.">
        {(payment, key) => (
          <RecordCard
            key={key}
            icon={Calendar}
            tone="violet"
            title={payment.categoryName ?? ''}
            lines={[periodText(payment), dueOn(payment.dueDate)]}
            label="Amount"
            amount={nprGrouped(payment.amount)}
          />
        )}
      </Records>
    );
  if (tab === 'history')
    return (
      <Records rows={ledger.existingPaymentHistory} error={error} icon={CreditCard} empty="No payment history yet.">
        {(payment, key) => <ExpandablePaymentCard key={payment.paymentId ?? key} payment={payment} />}
      </Records>
    );
  // What is left is 'fines'. A new tab needs its own branch above, or it would show the fines.
  return (
    <Records rows={ledger.appliedFines} error={error} icon={CircleCheck} empty="No fines applied.">
      {(fine, key) => <FineCard key={fine.chargeId ?? key} fine={fine} />}
    </Records>
  );
}

/** A payment. A press unfolds what it was for. */
export function ExpandablePaymentCard({ payment }: { payment: Payment }) {
  const { paymentNo, paymentDate, paymentMethod, isPartialPayment, amountPaid, totalDiscount, details } = payment;
  // The breakdown, with the discount in it, appears only when the payment has details. Its rows
  // are keyed by position and category together, since a category can occur more than once, for
  // example for two periods. What remains of a row is noted only if that row was paid in part and
  // the rest is above zero.
  return (
    <RecordCard
      folds
      icon={CircleCheck}
      tone="emerald"
      title={paymentNo || 'Payment'}
      lines={[`${day(paymentDate)} · ${paymentMethod ?? ''}`]}
      badge={isPartialPayment ? <Pill small text="Partial" tone="amber" /> : null}
      label="Paid"
      amount={nprGrouped(amountPaid)}
    >
      {details?.length ? (
        <>
          <Words size="sm" bold quiet capitals>
            Breakdown
          </Words>
          {details.map((one, at) => (
            <AmountLine
              key={`${at} ${one.feeCategoryId}`}
              name={one.categoryName ?? ''}
              text={one.period?.replaceAll('-', ' ')}
              value={nprGrouped(one.amount)}
              note={
                one.isPartialPayment && amount(one.remainingAmount) > 0 && `Rem: ${nprGrouped(one.remainingAmount)}`
              }
            />
          ))}
          {amount(totalDiscount) > 0 ? (
            <AmountLine name="Discount Applied" value={`-${nprGrouped(totalDiscount)}`} color={Tones.emerald.ink} />
          ) : null}
        </>
      ) : null}
    </RecordCard>
  );
}

/**
 * Types that aren't listed give undefined here; the card then writes the server's own word spaced
 * out, or "Fine" if there is none.
 */
const fineType = byWord({
  LIBRARY_FINE: 'Library Fine',
  AUTO_FINE: 'Auto Fine',
  LAB_FINE: 'Lab Fine',
  OTHER_FINE: 'Other Fine',
});

/**
 * Paid and unpaid fines differ in more than colour: a paid one shows the amount paid, an unpaid
 * one the amount that remains, with a note on any part already paid.
 */
function FineCard({ fine }: { fine: Fine }) {
  const { fineName, sourceType, baseReferenceLabel, description, chargeDate, dueDate, isPaid } = fine;
  const tone = isPaid ? 'emerald' : 'red';
  // On the tinted card of an unpaid fine, the icon and the badge stand on white.
  const onTint = isPaid ? undefined : ([Colors.surface, Tones.red.icon] as const);
  return (
    <RecordCard
      fill={isPaid ? undefined : Tones.red.bg}
      icon={isPaid ? CircleCheck : TriangleAlert}
      tone={onTint ?? tone}
      ink={tone}
      title={fineName ?? ''}
      lines={[baseReferenceLabel, description, `${day(chargeDate)}${dueDate ? ` · Due: ${day(dueDate)}` : ''}`]}
      badge={<Pill small text={fineType(sourceType) ?? (spaced(sourceType) || 'Fine')} tone={tone} colors={onTint} />}
      label={isPaid ? 'Paid' : 'Remaining'}
      amount={nprGrouped(isPaid ? fine.paidAmount : fine.remainingAmount)}
      note={!isPaid && paidPart(fine.paidAmount)}
      noteInk="emerald"
    />
  );
}
