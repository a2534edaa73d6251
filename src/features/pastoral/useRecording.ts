import type { OperationVariables, TypedDocumentNode } from '@apollo/client';
import { useApolloClient } from '@apollo/client/react';
import { useRef } from 'react';
import { FileService, type PickedFile, type Uploads } from '@/core/files';
import { noteChange } from '@/ui/changes';
import { explain, type Outcome, useSend } from '@/ui/data';
import { ask, tell } from '@/ui/dialogs';

type Recording<Data, Input, List, Vars extends OperationVariables> = {
  mutation: TypedDocumentNode<Data, { input: Input }>;
  words: Outcome & { done: [title: string, text: string, 'always']; failed: [title: string, text: string] };
  photos: typeof Uploads.observation | typeof Uploads.homeVisit;
  /** The latest records of the person who writes. */
  latest: { query: TypedDocumentNode<List, Vars>; variables: NoInfer<Vars> };
  /** The ids of those that say what is being sent. */
  same: (list: List, record: Omit<Input, 'imageFileIds'>) => (string | null)[];
};

/**
 * Stores the photos of a record and sends it, once: after a lost answer the person's own records tell whether it has arrived, at once
 * and before anything else goes out. Gives whether it is there.
 */
export function useRecording<
  Data,
  Input extends { imageFileIds: readonly string[] },
  List,
  Vars extends OperationVariables,
>({ mutation, words, photos: kind, latest, same }: Recording<Data, Input, List, Vars>) {
  type Written = Omit<Input, 'imageFileIds'>;
  /** What goes out, and which records that say the same were there before. */
  type Attempt = { record: Written; text: string; before: (string | null)[] };
  const client = useApolloClient();
  const [send] = useSend(mutation, words);
  const query = latest.query as TypedDocumentNode<List, OperationVariables>;

  // Photos that are stored don't travel again with the next attempt.
  const files = useRef(new WeakMap<PickedFile, Promise<string>>());
  function store(photo: PickedFile, at: number) {
    const file = files.current.get(photo) ?? FileService.upload(photo, kind, at);
    files.current.set(photo, file);
    file.catch(() => files.current.delete(photo));
    return file;
  }

  /** The last attempt without an answer, and the photos of all of those: they may belong to a record by now. */
  const lost = useRef<Attempt>(undefined);
  const given = useRef(new Set<string>());
  /** Fails when the server does not answer. */
  async function isThere({ record, before }: Attempt) {
    const { data, error } = await client.query({ ...latest, query, fetchPolicy: 'network-only' });
    if (!data) throw error;
    return same(data as List, record).some((id) => !before.includes(id));
  }

  return async (record: Written, photos: readonly PickedFile[]) => {
    let ids: string[];
    let attempt: Attempt | undefined;
    try {
      ids = await Promise.all(photos.map(store));
      const text = JSON.stringify([record, ids]);
      const last = lost.current;
      const isRepeated = last?.text === text;
      if (last && (await isThere(last))) {
        lost.current = undefined;
        noteChange();
        if (isRepeated) tell(words.done[0], words.done[1]);
        // A corrected note beside the first one may be what the writer wants, or not.
        if (isRepeated || !(await ask('Save this too?', 'What you sent before has arrived all the same.', 'Save')))
          return isRepeated;
      } else if (isRepeated) attempt = last;
      const { data: known } = await client.query({ ...latest, query, fetchPolicy: 'cache-first' });
      attempt ??= { record, text, before: known ? same(known as List, record) : [] };
    } catch (error) {
      const [title, text] = words.failed;
      if ((error as Error).name !== 'AbortError') tell(title, explain(error as Error, text));
      return false;
    }

    const current = attempt;
    lost.current = current;
    const answer = await send(
      { input: { ...record, imageFileIds: ids } as unknown as Input },
      {
        words: {
          ...words,
          arrived: () => isThere(current).catch(() => false),
          onRefused() {
            lost.current = undefined;
            const free = photos.filter((_, at) => !given.current.has(ids[at] ?? ''));
            for (const photo of free) files.current.delete(photo);
            FileService.takeBack(ids.filter((id) => !given.current.has(id)));
          },
        },
      },
    );
    if (answer) lost.current = undefined;
    else if (lost.current) for (const id of ids) given.current.add(id);
    return answer !== null;
  };
}
