import { readDocument, removeDocument, writeDocument } from './documents';

const FOLDER = 'private';

let last: Promise<unknown> = Promise.resolve();
/** Encrypting takes its time, and an older text must not land on top of a newer one. */
function inTurn<Result>(work: () => Promise<Result>): Promise<Result> {
  const result = last.then(work);
  last = result.catch(() => {});
  return result;
}

/** Like the documents, what it holds ends with the tab. */
export const privateStore = {
  getItem: (key: string) => inTurn(() => readDocument(FOLDER, key)),
  setItem: (key: string, value: string) => inTurn(() => writeDocument(FOLDER, key, value)),
  removeItem: (key: string) => inTurn(() => removeDocument(FOLDER, key)),
};
