// What families owe and have paid, and what the accounts office books.
import assert from 'node:assert/strict';
import type { Page } from 'playwright-core';
import { asker, button, decide, handOver, intercept, journey, press, seePassing, sendOff, signIn } from './app.mts';

const field = (page: Page, name: string) => page.getByRole('textbox', { name, exact: true }).last();
/**
 * Finds a student and waits until the charges are on the screen, since a payment shouldn't go out
 * before them. Where a test holds back or breaks the query for the charges, it must fill in the
 * field itself, or this wait would run out.
 */
async function choose(page: Page, search: string, name: RegExp) {
  await field(page, 'Student').fill(search);
  await press(page, name);
  await page.getByText(/^Outstanding charges · total/).waitFor();
}
const PAYMENTS = `query ($studentId: String!) {
  getApprovedStudentPaymentForParent(studentId: $studentId) {
    summary { totalAmountDue } existingPaymentHistory { amountPaid details { amount remainingAmount } }
  }
}`;
/**
 * Asks the school directly, so the checks compare what was really booked and not what the page
 * shows.
 */
const ledgerOf = async (studentId: string) =>
  (await (await asker('admin@kelvra.example'))(PAYMENTS, { studentId })).getApprovedStudentPaymentForParent;

journey('part of a fee is booked once though the answer is lost, and student and parent see it', async (page) => {
  await signIn(page, 'admin@kelvra.example');
  await press(page, /^Fee Payment/);
  // The charges could not be loaded, and the amount lacks its decimal point: 20005 for 2000.5.
  await intercept(page, 'GetStudentPaymentInfo', (route) => route.abort());
  await field(page, 'Student').fill('aayush');
  await press(page, /^Aayush Thapa/);
  await page.getByText(/^No connection/).waitFor();
  // The line works again, but the charges are still missing on the page. The next press on Save
  // must fetch them and not pay.
  await page.unrouteAll();
  await field(page, 'Amount').fill('20005');
  // A payment must not go out before the person has seen the charges.
  await press(page, 'Save Fee Payment');
  await page.getByText('Charges were not loaded').waitFor();
  await press(page, 'Save Fee Payment');
  // With the charges loaded, the app can compare: 20005 is more than the 4885.75 owed, so it asks
  // before it sends anything.
  await page.getByText(/^Aayush Thapa owes Rs. 4885.75, and you have typed Rs. 20005./).waitFor();
  await press(page, 'Cancel');
  await page.getByText('Outstanding charges · total Rs. 4885.75').waitFor();
  await field(page, 'Amount').fill('2000.5');
  // The school books the payment, but the answer gets lost.
  await intercept(page, 'CreateSchoolFee', async (route) => {
    await route.fetch();
    await route.abort();
  });
  // The second press of the double click must not start a second payment. The student's single
  // entry of NPR 2000.50 proves it below.
  await button(page, 'Save Fee Payment').dblclick();
  await page.getByText('Fee saved').waitFor();
  assert.equal(await field(page, 'Amount').inputValue(), '');

  await handOver(page, 'student');
  await press(page, /^Fees/);
  await page.getByText('STUDENT FEE LEDGER').waitFor();
  // The ledger counts 35 less than the form's total of 4885.75: it starts from 4850.75, and
  // 4850.75 - 2000.5 = 2850.25.
  await page.getByText('NPR 2850.25', { exact: true }).first().waitFor();
  assert.equal(await page.getByText('NPR 2000.50', { exact: true }).count(), 1);

  await handOver(page, 'parent');
  // The child is chosen under Result, and Fees must then open with the same child.
  await press(page, /^Result/);
  await press(page, 'Choose a student');
  await page
    .getByRole('dialog')
    .getByRole('radio', { name: /Aayush/ })
    .click();
  await press(page, 'Back');
  await press(page, /^Fees/);
  await page.getByText('Aayush Thapa').last().waitFor();
  // The parent's pages write a comma in the thousands and the student's page doesn't, so the same
  // sum needs another text here.
  await page.getByText('NPR 2,850.25', { exact: true }).first().waitFor();
  await page.getByRole('radio', { name: /^History/ }).click();
  const payment = button(page, /NPR 2,000.50/);
  await payment.click();
  await page.getByText('Rem: NPR 349.75').waitFor();
  assert.equal(await page.getByRole('button', { name: /NPR 2,000.50/ }).count(), 1);
});

