// How long a tap takes to show in a register of 1,000 students, next to one of twelve.
import type { Browser } from 'playwright-core';
import { serve } from '../school/server.mts';
import { launch } from '../tests/browser.mts';
import { type Measure, median } from './measure.mts';
import { openSignedIn, slowDown } from './person.mts';

const ROUNDS = 15;
const LIMIT = 3;

async function openRegister(browser: Browser, url: string, uniqueId: string) {
  const { page } = await openSignedIn(browser, url, uniqueId);
  await page.goto(`${url}/(teacherScreen)/attendance`);
  await page
    .getByRole('button', { name: /Roll No/ })
    .first()
    .waitFor();
  // Mark every student first: with that many unsaved marks, each further tap is the most work.
  await page.getByRole('button', { name: 'Expand attendance filters and summary' }).click();
  await page.getByRole('button', { name: 'All Present' }).click();
  await slowDown(page);
  return page;
}

/** Taps a student. Gives the milliseconds until the new mark is on the screen, and how many rows changed. */
function tap() {
  const students = [...document.querySelectorAll('button')].filter((one) => one.textContent.includes('Roll No'));
  const rows = new Set<unknown>();
  const watch = new MutationObserver((changes) => {
    for (const { target } of changes) for (const one of students) if (one.contains(target)) rows.add(one);
  });
  watch.observe(document.body, { subtree: true, childList: true, attributes: true, characterData: true });
  const [row] = students;
  const before = row?.textContent;
  const began = performance.now();
  row?.click();
  return new Promise<{ time: number; rows: number }>((done) => {
    const look = () => {
      if (row?.textContent === before) return requestAnimationFrame(look);
      // The first task after a frame runs once the frame is drawn.
      const { port1, port2 } = new MessageChannel();
      port1.onmessage = () => {
        watch.disconnect();
        done({ time: performance.now() - began, rows: rows.size });
      };
      port2.postMessage(null);
    };
    requestAnimationFrame(look);
  });
}

export async function bench(): Promise<Measure[]> {
  const [school, browser] = await Promise.all([serve('dist', { classSize: 1000 }), launch()]);
  try {
    const long = await openRegister(browser, school.url, 'teacher');
    const short = await openRegister(browser, school.url, 'twoschools');
    const taps: Record<'long' | 'short', Awaited<ReturnType<typeof tap>>[]> = { long: [], short: [] };
    for (let round = 0; round < ROUNDS; round++) {
      taps.short.push(await short.evaluate(tap));
      taps.long.push(await long.evaluate(tap));
    }
    const [ours, theirs] = [taps.long, taps.short].map((row) => median(row.map(({ time }) => time))) as [
      number,
      number,
    ];
    const rows = Math.max(...taps.long.map((one) => one.rows));
    return [
      {
        name: `a tap in a register of 1,000 at a quarter of the speed: at most ${LIMIT} times as long as among twelve, one row drawn anew`,
        fine: ours <= LIMIT * theirs && rows === 1,
        lines: [`${Math.round(ours)} ms, among twelve students ${Math.round(theirs)} ms; ${rows} row drawn`],
      },
    ];
  } finally {
    await browser.close();
    school.stop();
  }
}
