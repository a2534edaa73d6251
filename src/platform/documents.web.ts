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
/** The random bytes that stand before each encrypted piece. Decrypting needs them. */
const IV_BYTES = 12;
/** The bytes that AES-GCM adds at the end of each piece to prove that it is unchanged. */
const TAG_BYTES = 16;

const cut = (bytes: Uint8Array<ArrayBuffer>, size: number) =>
  Array.from({ length: Math.ceil(bytes.length / size) }, (_, at) => bytes.subarray(at * size, (at + 1) * size));

/** Encrypts a text. The result is a blob, which browsers store faster than the same bytes in an array. */
async function seal(text: string, key: CryptoKey) {
  const pieces = cut(new TextEncoder().encode(text), PIECE).map(async (piece) => {
    const iv = crypto.getRandomValues(new Uint8Array(IV_BYTES));
    return new Blob([iv, await crypto.subtle.encrypt({ name: 'AES-GCM', iv }, key, piece)]);
  });
  return new Blob(await Promise.all(pieces));
}

async function unseal(sealed: Blob, key: CryptoKey) {
  const pieces = cut(new Uint8Array(await sealed.arrayBuffer()), IV_BYTES + PIECE + TAG_BYTES).map((piece) =>
    crypto.subtle.decrypt({ name: 'AES-GCM', iv: piece.subarray(0, IV_BYTES) }, key, piece.subarray(IV_BYTES)),
  );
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
    access<unknown>('readonly', (texts) => texts.get(`${folder}/${name}`)),
  ]);
  return key && sealed instanceof Blob ? unseal(sealed, key).catch(() => null) : null;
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
