// Teachers' observations of students, which parents read as long as the principal releases them, and visits to students' homes.
import assert from 'node:assert/strict';
import type { Locator, Page } from 'playwright-core';
import {
  asker,
  button,
  close,
  decide,
  handOver,
  intercept,
  journey,
  lookAgain,
  press,
  signIn,
  takePhone,
} from './app.mts';

/**
 * Without `exact`, a short name such as "Note" would also find every text box that has the word
 * somewhere in its label.
 */
const field = (page: Page, name: string) => page.getByRole('textbox', { name, exact: true });
/**
 * Playwright applies `exact` to strings alone, so patterns bring their own anchors. `last` picks
 * the latest match in the page, where several would otherwise make the click fail.
 */
const pick = (page: Page, name: string | RegExp) => page.getByRole('radio', { name, exact: true }).last().click();
/** Presses a button that opens the browser's file chooser, and chooses pictures there. */
async function attach(control: Locator, ...names: string[]) {
  // The wait has to be started before the click. If the click were awaited first, the chooser
  // could open before anyone listens, and the wait would run into its time limit.
  const [chooser] = await Promise.all([control.page().waitForEvent('filechooser'), control.click()]);
  await chooser.setFiles(names.map((name) => `assets/${name}`));
}
/** Waits for pictures that were really loaded. */
const pictures = (page: Page, count: number) =>
  page.waitForFunction(
    (count) => [...document.images].filter((one) => one.naturalWidth && one.src.includes('/files/')).length === count,
    count,
  );

/** Waits until the home shows. A test that opens another address earlier would interrupt the sign-in. */
const home = (page: Page) => button(page, 'Account menu').waitFor();

/**
 * The query below finds this observation by the word "kitchen", so the word must stay in the text.
 */
const NOTE = 'Helped in the kitchen, and says that nobody is at home before seven';
/**
 * The limit leaves room for more than one result, because the test must be able to see a second
 * copy if one was stored.
 */
const STORED = `{ getStudentObservations(page: 1, limit: 100, search: "kitchen") {
  observations { parentVisible student { studentId } attachments { fileId } }
} }`;

journey('an observation whose answer is lost is recorded once, and read as long as it is released', async (page) => {
  await signIn(page, 'teacher');
  await press(page, /^Observations/);
  await field(page, 'Search assigned students').fill('Aayush');
  await page.getByRole('radio', { name: /^Aayush Thapa/ }).waitFor();
  await lookAgain(page);
  await pick(page, /^Aayush Thapa/);
  // The next search must not change the chosen student.
  await field(page, 'Search assigned students').fill('Om');
  await page.getByRole('radio', { name: /^Om Rai/ }).waitFor();
  await pick(page, 'Attention');
  await field(page, 'Note').fill(NOTE);
  // Both pictures are given to one chooser. The form counts them as 2 of 4, and the same two are
  // looked for later in the stored record and on the parent's phone.
  await attach(page.getByRole('button', { name: 'Add Images' }), 'school2.jpg', 'school4.jpeg');
  await page.getByText('2/4').waitFor();

  // The observation is already stored when its answer is dropped. This is what makes the next
  // attempt risky: sent as something new, it would be recorded twice.
  await intercept(page, 'CreateStudentObservation', async (route) => {
    await route.fetch();
    await page.context().setOffline(true);
    await route.abort();
  });
  await press(page, 'Submit');
  await close(page, 'Not confirmed', /^No answer came/);
  // After an unconfirmed attempt the text must still be in the form, as the person needs it to try
  // again. It is cleared only after the confirmed one, which is checked further down.
  assert.equal(await field(page, 'Note').inputValue(), NOTE);
  await page.context().setOffline(false);
  // The double click stands for an impatient finger. Together with the lost attempt there are
  // three presses, and they must still end in a single record.
  await button(page, 'Submit').dblclick();
  await decide(page, 'Send again?', 'Only Once');
  await close(page, 'Saved', 'Observation recorded for principal review.');
  assert.equal(await field(page, 'Note').inputValue(), '');
  await page.getByText(NOTE).waitFor();
  const ask = await asker('principal');
  // The first result goes to `stored` and the rest to `others`. An empty `others` rules out a
  // duplicate, and if nothing was stored at all, reading `stored.student` throws.
  const [stored, ...others] = (await ask(STORED)).getStudentObservations.observations;
  assert.deepEqual(others, []);
  // This is Aayush, who was picked before the search was changed to "Om". A form that followed the
  // new search would have stored another student.
  assert.equal(stored.student.studentId, 'student-8-a-1');
  assert.equal(stored.attachments.length, 2);

  // The parent's own phone, which remembers what it has shown.
  const parent = await takePhone();
  await signIn(parent, 'parent');
  await home(parent);
  // Each call starts again from the home address, so the page is loaded anew and anything shown
  // early has to come from what the phone has kept.
  const read = async () => {
    await parent.goto('/');
    await press(parent, /^Observations/);
    await pick(parent, /^Aayush Thapa/);
    await pick(parent, 'Concern');
  };
  await read();
  // An observation that the parent may read has to appear first. `count` in the next step doesn't
  // wait, and would give 0 on a page that is still empty.
  await parent.getByText('Was tired in the first two lessons').first().waitFor();
  assert.equal(await parent.getByText(NOTE).count(), 0);

  await handOver(page, 'principal');
  await press(page, /^Observations/);
  await pick(page, /^Pending/);
  // The locator is looked up anew at each use. So the same constant serves twice: under "Pending"
  // to release the observation, and under "Visible" to withdraw it.
  const release = page.getByRole('switch', { name: 'Visible to the parents of Aayush Thapa' }).first();
  await page.getByText(NOTE).waitFor();
  await release.click();
  await page.getByText(NOTE).waitFor({ state: 'detached' });
  await read();
  await parent.getByText(NOTE).waitFor();
  await pictures(parent, 2);

  await pick(page, /^Visible/);
  await page.getByText(NOTE).waitFor();
  await release.click();
  await page.getByText(NOTE).waitFor({ state: 'detached' });
  // The parent's phone must not show the withdrawn observation, not even until the school answers.
  let answer = () => {};
  // The promise runs its function at once, so `answer` is already the real resolver when the route
  // is set up. Until it is called, the parent's request stays open.
  const held = new Promise<void>((done) => {
    answer = done;
  });
  await intercept(parent, 'GetParentStudentObservations', async (route) => {
    await held;
    await route.continue();
  });
  await read();
  // Half a second gives the phone time to draw what it remembers while the school's answer is
  // still held back. The count that follows therefore looks at the phone's own memory, and the one
  // after `answer()` at the fresh list.
  await parent.waitForTimeout(500);
  assert.equal(await parent.getByText(NOTE).count(), 0);
  answer();
  await parent.getByText('Was tired in the first two lessons').first().waitFor();
  assert.equal(await parent.getByText(NOTE).count(), 0);
});

