import { getDocumentAsync } from 'expo-document-picker';
import { FileService, Uploads } from '@/core/files';
import { explain, type Outcome } from '@/ui/data';
import { tell } from '@/ui/dialogs';
import { ADD_TASK_FILE } from './documents';
import type { Task } from './tasks';
import { useHeld, useServerTasks, useTaskChange } from './useTaskChange';

const WORDS: Outcome = {
  done: ['Uploaded', 'File added to task.', 'always'],
  refused: ['Upload failed', 'Please try again.'],
};

type Stored = { picked: string; fileUrl: string; objectName?: string };

/** Lets the person pick a file, stores it and adds it to the task. */
export function useTaskFile({ taskId }: Pick<Task, 'taskId'>) {
  const tasks = useServerTasks();
  const [add] = useTaskChange(ADD_TASK_FILE, `file ${taskId}`, WORDS);
  const [uploading, setUploading, isUploading] = useHeld(`uploading ${taskId}`, false);
  /** What was stored, but is not known to be with the task. Picked again, it doesn't travel again, nor does it stand there twice. */
  const [, setLeft, left] = useHeld<Stored | undefined>(`stored ${taskId}`, undefined);

  async function pickAndAdd() {
    const [file] = (await getDocumentAsync({ type: '*/*', copyToCacheDirectory: true })).assets ?? [];
    if (!file) return;
    setUploading(() => true);
    const picked = JSON.stringify([file.name, file.size, file.lastModified]);
    const before = left();
    const stored =
      before?.picked === picked ? before : { picked, ...(await FileService.upload(file, Uploads.taskFile)) };
    const { fileUrl, objectName } = stored;
    setLeft(() => stored);
    const done = await add(
      { input: { taskId: taskId ?? '', fileUrl, fileName: file.name || undefined } },
      () => tasks.has(taskId, ({ files }) => files?.some((one) => one.fileUrl === fileUrl)),
      () => {
        setLeft(() => undefined);
        if (objectName) FileService.takeBack([objectName]);
      },
    );
    if (done) setLeft(() => undefined);
  }

  async function uploadFile() {
    if (isUploading()) return;
    await pickAndAdd().catch((error: Error) => {
      // Nobody waits for what belongs to a sign-in that is over.
      if (error.name !== 'AbortError') tell(WORDS.refused[0], explain(error, WORDS.refused[1]));
    });
    setUploading(() => false);
  }
  return [uploadFile, uploading] as const;
}
