// On a bad line an answer may come when a finger is already moving to a button. That button must not move then.
import assert from 'node:assert/strict';
import { describe } from 'node:test';
import type { Locator, Page } from 'playwright-core';
import { button, journey, press, signIn, waitForCard } from './app.mts';

/**
 * The general type for performance entries lacks the fields of a layout shift, so they are added
 * here.
 */
type Shift = PerformanceEntry & { value: number; hadRecentInput: boolean; sources: { node?: HTMLElement }[] };

/** Delays every answer by more than a second, or lets it fail after that time. Signing in stays quick. */
const slow = (page: Page, fails = false) =>
  page.route('**/graphql', async (route) => {
    // The pattern goes by part of the operation's name, so "MobileLogin" and "RefreshTokens" pass
    // at once, and so does any other name with one of the two words in it.
    if (/Login|Tokens/.test(route.request().postDataJSON().operationName)) return route.continue();
    // Browsers excuse shifts within half a second of a tap. An answer after 1.2 seconds falls
    // outside that time, so a shift it causes is counted even after "Refresh" was pressed.
    await page.waitForTimeout(1200);
    // The page may be closed, or the route removed, while the delay runs. The error is swallowed
    // because nobody is left to handle it.
    await (fails ? route.abort() : route.continue()).catch(() => {});
  });

/** Fails if something on the page moves by itself within five seconds, as the browser measures it. */
async function expectStill(page: Page, when: string) {
  // This runs inside the page and counts only shifts from now on. The text of the elements that
  // moved is kept, cut to 40 characters, so that a failure says what jumped.
  const moved = await page.evaluate(async () => {
    const found: { value: number; what: string }[] = [];
    new PerformanceObserver((list) => {
      for (const { value, hadRecentInput, sources } of list.getEntries() as Shift[])
        if (!hadRecentInput)
          found.push({ value, what: sources.map(({ node }) => node?.textContent?.slice(0, 40)).join() });
    }).observe({ type: 'layout-shift' });
    await new Promise((done) => setTimeout(done, 5000));
    return found;
  });
  // The shifts are added up, so many small ones can fail together: 0.004 and 0.005 pass with
  // 0.009, while 0.006 and 0.005 fail with 0.011.
  const sum = moved.reduce((total, { value }) => total + value, 0);
  assert.ok(sum <= 0.01, `${when}: ${sum.toFixed(3)} ${JSON.stringify(moved)}`);
}

// Three at a time: with more, a busy machine would be so slow that a screen gives up waiting for its answers.
describe('nothing moves while answers come, nor when a refresh fails late', { concurrency: 3 }, () => {
  for (const [what, login, address] of [
    ['the home', 'student'],
    ['the home', 'parent'],
    ['the home', 'teacher'],
    ['the home', 'staff'],
    ['the home', 'principal'],
    ['the home', 'admin@kelvra.example'],
    ['the home', 'management'],
    ['a list below filters', 'student', '/(mainScreen)/library'],
    ['a list of cards with a question each', 'parent', '/(parentScreen)/attendance'],
    ['a record', 'student', '/(mainScreen)/fee'],
    ['a form with choices', 'teacher', '/(teacherScreen)/homeVisits'],
    ['the calendar', 'student', '/(mainScreen)/calendar'],
  ] as const)
    journey(`${what} of "${login}"`, async (page) => {
      // Without an address the home itself is tested, so the line must be slow before the sign-in.
      // Otherwise the home loads quickly first, and only the screen opened by its address is
      // slowed down.
      if (!address) await slow(page);
      await signIn(page, login);
      await page.waitForURL('/');
      if (address) {
        await slow(page);
        await page.goto(address);
      }
      await expectStill(page, 'while answers come');
      // Requests may still be waiting in the first delay, and their errors are ignored. From here
      // on answers fail after the delay and do not arrive.
      await page.unrouteAll({ behavior: 'ignoreErrors' });
      await slow(page, true);
      await press(page, 'Refresh');
      await expectStill(page, 'after a failed refresh');
      // This shows that the refresh did fail. Without it the test would also pass if the press had
      // sent nothing.
      await button(page, 'Try Again').waitFor();
    });
});

