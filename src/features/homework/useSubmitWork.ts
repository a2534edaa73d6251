import type { ApolloClient, DocumentNode, OperationVariables, TypedDocumentNode } from '@apollo/client';
import { useApolloClient } from '@apollo/client/react';
import {
  GET_ASSIGNMENTS_FOR_STUDENT,
  GET_DAILY_HOMEWORK,
  GET_STUDENT_VACATION_HOMEWORK,
  SUBMIT_ASSIGNMENT,
  SUBMIT_DAILY_HOMEWORK,
  SUBMIT_VACATION_HOMEWORK,
} from '@/api/shared';
import { readInstant } from '@/calendar/NepaliDate';
import { FileService, Uploads } from '@/core/files';
import { formatKathmanduDateKey, type Moment } from '@/core/schoolTime';
import { createPersonal, signInNumber, stands } from '@/core/signIn';
import { type Outcome, useSend } from '@/ui/data';
import { tell } from '@/ui/dialogs';
import { capitalised } from '@/ui/text';
import { isClosed } from './work';
import { decoded, pickAndUploadHomeworkPdfs, type StoredPdfs, tellFailure } from './workFiles';

type Answer = { submit: { success: boolean | null; message: string | null } | null };
type Submit = TypedDocumentNode<Answer, { input: object }>;
type Work = { homeworkId?: string | null; vacationId?: string | null; assignmentId?: string | null; dueDate?: Moment };

const daily = {
  key: 'homeworkId',
  name: 'daily homework',
  mutation: SUBMIT_DAILY_HOMEWORK,
  upload: () => Uploads.dailySubmission,
  /** What is said of a failed upload, with the reason in its place where there is one. */
  notStored: ['Error', 'Failed to upload PDF. Please try again.'],
  /** The questions whose answers show what has been handed in. */
  lists: ['GetDailyHomework', 'GetDailyHomeworkByParent'],
  /** The one to ask when none of them is open, as after a reload of the page. */
  list: ({ dueDate }: Work) => ({
    query: GET_DAILY_HOMEWORK,
    variables: { date: formatKathmanduDateKey(readInstant(dueDate)) },
  }),
} as const;
const kinds = {
  daily,
  olderDaily: {
    ...daily,
    upload: () => Uploads.olderDailySubmission,
    notStored: ['Error', 'Failed to upload files. Please try again.', 'always'],
  },
  vacation: {
    key: 'vacationId',
    name: 'vacation homework',
    mutation: SUBMIT_VACATION_HOMEWORK,
    upload: () => Uploads.vacationSubmission,
    notStored: daily.notStored,
    lists: ['GetStudentVacationHomework'],
    list: () => ({ query: GET_STUDENT_VACATION_HOMEWORK, variables: { page: 1, limit: 100 } }),
  },
  assignment: {
    key: 'assignmentId',
    name: 'assignment',
    mutation: SUBMIT_ASSIGNMENT,
    upload: Uploads.assignmentSubmission,
    notStored: ['Error', 'Failed to upload files. Please try again.', 'always'],
    lists: ['GetAssignmentsForStudent'],
    list: () => ({ query: GET_ASSIGNMENTS_FOR_STUDENT, variables: {} }),
  },
} as const;
export type WorkKind = keyof typeof kinds;

/** The work that is being handed in, one of each kind at a time, whichever screen began it. */
const useRunning = createPersonal<Partial<Record<WorkKind, string>>>(() => ({}));
/** What went out without an answer, by the id of its work: it may have arrived. */
const unanswered = createPersonal<Record<string, StoredPdfs | undefined>>(() => ({}));

type Question = { query: DocumentNode; variables: OperationVariables };

/** Whether the server's lists show the stored files. Fails when it does not answer. */
async function haveArrived(client: ApolloClient, kind: WorkKind, work: Work, paths: readonly string[]) {
  const lists: readonly string[] = kinds[kind].lists;
  const open = [...client.getObservableQueries('all')].filter(({ queryName = '' }) => lists.includes(queryName));
  const questions: Question[] = open.length ? open : [kinds[kind].list(work)];
  const answers = await Promise.all(
    questions.map(({ query, variables }) => client.query({ query, variables, fetchPolicy: 'network-only' })),
  );
  const failed = answers.find(({ data }) => !data);
  if (failed) throw failed.error;
  // A list has a file by its path, or by an address that ends with it.
  const text = JSON.stringify(answers.map(({ data }) => data));
  const shown = [...text.matchAll(/"fileUrl":"([^"?]+)/g)].map(([, address = '']) => `/${decoded(address)}`);
  return paths.every((path) => shown.some((address) => address.endsWith(`/${decoded(path)}`)));
}

/**
 * Lets the student pick PDFs, stores them and hands them in. `submit` is true when they have arrived and the student has read so.
 * `running` is the id of the work of this kind whose outcome is not known yet; until then no other one begins.
 */
export function useSubmitWork(kind: WorkKind, place: 'list' | 'page') {
  const { key, name, mutation, upload, notStored } = kinds[kind];
  const client = useApolloClient();
  const [send] = useSend(mutation as unknown as Submit);
  const running = useRunning((state) => state[kind]);
  const onPage = place === 'page';
  const notSent = [
    'Error',
    `Failed to submit ${name}.${onPage ? ' Please try again.' : ''}`,
    onPage || kind === 'assignment' ? undefined : 'always',
  ] as const;

  async function handIn(id: string, work: Work) {
    const before = unanswered.getState()[id];
    const stored = await pickAndUploadHomeworkPdfs(upload(id), before).catch((error) => tellFailure(error, notStored));
    if (!stored) return false;
    const { paths } = stored;
    const look = () => haveArrived(client, kind, work, paths);
    const settle = () => unanswered.setState({ [id]: undefined });

    // Before the same files go out again: did they arrive after all? Without an answer nobody knows, and nothing is sent.
    const sentBefore = stored === before;
    const there = sentBefore && (await look().catch((error) => tellFailure(error, notSent)));
    if (there) settle();
    if (there || there === null) return !!there;

    unanswered.setState({ [id]: stored });
    const words: Outcome = {
      refused: [...notSent],
      arrived: () => look().catch(() => false),
      onRefused: () => {
        settle();
        // Of two messages with the same files the first one may still have arrived.
        if (!sentBefore) FileService.takeBack(paths);
      },
    };
    if (!(await send({ input: { [key]: id, filePath: paths } }, { words }))) return false;
    settle();
    return true;
  }

  async function submit(work: Work) {
    const id = work[key];
    if (!id || useRunning.getState()[kind]) return false;
    if (kind === 'assignment' && isClosed(work, new Date())) {
      const more = onPage ? ' You can no longer submit this assignment.' : '';
      tell('Submission Closed', `The due date for this assignment has passed.${more}`);
      return false;
    }
    const owner = signInNumber();
    useRunning.setState({ [kind]: id });
    const done = await handIn(id, work);
    if (stands(owner)) useRunning.setState({ [kind]: undefined });
    if (done) await tell('Success', `${capitalised(name)} submitted successfully!`);
    return done;
  }
  return { submit, running };
}
