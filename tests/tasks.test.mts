// Tasks, which the principal hands out and a teacher does, and the daybook of the school.
import assert from 'node:assert/strict';
import type { Page } from 'playwright-core';
import { dayKey } from '../school/data.mts';
import { asker, button, close, handOver, intercept, journey, now, press, scrollOn, signIn } from './app.mts';

/**
 * The exact match matters for names that contain one another.
 */
const field = (page: Page, name: string) => page.getByRole('textbox', { name, exact: true });
/** Lets one request of an operation reach the school, and loses its answer. */
const loseAnswer = (page: Page, operation: string) =>
  intercept(page, operation, async (route) => {
    // The school carries out the operation here, and the abort then looks to the app like a broken
    // connection.
    await route.fetch();
    await route.abort();
    // Removes all routes of the page, so that a repeated request gets through. A test that has set
    // other routes loses them as well.
    await page.unrouteAll();
  });
const TASK = 'Paint the gate';
const ADD_EVENT = `mutation ($event: CreateCalanderEventInput!) {
  createCalanderEvent(createCalanderEventInput: $event) { success }
}`;

journey(
  'a teacher gets a task, adds a file and a note, and has more time for it when the principal agrees',
  async (page) => {
    await signIn(page, 'principal');
    await press(page, /^Task\s*Management/);
    await field(page, 'Task title').fill(TASK);
    await press(page, /^Deadline/);
    await press(page, /^10 /);
    await press(page, 'Confirm');
    await press(page, 'Create Task');
    // The refusal must leave the title and the deadline in place, as neither is entered again
    // before the task is created.
    await close(page, 'Missing details', 'Please select a Teacher.');
    await press(page, 'Select Teacher');
    await page.getByRole('textbox', { name: 'Search by name or ID' }).fill('sita');
    await press(page, /^Sita Sharma/);
    await loseAnswer(page, 'CreateTask');
    // Two dangers at once: a second click, and an answer lost after the school has stored the
    // task. The app has to report success, and the count below shows that there is still one task.
    await button(page, 'Create Task').dblclick();
    await close(page, 'Success', 'Task created.');
    assert.equal(await field(page, 'Task title').inputValue(), '');
    assert.equal(await page.getByRole('heading', { name: TASK }).count(), 1);

    await handOver(page, 'teacher');
    await press(page, /^Tasks/);
    await page.getByRole('heading', { name: TASK }).waitFor();
    await page.getByRole('radio', { name: 'IN PROGRESS' }).nth(1).click();
    await field(page, `Add note to ${TASK}`).fill('The blue one is sold out');
    // The double click would send the note twice if the app did not hold back the second one. The
    // count below is taken once the note is visible, because `count` itself doesn't wait.
    await button(page, `Send note to ${TASK}`).dblclick();
    const note = page.getByText('The blue one is sold out', { exact: true });
    await note.waitFor();
    assert.equal(await field(page, `Add note to ${TASK}`).inputValue(), '');
    assert.equal(await note.count(), 1);

    const add = async (name: string) => {
      // The wait begins before the press, as the chooser may open at once.
      const chooser = page.waitForEvent('filechooser');
      await press(page, `Upload file to ${TASK}`);
      await (await chooser).setFiles({ name, mimeType: 'text/plain', buffer: Buffer.from('Green, then') });
    };
    // Both files have the same content and MIME type, so the refusal can only rest on the name.
    await add('paint.exe');
    await close(page, 'Upload failed', 'Programs cannot be attached.');
    await add('colours.txt');
    await close(page, 'Uploaded', 'File added to task.');
    // The popup is awaited together with the press, so that it can't open unnoticed.
    const [window] = await Promise.all([page.waitForEvent('popup'), press(page, 'colours.txt')]);
    await window.getByText('Green, then').waitFor();

    await page.getByRole('button', { name: 'Select Extension Date' }).first().click();
    await press(page, 'Next month');
    await press(page, /^15 /);
    await press(page, 'Confirm');
    await page.getByRole('button', { name: 'Extend for Sita Sharma' }).first().dblclick();

    await handOver(page, 'principal');
    await press(page, /^Task\s*Management/);
    await press(page, `Approve: ${TASK}`);
    await button(page, `Approve: ${TASK}`).waitFor({ state: 'detached' });
    // The pattern fixes the day that was picked, the 15th, and leaves the year and month open.
    await page.getByText(/^Extended to \d{4}-\d\d-15 BS$/).waitFor();

    await handOver(page, 'teacher');
    await press(page, /^Tasks/);
    await page.getByText(/^Extended to \d{4}-\d\d-15 BS$/).waitFor();
    assert.equal(await page.getByRole('radio', { name: 'IN PROGRESS', checked: true }).first().isVisible(), true);
  },
);

journey('scrolling loads all tasks of the school, and a typed note stays with its task', async (page) => {
  await signIn(page, 'admin@kelvra.example');
  await press(page, /^Tasks/);
  await field(page, 'Add note to Check the fire extinguishers').fill('The one in the hall is empty');
  // A set, because the same field is read again in several steps of the scrolling and must count
  // once.
  const seen = new Set<string>();
  const fields = page.getByRole('textbox', { name: /^Add note to/ });
  await scrollOn(page, fields, async () => {
    // Name and value are read in one call in the browser. With separate calls, the list could
    // redraw a field in between and pair one task's name with another's text.
    const drawn = await fields.evaluateAll((all) =>
      all.map((one) => [one.getAttribute('aria-label') ?? '', (one as HTMLInputElement).value]),
    );
    for (const [name = '', text] of drawn) {
      seen.add(name);
      // The other fields must be empty: a list that reuses its rows could carry the typed note
      // over to another task.
      assert.equal(text, name.endsWith('to Check the fire extinguishers') ? 'The one in the hall is empty' : '', name);
    }
    return seen.size >= 310;
  });
});

journey('the daybook shows what belongs to each day', async (page) => {
  await signIn(page, 'principal');
  await press(page, 'Daybook');
  await page.getByText('Quiz of the week').waitFor();
  const startDate = dayKey(now());
  const event = { title: 'Visit of the mayor', startDate, endDate: startDate, eventTypeId: 'culture' };
  // The event goes to the school past the page, which has already loaded this day without it.
  await (await asker('principal'))(ADD_EVENT, { event });
  await page.getByRole('radio', { name: 'Yesterday' }).click();
  // `count` below doesn't wait, so the change of day must be complete first. Otherwise the quiz of
  // today could still be found.
  await page.getByText('TODAY', { exact: true }).waitFor({ state: 'detached' });
  await page.getByText('Science exhibition').waitFor();
  assert.equal(await page.getByText('Quiz of the week').count(), 0);
  // Back on the first day, the new event must appear, so the answer loaded earlier is not enough.
  await press(page, 'Next day');
  await page.getByText('Visit of the mayor').waitFor();
  await page.getByText('TODAY', { exact: true }).waitFor();
});
