// What becomes of a message whose answer is lost, or whose writer changes their mind.
import assert from 'node:assert/strict';
import type { Page } from 'playwright-core';
import { button, close, intercept, journey, press, seePassing, select, signIn, waitForCategory } from './app.mts';

const type = (page: Page, field: string, text: string) => page.getByRole('textbox', { name: field }).fill(text);

/** Lets the requests of an operation reach the school, and loses the answers. */
const lose = (page: Page, operation: string) =>
  intercept(page, operation, async (route) => {
    // The order matters: the school must have handled the request before the page sees it fail.
    // With the abort alone, nothing would be stored and there would be nothing to recognise.
    await route.fetch();
    await route.abort();
  });

journey(
  'a message that has arrived is recognised, though the school stores it in capitals and with other blanks',
  async (page) => {
    await signIn(page, 'principal');
    await lose(page, 'CreateNotice');
    await press(page, /^Send\s*Notice/);
    await type(page, 'Title', 'Trip to Bhaktapur');
    // The line break is there on purpose. A comparison of the exact text would miss the notice
    // once the school has changed its blanks.
    await type(page, 'Content', 'Bring water.\nAnd a hat.');
    await page.getByRole('checkbox', { name: 'All Staff' }).click();
    await waitForCategory(page);
    // The answer is lost, so this success can come only from the app finding the notice at the
    // school by itself.
    await seePassing(page, 'Notice sent', press(page, 'Send Notice'));

    await lose(page, 'CreateTask');
    await page.goto('/(principalScreen)/tasks');
    await type(page, 'Task title', 'Buy chalk');
    await type(page, 'Description', 'White\nand blue');
    await press(page, 'Select Teacher');
    await press(page, /^Sita Sharma/);
    await press(page, 'Create Task');
    await close(page, 'Success', 'Task created.');
  },
  { otherwise: true },
);

journey('feedback that is cancelled before it has gone out is not sent', async (page) => {
  await signIn(page, 'parent');
  await press(page, 'Feedback');
  await press(page, 'Create New Feedback');
  await select(page, 'Select Category *').click();
  await page.getByRole('radio', { name: 'School Bus' }).click();
  await type(page, 'Description *', 'The bus passed our stop without a halt.');
  // Holds the query that the app makes after Submit and before it sends the feedback. Cancel is
  // pressed within this gap.
  const look = Promise.withResolvers<void>();
  let sent = 0;
  await intercept(page, 'MineFeedback', async (route) => {
    await look.promise;
    await route.continue();
  });
  await intercept(page, 'submitFeedback', async (route) => {
    // Counts and lets the request pass, so feedback that slips out after Cancel shows as 1 in the
    // last check.
    sent++;
    await route.continue();
  });
  await press(page, 'Submit');
  await press(page, 'Cancel');
  // The form must be gone before the query is released. Otherwise the app could go on to send
  // before Cancel has taken effect.
  await button(page, 'Submit').waitFor({ state: 'detached' });
  look.resolve();
  await page.getByText('You left before it went out.').waitFor();
  assert.equal(sent, 0);
});