journey(
  'a refused home visit leaves no photo at the school and keeps its text, and is then sent again',
  async (page) => {
    await signIn(page, 'staff');
    await home(page);
    await page.goto('/(staffScreen)/homeVisits');
    await field(page, 'Search students').fill('Upadhyaya');
    await page.getByRole('checkbox', { name: /^Bishwa/ }).click();
    // The number is part of the exact name, so this also checks that no parent has been chosen so
    // far.
    await pick(page, 'Parents (0)');
    await page.getByRole('checkbox', { name: /^Sita Devi Upadhyaya/ }).click();
    await field(page, 'Address').fill('Behind the rice mill');
    await field(page, 'Issue').fill('The bridge is gone since the rain');
    const now = await field(page, 'Visit date and time').inputValue();
    // This moves the visit one month ahead: 2027-01-05T10:00 would become 2027-02-05T10:00. It
    // relies on the phone's clock standing in January, since in another month the text would stay
    // as it is.
    await field(page, 'Visit date and time').fill(now.replace('-01-', '-02-'));
    await attach(page.getByRole('button', { name: 'Add photos (0/4)' }), 'school2.jpg');
    await button(page, 'Add photos (1/4)').waitFor();
    // The wait starts before the button is pressed and is awaited only after the message. Begun
    // later, it could miss a quick deletion of the uploaded photo.
    const takenBack = page.waitForResponse((one) => one.request().method() === 'DELETE' && one.ok());
    await press(page, 'Save home visit');
    await close(page, 'Could not save', 'This visit is still to come.');
    await takenBack;

    assert.equal(await field(page, 'Issue').inputValue(), 'The bridge is gone since the rain');
    // Only the time is corrected. The photo isn't attached again, yet one picture is expected at
    // the end, so the form has to keep the photo and upload it afresh.
    await field(page, 'Visit date and time').fill(now);
    await button(page, 'Save home visit').dblclick();
    await close(page, 'Home visit saved', 'The visit is available for admin follow-up.');
    assert.equal(await field(page, 'Issue').inputValue(), '');
    const visit = page.getByRole('button', { name: /Behind the rice mill/ });
    await visit.waitFor();
    await lookAgain(page);
    await visit.click();
    // The double click on the save button must have left one visit. The locator is also the one
    // that was just clicked, so opening the visit must not make a second match.
    assert.equal(await visit.count(), 1);
    await page.getByText('Bishwa Bandhu Prasad Upadhyaya Devkota, Sita Devi Upadhyaya Devkota').waitFor();
    await pictures(page, 1);
  },
);
