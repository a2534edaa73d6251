// How long the app takes to show its first picture, compared with an empty app, and with a full cache on the device.
import { readFileSync } from 'node:fs';
import { stripTypeScriptTypes } from 'node:module';
import { gzipSync } from 'node:zlib';
import type { Page } from 'playwright-core';
import { serve } from '../school/server.mts';
import { launch } from '../tests/browser.mts';
import { type Measure, median } from './measure.mts';

type Start = Awaited<ReturnType<typeof open>>;
const ROUNDS = 15;
const FULL_CACHE_BYTES = 20_000_000;
const MOST_KB = 650;
const MOST_TIMES_LATER = 3;

/** How many KB the page of an exported app loads before it can show anything, packed as servers send them. */
function loadedFirst(app: string) {
  const page = readFileSync(`${app}/index.html`, 'utf8');
  const files = [...page.matchAll(/<(?:script|link)\b[^>]* (?:src|href)="([^"]+\.(?:js|css))"/g)];
  return files.map(([, file]) => gzipSync(readFileSync(app + file)).length / 1000).reduce((sum, one) => sum + one);
}

/** Opens an app. Gives the milliseconds until the first picture, which is part of the page itself, and until the app's first text. */
async function open(page: Page, url: string) {
  await page.goto('about:blank');
  await page.goto(url, { waitUntil: 'commit' });
  return page.evaluate(async () => {
    const picture = new Promise<number>((done) => {
      new PerformanceObserver((list) => {
        const paint = list.getEntriesByName('first-contentful-paint')[0];
        if (paint) done(paint.startTime);
      }).observe({ type: 'paint', buffered: true });
    });
    const frame = () => new Promise<number>(requestAnimationFrame);
    while (!document.getElementById('root')?.textContent?.trim()) await frame();
    return { screen: await frame(), picture: await picture };
  });
}

/** The app's functions that save and read a text, as a script for a page without the app. */
const documents = `${stripTypeScriptTypes(readFileSync(new URL('../src/platform/documents.web.ts', import.meta.url), 'utf8'))}
Object.assign(globalThis, { readDocument, writeDocument });`;
declare const readDocument: typeof import('../src/platform/documents.web.ts').readDocument;
declare const writeDocument: typeof import('../src/platform/documents.web.ts').writeDocument;

/** Signs somebody in, and saves a cache of `size` bytes for that person. */
const fillCache = async (size: number) => {
  const data: Record<string, object> = { ROOT_QUERY: { __typename: 'Query' } };
  const words = 'The school opens on Sunday. '.repeat(8);
  for (let at = 0, length = 0; length < size; at++, length += 300)
    data[`Notice:${at}`] = { __typename: 'Notice', noticeId: String(at), title: `Notice ${at}`, content: words };
  sessionStorage.setItem('userDetails', JSON.stringify({ id: 'bench', role: 'Teacher' }));
  await writeDocument('query-cache', 'query-cache-persist.json', JSON.stringify({ owner: 'bench', data }));
};

/** How long the browser takes to read the saved cache without the app. */
const readCache = async () => {
  const began = performance.now();
  JSON.parse((await readDocument('query-cache', 'query-cache-persist.json')) ?? '');
  return performance.now() - began;
};

export async function bench(): Promise<Measure[]> {
  const [app, empty, browser] = await Promise.all([serve('dist'), serve('dist-empty'), launch()]);
  try {
    const page = await browser.newPage({ viewport: { width: 360, height: 800 } });
    const cpu = await page.context().newCDPSession(page);
    const starts: { app: Start; empty: Start }[] = [];
    const times: Record<'without' | 'full' | 'read', number[]> = { without: [], full: [], read: [] };
    // Open both once without measuring, so that the browser is warm for both.
    for (const { url } of [app, empty]) await open(page, url);

    await cpu.send('Emulation.setCPUThrottlingRate', { rate: 4 });
    for (let round = 0; round < ROUNDS; round++)
      starts.push({ empty: await open(page, empty.url), app: await open(page, app.url) });
    await cpu.send('Emulation.setCPUThrottlingRate', { rate: 1 });

    const withCache = async (size: number) => {
      // Fill the cache from a page without the app: the app signs this made-up person out as soon as it has started, and drops the cache.
      await page.goto(`${app.url}/api/ai/status`);
      await page.addScriptTag({ type: 'module', content: documents });
      await page.waitForFunction(() => 'writeDocument' in globalThis);
      await page.evaluate(fillCache, size);
      const read = await page.evaluate(readCache);
      return { read, screen: (await open(page, app.url)).screen };
    };
    for (let round = 0; round < ROUNDS; round++) {
      times.without.push((await withCache(0)).screen);
      const { read, screen } = await withCache(FULL_CACHE_BYTES);
      times.read.push(read);
      times.full.push(screen);
    }
    const later = median(times.full) - median(times.without);
    const read = median(times.read);
    const beside = (what: keyof Start, name: string, most: number): Measure => {
      // Compare the two of the same round, since a busy machine slows both.
      const ratio = median(starts.map((start) => start.app[what] / start.empty[what]));
      const [ours, theirs] = [
        median(starts.map(({ app }) => app[what])),
        median(starts.map(({ empty }) => empty[what])),
      ];
      return {
        name: `${name} at a quarter of the speed, next to an empty app: at most ${most} times`,
        fine: ratio <= most,
        lines: [`${Math.round(ours)} ms, empty app ${Math.round(theirs)} ms: ${ratio.toFixed(2)} times`],
      };
    };
    const size = Math.round(loadedFirst('dist'));
    return [
      beside('picture', 'first picture', 1.35),
      beside('screen', "the app's own first screen", 1.35),
      {
        name: `what the browser loads before it, gzipped: at most ${MOST_KB} KB`,
        fine: size <= MOST_KB,
        lines: [`${size} KB, empty app ${Math.round(loadedFirst('dist-empty'))} KB`],
      },
      {
        name: `first screen with a saved cache of 20 MB: later by at most ${MOST_TIMES_LATER} times what the browser needs to read it`,
        fine: later <= MOST_TIMES_LATER * read,
        lines: [`${Math.round(later)} ms later, read in ${Math.round(read)} ms: ${(later / read).toFixed(2)} times`],
      },
    ];
  } finally {
    await browser.close();
    app.stop();
    empty.stop();
  }
}
