// The school's events, from the principal who adds them to the student who reads them.
import assert from 'node:assert/strict';
import type { Page } from 'playwright-core';
import { button, fillLogin, journey, openTab, press, seePassing, sendOff, signIn, signOut } from './app.mts';

const openCalendar = (page: Page) => openTab(page, 'Calendar');
/**
 * A locator finds its element anew at each use, so one taken before sign-in still works after the
 * form has closed and opened again.
 */
const titleOf = (page: Page) => page.getByPlaceholder('Event title');
/** Presses the 12th of the month at its corner, since events fill its middle. */
const openDay = (page: Page) => button(page, /^Add event on \w+ 12, /).click({ position: { x: 6, y: 6 } });
const refresh = (page: Page) => button(page, 'Refresh').click();

journey('a student sees what the principal adds, also after a refresh that failed', async (page) => {
  await signIn(page, 'principal');
  await openCalendar(page);
  await press(page, /, today/);
  await page.getByPlaceholder('Event title').fill('Chess evening');
  await page.getByRole('radio', { name: 'Sports' }).click();
  await press(page, 'Create Event');
  await page.getByText('Chess evening').waitFor();

  await signOut(page);
  await press(page, 'Sign in with a different account');
  await fillLogin(page, 'student');
  await openCalendar(page);
  await page.getByText('Chess evening').waitFor();

  // Every GraphQL request fails from here on, so the event seen next can't come from a new answer.
  // The route must go before the second refresh, or that one would fail too.
  await page.route('**/graphql', (route) => route.abort());
  // The failure shows in a note over the page, while the saved events stay.
  await seePassing(page, 'Refresh Failed', refresh(page));
  await page.getByText('Chess evening').waitFor();
  await page.unroute('**/graphql');
  await seePassing(page, 'Refreshed', refresh(page));
  await page.getByText('Chess evening').waitFor();
});

journey('an event that is being saved stands in its form until the school has it', async (page) => {
  // Does nothing until the handler below has caught the creation and put its own resolver here.
  // Calling it earlier would release nothing, and the request would then wait without end.
  let save = () => {};
  await page.route('**/graphql', async (route) => {
    // Holds back the creation alone. Other operations go on at once, so the calendar can still
    // load.
    if (route.request().postDataJSON().operationName === 'CreateCalendarEvent')
      await new Promise<void>((go) => {
        save = go;
      });
    await route.continue();
  });
  const title = titleOf(page);
  await signIn(page, 'principal');
  await openCalendar(page);
  await page.goto('/(principalScreen)/calendar');
  await openDay(page);
  await title.fill('Race');
  await sendOff(page, 'Create Event', 'CreateCalendarEvent');
  await press(page, 'Close');
  await openDay(page);
  await page.getByText('This is being sent').waitFor();
  // The title is locked while the event is on its way. If the field took this key, the value would
  // be "Races".
  await title.press('s');
  assert.equal(await title.inputValue(), 'Race');
  save();
  await page.getByRole('button', { name: /Race/ }).first().waitFor();
  await page.getByText('This is being sent').waitFor({ state: 'detached' });
  // Once the school has the event, the form must be empty, or the next press on Create Event could
  // add the race twice.
  assert.equal(await title.inputValue(), '');
});

journey('an event that fails after its writer has left stands in the form again, also after a reload', async (page) => {
  // Ties the failure to the moment after Close. Without it the request could fail while the form
  // is still open, which is another case.
  const left = Promise.withResolvers<void>();
  await page.route('**/graphql', async (route) => {
    if (route.request().postDataJSON().operationName !== 'CreateCalendarEvent') return route.continue();
    await left.promise;
    await route.abort();
  });
  await signIn(page, 'principal');
  await openCalendar(page);
  await page.goto('/(principalScreen)/calendar');
  await openDay(page);
  await titleOf(page).fill('Race');
  await sendOff(page, 'Create Event', 'CreateCalendarEvent');
  await press(page, 'Close');
  left.resolve();
  await page.getByText(/^No connection/).waitFor();
  // The second attempt below needs a working line, so the failing route goes before the reload.
  await page.unroute('**/graphql');

  await page.reload();
  await openDay(page);
  // Polls the first input of the page, since the saved title may come back a moment after the form
  // appears. A single read could find it still empty.
  await page.waitForFunction(() => document.querySelector('input')?.value === 'Race');
  await press(page, 'Create Event');
  await page.getByText('Race').first().waitFor();
  await openDay(page);
  assert.equal(await titleOf(page).inputValue(), '');
});
