// The forms in which people write: each one is filled in, left in every way, opened again and sent. What goes out is what stood there.
import assert from 'node:assert/strict';
import type { Locator, Page } from 'playwright-core';
import { button, choose, journey, lookAgain, press, signIn } from './app.mts';

type Form = {
  /** Where it is opened, by which button, and by which one the same form opens for something else. */
  at: string;
  opener: string | RegExp;
  another?: string | RegExp;
  /** True if it is a screen of its own, and not a sheet. */
  isScreen?: boolean;
  texts: Record<string, string>;
  /** Chooses people, days, chips and the like. */
  choose?: (page: Page) => Promise<unknown>;
  send: string;
  operation: string;
  /** How the choices stand in the message. */
  chosen: string[];
};

const field = (page: Page, name: string) => page.getByRole('textbox', { name, exact: true }).last();
/** Chooses chips, or people in a list. */
async function pick(page: Page, ...names: (string | RegExp)[]) {
  for (const name of names) {
    const [radio, box] = (['radio', 'checkbox'] as const).map((role) => page.getByRole(role, { name, exact: true }));
    const choice = radio.or(box).last();
    await choice.waitFor();
    await lookAgain(page);
    await choice.click();
  }
}
/** Chooses the 20th of the next Nepali month, which is February 3. */
async function chooseDay(page: Page, ...fields: RegExp[]) {
  for (const field of fields) {
    await press(page, field);
    await press(page, 'Next month');
    await press(page, /^20 /);
    await press(page, 'Confirm');
  }
}
async function chooseSubject(page: Page) {
  await choose(page, 'Class *', 'Class 8');
  await choose(page, 'Section *', 'A');
  await choose(page, 'Subject *', 'Mathematics');
}

const FORMS: Record<string, Form[]> = {
  principal: [
    {
      at: '/(principalScreen)/calendar',
      opener: /^Add event on \w+ 12, /,
      another: /^Add event on \w+ 13, /,
      texts: { 'Title *': 'Race', Location: 'River' },
      choose: (page) => pick(page, 'Sports'),
      send: 'Create Event',
      operation: 'CreateCalendarEvent',
      chosen: ['"sport"', '2027-01-12'],
    },
    {
      at: '/',
      isScreen: true,
      opener: /^Task\s*Management/,
      texts: { 'Task title': 'Mend the bell', Description: 'It rings twice' },
      async choose(page) {
        await chooseDay(page, /^Deadline/);
        await pick(page, 'Staff');
        await press(page, 'Select Staff');
        await press(page, /KS-004$/);
      },
      send: 'Create Task',
      operation: 'CreateTask',
      chosen: ['2027-02-03', '"Staff"', 'Man Bahadur Khadka'],
    },
    {
      at: '/',
      isScreen: true,
      opener: /^Send\s*Notice/,
      texts: { Title: 'Trip', Content: 'Bring a hat' },
      async choose(page) {
        await choose(page, 'Category', 'Fees');
        await pick(page, 'High', 'Specific Class');
        await choose(page, 'Class', 'Class 8');
        await choose(page, 'Section', 'A');
        await press(page, 'Add Class Section');
      },
      send: 'Send Notice',
      operation: 'CreateNotice',
      chosen: ['"high"', 'class-8', 'section-A'],
    },
    {
      at: '/(principalScreen)/recentnews',
      opener: 'Add Notice',
      texts: { 'Title *': 'Late bus', 'Description *': 'By ten minutes' },
      choose: (page) => pick(page, 'High', 'All', 'Parents'),
      send: 'Publish Notice',
      operation: 'CreateNotice',
      chosen: ['"high"', '["Parents"]'],
    },
    {
      at: '/(principalScreen)/studentList/student-8-a-1',
      opener: 'Edit',
      texts: { Phone: '9800000001' },
      async choose(page) {
        await choose(page, 'Class', 'Class 7');
        await choose(page, 'Section', 'B');
      },
      send: 'Save Changes',
      operation: 'UpdateStudentFromList',
      chosen: ['class-7', 'section-B'],
    },
  ],
  teacher: [
    {
      at: '/(teacherScreen)/homework',
      opener: 'Add homework',
      another: 'Edit homework Exercise 4.1',
      texts: {
        'Title *': 'Circles',
        'Description *': 'Draw three',
        'Points *': '7.5',
        'Due Date, 1/5/2027': '2027-01-20',
      },
      choose: chooseSubject,
      send: 'Add Homework',
      operation: 'CreateHomework',
      chosen: ['class-8', 'section-A', 'subject-1'],
    },
    {
      at: '/(teacherScreen)/assignments',
      opener: /^Add/,
      texts: { 'Title *': 'Essay', 'Description *': 'On rivers', 'Points *': '9.5' },
      async choose(page) {
        await chooseSubject(page);
        await chooseDay(page, /^Due Date/);
      },
      send: 'Add Assignment',
      operation: 'CreateAssignment',
      // Midnight in Nepal, written in UTC.
      chosen: ['class-8', 'section-A', 'subject-1', '2027-02-02T18:15'],
    },
    {
      at: '/',
      isScreen: true,
      opener: /^Observations/,
      texts: { Note: 'Reads to the others' },
      choose: (page) => pick(page, /^Asmita Karki/, 'Reading'),
      send: 'Submit',
      operation: 'CreateStudentObservation',
      chosen: ['student-6-a-2', 'category-4'],
    },
  ],
  parent: [
    {
      at: '/(parentScreen)/leaveApply',
      opener: 'Add Leave',
      texts: { 'Reason for Leave *': 'The roof is gone', 'Emergency Contact': '9800000002' },
      async choose(page) {
        await page.getByText('Loading students...').first().waitFor({ state: 'hidden' });
        await press(page, /^Select Student/);
        await pick(page, /^Roshan Thapa/);
        await choose(page, 'Select Leave Type', 'Family Emergency');
        await chooseDay(page, /^From Date/, /^To Date/);
      },
      send: 'Submit Application',
      operation: 'createLeaveNoteForAllUserRoles',
      chosen: ['student-10-a-1', 'Family Emergency', '"fromDate":"2027-02-03"', '"toDate":"2027-02-03"'],
    },
  ],
  'admin@kelvra.example': [
    {
      at: '/(studentModule)',
      isScreen: true,
      opener: /^Add Student/,
      texts: {
        'First Name': 'Maya',
        'Last Name': 'Lama',
        Phone: '9800000077',
        Street: 'Ring Road',
        City: 'Kathmandu',
        State: 'Bagmati',
        'Postal Code': '44600',
        'Roll Number': '77',
      },
      async choose(page) {
        await chooseDay(page, /^Select date of birth/);
        await choose(page, 'Gender', 'Female');
        await choose(page, 'Class', 'Class 7');
        await choose(page, 'Section', 'B');
      },
      send: 'Save Student',
      operation: 'QuickAddStudent',
      chosen: ['2027-02-03', '"female"', 'class-7', 'section-B'],
    },
  ],
};

