// The pages of a list that grows as somebody scrolls it: what is known of them, what each event makes of that, and which pages to ask
// for next. `usePagedList` reports the events and sends the requests.

/** A page of a list, as the server sends it. */
export type PageOf<Row> = { rows: readonly Row[] | null | undefined; total?: number | string | null };

/** What a screen says about its list. */
export type List<Data, Row> = {
  /** Names the person, the years and the filters. Another name means another list, which begins at its first page. */
  name: string;
  read: (answer: Data) => PageOf<Row>;
  id: (row: Row) => string | null | undefined;
  /** How many rows a full page has. */
  size: number;
  /** Whether a row is shown, if the phone filters the rows. */
  keep?: (row: Row) => boolean;
  /** The next page is loaded without anybody scrolling until so many rows are shown. */
  enough: number;
};

/** What is known of a list. Its pages have numbers, and the first one is 1. */
export type Pages<Data> = {
  name: string;
  /** The answers with the pages that have come, from the first page on. */
  answers: readonly Data[];
  /** How many of the last answers are not on the screen yet. Pages that follow one another by themselves appear together. */
  hidden: number;
  /** The first page is on its way, for the first time or again. */
  loading: boolean;
  /** The later pages that are on their way. */
  asked: readonly number[];
  /** The later pages that may have other rows by now. They are loaded again when they are in sight. */
  old: readonly number[];
  /** How many rows somebody has scrolled for. The next page is loaded until so many are shown. */
  wanted: number;
  /** Why the next page did not come. */
  failure: Problem | undefined;
  /** Why an old page did not come again. Its rows stay on the screen. */
  trouble: Problem | undefined;
};

type Problem = { name: string; message: string };
type Named = { name: string };

/** A list of which nothing has come yet. */
export const begin = <Data>(name: string): Pages<Data> => ({
  name,
  answers: [],
  hidden: 0,
  loading: true,
  asked: [],
  old: [],
  wanted: 0,
  failure: undefined,
  trouble: undefined,
});

type First<Data> = { data: Data | undefined; loading: boolean; error?: unknown };

/** The first page has a question of its own, which has news. The other pages are as old as the first one was before. */
export function withFirst<Data, Row>(
  known: Pages<Data>,
  list: List<Data, Row>,
  { data, loading, error }: First<Data>,
): Pages<Data> {
  const now = known.name === list.name ? known : begin<Data>(list.name);
  const [former, ...later] = now.answers;
  if (!data) return former ? begin(list.name) : now;
  if (data === former && loading === now.loading) return now;

  const next = { ...now, answers: [data, ...later], loading };
  // Also the page after the last one, which may be on its way.
  const old = next.answers.map((_, at) => at + 2);
  // The question goes out again, such as after a change or when the list is pulled down.
  if (loading && !now.loading) return { ...next, old };
  // The answer is there. When the line is dead instead, nothing else goes out.
  if (!loading && now.loading)
    return error ? { ...next, old: [] } : { ...next, failure: undefined, trouble: undefined };
  // The phone has got a newer first page in another way, such as from another screen.
  const idsOf = (answer: Data) => list.read(answer).rows?.map(list.id).join(' ');
  return former && idsOf(former) !== idsOf(data) ? { ...next, old } : next;
}

/** Somebody wants so many rows, since the end of the list is in sight. After a failure only a press on "Try Again" counts. */
export const withWish = <Data>(now: Pages<Data>, list: Named, rows: number, isPressed = false): Pages<Data> =>
  now.name !== list.name || (now.failure && !isPressed)
    ? now
    : { ...now, wanted: Math.max(now.wanted, rows), failure: undefined };

/** Requests for these pages go out. */
export function withRequests<Data>(now: Pages<Data>, numbers: readonly number[]): Pages<Data> {
  const asked = [...now.asked, ...numbers];
  const hidden = asked.includes(now.answers.length + 1) ? now.hidden : 0;
  if (!numbers.length && hidden === now.hidden) return now;
  return { ...now, asked, hidden, old: now.old.filter((one) => !numbers.includes(one)) };
}

