// The browser's own database holds what phones keep as files: its plain storage is too small for them. It outlives the tab, on a
// computer that others use too, so the texts are encrypted with a key that ends with the tab.
const KEY = 'documentKey';

/** None on pages without a certificate, where browsers encrypt nothing: then nothing is kept. */
async function tabKey() {
  if (!crypto.subtle) return null;
  const known = sessionStorage.getItem(KEY);
  const bytes = known ? Uint8Array.from(JSON.parse(known)) : crypto.getRandomValues(new Uint8Array(32));
  if (!known) sessionStorage.setItem(KEY, JSON.stringify([...bytes]));
  return crypto.subtle.importKey('raw', bytes, 'AES-GCM', false, ['encrypt', 'decrypt']);
}

/** Browsers store a blob several times as fast as the same bytes. */
type Sealed = { iv: Uint8Array<ArrayBuffer>; data: Blob };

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

/** What another tab has written counts as absent. */
export async function readDocument(folder: string, name: string): Promise<string | null> {
  const [key, sealed] = await Promise.all([
    tabKey(),
    access<Sealed | undefined>('readonly', (texts) => texts.get(`${folder}/${name}`)),
  ]);
  if (!key || !sealed?.iv) return null;
  const { iv, data } = sealed;
  return crypto.subtle.decrypt({ name: 'AES-GCM', iv }, key, await data.arrayBuffer()).then(
    (bytes) => new TextDecoder().decode(bytes),
    () => null,
  );
}

export async function writeDocument(folder: string, name: string, text: string) {
  const key = await tabKey();
  if (!key) return removeDocument(folder, name);
  const iv = crypto.getRandomValues(new Uint8Array(12));
  const data = await crypto.subtle.encrypt({ name: 'AES-GCM', iv }, key, new TextEncoder().encode(text));
  await access('readwrite', (texts) => texts.put({ iv, data: new Blob([data]) } satisfies Sealed, `${folder}/${name}`));
}

export async function removeDocument(folder: string, name: string) {
  await access('readwrite', (texts) => texts.delete(`${folder}/${name}`));
}
