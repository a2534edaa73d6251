// The three kinds of work that teachers set: daily homework, vacation homework and assignments. For each: its texts, its dates, and what is
// sent to the server.

import type { OperationVariables, TypedDocumentNode } from '@apollo/client';
import type { ComponentType } from 'react';
import {
  CREATE_HOMEWORK_MUTATION,
  CREATE_VACATION_HOMEWORK_MUTATION,
  DELETE_HOMEWORK_MUTATION,
  DELETE_VACATION_HOMEWORK_MUTATION,
  GET_HOMEWORKS_BY_TEACHER,
  GET_VACATION_HOMEWORKS_BY_TEACHER,
  UPDATE_HOMEWORK_MUTATION,
  UPDATE_VACATION_HOMEWORK_MUTATION,
} from '@/api/teacher';
import { localNoon, stepDay } from '@/calendar/months';
import { numericDay } from '@/calendar/written';
import {
  formatKathmanduDateKey,
  formatKathmanduTime,
  kathmanduTodayKey,
  type Moment,
  readInstant,
  schoolMoment,
  schoolNow,
  wallClock,
} from '@/core/schoolTime';
import type { Received } from '@/data/ask';
import type { PageOf } from '@/data/pages';
import type { Server } from '@/data/server';
import { joinParts } from '@/ui/text';
import { CREATE_ASSIGNMENT, DELETE_ASSIGNMENT, GET_ASSIGNMENTS_BY_TEACHER, UPDATE_ASSIGNMENT } from '../documents';
import { formatWorkDate, type WorkFile, type WorkSubmission } from '../work';
import { AssignmentDay, type DayField, type DaysProps, type Draft, DueDayAndTime, VacationDays } from './Days';
import type { Level } from './useClassChoices';

/** The fields that daily homework, vacation homework and assignments have in common. */
export type SetWork = {
  title: string | null;
  description: string | null;
  classId: string | null;
  sectionIds: string[] | null;
  subjectId: string | null;
  points: string | number | null;
};
export type SetFile = WorkFile & { filePath?: string | null };
export type HandedIn = Omit<WorkSubmission, 'files'> & { studentId: string | null };

type Filters = { classId?: string; sectionIds?: string[]; subjectId?: string };
type Pages = { skip: number; take: number };

/** The fields that are sent for all three kinds. */
export type Sent = {
  classId: string;
  sectionIds: string[];
  subjectId: string;
  title: string;
  description: string;
  points: number | null;
};
type SentFile = { fileName: string; fileUrl: string };
type Change<Variables> = TypedDocumentNode<
  Record<string, { success: boolean | null; message: string | null } | null>,
  Variables
>;

type Kind<Data, Vars, Work, New, Changed> = {
  kind: 'daily' | 'vacation' | 'assignment';
  noun: 'homework' | 'assignment';
  words: {
    title: string;
    text?: string;
    /** The text of the button that adds work. */
    add: string;
    /** True if that text begins with a "+". Then the button has no icon. */
    ownPlus?: boolean;
    filter: string;
    filterText?: string;
    /** Follows "Add" or "Update" on the button that saves the form. */
    saves: string;
    added: string;
    /** The message if the server refuses new work without a reason. */
    notAdded?: string;
    /** The label above the dates on the card. */
    days?: string;
    /** Follows the number of files on the card, as in "2 Attachment(s)". Without it, the card doesn't show the number. */
    attached?: string;
    /** Stands before the name of each file, such as "📄 ". */
    file: string;
    notOpened: string;
    sure: string;
    empty: readonly [title: string, text: string];
    points: string;
    pick: string;
    pickAgain: string;
    optional: string;
  };
  /** Offers only the classes in which the person teaches, and not all classes of the school. */
  onlyOwnClasses?: boolean;
  /** The lists of classes, sections and subjects in the form begin with an entry that clears the choice. */
  withNone?: boolean;
  /** Allows several files, and leaves them at the school when they are removed from the form. Otherwise `FormFiles` deletes them. */
  severalFiles?: boolean;
  /** The heading and the filters stay in place while the list scrolls. */
  fixedTop?: boolean;
  /** The button that clears the filters stands below them, and not beside their title. */
  clearsBelow?: boolean;
  /** Pulling the list down reloads it. */
  pulls?: boolean;
  /**
   * Whether a filter keeps its value when `changed`, a filter above it, gets another one. `fits` is true if the value also belongs to the
   * new choice, such as a subject that both classes have.
   */
  keeps: (changed: Level, fits: boolean) => boolean;

  list: TypedDocumentNode<Data, Vars>;
  ask: (filters: Filters, pagination: Pages) => Vars;
  read: (data: Received<Data>) => PageOf<Work>;
  id: (work: Work) => string | null;
  files: (work: Work) => readonly SetFile[] | null;
  submissions?: (work: Work) => readonly HandedIn[] | null;
  days: (work: Work) => string;

  /** The days in the form. In new work, a day that nobody has chosen is the day on which it is sent. */
  dated: readonly DayField[];
  /** The form's first dates, times and type for the work that is corrected. */
  begin: (work: Work) => Partial<Draft>;
  Days: ComponentType<DaysProps>;
  /** More fields that must be filled in, besides class, sections, subject, title, description and points, which all kinds need. */
  required?: readonly (keyof Draft)[];
  /** Writes the name of a missing field in a message, such as "section ids". Without it, the message says "sectionIds". */
  spell?: (key: string) => string;
  create: Change<{ input: New }>;
  update: Change<{ input: Changed }>;
  remove: Change<{ id: string }>;
  toCreate: (sent: Sent, draft: Draft, files: SentFile[]) => New;
  toUpdate: (sent: Sent & { id: string }, draft: Draft, files: SentFile[]) => Changed;
};
export type WorkKind = Kind<unknown, OperationVariables, SetWork, object, object>;

