/*
 * Collects a title, a description, a deadline and one person, checks them and sends them as a new
 * task. The fields live in `useForm`, which also provides `begin` and `deliver` for the sending,
 * while the role of the last created task and the state of the picker are kept here. Sending goes
 * through `useSendOnce`, which gets a text that describes the task and a way to look for it on the
 * server. For that search, the sent input and the loaded tasks are reduced to the same four values
 * and compared.
 */
import Plus from 'lucide-react-native/icons/plus';
import UserRound from 'lucide-react-native/icons/user-round';
import { useState } from 'react';
import type { VariablesOf } from '@/api/graphql';
import { DayButton } from '@/calendar/DayButton';
import { useForm } from '@/core/form';
import type { Outcome } from '@/data/send';
import { firstPage, type Once, useSendOnce } from '@/data/sendOnce';
import { isAlike } from '@/data/server';
import { Button } from '@/ui/Button';
import { Card, Column, Line } from '@/ui/Card';
import { ChipRow } from '@/ui/ChipRow';
import { tell } from '@/ui/dialogs';
import { Field } from '@/ui/Field';
import { joinParts } from '@/ui/text';
import { Colors, Radius } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { CREATE_TASK, GET_TASKS } from './documents';
import { deadlineOf, formatNepaliDeadline, type Task } from './tasks';
import { type AssigneeRole, codeOf, type TaskAssignableUser, UserPickerModal, userName } from './UserPickerModal';
import { PAGE, taskPage } from './useTaskChange';

const ROLES: { value: AssigneeRole; label: string }[] = [
  { value: 'Teacher', label: 'Teacher' },
  { value: 'Staff', label: 'Staff' },
];
/**
 * An undefined role means that none was picked in this form yet, and the last used one applies.
 * The casts are needed because TypeScript would otherwise take undefined as the only possible
 * value.
 */
const EMPTY = {
  role: undefined as AssigneeRole | undefined,
  title: '',
  description: '',
  deadline: '',
  assignee: undefined as TaskAssignableUser | undefined,
};
const WORDS: Outcome = {
  done: ['Success', 'Task created.', 'always'],
  refused: ['Task not created', 'Please try again.'],
};

/**
 * These fields exist both in a loaded task and in the input that is sent, so one function can
 * reduce either of them to comparable values.
 */
type Told = Pick<Task, 'title' | 'description' | 'dueDate'>;
/** The values by which the app recognises a sent task at the school: its texts, its day and the person. */
const identityOf = ({ title, description, dueDate }: Partial<Told>, name: string | null | undefined) => [
  title,
  description,
  formatNepaliDeadline(dueDate),
  name,
];

type Sent = VariablesOf<typeof CREATE_TASK>;
/**
 * Gets the person from the form because the input carries just an id, a role and a name, while the
 * description also needs the person's code.
 */
const once = (assignee: TaskAssignableUser | undefined): Once<Sent> => ({
  says: ({ input: { title, description, dueDate } }) =>
    joinParts(
      [
        title,
        assignee && joinParts([userName(assignee), codeOf(assignee)], ', '),
        formatNepaliDeadline(dueDate),
        description,
      ],
      '\n',
    ),
  // Pairs the id of each task on the first page with the answer to whether it looks like the sent
  // one. A task for several people matches if one of its assignments does, and a task without
  // assignments never does.
  async find({ input }, server) {
    // The form sends exactly one person, so the first entry is the whole list. The deadline is
    // compared as it is written for the user, so two values that are written alike count as equal.
    const wanted = identityOf(input, input.assignees[0]?.name);
    const { getTasks: found } = await server(GET_TASKS, { filters: {}, ...taskPage(1) });
    return firstPage(found.tasks, { limit: PAGE }, (task) => [
      task.taskId,
      task.assignments?.some((one) => isAlike(identityOf(task, one.assigneeName), wanted)) ?? false,
    ]);
  },
});

/** The form that gives a task to one person. */
export function CreateTask() {
  const { form, change, typed, kept, sending, begin, deliver } = useForm('task', EMPTY);
  // After a task was created, the next one begins with the same role.
  const [lastRole, setLastRole] = useState<AssigneeRole>('Teacher');
  const [picking, setPicking] = useState(false);
  const [send] = useSendOnce(CREATE_TASK, WORDS, once(form.assignee));
  // The default applies as long as the form has no role of its own. The first task starts with
  // Teacher; after a task for a member of staff was created and the form is empty again, it is
  // Staff.
  const { role = lastRole, title, description, deadline, assignee } = form;

  // Both checks return before anything is handed to `deliver`, so the entries stay as they are and
  // the user can complete them. The title is checked first, and one message is shown at a time.
  async function submitTask() {
    // A title of spaces alone becomes empty here and is stopped by the next line.
    const name = title.trim();
    if (!name) return tell('Missing details', 'Enter a task title.');
    if (!assignee) return tell('Missing details', `Please select a ${role}.`);
    // An empty description and an unset deadline become undefined, and JSON leaves out such
    // fields, so the server gets no empty texts. The priority is fixed, since the form has no
    // field for it.
    const input = {
      title: name,
      description: description.trim() || undefined,
      dueDate: deadline ? deadlineOf(deadline) : undefined,
      priority: 'MEDIUM',
      assignees: [{ authId: assignee.authId ?? '', role, name: assignee.fullName || undefined }],
    };
    // The role is remembered only after a successful delivery. After a failure the form still has
    // its own role, and the default for the next task stays what it was.
    if (await deliver(send({ input }, { begin }))) setLastRole(role);
  }
  return (
    <Card>
      <Words heading size="lg" bold>
        Create Task
      </Words>
      {kept}
      <Field label="Task title" labelled={false} placeholder="Task title" {...typed('title')} />
      <Field label="Description" labelled={false} placeholder="Description" multiline {...typed('description')} />
      <DayButton
        label="Deadline (BS)"
        title="Select Deadline"
        unset="Select deadline"
        day={deadline}
        onDay={(day) => change({ deadline: day })}
        optional
        write={formatNepaliDeadline}
        framed
      />
      <ChipRow
        labelled
        label="Assign to"
        items={ROLES}
        value={role}
        onSelect={(next) => {
          // The person was picked from the people of the old role. If they stayed, the input would
          // combine a teacher's id with the role Staff.
          change({ role: next, assignee: undefined });
        }}
      />
      <Card
        aria-label={assignee ? `${role}: ${userName(assignee)}` : `Select ${role}`}
        framed
        onPress={() => setPicking(true)}
        style={{ minHeight: 48, justifyContent: 'center', padding: 10, borderRadius: Radius.md }}
      >
        <Line>
          <UserRound size={20} color={Colors.primary} />
          <Column gap={0}>
            {assignee ? <Words bold>{userName(assignee)}</Words> : <Words quiet>{`Select ${role}…`}</Words>}
            {assignee ? (
              <Words size="sm" quiet>
                {codeOf(assignee)}
              </Words>
            ) : null}
          </Column>
        </Line>
      </Card>
      <Button label="Create Task" icon={Plus} busy={sending} onPress={submitTask} />
      <UserPickerModal
        visible={picking}
        role={role}
        onSelect={(user) => change({ assignee: user })}
        onClose={() => setPicking(false)}
      />
    </Card>
  );
}