journey(
  'a payment that arrives late is not booked again, and none goes to the student who was chosen before',
  async (page) => {
    await signIn(page, 'admin@kelvra.example');
    await press(page, /^Fee Payment/);
    await choose(page, 'student-8-a-3', /^Om Rai/);
    await field(page, 'Amount').fill('1500');
    // Keeps a way to deliver each caught payment later. The page sees a failure at once, and the
    // test decides when the school gets the request.
    const late: (() => Promise<unknown>)[] = [];
    await intercept(page, 'CreateSchoolFee', async (route) => {
      const request = route.request();
      // Sends the same body and headers from the test's own process, so the page's routes don't
      // catch it a second time.
      late.push(() => fetch(request.url(), { method: 'POST', headers: request.headers(), body: request.postData() }));
      await route.abort();
    });
    await press(page, 'Save Fee Payment');
    await page.getByText(/^No connection\./).waitFor();
    // The payment arrives after the app has reported that there is no connection, and before the
    // person tries again.
    await late[0]?.();
    await press(page, 'Save Fee Payment');
    await decide(page, 'Pay again?', 'Only Once');
    await page.getByText('Fee saved').waitFor();
    // The handler is still in place and would have caught a second payment, so a length of 1 shows
    // that "Only Once" sent nothing.
    assert.equal(late.length, 1);
    // 4850.75 - 1500 = 3350.75. Booked twice, it would leave 1850.75.
    assert.equal((await ledgerOf('student-8-a-3')).summary.totalAmountDue, 3350.75);

    // After a lost payment, the app asks before it also books another amount.
    await choose(page, 'student-8-a-9', /K08A09/);
    await field(page, 'Amount').fill('500');
    const lost = page.getByText(/^No connection\./);
    // The note about the first student must be gone, or the wait after the next Save would be met
    // by the old note.
    await lost.waitFor({ state: 'detached' });
    await press(page, 'Save Fee Payment');
    await lost.waitFor();
    await late[1]?.();
    await page.unrouteAll();
    await press(page, 'Choose another student');
    await choose(page, 'student-8-a-9', /K08A09/);
    await field(page, 'Amount').fill('700.5');
    await press(page, 'Save Fee Payment');
    await decide(page, 'Pay this too?', 'Pay');
    await field(page, 'Student').waitFor();
    // Both payments count here, the late 500 and the 700.5 that was confirmed: 4850.75 - 1200.5 =
    // 3650.25.
    assert.equal((await ledgerOf('student-8-a-9')).summary.totalAmountDue, 3650.25);

    // The answer about the first student comes later than the answer about the second one.
    const before = await ledgerOf('student-8-a-3');
    let release = () => {};
    const held = new Promise<void>((done) => {
      release = done;
    });
    await intercept(page, 'GetStudentPaymentInfo', async (route) => {
      // Holds the charges of the first student alone, so those of the second can overtake them.
      if (route.request().postData()?.includes('student-8-a-3')) await held;
      await route.continue();
    });
    await field(page, 'Student').fill('student-8-a-3');
    await press(page, /^Om Rai/);
    await press(page, 'Choose another student');
    await choose(page, 'student-8-a-7', /K08A07/);
    // The second student's charges are already on the screen, so the first student's answer now
    // comes last. It must not replace them or turn the payment back to the first student.
    release();
    await field(page, 'Amount').fill('1500');
    await press(page, 'Save Fee Payment');
    await field(page, 'Student').waitFor();
    // Compares the whole ledger with its earlier state, so a payment in the history would show as
    // well as a changed total.
    assert.deepEqual(await ledgerOf('student-8-a-3'), before);
    assert.equal((await ledgerOf('student-8-a-7')).summary.totalAmountDue, 3350.75);
  },
);

journey('a fee that is saved again after a wrong touch on Back is booked once', async (page) => {
  await signIn(page, 'admin@kelvra.example');
  let release = () => {};
  const held = new Promise<void>((done) => {
    release = done;
  });
  const sent: string[] = [];
  await intercept(page, 'CreateSchoolFee', async (route) => {
    sent.push(route.request().url());
    await held;
    await route.continue();
  });
  // Stops before Save, because the first round has to wait until the request is out, and the
  // second saves while that one is still held.
  const pay = async () => {
    await press(page, /^Fee Payment/);
    await choose(page, 'student-8-a-11', /K08A11/);
    await field(page, 'Amount').fill('100');
  };
  await pay();
  await sendOff(page, 'Save Fee Payment', 'CreateSchoolFee');
  await press(page, 'Back');
  await pay();
  await press(page, 'Save Fee Payment');
  // The first payment is let go only after the second Save has been pressed, so the app can't yet
  // know its outcome when it is asked to pay again.
  release();
  await decide(page, 'Pay again?', 'Only Once');
  await field(page, 'Student').waitFor();
  // A second payment would also pass through the handler and raise this to 2.
  assert.equal(sent.length, 1);

  // When the student is chosen again, the old charges must not show while the new ones are loading.
  await intercept(page, 'GetStudentPaymentInfo', () => new Promise(() => {}));
  // The query gets no answer at all now, so choose() can't be used here: it waits for the charges.
  await field(page, 'Student').fill('student-8-a-11');
  await press(page, /K08A11/);
  await page.getByText('Loading charges…').waitFor();
});