/** Checks a kind against the types of its own operations. The result has the type that all kinds share. */
const kind = <Data, Vars, Work extends SetWork, New, Changed>(row: Kind<Data, Vars, Work, New, Changed>) =>
  row as unknown as WorkKind;

/** How many homeworks or assignments are loaded at most to look for one of them. */
export const MOST = 200;

/** Asks the server for all work of this kind that is set for a class and a subject. Null stands for any. */
export async function loadWork(
  kind: WorkKind,
  { classId, subjectId }: Pick<SetWork, 'classId' | 'subjectId'>,
  server: Server,
) {
  const filters = { ...(classId && { classId }), ...(subjectId && { subjectId }) };
  return kind.read(await server(kind.list, kind.ask(filters, { skip: 0, take: MOST })));
}

/** "12/17/2025" */
export const dueDay = (value: Moment) => numericDay(formatKathmanduDateKey(value)) || 'Invalid Date';

/** The due time of new homework in the server's form, which also holds today's date: "Wed Dec 17 2025 16:30:00 GMT+0545". */
const dueTimeToday = (time: string) => time && `${localNoon(kathmanduTodayKey()).toDateString()} ${time} GMT+0545`;

const homeworkWords = {
  attached: 'Attachment(s)',
  file: '📄 ',
  notOpened: 'Cannot open this file type',
  sure: 'Are you sure you want to delete this homework? This action cannot be undone.',
  empty: ['No homework found', 'Add some homework to get started'],
  points: 'Enter points (e.g., 5)',
  pickAgain: 'Tap to change homework files',
  optional: 'Optional homework files',
} as const;

export const dailyHomework = kind({
  kind: 'daily',
  noun: 'homework',
  words: {
    ...homeworkWords,
    title: 'Homework Manager',
    text: 'Create, filter, and update daily homework',
    add: 'Add',
    filter: 'Filter Homework',
    filterText: 'Narrow by class, section, and subject',
    saves: 'Homework',
    added: 'Homework added successfully!',
    days: 'Due Date',
    pick: 'Select File',
  },
  pulls: true,
  keeps: (changed) => changed === 'sectionIds',
  list: GET_HOMEWORKS_BY_TEACHER,
  ask: (filters, pagination) => ({ filters, pagination }),
  read: ({ getHomeworksByTeacher: answer }) => ({ rows: answer.homeworks, total: answer.total }),
  id: ({ homeworkId }) => homeworkId,
  files: ({ homeworkFiles }) => homeworkFiles,
  days: ({ dueDate }) => joinParts([dueDay(dueDate), formatKathmanduTime(dueDate)], ' at '),
  dated: ['dueDate'],
  begin({ dueDate }) {
    const due = readInstant(dueDate);
    return { dueDate: formatKathmanduDateKey(due), dueTime: due ? wallClock(due).toISOString().slice(-13, -5) : '' };
  },
  Days: DueDayAndTime,
  create: CREATE_HOMEWORK_MUTATION,
  update: UPDATE_HOMEWORK_MUTATION,
  remove: DELETE_HOMEWORK_MUTATION,
  toCreate: (sent, { dueDate, dueTime }, homeworkFiles) => ({
    ...sent,
    dueDate,
    dueTime: dueTimeToday(dueTime),
    homeworkFiles,
  }),
  // The date and the time are empty if those of the server could not be read. Then they are not sent.
  toUpdate: (sent, { dueDate, dueTime }, homeworkFiles) => ({
    ...sent,
    dueDate: dueDate || undefined,
    dueTime: dueTime || undefined,
    homeworkFiles,
  }),
});

