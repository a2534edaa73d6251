// A class whose teacher is away, and a parent who looks what the child has today, in a school of its own on a day on which it is open.
import assert from 'node:assert/strict';
import { addDays, dayKey, isSchoolDay } from '../school/data.mts';
import { serve } from '../school/server.mts';
import { button, close, fillLogin, journey, press, signOut } from './app.mts';

let day = dayKey(new Date());
while (!isSchoolDay(day)) day = addDays(day, 1);

journey('a substitute finds the class in the own register, and a parent the lesson that is now', async (page) => {
  const shift = Date.parse(`${day}T11:45:30+05:45`) - Date.now();
  const school = await serve('dist', { now: () => new Date(Date.now() + shift) });
  const handOver = async (login: string) => {
    await page.goto(school.url);
    await signOut(page);
    await press(page, 'Sign in with a different account');
    await fillLogin(page, login);
  };
  try {
    await page.clock.install({ time: Date.now() + shift });
    await page.goto(`${school.url}/auth/login`);
    await fillLogin(page, 'principal');
    await press(page, /^Proxy\s+Classes$/);
    await press(page, /^Approve/);
    await close(page, 'Approved', 'The request is approved.');
    await button(page, /^Approve/).waitFor({ state: 'detached' });

    await press(page, 'Assign Proxy for Absent Teacher');
    await press(page, 'Choose absent teacher');
    await page.getByRole('textbox', { name: 'Search teacher by name' }).fill(' sita ');
    await press(page, /^Sita Sharma/);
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
    await close(page, 'Proxy Assigned');
    await page.getByText('Proxy: Nirmala Poudel (approved)').waitFor();
    assert.deepEqual([sent.length, await first.count()], [1, 0]);
    await page.unroute('**/graphql');
    await press(page, /^Assign Proxy: Mathematics, .* 11:00 AM -/);

    await handOver('noclass');
    await press(page, 'Class Period Attendance');
    await page.getByText('Mathematics', { exact: true }).waitFor();
    await page.getByText('Proxy approved → Nirmala Poudel').waitFor();

    await handOver('parent');
    await press(page, /^Class\s+Routine$/);
    await press(page, 'Choose a student');
    await page.getByRole('radio', { name: /^Aayush Thapa/ }).click();
    await press(page, /View Class Routine$/);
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
