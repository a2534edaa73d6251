// What classes learn: ticked off and followed, and the worksheets that reach them.
import assert from 'node:assert/strict';
import type { Page } from 'playwright-core';
import { asker, handOver, journey, signIn } from './app.mts';

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true }).last();
const openTile = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).first().click();
const choose = async (page: Page, field: string, option: string) => {
  await button(page, field).click();
  await page.getByRole('radio', { name: option, exact: true }).click();
};
async function close(page: Page, title: string, text: string | RegExp) {
  const dialog = page.getByRole('alertdialog', { name: title });
  await dialog.getByText(text).waitFor();
  await dialog.getByRole('button', { name: 'OK' }).click();
}

journey('a teacher ticks off a chapter, and the students of that class see it at once', async (page) => {
  const openChapter = async (part: string, chapter: string) => {
    await button(page, part).click();
    await button(page, `Items of ${chapter}`).click();
  };
  const counts = async () => [
    await page.getByRole('img', { name: 'Completed', exact: true }).count(),
    await page.getByRole('img', { name: 'Not completed' }).count(),
  ];
  // The student has looked before, so the phone remembers an older answer.
  await signIn(page, 'student');
  await openTile(page, 'Curriculum');
  await button(page, 'Mathematics Compulsory').click();
  await openChapter('Algebra', 'Expressions');
  assert.deepEqual(await counts(), [0, 4]);

  await handOver(page, 'teacher');
  await openTile(page, 'Curriculum');
  await button(page, 'Curriculum filters, tap to change').click();
  await choose(page, 'Class', 'Class 8');
  await openChapter('Algebra', 'Expressions');
  await button(page, 'Mark as completed: Expressions').click();
  await page.route('**/graphql', async (route) => {
    if (route.request().postDataJSON().operationName === 'marksCurriculumAsCompleted') await page.waitForTimeout(300);
    await route.continue();
  });
  await close(page, 'Mark as completed', /^Mark this chapter and 2 child item/);
  await page.getByRole('button', { name: 'Mark as completed: Terms', disabled: true }).waitFor();
  await close(page, 'Completed', 'Parent chapter and 2 child item(s) have been marked as completed.');
  await button(page, 'Completed: Factors').waitFor();
  // One of the items can't be marked yet: the rest of them waits.
  await button(page, 'Items of Equations').click();
  await button(page, 'Mark as completed: Equations').click();
  await close(page, 'Mark as completed', /^Mark this chapter and 3 child item/);
  await page.getByText('"Word problems" has no lesson plan yet.').waitFor();
  await button(page, 'Completed: One unknown').waitFor();
  await button(page, 'Mark as completed: Graphs').waitFor();

  await handOver(page, 'student');
  await openTile(page, 'Curriculum');
  await button(page, 'Mathematics Compulsory').click();
  await openChapter('Algebra', 'Expressions');
  assert.deepEqual(await counts(), [4, 0]);
  await handOver(page, 'classseven');
  await openTile(page, 'Curriculum');
  await button(page, 'Mathematics Compulsory').click();
  await openChapter('Algebra', 'Expressions');
  assert.deepEqual(await counts(), [0, 4]);
});

journey('a worksheet out of a long library reaches the teacher of one section and no other', async (page) => {
  await signIn(page, 'principal');
  await openTile(page, 'Worksheets');
  await page.getByText('70 worksheets').waitFor();
  await page.getByRole('tab', { name: 'Library' }).click();
  await page.getByText('120 worksheets').waitFor();
  // All of them come while the list is scrolled, each once.
  const seen = new Set<string>();
  await page.mouse.move(180, 600);
  for (let turn = 0; turn < 200 && !seen.has('120'); turn++) {
    for (const title of await page.getByText(/\(\d+\)$/).allTextContents())
      seen.add(/\((\d+)\)$/.exec(title)?.[1] ?? '');
    await page.mouse.wheel(0, 600);
    await page.waitForTimeout(50);
  }
  assert.equal(seen.size, 120);

  await page.mouse.wheel(0, -200_000);
  await page.getByRole('textbox', { name: 'Search worksheets' }).fill('Tenses (111)');
  await page.getByText('1 worksheet', { exact: true }).waitFor();
  await button(page, 'Assign to class').click();
  await choose(page, 'Class', 'Class 10');
  await page.getByRole('checkbox', { name: 'B', exact: true }).click();
  await page.getByRole('checkbox', { name: 'English' }).click();
  await button(page, 'Assign worksheet').click();
  await close(page, 'Assigned', 'Worksheet assigned successfully.');
  await page.getByText('Class 10 | 1 section(s) | 1 subject(s)').waitFor();

  await handOver(page, 'noclass');
  await openTile(page, 'Worksheets');
  const pick = async (room: string, section: string) => {
    await choose(page, 'Class', room);
    await choose(page, 'Section', section);
    await choose(page, 'Subject', 'English');
  };
  await pick('Class 10', 'B');
  await page.getByText('Tenses (111)').waitFor();
  await button(page, 'Worksheet filters, tap to change').click();
  await pick('Class 8', 'A');
  await page
    .getByText(/^(No worksheets assigned|Assigned \d.*)$/)
    .first()
    .waitFor();
  assert.equal(await page.getByText('Tenses (111)').count(), 0);

  const LOOK = `query ($sectionId: String!) {
    getAssignedWorksheets(classId: "class-10", sectionId: $sectionId, subjectId: "subject-3") { title }
  }`;
  const titles = async (login: string, sectionId: string) =>
    (await (await asker(login))(LOOK, { sectionId })).getAssignedWorksheets.map((one: { title: string }) => one.title);
  assert((await titles('noclass', 'section-B')).includes('Tenses (111)'));
  assert.deepEqual(await titles('noclass', 'section-A'), []);
  assert.deepEqual(await titles('teacher', 'section-B'), []);
});
