import type { ResultOf } from '@/api/graphql';
import { format, NepaliDate, schoolDate } from '@/calendar/NepaliDate';
import { isAnyAdministrator } from '@/core/roles';
import type { Moment } from '@/core/schoolTime';
import type { GET_TASKS } from './documents';

type Page = NonNullable<ResultOf<typeof GET_TASKS>['getTasks']>;
export type Task = NonNullable<Page['tasks']>[number];
export type Assignment = NonNullable<Task['assignments']>[number];
type Extension = NonNullable<Assignment['extensions']>[number];

export const TASK_STATUSES = ['PENDING', 'IN_PROGRESS', 'COMPLETED'] as const;
export const statusWord = (status: string) => status.replace('_', ' ');

/** Whether a role creates tasks and decides on deadlines. Administrators and principals do, but not the role "Management". */
export const managesTasks = (role: string) => isAnyAdministrator(role) || role.toLowerCase() === 'principal';

/** "2081-04-05 BS" */
export function formatNepaliDeadline(value: Moment) {
  const day = schoolDate(value);
  try {
    return day ? `${format(new NepaliDate(day), 'YYYY-MM-DD')} BS` : 'No deadline';
  } catch {
    // The app's Nepali calendar doesn't reach to this day.
    return 'No deadline';
  }
}

/** A day as the server takes it: midnight UTC, which is in the morning of the same day in Nepal. */
export const deadlineOf = (day: string) => `${day}T00:00:00.000Z`;

export type DeadlineRequest = { task: Task; assignment: Assignment; extension: Extension };

/** The requests for later deadlines that nobody has decided on yet, in the order of the tasks. */
export const deadlineRequests = (tasks: readonly Task[]): DeadlineRequest[] =>
  tasks.flatMap((task) =>
    (task.assignments ?? []).flatMap((assignment) =>
      (assignment.extensions ?? [])
        .filter((one) => one.status === 'PENDING')
        .map((extension) => ({ task, assignment, extension })),
    ),
  );
