// The attendance of staff and teachers, as the office marks and sees it. The day is a Saturday, for which nobody has a mark yet.
import { dayKey } from '../school/data.mts';
import { asker, button, close, handOver, journey, now, press, signIn, turnClock } from './app.mts';

/**
 * There is no time zone in this text, so it is read as local time.
 */
const SATURDAY = '2027-01-02T10:20';

journey('two people mark the staff at the same time, and one row is refused', async (page) => {
  await turnClock(page, SATURDAY);
  await signIn(page, 'staff');
  await press(page, 'Attendance');
  await press(page, 'All Present');
  // The row says "Present" because of the press before. Pressing it once more turns it to absent,
  // which the principal reads at the end.
  await press(page, /^Suresh Lama.*Present/);

  const colleague = await asker('principal');
  // The colleague marks the same day over the API while the register is already open on the
  // screen. The date has to be that of the register, or the two would not meet. The status "l" is
  // what the screen shows as "Late".
  const input = { staffId: 'staff-3', date: dayKey(now()), status: 'l' };
  const MARK = 'mutation ($input: UpdateAttendanceInput!) { updateStaffAttendance(input: $input) { success } }';
  await colleague(MARK, { input });
  // The first attempt meets the colleague's change and is not saved. The register then takes over
  // the foreign mark, and the second attempt below goes through.
  await press(page, 'Save attendance');
  await close(page, 'Not saved', /^Somebody else has changed this register/);
  await button(page, /^Rita Shrestha.*Late/).waitFor();

  await press(page, 'Save attendance');
  // Samjhana Rai (KS-011) no longer works at the school, so her row is refused.
  await close(page, 'Success', 'Attendance saved for 24 staff member(s).');
  await page.getByText('Not saved yet').waitFor();
  await button(page, /^Lila Neupane.*Present/).scrollIntoViewIfNeeded();
  await page.getByText('ID: KS-011 · Not saved').waitFor();

  await handOver(page, 'principal');
  await press(page, 'Staff Attendance');
  // Two levels above the name lies the part of the page that holds the whole row, so the word is
  // looked for beside this person and not anywhere in the list.
  const day = (name: string, word: string) =>
    page
      .getByText(new RegExp(`^${name}`))
      .locator('../..')
      .getByText(word);
  // These three show how the conflict ended: the office's own change was kept, the colleague's
  // mark was not overwritten by "All Present", and an untouched row was saved as present.
  await day('Suresh Lama', 'Absent').waitFor();
  await day('Rita Shrestha', 'Late').waitFor();
  await day('Kamala Basnet', 'Present').waitFor();
});

journey('an administrator punches for one teacher and marks the missing ones absent', async (page) => {
  await turnClock(page, SATURDAY);
  await signIn(page, 'admin@kelvra.example');
  await press(page, /^Attendance Module/);
  await press(page, /^Teacher Attendance/);
  await press(page, 'Punch In: Sita Sharma');
  await close(page, 'Attendance updated', 'Attendance updated.');
  await button(page, 'Punch Out: Sita Sharma').waitFor();

  await press(page, 'Mark Unmarked Teachers Absent');
  // The button on the page and the one in the question may have much the same name, so the press
  // is limited to the question's window.
  await page.getByRole('alertdialog', { name: 'Mark absent' }).getByRole('button', { name: 'Mark absent' }).click();
  await close(page, 'Attendance updated', /marked absent/);
  await page.getByRole('radio', { name: 'Filter by absent' }).click();
  await button(page, 'Punch Out: Hari Prasad Koirala').waitFor();
  // The teacher who was punched in before must not have been marked absent with the others.
  // "Hidden" is also fulfilled when the button is not in the page at all.
  await button(page, 'Punch Out: Sita Sharma').waitFor({ state: 'hidden' });
  await page.getByRole('radio', { name: 'Filter by Not done yet' }).click();
  // Everybody now has either a punch or an absence, so nobody may be left under this filter.
  await page.getByText('No teachers found').waitFor();

  await handOver(page, 'principal');
  await press(page, 'Teacher Attendance');
  await page.getByRole('radio', { name: 'Filter by absent' }).click();
  await page.getByText('Hari Prasad Koirala').waitFor();
});
