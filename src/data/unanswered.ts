import AsyncStorage from '@react-native-async-storage/async-storage';

/**
 * A message whose outcome nobody knows yet. All tabs of a browser know it, and so could whoever comes next: it holds digests, and
 * nothing that was written.
 */
export type Unanswered = {
  /** When it went out. */
  at: number;
  /** All that it says. */
  values: string;
  /** What said the same before; null where nobody could look. */
  before: readonly string[] | null;
  /** What stands there in place of that once it has arrived, where it changes that. */
  after?: string;
};

const DAY = 86_400_000;
/** Whoever sends the same later means another one. */
const LONGEST = 30 * DAY;

/** Tells texts apart by 53 bits, so that no message has to be kept in words. */
export function digest(text: string) {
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

const PREFIX = 'unanswered ';
/** For a phone without any room left. */
const unwritten = new Map<string, Unanswered>();

/** What is too old counts as absent. */
function parse(text: string | null): Unanswered | undefined {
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

/** The place of what one person has sent about one thing, each by itself, so that no tab overwrites what another one knows. */
export function placeOf(person: string, about: string) {
  const key = `${PREFIX}${digest(person)} ${about}`;
  return {
    get: async () => unwritten.get(key) ?? parse(await AsyncStorage.getItem(key).catch(() => null)),
    async note(one: Unanswered) {
      await AsyncStorage.setItem(key, JSON.stringify(one)).catch((error) => {
        console.warn('Could not note what is being sent:', error);
        unwritten.set(key, one);
      });
      dropOld().catch(() => {});
    },
    async forget() {
      unwritten.delete(key);
      await AsyncStorage.removeItem(key).catch(() => {});
    },
  };
}
