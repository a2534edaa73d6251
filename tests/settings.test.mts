/*
 * Changes settings through the screens, and then checks that the change holds where it matters: in
 * the figures of another academic year, in the language and colours after a reload, and at the
 * next login. The journeys share a helper that goes from the account menu to the settings. Each
 * one signs in first, makes its change, and only then reloads or signs out, since a value that
 * lives in the open page alone would be lost at that point.
 */
import assert from 'node:assert/strict';
import type { Page } from 'playwright-core';
import { fillLogin, journey, press, signIn, signOut } from './app.mts';

async function openSettings(page: Page) {
  await press(page, 'Account menu');
  await press(page, 'Settings');
  // The menu is a dialog too. Waiting until it has gone keeps later look-ups from finding
  // something in it.
  await page.getByRole('dialog').waitFor({ state: 'detached' });
}

journey('another academic year shows its own figures, also after a reload', async (page) => {
  // The first number must not begin with a zero, so "0Present0Absent" is passed over and
  // "12Present3Absent" is taken. Empty figures shown during loading therefore do not count as an
  // answer.
  const figures = () => page.getByText(/^[1-9]\d*Present\d+Absent/).first();
  const attendance = page.getByRole('button', { name: 'Attendance', exact: true });
  await signIn(page, 'student');
  await attendance.click();
  const thisYear = await figures().textContent();
  await press(page, 'Back');

  await openSettings(page);
  await press(page, /^Academic Year/);
  // The unchecked choices are the years not in use, so the first of them is sure to bring a
  // change.
  await page.getByRole('radio', { checked: false }).first().click();
  await page.getByText('Academic year changed').click();
  await press(page, 'Go back');
  await attendance.click();
  const lastYear = await figures().textContent();
  assert.notEqual(lastYear, thisYear);

  await page.reload({ waitUntil: 'networkidle' });
  assert.equal(await figures().textContent(), lastYear);
  await page.getByText(/^Academic year \d+ — not the current one$/).waitFor();
});

journey('the language and the look survive a reload', async (page) => {
  await signIn(page, 'teacher');
  await openSettings(page);
  await press(page, 'Appearance');
  await page.getByRole('radio', { name: 'Dark' }).click();
  await press(page, 'Go back');
  await press(page, 'Language');
  await page.getByRole('radio', { name: 'नेपाली' }).click();
  const title = page.getByRole('heading', { name: 'भाषा' }).first();
  await title.waitFor();

  await page.reload();
  await title.waitFor();
  // The Nepali heading shows that the language came back, and its almost white colour that the
  // dark look did, so one element answers for both.
  assert.equal(await title.evaluate((text) => getComputedStyle(text).color), 'rgb(248, 250, 252)');
});

journey('a new password needs the current one, which no longer signs in afterwards', async (page) => {
  await signIn(page, 'principal');
  await openSettings(page);
  await press(page, 'Change Password');
  const entry = (name: string) => page.getByRole('textbox', { name, exact: true });
  await entry('Current password').fill('guessed');
  await entry('New password').fill('himalaya 8');
  await entry('Confirm new password').fill('himalaya 8');
  // More than one button can match this name, so the last one in the page is taken.
  const save = page.getByRole('button', { name: 'Change Password' }).last();
  await save.click();
  await page.getByText('The current password is wrong.').waitFor();
  await press(page, 'OK');

  // Only this field is filled again. The two entries of the new password must have outlasted the
  // refusal, or the second attempt could not succeed.
  await entry('Current password').fill('school123');
  await save.click();
  await page.getByText('Password changed successfully.').waitFor();
  await press(page, 'OK');
  await page.getByRole('heading', { name: 'Settings' }).waitFor();
  await press(page, 'Go back');

  await signOut(page);
  await press(page, 'Sign in with a different account');
  // Without a third argument the login is tried with the usual password, which must be refused
  // now.
  await fillLogin(page, 'principal');
  await page.getByText('Invalid credentials').waitFor();
  await fillLogin(page, 'principal', 'himalaya 8');
  await page.getByText('Principal Dashboard').waitFor();
});
