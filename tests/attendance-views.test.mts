// One day's attendance as the class teacher, the principal and a parent see it.
import assert from 'node:assert/strict';
import type { Page } from 'playwright-core';
import { bsOf, dayKey } from '../school/data.mts';
import { choose, handOver, journey, select, signIn } from './app.mts';

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true });
async function close(page: Page, title: string) {
  await page.getByRole('alertdialog', { name: title }).getByRole('button', { name: 'OK' }).click();
}

journey('a mark goes from the class teacher by way of the principal to the parent', async (page) => {
  await signIn(page, 'teacher');
  await button(page, 'Class Teacher Attendance').click();
  await button(page, /^Expand attendance filters and summary/).click();
  await button(page, 'All Present').click();
  await button(page, /^Class 8 - Section A/).click();
  await button(page, /^Om Rai/).click();
  await button(page, 'Save attendance').click();
  await close(page, 'Saved');

  await handOver(page, 'principal');
  await button(page, 'Student Attendance').click();
  await choose(page, 'Class', 'Class 8');
  await choose(page, 'Section', 'A');
  const chosen = (name: string) => page.locator('[aria-pressed=true]', { hasText: name });
  await chosen('Absent').waitFor();
  assert.equal(await chosen('Late').count(), 0);
  // Aayush Thapa stands first.
  await button(page, /^Late:/)
    .first()
    .click();
  await close(page, 'Attendance updated');
  await chosen('Late').waitFor();
  await page.getByText('38', { exact: true }).waitFor();
  // Among all students those of the class come late in the list, and the filters must not go with them.
  await choose(page, 'Class', 'All');
  await page.getByText('Select a class above to mark attendance.').first().waitFor();
  assert.ok(Number((await select(page, 'Class').boundingBox())?.y) > 0);

  await handOver(page, 'parent');
  await button(page, 'Attendance').click();
  await button(page, /^Aayush Thapa/).click();
  const { year, month, day } = bsOf(dayKey(new Date()));
  await button(page, new RegExp(`^Nepali date ${year}-${month}-${day},`)).click();
  await page.getByRole('status').getByText('Late', { exact: true }).waitFor();
  await button(page, 'Previous month').click();
  await page.getByText('Selected Date').waitFor({ state: 'hidden' });
  await page.getByText(/^Present: \d+/).waitFor();
});
