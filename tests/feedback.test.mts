// Feedback: the principal opens one category for the day, a parent writes, and later reopens what the office has closed.
import assert from 'node:assert/strict';
import { asker, button, close, decide, handOver, intercept, journey, now, press, select, signIn } from './app.mts';

const written = 'The bus passed our stop without a halt.';

journey('a parent writes under the one category of the day, and reopens the closed feedback', async (page) => {
  await signIn(page, 'principal');
  await press(page, 'Feedback');
  await page.getByText('32 feedbacks').waitFor();
  await page.getByRole('tab', { name: 'Settings' }).click();
  await page.getByRole('radio', { name: /^Custom by Day/ }).click();
  const today = now().toLocaleDateString('en-US', { weekday: 'long', timeZone: 'Asia/Kathmandu' });
  await page.getByRole('switch', { name: today }).click();
  await page.getByRole('checkbox', { name: 'School Bus' }).click();
  await press(page, 'Save Settings');
  await close(page, 'Saved', 'Settings saved successfully');

  await handOver(page, 'parent');
  await press(page, 'Feedback');
  await press(page, 'Create New Feedback');
  await select(page, 'Select Category *').click();
  const offered = page.getByRole('radio');
  await offered.last().waitFor();
  assert.deepEqual(await offered.allInnerTexts(), ['Select a category...', 'School Bus']);
  await offered.last().click();
  await page.getByRole('textbox', { name: 'Description *' }).fill(written);

  // The connection breaks after the school has stored the feedback, and before the phone gets the answer.
  const phone = page.context();
  await intercept(page, 'submitFeedback', async (route) => {
    await route.fetch();
    await phone.setOffline(true);
    await route.abort();
  });
  await press(page, 'Submit');
  await close(page, 'Not confirmed', /^No answer came/);
  await phone.setOffline(false);
  await press(page, 'Submit');
  await decide(page, 'Send again?', 'Only Once');
  await close(page, 'Feedback Submitted', 'Thank you for your feedback!');
  await page.getByText(written).waitFor();

  // The office of the school looks at it, works on it and closes it.
  const ask = await asker('principal');
  const { getAllFeedbacks } = await ask(
    '{ getAllFeedbacks(page: 1, limit: 1, search: "our stop") { total feedbacks { feedbackId status } } }',
  );
  const [{ feedbackId, status }] = getAllFeedbacks.feedbacks;
  assert.deepEqual([getAllFeedbacks.total, status], [1, 'open']);
  for (const _ of ['seen', 'working', 'closed'])
    await ask('mutation ($id: String!) { changeFeedbackStatus(feedbackId: $id) { success } }', { id: feedbackId });

  await page.reload();
  // The page first shows its saved copy, in which this feedback is still open and another one is closed.
  const card = page.getByText(written).locator('..');
  await card.getByRole('button', { name: 'Reopen Feedback' }).click();
  await close(page, 'Success', 'Feedback status updated!');
  await card.getByText('Reopened').waitFor();

  await handOver(page, 'teacher');
  await button(page, /^Account/).waitFor();
  await page.goto('/(teacherScreen)/feedback');
  await page.getByRole('textbox', { name: 'Search feedbacks…' }).fill('our stop');
  await page.keyboard.press('Enter');
  await page.getByText('1 total').waitFor();
  for (const text of [written, 'From: Krishna Bahadur Thapa', 'Reopened']) await page.getByText(text).waitFor();
  assert.equal(await page.getByRole('button', { name: /Reopen/ }).count(), 0);
});