/** A later page has come. */
export function withPage<Data>(now: Pages<Data>, list: Named, number: number, answer: Data): Pages<Data> {
  if (now.name !== list.name || !now.asked.includes(number)) return now;
  const asked = now.asked.filter((one) => one !== number);
  if (number <= now.answers.length) return { ...withNews(now, list, number, answer), asked };
  return { ...now, asked, answers: [...now.answers, answer], hidden: now.hidden + 1 };
}

/** The phone knows something newer about the rows of a later page, such as what a press on one of them has changed. */
export const withNews = <Data>(now: Pages<Data>, list: Named, number: number, answer: Data): Pages<Data> =>
  now.name !== list.name || now.answers[number - 1] === answer
    ? now
    : { ...now, answers: now.answers.map((old, at) => (at === number - 1 ? answer : old)) };

/** A later page has not come. An emptied cache ends requests as well, and is no problem to tell of. */
export function withFailure<Data>(now: Pages<Data>, list: Named, number: number, problem?: Problem): Pages<Data> {
  if (now.name !== list.name || !now.asked.includes(number)) return now;
  const asked = now.asked.filter((one) => one !== number);
  if (number <= now.answers.length) return { ...now, asked, old: [], trouble: problem };
  return { ...now, asked, wanted: 0, failure: problem };
}

/** The first and the last page in sight. */
export type Sight = readonly [top: number, bottom: number];

/** So many later pages may be on their way before another old one is loaded again. */
const AT_ONCE = 3;

/** The later pages to load now: the next one if it is wanted, and old ones in sight or right beside. */
export function due<Data, Row>(now: Pages<Data>, list: List<Data, Row>, [top, bottom]: Sight) {
  if (now.name !== list.name) return [];
  const next = now.answers.length + 1;
  // Old pages wait for the first one, which shows whether the line is good.
  const old = now.loading ? [] : now.old.filter((one) => one < next && one >= top - 1 && one <= bottom + 1);
  const again = old.filter((one) => !now.asked.includes(one)).slice(0, Math.max(0, AT_ONCE - now.asked.length));
  if (now.failure || now.asked.includes(next)) return again;
  // A first page that the phone remembers may have too few rows, and the one that is on its way enough.
  const wanted = now.loading ? now.wanted : Math.max(now.wanted, list.enough);
  const { rows, more } = rowsOf(now.answers, list);
  return more && rows.length < wanted ? [next, ...again] : again;
}

/** How many rows the server counts; nothing where it doesn't say, or counts fewer than it has sent. */
export function countIn(total: PageOf<unknown>['total'], sent = 0) {
  const count = Number(total ?? Number.NaN);
  return count >= sent ? count : undefined;
}

/** The rows of several pages. A row that stands on two of them, since it has moved between their answers, comes once. */
export function rowsOf<Data, Row>(answers: readonly Data[], { read, id, size, keep }: List<Data, Row>) {
  const pages = answers.map(read);
  const unique = new Map<string, Row>();
  let brought = 0;
  for (const { rows } of pages) {
    const before = unique.size;
    // Rows without an id are told apart by what they say.
    for (const row of rows ?? []) unique.set(id(row) || JSON.stringify(row), row);
    brought = unique.size - before;
  }
  // The first page is the one that is always fresh.
  const total = pages[0]?.total;
  const count = countIn(total, unique.size);
  const isFull = count === undefined ? (pages.at(-1)?.rows?.length ?? 0) >= size : unique.size < count;
  const all = [...unique.values()];
  return {
    /** Also the rows that the phone doesn't show. */
    all,
    rows: keep ? all.filter(keep) : all,
    total: countIn(total),
    /** Whether another page may follow. A page that brings nothing new is the last one, whatever total the server names. */
    more: brought > 0 && isFull,
  };
}
