// Where the browser's back button leads, and what stands there.
import assert from 'node:assert/strict';
import type { Page } from 'playwright-core';
import {
  button,
  fillLogin,
  intercept,
  journey,
  now,
  openTab,
  press,
  sendOff,
  signIn,
  signOut,
  waitForCategory,
} from './app.mts';

/** Everything on the screen in front. Covered screens are still in the page, but `inert`. */
const inFront = (page: Page) => page.locator(':not([inert] *)');

journey('the back button leads to the same rows of a list, and to the same part of the home', async (page) => {
  // Takes the largest `scrollTop` of all elements outside covered screens, so the test needn't
  // know which element scrolls. Covered screens keep an offset of their own, which would give a
  // wrong maximum.
  const offset = () =>
    page.evaluate(() => {
      const all = [...document.querySelectorAll('#root *')];
      return Math.max(...all.filter((one) => !one.closest('[inert]')).map(({ scrollTop }) => scrollTop));
    });
  /** How far the screen is scrolled once it stands still: the wheel scrolls on for a while, and rows may still change their heights. */
  const rest = async () => {
    // Two equal readings 200 milliseconds apart count as standing still. The inner `now` is an
    // offset and hides the imported clock function.
    for (let before = await offset(); ; ) {
      await page.waitForTimeout(200);
      const now = await offset();
      if (now === before) return now;
      before = now;
    }
  };
  await signIn(page, 'principal');
  await button(page, /^Students/).waitFor();
  await page.mouse.move(100, 400);
  await page.mouse.wheel(0, 400);
  // `wheel` returns before the page has scrolled, so the offset is awaited before it is noted.
  while ((await offset()) < 400) await page.waitForTimeout(50);
  const home = await rest();

  // Click at the tile's place, since a click by name would scroll first.
  const tile = await button(page, /^Students/).boundingBox();
  await page.mouse.click((tile?.x ?? 0) + 20, (tile?.y ?? 0) + 20);
  await button(page, /^Aarav Adhikari/).waitFor();
  // The wheel is turned again and again, since the list may not be long enough for 4000 pixels
  // until more rows have been drawn.
  while ((await offset()) < 4000) {
    await page.mouse.wheel(0, 1000);
    await page.waitForTimeout(100);
  }
  const rows = await rest();
  const resets = page.getByRole('button', { name: /^Reset password of/ }).and(inFront(page));
  // The list reuses its rows, so the first one in the page may stand below the screen.
  const tops = await resets.evaluateAll((all) => all.map((one) => one.getBoundingClientRect().top));
  // The "Reset password" button only tells at which height a row stands. The click lands further
  // left, on the row itself, and a top between 200 and 700 keeps it inside the window of 800
  // pixels.
  await page.mouse.click(100, (tops.find((top) => top > 200 && top < 700) ?? 0) + 20);
  // The dot asks for something after the slash, so the list's own address doesn't match. The `$`
  // below asks for the list alone.
  await page.waitForURL(/studentList\/./);
  await page.goBack();
  await page.waitForURL(/studentList$/);
  await resets.first().waitFor();
  assert.equal(await rest(), rows);
  await page.goBack();
  await button(page, /^Students/).waitFor();
  assert.equal(await rest(), home);
});

journey('the back button leads to the day that was chosen', async (page) => {
  await signIn(page, 'student');
  await press(page, /^Homework/);
  const day = page.getByRole('textbox', { name: /^Day, / }).and(inFront(page));
  const today = await day.inputValue();
  // A date without a time is read as UTC and written as UTC again, so the phone's time zone can't
  // shift the day: 2027-01-05 less 86,400,000 milliseconds gives 2027-01-04.
  const other = new Date(Date.parse(today) - 86_400_000).toISOString().slice(0, 10);
  await day.fill(other);
  await press(page, /^(Mathematics|Nepali|English)/);
  await page.waitForURL(/homework\/./);
  await page.goBack();
  await day.waitFor();
  assert.equal(await day.inputValue(), other);
});

journey(
  'the back button shows the home at once, also from a tab that was pressed as soon as it appeared',
  async (page) => {
    // The script runs in the page before the app's own scripts, so it can press the tab sooner
    // than a command from the test could.
    await page.addInitScript(() => {
      const watch = new MutationObserver(() => {
        const tab = [...document.querySelectorAll<HTMLElement>('[role=tab]')].find((one) => one.textContent === 'Feed');
        if (!tab) return;
        // Further changes of the page would otherwise press the tab again, and lead away from the
        // home after the step back.
        watch.disconnect();
        // The timer puts the click after the work that has just added the tab.
        setTimeout(() => tab.click());
      });
      watch.observe(document, { childList: true, subtree: true });
    });
    await signIn(page, 'principal');
    await page.waitForURL('/feed');
    // The home must show within a second of the app's clock, however long the machine takes for that second.
    await page.clock.pauseAt(now().getTime() + 60_000);
    await page.goBack();
    await page.clock.runFor(1000);
    await page.getByText('Principal Dashboard').waitFor();
  },
);

