// An examination from its set-up to the people who write it.
import type { Page } from 'playwright-core';
import { handOver, journey, signIn } from './app.mts';

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true }).last();
const choose = (page: Page, name: string) => page.getByRole('radio', { name, exact: true }).last().click();
async function close(page: Page, title: string) {
  await page.getByRole('alertdialog', { name: title }).getByRole('button', { name: 'OK' }).click();
}

journey('an administrator sets up an examination, and student and parent read its routine', async (page) => {
  await signIn(page, 'admin@kelvra.example');
  await button(page, /^Examination Module/).click();
  await button(page, /^Create Exam/).click();
  await page.getByRole('textbox', { name: 'Exam Name' }).fill('Pre-Board');
  await page.getByRole('textbox', { name: 'Submission Deadline' }).fill('2083-11-01');
  await button(page, 'Create Exam').click();
  await close(page, 'Exam created');
  await page.getByText('Terminal · 2083-11-01').waitFor();

  await button(page, 'Back').click();
  await button(page, /^Classes & Subjects/).click();
  await choose(page, 'Pre-Board');
  // The classes of the student and of the parent's first child.
  for (const name of ['Class 8', 'Class 6']) {
    await choose(page, name);
    await button(page, 'Assign Class').click();
    await close(page, 'Class assigned');
    await page.getByText('Subjects: 10').waitFor();
    await button(page, 'Assign All Subjects').click();
    await close(page, 'Subjects assigned');
  }

  await button(page, 'Back').click();
  await button(page, /^Subject Marks/).click();
  for (const name of ['Pre-Board', 'Class 8', 'Nepali']) await choose(page, name);
  await page.getByRole('textbox', { name: 'Theory Full Mark' }).fill('60');
  await button(page, 'Save Subject Marks').click();
  await close(page, 'Marks saved');
  await choose(page, 'Settings');
  await page.getByText('This examination has no settings yet.').waitFor();
  await button(page, 'Begin Anew').click();
  for (const name of ['Visible to Students', 'Visible to Parents']) await page.getByRole('switch', { name }).click();
  await button(page, 'Save Settings').click();
  await close(page, 'Settings saved');
  // What another examination has is not touched by it.
  await choose(page, 'First Terminal Examination');
  await page.getByRole('radio', { name: 'grade', checked: true }).waitFor();

  await handOver(page, 'student');
  await button(page, /^Exam\s+Routine$/).click();
  await button(page, /^Pre-Board/).click();
  await page.getByText('Theory: 60').waitFor();

  await handOver(page, 'parent');
  await button(page, /^Exam\s+Routine$/).click();
  await button(page, /Pre-Board/).click();
  await page.getByText('Local Curriculum').waitFor();
});
