/*
 * Shows one task and lets the user change it in four ways: the status of a person, a later
 * deadline, a note and a file. The first three send through `useSend` or `useSendOnce`, wrapped in
 * `useTaskChange` under a name with the id of the assignment or task, which also tells whether the
 * change is under way. A status is checked against the server before it is sent, while deadlines
 * and notes come with a `find` that looks for them among what the server has. What the user picked
 * or unfolded is kept by name in `useTaskState`, so two components with the same name share it.
 */
import CalendarClock from 'lucide-react-native/icons/calendar-clock';
import CircleCheck from 'lucide-react-native/icons/circle-check-big';
import FileText from 'lucide-react-native/icons/file-text';
import FileUp from 'lucide-react-native/icons/file-up';
import MessageSquare from 'lucide-react-native/icons/message-square';
import type { ReactElement } from 'react';
import { View } from 'react-native';
import { DayButton } from '@/calendar/DayButton';
import { FileService, useUploadLabel } from '@/core/files';
import { useComposer } from '@/core/form';
import { openPage } from '@/core/links';
import { renewed } from '@/data/changes';
import { useSend } from '@/data/send';
import { useSendOnce } from '@/data/sendOnce';
import { isAlike, useServer } from '@/data/server';
import { pause } from '@/platform/turns';
import { Button, IconButton } from '@/ui/Button';
import { Card, Column, Line } from '@/ui/Card';
import { ChipRow } from '@/ui/ChipRow';
import { Field } from '@/ui/Field';
import { IconWords } from '@/ui/IconWords';
import { Pill } from '@/ui/Pill';
import { Press } from '@/ui/Press';
import { joinParts } from '@/ui/text';
import { Colors, Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { ADD_TASK_NOTE, REQUEST_TASK_DEADLINE_EXTENSION, UPDATE_TASK_STATUS } from './documents';
import { type Assignment, deadlineOf, formatNepaliDeadline, statusWord, TASK_STATUSES, type Task } from './tasks';
import { assignmentAt, QUIET, taskAt, useTaskChange, useTaskState } from './useTaskChange';
import { useTaskFile } from './useTaskFile';

/** A task with its deadline, the status of each person, its notes and its files. */
export const TaskCard = ({ task }: { task: Task }) => (
  <Card style={{ gap: Spacing.md }}>
    <Line apart top>
      <Column>
        <Words heading size="md" bold>
          {task.title}
        </Words>
      </Column>
      {task.priority ? <Pill small text={task.priority} tone="indigo" /> : null}
    </Line>
    {task.description ? <Words quiet>{task.description}</Words> : null}
    <IconWords icon={CalendarClock} tint={Colors.primary} strong>
      {formatNepaliDeadline(task.dueDate)}
    </IconWords>
    {task.assignments?.map((one) => (
      <AssignmentBox key={one.assignmentId} task={task} assignment={one} />
    ))}
    {/* The list reuses this card for other tasks. With these keys, text that was typed for one task never appears in another one. */}
    <NoteRow key={`note ${task.taskId}`} task={task} />
    <UploadButton key={`file ${task.taskId}`} task={task} />
    <FirstThree name={`notes ${task.taskId}`} what="notes" rows={task.notes}>
      {({ noteId, note }) => (
        <IconWords key={noteId} icon={MessageSquare} size="sm">
          {note}
        </IconWords>
      )}
    </FirstThree>
    <FirstThree name={`files ${task.taskId}`} what="files" rows={task.files}>
      {({ fileId, fileName, fileUrl }) => <FileRow key={fileId} name={fileName || fileUrl} address={fileUrl} />}
    </FirstThree>
  </Card>
);

type AssignmentBoxProps = { task: Task; assignment: Assignment };

/** The person and the task, for screen readers. */
const aboutOf = ({ assigneeName, assigneeRole }: Assignment, title: string | null) =>
  joinParts([assigneeName || assigneeRole, title], ': ');

/** The status and the deadline of one person. */
function AssignmentBox({ task, assignment }: AssignmentBoxProps) {
  const { assigneeName, assigneeRole, extendedDueDate } = assignment;
  return (
    <View style={{ gap: Spacing.sm, paddingTop: Spacing.md, borderTopWidth: 1, borderColor: Colors.border }}>
      <Words strong>{joinParts([assigneeName || assigneeRole, assigneeRole], ' - ')}</Words>
      <StatusChips task={task} assignment={assignment} />
      <ExtensionRow task={task} assignment={assignment} />
      {extendedDueDate ? <Words size="sm" quiet>{`Extended to ${formatNepaliDeadline(extendedDueDate)}`}</Words> : null}
    </View>
  );
}

/**
 * The chips are dimmed while a status is being sent, but they aren't disabled. Another status can
 * therefore be chosen in the meantime, and `sendChosen` has to take care of it.
 */
function StatusChips({ task: { taskId, title }, assignment }: AssignmentBoxProps) {
  const { assignmentId } = assignment;
  const server = useServer();
  const [send] = useSend(UPDATE_TASK_STATUS, QUIET);
  // `over` is the assignment object that was on the card when the choice was made. A reload brings
  // a new object, the comparison below fails, and the status from the server is shown again.
  // `lastChosen` gives the latest choice even inside a function that began in an earlier render,
  // where `chosen` would be out of date.
  const [chosen, setChosen, lastChosen] = useTaskState<{ over: Assignment; status: string } | undefined>(
    `status ${assignmentId}`,
    undefined,
  );
  /**
   * Sends the chosen status, even if it is the one that the card shows, since the list may be old. When another one is chosen meanwhile,
   * that one is sent afterwards.
   */
  async function sendChosen(seen: string | null): Promise<true | null> {
    // Read at the moment of sending, not when the chip was tapped, so a quick second choice
    // replaces the first if it comes before this line.
    const status = lastChosen()?.status ?? seen ?? '';
    // Compares the server with the status that the user saw. If the card showed A and the server
    // has B by now, someone else changed it, and the result is false. If the assignment can't be
    // found, the result is empty and counts as no.
    async function unchanged() {
      const now = await assignmentAt(server, taskId, assignmentId);
      return now && now.status === seen;
    }
    // A failure ends the whole chain: a choice that was made in the meantime isn't sent either.
    if (!(await send({ input: { assignmentId: assignmentId ?? '', status } }, { unchanged }))) return null;
    // A choice made during this wait still counts, since the next line reads the latest one
    // afterwards.
    await renewed();
    // Suppose B was sent and C was chosen meanwhile. C differs from B, so the function calls
    // itself with B as the status to expect on the server, and sends C. It ends once the latest
    // choice is the one just sent, or when there is no choice any more.
    return (lastChosen()?.status ?? status) === status || sendChosen(status);
  }
  const [update, sending] = useTaskChange(`status ${assignmentId}`, sendChosen);
  // Shows the chosen status at once, and the server's own again after the list was reloaded.
  const shown = chosen && (sending || chosen.over === assignment) ? chosen.status : assignment.status;
  // `shown` still has the value from before the tap, which is the status the user saw. That is
  // what `sendChosen` has to find on the server.
  async function choose(status: string) {
    // Has to come before `update`, because `sendChosen` takes the status from here and gets only
    // the old one as its argument.
    setChosen(() => ({ over: assignment, status }));
    // Only the result false drops the choice at once. After other results it stays on the card
    // until the list brings a new assignment object.
    if ((await update(shown)) === false) setChosen(() => undefined);
  }
  return (
    <View aria-busy={sending} style={{ opacity: sending ? 0.6 : 1 }}>
      <ChipRow
        label={`Status of ${aboutOf(assignment, title)}`}
        items={TASK_STATUSES.map((value) => ({ value, label: statusWord(value) }))}
        value={shown}
        onSelect={choose}
      />
    </View>
  );
}

/** The field and the button that ask for a later deadline. */
function ExtensionRow({ task: { taskId, title }, assignment }: AssignmentBoxProps) {
  const { assignmentId } = assignment;
  // Stored under the id of the assignment, so each person of a task has a day of their own.
  const [day, setDay] = useTaskState(`day ${assignmentId}`, '');
  // `find` lists the extensions of this person, each with the answer to whether it asks for the
  // same day. The days are compared as they are written for the user, so a different form of the
  // same date on the server does no harm. If the assignment isn't found, the list is empty.
  const [send] = useSendOnce(REQUEST_TASK_DEADLINE_EXTENSION, QUIET, {
    to: ({ input }) => input.assignmentId,
    says: ({ input }) => joinParts([title, formatNepaliDeadline(input.requestedDueDate)], ': '),
    async find({ input }, server) {
      const asked = formatNepaliDeadline(input.requestedDueDate);
      const { extensions } = (await assignmentAt(server, taskId, assignmentId)) ?? {};
      return (extensions ?? []).map((one) => [one.extensionId, formatNepaliDeadline(one.requestedDueDate) === asked]);
    },
  });
  const [request, sending] = useTaskChange(`deadline ${assignmentId}`, send);
  async function extend() {
    // The button is disabled without a day, so `day` isn't empty here.
    const input = { assignmentId: assignmentId ?? '', requestedDueDate: deadlineOf(day) };
    // The button stays busy for another second. The chosen day stays in the field, so a quick second tap would send another request.
    if (await request({ input })) await pause(1000);
  }
  return (
    <Line>
      <Column>
        <DayButton
          title="Select Extension Date"
          of={title}
          unset="Select extension date"
          day={day}
          onDay={(picked) => setDay(() => picked)}
          write={formatNepaliDeadline}
          framed
        />
      </Column>
      <Button
        label="Extend"
        spoken={`Extend for ${aboutOf(assignment, title)}`}
        look="outlined"
        disabled={!day}
        busy={sending}
        onPress={extend}
      />
    </Line>
  );
}

function NoteRow({ task }: { task: Task }) {
  const { taskId, title } = task;
  // The draft is stored under the id of the task, which keeps the notes for different tasks apart.
  const { form, typed, post } = useComposer(`note to ${taskId}`, { text: '' });
  const note = form.text;
  // This is the state that `FirstThree` uses for the notes: it puts 'open ' before its name, and
  // its name is 'notes ' and the task's id. Both have to be changed together, or a new note stays
  // hidden behind the first three.
  const [, unfold] = useTaskState(`open notes ${taskId}`, false);
  // A note is recognised by its text among the notes of the same task, which are loaded again for
  // this. If the task isn't found, there is nothing to compare.
  const [send] = useSendOnce(ADD_TASK_NOTE, QUIET, {
    to: ({ input }) => input.taskId,
    says: ({ input }) => input.note,
    find: async ({ input }, server) =>
      ((await taskAt(server, taskId))?.notes ?? []).map((one) => [one.noteId, isAlike(one.note, input.note)]),
  });
  // The name has the id of the task, so a note being sent for one task doesn't block the field of
  // another.
  const [add, sending] = useTaskChange(`note ${taskId}`, send);
  async function submitNote() {
    // Unfolds the list, since the new note is at its end.
    if (await post(add({ input: { taskId: taskId ?? '', note } }))) unfold(() => true);
  }
  return (
    <Line>
      <Column>
        <Field label={`Add note to ${title ?? ''}`} labelled={false} placeholder="Add note" {...typed('text')} />
      </Column>
      <IconButton
        label={`Send note to ${title ?? ''}`}
        icon={CircleCheck}
        color={Colors.primary}
        disabled={!note || sending}
        onPress={submitNote}
        style={{ minWidth: 44, minHeight: 44, opacity: !note || sending ? 0.4 : 1 }}
      />
    </Line>
  );
}

/**
 * The hook is bound to the task of this row, which is why the card gives the button a key with the
 * task's id.
 */
function UploadButton({ task }: { task: Task }) {
  const [uploadFile, uploading] = useTaskFile(task);
  return (
    <Button
      label="Upload file"
      spoken={`Upload file to ${task.title ?? ''}`}
      icon={FileUp}
      look="outlined"
      busy={uploading}
      busyLabel={useUploadLabel('Uploading...')}
      onPress={uploadFile}
    />
  );
}

type FirstThreeProps<Row> = {
  /** The name under which the screen remembers that the list is unfolded. */
  name: string;
  /**
   * The word for the rows in the text of the button, as in 'Show all 5 notes'.
   */
  what: string;
  rows: readonly Row[] | null;
  children: (row: Row) => ReactElement;
};

/** The first three rows of a list. A tap shows the rest. */
function FirstThree<Row>({ name, what, rows, children }: FirstThreeProps<Row>) {
  // With three rows or fewer there is no button, and both states look the same. With four, the
  // first three are shown above 'Show all 4 notes'. The state is kept by name, so other components
  // can unfold the list too.
  const [open, setOpen] = useTaskState(`open ${name}`, false);
  // Stands after the hook, since React needs the same hooks in each render, and a list can go from
  // empty to filled.
  if (!rows?.length) return null;
  return (
    <View style={{ gap: Spacing.sm }}>
      {(open ? rows : rows.slice(0, 3)).map(children)}
      {rows.length > 3 ? (
        <Button
          look="plain"
          label={open ? `Show fewer ${what}` : `Show all ${rows.length} ${what}`}
          onPress={() => setOpen((latest) => !latest)}
        />
      ) : null}
    </View>
  );
}

/**
 * Without an address the row is plain text: it has no role, no colour of a link, and it is
 * disabled, so the empty fallback in `onPress` is never opened by a tap.
 */
const FileRow = ({ name, address }: { name: string | null; address: string | null }) => (
  <Press
    role={address ? 'button' : undefined}
    disabled={!address}
    hitSlop={6}
    onPress={() => openPage(FileService.address(address ?? ''), { refused: ['Error', 'Unable to open this file.'] })}
    style={{ minHeight: 32, justifyContent: 'center' }}
  >
    <IconWords icon={FileText} size="sm" strong color={address ? Colors.primary : undefined}>
      {name}
    </IconWords>
  </Press>
);
