// A post with pictures and a question, written while the connection breaks, and what its readers do with it.
import assert from 'node:assert/strict';
import { readFileSync } from 'node:fs';
import type { Page } from 'playwright-core';
import { button, close, decide, handOver, intercept, journey, press, signIn } from './app.mts';

/**
 * The exact name keeps "Title" or "Content" from also matching a longer label that contains the
 * word.
 */
const type = (page: Page, field: string, text: string) =>
  page.getByRole('textbox', { name: field, exact: true }).fill(text);
const openFeed = (page: Page) => page.getByText('Feed', { exact: true }).last().click();
const photo = (name: string) => ({
  name,
  mimeType: 'image/jpeg',
  buffer: readFileSync(new URL(`../assets/${name}`, import.meta.url)),
});
/** Presses a button that opens the browser's file chooser, and chooses photos there. */
async function choosePhotos(page: Page, button: string, ...names: string[]) {
  // The wait for the chooser must begin before the press. If the press came first, the event could
  // pass before anyone listens, and the wait would run out.
  const [chooser] = await Promise.all([page.waitForEvent('filechooser'), press(page, button)]);
  await chooser.setFiles(names.map(photo));
}
/** Waits until the page has really loaded `count` pictures, and not only kept room for them. */
async function areDrawn(page: Page, count: number) {
  // The function runs in the browser and can't see this file's variables, so the count is handed
  // over as an argument. A picture that hasn't loaded has a natural width of 0. The number must
  // match exactly, so a picture too many fails as well.
  await page.waitForFunction(
    (wanted) =>
      [...document.querySelectorAll<HTMLImageElement>('img[src*="/files/newsfeed/"]')].filter((one) => one.naturalWidth)
        .length === wanted,
    count,
  );
}

journey('a post with two pictures and a question goes out once, is answered, and corrected', async (page) => {
  await signIn(page, 'teacher');
  await openFeed(page);
  await press(page, 'Share news with your school...');
  await type(page, 'Title', 'Our mountains');
  await type(page, 'Content', 'Look closely at both pictures.');
  await page.getByRole('tab', { name: 'Questions' }).click();
  // The first of two attempts that the form must refuse: here the question has no text, and
  // further down no option is marked as correct.
  await press(page, 'Submit');
  await close(page, 'Question title is required');
  await type(page, 'Question Text', 'Which one is higher?');
  await choosePhotos(page, 'Upload Question Images', 'school2.jpg', 'school4.jpeg');
  await close(page, 'Success');
  await areDrawn(page, 2);
  await type(page, 'Option 1', 'Machhapuchhre');
  await type(page, 'Option 2', 'Annapurna');
  await press(page, 'Submit');
  await close(page, 'At least one option must be correct');
  await page.getByRole('radio', { name: 'Option 2 is correct' }).click();
  await type(page, 'Solution', 'By 1,098 metres.');

  // The connection breaks after the school has stored the post, and before the phone gets the answer.
  const phone = page.context();
  await intercept(page, 'CreateNewsfeed', async (route) => {
    // The post must go through while the line still works. Going offline before the abort keeps
    // the app from looking up whether the post arrived, so it has to say "Not confirmed".
    await route.fetch();
    await phone.setOffline(true);
    await route.abort();
  });
  await press(page, 'Submit');
  await close(page, 'Not confirmed');
  await phone.setOffline(false);
  // Without this, the second Submit would meet the same handler and cut the line again.
  await page.unrouteAll();
  assert.equal(await page.getByRole('textbox', { name: 'Title', exact: true }).inputValue(), 'Our mountains');
  await press(page, 'Submit');
  // The school already has the post from the first attempt, so "Only Once" must leave it at that
  // one. The count below would be 2 if it had gone out again.
  await decide(page, 'Send again?', 'Only Once');
  await close(page, 'Post saved');
  // The readers further down use this locator too, and after the principal's correction it must
  // find nothing.
  const text = page.getByText('Look closely at both pictures.', { exact: true });
  await text.waitFor();
  assert.equal(await text.count(), 1);

  await handOver(page, 'student');
  await openFeed(page);
  await text.waitFor();
  await areDrawn(page, 2);
  // The teacher marked option 2, Annapurna, as correct, so this answer must show as wrong.
  await page.getByRole('radio', { name: 'Machhapuchhre' }).click();
  await page.getByLabel('Wrong').waitFor();
  await press(page, /^Like 0/);
  // The colon ends the number, so a post with 10 likes doesn't match.
  await button(page, /^Like 1:/).waitFor();
  await page.getByRole('button', { name: 'Comments 0' }).first().click();
  await page.getByText('No comments available').waitFor();
  await type(page, 'Comment', 'I was so sure!');
  await press(page, 'Post');
  await press(page, /^Comments 1:/);
  await page.getByText('I was so sure!').waitFor();

  await handOver(page, 'principal');
  await openFeed(page);
  await text.waitFor();
  // Takes the topmost post, so this relies on the new post standing first in the feed.
  await page.getByRole('button', { name: 'Post options' }).first().click();
  await press(page, 'Edit');
  await type(page, 'Content', 'Look closely at the snow.');
  await press(page, 'Submit');
  await close(page, 'Saved.');
  await page.getByText('Look closely at the snow.', { exact: true }).waitFor();
  assert.equal(await text.count(), 0);
  // Pictures, likes and comments are still there after the correction.
  await areDrawn(page, 2);
  await button(page, /^Like 1:/).waitFor();
  await button(page, /^Comments 1:/).waitFor();
  await page.getByRole('button', { name: 'Post options' }).first().click();
  await press(page, 'Delete');
  await close(page, 'Post deleted.');
  // The question must disappear together with the post it belongs to.
  await page.getByText('Which one is higher?').waitFor({ state: 'detached' });
});
