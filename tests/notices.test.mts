// A notice to one class, written while the connection breaks, and who gets to read it.
import assert from 'node:assert/strict';
import type { Page } from 'playwright-core';
import {
  button,
  choose,
  close,
  decide,
  handOver,
  intercept,
  journey,
  press,
  scrollOn,
  seePassing,
  signIn,
  waitForCategory,
} from './app.mts';

/**
 * The name matches any part of a field's label without regard to case, and `fill` replaces
 * whatever the field held before. If two text boxes matched, Playwright would fail instead of
 * picking one.
 */
const type = (page: Page, field: string, text: string) => page.getByRole('textbox', { name: field }).fill(text);

journey('a notice to Class 8 A goes out once, and reaches its students and parents alone', async (page) => {
  await signIn(page, 'principal');
  await press(page, /^Send\s*Notice/);
  // Wait for the form, since the tile that leads here has the same name as the form's button.
  await page.getByRole('textbox', { name: 'Title' }).waitFor();
  await press(page, 'Send Notice');
  await close(page, 'Missing details', 'Please fill in the notice title and content.');
  await type(page, 'Title', 'Trip to Bhaktapur');
  await type(page, 'Content', 'Bring water and a hat.');
  await page.getByRole('checkbox', { name: 'Specific Class' }).click();
  await waitForCategory(page);
  await press(page, 'Send Notice');
  await close(page, 'Select class', 'Please add at least one class and section.');
  await choose(page, 'Class', 'Class 8');
  await choose(page, 'Section', 'A');
  await press(page, 'Add Class Section');
  // Class 7 is chosen, but not added. So nothing is sent until the person has decided about it.
  await choose(page, 'Class', 'Class 7');
  await choose(page, 'Section', 'A');
  // The reload comes between the choice and the attempt to send, so the refusal below also proves
  // that the unfinished choice of Class 7 outlives a restart of the page.
  await page.reload();
  await button(page, 'Class, Class 7').waitFor();
  await press(page, 'Send Notice');
  await close(page, 'Select class', /^Class 7 - A is chosen, but not added yet/);
  await press(page, 'Add Class Section');
  // Class 7 has to be gone before the notice is sent, since the last part of this test expects
  // that a student of that class can't find the notice.
  await press(page, 'Remove Class 7 - A');
  await page.getByText('Class 7 - A').waitFor({ state: 'detached' });
  await page.getByText('Class 8 - A').waitFor();

  // The connection breaks after the school has stored the notice, and before the phone gets the answer.
  const phone = page.context();
  // `route.fetch` lets the request reach the school, and only its answer is dropped. The phone
  // goes offline before the abort, so the app has no connection by the time it learns of the
  // failure.
  await intercept(page, 'CreateNotice', async (route) => {
    await route.fetch();
    await phone.setOffline(true);
    await route.abort();
  });
  await press(page, 'Send Notice');
  await close(page, 'Not confirmed', /^No answer came/);
  await phone.setOffline(false);
  await press(page, 'Send Notice');
  // `decide` isn't awaited on its own. Its promise is handed over, so the watch for "Notice sent"
  // can begin while the question is still being answered.
  await seePassing(page, 'Notice sent', decide(page, 'Send again?', 'Only Once'));

  const trip = page.getByRole('button', { name: /Trip to Bhaktapur/ });
  await page.goto('/(principalScreen)/notices');
  await trip.first().waitFor();
  // `count` doesn't wait, so it is only meaningful after the wait above. A notice stored by both
  // attempts would give 2 here.
  assert.equal(await trip.count(), 1);

  await handOver(page, 'student');
  await press(page, 'Notifications');
  await trip.last().waitFor();
  await page.getByRole('radio', { name: 'Fees' }).click();
  await page.getByText('No Notifications').waitFor();

  await handOver(page, 'parent');
  await page.getByRole('link', { name: 'See all notices' }).click();
  await page.getByText("Stay informed about your child's school").waitFor();
  await trip.last().waitFor();

  await handOver(page, 'classseven');
  await press(page, 'Notifications');
  await page
    .getByRole('button', { name: /Bring sports dress.*Classes 6 to 8/ })
    .last()
    .waitFor();
  // The older notice for Classes 6 to 8 had to show first. Without that wait, a list that is still
  // loading would also give 0, and the test would pass for the wrong reason.
  assert.equal(await trip.count(), 0);
});

journey('a list of notices loads to its end, and counts each notice once', async (page) => {
  await signIn(page, 'classseven');
  await press(page, 'Notifications');
  await page.getByText('12', { exact: true }).waitFor();
  const lunches = page.getByText(/^Lunch of week/);
  // The exact match matters: "Lunch of week 1" is also the beginning of "Lunch of week 10", which
  // would otherwise match as well.
  await scrollOn(page, lunches, () => page.getByText('Lunch of week 1', { exact: true }).isVisible());
  await page.mouse.wheel(0, -20_000);
  // The total is 12 before the scrolling and must be 36 after it. A notice that came with two
  // pages and was counted twice would lead to another number.
  await page.getByText('36', { exact: true }).waitFor();
});
