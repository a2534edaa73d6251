import type { OperationVariables, TypedDocumentNode } from '@apollo/client';
import { useApolloClient } from '@apollo/client/react';
import { useRef } from 'react';
import { FileService, type PickedFile, type Uploads } from '@/core/files';
import { noteChange } from '@/ui/changes';
import { explain, type Outcome } from '@/ui/data';
import { ask, tell } from '@/ui/dialogs';
import { useSendOnce } from '@/ui/sendOnce';

type Recording<Data, Input, List, Vars extends OperationVariables> = {
  mutation: TypedDocumentNode<Data, { input: Input }>;
  words: Outcome & { failed: [title: string, text: string] };
  photos: typeof Uploads.observation | typeof Uploads.homeVisit;
  /** The latest records of the person who writes. */
  latest: { query: TypedDocumentNode<List, Vars>; variables: NoInfer<Vars> };
  /** The ids of those that say what is being sent. */
  same: (list: List, record: Omit<Input, 'imageFileIds'>) => (string | null)[];
};

/** Stores the photos of a record and sends it, both once. Gives whether the school has it. */
export function useRecording<
  Data,
  Input extends { imageFileIds: readonly string[] },
  List,
  Vars extends OperationVariables,
>({ mutation, words, photos: kind, latest, same }: Recording<Data, Input, List, Vars>) {
  type Written = Omit<Input, 'imageFileIds'>;
  const client = useApolloClient();
  const [send] = useSendOnce(mutation, words);

  // Photos that are stored don't travel again with the next attempt.
  const files = useRef(new WeakMap<PickedFile, Promise<string>>());
  function store(photo: PickedFile, at: number) {
    const file = files.current.get(photo) ?? FileService.upload(photo, kind, at);
    files.current.set(photo, file);
    file.catch(() => files.current.delete(photo));
    return file;
  }

  /** Which of the person's records say the same as this one. */
  async function alike(record: Written, fetchPolicy: 'cache-first' | 'network-only') {
    const query = latest.query as TypedDocumentNode<List, OperationVariables>;
    const { data, error } = await client.query({ ...latest, query, fetchPolicy });
    if (!data) throw error;
    return same(data as List, record);
  }

  /** What went out last without an answer. */
  const lost = useRef<{ text: string; isThere: () => Promise<boolean> }>(undefined);
  async function prepare(record: Written, photos: readonly PickedFile[]) {
    const imageFileIds = await Promise.all(photos.map(store));
    const input = { ...record, imageFileIds } as unknown as Input;
    const text = JSON.stringify([record, photos.map(({ uri }) => uri)]);
    const last = lost.current;
    if (last?.text === text) return { input, ...last };
    if (await last?.isThere()) {
      noteChange();
      // A corrected note beside the first one may be what the writer wants, or not.
      if (!(await ask('Save this too?', 'What you sent before has arrived all the same.', 'Save'))) return;
    }
    const before = await alike(record, 'cache-first');
    const isThere = async () => (await alike(record, 'network-only')).some((id) => !before.includes(id));
    return { input, text, isThere };
  }

  return async (record: Written, photos: readonly PickedFile[]) => {
    const ready = await prepare(record, photos).catch((error: Error) => {
      const [title, text] = words.failed;
      if (error.name !== 'AbortError') tell(title, explain(error, text));
    });
    if (!ready) return false;
    const { input, ...attempt } = ready;
    const earlier = lost.current;
    lost.current = attempt;
    const answer = await send({ input }, attempt.isThere, {
      name: attempt.text,
      onRefused() {
        lost.current = earlier;
        // Those of an attempt without an answer may belong to a record by now.
        if (earlier) return;
        FileService.takeBack(input.imageFileIds);
        files.current = new WeakMap();
      },
    });
    if (answer) lost.current = undefined;
    return answer !== null;
  };
}
