// A class whose teacher is away, and a parent who looks what the child has today, in a school of its own on a day on which it is open.
import assert from 'node:assert/strict';
import type { Page } from 'playwright-core';
import { addDays, dayKey, isSchoolDay } from '../school/data.mts';
import { serve } from '../school/server.mts';
import { fillLogin, journey, signOut } from './app.mts';

let day = dayKey(new Date());
while (!isSchoolDay(day)) day = addDays(day, 1);

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true });
async function close(page: Page, title: string, text: string) {
  const dialog = page.getByRole('alertdialog', { name: title });
  await dialog.getByText(text).waitFor();
  await dialog.getByRole('button', { name: 'OK' }).click();
}

journey('a substitute finds the class in the own register, and a parent the lesson that is now', async (page) => {
  const shift = Date.parse(`${day}T11:45:30+05:45`) - Date.now();
  const school = await serve('dist', { now: () => new Date(Date.now() + shift) });
  const handOver = async (login: string) => {
    await page.goto(school.url);
    await signOut(page);
    await button(page, 'Sign in with a different account').click();
    await fillLogin(page, login);
  };
  try {
    await page.clock.install({ time: Date.now() + shift });
    await page.goto(`${school.url}/auth/login`);
    await fillLogin(page, 'principal');
    await button(page, /^Proxy\s+Classes$/).click();
    await button(page, /^Approve/).click();
    await close(page, 'Approved', 'The request is approved.');
    await button(page, /^Approve/).waitFor({ state: 'detached' });

    await button(page, 'Assign Proxy for Absent Teacher').click();
    await button(page, 'Choose absent teacher').click();
    await page.getByRole('textbox', { name: 'Search teacher by name' }).fill(' sita ');
    await button(page, /^Sita Sharma/).click();
    const first = button(page, /^Assign Proxy: Mathematics, .* 10:15 AM/);
    await first.click();
    const sent: string[] = [];
    // The first answer gets lost on its way.
    await page.route('**/graphql', async (route) => {
      const { operationName } = route.request().postDataJSON();
      if (operationName !== 'AdminAssignClassPeriodTeacher') return route.continue();
      sent.push(operationName);
      await route.fetch();
      await route.abort();
    });
    await button(page, /^Nirmala Poudel/).dblclick();
    await page.getByRole('alertdialog', { name: 'Proxy Assigned' }).getByRole('button', { name: 'OK' }).click();
    await page.getByText('Proxy: Nirmala Poudel (approved)').waitFor();
    assert.deepEqual([sent.length, await first.count()], [1, 0]);
    await page.unroute('**/graphql');
    await button(page, /^Assign Proxy: Mathematics, .* 11:00 AM -/).click();

    await handOver('noclass');
    await button(page, 'Class Period Attendance').click();
    await page.getByText('Mathematics', { exact: true }).waitFor();
    await page.getByText('Proxy approved → Nirmala Poudel').waitFor();

    await handOver('parent');
    await button(page, /^Class\s+Routine$/).click();
    await button(page, 'Choose a student').click();
    await page.getByRole('radio', { name: /^Aayush Thapa/ }).click();
    await button(page, /View Class Routine$/).click();
    // One lesson ends in this minute and the next one begins.
    await button(page, /Period 2/)
      .filter({ hasText: 'Now' })
      .waitFor();
    await button(page, /Period 3/)
      .filter({ hasText: 'Now' })
      .waitFor();
    await page.clock.runFor(60_000);
    await button(page, /Period 2/)
      .filter({ hasNotText: 'Now' })
      .waitFor();
  } finally {
    school.stop();
  }
});
