/*
 * Shows a parent the bus data of one child at a time and asks for it again every 15 seconds. The
 * list of children loads first, since the query needs a `studentId` from it. The answer then goes
 * to `Ride`, which draws either an empty card or the stops, the current journey, the attendance
 * and the payments. A refusal by the school takes another path to the same `Ride`, where its
 * message replaces the standard text of the empty card.
 */
import Bus from 'lucide-react-native/icons/bus';
import Clock from 'lucide-react-native/icons/clock';
import CreditCard from 'lucide-react-native/icons/credit-card';
import MapPin from 'lucide-react-native/icons/map-pin';
import Navigation from 'lucide-react-native/icons/navigation';
import { type ReactNode, useState } from 'react';
import { View } from 'react-native';
import type { ResultOf } from '@/api/graphql';
import { GET_PARENT_TRANSPORT_OVERVIEW } from '@/api/parent';
import { useChildren } from '@/common/people/children';
import { openMap } from '@/core/links';
import { amount, rs } from '@/core/money';
import { Answered, refusal } from '@/data/ask';
import { Button } from '@/ui/Button';
import { Card, Column, EmptyCard, Line } from '@/ui/Card';
import { ChipRow } from '@/ui/ChipRow';
import { Fact } from '@/ui/Fact';
import { Page } from '@/ui/Page';
import { Pill } from '@/ui/Pill';
import { Placeholder } from '@/ui/Placeholder';
import { Section } from '@/ui/Section';
import { firstText } from '@/ui/text';
import { RoleColors, Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { deviceTime, LastSeen, type Location, positionText, TitleBand, useLive } from './parts';

const { primary } = RoleColors.Parent;
/**
 * What the query gives once null is ruled out. `Ride` takes its fields as props.
 */
type Overview = NonNullable<ResultOf<typeof GET_PARENT_TRANSPORT_OVERVIEW>['getParentTransportOverview']>;

/** The school bus of one child: where it is, whether the child is on it, and what it costs. */
export function ParentTransportScreen() {
  const { children, ...family } = useChildren();
  const [chosen, choose] = useState<string | null>(null);
  // Until a chip is pressed, the first child counts as chosen. Nothing is stored for this default,
  // so it follows the list when that arrives or changes. The empty text means that there is no
  // child to ask about yet.
  const studentId = chosen ?? children?.[0]?.studentId ?? '';
  // With an empty `studentId` nothing is sent. `useLive` compares the variables, so while a newly
  // chosen child loads, the error of the previous child isn't carried over; for the same child it
  // stays during each new try.
  const overview = useLive({
    query: GET_PARENT_TRANSPORT_OVERVIEW,
    orNull: true,
    variables: { studentId },
    skip: !studentId,
  });
  // For children who don't take the bus the school refuses the answer with a message, which is shown.
  const refused = refusal(overview.error);
  // Both the list of children and the bus data wait with this same element.
  const waiting = <Placeholder text="Loading transport..." />;
  // Without a child, reloading asks for the children again, because the bus query is skipped then.
  // The chips appear from two children on. When there is a refusal or no child, `Ride` gets no
  // enrollment and shows its empty card. An answer that has no enrollment but comes with an error
  // draws nothing here, so that the error isn't taken for "not enrolled".
  return (
    <Answered asked={family} waiting={waiting}>
      {() => (
        <Page reload={studentId ? overview.refetch : family.refetch} gap="lg">
          {children && children.length > 1 ? (
            <ChipRow
              label="Child"
              scrolls
              color={primary}
              items={children.map((one) => ({ value: one.studentId ?? '', label: one.studentName }))}
              value={studentId}
              onSelect={choose}
            />
          ) : null}
          {studentId && refused === undefined ? (
            <Answered card asked={overview} waiting={waiting}>
              {({ getParentTransportOverview: one }) => (one?.enrollment || !overview.error ? <Ride {...one} /> : null)}
            </Answered>
          ) : (
            <Ride refused={refused} />
          )}
        </Page>
      )}
    </Answered>
  );
}

const NO_PLACE = 'This child is not enrolled in school transportation yet.';

/**
 * All fields are optional, so that `Ride` can be drawn from a null answer, or from a refusal
 * alone.
 */
type RideProps = Partial<Overview> & { refused?: string };

function Ride({ enrollment, activeJourney, todayAttendance, paymentHistory, refused }: RideProps) {
  // The message of the school goes first. `||` rather than `??` also replaces an empty message by
  // the standard text.
  if (!enrollment) return <EmptyCard icon={Bus} title="No bus enrollment" text={refused || NO_PLACE} />;
  const { routeName, routeId, studentName, status, pickupPoint, dropPoint, monthlyFee, paymentStatus } = enrollment;
  // Anything but an array counts as no history. The entries are turned into texts, and since two
  // of them may read the same, the keys below also contain the position.
  const payments = Array.isArray(paymentHistory) ? paymentHistory.map(String) : [];
  // Missing values get a text of their own: a stop becomes "Not set", an empty status "active",
  // and a fee that `amount` turns into 0 also reads "Not set". Attendance that is null or empty
  // ends in the same sentence, because `?.length` is falsy for both.
  return (
    <>
      <TitleBand
        kicker="Route"
        title={firstText(routeName, routeId)}
        text={`${studentName ?? ''} · ${status || 'active'}`}
      />
      <Part title="Stops">
        <Fact tint icon={MapPin} label="Pickup" value={pickupPoint || 'Not set'} note={enrollment.pickupTime} />
        <Fact tint icon={Navigation} label="Drop" value={dropPoint || 'Not set'} note={enrollment.dropTime} />
      </Part>
      <Part title="Live Journey">
        {activeJourney ? (
          <>
            <Fact
              tint
              icon={Clock}
              label={activeJourney.direction || 'Journey'}
              value={activeJourney.status || 'Started'}
              note={deviceTime(activeJourney.startedAt)}
            />
            <Position at={activeJourney.latestLocation} />
          </>
        ) : (
          <Words quiet>No active journey right now.</Words>
        )}
      </Part>
      <Part title="Bus Attendance">
        {todayAttendance?.map((one) => (
          <Line key={one.journeyStudentId} apart>
            <Column>
              <Words strong>{one.studentName || studentName}</Words>
              <Words size="sm" quiet>
                {deviceTime(one.markedAt) || 'Not marked yet'}
              </Words>
            </Column>
            {one.status ? <Pill text={one.status} tone="violet" /> : null}
          </Line>
        ))}
        {todayAttendance?.length ? null : <Words quiet>No pickup/drop status marked today.</Words>}
      </Part>
      <Part title="Payments">
        <Fact
          tint
          icon={CreditCard}
          label="Monthly fee"
          value={amount(monthlyFee) ? rs(monthlyFee) : 'Not set'}
          note={paymentStatus}
        />
        {payments.map((line, at) => (
          <Words key={`${at} ${line}`}>{line}</Words>
        ))}
        {payments.length ? null : <Words quiet>No bus payment history found.</Words>}
      </Part>
    </>
  );
}

/** A position. A press opens it on a map. */
function Position({ at }: { at: Location | null }) {
  // Gives the coordinates with five decimals, or the waiting text when there is no position. The
  // same text serves as the button's label and in what is read aloud. Without a position it is
  // plain words, as there is no place to open.
  const text = positionText(at);
  return (
    <View>
      <View style={{ minHeight: 48, justifyContent: 'center' }}>
        {at ? (
          <Button
            look="plain"
            icon={MapPin}
            label={text}
            spoken={`Open ${text} in maps`}
            onPress={() => openMap(Number(at.latitude), Number(at.longitude))}
            style={{ alignSelf: 'flex-start', paddingHorizontal: 0 }}
          />
        ) : (
          <Words>{text}</Words>
        )}
      </View>
      <LastSeen at={at} />
    </View>
  );
}

/**
 * A titled section with one card, so that the four parts of `Ride` get the same frame and spacing.
 */
const Part = ({ title, children }: { title: string; children: ReactNode }) => (
  <Section title={title}>
    <Card style={{ gap: Spacing.md }}>{children}</Card>
  </Section>
);