journey(
  'a notice that is refused after its writer has left stands in the form again, and a sent one opens no page',
  async (page) => {
    // Holds the function that releases the waiting request. The route below puts a new one here
    // for each notice, so the test decides when the server answers, and can leave the page before
    // that.
    let answer = (_: object) => {};
    await intercept(page, 'CreateNotice', async (route) => {
      const createNotice = await new Promise<object>((done) => {
        answer = done;
      });
      await route.fulfill({ json: { data: { createNotice } } });
    });
    const title = page.getByRole('textbox', { name: 'Title' }).and(inFront(page));
    const sendAndLeave = async () => {
      // The request must have gone out before the step back, or there would be no answer to come
      // late.
      await sendOff(page, 'Send Notice', 'CreateNotice');
      await page.goBack();
    };
    await signIn(page, 'principal');
    await press(page, /^Send\s*Notice/);
    await title.fill('Trip to Bhaktapur');
    await page.getByRole('textbox', { name: 'Content' }).fill('Bring water and a hat.');
    await page.getByRole('checkbox', { name: 'All', exact: true }).click();
    await waitForCategory(page);
    await sendAndLeave();
    // An earlier press would count as the second one of a double click.
    await page.waitForTimeout(600);
    await press(page, /^Send\s*Notice/);
    await title.waitFor();
    // The refusal comes while the form is open again, after its writer had left it. The title must
    // then still be the one that was typed.
    answer({ success: false, message: 'The board is full.' });
    await page.getByRole('alertdialog').getByRole('button', { name: 'OK' }).click();
    assert.equal(await title.inputValue(), 'Trip to Bhaktapur');

    await sendAndLeave();
    await press(page, /^Students/);
    await page.waitForURL(/studentList$/);
    // The wait begins before the answer is released, so that a message that soon disappears isn't
    // missed.
    const sent = page.getByText('Notice sent').waitFor();
    answer({ success: true, message: null });
    await sent;
    // If the answer opened a page, it would do so about now. The address is checked only after
    // that chance.
    await page.waitForTimeout(300);
    assert.match(page.url(), /studentList$/);
  },
);

journey("a step back on the app's first page closes the window over it", async (page) => {
  await signIn(page, 'principal');
  // The second round shows that closing the window by a step back works again, and not just once.
  for (const _ of [1, 2]) {
    await press(page, 'Notifications');
    const inside = page.getByRole('button', { name: 'View all' });
    await inside.waitFor();
    await page.goBack();
    await inside.waitFor({ state: 'detached' });
    await button(page, /^Students/).waitFor();
  }

  // After a sign-out, a step back stays on the page with the accounts.
  await signOut(page);
  const account = page.getByRole('button', { name: /^Sign in as/ }).first();
  await account.waitFor();
  await page.goBack();
  // A step back that changes nothing gives no sign to wait for, so the test allows half a second
  // for a wrong page to appear.
  await page.waitForTimeout(500);
  assert.ok(await account.isVisible());
});

journey('while somebody is signed in, a step back from the home does not lead to the login', async (page) => {
  await signIn(page, 'principal');
  await signOut(page);
  await page.getByText('Choose your account').waitFor();
  // Going back and forward moves through the history that the first person left, before the
  // student signs in on top of it.
  await page.goBack();
  await page.goForward();
  await press(page, 'Sign in with a different account');
  await fillLogin(page, 'student');
  const home = page.getByText('Welcome back');
  await home.waitFor();
  // This step could reach the login pages that were visited before. The student's home must still
  // be in front afterwards.
  await page.goBack();
  await page.waitForTimeout(500);
  assert.ok(await home.isVisible());
});

journey('a step back to a page that somebody else has opened shows the own screens', async (page) => {
  await signIn(page, 'parent');
  // The parent's name serves as a probe. It is awaited here so that finding none of it at the end
  // means something.
  const name = page.getByText('Krishna Bahadur Thapa');
  await name.first().waitFor();
  await openTab(page, 'More');
  await openTab(page, 'Calendar');
  // The address shows that the calendar has been opened, so the parent leaves more than the home
  // in the history.
  await page.waitForURL('/calendar');
  await signOut(page);
  await press(page, 'Sign in with a different account');
  await fillLogin(page, 'teacher');
  await page.getByText('Teacher Dashboard').waitFor();
  await page.goBack();
  // The entry in the history is from the parent's visit, but the screen must offer what belongs to
  // the teacher.
  await button(page, /^Home Visits/).waitFor();
  await page.goBack();
  await page.getByText('Teacher Dashboard').waitFor();
  // Covered screens are counted too, so no screen with the parent's name may remain in the page,
  // even out of sight.
  assert.equal(await name.count(), 0);
});

journey('a screen that could not be loaded has a title and a way back', async (page) => {
  // The route stands before the app is opened, so the script with the screens can't have been
  // loaded early. The home works without it, and pressing "Students" brings the failure.
  await page.route('**/allScreens-*.js', (route) => route.abort());
  await signIn(page, 'principal');
  await press(page, /^Students/);
  await button(page, 'Try Again').waitFor();
  await page.getByRole('heading', { name: 'Student List' }).waitFor();
  await press(page, 'Back');
  await button(page, /^Students/).waitFor();
});
