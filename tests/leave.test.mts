// Leave, from those who ask for it to the principal and back, and what teachers have noted of a child.
import assert from 'node:assert/strict';
import type { Page } from 'playwright-core';
import { addDays, dayKey } from '../school/data.mts';
import { choose, close, handOver, journey, lookAgain, now, press, scrollOn, signIn } from './app.mts';

/**
 * Three journeys in which requests for leave and observations pass between parent, student,
 * teacher and principal on one page, handed from login to login. The small helpers work on the
 * open form, and fill relies on field for the reason. The steps build on each other: a note sent
 * early is what makes a later one clash, and the principal's two answers are what the teacher
 * reads at the end.
 */
const field = (page: Page, name: string) => page.getByRole('textbox', { name, exact: true }).last();
/**
 * last() settles on one radio where several match, since Playwright refuses to click a locator
 * with more than one match. exact counts for strings only, and a RegExp sets its own limits.
 */
const pick = (page: Page, name: string | RegExp) => page.getByRole('radio', { name, exact: true }).last().click();
/** Fills the open form for a leave of today. */
async function fill(page: Page, type: string, reason: string) {
  await choose(page, 'Select Leave Type', type);
  for (const day of ['From', 'To']) {
    // Confirming without touching the calendar keeps the day it offers. The pattern fixes only the
    // start of the name, so the rest of the label may differ.
    await press(page, new RegExp(`^${day} Date`));
    await press(page, 'Confirm');
  }
  await field(page, 'Reason for Leave *').fill(reason);
}

journey("a refused leave note keeps its text, and the student reads the parent's accepted one", async (page) => {
  await signIn(page, 'parent');
  await press(page, /^Student\s*Leave/);
  await press(page, 'Choose a student');
  await pick(page, /^Aayush Thapa/);
  await page.getByText('A check-up at the eye hospital').first().waitFor();

  // "as const" makes this a tuple, which TypeScript needs before it lets the two texts be spread
  // into the arguments of close.
  const sent = ['Success!', 'Your leave application has been submitted to your class teacher.'] as const;
  await press(page, 'Add Leave');
  await fill(page, 'Family Emergency', 'The house has lost its roof');
  await press(page, 'Submit Application');
  await close(page, ...sent);
  await page.getByText('The house has lost its roof').waitFor();

  await press(page, 'Add Leave');
  // A form opened after a successful note must start empty. Only a refused note keeps its text.
  assert.equal(await field(page, 'Reason for Leave *').inputValue(), '');
  await fill(page, 'Other', 'Both help to build it up again');
  await press(page, 'Submit Application');
  await close(page, 'Error', 'There is already a leave note for these days.');
  // The parent has chosen the wrong child, and now chooses the brother.
  await press(page, /^Select Student: Aayush/);
  await pick(page, /^Roshan Thapa/);
  // Nothing is typed again before this second try. The note can only arrive with its reason if the
  // refused form has kept it.
  await press(page, 'Submit Application');
  await close(page, ...sent);
  const second = page.getByText('Both help to build it up again');
  // The list still shows Aayush, and the note now belongs to Roshan. The locator is looked up anew
  // at each use, so the same one finds the note after the switch below.
  assert.equal(await second.count(), 0);
  await press(page, /^Student: Aayush/);
  await pick(page, /^Roshan Thapa/);
  await second.waitFor();
  await page.getByText('1 leave request', { exact: true }).waitFor();

  await handOver(page, 'student');
  await press(page, /^Leave\s*Notes/);
  await page.getByText('The house has lost its roof').waitFor();
  assert.equal(await second.count(), 0);
});

journey('the principal approves one leave and rejects another, and the teacher reads both answers', async (page) => {
  await signIn(page, 'teacher');
  await press(page, /^Leave\s*Notes/);
  await press(page, 'Add Leave');
  await fill(page, 'Personal Leave', 'My sister moves to Pokhara');
  await press(page, 'Submit Application');
  await close(page, 'Success!', 'Your leave application has been submitted.');
  assert.equal(await field(page, 'Reason for Leave *').inputValue(), '');
  await press(page, 'Close');
  await page.getByText('My sister moves to Pokhara').waitFor();

  await handOver(page, 'principal');
  await press(page, /^Leave\s*Notes/);
  // The newest request comes first. An older one of the same teacher stands below it.
  await page.getByText('My sister moves to Pokhara').waitFor();
  await page.getByRole('button', { name: 'Approve Sita Sharma' }).first().click();
  await close(page, 'Approved', 'The leave request has been approved.');
  await page.getByText('My sister moves to Pokhara').waitFor({ state: 'detached' });
  await lookAgain(page);
  await press(page, 'Reject Sita Sharma');
  await press(page, 'Reject');
  // The refusal leaves the rejection open, so the reason can be filled in next without starting
  // over.
  await close(page, 'Reason required', 'Enter a reason for rejecting this request.');
  await field(page, 'Rejection reason').fill('Examinations begin on that day');
  await press(page, 'Reject');
  await close(page, 'Rejected', 'The leave request has been rejected.');
  await pick(page, 'Rejected');
  await page.getByText('Reason: Examinations begin on that day').waitFor();

  await pick(page, 'Pending');
  await press(page, '+ Add Leave Note');
  await fill(page, 'Other', 'Meeting of all principals');
  await press(page, 'Submit Application');
  await close(page, 'Success!', 'Your leave application has been submitted.');
  await press(page, 'Close');
  await page.getByText('Meeting of all principals').waitFor();

  await handOver(page, 'teacher');
  await press(page, /^Leave\s*Notes/);
  await page.getByText('My sister moves to Pokhara').waitFor();
  const states = page.getByText(/^(pending|approved|rejected)$/i).filter({ visible: true });
  // allInnerTexts doesn't wait, so the line above awaits a request first. The texts are lowered
  // because innerText follows the styling, which may show them in capitals.
  const [first, second] = await states.allInnerTexts();
  // The newest request stands first and was approved. The older one below it was rejected.
  assert.deepEqual([first?.toLowerCase(), second?.toLowerCase()], ['approved', 'rejected']);
});

journey('a parent reads all released observations of a child, also those after the fiftieth', async (page) => {
  await signIn(page, 'parent');
  await press(page, 'Observations');
  await pick(page, /^Aayush Thapa/);
  await pick(page, 'Concern');
  await page.getByText('Was tired in the first two lessons').first().waitFor();
  // This note is no concern, so its going shows that the filter has taken effect.
  await page.getByText('Forgot the glasses.').waitFor({ state: 'detached' });
  await pick(page, 'All');
  // The last observation lies 57 * 3 = 171 days back. With a time in the string the date is read
  // as local time. A bare date would be read as UTC and could show the day before in zones west of
  // it.
  const oldest = new Date(`${addDays(dayKey(now()), -57 * 3)}T12:00:00`).toLocaleDateString('en-US');
  const days = page.getByText(/^\d+\/\d+\/\d{4}$/);
  await scrollOn(page, days, () => page.getByText(oldest, { exact: true }).isVisible());
  // The list has been scrolled far down, and the choice of the child stands at its top.
  await page.mouse.wheel(0, -50_000);
  await pick(page, /^Roshan Thapa/);
  await page.getByText('No observations released').waitFor();
});
