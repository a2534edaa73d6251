import type { TypedDocumentNode } from '@apollo/client';
import { useRef } from 'react';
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
import type { Outcome } from '@/data/send';
import { useSendOnce } from '@/data/sendOnce';
import type { Server } from '@/data/server';
import { createPersonal, signInNumber, stands } from '@/data/signIn';
import { tell } from '@/ui/dialogs';
import { capitalised, joinParts } from '@/ui/text';
import { isClosed } from './work';
import { pickAndUploadHomeworkPdfs, type StoredPdfs, tellFailure } from './workFiles';

type Answer = { submit: { success: boolean | null; message: string | null } | null };
type Work = { homeworkId?: string | null; vacationId?: string | null; assignmentId?: string | null; dueDate?: Moment };
type Sent = Pick<Work, 'homeworkId' | 'vacationId' | 'assignmentId'> & { filePath: readonly string[] };
type Submit = TypedDocumentNode<Answer, { input: Sent }>;

const daily = {
  key: 'homeworkId',
  name: 'daily homework',
  mutation: SUBMIT_DAILY_HOMEWORK,
  upload: () => Uploads.dailySubmission,
  /** What is said of a failed upload, with the reason in its place where there is one. */
  notStored: ['Error', 'Failed to upload PDF. Please try again.'],
  /** The question whose answer shows what has been handed in. */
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
    list: () => ({ query: GET_STUDENT_VACATION_HOMEWORK, variables: { page: 1, limit: 100 } }),
  },
  assignment: {
    key: 'assignmentId',
    name: 'assignment',
    mutation: SUBMIT_ASSIGNMENT,
    upload: Uploads.assignmentSubmission,
    notStored: ['Error', 'Failed to upload files. Please try again.', 'always'],
    list: () => ({ query: GET_ASSIGNMENTS_FOR_STUDENT, variables: {} }),
  },
} as const;
export type SubmissionKind = keyof typeof kinds;

/** The work that is being handed in, one of each kind at a time, whichever screen began it. */
const useRunning = createPersonal<Partial<Record<SubmissionKind, string>>>(() => ({}));
/** What was stored for a work and is not handed in yet, by its id: picked again, it doesn't travel again. */
const useStored = createPersonal<Record<string, StoredPdfs | undefined>>(() => ({}));

type Row = { submissions?: readonly { files: readonly { fileUrl: string | null }[] | null }[] | null };
type Rows = readonly (Row & Record<string, unknown>)[] | null;
type List = Record<string, Rows | { homeworks?: Rows; data?: Rows }>;

/** What the student has handed in for a work. Nobody else does so: whatever is new there was sent from here. */
async function filesOf(server: Server, kind: SubmissionKind, work: Work) {
  const { key, list } = kinds[kind];
  const { query, variables } = list(work);
  const [found] = Object.values(await server(query as unknown as TypedDocumentNode<List>, variables));
  const rows = found && ('length' in found ? found : (found.homeworks ?? found.data));
  const row = rows?.find((one) => one[key] === work[key]);
  const files = row?.submissions?.flatMap((one) => one.files ?? []);
  // The rest of an address may be another one with each answer.
  return files?.map(({ fileUrl }) => [fileUrl?.split('?')[0] ?? null, true] as const);
}

/**
 * Lets the student pick PDFs, stores them and hands them in. `submit` is true when they have arrived and the student has read so.
 * `running` is the id of the work of this kind whose outcome is not known yet; until then no other one begins.
 */
export function useSubmitWork(kind: SubmissionKind, place: 'list' | 'page') {
  const { key, name, mutation, upload, notStored } = kinds[kind];
  const running = useRunning((state) => state[kind]);
  const onPage = place === 'page';
  const refused: Outcome['refused'] = [
    'Error',
    `Failed to submit ${name}.${onPage ? ' Please try again.' : ''}`,
    onPage || kind === 'assignment' ? undefined : 'always',
  ];
  /** The one that is being handed in. */
  const current = useRef<Work>({});
  const [send] = useSendOnce(
    mutation as unknown as Submit,
    { refused },
    {
      to: ({ input }) => input[key],
      says: ({ input }) => joinParts(useStored.getState()[input[key] ?? '']?.names ?? [], '\n'),
      find: (_, server) => filesOf(server, kind, current.current),
      onRefused({ input }) {
        useStored.setState({ [input[key] ?? '']: undefined });
        FileService.takeBack(input.filePath);
      },
    },
  );

  async function handIn(id: string, work: Work) {
    const before = useStored.getState()[id];
    const stored = await pickAndUploadHomeworkPdfs(upload(id), before).catch((error) => tellFailure(error, notStored));
    if (!stored) return false;
    current.current = work;
    useStored.setState({ [id]: stored });
    const answer = await send({ input: { [key]: id, filePath: stored.paths } });
    if (answer) useStored.setState({ [id]: undefined });
    return answer !== null;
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
