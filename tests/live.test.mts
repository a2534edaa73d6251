// A live class from its start to its end, and questions to the assistant while the connection breaks.
import assert from 'node:assert/strict';
import type { Page } from 'playwright-core';
import { asker, button, close, handOver, intercept, journey, lookAgain, press, signIn } from './app.mts';

/** Opens a screen of the app for somebody who is signed in. */
async function visit(page: Page, route: string) {
  await button(page, 'Account menu').waitFor();
  await page.goto(route);
}

journey('a teacher starts a live class, and a student enters it with one tap', async (page) => {
  await page.context().route('https://meet.example.org/**', (route) => route.fulfill({ body: 'The meeting' }));
  /** Presses a button, and gives the address of the window that opens. */
  async function follow(name: string | RegExp) {
    const [meeting] = await Promise.all([page.context().waitForEvent('page'), button(page, name).click()]);
    await meeting.waitForLoadState();
    assert.equal(await meeting.evaluate(() => window.opener), null);
    const address = meeting.url();
    // The meeting's tab must not hold a copy of the sign-in.
    await meeting.goto(new URL('/api/ai/status', page.url()).href);
    assert.equal(await meeting.evaluate(() => sessionStorage.length), 0);
    await meeting.close();
    return address;
  }
  const sent: string[] = [];
  page.on('request', (request) => {
    const [, name] = /(?:mutation|query) (\w*LiveClass\w*)/.exec(request.postData() ?? '') ?? [];
    if (name) sent.push(name);
  });

  // The class is not open yet.
  await signIn(page, 'student');
  await visit(page, '/(mainScreen)/onlineClass');
  await page.getByRole('radio', { name: 'Upcoming' }).click();
  await press(page, /^Open Link: Mathematics/);
  await close(page, 'Unable to join', 'The class has not begun yet.');
  assert.deepEqual(sent.splice(0), ['MyLiveClasses', 'JoinLiveClassSession']);

  await handOver(page, 'teacher');
  await visit(page, '/(teacherScreen)/onlineClass');
  const card = page.getByText('Class 8 | A | Mathematics').first();
  await card.waitFor();
  assert.equal(await page.getByRole('button', { name: /^End:/ }).count(), 0);
  sent.length = 0;
  // The teacher has another class at the same time, so the right "Start" is found by the place of its class in the list.
  const classes = page.getByText(/^Class \d+ \| \w \| /);
  const at = (await classes.allTextContents()).indexOf('Class 8 | A | Mathematics');
  await page
    .getByRole('button', { name: /^Start:/ })
    .nth(at)
    .dblclick();
  await button(page, /^End:/).waitFor();
  assert.deepEqual(sent.splice(0), ['StartLiveClassSession', 'MyLiveClasses']);

  await handOver(page, 'student');
  await visit(page, '/(mainScreen)/onlineClass');
  assert.match(await follow(/^Join Now: Mathematics/), /\/join\/.*\?as=student-8-a-1$/);

  // Where a browser has only one tab, the meeting takes the place of the app. A step back still leads to the class.
  await page.evaluate(() => {
    window.open = (address) => {
      location.assign(String(address));
      return window;
    };
  });
  await lookAgain(page);
  await press(page, /^Join Now: Mathematics/);
  await page.waitForURL(/\/join\//);
  await page.goBack();
  await button(page, /^Join Now: Mathematics/).waitFor();

  await handOver(page, 'teacher');
  await visit(page, '/(teacherScreen)/onlineClass');
  await page.getByText('Participants: 1', { exact: true }).waitFor();
  await press(page, /^End:/);
  await page.getByRole('radio', { name: 'Live' }).click();
  await page.getByText('No classes found').waitFor();
});

journey('a question to the assistant outlives a lost line, and is paid for once it is answered', async (page) => {
  await signIn(page, 'teacher');
  const ask = await asker('teacher');
  const left = async () => {
    const answer = await ask('{ getMyAiTokenAllocation { allocation { remainingTokens } } }');
    return Number(answer.getMyAiTokenAllocation.allocation.remainingTokens);
  };
  await visit(page, '/(teacherScreen)/ai');
  const before = await left();
  await page.getByText(`You have ${before} tokens remaining (150 allocated)`).waitFor();
  await press(page, /^Skillset/);
  await page.getByRole('radio', { name: /^Letters to parents/ }).click();

  const box = page.getByRole('textbox', { name: 'Question' });
  await intercept(page, 'AskAiQuestion', (route) => route.abort());
  await box.fill('How do I ask for a new football?');
  await box.press('Enter');
  await close(page, 'Error', /^No connection/);
  assert.equal(await box.inputValue(), 'How do I ask for a new football?');
  assert.equal(await left(), before);

  await page.unroute('**/graphql');
  await box.press('Enter');
  await page.getByText(/^Letters to parents: a first draft for “How do I ask/).waitFor();
  await page.getByText(String(await left()), { exact: true }).waitFor();
  assert((await left()) < before);
  // The next question can be written at once: the focus comes back by itself.
  await box.and(page.locator(':focus')).waitFor();
  await page.keyboard.type('And a net?');
  assert.equal(await box.inputValue(), 'And a net?');
});
