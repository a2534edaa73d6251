// Tasks with their notes, files and deadlines.
import { randomUUID } from 'node:crypto';
import type { User } from './accounts.mts';
import { addDays, principal, staff, teachers } from './data.mts';
import type { Answers, Context } from './kit.mts';
import { cut, fine, refused } from './kit.mts';

type Extension = { extensionId: string; requestedDueDate: string; reason: string | null; status: string };
type Assignment = {
  assignmentId: string;
  authId: string;
  assigneeName: string | null;
  assigneeRole: string;
  status: string;
  extendedDueDate: string | null;
  extensions: Extension[];
};
export type Task = {
  taskId: string;
  title: string;
  description: string | null;
  priority: string;
  dueDate: string | null;
  assignments: Assignment[];
  notes: object[];
  files: object[];
};

const midnight = (day: string) => `${day}T00:00:00.000Z`;
const people = () => ({
  Teacher: teachers.map((one) => ({ authId: one.teacherId, fullName: one.fullName, generatedId: one.generatedId })),
  Staff: staff.map((one) => ({ authId: one.staffId, fullName: one.fullName, generatedId: one.customId })),
});

const works = [
  [
    'Prepare the water filter',
    'Class 8 shows it at the science exhibition. Please try it with muddy water once before.',
  ],
  ['Check the fire extinguishers', null],
  ['Plan the parent meeting', 'Room, chairs, tea, and a list of those who come.'],
  ['Count the library books', 'Shelves A to F. Write down which ones are torn.'],
  ['Write the questions of the second terminal examination in Science and Technology for all sections', null],
  ['Repair the goal nets', 'Both are torn since the football final.'],
] as const;
const STATUSES = ['PENDING', 'IN_PROGRESS', 'COMPLETED'];

/** Half of the tasks are for the teacher and the staff member who can sign in. Some are for several people, and some for nobody. */
const seeds = (today: string): Task[] =>
  Array.from({ length: 310 }, (_, at) => {
    const [title, description] = works[at % works.length] ?? works[0];
    const { Teacher, Staff } = people();
    const helpers = at % 11 === 10 ? 0 : at % 7 === 3 ? 3 : 1;
    const assignments = Array.from({ length: helpers }, (_, more): Assignment => {
      const isTeacher = (at + more) % 2 === 0;
      const all = isTeacher ? Teacher : Staff;
      const person = all[more || at % 4 > 1 ? (at + more) % all.length : 0];
      const extension = { extensionId: `extension-${at}`, requestedDueDate: midnight(addDays(today, 12)) };
      return {
        assignmentId: `assignment-${at + 1}-${more + 1}`,
        authId: person?.authId ?? '',
        assigneeName: at % 13 === 5 ? null : (person?.fullName ?? null),
        assigneeRole: isTeacher ? 'Teacher' : 'Staff',
        status: STATUSES[(at + more) % 3] ?? '',
        extendedDueDate: at % 9 === 4 ? midnight(addDays(today, 9)) : null,
        extensions: at === 2 ? [{ ...extension, reason: 'The hall is taken until Friday.', status: 'PENDING' }] : [],
      };
    });
    const written = { authorName: principal.fullName, authorRole: 'Principal', createdAt: midnight(today) };
    return {
      taskId: `task-${at + 1}`,
      title: at < works.length ? title : `${title} (${Math.floor(at / works.length) + 1})`,
      description,
      priority: at % 5 ? 'MEDIUM' : 'HIGH',
      dueDate: at % 8 === 6 ? null : midnight(addDays(today, (at % 20) - 4)),
      assignments,
      notes: Array.from({ length: at % 6 === 0 ? 5 : at % 2 }, (_, more) => ({
        ...written,
        noteId: `note-${at}-${more}`,
        note: ['Half of it is done.', 'The market was closed.', 'Thank you!', 'Bring gloves.', 'All done.'][more],
      })),
      files: (at % 4 ? [] : ['plan.pdf', null]).map((fileName, more) => ({
        fileId: `file-${at}-${more}`,
        fileName,
        fileUrl: `/files/documents/task-${at}-${more}.pdf`,
        uploadedByName: principal.fullName,
        createdAt: midnight(today),
      })),
    };
  });

const leads = (me?: User) => /^(Principal|Admin)$/.test(me?.role ?? '');

