/*
 * Spoils the school server's answers in several ways and checks that the teacher's home recovers
 * from each. The journey signs in on a healthy server; then, for each kind of damage, it routes
 * the GraphQL answers through a change, reloads, removes the route and presses "Try Again" until
 * no such button is left. The route must go first, or the retries would be spoiled too.
 */
import assert from 'node:assert/strict';
import type { Page } from 'playwright-core';
import { journey, signIn } from './app.mts';

const OPEN = ['MobileLogin', 'RefreshTokens'];
type Answer = { data?: object };

/** Replaces every answer of the school server by what `change` makes of it. */
const garble = (page: Page, change: (answer: Answer) => unknown) =>
  page.route('**/graphql', async (route) => {
    // These operations keep their real answers, so that the damage meets a page that stays signed
    // in.
    if (OPEN.includes(route.request().postDataJSON().operationName)) return route.continue();
    const answer = change(await (await route.fetch()).json());
    // A string goes out as it is, so the empty text and the HTML arrive as invalid JSON.
    await route.fulfill({
      contentType: 'application/json',
      body: typeof answer === 'string' ? answer : JSON.stringify(answer),
    });
  });

/** Changes every list in an answer. */
const lists = (value: unknown, change: (list: unknown[]) => unknown): unknown => {
  // Inner lists are changed first: with gaps, [[1]] becomes [null, [null, 1, null], null].
  if (Array.isArray(value)) return change(value.map((one) => lists(one, change)));
  if (!value || typeof value !== 'object') return value;
  return Object.fromEntries(Object.entries(value).map(([name, part]) => [name, lists(part, change)]));
};

const answers: [string, (answer: Answer) => unknown][] = [
  ['no word', () => ''],
  ['a web page', () => '<html>Bad gateway</html>'],
  ['no data', () => ({ data: null })],
  ['errors alone', () => ({ errors: [{ message: 'Broken' }] })],
  ['nothing', ({ data = {} }) => ({ data: Object.fromEntries(Object.keys(data).map((name) => [name, null])) })],
  ['lists with gaps', (answer) => lists(answer, (list) => [null, ...list, null])],
  ['texts in place of lists', (answer) => lists(answer, () => 'none')],
];

journey('the app survives every kind of broken answer, and recovers', async (page) => {
  const again = page.getByRole('button', { name: 'Try Again' });
  await signIn(page, 'teacher');
  await page.getByText('Teacher Dashboard').waitFor();
  for (const [name, change] of answers) {
    await garble(page, change);
    await page.reload();
    // Both may show at once, and without `first` two matches would fail the wait.
    await page.getByText('Teacher Dashboard').or(again).first().waitFor();
    await page.waitForTimeout(500);

    // With `wait`, handlers that still run are finished before the retries begin.
    await page.unrouteAll({ behavior: 'wait' });
    const end = Date.now() + 60_000;
    while (await again.count()) {
      assert(Date.now() < end, `It stays broken after ${name}`);
      // This button may be gone by now, since another one may have loaded its part of the page too.
      await again.first().press('Enter', { timeout: 500 }).catch(String);
    }
    await page.getByText('Teacher Dashboard').waitFor();
  }
});
