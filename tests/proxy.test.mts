// A class whose teacher is away, and a parent who looks up which lessons the child has today.
import assert from 'node:assert/strict';
import { button, close, handOver, journey, press, signIn, turnClock } from './app.mts';

journey('a substitute finds the class among the own periods, and a parent sees which lesson is on', async (page) => {
  await signIn(page, 'principal');
  await press(page, /^Proxy\s+Classes$/);
  await press(page, /^Approve/);
  await close(page, 'Approved', 'The request is approved.');
  await button(page, /^Approve/).waitFor({ state: 'detached' });

  await press(page, 'Assign Proxy for Absent Teacher');
  await press(page, 'Choose absent teacher');
  // The small letters and the spaces around the name are intended: the search has to find Sita
  // Sharma all the same.
  await page.getByRole('textbox', { name: 'Search teacher by name' }).fill(' sita ');
  await press(page, /^Sita Sharma/);
  // The locator is kept for a second use. Once the lesson has a substitute, its button must be
  // gone, which the count of 0 checks below.
  const first = button(page, /^Assign Proxy: Mathematics, .* 10:15 AM/);
  await first.click();
  const sent: string[] = [];
  // The first answer gets lost on its way.
  await page.route('**/graphql', async (route) => {
    const { operationName } = route.request().postDataJSON();
    if (operationName !== 'AdminAssignClassPeriodTeacher') return route.continue();
    // Each request is noted before its answer is dropped, so the list shows how many the double
    // click really sent.
    sent.push(operationName);
    await route.fetch();
    await route.abort();
  });
  await button(page, /^Nirmala Poudel/).dblclick();
  await close(page, 'Not confirmed', /You can safely try again/);
  await page.getByText('Proxy: Nirmala Poudel (approved)').waitFor();
  // One request and no button left: the double click was sent once, and the assignment shows
  // although its answer never came.
  assert.deepEqual([sent.length, await first.count()], [1, 0]);
  // The handler drops the answer to every assignment, so it is taken away before the next lesson
  // is opened.
  await page.unroute('**/graphql');
  await press(page, /^Assign Proxy: Mathematics, .* 11:00 AM -/);

  await handOver(page, 'noclass');
  await press(page, 'Class Period Attendance');
  await page.getByText('Mathematics', { exact: true }).waitFor();
  await page.getByText('Proxy approved → Nirmala Poudel').waitFor();

  await handOver(page, 'parent');
  await press(page, /^Class\s+Routine$/);
  await press(page, 'Choose a student');
  await page.getByRole('radio', { name: /^Aayush Thapa/ }).click();
  await press(page, /View Class Routine$/);
  await button(page, /Period 2/).waitFor();
  // One lesson ends in this minute and the next one begins.
  await turnClock(page, '2027-01-05T11:45');
  // At 11:45 both lessons carry "Now", since the minute in which a lesson ends still belongs to
  // it.
  await button(page, /Period 2/)
    .filter({ hasText: 'Now' })
    .waitFor();
  await button(page, /Period 3/)
    .filter({ hasText: 'Now' })
    .waitFor();
  await turnClock(page, '2027-01-05T11:46');
  // One minute later the second period must have lost the mark. The filter looks for its button
  // without "Now", so the test waits until the page has followed the clock.
  await button(page, /Period 2/)
    .filter({ hasNotText: 'Now' })
    .waitFor();
});
