// Browsers keep these texts in IndexedDB, since their session storage is too small. IndexedDB outlives the tab, and other people may use
// the same computer. So the texts are encrypted with a key that is gone with the tab.
const KEY = 'documentKey';

/** The key of this tab. On pages without a certificate browsers can't encrypt: then there is no key, and no text is kept. */
async function tabKey() {
  if (!crypto.subtle) return null;
  const known = sessionStorage.getItem(KEY);
  const bytes = known ? Uint8Array.from(JSON.parse(known)) : crypto.getRandomValues(new Uint8Array(32));
  if (!known) sessionStorage.setItem(KEY, JSON.stringify([...bytes]));
  return crypto.subtle.importKey('raw', bytes, 'AES-GCM', false, ['encrypt', 'decrypt']);
}

/** How many bytes of a text are encrypted at once. Browsers are four times as fast with many small pieces as with a large one. */
const PIECE = 262_144;
/** An encrypted piece of a text, with the random bytes that decrypting needs. */
type Sealed = { iv: Uint8Array<ArrayBuffer>; bytes: ArrayBuffer };

function seal(text: string, key: CryptoKey): Promise<Sealed[]> {
  const all = new TextEncoder().encode(text);
  const pieces = Array.from({ length: Math.ceil(all.length / PIECE) }, async (_, at) => {
    const iv = crypto.getRandomValues(new Uint8Array(12));
    const piece = all.subarray(at * PIECE, (at + 1) * PIECE);
    return { iv, bytes: await crypto.subtle.encrypt({ name: 'AES-GCM', iv }, key, piece) };
  });
  return Promise.all(pieces);
}

async function unseal(sealed: Sealed[], key: CryptoKey) {
  const pieces = sealed.map(({ iv, bytes }) => crypto.subtle.decrypt({ name: 'AES-GCM', iv }, key, bytes));
  const decoder = new TextDecoder();
  return (await Promise.all(pieces)).map((piece) => decoder.decode(piece, { stream: true })).join('');
}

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

/** Gives null also for a text that another tab has written, since this one can't decrypt it. */
export async function readDocument(folder: string, name: string): Promise<string | null> {
  const [key, sealed] = await Promise.all([
    tabKey(),
    access<Sealed[] | undefined>('readonly', (texts) => texts.get(`${folder}/${name}`)),
  ]);
  return key && sealed ? unseal(sealed, key).catch(() => null) : null;
}

export async function writeDocument(folder: string, name: string, text: string) {
  const key = await tabKey();
  if (!key) return removeDocument(folder, name);
  const sealed = await seal(text, key);
  await access('readwrite', (texts) => texts.put(sealed, `${folder}/${name}`));
}

export async function removeDocument(folder: string, name: string) {
  await access('readwrite', (texts) => texts.delete(`${folder}/${name}`));
}
