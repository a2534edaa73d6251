// Homework and assignments from the teacher to the student and on to the parent, with a connection that breaks.
import assert from 'node:assert/strict';
import type { Locator, Page } from 'playwright-core';
import { button, choose, close, handOver, intercept, journey, press, scrollOn, signIn, turnClock } from './app.mts';

/**
 * Filling replaces what stands in the field, so a title that is already there needn't be cleared
 * first.
 */
const type = (page: Page, field: string, text: string) => page.getByRole('textbox', { name: field }).fill(text);
/** Presses a button that opens the browser's file chooser, and chooses files there. */
async function attach(control: Locator, ...names: string[]) {
  // The wait for the chooser begins together with the click. If it began after the click, the
  // event could be over already and the test would hang.
  const [chooser] = await Promise.all([control.page().waitForEvent('filechooser'), control.click()]);
  await chooser.setFiles(
    names.map((name) => ({ name, mimeType: 'application/pdf', buffer: Buffer.from(`%PDF ${name}`) })),
  );
}

journey('a student hands in homework once, though the line drops, and the parent sees it', async (page) => {
  await signIn(page, 'teacher');
  await press(page, /^Homework/);
  await press(page, 'Add homework');
  // Sent while the form is still empty, to see that the app names the missing field and keeps the
  // form open for the steps that follow.
  await press(page, 'Add Homework');
  await close(page, 'Error', 'Please fill in the classId field');
  await choose(page, 'Class *', 'Class 8');
  await choose(page, 'Section *', 'A');
  await choose(page, 'Subject *', 'Mathematics');
  await type(page, 'Title *', 'Draw a circle');
  await type(page, 'Description *', 'With a pair of compasses');
  await type(page, 'Points *', '10');
  await attach(button(page, 'Select File'), 'Circle.pdf');
  await close(page, 'Success', 'Homework files uploaded successfully!');
  await press(page, 'Add Homework');
  await close(page, 'Success', 'Homework added successfully!');
  await page.getByRole('heading', { name: 'Draw a circle' }).waitFor();

  await handOver(page, 'student');
  await press(page, /^Homework/);
  await page.getByText('Draw a circle').waitFor();
  // As with the file chooser, the download is awaited from before the press, so a quick one isn't
  // missed.
  const [download] = await Promise.all([page.waitForEvent('download'), press(page, /^Download .*Circle.pdf/)]);
  assert.match(download.suggestedFilename(), /Circle.pdf.pdf$/);
  await close(page, 'Download Complete', /has been downloaded successfully!$/);

  // The connection breaks before the files are stored.
  const phone = page.context();
  const handIn = () =>
    attach(page.getByRole('button', { name: 'Submit Homework' }).first(), 'page 1.pdf', 'page 2.pdf');
  // Offline before the files are chosen, so this attempt can't reach the school and leaves nothing
  // there. The message differs from the one for a lost answer further down.
  await phone.setOffline(true);
  await handIn();
  await close(page, 'Error', /^No connection/);
  await phone.setOffline(false);

  // Then the connection breaks after the school has stored the files, and before the phone gets the answer.
  await intercept(page, 'SubmitDailyHomework', async (route) => {
    // The order matters: the fetch carries the files to the school and waits until it has
    // answered, and only then is the line cut and the app's own request aborted. Aborting first
    // would repeat the case above, with nothing stored.
    await route.fetch();
    await phone.setOffline(true);
    await route.abort();
  });
  await handIn();
  await close(page, 'Not confirmed', /^No answer came/);
  await phone.setOffline(false);

  await handOver(page, 'parent');
  await page.getByRole('button', { name: 'Search app features' }).first().click();
  await type(page, 'Feature search', 'homework');
  await press(page, 'Open Homework');
  await press(page, 'Choose a student');
  await page.getByRole('radio', { name: /^Aayush Thapa/ }).click();
  await press(page, /View Homework/);
  await press(page, /Draw a circle/);
  // Nothing is handed in again after the unconfirmed attempt, so the files the parent sees come
  // from that one. Exactly one button for each file shows that they were stored, and stored once.
  // The names come back with a hyphen in place of the space.
  for (const name of [/page-1.pdf$/, /page-2.pdf$/]) {
    await button(page, name).waitFor();
    assert.equal(await page.getByRole('button', { name }).count(), 1);
  }
});

