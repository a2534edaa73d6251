// Teachers enter marks, while connections and phones fail.
import assert from 'node:assert/strict';
import type { Page } from 'playwright-core';
import { students } from '../school/data.mts';
import { asker, button, choose, close, journey, press, signIn } from './app.mts';

/**
 * Five journeys type marks into different screens and then compare them with what a reload, a
 * query or the sent request gives back. They find each mark by the student's name and the column,
 * so a changed order of rows can't hide a mix-up. The roster supplies both the names and the
 * expected order, and typed values are computed from a student's place in it. Where timing
 * matters, a request is held back until the test has moved on, and then its late answer is let in.
 */
const cell = (page: Page, student: string, column: string) =>
  page.getByRole('textbox', { name: `${student}, ${column}`, exact: true });
async function chooseAll(page: Page, options: Record<string, string>) {
  // The fields are chosen in the order in which their keys are written. In calls such as { Exam,
  // ...room } the exam comes first, then class, section and subject.
  for (const [field, option] of Object.entries(options)) await choose(page, field, option);
}
/** Holds back the requests of an operation. Gives a function that lets them go. */
async function hold(page: Page, operation: string) {
  // One promise serves all requests of the operation. Once it is resolved, later ones pass
  // straight through, though the route stays in place.
  const held = Promise.withResolvers<void>();
  await page.route('**/graphql', async (route) => {
    if (route.request().postDataJSON().operationName === operation) await held.promise;
    // fallback hands the request to routes set up earlier, so two holds on one page work together.
    // With continue, the older one would be skipped.
    await route.fallback();
  });
  return held.resolve;
}
/** Turns to another window and back. A browser in tests never loses the focus, so it gets the events that other browsers send then. */
const turnAway = (page: Page) =>
  page.evaluate(() => {
    // The field is remembered before the events go out. The real focus never moves, so keys
    // pressed afterwards still reach the same cell.
    const field = document.activeElement;
    field?.dispatchEvent(new FocusEvent('focusout', { bubbles: true }));
    for (const type of ['blur', 'focus']) window.dispatchEvent(new FocusEvent(type));
    field?.dispatchEvent(new FocusEvent('focusin', { bubbles: true }));
  });
const room = { Class: 'Class 8', Section: 'A', Subject: 'Mathematics' };
/**
 * The journeys below take this order as the order of the rows and of the saved results. A roster
 * sorted in another way would make their comparisons fail.
 */
const roster = students.filter((one) => one.className === 'Class 8' && one.sectionName === 'A');

journey('forty marks outlive a lost connection and a reload, and are saved once', async (page) => {
  await signIn(page, 'teacher');
  await press(page, 'Mark Entry');
  await chooseAll(page, { Exam: 'First Terminal Examination', ...room });
  await press(page, 'Add Marks');
  // Each student gets a different mark, half of them with a decimal: place 0 gives "30", place 3
  // gives "31.5". Swapped rows or lost halves would show.
  const markOf = (at: number) => String(30 + at / 2);
  for (const [at, { name }] of roster.entries()) await cell(page, name, 'Theory').fill(markOf(at));

  await page.context().setOffline(true);
  await press(page, 'Save Marks');
  await close(page, 'Not saved');
  await page.getByText('Not saved yet').waitFor();
  // The line has to be back before the reload, because the page itself comes over it.
  await page.context().setOffline(false);
  await page.reload();
  await cell(page, roster[0]?.name ?? '', 'Theory').waitFor();
  await page.getByText('Not saved yet').waitFor();
  // No mark is typed again after the reload, so what is saved here is what the phone has kept.
  await press(page, 'Save Marks');
  await page.getByText('The marks have been saved.').first().waitFor();

  // A second reload drops what the page holds, so that the marks are read back afresh.
  await page.reload();
  for (const [at, { name }] of roster.entries()) {
    await cell(page, name, 'Theory').scrollIntoViewIfNeeded();
    assert.equal(await cell(page, name, 'Theory').inputValue(), markOf(at), name);
  }
});

