/*
 * Pages through the school's leave notes by status and sends the decisions on pending ones. An
 * approval goes out straight from the card, while a rejection first opens a dialog that asks for a
 * reason. Both hand their send a check that looks for the note among the pending ones on the
 * server, and both end a success in settle, which records the decision locally and restarts the
 * list. statusOf lays these local decisions over the loaded status, and the filter, the badge and
 * the buttons all go by its result.
 */
import Check from 'lucide-react-native/icons/check';
import FileText from 'lucide-react-native/icons/file-text';
import X from 'lucide-react-native/icons/x';
import { type ReactNode, useState } from 'react';
import { View } from 'react-native';
import type { ResultOf } from '@/api/graphql';
import { englishDate } from '@/calendar/written';
import { useForm } from '@/core/form';
import type { Received } from '@/data/ask';
import { renewed, useOnFocus } from '@/data/changes';
import { GrowingList } from '@/data/GrowingList';
import { usePagedList } from '@/data/paged';
import { useSend } from '@/data/send';
import { findRow, type Server, useServer } from '@/data/server';
import { Button, CancelButton } from '@/ui/Button';
import { Line } from '@/ui/Card';
import { ChipRow } from '@/ui/ChipRow';
import { tell } from '@/ui/dialogs';
import { Field } from '@/ui/Field';
import { Pill } from '@/ui/Pill';
import { Placeholder } from '@/ui/Placeholder';
import { RecordCard } from '@/ui/RecordCard';
import { Sheet } from '@/ui/Sheet';
import { byWord, firstText, joinParts } from '@/ui/text';
import { Colors, RoleColors, Spacing, type Tone, Tones } from '@/ui/tokens';
import { useAlone } from '@/ui/useAlone';
import { Words } from '@/ui/Words';
import { GET_SCHOOL_LEAVE_NOTES, REJECT_SCHOOL_LEAVE_NOTE, REVIEW_LEAVE_NOTE } from '../documents';
import { leaveNoteId } from './LeaveNotesList';
import { OwnLeaveSheet } from './OwnLeaveForm';

/**
 * Both the answer and its data may be null in the schema's type, so each is unwrapped before the
 * type of one row is taken.
 */
type Note = NonNullable<NonNullable<ResultOf<typeof GET_SCHOOL_LEAVE_NOTES>['leaveNoteData']>['data']>[number];

const filerOf = ({ userName }: Note) => firstText(userName, 'School user');
const daysOf = ({ fromDate, toDate }: Note) => `${englishDate(fromDate)} – ${englishDate(toDate)}`;

/**
 * The list and isOpen share this paging and rowsIn, so both read the notes in the same portions of
 * 25.
 */
const pageOf = (page: number) => ({ page, limit: 25 });
const rowsIn = ({ leaveNoteData: notes }: Received<ResultOf<typeof GET_SCHOOL_LEAVE_NOTES>>) => ({
  rows: notes.data,
  total: notes.total,
});

/** Whether a note is still undecided. */
async function isOpen(server: Server, id: string) {
  // Only pending notes are asked for, so a note that isn't found counts as decided. findRow gets a
  // function for any page rather than one page of rows, because the note may stand behind the
  // first 25.
  const ask = async (page: number) =>
    rowsIn(await server(GET_SCHOOL_LEAVE_NOTES, { ...pageOf(page), status: 'pending' }));
  return !!(await findRow(ask, (note) => leaveNoteId(note) === id));
}

const COLOR = RoleColors.Principal.primary;
const GREEN = Tones.emerald.icon;
const FILTERS = [
  { value: 'pending', label: 'Pending' },
  { value: 'approved', label: 'Approved' },
  { value: 'rejected', label: 'Rejected' },
  { value: 'all', label: 'All' },
];

