// The rules of a list that grows while somebody scrolls. `Pages` is what the phone knows of one list. Each event, such as an answer, is a
// function that takes the pages from before the event and gives those from after it. `due` says which pages to load next. Nothing here
// draws or asks the server: `usePagedList` does.
//
// The first page has a question of its own, like any screen. The list loads the later pages one after the other, whenever its end comes
// into sight. When the first page is loaded again, such as after a change, rows may have moved between the later pages as well. So these
// are old from then on, and each one is loaded again as soon as it is in sight.

/** A page of a list, as the server sends it. */
export type PageOf<Row> = { rows: readonly Row[] | null | undefined; total?: number | string | null };

/** What a screen says about its list. */
type ListOptions<Answer, Row> = {
  /** A text with the filters and the sign-in. When it changes, the list begins again at the first page. */
  name: string;
  read: (answer: Answer) => PageOf<Row>;
  id: (row: Row) => string | null | undefined;
  /** How many rows a full page has. */
  size: number;
  /** Whether a row is shown, if the phone filters the rows. */
  keep?: (row: Row) => boolean;
  /** Until the list shows this many rows, it loads its next page without anybody scrolling. */
  enough: number;
};
type Named = { name: string };

/** What the phone knows of a list. The later pages have numbers, beginning with 2. */
export type Pages<Answer> = {
  /** The name of the list. */
  name: string;
  /** The answers with the first page, the second one and so on, as far as they have come. */
  answers: readonly Answer[];
  /** Whether the first page is on its way, for the first time or again. */
  isLoading: boolean;
  /** The later pages that are on their way. */
  coming: readonly number[];
  /** The later pages that may have other rows by now. */
  old: readonly number[];
  /** How many rows the person wants to see, by scrolling. The list loads further pages until it has that many. */
  wanted: number;
  /** How many of the last pages don't show yet. If several pages follow one another without anybody scrolling, they appear together. */
  hidden: number;
  /** Why the next page did not come. */
  failure: Problem | undefined;
  /** Why an old page did not come again. Its rows stay on the screen. */
  trouble: Problem | undefined;
};
type Problem = { name: string; message: string };

/** A list of which nothing has come yet. */
export const newPages = <Answer>(name: string): Pages<Answer> => ({
  name,
  answers: [],
  isLoading: true,
  coming: [],
  old: [],
  wanted: 0,
  hidden: 0,
  failure: undefined,
  trouble: undefined,
});

type Question<Answer> = { data: Answer | undefined; loading: boolean; error?: unknown };

/** The question for the first page has gone out again, or has an answer, or has failed. */
export function firstUpdated<Answer, Row>(
  before: Pages<Answer>,
  list: ListOptions<Answer, Row>,
  { data, loading, error }: Question<Answer>,
): Pages<Answer> {
  const pages = before.name === list.name ? before : newPages<Answer>(list.name);
  const [known, ...later] = pages.answers;
  if (!data) return known ? newPages(list.name) : pages;
  if (data === known && loading === pages.isLoading) return pages;

  const next = { ...pages, answers: [data, ...later], isLoading: loading };
  // These are all later pages, and the one after the last, which may be on its way.
  const old = next.answers.map((_, at) => at + 2);
  // The question goes out again, such as after a change.
  if (loading && !pages.isLoading) return { ...next, old };
  // The question has ended. If it failed, the connection may be gone, so the old pages are left alone until the next reload.
  if (!loading && pages.isLoading)
    return error ? { ...next, old: [] } : { ...next, failure: undefined, trouble: undefined };
  // The phone has a new answer without a request of this list, such as from another screen with the same list.
  const idsIn = (answer: Answer) => list.read(answer).rows?.map(list.id).join(' ');
  return known && idsIn(known) !== idsIn(data) ? { ...next, old } : next;
}

/**
 * Somebody scrolls to the end and wants `rows` rows. Lists say so after each drawing. So while the next page is on its way this changes
 * nothing, or the list would be drawn again and again until the page comes. After a failure, only a press on "Try Again" counts.
 */
export const endReached = <Answer>(pages: Pages<Answer>, list: Named, rows: number, isPress = false): Pages<Answer> =>
  pages.name !== list.name || (!isPress && (pages.failure || isNextComing(pages)))
    ? pages
    : { ...pages, wanted: Math.max(pages.wanted, rows), failure: undefined };

/** Whether the page after the last one is on its way. */
export const isNextComing = ({ coming, answers }: Pages<unknown>) => coming.includes(answers.length + 1);

