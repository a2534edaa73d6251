// The app for people who use only a keyboard, often with a screen reader.
import assert from 'node:assert/strict';
import type { Page } from 'playwright-core';
import { choose, intercept, journey, press, signIn } from './app.mts';

/**
 * Gives the label of the focused element, or its text if it has no label, and an empty string if
 * there is neither. The label wins because it is what a screen reader would say.
 */
const focused = (page: Page) =>
  page.evaluate(() => document.activeElement?.getAttribute('aria-label') ?? document.activeElement?.textContent ?? '');
/** A button that is not disabled. A click waits for that, but a key doesn't. */
const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, disabled: false });

journey('by Tab a teacher reaches every student of a register, in the order of the class', async (page) => {
  await signIn(page, 'teacher');
  await button(page, 'Class Teacher Attendance').first().click();
  const rows = button(page, /Roll No: \d/);
  await button(page, /Roll No: 40/).waitFor();
  // Reads all rows in one go. A row without a number would give NaN and fail the comparison that
  // follows.
  const rolls = await rows.evaluateAll((all) => all.map((one) => Number(one.textContent.match(/Roll No: (\d+)/)?.[1])));
  // The row at position 0 must hold roll number 1, the one at position 39 number 40, and so on,
  // with no gap and no repeat.
  assert.deepEqual(
    rolls,
    rolls.map((_, at) => at + 1),
  );
  await rows.first().focus();
  for (const roll of rolls) {
    // The number must be followed by something that isn't a digit, or roll number 4 would also be
    // found in 40.
    assert.match(await focused(page), new RegExp(`Roll No: ${roll}\\D`));
    await page.keyboard.press('Tab');
  }
  // One Tab for each student leads straight from the last row to the button that saves, with no
  // other stop on the way.
  assert.equal(await focused(page), 'Save attendance');
});

journey('in a list of the whole school, Tab goes on to students who are loaded on the way', async (page) => {
  await signIn(page, 'principal');
  await button(page, /^Pending Leave Requests/).waitFor();
  await page.goto('/(principalScreen)/studentList');
  const codes = new Set<string>();
  await button(page, /^Aarav Adhikari/).focus();
  // The limit ends the walk even if Tab goes round in circles. The set counts a student once,
  // however often the focus comes by, and stops without a student's address add nothing.
  for (let press = 0; press < 200; press++) {
    const email = (await focused(page)).match(/student-[\w-]+@/)?.[0];
    if (email) codes.add(email);
    // As quick as a key that is held down.
    await page.keyboard.press('Tab', { delay: 30 });
  }
  assert.ok(codes.size > 60, `Only ${codes.size} students`);
});

journey('in a list that closes with a choice, the arrow keys only move the focus, and Space chooses', async (page) => {
  await signIn(page, 'principal');
  await page.waitForURL('/');
  await page.goto('/(principalScreen)/studentList');
  await button(page, 'Class, All').press('Enter');
  const options = page.getByRole('dialog').getByRole('radio');
  await options.first().press('ArrowDown');
  // Finds the second option only if it is still there and has the focus. Had the arrow key already
  // chosen, the list would have closed and this would wait in vain.
  const second = options.nth(1).and(page.locator(':focus'));
  const name = await second.textContent();
  await second.press('Space');
  // The button now carries the chosen name and has the focus back, so a keyboard user goes on from
  // where the list was opened.
  await button(page, `Class, ${name}`).and(page.locator(':focus')).waitFor();
});

journey(
  'the focus moves to the next request when one is answered, and back to the tile after a step back',
  async (page) => {
    await signIn(page, 'principal');
    const requests = button(page, /^Pending Leave Requests/);
    await requests.press('Enter');
    const approve = button(page, /^Approve /);
    // The name of the second button is read before the first request is answered, because the
    // positions in the list may shift after that.
    const next = (await approve.nth(1).getAttribute('aria-label')) ?? '';
    await approve.first().press('Enter');
    await page.getByRole('alertdialog').getByRole('button', { name: 'OK' }).press('Enter');
    await button(page, next).and(page.locator(':focus')).waitFor();

    // The arrows choose, as among a browser's own radio buttons.
    await page.getByRole('radio', { name: 'Pending' }).press('ArrowRight');
    await page.getByRole('radio', { name: 'Approved', checked: true }).and(page.locator(':focus')).waitFor();
    await page.keyboard.press('ArrowLeft');
    await page.getByRole('radio', { name: 'Pending', checked: true }).and(page.locator(':focus')).waitFor();

    await page.goBack();
    await requests.and(page.locator(':focus')).waitFor();
    await page.getByRole('tab', { name: 'Feed' }).press('Enter');
    await page.waitForURL('/feed');
    await page.getByRole('tab', { name: 'Feed', selected: true }).and(page.locator(':focus')).waitFor();
  },
);

