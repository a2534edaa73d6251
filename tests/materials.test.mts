// What students learn from beside their lessons: short lists, materials with files, and courses to keep parts of.
import assert from 'node:assert/strict';
import { journey, openTab, signIn } from './app.mts';

journey('a student opens a material with its file, and keeps a part of a course', async (page) => {
  const button = (name: string | RegExp) => page.getByRole('button', { name, exact: true });
  const close = async (title: string, text: string) => {
    const alert = page.getByRole('alertdialog', { name: title });
    await alert.getByText(text).waitFor();
    await alert.getByRole('button', { name: 'OK' }).click();
  };
  await signIn(page, 'student');
  await openTab(page, 'Learn');
  await button('AI').click();
  await page.getByRole('heading', { name: 'AI Courses' }).waitFor();
  await page.getByText('Neural Network').waitFor();

  await page.goto('/(mainScreen)/materials');
  await button(/^The water cycle/).click();
  await page.getByText(/^The sun warms the sea/).waitFor();
  assert.equal(await button('Photos of a cloud').count(), 0);
  const [file] = await Promise.all([
    page.context().waitForEvent('response', (answer) => answer.url().includes('/files/')),
    button('Water cycle.pdf').click(),
  ]);
  assert.deepEqual([file.status(), file.headers()['content-type']], [200, 'application/pdf']);

  await page.context().route('https://mozilla.github.io/**', (route) =>
    route.fulfill({
      headers: { 'access-control-allow-origin': '*' },
      contentType: 'application/pdf',
      body: '%PDF-1.4',
    }),
  );
  await page.goto('/(mainScreen)/extraLearning');
  await button(/^Advanced Mathematics/).click();
  await button('Introduction to Calculus').click();
  const [copy] = await Promise.all([page.waitForEvent('download'), button('Keep: Differentiation Basics').click()]);
  assert.equal(copy.suggestedFilename(), '1_1.2.pdf');
  await close('Success', 'PDF downloaded successfully!');
  await button('Linear Algebra Fundamentals').click();
  await button('Keep: Matrices and Determinants').click();
  await close('Success', 'Video saved successfully!');

  await page.reload();
  await button('Introduction to Calculus').click();
  await button('Kept: Differentiation Basics').waitFor();
  await button('Keep: Limits and Continuity').waitFor();

  // A document without an address: the app's own page must not pass for it.
  await page.goto('/(mainScreen)/extraLearning/2');
  await button('Story Development').click();
  await button('Keep: Character Development').click();
  await close('Error', 'Failed to process content. Please try again.');
  await button('Keep: Character Development').waitFor();
});
