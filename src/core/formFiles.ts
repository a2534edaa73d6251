import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { signInNumber, stands } from '@/data/signIn';
import { tell } from '@/ui/dialogs';
import { toast } from '@/ui/toast';
import { useIsHere } from '@/ui/useIsHere';
import { FileService } from './files';

/** A file of a form. It lies at the school already. */
export type Attached = {
  /** Deletes the file at the school when it is removed from the form. Without a key it is only taken off the form. */
  key?: string;
};

/** The files of a form that is about to be sent. From then on the school may use them, even if no answer comes, so none is deleted. */
export const withoutKeys = <File extends Attached>(files: readonly File[]) => files.map(({ key, ...file }) => file);

/**
 * Stores the files of a form before it is sent. What is still being stored when somebody leaves the form is cut off, and they are told, since
 * the form comes back without it.
 */
export function useFormFiles() {
  const [running, setRunning] = useState(0);
  const [signIn] = useState(signInNumber);
  const uploads = useRef(new Set<AbortController>());
  const isHere = useIsHere();
  const leave = useEffectEvent(() => {
    if (stop() && stands(signIn)) toast('error', 'Not sent', 'You left before all files had arrived.');
  });
  useEffect(() => () => leave(), []);

  /** Cuts off what is being stored, and gives whether there was anything. */
  function stop() {
    const all = [...uploads.current];
    uploads.current.clear();
    for (const one of all) one.abort();
    return all.length > 0;
  }
  async function during<Result>(work: Promise<Result>) {
    setRunning((count) => count + 1);
    return work.finally(() => setRunning((count) => count - 1));
  }
  return {
    /** True while a file is being stored or deleted. The form can't be sent meanwhile. */
    busy: running > 0,
    stop,
    /** Runs work that stores files. Its `signal` tells when it has been cut off. */
    busily<Result>(work: (signal: AbortSignal) => Promise<Result>) {
      const own = new AbortController();
      uploads.current.add(own);
      return during(work(own.signal).finally(() => uploads.current.delete(own)));
    },
    /**
     * Takes a file off the form at once, so that the form can't go out with a file that is being deleted, and then deletes it at the school.
     * If the school refuses, the file comes back. Without an answer it may be gone, so it stays off. `words` are the messages about a success
     * and about a refusal.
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
      const isGone = await during(FileService.remove(key).catch(() => undefined));
      if (isGone === undefined || !isHere.current) return;
      if (!isGone) onFiles((files) => [...files.slice(0, at), file, ...files.slice(at)]);
      tell(isGone ? 'Success' : 'Error', words[isGone ? 0 : 1]);
    },
  };
}