/** The leave notes of the whole school, with buttons to approve and to reject them. */
export function PrincipalLeaveApprovalList() {
  const [filter, setFilter] = useState('pending');
  // The decisions that were made here, by the note's id. They are shown at once, even if the list can't be reloaded.
  const [decided, setDecided] = useState<Record<string, string>>({});
  // A local decision counts only while the loaded note still says pending. A note loaded as
  // pending with "rejected" in decided reads as rejected, but as soon as the server sends another
  // status, that one wins.
  const statusOf = (note: Note) => (note.status === 'pending' && decided[leaveNoteId(note)]) || note.status;
  // The chip value "all" goes to the server as "All"; the other three values are sent unchanged.
  const list = usePagedList({
    query: GET_SCHOOL_LEAVE_NOTES,
    filters: { status: filter === 'all' ? 'All' : filter },
    page: pageOf,
    size: 25,
    read: rowsIn,
    id: leaveNoteId,
    // Drops a note from the Pending rows once it is decided here, even if the server's rows still
    // call it pending. Under "all" nothing is dropped.
    keep: (note) => filter === 'all' || statusOf(note) === filter,
    whole: true,
    fetchPolicy: 'network-only',
  });
  useOnFocus(list.restart);

  // Holds the note itself and not its id, because the dialog shows its person and days, and
  // onClose compares the object to know its own dialog.
  const [refusing, setRefusing] = useState<Note>();
  const server = useServer();
  // One lock serves the whole list: while a decision runs, the buttons of every card are disabled,
  // not just those of the card that was pressed.
  const [alone, deciding] = useAlone();
  const [review] = useSend(REVIEW_LEAVE_NOTE, {
    done: ['Approved', 'The leave request has been approved.', 'always'],
    refused: ['Unable to approve', 'Approval failed'],
    failed: ['Unable to approve', 'Please try again.'],
  });
  function settle(note: Note, status: string) {
    // The update builds on the latest record, so decisions on other notes are kept. It comes
    // before the restart, so that the filter already knows the decision when rows arrive.
    setDecided((latest) => ({ ...latest, [leaveNoteId(note)]: status }));
    list.restart();
  }
  const approve = (note: Note) =>
    alone(async () => {
      const input = { leaveNotesId: leaveNoteId(note), status: 'approved' };
      // Tells the send whether the note is still pending, so that a decision made by somebody else
      // meanwhile isn't overwritten unnoticed.
      const unchanged = () => isOpen(server, input.leaveNotesId);
      if (await review({ input }, { unchanged })) settle(note, 'approved');
      // Runs after a failure too. The server may have approved the note although its answer was
      // lost, and then only fresh data takes the note out of the pending rows.
      await renewed();
    });

  return (
    <View style={{ flex: 1, backgroundColor: Colors.background }}>
      <View style={{ padding: Spacing.base, paddingBottom: 0 }}>
        <ChipRow label="Status" scrolls items={FILTERS} value={filter} onSelect={setFilter} />
      </View>
      <GrowingList
        list={list}
        id={leaveNoteId}
        waiting="Loading school leave requests..."
        failure={{ title: 'Unable to load leave requests', retry: 'Try again' }}
        empty={<Placeholder icon={FileText} text={`No ${filter} leave requests.`} />}
        row={(note) => (
          <RequestCard note={note} status={statusOf(note)}>
            {statusOf(note) === 'pending' ? (
              <Line style={{ marginTop: Spacing.sm }}>
                <Button
                  label="Approve"
                  spoken={`Approve ${filerOf(note)}`}
                  icon={Check}
                  color={GREEN}
                  disabled={deciding}
                  onPress={() => approve(note)}
                  style={{ flex: 1 }}
                />
                <Button
                  label="Reject"
                  spoken={`Reject ${filerOf(note)}`}
                  icon={X}
                  look="outlined"
                  disabled={deciding}
                  onPress={() => setRefusing(note)}
                  style={{ flex: 1 }}
                />
              </Line>
            ) : null}
          </RequestCard>
        )}
      />
      {refusing ? (
        <RejectDialog
          note={refusing}
          // A late answer closes only its own dialog, and not one that was opened for another note meanwhile.
          onClose={() => setRefusing((latest) => (latest === refusing ? undefined : latest))}
          onRejected={() => {
            settle(refusing, 'rejected');
            // The reload holds the same lock as an approval. It isn't awaited, so the dialog
            // closes without waiting for it.
            void alone(renewed);
          }}
        />
      ) : null}
      <OwnLeaveSheet onSent={list.restart} />
    </View>
  );
}

