import { getDocumentAsync } from 'expo-document-picker';
import { FileService, Uploads } from '@/core/files';
import { explain } from '@/data/ask';
import type { Outcome } from '@/data/send';
import { useSendOnce } from '@/data/sendOnce';
import { tell } from '@/ui/dialogs';
import { ADD_TASK_FILE } from './documents';
import type { Task } from './tasks';
import { taskAt, useTaskChange, useTaskState } from './useTaskChange';

const WORDS: Outcome = {
  done: ['Uploaded', 'File added to task.', 'always'],
  refused: ['Upload failed', 'Please try again.'],
};

type Stored = { picked: string; fileUrl: string; objectName?: string };

/** Lets the person pick a file, stores it and adds it to the task. */
export function useTaskFile({ taskId }: Pick<Task, 'taskId'>) {
  const [uploading, setUploading, isUploading] = useTaskState(`sending upload ${taskId}`, false);
  const [, unfold] = useTaskState(`open files ${taskId}`, false);
  /**
   * A stored file of which the app doesn't know whether it was added to the task. When the person picks this file again, it is neither
   * uploaded nor added a second time.
   */
  const [, setLeft, left] = useTaskState<Stored | undefined>(`stored ${taskId}`, undefined);

  const [send] = useSendOnce(ADD_TASK_FILE, WORDS, {
    to: ({ input }) => input.taskId,
    says: ({ input }) => input.fileName ?? '',
    find: async ({ input }, server) =>
      ((await taskAt(server, taskId))?.files ?? []).map((one) => [
        one.fileId,
        one.fileUrl?.split('?')[0] === input.fileUrl.split('?')[0],
      ]),
    onRefused() {
      const { objectName } = left() ?? {};
      setLeft(() => undefined);
      if (objectName) FileService.takeBack([objectName]);
    },
  });
  const [add] = useTaskChange(`file ${taskId}`, send);

  async function pickAndAdd() {
    const [file] = (await getDocumentAsync({ type: '*/*', copyToCacheDirectory: true })).assets ?? [];
    if (!file) return;
    setUploading(() => true);
    const picked = JSON.stringify([file.name, file.size, file.lastModified]);
    const before = left();
    const stored =
      before?.picked === picked ? before : { picked, ...(await FileService.upload(file, Uploads.taskFile)) };
    setLeft(() => stored);
    const input = { taskId: taskId ?? '', fileUrl: stored.fileUrl, fileName: file.name || undefined };
    if (!(await add({ input }))) return;
    setLeft(() => undefined);
    // Unfolds the list, since the new file is at its end.
    unfold(() => true);
  }

  async function uploadFile() {
    if (isUploading()) return;
    await pickAndAdd().catch((error: Error) => {
      // "AbortError" means that the person has signed out. Then no message appears.
      if (error.name !== 'AbortError') tell(WORDS.refused[0], explain(error, WORDS.refused[1]));
    });
    setUploading(() => false);
  }
  return [uploadFile, uploading] as const;
}