journey('a search takes further letters after Enter', async (page) => {
  await signIn(page, 'principal');
  await page.waitForURL('/');
  await page.goto('/(principalScreen)/studentList');
  const search = page.getByRole('textbox', { name: /^Search/ });
  await search.press('a');
  await page.keyboard.press('Enter');
  // A field that loses the focus by Enter would lose it within this moment.
  await page.clock.runFor(100);
  // These letters go to whatever has the focus, not to the field as such. Only if the field kept
  // the focus after Enter do they join the first letter and make "asha".
  await page.keyboard.type('sha');
  assert.equal(await search.inputValue(), 'asha');
});

journey(
  'a message that appears while somebody types is not closed by the typing, but by a key that is meant for it',
  async (page) => {
    await signIn(page, 'teacher');
    await press(page, /^Homework/);
    await press(page, 'Add homework');
    const message = page.getByRole('alertdialog');
    const field = (name: string) => page.getByRole('textbox', { name });
    // Escape that ends the suggestions of an input method leaves the form open.
    await field('Title *').focus();
    // The composition of an input method is sent over the browser's own protocol, since ordinary
    // key presses don't make one. Escape goes down while the suggestion is open and comes up after
    // it has been emptied. The loop below needs the form, so it would fail if that Escape had
    // closed it.
    const keyboard = await page.context().newCDPSession(page);
    const suggest = (text: string) =>
      keyboard.send('Input.imeSetComposition', { text, selectionStart: 0, selectionEnd: 0 });
    await suggest('नम');
    await keyboard.send('Input.dispatchKeyEvent', { type: 'rawKeyDown', key: 'Escape', windowsVirtualKeyCode: 229 });
    await suggest('');
    await keyboard.send('Input.dispatchKeyEvent', { type: 'keyUp', key: 'Escape', windowsVirtualKeyCode: 27 });
    // Each round sends the incomplete form to call up the message, then closes it with another
    // key. The next round types into the title again, which shows that the key closed only the
    // message and not the form beneath.
    for (const key of ['Enter', 'Space', 'Escape']) {
      await field('Title *').press('a');
      await press(page, 'Add Homework');
      // Nobody presses a key in the moment between the message's picture and its focus.
      await message.locator(':focus').waitFor();
      await page.keyboard.press(key);
      await message.waitFor({ state: 'detached' });
    }

    for (const [level, name] of [
      ['Class', 'Class 8'],
      ['Section', 'A'],
      ['Subject', 'Mathematics'],
    ] as const)
      await choose(page, `${level} *`, name);
    await field('Description *').fill('Read');
    await field('Points *').fill('5');
    const { promise: typedFirst, resolve: answer } = Promise.withResolvers<void>();
    await intercept(page, 'CreateHomework', async (route) => {
      // The homework is really created at once. Only the answer waits, until the user is typing in
      // the form again.
      const response = await route.fetch();
      await typedFirst;
      await route.fulfill({ response });
    });
    // The app's clock moves only between the keys, so that they come as quickly as people type, however slow the machine is.
    await page.clock.pauseAt(await page.evaluate(() => Date.now() + 60_000));
    await press(page, 'Add Homework');
    await field('Description *').press('End');
    await page.keyboard.type(' on');
    answer();
    // Types on, one letter for every 100 ms of the app's clock, until the message appears in the
    // middle of it. No pause lies between its appearance and the keys that follow.
    while (!(await message.isVisible())) {
      await page.keyboard.press('x');
      await page.clock.runFor(100);
    }
    // Ten keys at the same pace, one second in all on the app's clock. Space, Enter and Escape are
    // among them, which would close a message at rest, but here they belong to the typing and it
    // must stay.
    for (const key of [' ', 'a', ' ', 'Enter', 'Escape', 'b', ' ', ' ', ' ', ' ']) {
      await page.keyboard.press(key);
      await page.clock.runFor(100);
    }
    assert(await message.isVisible());
    // Somebody in a hurry closes the message by pressing Enter again and again, without a pause.
    for (let times = 0; times < 6 && (await message.isVisible()); times++) {
      // Six presses are the most it may take. The loop looks before each one, so no further Enter
      // is sent once the message is seen to be gone.
      await page.keyboard.press('Enter');
      await page.clock.runFor(100);
    }
    // The clock has to run by itself again, or whatever the app still does on a timer while
    // closing would stand still.
    await page.clock.resume();
    await message.waitFor({ state: 'detached' });
    // With the success message closed, the form is gone as well.
    assert.equal(await page.getByRole('dialog').count(), 0);
  },
);