journey('a new title changes nothing else of an assignment for two sections', async (page) => {
  await signIn(page, 'staff');
  await press(page, /^Assignments/);
  // The text of an assignment's whole card, with its buttons and its file.
  const card = (title: string) =>
    page.getByRole('heading', { name: title }).locator('xpath=ancestor::*[.//button][1]').innerText();
  await page.getByText('Section: A, B').first().waitFor();
  const before = await card('Library rules');
  // Makes sure that the card really shows the subject, the due date and the file, or the
  // comparison at the end would prove little. The s flag lets the dots run across the line breaks
  // of the card's text.
  assert.match(before, /Subject: Local Curriculum.*Due: .*Sheet 15.pdf/s);
  await press(page, 'Edit assignment Library rules');
  await type(page, 'Title *', 'Reading room');
  await press(page, 'Update Assignment');
  await close(page, 'Success', 'Assignment updated successfully!');
  await page.getByRole('heading', { name: 'Reading room' }).waitFor();
  // Apart from the title, the card's whole text must be the same as before, so a section, date or
  // file lost in the update would show up here.
  assert.equal(await card('Reading room'), before.replace('Library rules', 'Reading room'));
});

journey('a deleted homework is gone from every page, and no other stands twice', async (page) => {
  await signIn(page, 'teacher');
  await press(page, /^Homework/);
  const titles = page.getByRole('heading', { name: /^Exercise/ });
  /** Scrolls down until it has seen so many homeworks, and gives their titles. */
  async function scroll(count: number) {
    // Collects titles over the whole scroll, since one look at the page needn't show them all.
    const seen = new Set<string>();
    await scrollOn(page, titles, async () => {
      const now = await titles.allInnerTexts();
      // Within one look no title may stand twice. The set above would hide such a repeat, so it is
      // checked on the list itself.
      assert.equal(new Set(now).size, now.length);
      for (const title of now) seen.add(title);
      return seen.size === count;
    });
    return seen;
  }
  const all = await scroll(25);
  await press(page, 'Delete homework Exercise 8.4');
  await press(page, 'Delete');
  await close(page, 'Success', 'Homework deleted successfully!');
  await button(page, 'Delete homework Exercise 8.4').waitFor({ state: 'detached' });
  // The second count has to start from the top again, and the wait for the first exercise tells
  // that the list has arrived there.
  await page.mouse.wheel(0, -10_000);
  await titles.getByText('Exercise 4.1').waitFor();
  // 25 titles before and 24 after must differ by the deleted one alone. If another homework had
  // been skipped where two pages meet, it would be in the difference too, or the second scroll
  // would never reach 24.
  assert.deepEqual(all.difference(await scroll(24)), new Set(['Exercise 8.4']));
});

journey('an assignment closes at midnight in Kathmandu', async (page) => {
  await signIn(page, 'student');
  await press(page, /^Assignments/);
  const closed = page.getByRole('button', { name: 'Due Date Passed' });
  await page.getByText('Family tree').waitFor();
  assert.equal(await closed.count(), 1);
  // One minute before midnight the count is still 1, and at 00:00 a second button appears. The
  // index 1 below counts from zero, so it stands for that second one.
  await turnClock(page, '2027-01-05T23:59');
  assert.equal(await closed.count(), 1);
  await turnClock(page, '2027-01-06T00:00');
  await closed.nth(1).waitFor();
  await press(page, /^Family tree.*Overdue/);
  await page.getByText('The due date for this assignment has passed. Submission is no longer available.').waitFor();
});
