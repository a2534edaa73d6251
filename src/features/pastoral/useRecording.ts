/*
 * Saves a record in two stages: its photos are uploaded first, and the file IDs they yield go into
 * the mutation's input. The uploads are remembered between attempts, while the sending is left to
 * `useSendOnce`, which gets a way to describe the record and to look for it among the latest ones.
 * The caller supplies the mutation, the words and the comparison, and passes the form's `begin`
 * and `files` with each call.
 */
import type { OperationVariables, TypedDocumentNode } from '@apollo/client';
import { useRef } from 'react';
import { FileService, type PickedFile, type Uploads } from '@/core/files';
import type { useForm } from '@/core/form';
import { explain } from '@/data/ask';
import type { Outcome } from '@/data/send';
import { type Found, useSendOnce } from '@/data/sendOnce';
import { tell } from '@/ui/dialogs';
import { joinParts } from '@/ui/text';

type Recording<Data, Input, List, Vars extends OperationVariables> = {
  mutation: TypedDocumentNode<Data, { input: Input }>;
  words: Outcome & { failed: [title: string, text: string] };
  photos: typeof Uploads.observation | typeof Uploads.homeVisit;
  /** The query for the person's own latest records. */
  latest: { query: TypedDocumentNode<List, Vars>; variables: NoInfer<Vars> };
  says: (record: Omit<Input, 'imageFileIds'>) => string;
  /** The latest records, each with whether it says the same as the one that was sent. */
  compareWithSent: (list: List, record: Omit<Input, 'imageFileIds'>) => Found | undefined;
};

type Held = Pick<ReturnType<typeof useForm>, 'begin' | 'files'>;

/** Uploads the photos of a record and then sends it. Gives whether the school has it. */
export function useRecording<
  Data,
  Input extends { imageFileIds: readonly string[] },
  List,
  Vars extends OperationVariables,
>({ mutation, words, photos: kind, latest, says, compareWithSent }: Recording<Data, Input, List, Vars>) {
  type Written = Omit<Input, 'imageFileIds'>;

  // The uploaded photos, so that the next attempt doesn't upload them again.
  const stored = useRef(new WeakMap<PickedFile, Promise<string>>());
  function store(photo: PickedFile, at: number, signal: AbortSignal) {
    // The photo object itself is the key, so a retry must pass the same objects to reuse their
    // uploads.
    const file = stored.current.get(photo) ?? FileService.upload(photo, kind, at, signal);
    stored.current.set(photo, file);
    // A failed upload is forgotten, so the next attempt starts it afresh. The caller still gets
    // the error from `file`.
    file.catch(() => stored.current.delete(photo));
    return file;
  }

  const [send] = useSendOnce(mutation, words, {
    says: ({ input }) =>
      joinParts([says(input), input.imageFileIds.length ? `Photos: ${input.imageFileIds.length}` : ''], '\n'),
    find: async ({ input }, server) => compareWithSent(await server(latest.query, latest.variables), input),
    onRefused({ input }) {
      // The files of a refused record are given up, so their IDs must not be used again. The new
      // map makes the next attempt upload the photos anew.
      FileService.takeBack(input.imageFileIds);
      stored.current = new WeakMap();
    },
  });

  return async (record: Written, photos: readonly PickedFile[], { begin, files }: Held) => {
    const storeAll = (signal: AbortSignal) => Promise.all(photos.map((photo, at) => store(photo, at, signal)));
    // After a failure this yields undefined, which ends the attempt below. An aborted upload does
    // so without a message.
    const imageFileIds = await files.busily(storeAll).catch((error: Error) => {
      const [title, text] = words.failed;
      if (error.name !== 'AbortError') tell(title, explain(error, text));
    });
    // An empty list of IDs is still truthy, so a record without photos is sent too.
    return (
      !!imageFileIds && (await send({ input: { ...record, imageFileIds } as unknown as Input }, { begin })) !== null
    );
  };
}
