// Homework and assignments from the teacher to the student and on to the parent, on a line that drops.
import assert from 'node:assert/strict';
import type { Page } from 'playwright-core';
import { accounts, serve } from '../school/server.mts';
import { fillLogin, journey } from './app.mts';

const press = (page: Page, name: string | RegExp) => page.getByRole('button', { name }).first().click();
async function close(page: Page, title: string, text: string | RegExp) {
  const dialog = page.getByRole('alertdialog', { name: title });
  await dialog.getByText(text).waitFor();
  await dialog.getByRole('button', { name: 'OK' }).click();
}
const pdf = (name: string) => ({ name, mimeType: 'application/pdf', buffer: Buffer.from(`%PDF ${name}`) });
/** Presses what opens the browser's own file chooser, and picks there. */
async function choose(page: Page, button: string, ...names: string[]) {
  const [chooser] = await Promise.all([page.waitForEvent('filechooser'), press(page, button)]);
  await chooser.setFiles(names.map(pdf));
}

/** One person's questions to the school's server. */
async function signIn(url: string, login: string) {
  const { role, password } = accounts.find((one) => one.login === login) ?? {};
  let token = '';
  const ask = async (query: string, variables: object = {}) => {
    const headers = { 'content-type': 'application/json', authorization: `Bearer ${token}` };
    const body = JSON.stringify({ query, variables });
    // biome-ignore lint/suspicious/noExplicitAny: the answers are looked at field by field.
    return ((await (await fetch(`${url}/graphql`, { method: 'POST', headers, body })).json()) as { data: any }).data;
  };
  const input = { uniqueId: login, source: role, password };
  const LOGIN = 'mutation ($input: MobileLoginInput!) { mobileLogin(input: $input) { access_token } }';
  token = (await ask(LOGIN, { input })).mobileLogin.access_token;
  return ask;
}

journey('a student hands in two files while the line drops, and the parent finds them once', async (page) => {
  const school = await serve('dist');
  try {
    const teacher = await signIn(school.url, 'teacher');
    const today = new Date().toLocaleDateString('sv-SE', { timeZone: 'Asia/Kathmandu' });
    const homework = { classId: 'class-8', sectionIds: ['section-A'], subjectId: 'subject-1', title: 'Draw a circle' };
    const file = { fileName: 'Circle 1.pdf', fileUrl: 'files/documents/Circle%201.pdf' };
    await teacher(
      'mutation ($input: CreateHomeworkInput!) { createHomework(createHomeworkInput: $input) { success } }',
      { input: { ...homework, description: '', dueDate: today, points: 10, homeworkFiles: [file] } },
    );

    const phone = page.context();
    await page.goto(`${school.url}/auth/login`);
    await fillLogin(page, 'student');
    await press(page, /^Homework/);
    await page.getByText('Draw a circle').waitFor();
    const [download] = await Promise.all([page.waitForEvent('download'), press(page, 'Download Circle 1.pdf')]);
    assert.equal(download.suggestedFilename(), 'Circle_1.pdf.pdf');
    await close(page, 'Download Complete', 'File "Circle 1.pdf" has been downloaded successfully!');

    // The line drops before the files are stored.
    await phone.setOffline(true);
    await choose(page, 'Submit Homework', 'page 1.pdf', 'page 2.pdf');
    await close(page, 'Error', /^No connection/);
    await phone.setOffline(false);

    // Then it drops when the school has taken them, before the phone learns so.
    await page.route('**/graphql', async (route) => {
      if (!route.request().postData()?.includes('SubmitDailyHomework')) return route.fallback();
      await route.fetch();
      await phone.setOffline(true);
      await route.abort();
    });
    await choose(page, 'Submit Homework', 'page 1.pdf', 'page 2.pdf');
    await close(page, 'Error', 'Failed to submit daily homework.');
    await phone.setOffline(false);
    await page.getByText('#1').first().waitFor();

    const parent = await signIn(school.url, 'parent');
    const DAY = `query ($date: String!) {
      getDailyHomeworkByParent(studentId: "student-8-a-1", date: $date) {
        homeworks { title submissions { files { fileName } } }
      }
    }`;
    const [read] = (await parent(DAY, { date: today })).getDailyHomeworkByParent.homeworks;
    const names = read.submissions.map((one: { files: { fileName: string }[] }) =>
      one.files.map((each) => each.fileName),
    );
    assert.equal(read.title, 'Draw a circle');
    assert.match(names.join(' | '), /^\S+page-1\.pdf,\S+page-2\.pdf$/);
  } finally {
    school.stop();
  }
});

journey('an assignment closes at midnight in Kathmandu', async (page) => {
  let shift = Date.parse('2026-06-10T23:58:00+05:45') - Date.now();
  const school = await serve('dist', { now: () => new Date(Date.now() + shift) });
  try {
    await page.clock.install({ time: Date.now() + shift });
    await page.goto(`${school.url}/auth/login`);
    await fillLogin(page, 'student');
    await press(page, /^Assignments/);
    const closed = page.getByRole('button', { name: 'Due Date Passed' });
    await page.getByText('Family tree').waitFor();
    assert.equal(await closed.count(), 1);
    shift += 180_000;
    await page.clock.fastForward(180_000);
    await closed.nth(1).waitFor();
    await page.getByRole('button', { name: /^Family tree.*Overdue/ }).click();
    await page.getByText('The due date for this assignment has passed. Submission is no longer available.').waitFor();
  } finally {
    school.stop();
  }
});