journey('no fee is booked without its academic and fiscal year, which a bad line has kept back', async (page) => {
  // Must stand before the sign-in, because the app may ask for the years as soon as it opens.
  for (const lost of ['getAcademicYears', 'GetEnabledFiscalYears'])
    await intercept(page, lost, (route) => route.abort());
  await signIn(page, 'admin@kelvra.example');
  await press(page, /^Fee Payment/);
  await choose(page, 'student-8-a-15', /K08A15/);
  await field(page, 'Amount').fill('100');
  // The line is repaired before Save, so what is missing now is the years themselves and not the
  // connection.
  await page.unrouteAll();
  const sent: Record<string, string>[] = [];
  await intercept(page, 'CreateSchoolFee', (route) => {
    sent.push(route.request().postDataJSON().variables.input);
    return route.continue();
  });
  const save = button(page, 'Save Fee Payment');
  // The first Save must fail, and the second succeeds without any new input, so the app has
  // fetched the years in between.
  await seePassing(page, 'Payment failed', save.click());
  await page.getByText('Payment failed').waitFor({ state: 'detached' });
  await seePassing(page, 'Fee saved', save.click());
  // One row means that the failed attempt sent no fee, and two times true means that the fee which
  // went out had both years.
  assert.deepEqual(
    sent.map((input) => [!!input.academicYearId, !!input.fiscalYearId]),
    [[true, true]],
  );
});

journey('the app asks before it books a fee again that may have been booked already', async (page) => {
  await signIn(page, 'admin@kelvra.example');
  await press(page, /^Fee Payment/);
  await choose(page, 'student-8-a-13', /K08A13/);
  await field(page, 'Amount').fill('500');
  let input: { paymentDetails: object[] } | undefined;
  // While no payment has been sent, input is undefined and the charges load as usual. Afterwards
  // the same query fails, so the app can't find out whether the payment arrived.
  await intercept(page, 'GetStudentPaymentInfo', (route) => (input ? route.abort() : route.fallback()));
  await intercept(page, 'CreateSchoolFee', async (route) => {
    // Set before the request goes on, so that any look at the charges after the payment already
    // fails.
    input = route.request().postDataJSON().variables.input;
    await route.fetch();
    await route.abort();
  });
  await press(page, 'Save Fee Payment');
  const unsure = page.getByRole('alertdialog', { name: 'Not confirmed' });
  await unsure.getByRole('button', { name: 'OK' }).click();

  const BOOK = 'mutation ($input: SchoolFeeInput!) { createSchoolFee(input: $input) { success } }';
  // Gives the colleague's payment the same charges but another amount. Each entry gets 100, which
  // agrees with amountPaid as long as there is one entry.
  const paymentDetails = input?.paymentDetails.map((one) => ({ ...one, amount: 100 }));
  const colleague = await asker('admin@kelvra.example');
  assert((await colleague(BOOK, { input: { ...input, amountPaid: 100, paymentDetails } })).createSchoolFee.success);
  await page.unrouteAll();
  await press(page, 'Try Again');
  // 4885.75 - 500 - 100 = 4285.75, so the payment in doubt did arrive, and so did the colleague's.
  await page.getByText('Outstanding charges · total Rs. 4285.75').waitFor();
  await press(page, 'Save Fee Payment');
  await decide(page, 'Pay again?', 'Cancel');
  assert.equal(await field(page, 'Amount').inputValue(), '500');
  // Cancel must book nothing more: 4850.75 - 600 = 4250.75. A second payment of 500 would leave
  // 3750.75.
  assert.equal((await ledgerOf('student-8-a-13')).summary.totalAmountDue, 4250.75);
});

journey('a salary reaches the one who earned it', async (page) => {
  await signIn(page, 'admin@kelvra.example');
  await page.getByText('Prakash').first().waitFor();
  // Wait for the academic and the fiscal year, since nothing is booked without them.
  await page.goto('/(adminScreen)/account?mode=salary', { waitUntil: 'networkidle' });
  // Nobody has this ID, so the app must refuse before it books. The amount stays in the form for
  // the next attempt.
  await field(page, 'Teacher or Staff ID').fill('KT-99');
  await field(page, 'Amount').fill('12345.67');
  await press(page, 'Save Salary Payment');
  await page.getByText('Nobody who works here has this ID.').waitFor();
  await field(page, 'Teacher or Staff ID').fill('KT-1');
  // Here the request is dropped before it reaches the school, unlike the lost answers above. The
  // salary is therefore not booked yet, and "Pay Again" is the right choice below.
  await intercept(page, 'SaveSalaryPayment', (route) => route.abort());
  await press(page, 'Save Salary Payment');
  await page.getByText(/^No answer came\./).waitFor();
  await page.unrouteAll();
  // The app remembers the doubtful payment after a reload too.
  await page.reload({ waitUntil: 'networkidle' });
  await field(page, 'Teacher or Staff ID').fill('KT-1');
  await field(page, 'Amount').fill('12345.67');
  await press(page, 'Save Salary Payment');
  await decide(page, 'Pay again?', 'Pay Again');
  await page.getByText('Salary saved').waitFor();

  await handOver(page, 'teacher');
  await press(page, /^Salary/);
  // The salary went to KT-1, and the teacher who signs in here must find that very amount.
  await press(page, /NPR 12,345.67/);
  await page.getByText('Net Salary', { exact: true }).waitFor();
});
