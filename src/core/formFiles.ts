import { useEffect, useRef, useState } from 'react';
import { tell } from '@/ui/dialogs';
import { FileService } from './files';

/** A file of a form. It lies at the school already. */
export type Attached = {
  /** Deletes the file at the school when it is removed from the form. Without a key it is only taken off the form. */
  key?: string;
};

/** The files of a form that is about to be sent. From then on the school may use them, even if no answer comes, so none is deleted. */
export const withoutKeys = <File extends Attached>(files: readonly File[]) => files.map(({ key, ...file }) => file);

/** For forms that store their files before they are sent. What is still being stored when somebody leaves the form doesn't belong to it. */
export function useFormFiles() {
  const [running, setRunning] = useState(0);
  const works = useRef(new Set<AbortController>());
  useEffect(() => {
    const { current } = works;
    return () => {
      for (const one of current) one.abort();
    };
  }, []);

  async function busily<Result>(work: (signal: AbortSignal) => Promise<Result>) {
    const own = new AbortController();
    works.current.add(own);
    setRunning((count) => count + 1);
    try {
      return await work(own.signal);
    } finally {
      works.current.delete(own);
      setRunning((count) => count - 1);
    }
  }
  return {
    /** True while a file is being stored or deleted. The form can't be sent meanwhile. */
    busy: running > 0,
    /** Runs work that stores files. Its `signal` tells when the form has been left. */
    busily,
    /**
     * Takes a file off the form at once, so that the form can't go out with a file that is being deleted, and then deletes it at the school.
     * If that fails, the file comes back. `words` are the messages about a success and about a failure.
     */
    async remove<File extends Attached>(
      file: File,
      onFiles: (change: (files: readonly File[]) => File[]) => void,
      words: readonly [removed: string, notRemoved: string],
    ) {
      const { key } = file;
      let at = 0;
      onFiles((files) => {
        at = files.indexOf(file);
        return files.filter((one) => one !== file);
      });
      if (!key) return;
      await busily(async (signal) => {
        const failure = await FileService.remove(key).catch((error: Error) => error);
        if (signal.aborted || failure?.name === 'AbortError') return;
        if (failure) onFiles((files) => [...files.slice(0, at), file, ...files.slice(at)]);
        tell(failure ? 'Error' : 'Success', words[failure ? 1 : 0]);
      });
    },
  };
}
