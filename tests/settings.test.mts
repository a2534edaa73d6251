import assert from 'node:assert/strict';
import type { Page } from 'playwright-core';
import { fillLogin, journey, signIn, signOut } from './app.mts';

async function openSettings(page: Page) {
  await page.getByRole('button', { name: 'Account menu' }).click();
  await page.getByRole('button', { name: 'Settings' }).click();
  await page.getByRole('dialog').waitFor({ state: 'detached' });
}

journey('another academic year shows its own figures, also after a reload', async (page) => {
  const figures = () => page.getByText(/^[1-9]\d*Present\d+Absent/).first();
  const attendance = page.getByRole('button', { name: 'Attendance', exact: true });
  await signIn(page, 'student');
  await attendance.click();
  const thisYear = await figures().textContent();
  await page.getByRole('button', { name: 'Back' }).click();

  await openSettings(page);
  await page.getByRole('button', { name: 'Academic Year' }).click();
  await page.getByRole('radio', { checked: false }).first().click();
  await page.getByText('Academic year changed').click();
  await page.getByRole('button', { name: 'Go back' }).click();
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
  await page.getByRole('button', { name: 'Appearance' }).click();
  await page.getByRole('radio', { name: 'Dark' }).click();
  await page.getByRole('button', { name: 'Go back' }).last().click();
  await page.getByRole('button', { name: 'Language' }).click();
  await page.getByRole('radio', { name: 'नेपाली' }).click();
  const title = page.getByRole('heading', { name: 'भाषा' }).first();
  await title.waitFor();

  await page.reload();
  await title.waitFor();
  assert.equal(await title.evaluate((text) => getComputedStyle(text).color), 'rgb(248, 250, 252)');
});

journey('a new password needs the current one, and then it is the only one', async (page) => {
  await signIn(page, 'principal');
  await openSettings(page);
  await page.getByRole('button', { name: 'Change Password' }).click();
  await page.getByLabel('Current password').fill('guessed');
  await page.getByLabel('New password', { exact: true }).fill('himalaya 8');
  await page.getByLabel('Confirm new password').fill('himalaya 8');
  const save = page.getByRole('button', { name: 'Change Password' }).last();
  await save.click();
  await page.getByText('The current password is wrong.').waitFor();
  await page.getByRole('button', { name: 'OK' }).click();

  await page.getByLabel('Current password').fill('school123');
  await save.click();
  await page.getByText('Password changed successfully.').waitFor();
  await page.getByRole('button', { name: 'OK' }).click();
  await page.getByRole('heading', { name: 'Settings' }).waitFor();
  await page.getByRole('button', { name: 'Go back' }).click();

  await signOut(page);
  await page.getByRole('button', { name: 'Sign in with a different account' }).click();
  await fillLogin(page, 'principal');
  await page.getByText('Invalid credentials').waitFor();
  await fillLogin(page, 'principal', 'himalaya 8');
  await page.getByText('Principal Dashboard').waitFor();
});
