// How much work it is to add a page to a list that grows by scrolling, when the list is already long.
import { serve } from '../school/server.mts';
import { launch } from '../tests/browser.mts';
import { type Measure, median } from './measure.mts';
import { openSignedIn } from './person.mts';

/** The list is measured after 10 and after 100 pages, each time while 9 more are added. */
const [SHORT, LONG, ADDED] = [10, 100, 9];
const LIMIT = 2;

/** The scrolling element that a row lies in. */
function listOf(row: Element) {
  let list: Element | null = row;
  while (list && !/auto|scroll/.test(getComputedStyle(list).overflowY)) list = list.parentElement;
  if (!list) throw new Error('The list does not scroll.');
  return list;
}
/** Scrolls to the end until the next page has been added, and waits until the browser is idle. */
async function addPage(list: Element) {
  const before = list.scrollHeight;
  for (list.scrollTop = before; list.scrollHeight < before + 500; ) await new Promise((later) => setTimeout(later, 20));
  await new Promise((rested) => requestIdleCallback(rested));
}

export async function bench(): Promise<Measure[]> {
  const [school, browser] = await Promise.all([serve('dist', { classSize: 10 * (LONG + 2 * ADDED) }), launch()]);
  try {
    const { page } = await openSignedIn(browser, school.url, 'principal');
    await page.goto(`${school.url}/(principalScreen)/studentList`);
    const row = page.getByRole('button', { name: /^Aarav Adhikari/ });
    await row.waitFor();
    const list = await row.evaluateHandle(listOf);
    const meter = await page.context().newCDPSession(page);
    // `threadTicks` leaves out the time in which other programs of the machine were running.
    await meter.send('Performance.enable', { timeDomain: 'threadTicks' });
    async function busy() {
      const { metrics } = await meter.send('Performance.getMetrics');
      return 1000 * (metrics.find(({ name }) => name === 'TaskDuration')?.value ?? Number.NaN);
    }

    let pages = 1;
    async function costAfter(count: number) {
      for (; pages < count; pages++) await list.evaluate(addPage);
      const costs: number[] = [];
      for (; pages < count + ADDED; pages++) {
        const before = await busy();
        await list.evaluate(addPage);
        costs.push((await busy()) - before);
      }
      return median(costs);
    }
    const [short, long] = [await costAfter(SHORT), await costAfter(LONG)];
    return [
      {
        name: `a page added to a list of ${LONG}: at most ${LIMIT} times the work of one added to ${SHORT}`,
        fine: long <= LIMIT * short,
        lines: [`${Math.round(long)} ms of work, and ${Math.round(short)} ms`],
      },
    ];
  } finally {
    await browser.close();
    school.stop();
  }
}