export function tasks(): Answers {
  let stored: Task[] | undefined;
  const all = ({ today }: Context) => {
    stored ??= seeds(today);
    return stored;
  };
  /** Principals and administrators see every task, everybody else only their own. */
  const visible = (context: Context) =>
    all(context).filter((one) => leads(context.me) || one.assignments.some((each) => each.authId === context.me?.id));
  const taskOf = (taskId: string, context: Context) => visible(context).find((one) => one.taskId === taskId);
  const assignmentOf = (assignmentId: string, context: Context) =>
    visible(context)
      .flatMap((one) => one.assignments.map((assignment) => ({ ...one, assignment })))
      .find(
        ({ assignment }) =>
          assignment.assignmentId === assignmentId && (leads(context.me) || assignment.authId === context.me?.id),
      );
  const missing = () => refused('This task is not yours.');

  return {
    getTasks: ({ filters, pagination }, context) => {
      const found = visible(context).filter(
        (one) => !filters?.status || one.assignments.some((each) => each.status === filters.status),
      );
      return { tasks: cut(found, pagination?.page, pagination?.limit) };
    },
    getTaskAssignableUsers: ({ role }: { role: 'Teacher' | 'Staff' }) =>
      (people()[role] ?? []).map((one) => ({ ...one, role })),
    createTask: ({ input }, context) => {
      if (!leads(context.me)) return refused('Only those who lead the school hand out tasks.');
      const known = Object.values(people()).flat();
      const strangers = input.assignees.filter((one: Assignment) => !known.some((each) => each.authId === one.authId));
      if (strangers.length || !input.assignees.length) return refused('Nobody of this name works here.');
      const { assignees, ...rest } = input;
      all(context).unshift({
        description: null,
        dueDate: null,
        ...rest,
        taskId: randomUUID(),
        assignments: assignees.map((one: { authId: string; role: string; name?: string }) => ({
          assignmentId: randomUUID(),
          authId: one.authId,
          assigneeName: one.name ?? null,
          assigneeRole: one.role,
          status: 'PENDING',
          extendedDueDate: null,
          extensions: [],
        })),
        notes: [],
        files: [],
      });
      return fine();
    },
    updateTaskStatus: ({ input }, context) => {
      const found = assignmentOf(input.assignmentId, context);
      if (!found) return missing();
      found.assignment.status = input.status;
      return fine();
    },
    addTaskNote: ({ input: { taskId, note } }, context) => {
      const task = taskOf(taskId, context);
      if (!task) return missing();
      const { me, now } = context;
      task.notes.push({
        noteId: randomUUID(),
        note,
        authorName: me?.name,
        authorRole: me?.role,
        createdAt: now.toISOString(),
      });
      return fine();
    },
    addTaskFile: ({ input: { taskId, fileUrl, fileName = null } }, context) => {
      const task = taskOf(taskId, context);
      if (!task) return missing();
      if (/\.exe$/i.test(fileName ?? '')) return refused('Programs cannot be attached.');
      const { me, now } = context;
      task.files.push({
        fileId: randomUUID(),
        fileName,
        fileUrl,
        uploadedByName: me?.name,
        createdAt: now.toISOString(),
      });
      return fine();
    },
    requestTaskDeadlineExtension: ({ input: { assignmentId, requestedDueDate } }, context) => {
      const found = assignmentOf(assignmentId, context);
      if (!found) return missing();
      const { assignment, dueDate } = found;
      if (requestedDueDate <= (assignment.extendedDueDate ?? dueDate ?? ''))
        return refused('The new deadline must be later than the old one.');
      assignment.extensions.push({ extensionId: randomUUID(), requestedDueDate, reason: null, status: 'PENDING' });
      return fine();
    },
    reviewTaskDeadlineExtension: ({ input: { extensionId, approve } }, context) => {
      if (!leads(context.me)) return refused('Only those who lead the school decide on deadlines.');
      const assignments = all(context).flatMap((one) => one.assignments);
      const assignment = assignments.find((one) => one.extensions.some((each) => each.extensionId === extensionId));
      const extension = assignment?.extensions.find((one) => one.extensionId === extensionId);
      if (!assignment || extension?.status !== 'PENDING') return refused('Somebody has decided on this already.');
      extension.status = approve ? 'APPROVED' : 'REJECTED';
      if (approve) assignment.extendedDueDate = extension.requestedDueDate;
      return fine();
    },
  };
}
