/*
 * Lets the staff run the hostel from its report: assign a bed, free one or book a payment. Two
 * sources meet here, the report and a paged list of students, from which those without a room are
 * offered above the rooms. Pressing a button either opens one of two sheets or, after a question,
 * sends the deassignment. The sheets get a `reload` that refreshes both sources, since a changed
 * bed affects both.
 */
import CreditCard from 'lucide-react-native/icons/credit-card';
import UserMinus from 'lucide-react-native/icons/user-minus';
import UserPlus from 'lucide-react-native/icons/user-plus';
import { useState } from 'react';
import { useInTime } from '@/core/clock';
import { explain, Waiting } from '@/data/ask';
import { renewed } from '@/data/changes';
import { ListFoot, usePagedList } from '@/data/paged';
import { useSend } from '@/data/send';
import { IconButton } from '@/ui/Button';
import { EmptyCard, Line } from '@/ui/Card';
import { confirm } from '@/ui/dialogs';
import { FailureCard } from '@/ui/ErrorScreen';
import { RecordCard } from '@/ui/RecordCard';
import { Section } from '@/ui/Section';
import { RoleColors, Tones } from '@/ui/tokens';
import { useAlone } from '@/ui/useAlone';
import { DEASSIGN_FROM_HOSTEL, GET_HOSTEL_STUDENTS } from '../documents';
import { type Guest, HostelReport, useHostelReport } from './HostelReport';
import { PaymentForm } from './PaymentForm';
import { RoomChooser } from './RoomChooser';
import { useIsIn } from './useIsIn';
import { outcome, type SheetProps } from './words';

const { primary } = RoleColors.Staff;

const FREED = outcome('Hostel updated', 'Hostel');

/** How many students without a bed are listed at a time. */
const FEW = 8;

/**
 * One state for both sheets, so they can't be open together.
 */
type Open = { sheet: 'room' | 'payment'; student: SheetProps['student'] };

/** The hostel report for the staff, who also assign beds, free them and book payments. */
export function HostelKeeper() {
  const report = useHostelReport();
  const boarders = usePagedList({
    query: GET_HOSTEL_STUDENTS,
    filters: { search: '' },
    page: (page) => ({ page, limit: 30 }),
    size: 30,
    read: ({ getHostelStudents: page }) => ({ rows: page.data, total: page.total }),
    id: (one) => one.studentId,
    // The server also sends students who have a room, and they are dropped here. If 27 of a page
    // of 30 have one, only 3 rows remain, fewer than the 8 of `FEW`, so a single page may not fill
    // the section.
    keep: (one) => !one.hostel?.roomId,
    enough: FEW,
    whole: true,
  });
  // The students without a bed are listed above the rooms. So the page waits a moment for them, or the rooms would move down later.
  const isKnown = useInTime(boarders.rows.length >= FEW || !!boarders.failure || !(boarders.loading || boarders.more));
  const [open, setOpen] = useState<Open>();
  const [free] = useSend(DEASSIGN_FROM_HOSTEL, FREED);
  // `freeing` disables the deassign button of all students, not just of the one pressed.
  const [alone, freeing] = useAlone();
  const isIn = useIsIn();
  // Resolves even if a refetch fails, so whoever waits for it needs no error handling.
  const reload = () => Promise.all([report.refetch(), boarders.refetch()]).catch(() => {});
  // Built anew at each render, so an open sheet gets the report as it is after a reload, while
  // `student` stays the one from the moment of the press.
  const sheet = open && {
    student: open.student,
    report: report.data?.hostelReportSummary,
    onClose: () => setOpen(undefined),
    reload,
  };

  // The question comes before `alone`, so nothing is held up while the dialog is open, and a
  // refusal sends nothing.
  async function remove({ studentId, name, roomName }: Guest) {
    const sure = await confirm('Deassign from Hostel', `Remove ${name || 'this student'} from hostel?`, 'Deassign', {
      destructive: true,
    });
    // Compares with the room name that the report showed when the button was pressed.
    const unchanged = () => isIn(studentId, roomName);
    if (sure) await alone(() => free({ studentId: studentId ?? '' }, { unchanged }).then(renewed));
  }

  // Until `isKnown`, the report is passed without its data, which holds the rooms back as well. In
  // the section, the text that nobody is unassigned needs an answer and no further pages: a first
  // page on which everyone has a room doesn't prove it, so `Waiting` is shown then. The slice is
  // needed because the pages can bring more than `FEW` matching students.
  return (
    <>
      <HostelReport
        asked={isKnown ? report : { ...report, data: undefined }}
        actions={(student) => (
          <Line>
            <IconButton
              label={`Payment of ${student.name ?? ''}`}
              icon={CreditCard}
              color={primary}
              onPress={() => setOpen({ sheet: 'payment', student })}
            />
            <IconButton
              label={`Deassign ${student.name ?? ''}`}
              icon={UserMinus}
              color={Tones.red.icon}
              disabled={freeing}
              onPress={() => remove(student)}
            />
          </Line>
        )}
      >
        <Section title="Assign Students">
          {boarders.rows.slice(0, FEW).map((student) => (
            <RecordCard
              key={student.studentId}
              title={student.name ?? ''}
              lines={[`${student.class?.className || '-'} ${student.section?.sectionName ?? ''}`]}
              badge={
                <IconButton
                  label={`Assign ${student.name ?? ''}`}
                  icon={UserPlus}
                  color={primary}
                  onPress={() => setOpen({ sheet: 'room', student })}
                />
              }
            />
          ))}
          {boarders.failed ? (
            <FailureCard text={explain(boarders.error)} onRetry={boarders.refetch} />
          ) : boarders.failure ? (
            <ListFoot list={boarders} />
          ) : boarders.rows.length ? null : boarders.answered && !boarders.more ? (
            <EmptyCard title="No unassigned hostel students found." />
          ) : (
            <Waiting />
          )}
        </Section>
      </HostelReport>
      {sheet && open.sheet === 'room' ? <RoomChooser {...sheet} /> : null}
      {sheet && open.sheet === 'payment' ? <PaymentForm {...sheet} /> : null}
    </>
  );
}
