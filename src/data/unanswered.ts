import AsyncStorage from '@react-native-async-storage/async-storage';
import { privateStore } from '@/platform/privateStore';
import { earlierOf, type Message, storedWith } from './once';

/** After 30 days a message is forgotten. Somebody who sends the same text then wants a second message. */
const LONGEST = 30 * 86_400_000;
const PREFIX = 'unanswered ';

/** Makes a short code of a text, since the next person at a browser can read the names in the store. */
function digest(text: string) {
  let [one, other] = [0xdeadbeef, 0x41c6ce57];
  for (let at = 0; at < text.length; at++) {
    const letter = text.charCodeAt(at);
    one = Math.imul(one ^ letter, 2654435761);
    other = Math.imul(other ^ letter, 1597334677);
  }
  const low = Math.imul(one ^ (one >>> 16), 2246822507) ^ Math.imul(other ^ (other >>> 13), 3266489909);
  const high = Math.imul(other ^ (other >>> 16), 2246822507) ^ Math.imul(one ^ (one >>> 13), 3266489909);
  return (4294967296 * (2097151 & high) + (low >>> 0)).toString(36);
}

/** Reads a stored message; nothing if it is too old. */
function parse<Vars>(text: string | null): Message<Vars> | undefined {
  try {
    const found = JSON.parse(text ?? '');
    return found.at > Date.now() - LONGEST ? found : undefined;
  } catch {}
}

async function dropOld() {
  const keys = (await AsyncStorage.getAllKeys()).filter((key) => key.startsWith(PREFIX));
  const old = (await AsyncStorage.multiGet(keys)).filter(([, text]) => !parse(text));
  await AsyncStorage.multiRemove(old.map(([key]) => key));
}

/** Messages that could not be stored, such as on a full phone. */
const unwritten = new Map<string, Message<unknown>>();

/** The last message of a kind, which the app stores as `Stored` in `once.ts` explains. */
export function lastMessage<Vars>(person: string, kind: string) {
  const lastKey = PREFIX + digest(`${person} ${kind}`);
  // At the next sign-in, the private store deletes what belongs to others. It recognises a person by the id in the key.
  const ownKey = `${PREFIX}${person} ${digest(kind)}`;
  const read = async (store: typeof privateStore, key: string) =>
    parse<Vars>(await store.getItem(key).catch(() => null));
  const readAll = async () => ({ last: await read(AsyncStorage, lastKey), own: await read(privateStore, ownKey) });
  const write = (store: typeof privateStore, key: string, message: Message<Vars> | undefined) =>
    message ? store.setItem(key, JSON.stringify(message)) : store.removeItem(key);
  return {
    get: async () => (unwritten.get(lastKey) as Message<Vars> | undefined) ?? earlierOf(await readAll()),
    async keep(message: Message<Vars> | null) {
      const { last, own } = storedWith(await readAll(), message);
      unwritten.delete(lastKey);
      try {
        await write(privateStore, ownKey, own);
        await write(AsyncStorage, lastKey, last);
      } catch (error) {
        console.warn('Could not store what is being sent:', error);
        if (message) unwritten.set(lastKey, message);
      }
      dropOld().catch(() => {});
    },
  };
}