/** The line at the top of a form that came back or is being sent. */
const line = (page: Page) => page.getByText(/^Kept from|^This is being sent/);

/** Opens a form, once the last one is gone: its buttons may have the same names as those that open it. */
async function open(page: Page, opener: string | RegExp, first: Locator) {
  await first.waitFor({ state: 'hidden' });
  await button(page, opener).waitFor();
  // The app takes a second press on the same button for a double press until this time has passed.
  await page.clock.runFor(600);
  // By keyboard, since a click on a day of the calendar may hit one of its events.
  await button(page, opener).press('Enter');
  await first.waitFor();
}

async function tryOut(page: Page, { at, opener, another, isScreen, texts, choose, send, operation, chosen }: Form) {
  const reopen = (by = opener) => open(page, by, field(page, Object.keys(texts)[0] ?? ''));
  const back = () => page.goBack();
  const ways = {
    Back: back,
    ...(!isScreen && { Escape: () => page.keyboard.press('Escape') }),
    async reload() {
      await page.reload();
      if (!isScreen) return;
      await line(page).waitFor();
      await back();
    },
  };
  await page.goto(at);
  await reopen();
  for (const [name, text] of Object.entries(texts)) await field(page, name).fill(text);
  await choose?.(page);
  assert.equal(await line(page).count(), 0);
  for (const leave of Object.values(ways)) {
    await leave();
    await reopen();
    await line(page).waitFor();
  }
  if (another) {
    await back();
    await reopen(another);
    assert.equal(await line(page).count(), 0);
    await back();
    await reopen();
  }
  const request = page.waitForRequest((one) => one.postData()?.includes(`"operationName":"${operation}"`) ?? false);
  await press(page, send);
  // When something is missing, the app says so instead.
  const sent = await Promise.race([
    request.then((one) => JSON.stringify(one.postDataJSON().variables)),
    page.getByRole('alertdialog').innerText(),
  ]);
  assert.deepEqual(
    [...Object.values(texts), ...chosen].filter((one) => !sent.includes(one)),
    [],
    `${operation} has lost something: ${sent}`,
  );
  // After the answer there is nothing to come back.
  await line(page).waitFor({ state: 'detached' });
  await page.goto(at);
  await reopen();
  assert.equal(await line(page).count(), 0);
}

for (const [login, forms] of Object.entries(FORMS))
  journey(`what ${login} has written goes out whole, whatever came between`, async (page) => {
    await signIn(page, login);
    await button(page, 'Account menu').waitFor();
    for (const form of forms) await tryOut(page, form);
  });

journey('a payment, a home and an exam that were left are forgotten', async (page) => {
  await signIn(page, 'admin@kelvra.example');
  await button(page, 'Account menu').waitFor();
  for (const [at, opener, name, first] of [
    ['/', /^Fee Payment/, 'Payment Method', 'Cash'],
    ['/(principalScreen)/studentList/student-8-a-1', 'Home Location', 'Latitude', '27.707'],
    ['/(examinationModule)', /^Create Exam/, 'Type', 'Terminal'],
  ] as const) {
    const one = field(page, name);
    await page.goto(at);
    for (const _ of ['first', 'again']) {
      await open(page, opener, one);
      while ((await one.inputValue()) !== first) await page.waitForTimeout(20);
      await one.fill('12');
      await page.goBack();
    }
  }
});
