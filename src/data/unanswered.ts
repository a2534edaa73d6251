import AsyncStorage from '@react-native-async-storage/async-storage';
import { privateStore } from '@/platform/privateStore';

/** What a message said, and what the school had before it; null where nobody could look. */
export type Said<Vars> = { says: string; variables: Vars; before: readonly (string | null)[] | null };
/** A message whose outcome nobody knows yet. Other tabs, and a browser after the next sign-in, know only when it went out. */
export type Unanswered<Vars> = {
  at: number;
  said?: Said<Vars>;
  /** The person has decided about the next one, and is not asked again. It may still hold what came with it. */
  isSettled?: boolean;
};

/** Whoever sends something so much later means another one. */
const LONGEST = 30 * 86_400_000;
const PREFIX = 'unanswered ';

/** Tells texts apart by 53 bits, for names that anybody may read. */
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

/** What is too old counts as absent. */
function parse<Vars>(text: string | null): Unanswered<Vars> | undefined {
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

/** For a phone without any room left. */
const unwritten = new Map<string, Unanswered<unknown>>();

/** The place of the last message of one kind that a person has sent: its time for all tabs, its words for this one alone. */
export function placeOf<Vars>(person: string, kind: string) {
  const mark = PREFIX + digest(`${person} ${kind}`);
  // The id in the name keeps it for its person.
  const words = `${PREFIX}${person} ${digest(kind)}`;
  const read = async (store: typeof privateStore, key: string) =>
    parse<Vars>(await store.getItem(key).catch(() => null));
  return {
    async get() {
      const known = unwritten.get(mark) as Unanswered<Vars> | undefined;
      if (known) return known;
      const [last, own] = [await read(AsyncStorage, mark), await read(privateStore, words)];
      // Another tab that has settled its own one knows nothing of this one's.
      return last && last.at !== own?.at ? last : own;
    },
    async note(one: Unanswered<Vars>) {
      unwritten.delete(mark);
      try {
        await privateStore.setItem(words, JSON.stringify(one));
        await AsyncStorage.setItem(mark, JSON.stringify({ at: one.at }));
      } catch (error) {
        console.warn('Could not note what is being sent:', error);
        unwritten.set(mark, one);
      }
      dropOld().catch(() => {});
    },
    async forget({ at }: Unanswered<Vars>) {
      if (unwritten.get(mark)?.at === at) unwritten.delete(mark);
      // Another tab may have sent the next one since.
      if ((await read(AsyncStorage, mark))?.at === at) await AsyncStorage.removeItem(mark).catch(() => {});
      if ((await read(privateStore, words))?.at === at) await privateStore.removeItem(words).catch(() => {});
    },
  };
}
