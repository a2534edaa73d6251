// An address would show the record to everybody and is too short for many, so it names a place in the tab's own store.
const PREFIX = 'record-';
/** A tab can keep five million letters, and the sign-in needs some of them. */
const ROOM = 2_000_000;

const all = () =>
  Object.keys(sessionStorage)
    .filter((key) => key.startsWith(PREFIX))
    .sort();

/** The oldest make room for the new one. */
export function storeRecord(text: string) {
  let room = ROOM - text.length;
  for (const key of all().reverse()) {
    room -= sessionStorage.getItem(key)?.length ?? 0;
    if (room < 0) sessionStorage.removeItem(key);
  }
  const last = Number(all().at(-1)?.slice(PREFIX.length) ?? 0);
  const key = `${PREFIX}${Math.max(Date.now(), last + 1)}`;
  sessionStorage.setItem(key, text);
  return key;
}

/** Nothing but the tab's own records: a link from elsewhere would show whatever its sender has written. */
export const loadRecord = (parameter: string): string | null =>
  parameter.startsWith(PREFIX) ? sessionStorage.getItem(parameter) : null;

export function forgetRecords() {
  for (const key of all()) sessionStorage.removeItem(key);
}
