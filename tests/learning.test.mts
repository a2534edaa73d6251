// The curriculum, which teachers mark as completed and students follow, and the worksheets for classes.
import assert from 'node:assert/strict';
import type { Page } from 'playwright-core';
import { asker, button, choose, close, handOver, journey, press, scrollOn, signIn, takePhone } from './app.mts';

// Two journeys follow one change from the login that makes it to those that must see it and those
// that must not. The first keeps two pages open at once: the student reads the chapter before the
// teacher marks it, so the later look starts from an answer the phone already holds. The second
// passes a single page from the principal to another login. Both end with queries sent through
// asker, which test the answers of the school itself and not only what the screen shows.
journey('a teacher ticks off a chapter, and the students of that class see it at once', async (page) => {
  const openChapter = async (reader: Page, chapter: string) => {
    await press(reader, 'Algebra');
    await press(reader, `Items of ${chapter}`);
  };
  // count() looks once and doesn't wait, so something on the screen has to be awaited before a
  // zero from it means anything.
  const marks = (name: string) => page.getByRole('img', { name, exact: true }).count();
  await signIn(page, 'student');
  await press(page, 'Curriculum');
  await press(page, 'Mathematics Compulsory');
  await openChapter(page, 'Expressions');
  assert.deepEqual([await marks('Completed'), await marks('Not completed')], [0, 4]);

  const teacher = await takePhone();
  await signIn(teacher, 'teacher');
  await press(teacher, 'Curriculum');
  await press(teacher, 'Curriculum filters, tap to change');
  await choose(teacher, 'Class', 'Class 8');
  await openChapter(teacher, 'Expressions');
  await press(teacher, 'Mark as completed: Expressions');
  await teacher.route('**/graphql', async (route) => {
    // Only the marking request is held for 300 ms, and other requests pass at once. Without the
    // pause the disabled button could be gone before the test looks for it.
    if (route.request().postDataJSON().operationName === 'marksCurriculumAsCompleted') await page.waitForTimeout(300);
    await route.continue();
  });
  await close(teacher, 'Mark as completed', /^Mark this chapter and 2 child item/);
  // "Terms" is a child of the marked chapter, so its own button has to be locked too while the
  // request is under way.
  await teacher.getByRole('button', { name: 'Mark as completed: Terms', disabled: true }).waitFor();
  await close(teacher, 'Completed', 'Parent chapter and 2 child item(s) have been marked as completed.');
  await button(teacher, 'Completed: Factors').waitFor();
  // "Word problems" has no lesson plan and can't be marked, so the items after it aren't marked either.
  await press(teacher, 'Items of Equations');
  await press(teacher, 'Mark as completed: Equations');
  await close(teacher, 'Mark as completed', /^Mark this chapter and 3 child item/);
  await teacher.getByText('"Word problems" has no lesson plan yet.').waitFor();
  await button(teacher, 'Completed: One unknown').waitFor();
  await button(teacher, 'Mark as completed: Graphs').waitFor();

  // The student's phone has saved the older answer, and must ask again.
  await press(page, 'Back');
  await press(page, 'Mathematics Compulsory');
  await openChapter(page, 'Expressions');
  // nth counts from zero, so this waits for the fourth completed mark. The four that were open at
  // the start have then all changed, and the count below can be trusted to be final.
  await page.getByRole('img', { name: 'Completed', exact: true }).nth(3).waitFor();
  assert.equal(await marks('Not completed'), 0);
  const younger = await asker('classseven');
  const LOOK = '{ getSchoolCurriculumLessonPlan(subjectId: "subject-1") { header parentCurriculum { isCompleted } } }';
  const parts: { header: string; parentCurriculum: object[] }[] = (await younger(LOOK)).getSchoolCurriculumLessonPlan;
  // The marks were set for Class 8, so this login must still find both parts of Algebra open. If
  // no part had the header "Algebra", the left side would be undefined and the test would fail
  // too.
  assert.deepEqual(parts.find((one) => one.header === 'Algebra')?.parentCurriculum, [
    { isCompleted: false },
    { isCompleted: false },
  ]);
});

journey('a worksheet out of a long library reaches the teacher of one section and no other', async (page) => {
  await signIn(page, 'principal');
  await press(page, 'Worksheets');
  await page.getByText('70 worksheets').waitFor();
  await page.getByRole('tab', { name: 'Library' }).click();
  await page.getByText('120 worksheets').waitFor();
  // Scrolling loads all worksheets, each once.
  const seen = new Set<string>();
  const rows = page.getByText(/\(\d+\)$/);
  // The callback runs again after scrolling, until the row ending in "(120)" appears. Each look
  // also fails if one title stands there twice, while the set gathers titles over all looks, even
  // if earlier rows have left the page.
  await scrollOn(page, rows, async () => {
    const titles = await rows.allTextContents();
    assert.equal(new Set(titles).size, titles.length);
    for (const title of titles) seen.add(title);
    return titles.some((title) => title.endsWith('(120)'));
  });
  assert.equal(seen.size, 120);

  await page.mouse.wheel(0, -200_000);
  await page.getByRole('textbox', { name: 'Search worksheets' }).fill('Tenses (111)');
  // The next press names no worksheet, so the list has to be down to one first. Without exact, a
  // text such as "71 worksheets" would match as well.
  await page.getByText('1 worksheet', { exact: true }).waitFor();
  await press(page, /^Assign to class/);
  await choose(page, 'Class', 'Class 10');
  await page.getByRole('checkbox', { name: 'B', exact: true }).click();
  await page.getByRole('checkbox', { name: 'English' }).click();
  await press(page, 'Assign worksheet');
  await close(page, 'Assigned', 'Worksheet assigned successfully.');
  await page.getByText('Class 10 | 1 section(s) | 1 subject(s)').waitFor();

  await handOver(page, 'noclass');
  await press(page, 'Worksheets');
  const pick = async (room: string, section: string) => {
    await choose(page, 'Class', room);
    await choose(page, 'Section', section);
    await choose(page, 'Subject', 'English');
  };
  await pick('Class 10', 'B');
  await page.getByText('Tenses (111)').waitFor();
  await press(page, 'Worksheet filters, tap to change');
  await pick('Class 8', 'A');
  // A missing title proves nothing while the list is loading. This waits for either end of the
  // loading, an empty list or a first worksheet with its date.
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
  // The section is the right one here, but the login is not. The answer has to be an empty list
  // and not an error.
  assert.deepEqual(await titles('teacher', 'section-B'), []);
});
