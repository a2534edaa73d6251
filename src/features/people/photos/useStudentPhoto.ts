import type { ResultOf } from '@/api/graphql';
import { fullName } from '@/common/words';
import { FileService, Uploads } from '@/core/files';
import { explain } from '@/data/ask';
import { type Outcome, useSend } from '@/data/send';
import { tell } from '@/ui/dialogs';
import { useAlone } from '@/ui/useAlone';
import { type GET_STUDENT_PHOTO_ROSTER, UPDATE_STUDENT_MOBILE_PHOTO } from '../documents';
import { makeJpegFileName, normalizeToJpeg } from './picture';

type Roster = NonNullable<ResultOf<typeof GET_STUDENT_PHOTO_ROSTER>['getStudentPhotoRoster']>;
export type Student = NonNullable<Roster['students']>[number];

export const nameOf = (student: Student) => fullName(student) || 'Student';

const NOT_SAVED = 'Could not save photo';
const NOT_SENT = 'The photo could not be uploaded. Please try again.';

/** Tells why a photo was not saved. Says nothing when the person has signed out meanwhile. */
function tellWhy(title: string, error: unknown, fallback: string) {
  if ((error as Error).name !== 'AbortError') tell(title, explain(error as Error, fallback));
}

/** Stores a photo in the school's file service and then sets it as the student's photo. Only one is sent at a time. */
export function useStudentPhoto() {
  const [send] = useSend(UPDATE_STUDENT_MOBILE_PHOTO);
  const [alone, , busy] = useAlone();

  async function store(student: Student, uri: string) {
    const { studentId } = student;
    if (!studentId) return;
    const file = { uri, name: makeJpegFileName(studentId), mimeType: 'image/jpeg' };
    const stored = await FileService.upload(file, Uploads.studentPhoto).catch((error) =>
      tellWhy(NOT_SAVED, error, NOT_SENT),
    );
    if (!stored) return;
    const { cdnUrl, objectName } = stored;
    const words: Outcome = {
      done: ['Saved', student.photoUrl ? 'Student photo replaced.' : 'Student photo uploaded.', 'always'],
      refused: [NOT_SAVED, 'Photo was not saved.'],
      failed: [NOT_SAVED, NOT_SENT],
      onRefused: () => objectName && FileService.takeBack([objectName]),
    };
    const input = { studentId, photoUrl: cdnUrl, photoAltText: nameOf(student) };
    await send({ input }, { words });
  }

  /** `picture` gives the photo's address, or undefined if the person has cancelled. `title` and `text` are shown if it can't be read. */
  async function save(
    student: Student,
    picture: () => Promise<string | undefined>,
    [title, text]: readonly [title: string, text: string],
  ) {
    const refuse = (error: unknown) => tellWhy(title, error, text);
    // `alone` begins only after the choice of a file: some browsers never tell that the person has cancelled, and would block all photos.
    const uri = await picture().catch(refuse);
    if (uri === undefined) return;
    const send = async () => store(student, await normalizeToJpeg(uri));
    await alone(send, student.studentId ?? '').catch(refuse);
  }
  return { busy, save };
}