journey(
  'marks that are typed from cell to cell without a break arrive at the school as they were typed',
  async (page) => {
    await signIn(page, 'teacher');
    await press(page, 'Mark Entry');
    await chooseAll(page, { Exam: 'First Terminal Examination', ...room });
    await press(page, 'Add Marks');
    const first = cell(page, roster[0]?.name ?? '', 'Theory');
    await first.waitFor();
    const phone = await page.context().newCDPSession(page);
    // The processor is slowed down six times, so that the keys arrive faster than the page can
    // deal with them.
    await phone.send('Emulation.setCPUThrottlingRate', { rate: 6 });
    const { searchParams } = new URL(page.url());
    // The page's own address holds the ids of the chosen exam and class. The query below asks for
    // the same result with them, and a missing id becomes an empty string.
    const input = Object.fromEntries(
      ['examId', 'classId', 'sectionId', 'subjectId', 'academicYearId'].map((id) => [id, searchParams.get(id) ?? '']),
    );
    const ask = await asker('teacher');
    const RESULTS = `query ($input: FindResultInput!) {
    findResult(input: $input) { results { theoryObtainMark practicalObtainMark } }
  }`;
    for (const [round, key] of ['Enter', 'Tab', 'Enter'].entries()) {
      // Theory runs from 11 to 74 and practical from 1 to 25, different in each round, so old
      // marks can't pass for new ones. The first student gets 11 and 1 in round 0, then 34 and 10
      // in round 1.
      const marks = roster.map((_, at) => [11 + ((17 * at + 23 * round) % 64), 1 + ((7 * at + 9 * round) % 25)]);
      // The click also selects the old mark, so that the first digit replaces it.
      await first.click();
      // Press all keys without waiting, since a keyboard doesn't wait for the page either.
      const keys = marks.flat().flatMap((mark) => [...String(mark), key]);
      // The presses start in the order of the list and are not awaited one by one. A student with
      // 28 and 8 gives 2, 8, Enter, 8, Enter.
      await Promise.all(keys.map((one) => page.keyboard.press(one)));
      await press(page, 'Save Marks');
      await page.getByText('The marks have been saved.').first().waitFor();
      const { findResult } = await ask(RESULTS, { input });
      // Object.values turns each result into [theory, practical], in the order the query names
      // them, which is also the order of each pair in marks.
      assert.deepEqual(findResult.results.map(Object.values), marks);
    }
  },
);

journey(
  'Tab leads from mark to mark past the switches between them, and after the last one to what follows',
  async (page) => {
    await signIn(page, 'teacher');
    await press(page, /^Result V2/);
    await press(page, 'Evaluate tab');
    await press(page, /^Class 8, /);
    await page
      .getByRole('button', { name: /^Evaluate Attendance/ })
      .first()
      .click();
    await cell(page, roster[0]?.name ?? '', 'Mark').click();
    for (const at of roster.keys()) {
      // The digit is the last one of the student's place, so place 12 gets 2. One Tab that stopped
      // on a switch would shift or lose all marks after it.
      await page.keyboard.type(String(at % 10));
      await page.keyboard.press('Tab');
    }
    const last = roster.at(-1)?.name;
    // After the last mark there is no further cell, so the focus has to land on that student's own
    // switch and not be caught in the column.
    await page
      .getByRole('switch', { name: `${last}, Absent` })
      .and(page.locator(':focus'))
      .waitFor();
    // The wait starts before the press and is awaited after it. Started later, it could miss a
    // request that had already left.
    const sent = page.waitForRequest((one) => one.postData()?.includes('SaveResultV2Evaluation') === true);
    await press(page, 'Save marks');
    const { scores } = (await sent).postDataJSON().variables.input;
    const marks = scores.map((one: { obtainedMark: number }) => one.obtainedMark);
    assert.deepEqual(
      marks,
      roster.map((_, at) => at % 10),
    );
  },
);

journey('after the deadline marks can only be read', async (page) => {
  await signIn(page, 'teacher');
  await press(page, 'Mark Entry');
  await chooseAll(page, { Exam: 'Monthly Test', ...room });
  await page.getByText('Submission deadline has passed').waitFor();
  await press(page, 'View Marks');
  await page.getByText('Submission deadline has passed. Marks entry is locked.').waitFor();
  assert(!(await cell(page, 'Om Rai', 'Theory').isEditable()));
  assert.equal(await button(page, 'Save Marks').count(), 0);
});

journey('practical marks stay with their students when the order changes', async (page) => {
  await signIn(page, 'teacher');
  await press(page, /^Practical\s+Marks$/);
  await chooseAll(page, { Exam: 'First Terminal Examination', ...room });
  await page.getByRole('radio', { name: 'Name A-Z' }).click();
  await press(page, 'Edit Marks');
  await cell(page, 'Aayush Thapa', 'Class participation').fill('1.5');
  await page.keyboard.press('Enter');
  const focused = await page.evaluate(() => document.activeElement?.getAttribute('aria-label'));
  // Enter moves along the row to the same student's next column, not down to the next student.
  assert.equal(focused, 'Aayush Thapa, Practical or project work');
  // The order changes while 1.5 is typed but not saved. The mark has to move with Aayush and not
  // stay in its row.
  await page.getByRole('radio', { name: 'Roll No' }).click();
  await cell(page, 'Om Rai', 'Class participation').click();
  // "2." is a number half typed. Turning away must not tidy it to "2", or the next key would make
  // 25 and not 2.5.
  await page.keyboard.type('2.');
  await turnAway(page);
  await page.keyboard.type('5');
  // "9" is above the full mark and refused. The old mark stays, and the second "9" is not added to it.
  await cell(page, 'Aayush Thapa', 'Class participation').click();
  await page.keyboard.type('99');
  await press(page, 'Save Changes');
  await page.getByText('The practical marks have been saved.').first().waitFor();
  await page.reload();
  await chooseAll(page, { Exam: 'First Terminal Examination', ...room });
  for (const [name, mark] of [
    ['Aayush Thapa', '1.5'],
    ['Om Rai', '2.5'],
  ] as const) {
    await cell(page, name, 'Class participation').waitFor();
    assert.equal(await cell(page, name, 'Class participation').inputValue(), mark);
  }
});