/**
 * Pending and unknown words have no tone here; the card then falls back to amber.
 */
const toneOf = byWord<Tone>({ approved: 'emerald', rejected: 'red' });

/**
 * The status is passed beside the note because it may be a decision made here, which note.status
 * doesn't show yet.
 */
type RequestCardProps = { note: Note; status: string | null; children: ReactNode };

/** A leave note with its person, days, reason and decision. */
const RequestCard = ({ note, status, children }: RequestCardProps) => (
  <RecordCard
    title={filerOf(note)}
    lines={[joinParts([note.role, note.customId], ' • ')]}
    badge={<Pill small letters="uppercase" text={status || '—'} tone={toneOf(status) ?? 'amber'} />}
  >
    <Words strong>{note.leaveType}</Words>
    <Words size="sm" quiet>
      {daysOf(note)}
    </Words>
    <Words>{note.reason}</Words>
    {note.rejectionReason ? <Words color={COLOR}>{`Reason: ${note.rejectionReason}`}</Words> : null}
    {children}
  </RecordCard>
);

type RejectDialogProps = { note: Note; onClose: () => void; onRejected: () => void };

/** The dialog that rejects a leave note. The person who asked for leave can read the reason. */
function RejectDialog({ note, onClose, onRejected }: RejectDialogProps) {
  const id = leaveNoteId(note);
  // The note's id is part of the form's key, so a reason typed for one note doesn't turn up in the
  // dialog of another.
  const { form, typed, kept, cancel, sending, begin, isOut, deliver } = useForm(`refusal of ${id}`, { reason: '' });
  const server = useServer();
  const [reject] = useSend(REJECT_SCHOOL_LEAVE_NOTE, {
    done: ['Rejected', 'The leave request has been rejected.', 'always'],
    refused: ['Unable to reject', 'Rejection failed'],
    failed: ['Unable to reject', 'Please try again.'],
  });
  // Sends the trimmed reason and closes the dialog on success. After a failure it asks once more
  // whether the note is pending: if so, the dialog stays with its text for another try. If that
  // question fails as well, the catch counts the note as still open, so a bad line doesn't throw
  // the reason away.
  async function confirmReject() {
    // A reason of spaces only becomes empty and is stopped below, while " Examinations " is sent
    // as "Examinations".
    const rejectionReason = form.reason.trim();
    if (!rejectionReason) return tell('Reason required', 'Enter a reason for rejecting this request.');
    const unchanged = () => isOpen(server, id);
    if (await deliver(reject({ leaveNotesId: id, rejectionReason }, { unchanged, begin }))) {
      onRejected();
      return onClose();
    }
    // Closes the dialog when somebody else has decided on the note meanwhile.
    if (!(await unchanged().catch(() => true))) onClose();
  }
  return (
    <Sheet
      open
      onClose={onClose}
      closeOnBackdrop={false}
      centred
      title="Reject leave request"
      subtitle={joinParts([filerOf(note), daysOf(note)], ' · ')}
    >
      <View style={{ gap: Spacing.base, paddingHorizontal: Spacing.base }}>
        {kept}
        <Field
          label="Rejection reason"
          labelled={false}
          placeholder="Enter rejection reason"
          multiline
          color={Colors.primary}
          // A long reason scrolls inside the field. Otherwise it would push the buttons out of a small screen.
          frame={{ maxHeight: 140, alignItems: 'stretch' }}
          {...typed('reason')}
        />
        <Line>
          <CancelButton color={Colors.textSecondary} disabled={isOut} onPress={() => cancel(onClose)} />
          <Button label="Reject" busy={sending} busyLabel="Rejecting..." onPress={confirmReject} style={{ flex: 1 }} />
        </Line>
      </View>
    </Sheet>
  );
}
