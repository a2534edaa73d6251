import { readDocument, removeDocument, writeDocument } from './documents';
import { makeQueue } from './turns';

const FOLDER = 'private';

/** Encrypting takes its time, and an older text must not land on top of a newer one. */
const inTurn = makeQueue();

/** Like the documents, what it holds ends with the tab. */
export const privateStore = {
  getItem: (key: string) => inTurn(() => readDocument(FOLDER, key)),
  setItem: (key: string, value: string) => inTurn(() => writeDocument(FOLDER, key, value)),
  removeItem: (key: string) => inTurn(() => removeDocument(FOLDER, key)),
};
