// The browser's own database holds what phones keep as files: its plain storage is too small for them.
const open = () =>
  new Promise<IDBDatabase>((done, failed) => {
    const request = indexedDB.open('documents', 1);
    request.onupgradeneeded = () => request.result.createObjectStore('texts');
    request.onsuccess = () => done(request.result);
    request.onerror = () => failed(request.error);
  });

async function access<Result>(mode: IDBTransactionMode, work: (texts: IDBObjectStore) => IDBRequest<Result>) {
  const database = await open();
  try {
    return await new Promise<Result>((done, failed) => {
      const transaction = database.transaction('texts', mode);
      const request = work(transaction.objectStore('texts'));
      transaction.oncomplete = () => done(request.result);
      transaction.onabort = () => failed(transaction.error);
    });
  } finally {
    database.close();
  }
}

export const readDocument = async (folder: string, name: string): Promise<string | null> =>
  (await access('readonly', (texts) => texts.get(`${folder}/${name}`))) ?? null;

export async function writeDocument(folder: string, name: string, text: string) {
  await access('readwrite', (texts) => texts.put(text, `${folder}/${name}`));
}

export async function removeDocument(folder: string, name: string) {
  await access('readwrite', (texts) => texts.delete(`${folder}/${name}`));
}
