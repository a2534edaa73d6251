// How long a typed digit takes to show in the marks of 1,000 students, next to a short class.
import type { Browser } from 'playwright-core';
import { serve } from '../school/server.mts';
import { launch } from '../tests/browser.mts';
import { type Measure, median } from './measure.mts';
import { openSignedIn, slowDown } from './person.mts';

const ROUNDS = 15;
const LIMIT = 3;
const SIZE = 1000;

async function openGrid(browser: Browser, url: string, section: 'A' | 'B') {
  const { page, user } = await openSignedIn(browser, url, 'teacher');
  const year = user.academicYearId.replace('year-', '');
  const room = {
    examId: `exam-${year}-3`,
    classId: 'class-8',
    sectionId: `section-${section}`,
    subjectId: 'subject-1',
  };
  await page.goto(`${url}/(teacherScreen)/addResult/markEntry?${new URLSearchParams(room)}`);
  await page
    .getByRole('textbox', { name: /, Theory$/ })
    .first()
    .waitFor();
  // Type a mark for every student first: with that many unsaved marks, each further digit is the most work.
  await page.evaluate(typeAll);
  await page.waitForTimeout(1000);
  // Load the page again, since the grid would still move after so much scrolling.
  await page.reload();
  await page.getByText('Not saved yet').waitFor();
  await page.waitForTimeout(1000);
  await slowDown(page);
  return page;
}

/** Types a mark for every student, and scrolls from the first to the last, since the grid holds only rows in sight. */
async function typeAll() {
  const cells = () => document.querySelectorAll<HTMLInputElement>('[aria-label$=", Theory"]');
  let list: HTMLElement | null = cells()[0] ?? null;
  while (list && !/auto|scroll/.test(getComputedStyle(list).overflowY)) list = list.parentElement;
  if (!list) throw new Error('The grid does not scroll.');
  for (let seen = -1; seen < list.scrollTop; ) {
    seen = list.scrollTop;
    for (const input of cells()) {
      Object.getOwnPropertyDescriptor(HTMLInputElement.prototype, 'value')?.set?.call(input, '9');
      input.dispatchEvent(new Event('input', { bubbles: true }));
    }
    list.scrollBy(0, 400);
    await new Promise((drawn) => requestAnimationFrame(() => requestAnimationFrame(drawn)));
  }
}

/** Types a digit. Gives the milliseconds until it is on the screen, and how many cells have changed. */
function type(text: string) {
  const cells = new Set<unknown>();
  const watch = new MutationObserver((changes) => {
    for (const { target } of changes) cells.add(target);
  });
  watch.observe(document.body, { subtree: true, childList: true, attributes: true, characterData: true });
  const input = document.querySelector<HTMLInputElement>('[aria-label$=", Theory"]');
  const began = performance.now();
  Object.getOwnPropertyDescriptor(HTMLInputElement.prototype, 'value')?.set?.call(input, text);
  input?.dispatchEvent(new Event('input', { bubbles: true }));
  return new Promise<{ time: number; cells: number }>((done) =>
    requestAnimationFrame(() => {
      // The first task after a frame runs once the frame is drawn.
      const { port1, port2 } = new MessageChannel();
      port1.onmessage = () => {
        watch.disconnect();
        done({ time: performance.now() - began, cells: input?.value === text ? cells.size : 0 });
      };
      port2.postMessage(null);
    }),
  );
}

export async function bench(): Promise<Measure[]> {
  const [school, browser] = await Promise.all([serve('dist', { classSize: SIZE }), launch()]);
  try {
    const [long, short] = [await openGrid(browser, school.url, 'A'), await openGrid(browser, school.url, 'B')];
    const typed: Awaited<ReturnType<typeof type>>[] = [];
    const times: number[] = [];
    for (let round = 0; round < ROUNDS; round++) {
      times.push((await short.evaluate(type, String(10 + round))).time);
      typed.push(await long.evaluate(type, String(10 + round)));
    }
    const [ours, theirs] = [median(typed.map((one) => one.time)), median(times)];
    const most = Math.max(...typed.map((one) => one.cells));
    const least = Math.min(...typed.map((one) => one.cells));
    return [
      {
        name: `a digit in the marks of 1,000 at a quarter of the speed: at most ${LIMIT} times as long as in a short class, one cell drawn anew`,
        fine: ours <= LIMIT * theirs && most === 1 && least === 1,
        lines: [`${Math.round(ours)} ms, in a short class ${Math.round(theirs)} ms; ${most} cell drawn`],
      },
    ];
  } finally {
    await browser.close();
    school.stop();
  }
}
