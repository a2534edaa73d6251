// People's own accounts, and the people whom teachers, staff and the management look up.
import assert from 'node:assert/strict';
import { readFileSync } from 'node:fs';
import type { Page } from 'playwright-core';
import { serve } from '../school/server.mts';
import { fillLogin, handOver, journey, signIn } from './app.mts';

const press = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true }).last().click();
async function close(page: Page, title: string, text: string) {
  const dialog = page.getByRole('alertdialog', { name: title });
  await dialog.getByText(text, { exact: true }).waitFor();
  await dialog.getByRole('button', { name: 'OK' }).click();
}

journey('a student changes the password, and the old one no longer signs in', async (page) => {
  await signIn(page, 'student');
  await page.getByText('Welcome back').waitFor();
  await page.goto('/(mainScreen)/changePassword');
  const change = async (...entries: string[]) => {
    const names = ['Current Password', 'New Password', 'Confirm New Password'];
    for (const [at, name] of names.entries()) await page.getByLabel(name, { exact: true }).fill(entries[at] ?? '');
    await press(page, 'Change Password');
  };
  await change('school123', 'abcde', 'abcdef');
  await close(page, 'Error', 'New password must be at least 6 characters long');
  await change('guessed', 'school123 ', 'school123 ');
  await close(page, 'Error', 'The current password is wrong.');
  // A blank at the end is part of it.
  await change('school123', 'school123 ', 'school123 ');
  await close(page, 'Success', 'Password changed successfully!');
  await page.getByText('Welcome back').waitFor();

  await handOver(page, 'student');
  await page.getByText('Invalid credentials').waitFor();
  await fillLogin(page, 'student', 'school123 ');
  await page.getByText('Welcome back').waitFor();
});

journey("a student's photo is stored at the second try after the line has dropped", async (page) => {
  const picture = { name: 'me.jpg', mimeType: 'image/jpeg', buffer: readFileSync('assets/school1.jpg') };
  const photo = () => page.getByRole('button', { name: /^Choose photo file for/ }).nth(1);
  const choose = async (file = picture) => {
    const [chooser] = await Promise.all([page.waitForEvent('filechooser'), photo().click()]);
    await chooser.setFiles(file);
  };
  await signIn(page, 'staff');
  await page.getByRole('button', { name: 'More' }).click();
  await press(page, /^Student Photos/);
  const whose = (await photo().getAttribute('aria-label'))?.replace('Choose photo file for ', '') ?? '';
  await choose({ ...picture, name: 'me.pdf', mimeType: 'application/pdf' });
  await close(page, 'Could not select photo', 'Please select an image file.');

  await page.context().setOffline(true);
  await choose();
  await close(page, 'Could not save photo', 'No connection. Please check the internet and try again.');
  await page.context().setOffline(false);
  await choose();
  await page
    .getByRole('alertdialog', { name: 'Saved' })
    .getByText(/^Student photo (uploaded|replaced)\.$/)
    .waitFor();
  await press(page, 'OK');
  const stored = 'img[src*="student-photos"]';
  await page
    .getByRole('button', { name: `Change photo for ${whose}` })
    .locator(stored)
    .waitFor({ state: 'attached' });
  assert.equal(await page.locator(stored).count(), 1);
});

journey('the management finds the last of 150 members of the staff', async (page) => {
  const school = await serve('dist', { staffSize: 150 });
  try {
    await page.goto(`${school.url}/auth/login`);
    await fillLogin(page, 'management');
    await press(page, /^Staff List/);
    await page.getByText('150 staffs').waitFor();
    await page.getByPlaceholder('Search by name, ID, department…').fill('KS-150');
    await page.getByText('KS-150').waitFor();
    await page.getByPlaceholder('Search by name, ID, department…').fill('KS-151');
    await page.getByText('No staff found').waitFor();
  } finally {
    school.stop();
  }
});
