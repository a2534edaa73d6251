/*
 * Plays random events against the functions of `./pages` and compares the list with a model of the
 * school. `play` takes the place of the hook: it holds the state, the result of the first page and
 * the requests on their way, and calls `update` after events as the hook does after a render.
 * Twenty random steps are followed by three fixed stretches, with a good line, a dead one and a
 * good one again, each with its own checks. All choices come from `chance(seed)`, so the seed and
 * the steps in an error tell which run broke.
 */
import {
  asked,
  came,
  changed,
  due,
  endReached,
  failed,
  firstUpdated,
  newPages,
  type PageOf,
  rowsOf,
  type Sight,
} from './pages';
import { chance } from './testing';

type Notice = { id: number; text: string; category: string };
type Page = PageOf<Notice>;
/**
 * `answer` is fixed when the request is sent, so one that arrives late shows the school as it was
 * then.
 */
type Request = { category: string; number: number; answer: Page };

/** Somebody scrolls through the notices of a school on a bad line, while others write and delete notices. */
function play(seed: number) {
  const pick = chance(seed);
  const steps: string[] = [];

  // The school, with the newest notice first. Some schools don't say how many there are.
  const [size, isCounted] = [2, pick(2) > 0];
  // `written` only grows, so the id of a deleted notice is never given to a new one.
  let [board, written]: [Notice[], number] = [[], 0];
  function write(at = 0) {
    board.splice(at, 0, { id: ++written, text: 'new', category: 'ab'.charAt(pick(2)) });
  }
  for (let count = pick(9); count > 0; count--) write();
  const allOf = (category: string) => board.filter((one) => one.category.includes(category));
  // With five notices, page 3 is `slice(4, 6)` and has one row. The total counts the whole
  // category, not the page.
  function answerTo(category: string, number: number): Page {
    const all = allOf(category);
    return { rows: all.slice((number - 1) * size, number * size), total: isCounted ? all.length : undefined };
  }

  // The screen, which shows all notices of a category, or only some of them.
  const keep = pick(3) ? undefined : ({ id }: Notice) => id % 3 > 0;
  let category = '';
  // A function, so that each call takes the category of that moment. With `keep` the list wants 3
  // more rows, which a page of 2 can't bring alone.
  const list = () => ({
    name: category,
    read: (page: Page) => page,
    id: ({ id }: Notice) => String(id),
    size,
    keep,
    enough: keep ? 3 : 1,
  });
  let first: { data?: Page; loading: boolean; error?: unknown } = { loading: true };
  // The last first page of each category, like a cache. A change of category shows it at once
  // while the reload is on its way.
  const remembered: Record<string, Page> = {};
  let sight: Sight = [1, 1];
  let pages = newPages<Page>(category);
  const shown = () => rowsOf(pages.answers.slice(0, pages.answers.length - pages.hidden), list());

  // The requests on their way. The school answers at once, but an answer may come late, after a newer one, or never.
  let line: Request[] = [];
  let sent = 0;
  function send(number: number) {
    // A question that is on its way does not go out twice.
    if (line.some((one) => one.category === category && one.number === number)) return;
    line.push({ category, number, answer: answerTo(category, number) });
    sent++;
  }
  /** What the hook does after each event. */
  function update() {
    // The order is that of the hook: take in the first page, find the pages that are due, mark
    // them as asked for, and only then send. The two checks below therefore hold after each event,
    // not just at the end.
    pages = firstUpdated(pages, list(), { data: undefined, ...first });
    const numbers = due(pages, list(), sight);
    pages = asked(pages, numbers);
    numbers.forEach(send);
    const { rows } = shown();
    if (new Set(rows.map(({ id }) => id)).size < rows.length) throw new Error('A notice stands there twice');
    if (!rows.every((one) => one.category.includes(category))) throw new Error('A notice of another category');
  }
  function reload() {
    send(1);
    // The old data stays while the first page loads, so the rows don't disappear.
    first = { ...first, loading: true };
    update();
  }
  function end(request: Request | undefined, isLost = false) {
    if (!request) return;
    // The request leaves the line before `update` runs, because `send` would otherwise refuse to
    // ask for the same page again.
    line = line.filter((one) => one !== request);
    const { number, answer } = request;
    steps.push(`page ${number} of "${request.category}" ${isLost ? 'is lost' : answer.rows?.map(({ id }) => id)}`);
    // The answer carries the category it was asked for, which may no longer be the one on the
    // screen.
    const of = { name: request.category };
    if (number > 1)
      pages = isLost ? failed(pages, of, number, new Error('No connection')) : came(pages, of, number, answer);
    else {
      // An answer for another category is still remembered, but only one for the current category
      // becomes the first page.
      if (!isLost) remembered[request.category] = answer;
      if (request.category === category)
        first = isLost ? { ...first, loading: false, error: true } : { data: answer, loading: false };
    }
    update();
  }
  function endAll(isLost = false) {
    // Each `end` may send new requests, so the loop runs until none are left. The limit turns a
    // list that keeps asking into an error instead of a test that hangs.
    for (let count = 0; line.length; count++) {
      if (count > 100) throw new Error('The list never rests');
      end(line[pick(line.length)], isLost);
    }
  }
  function reachEnd() {
    sight = [pages.answers.length, pages.answers.length];
    pages = endReached(pages, list(), shown().rows.length + list().enough);
    update();
  }

  const events: Record<string, () => void> = {
    'somebody writes a notice': () => write(pick(board.length)),
    'somebody deletes a notice': () => void board.splice(pick(board.length), 1),
    'the app comes back': reload,
    'another screen loads the first page': () => {
      if (!first.loading) first = { data: answerTo(category, 1), loading: false };
    },
    'the end is in sight': reachEnd,
    'the person scrolls': () => {
      const top = pick(pages.answers.length) + 1;
      sight = [top, top + pick(2)];
    },
    'Try Again': () => {
      if (pages.failure) pages = endReached(pages, list(), shown().rows.length + list().enough, true);
    },
    'another category': () => {
      category = ['', 'a', 'b'][pick(3)] ?? '';
      first = { data: remembered[category], loading: true };
      reload();
    },
    'a pull': () => {
      // The same order as `restart` in the hook: the first page is asked for again, and then the
      // later ones are dropped.
      reload();
      pages = newPages(category);
      sight = [1, 1];
    },
    'a press marks a notice as read': () => {
      const number = pick(pages.answers.length) + 1;
      const id = pages.answers[number - 1]?.rows?.[0]?.id;
      const mark = (one: Notice) => (one.id === id ? { ...one, text: 'read' } : one);
      board = board.map(mark);
      // A later page gets the new text directly, as from the cache. The first page gets it through
      // the reload.
      if (number > 1) pages = changed(pages, list(), number, { rows: pages.answers[number - 1]?.rows?.map(mark) });
      // After a change, requests on their way are sent again.
      line = line.map((one) => ({ ...one, answer: answerTo(one.category, one.number) }));
      reload();
    },
    'the cache is emptied': () => {
      // The pages fail without a reason, as requests that were cut off do in the hook. Page 1
      // needs no such mark, since the reload asks for it again.
      for (const { category: name, number } of line) if (number > 1) pages = failed(pages, { name }, number);
      line = [];
      reload();
    },
  };

  try {
    reload();
    for (let step = 0; step < 20; step++) {
      // There are 11 events, so a higher draw finds none. Such a step ends a request on its way
      // instead, and sometimes loses it.
      const [name, happen] = Object.entries(events)[pick(20)] ?? [];
      if (name) steps.push(name);
      if (happen) happen();
      else end(line[pick(line.length)], !pick(4));
      update();
    }

    steps.push(
      'The line is good, and the app comes back. Then somebody writes a notice while the next page is on its way.',
    );
    // Old requests have to end first. While one for page 1 is on its way, `reload` would send no
    // new one and an old answer would count as new.
    endAll();
    reload();
    endAll();
    reachEnd();
    write();
    if (pick(2)) reload();
    else events['another screen loads the first page']?.();
    update();
    endAll();
    // Pages out of sight may still be old, so each is looked at once before the comparison.
    for (let page = 1; page <= pages.answers.length; page++) {
      sight = [page, page];
      update();
      endAll();
    }
    const all = allOf(category);
    const isKept = keep ?? (() => true);
    // The phone filters after the server has cut the pages. Two pages are the first 4 notices, of
    // which `keep` then drops those whose id is divisible by 3.
    expect(shown().rows).toEqual(all.slice(0, pages.answers.length * size).filter(isKept));

    steps.push('The line dies, and somebody goes on scrolling.');
    events[pick(2) ? 'a pull' : 'the app comes back']?.();
    update();
    // In some runs the first page still gets through and only the later ones are lost.
    if (pick(2)) end(line.find(({ number }) => number === 1));
    reachEnd();
    endAll(true);
    // From here nothing may be sent: neither scrolling over the pages nor reaching the end may
    // repeat a question that has just failed.
    sent = 0;
    for (let page = 1; page <= pages.answers.length; page++) {
      sight = [page, page];
      update();
    }
    reachEnd();
    expect(sent).toBe(0);
    // If the school has more notices than the loaded pages hold, the list must name a failure, or
    // a person would take the last row for the end.
    if (all.length > pages.answers.length * size && !pages.failure) throw new Error('A failure reads as the end');

    steps.push('The line is good again, and somebody scrolls to the end.');
    reload();
    endAll();
    // The limit ends the loop if `more` never turns false. The comparison below then shows which
    // rows are wrong.
    for (let times = 0; shown().more && times < 50; times++) {
      reachEnd();
      endAll();
    }
    expect(shown().rows).toEqual(all.filter(isKept));
  } catch (error) {
    throw new Error(`Seed ${seed}: ${(error as Error).message}\n${steps.join('\n')}`);
  }
}

test('whatever happens on the way, the list shows what the school has', () => {
  for (let seed = 1; seed <= 5_000; seed++) play(seed);
});
