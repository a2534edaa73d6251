// Functions that make short texts for many screens. All of them accept values that the server leaves empty.

type Text = string | null | undefined;

/** The first text that isn't blank, or "" when all are. */
export const firstText = (...values: Text[]) => values.find((value) => value?.trim()) ?? '';

/** Joins the parts that aren't blank. */
export const joinParts = (parts: readonly (Text | number)[], separator: string) =>
  parts.filter((part) => part != null && String(part).trim()).join(separator);

/**
 * Makes a table of the school's words, such as of statuses, into a function. It gives undefined for all other words, also for
 * "constructor", which a plain object seems to know.
 */
export const byWord =
  <Value>(table: Readonly<Record<string, Value>>) =>
  (word: Text) =>
    word != null && Object.hasOwn(table, word) ? table[word] : undefined;

/**
 * Signs without a width, which contacts and chats put around numbers that people copy. Without U+200C and U+200D, which Nepali words need.
 */
const INVISIBLE = /[\u00ad\u061c\u200b\u200e\u200f\u202a-\u202e\u2060-\u206f\ufeff]/g;
/** Turns Nepali digits into Latin ones: "९८४१" becomes "9841". A phone set to Nepali types them. Copied invisible signs are dropped. */
export const latinDigits = (text: string) =>
  text.replace(INVISIBLE, '').replace(/[०-९]/g, (digit) => String(digit.charCodeAt(0) - '०'.charCodeAt(0)));

/** Keyboards differ in where they put U+200C and U+200D into the same Nepali name. */
const asSought = (text: string) =>
  latinDigits(text)
    .replace(/\u200c|\u200d/g, '')
    .toLowerCase();
/** Whether a text contains what somebody has typed into a search, in capitals or not, and in Latin or Nepali digits. */
export const contains = (text: Text, typed: string) => asSought(text ?? '').includes(asSought(typed));

/** The first letters of a name's first words, such as "RT" for "Ram Thapa". */
export function initials(name: Text, { fallback = '', words = 2, upper = true } = {}) {
  const letters = (name ?? '').split(/\s+/).flatMap((word) => [...word][0] ?? []);
  const text = letters.slice(0, words).join('') || fallback;
  return upper ? text.toUpperCase() : text;
}

/** "late" as "Late"; the rest stays as it is. */
export const capitalised = (word: Text) => (word ? word.charAt(0).toUpperCase() + word.slice(1) : '');

/** 87.5 as "88%", and what isn't a number as "--". */
export const wholePercent = (value: unknown) => (typeof value === 'number' ? `${Math.round(value)}%` : '--');

export const greeting = (hour: number) => (hour < 12 ? 'Good morning' : hour < 17 ? 'Good afternoon' : 'Good evening');
