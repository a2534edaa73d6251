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
