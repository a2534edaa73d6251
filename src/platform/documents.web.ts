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

// Browsers encrypt many small pieces four times as fast as a large one, and store a blob faster than the same bytes.
const PIECE = 262_144;
const IV = 12;
const TAG = 16;

const cut = (bytes: Uint8Array<ArrayBuffer>, size: number) =>
  Array.from({ length: Math.ceil(bytes.length / size) }, (_, at) => bytes.subarray(at * size, (at + 1) * size));

async function seal(text: string, key: CryptoKey) {
  const pieces = cut(new TextEncoder().encode(text), PIECE).map(async (piece) => {
    const iv = crypto.getRandomValues(new Uint8Array(IV));
    return new Blob([iv, await crypto.subtle.encrypt({ name: 'AES-GCM', iv }, key, piece)]);
  });
  return new Blob(await Promise.all(pieces));
}

async function unseal(sealed: Blob, key: CryptoKey) {
  const pieces = cut(new Uint8Array(await sealed.arrayBuffer()), IV + PIECE + TAG).map((piece) =>
    crypto.subtle.decrypt({ name: 'AES-GCM', iv: piece.subarray(0, IV) }, key, piece.subarray(IV)),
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

/** What another tab has written counts as absent. */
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
