import { privateStore } from '@/platform/privateStore';

/** The ids of what said the same before a message went out; null where nobody could look. */
export type Before = readonly string[] | null;
/** A name tells what a message is about, and then itself. */
export const aboutIn = (name: string) => name.slice(0, name.indexOf(' '));

/** Messages whose outcome nobody knows yet, by their digest. */
type Book = Map<string, Before>;

const MOST = 100;
const books = new Map<string, Promise<Book>>();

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

const addressOf = (person: string) => `unanswered ${digest(person)}`;

async function read(person: string): Promise<Book> {
  try {
    return new Map(person ? JSON.parse((await privateStore.getItem(addressOf(person))) ?? '[]') : []);
  } catch {
    return new Map();
  }
}

async function write(person: string, book: Book) {
  if (!person) return;
  await privateStore
    .setItem(addressOf(person), JSON.stringify([...book].slice(-MOST)))
    .catch((error) => console.warn('Could not note what is being sent:', error));
}

/** What one person has sent without an answer. It outlives the screen and the app, in a file that nobody else reads. */
export async function unansweredOf(person: string) {
  const opened = books.get(person) ?? read(person);
  books.set(person, opened);
  const book = await opened;
  return {
    get: (name: string) => book.get(name),
    note(name: string, before: Before) {
      book.set(name, before);
      write(person, book);
    },
    /** Of others about the same thing nobody can tell any more which one is there. */
    settle(name: string) {
      if (!book.delete(name)) return;
      for (const other of book.keys()) if (aboutIn(other) === aboutIn(name)) book.set(other, null);
      write(person, book);
    },
  };
}
