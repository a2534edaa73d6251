/*
 * Shows parents where their children live in the hostel and what was paid for it. `Load` runs the
 * query and shows the placeholder while it waits; then each child gets one card, and pulling in
 * new data reloads all of them at once. An empty list gives a single card that says so.
 */
import BedDouble from 'lucide-react-native/icons/bed-double';
import type { ResultOf } from '@/api/graphql';
import { deviceDate } from '@/calendar/written';
import { Load } from '@/data/ask';
import { EmptyCard, Line } from '@/ui/Card';
import { Page } from '@/ui/Page';
import { Placeholder } from '@/ui/Placeholder';
import { RecordCard } from '@/ui/RecordCard';
import { firstText } from '@/ui/text';
import { Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { GET_PARENT_STUDENT_HOSTEL_DETAILS } from '../documents';
import { PaymentRow } from './PaymentRow';

/**
 * Taken from the query, so adding or removing a field there changes what `HostelChild` may read.
 */
type Child = NonNullable<ResultOf<typeof GET_PARENT_STUDENT_HOSTEL_DETAILS>['parentStudentHostelDetails']>[number];

/** The hostel rooms of the parent's children, and the payments for them. */
export const ChildrenInHostel = () => (
  <Load query={GET_PARENT_STUDENT_HOSTEL_DETAILS} whole waiting={<Placeholder text="Loading hostel..." />}>
    {({ parentStudentHostelDetails: children }, { refetch }) => (
      <Page reload={refetch}>
        {children.map((child) => (
          <HostelChild key={child.studentId} child={child} />
        ))}
        {children.length ? null : <EmptyCard icon={BedDouble} title="No linked hostel student found." />}
      </Page>
    )}
  </Load>
);

/**
 * The room and the payments are independent: a child who is not assigned still gets the list of
 * payments.
 */
function HostelChild({ child: { studentId, studentName, customId, isAssigned, hostel, payments } }: { child: Child }) {
  // `as const` keeps each entry a pair of label and value. A missing `hostel` doesn't fail here,
  // and an empty value is shown as '-'.
  const place = [
    ['Block', hostel?.blockName],
    ['Room', hostel?.roomName],
    ['Assigned', deviceDate(hostel?.assignedAt)],
  ] as const;
  // Null payments and an empty list both end in the text that there are none.
  return (
    <RecordCard icon={BedDouble} tone="violet" title={studentName ?? ''} lines={[firstText(customId, studentId)]}>
      {isAssigned ? (
        place.map(([label, value]) => (
          <Line key={label} apart>
            <Words quiet>{label}</Words>
            <Words strong style={{ flex: 1, textAlign: 'right' }}>
              {value || '-'}
            </Words>
          </Line>
        ))
      ) : (
        <Words>Not assigned to hostel.</Words>
      )}
      <Words heading strong style={{ paddingTop: Spacing.sm }}>
        Payments
      </Words>
      {payments?.map((one) => (
        <PaymentRow key={one.paymentId} payment={one} />
      ))}
      {payments?.length ? null : <Words quiet>No hostel payments found.</Words>}
    </RecordCard>
  );
}
