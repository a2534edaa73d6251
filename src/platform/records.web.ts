// In browsers the route's parameter stands in the address bar, which everybody can read and which is too short for many records. So the
// parameter is only a key, and the record's text lies in the tab's session storage.
const PREFIX = 'record-';
/** How many letters all stored records may have. A tab can keep five million, and the sign-in needs some of them. */
const ROOM = 2_000_000;

/** The keys of all stored records, the oldest first. */
const keys = () =>
  Object.keys(sessionStorage)
    .filter((key) => key.startsWith(PREFIX))
    .sort();

/** Stores the text of a record and gives its key. The oldest records are removed when there is no room for it. */
export function storeRecord(text: string) {
  let room = ROOM - text.length;
  for (const key of keys().reverse()) {
    room -= sessionStorage.getItem(key)?.length ?? 0;
    if (room < 0) sessionStorage.removeItem(key);
  }
  const last = Number(keys().at(-1)?.slice(PREFIX.length) ?? 0);
  const key = `${PREFIX}${Math.max(Date.now(), last + 1)}`;
  sessionStorage.setItem(key, text);
  return key;
}

/** Reads only what this tab has stored. If the parameter could be a record itself, a link could show what its sender has made up. */
export const loadRecord = (parameter: string): string | null =>
  parameter.startsWith(PREFIX) ? sessionStorage.getItem(parameter) : null;

export function forgetRecords() {
  for (const key of keys()) sessionStorage.removeItem(key);
}