/** The requests for the due pages go out. If the next page isn't among those on their way, all pages that have come are shown. */
export function asked<Answer>(pages: Pages<Answer>, numbers: readonly number[]): Pages<Answer> {
  const coming = [...pages.coming, ...numbers];
  const hidden = isNextComing({ ...pages, coming }) ? pages.hidden : 0;
  if (!numbers.length && hidden === pages.hidden) return pages;
  return { ...pages, coming, hidden, old: pages.old.filter((one) => !numbers.includes(one)) };
}

/** A later page comes. */
export function came<Answer>(pages: Pages<Answer>, list: Named, number: number, answer: Answer): Pages<Answer> {
  if (pages.name !== list.name || !pages.coming.includes(number)) return pages;
  const coming = pages.coming.filter((one) => one !== number);
  if (number <= pages.answers.length) return { ...changed(pages, list, number, answer), coming };
  return { ...pages, coming, answers: [...pages.answers, answer], hidden: pages.hidden + 1 };
}

/** The phone learns something new about the rows of a later page, such as what a press on one of them has changed. */
export const changed = <Answer>(pages: Pages<Answer>, list: Named, number: number, answer: Answer): Pages<Answer> =>
  pages.name !== list.name || pages.answers[number - 1] === answer
    ? pages
    : { ...pages, answers: pages.answers.map((one, at) => (at === number - 1 ? answer : one)) };

/** A later page doesn't come. There is no problem if only an emptied cache has ended the request. */
export function failed<Answer>(pages: Pages<Answer>, list: Named, number: number, problem?: Problem): Pages<Answer> {
  if (pages.name !== list.name || !pages.coming.includes(number)) return pages;
  const coming = pages.coming.filter((one) => one !== number);
  if (number <= pages.answers.length) return { ...pages, coming, old: [], trouble: problem };
  return { ...pages, coming, wanted: 0, failure: problem };
}

/** The first and the last page in sight. */
export type Sight = readonly [top: number, bottom: number];

/** An old page waits while this many pages are on their way. On a slow line, more at once would each take longer. */
const AT_ONCE = 3;

/** The later pages to load now. */
export const due = <Answer, Row>(pages: Pages<Answer>, list: ListOptions<Answer, Row>, sight: Sight) =>
  pages.name === list.name ? [...nextDue(pages, list), ...oldDue(pages, sight)] : [];

function nextDue<Answer, Row>(pages: Pages<Answer>, list: ListOptions<Answer, Row>) {
  if (pages.failure || isNextComing(pages)) return [];
  const { rows, more } = rowsOf(pages.answers, list);
  // While the first page is on its way, the phone may show an earlier answer, which doesn't tell whether there are enough rows.
  const wanted = pages.isLoading ? pages.wanted : Math.max(pages.wanted, list.enough);
  return more && rows.length < wanted ? [pages.answers.length + 1] : [];
}

function oldDue({ answers, isLoading, coming, old }: Pages<unknown>, [top, bottom]: Sight) {
  // Old pages wait for the first one, which shows whether the line is good.
  if (isLoading) return [];
  // Somebody may scroll on to the page before or after those in sight.
  const isNear = (one: number) => one >= top - 1 && one <= bottom + 1;
  return old
    .filter((one) => isNear(one) && one <= answers.length && !coming.includes(one))
    .slice(0, Math.max(0, AT_ONCE - coming.length));
}

/** How many rows the server counts. Nothing if it doesn't say, or counts fewer rows than it has sent. */
export function countIn(total: PageOf<unknown>['total'], sent = 0) {
  const count = Number(total ?? Number.NaN);
  return count >= sent ? count : undefined;
}

/** The rows of several pages. A row that has moved between two answers is on two pages, but is listed only once. */
export function rowsOf<Answer, Row>(answers: readonly Answer[], { read, id, size, keep }: ListOptions<Answer, Row>) {
  const pages = answers.map(read);
  const unique = new Map<string, Row>();
  let brought = 0;
  for (const { rows } of pages) {
    const before = unique.size;
    // Rows without an id are told apart by their content.
    for (const row of rows ?? []) unique.set(id(row) || JSON.stringify(row), row);
    brought = unique.size - before;
  }
  // The total of the first page is the newest one.
  const total = pages[0]?.total;
  const count = countIn(total, unique.size);
  const isFull = count === undefined ? (pages.at(-1)?.rows?.length ?? 0) >= size : unique.size < count;
  const all = [...unique.values()];
  return {
    /** All rows, also those that the phone doesn't show. */
    all,
    rows: keep ? all.filter(keep) : all,
    total: countIn(total),
    /** Whether another page may follow. A page without a new row is the last one, whatever total the server names. */
    more: brought > 0 && isFull,
  };
}
