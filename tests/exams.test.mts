// An examination from its set-up to the people who write it.
import type { Page } from 'playwright-core';
import { button, close, handOver, journey, lookAgain, press, signIn } from './app.mts';

/**
 * The exact name keeps a short name from matching a longer one that contains it. If several radios
 * share the name, the last one in the document is taken.
 */
const choose = (page: Page, name: string) => page.getByRole('radio', { name, exact: true }).last().click();

journey('an administrator sets up an examination, and student and parent read its routine', async (page) => {
  await signIn(page, 'admin@kelvra.example');
  await press(page, /^Examination Module/);
  await press(page, /^Create Exam/);
  await page.getByRole('textbox', { name: 'Exam Name' }).fill('Pre-Board');
  await page.getByRole('textbox', { name: 'Submission Deadline' }).fill('2083-11-01');
  await press(page, 'Create Exam');
  await close(page, 'Exam created');
  // The test chose no type, so "Terminal" is what the form fills in by itself.
  await page.getByText('Terminal · 2083-11-01').waitFor();

  await press(page, 'Back');
  await press(page, /^Classes & Subjects/);
  await choose(page, 'Pre-Board');
  // The classes of the student and of the parent's first child.
  for (const name of ['Class 8', 'Class 6']) {
    await choose(page, name);
    // The button must be back for the chosen class before it is pressed, as the second round
    // starts on the page that the first has left behind.
    await button(page, 'Assign Class').waitFor();
    await lookAgain(page);
    await press(page, 'Assign Class');
    await close(page, 'Class assigned');
    await page.getByText('Subjects: 10').waitFor();
    await press(page, 'Assign All Subjects');
    await close(page, 'Subjects assigned');
  }

  await press(page, 'Back');
  await press(page, /^Subject Marks/);
  // Goes from the examination to the class to the subject. Class 8 is the student's class, so the
  // 60 saved here is what the student reads below as "Theory: 60".
  for (const name of ['Pre-Board', 'Class 8', 'Nepali']) await choose(page, name);
  await page.getByRole('textbox', { name: 'Theory Full Mark' }).fill('60');
  await press(page, 'Save Subject Marks');
  await close(page, 'Marks saved');
  await choose(page, 'Settings');
  // A click flips a switch, so this relies on both being off in a new examination. The two readers
  // at the end depend on them.
  for (const name of ['Visible to Students', 'Visible to Parents']) await page.getByRole('switch', { name }).click();
  await press(page, 'Save Settings');
  await close(page, 'Settings saved');
  // The settings of other examinations have not changed.
  await choose(page, 'First Terminal Examination');
  await page.getByRole('radio', { name: 'grade', checked: true }).waitFor();

  await handOver(page, 'student');
  await press(page, /^Exam\s+Routine$/);
  await press(page, /^Pre-Board/);
  await page.getByText('Theory: 60').waitFor();

  await handOver(page, 'parent');
  await press(page, /^Exam\s+Routine$/);
  await press(page, /Pre-Board/);
  // Marks were saved for Class 8 alone, so the parent's routine is recognised by the name of a
  // subject and not by a full mark.
  await page.getByText('Local Curriculum').last().waitFor();
});
