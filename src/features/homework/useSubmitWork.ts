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
import { FileService, Uploads } from '@/core/files';
import { formatKathmanduDateKey, type Moment, schoolNow } from '@/core/schoolTime';
import type { Outcome } from '@/data/send';
import { useSendOnce } from '@/data/sendOnce';
import type { Server } from '@/data/server';
import { createPersonal, signInNumber, stands } from '@/data/signIn';
import { tell } from '@/ui/dialogs';
import { capitalised, joinParts } from '@/ui/text';
import { isClosed } from './work';
import { pickAndUploadHomeworkPdfs, tellFailure, type UploadedPdfs } from './workFiles';

type Answer = { submit: { success: boolean | null; message: string | null } | null };
type Work = { homeworkId?: string | null; vacationId?: string | null; assignmentId?: string | null; dueDate?: Moment };
type Sent = Pick<Work, 'homeworkId' | 'vacationId' | 'assignmentId'> & { filePath: readonly string[] };
type Submit = TypedDocumentNode<Answer, { input: Sent }>;

const daily = {
  key: 'homeworkId',
  name: 'daily homework',
  mutation: SUBMIT_DAILY_HOMEWORK,
  upload: () => Uploads.dailySubmission,
  /** The message after a failed upload, for `tellFailure`. */
  notStored: ['Error', 'Failed to upload PDF. Please try again.'],
  /** The query whose answer shows what the student has handed in. */
  list: ({ dueDate }: Work) => ({
    query: GET_DAILY_HOMEWORK,
    variables: { date: formatKathmanduDateKey(dueDate) },
  }),
} as const;
const kinds = {
  daily,
  /** Daily homework on the page that parents open. It has its own messages. */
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

/** The id of the work that is being handed in, for each kind. All screens share it, so that nothing is handed in twice. */
const useRunning = createPersonal<Partial<Record<SubmissionKind, string>>>(() => ({}));
/** Files that were uploaded but not handed in yet, by the id of the work. If the student picks them again, they are not uploaded again. */
const useUploaded = createPersonal<Record<string, UploadedPdfs | undefined>>(() => ({}));

type StoredWork = { submissions?: readonly { files: readonly { fileUrl: string | null }[] | null }[] | null };
type StoredWorks = readonly (StoredWork & Record<string, unknown>)[] | null;
/** An answer to any of the three queries: a list of works, or an object that holds one. */
type List = Record<string, StoredWorks | { homeworks?: StoredWorks; data?: StoredWorks }>;

/**
 * The files that the student has handed in for a work, for `find` of `useSendOnce`. All count as a match (`true`): nobody else hands in
 * files for this student, so a file that is new after a lost answer must be one that was sent.
 */
async function filesOf(server: Server, kind: SubmissionKind, work: Work) {
  const { key, list } = kinds[kind];
  const { query, variables } = list(work);
  const [found] = Object.values(await server(query as unknown as TypedDocumentNode<List>, variables));
  const rows = found && ('length' in found ? found : (found.homeworks ?? found.data));
  const row = rows?.find((one) => one[key] === work[key]);
  const files = row?.submissions?.flatMap((one) => one.files ?? []);
  // Take only what stands before the "?". The rest, such as a key, may differ in each answer.
  return files?.map(({ fileUrl }) => [fileUrl?.split('?')[0] ?? null, true] as const);
}

/**
 * Lets the student pick PDFs, uploads them and hands them in. `submit` gives true when the school has them and the student has closed the
 * message about it. `running` is the id of the work that is being handed in; meanwhile, no other work of this kind can be.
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
  /** The work that is being handed in. `find` needs its due date, which is not part of the message. */
  const submitting = useRef<Work>({});
  const [send] = useSendOnce(
    mutation as unknown as Submit,
    { refused },
    {
      to: ({ input }) => input[key],
      says: ({ input }) => joinParts(useUploaded.getState()[input[key] ?? '']?.names ?? [], '\n'),
      find: (_, server) => filesOf(server, kind, submitting.current),
      onRefused({ input }) {
        useUploaded.setState({ [input[key] ?? '']: undefined });
        FileService.takeBack(input.filePath);
      },
    },
  );

  async function handIn(id: string, work: Work) {
    const earlier = useUploaded.getState()[id];
    const files = await pickAndUploadHomeworkPdfs(upload(id), earlier).catch((error) => tellFailure(error, notStored));
    if (!files) return false;
    submitting.current = work;
    useUploaded.setState({ [id]: files });
    const answer = await send({ input: { [key]: id, filePath: files.paths } });
    if (answer) useUploaded.setState({ [id]: undefined });
    return answer !== null;
  }

  async function submit(work: Work) {
    const id = work[key];
    if (!id || useRunning.getState()[kind]) return false;
    if (kind === 'assignment' && isClosed(work, schoolNow())) {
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