/** Fails if an element has moved after `change`. */
async function expectInPlace(found: Locator, change: () => Promise<unknown>) {
  // Place and size are compared exactly. An element that is not visible has no box, and two
  // missing boxes would be equal, so callers must wait for the element first.
  const place = await found.boundingBox();
  await change();
  assert.deepEqual(await found.boundingBox(), place);
}

journey('"Next month" of the academic calendar stays under the finger while the month changes', async (page) => {
  await signIn(page, 'student');
  await page.waitForURL('/');
  await slow(page);
  await page.goto('/(mainScreen)/academicCalendar');
  const next = button(page, 'Next month');
  await next.waitFor();
  // The change is measured in two parts, once when the loading text comes and once more when it
  // goes, because the button could be pushed down and then return.
  await expectInPlace(next, async () => {
    await next.click();
    await page.getByText('Loading events...').waitFor();
  });
  await expectInPlace(next, () => page.getByText('Loading events...').waitFor({ state: 'detached' }));
});

journey('the messages of a refused sign-in and of a lost line move nothing on the page', async (page) => {
  await page.goto('/auth/login');
  const remember = page.getByRole('checkbox', { name: 'Remember me' });
  // The form must have come to rest before its place is taken, or its own rise would count as a
  // movement.
  await waitForCard(page);
  await expectInPlace(remember, async () => {
    await press(page, 'Sign In');
    await page.getByText('Please fill in all fields').waitFor();
    // The form shakes, and must come to rest in its old place.
    await page.clock.runFor(1000);
  });
  const offline = page.getByText('Offline — showing saved data');
  await expectInPlace(remember, async () => {
    // The notice about the lost line is awaited inside the measured step, so the second
    // measurement is made while it is showing.
    await page.context().setOffline(true);
    await offline.waitFor();
  });
  await page.context().setOffline(false);
  await offline.waitFor({ state: 'detached' });
  await signIn(page, 'teacher');
  const tile = button(page, 'Seat Plan');
  await tile.waitFor();
  await expectInPlace(tile, async () => {
    await page.context().setOffline(true);
    await offline.waitFor();
  });
});

journey('a driver who touches "Start" again and again marks no child and ends no journey', async (page) => {
  await signIn(page, 'staff');
  await press(page, 'Transport');
  // Recording starts only now, with the transport screen already opened. Requests without a body
  // give null, hence the question mark.
  const sent: string[] = [];
  page.on('request', (request) => sent.push(request.postDataJSON()?.operationName));
  const start = button(page, 'Start Route 1: Koteshwor');
  await start.waitFor();
  const { x = 0, y = 0, width = 0, height = 0 } = (await start.boundingBox()) ?? {};
  // Raw touches go to a fixed point of the screen. A normal click would look for the button again
  // each time, but a finger stays where it is when something else appears beneath it.
  const finger = await page.context().newCDPSession(page);
  const marks = page.getByRole('radio', { name: /^ABSENT / });
  // The counter goes down only in rounds that end with the children's choices on the screen. It
  // stays at 5 while the journey is still starting, and then runs 4, 3, 2, 1, 0, so at least four
  // more touches land after the choices have appeared.
  for (let more = 5; more > 0; more -= Number((await marks.count()) > 0)) {
    const touchPoints = [{ x: x + width / 2, y: y + height / 2 }];
    await finger.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints });
    await finger.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
    await page.waitForTimeout(150);
  }
  assert.deepEqual(
    sent.filter((name) => /^(Mark|Complete)/.test(name)),
    [],
  );
  // A deliberate press must work afterwards. Otherwise a screen that ignores every touch would
  // pass the check above too.
  await marks.first().click();
  await marks
    .first()
    .and(page.getByRole('radio', { checked: true }))
    .waitFor();
});
