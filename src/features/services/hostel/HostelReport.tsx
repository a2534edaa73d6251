/*
 * Turns the answer of one report query into a single scrolling list. Answered unwraps the summary
 * and shows a placeholder while it waits; the render function then puts headings, rooms and
 * students into one array of elements, with the number tiles above and the payments below. Each
 * element serves as its own list row: its React key is the row's id, and its component type tells
 * headings from cards. The caller asks for the data and hands it in, so it can add its own content
 * and buttons to the same report.
 */
import BedDouble from 'lucide-react-native/icons/bed-double';
import Building from 'lucide-react-native/icons/building-2';
import CreditCard from 'lucide-react-native/icons/credit-card';
import DoorOpen from 'lucide-react-native/icons/door-open';
import Users from 'lucide-react-native/icons/users';
import type { ReactNode } from 'react';
import { View } from 'react-native';
import type { ResultOf } from '@/api/graphql';
import { amount } from '@/core/money';
import { Answered, type Asked, type Received, useAsk } from '@/data/ask';
import { Card, EmptyCard } from '@/ui/Card';
import { IconWords } from '@/ui/IconWords';
import { List } from '@/ui/List';
import { Placeholder } from '@/ui/Placeholder';
import { RecordCard } from '@/ui/RecordCard';
import { Section } from '@/ui/Section';
import { SummaryTiles } from '@/ui/SummaryTiles';
import { joinParts } from '@/ui/text';
import { Spacing } from '@/ui/tokens';
import { GET_HOSTEL_REPORT_SUMMARY } from '../documents';
import { PaymentRow, rupees } from './PaymentRow';

/**
 * The whole answer of the query; HostelReport narrows it to the summary before Answered sees it.
 */
type Answer = Received<ResultOf<typeof GET_HOSTEL_REPORT_SUMMARY>>;
/**
 * RoomChooser and the sheet props take their types from here, so a change to the query's fields
 * reaches them too.
 */
export type Report = Answer['hostelReportSummary'];
/**
 * The list of students may be null, hence NonNullable before one element is taken. A guest of
 * class 8 without a section, in block East and room 1, has the line "8  - East / 1"; a missing
 * class, block or room becomes a dash.
 */
export type Guest = NonNullable<Report['students']>[number];

/** How many beds of a room are taken, such as "3/4". */
export const bedsIn = ({ occupiedBeds, totalBeds }: NonNullable<Report['rooms']>[number]) =>
  `${occupiedBeds ?? '—'}/${totalBeds ?? '—'}`;

/** How many payments are shown. */
const LAST = 8;

/**
 * A caller that needs the report for itself can call this hook and pass the same answer on to
 * HostelReport, instead of asking twice.
 */
export const useHostelReport = () => useAsk({ query: GET_HOSTEL_REPORT_SUMMARY, whole: true });

/** The report as principals and administrators read it. */
export const PrincipalHostelReport = () => <HostelReport asked={useHostelReport()} />;

/**
 * Without actions the students' cards get no badge, which makes the report read-only for
 * principals.
 */
type HostelReportProps = {
  /**
   * Its refetch also serves as the list's reload.
   */
  asked: Asked<Answer>;
  /** Shown between the numbers and the rooms. */
  children?: ReactNode;
  /** Buttons at the end of a student's line. */
  actions?: (guest: Guest) => ReactNode;
};

/** The report: rooms, the students in them, and the payments. */
export const HostelReport = ({ asked, children, actions }: HostelReportProps) => (
  <Answered
    asked={{ ...asked, data: asked.data?.hostelReportSummary }}
    waiting={<Placeholder text="Loading hostel..." />}
  >
    {({ totals, rooms, students, payments }, { refetch }) => (
      <List
        rows={[
          <Title key="rooms" title="Rooms" none={rooms?.length ? '' : 'No rooms found.'} />,
          ...(rooms ?? []).map((room) => (
            <RecordCard
              key={`room ${room.id}`}
              icon={DoorOpen}
              title={room.name ?? ''}
              lines={[
                joinParts([room.blockName, room.floor == null ? '' : `Floor ${room.floor}`, room.roomType], ' - '),
              ]}
              amount={bedsIn(room)}
            />
          )),
          <Title key="students" title="Students" none={students?.length ? '' : 'No assigned students found.'} />,
          ...(students ?? []).map((one) => (
            <RecordCard
              key={`student ${one.studentId}`}
              title={one.name ?? ''}
              lines={[
                `${one.className || '-'} ${one.sectionName ?? ''} - ${one.blockName || '-'} / ${one.roomName || '-'}`,
              ]}
              badge={actions?.(one)}
            />
          )),
        ]}
        id={(row) => row.key}
        row={(row) => row}
        kind={(row) => (row.type === Title ? 'title' : 'card')}
        reload={refetch}
        top={
          <View style={{ gap: Spacing.lg }}>
            <SummaryTiles
              tiles={[
                [Building, 'Blocks', amount(totals?.totalBlocks)],
                [DoorOpen, 'Rooms', amount(totals?.totalRooms)],
                [Users, 'Students', amount(totals?.assignedStudents)],
                [BedDouble, 'Occupancy', `${amount(totals?.occupancyRate)}%`],
              ]}
            />
            {children}
          </View>
        }
        end={
          <View style={{ paddingTop: Spacing.lg }}>
            <Section title="Payments">
              <Card style={{ gap: Spacing.md }}>
                <IconWords icon={CreditCard} tint size="lg" bold>
                  {rupees(totals?.totalPaymentAmount)}
                </IconWords>
                {payments?.slice(0, LAST).map((one) => (
                  <PaymentRow key={one.paymentId} payment={one} />
                ))}
              </Card>
            </Section>
          </View>
        }
      />
    )}
  </Answered>
);

/**
 * The list compares a row's type with this very component to tell a title from a card, so a
 * heading drawn by another component would count as a card. An empty `none` means that rows
 * follow; otherwise its text fills an empty card. A list that is null and one without entries both
 * get that card.
 */
const Title = ({ title, none }: { title: string; none: string }) => (
  <View style={{ paddingTop: Spacing.sm }}>
    <Section title={title}>{none ? <EmptyCard title={none} /> : null}</Section>
  </View>
);
