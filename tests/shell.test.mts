/*
 * Checks what surrounds the screens: the way back, the addresses, the loading of late code and
 * scrolling. The journeys work with the browser's real history, so the order of steps matters:
 * each window or tab opened is a step that going back has to undo. The helper for tabs reads the
 * selected mark and not the address, and the address is compared separately where it counts. Where
 * something must be absent or unchanged, a journey first waits for a sign that the screen has
 * settled.
 */
import assert from 'node:assert/strict';
import type { Page } from 'playwright-core';
import { button, choose, journey, openTab, press, select, signIn, signOut } from './app.mts';

/** Waits until a tab is the selected one. */
const onTab = (page: Page, name: string) => page.locator(`[aria-selected=true][aria-label="${name}"]`).waitFor();

journey(
  "the browser's back button closes a window before it leaves the page, and walks back through the tabs",
  async (page) => {
    await signIn(page, 'admin@kelvra.example');
    await onTab(page, 'Home');
    await openTab(page, 'Calendar');
    await onTab(page, 'Calendar');
    // Each pair is a button that opens a window and a text found only while that window is open.
    // Going back must take away the window alone: the tab stays selected and the path stays
    // "/calendar".
    for (const [opens, shows] of [
      ['Account menu', 'Sign Out'],
      ['Notifications', 'View all'],
      ['Search app features', 'Cancel'],
    ] as const) {
      await press(page, opens);
      const inside = page.getByRole('button', { name: shows });
      await inside.waitFor();
      await page.goBack();
      await inside.waitFor({ state: 'detached' });
      await onTab(page, 'Calendar');
      assert.equal(new URL(page.url()).pathname, '/calendar');
    }

    await openTab(page, 'More');
    await press(page, /^Settings/);
    await press(page, 'Go back');
    await onTab(page, 'More');
    await page.reload();
    await onTab(page, 'More');
    await page.getByText('Admin Modules').waitFor();
    // One step back from "More" must reach the calendar. That holds only if the visit to the
    // settings left no step of its own behind and the reload kept the history.
    await page.goBack();
    await onTab(page, 'Calendar');
  },
);

journey("an address without a role opens the own screen, and another role's address leads home", async (page) => {
  await signIn(page, 'student');
  await page.getByText('Welcome back').waitFor();
  await page.goto('/menu');
  await onTab(page, 'More');
  // The student may open none of these. Each has to end at the student's own home, and the
  // greeting is awaited first because the count after it does not wait.
  for (const foreign of [
    '/newsfeed',
    '/(TeacherTabs)/menu',
    '/(adminTabs)/settings',
    '/(managementScreen)/schoolDetails',
  ]) {
    await page.goto(foreign);
    await page.getByText('Welcome back').waitFor();
    assert.equal(await page.getByText('Log Out').count(), 0);
  }
  await signOut(page);
  await button(page, 'Sign in with a different account').waitFor();
  // After the sign-out even an address of the student's own role has to lead back to the login.
  await page.goto('/(tabs)/menu');
  await button(page, 'Sign in with a different account').waitFor();
});

journey('a window that the back button closes leaves the screen below as it was', async (page) => {
  const search = page.getByRole('textbox', { name: 'Search students' });
  await signIn(page, 'principal');
  await press(page, 'Student Attendance');
  await choose(page, 'Class', 'Class 8');
  await search.fill('Rai');
  await select(page, 'Section').click();
  const section = page.getByRole('radio', { name: 'A', exact: true });
  await section.waitFor();

  await page.goBack();
  await section.waitFor({ state: 'detached' });
  // Reading the value does not wait, so a screen that is reset a moment after the window closes
  // would go unnoticed without this pause.
  await page.waitForTimeout(300);
  assert.equal(await search.inputValue(), 'Rai');
  await select(page, 'Class').getByText('Class 8').waitFor();
});

journey('screens that could not be loaded after the start come with "Try Again"', async (page) => {
  const again = page.getByRole('button', { name: 'Try Again' });
  const screen = page.getByRole('button', { name: 'Save attendance' });
  const file = '**/allScreens-*.js';
  // The star stands for the part of the name that can change from build to build. The block is set
  // before the sign-in, so that an early load of the code fails as well.
  await page.route(file, (route) => route.abort());
  await signIn(page, 'teacher');
  await press(page, 'Class Teacher Attendance');
  // The block is still on, so this attempt must end at the same button again. Only the attempt
  // after the block is lifted can show the screen.
  await again.click();
  await again.waitFor();
  await page.unroute(file);
  await again.click();
  await screen.waitFor();

  // An empty file must count as lost too: some servers send one in place of a file that is gone.
  await page.route(file, (route) => route.fulfill({ contentType: 'text/javascript', body: '' }));
  await page.reload();
  await again.waitFor();
  await page.unroute(file);
  await again.click();
  await screen.waitFor();
});

journey('on a laptop the mouse wheel also scrolls the page from the margins beside it', async (page) => {
  await page.setViewportSize({ width: 1366, height: 768 });
  await signIn(page, 'principal');
  const title = page.getByText('Principal Dashboard');
  await title.waitFor();
  // In a window 1366 wide, a mouse at 60 from the left is beside the page's content. Positions are
  // measured from the top of the window, so a scroll by 300 moves a title from 120 to -180, for
  // example.
  const { y: top = 0 } = (await title.boundingBox()) ?? {};
  await page.mouse.move(60, 400);
  await page.mouse.wheel(0, 300);
  while ((await title.boundingBox())?.y !== top - 300) await page.waitForTimeout(50);
});
