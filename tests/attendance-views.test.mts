// One day's attendance as the class teacher, the principal and a parent see it.
import assert from 'node:assert/strict';
import { bsOf, dayKey } from '../school/data.mts';
import { choose, close, handOver, journey, now, press, select, signIn } from './app.mts';

journey('a class teacher marks a student, the principal corrects the mark, and the parent sees it', async (page) => {
  await signIn(page, 'teacher');
  await press(page, 'Class Teacher Attendance');
  await press(page, /^Expand attendance filters and summary/);
  await press(page, 'All Present');
  await press(page, /^Class 8 - Section A/);
  await press(page, /^Om Rai/);
  await press(page, 'Save attendance');
  await close(page, 'Saved');

  await handOver(page, 'principal');
  await press(page, 'Student Attendance');
  await choose(page, 'Class', 'Class 8');
  await choose(page, 'Section', 'A');
  const chosen = (name: string) => page.locator('[aria-pressed=true]', { hasText: name });
  await chosen('Absent').waitFor();
  assert.equal(await chosen('Late').count(), 0);
  await press(page, 'Late: Aayush Thapa');
  await close(page, 'Attendance updated');
  await chosen('Late').waitFor();
  await page.getByText('38', { exact: true }).waitFor();
  // In the list of all students this class comes late. The list must not scroll there and take the filters out of sight.
  await choose(page, 'Class', 'All');
  await page.getByText('Select a class above to mark attendance.').first().waitFor();
  assert.ok(Number((await select(page, 'Class').boundingBox())?.y) > 0);

  await handOver(page, 'parent');
  await press(page, 'Attendance');
  await press(page, /^Aayush Thapa/);
  const { year, month, day } = bsOf(dayKey(now()));
  await press(page, new RegExp(`^Nepali date ${year}-${month}-${day},`));
  await page.getByRole('status').getByText('Late', { exact: true }).waitFor();
  await press(page, 'Previous month');
  await page.getByText('Selected Date').waitFor({ state: 'hidden' });
  await page.getByText(/^Present: \d+/).waitFor();
});