journey('an objective is set up, and its students are scored twice', async (page) => {
  // The later Subject replaces the one from room but keeps its place, so it is still chosen last.
  const here = { ...room, Subject: 'Moral Education' };
  await signIn(page, 'teacher');
  await press(page, 'CAS Setup');
  await chooseAll(page, here);
  for (const [level, label, text] of [
    ['Theme', 'Theme Name *', 'Living together'],
    ['KLO', 'KLO Description *', 'Listens to others'],
    ['Elaboration', 'Elaboration Description *', 'Lets others finish'],
  ] as const) {
    await press(page, `Add ${level}`);
    await page.getByRole('textbox', { name: label }).fill(text);
    await press(page, 'Save');
    await page.getByRole('alertdialog').getByRole('button', { name: 'OK' }).click();
    // Each new entry is opened so that the next level can be added inside it. An elaboration is
    // the lowest level and has nothing to open.
    if (level !== 'Elaboration') await press(page, text);
  }
  await page.getByText('Lets others finish').waitFor();

  // The answer to one form comes when the next form is already open, and must not close it.
  const answer = await hold(page, 'CreateKlo');
  await press(page, 'Add KLO');
  await page.getByRole('textbox', { name: 'KLO Description *' }).fill('Waits for others');
  const created = page.waitForRequest((one) => one.postData()?.includes('CreateKlo') === true);
  await press(page, 'Save');
  // The form may close only once the request has left. Otherwise there might be no late answer to
  // test.
  await created;
  await press(page, 'Close');
  await press(page, 'Add Theme');
  await page.getByRole('textbox', { name: 'Theme Name *' }).fill('Working together');
  answer();
  // This alert belongs to the held request of the closed form. It may appear, but the theme being
  // typed has to stay.
  await page.getByRole('alertdialog').getByRole('button', { name: 'OK' }).click();
  assert.equal(await page.getByRole('textbox', { name: 'Theme Name *' }).inputValue(), 'Working together');
  await press(page, 'Cancel');

  await press(page, 'Back');
  await press(page, 'CAS Entry');
  // Without this wait the reload could hit the screen that is just being left.
  await page.waitForURL(/marksEntry$/);
  await page.reload();
  await chooseAll(page, here);
  for (const name of ['Living together', 'Listens to others']) await press(page, name);
  const level = (name: string, number: number) =>
    page.getByRole('radio', { name: `${name}, Regular Study ${number}`, exact: true });
  async function score(name: string, number: number) {
    await press(page, 'Lets others finish, Enter marks');
    await level(name, number).click();
    await page.getByRole('textbox', { name: 'Learning Materials *' }).fill('Stories');
    await press(page, 'Save Marks');
    await close(page, 'Success');
  }
  await score('Aayush Thapa', 2);
  await score('Bishwa Bandhu Prasad Upadhyaya Devkota', 4);
  await press(page, 'Lets others finish, Enter marks');
  // The two scores were saved one after the other. The second saving must not have wiped out the
  // first.
  await page.getByRole('radio', { name: 'Aayush Thapa, Regular Study 2', checked: true }).waitFor();
  await page.getByRole('radio', { name: /^Bishwa.* Regular Study 4$/, checked: true }).waitFor();

  // The answer to scores whose form was closed must not replace the scores that are being given now.
  const saved = await hold(page, 'BulkCreateOrUpdateEvaluations');
  await level('Om Rai', 1).click();
  const sent = page.waitForRequest((one) => one.postData()?.includes('BulkCreateOrUpdateEvaluations') === true);
  await press(page, 'Save Marks');
  await sent;
  await press(page, 'Cancel');
  await page.getByRole('alertdialog').getByRole('button', { name: 'Close' }).click();
  await press(page, 'Lets others finish, Enter marks');
  await level('Aayush Thapa', 3).click();
  saved();
  await close(page, 'Success');
  // The late answer belongs to a saving in which Aayush still had 2. The 3 chosen since then has
  // to stand.
  await page.getByRole('radio', { name: 'Aayush Thapa, Regular Study 3', checked: true }).waitFor();

  // Each step back asks before it drops the scores.
  for (const answer of ['Cancel', 'Close']) {
    // "Cancel" stays with the scores, which leaves a form for the second step back. "Close" then
    // drops them.
    await page.goBack();
    await page.getByRole('alertdialog').getByRole('button', { name: answer }).click();
  }
  await level('Aayush Thapa', 3).waitFor({ state: 'detached' });
  // The step back has closed the form only, and the screen below it is still the same.
  assert.match(page.url(), /marksEntry$/);
});
