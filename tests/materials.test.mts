// What students learn from besides their lessons: short lists, materials with files, and courses whose parts can be saved.
import assert from 'node:assert/strict';
import { button, close, journey, openTab, press, signIn } from './app.mts';

// A student reads a short list, opens a material's file and keeps parts of two courses. Each file
// is caught as a response or a download, so the test sees what the browser really gets. The last
// part takes the failing case, where nothing may count as kept.
journey('a student opens a material with its file, and saves parts of a course', async (page) => {
  await signIn(page, 'student');
  await openTab(page, 'Learn');
  await press(page, 'AI');
  await page.getByRole('heading', { name: 'AI Courses' }).waitFor();
  await page.getByText('Neural Network').waitFor();

  await page.goto('/(mainScreen)/materials');
  await press(page, /^The water cycle/);
  await page.getByText(/^The sun warms the sea/).waitFor();
  assert.equal(await button(page, 'Photos of a cloud').count(), 0);
  // The wait begins together with the click, so a quick answer isn't missed. It listens on the
  // whole context because the file may open in another tab.
  const [file] = await Promise.all([
    page.context().waitForEvent('response', (answer) => answer.url().includes('/files/')),
    button(page, 'Water cycle.pdf').click(),
  ]);
  assert.deepEqual([file.status(), file.headers()['content-type']], [200, 'application/pdf']);

  // The test answers for the outside host itself. The header lets the app's script read a file
  // from another origin.
  await page.context().route('https://mozilla.github.io/**', (route) =>
    route.fulfill({
      headers: { 'access-control-allow-origin': '*' },
      contentType: 'application/pdf',
      body: '%PDF-1.4',
    }),
  );
  await page.goto('/(mainScreen)/extraLearning');
  await press(page, /^Advanced Mathematics/);
  await press(page, 'Introduction to Calculus');
  const [copy] = await Promise.all([
    page.waitForEvent('download'),
    button(page, 'Keep: Differentiation Basics').click(),
  ]);
  assert.equal(copy.suggestedFilename(), '1_1.2.pdf');
  await close(page, 'Success', 'PDF downloaded successfully!');
  await press(page, 'Linear Algebra Fundamentals');
  await press(page, 'Keep: Matrices and Determinants');
  await close(page, 'Success', 'Video saved successfully!');

  await page.reload();
  await press(page, 'Introduction to Calculus');
  await button(page, 'Kept: Differentiation Basics').waitFor();
  // A part that was never kept must still offer "Keep" after the reload.
  await button(page, 'Keep: Limits and Continuity').waitFor();

  // This document has no address. The app must not save its own web page in place of it.
  await page.goto('/(mainScreen)/extraLearning/2');
  await press(page, 'Story Development');
  await press(page, 'Keep: Character Development');
  await close(page, 'Error', 'Failed to process content. Please try again.');
  // After the error the button has to offer another try.
  await button(page, 'Keep: Character Development').waitFor();
});