const vacationInput = <Common extends Sent>(
  sent: Common,
  { vacationType, startDate, endDate }: Draft,
  homeworkFiles: SentFile[],
) => ({ ...sent, vacationType, startDate, endDate, homeworkFiles });

export const vacationHomework = kind({
  kind: 'vacation',
  noun: 'homework',
  clearsBelow: true,
  words: {
    ...homeworkWords,
    title: 'Vaccation Homework Manager',
    add: '+ Add Homework',
    ownPlus: true,
    filter: 'Filter Vacation Homework',
    saves: 'Vacation Homework',
    added: 'Vacation Homework added successfully!',
    notAdded: 'Failed to create vacation homework',
    days: 'Date Range',
    pick: '📎 Select File',
  },
  withNone: true,
  keeps: (_, fits) => fits,
  list: GET_VACATION_HOMEWORKS_BY_TEACHER,
  ask: (filters, pagination) => ({ filters, pagination }),
  read: ({ getVacationHomeworksByTeacher: answer }) => ({ rows: answer.homeworks, total: answer.total }),
  id: ({ vacationId }) => vacationId,
  files: ({ vacationFiles }) => vacationFiles,
  submissions: ({ submissions }) => submissions,
  days: ({ startDate, endDate }) => `${dueDay(startDate)} - ${dueDay(endDate)}`,
  dated: ['startDate', 'endDate'],
  begin: ({ startDate, endDate, vacationType }) => ({
    startDate: formatKathmanduDateKey(startDate),
    endDate: formatKathmanduDateKey(endDate),
    vacationType: vacationType ?? '',
  }),
  Days: VacationDays,
  required: ['vacationType', 'startDate', 'endDate'],
  spell: (key) => key.replace(/[A-Z]/g, (letter) => ` ${letter.toLowerCase()}`),
  create: CREATE_VACATION_HOMEWORK_MUTATION,
  update: UPDATE_VACATION_HOMEWORK_MUTATION,
  remove: DELETE_VACATION_HOMEWORK_MUTATION,
  toCreate: vacationInput,
  toUpdate: vacationInput,
});

export const assignment = kind({
  kind: 'assignment',
  noun: 'assignment',
  words: {
    title: 'Assignment Manager',
    text: 'Create, filter, and manage assignments',
    add: 'Add',
    filter: 'Filter Assignments',
    filterText: 'Narrow by class, section, and subject',
    saves: 'Assignment',
    added: 'Assignment created successfully!',
    file: '',
    notOpened: 'Cannot open this file',
    sure: 'Are you sure you want to delete this assignment?',
    empty: ['No assignments found', 'Tap Add to create your first assignment'],
    points: 'Enter points (e.g., 10)',
    pick: 'Select File',
    pickAgain: 'Tap to add more files',
    optional: 'Optional PDF files',
  },
  onlyOwnClasses: true,
  severalFiles: true,
  fixedTop: true,
  pulls: true,
  keeps: () => false,
  list: GET_ASSIGNMENTS_BY_TEACHER,
  ask: (filters, pagination) => ({ filters: { ...filters, pagination } }),
  read: ({ getAssignments: answer }) => ({ rows: answer.assignments, total: answer.total }),
  id: ({ assignmentId }) => assignmentId,
  files: ({ assignmentFiles }) => assignmentFiles,
  days: ({ dueDate }) => `Due: ${formatWorkDate(dueDate)}`,
  dated: ['dueDate'],
  begin: ({ dueDate }) => ({ dueDate: formatKathmanduDateKey(dueDate) }),
  Days: AssignmentDay,
  create: CREATE_ASSIGNMENT,
  update: UPDATE_ASSIGNMENT,
  remove: DELETE_ASSIGNMENT,
  toCreate: (sent, { dueDate }, attachmentUrls) => ({
    ...sent,
    instructions: sent.description,
    deadline: (dueDate === kathmanduTodayKey() ? schoolNow() : schoolMoment(dueDate)).toISOString(),
    attachmentUrls,
  }),
  // The server reads the deadline in UTC: 23:59:59 on the day before the due day is 05:44:59 on the due day in Nepal.
  toUpdate: (sent, { dueDate }, attachmentUrls) => ({
    ...sent,
    instructions: sent.description,
    ...(dueDate && { deadline: stepDay(dueDate, -1), deadlineTime: '23:59:59' }),
    attachmentUrls,
  }),
});
