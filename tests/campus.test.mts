// The school bus and the hostel, each as the people around it see it.
import assert from 'node:assert/strict';
import type { Page } from 'playwright-core';
import {
  asker,
  button,
  close,
  handOver,
  journey,
  leaveUnanswered,
  lookAgain,
  press,
  scrollOn,
  signIn,
} from './app.mts';

/**
 * Waits for the last match in the document, so a text that stands there more than once doesn't
 * stop the test.
 */
const see = (page: Page, text: string | RegExp) => page.getByText(text).last().waitFor();

journey('a driver picks up two children on a bad line, and parent and principal follow', async (page) => {
  const phone = page.context();
  await phone.grantPermissions(['geolocation']);
  await phone.setGeolocation({ latitude: 27.7, longitude: 85.35, accuracy: 10 });
  await signIn(page, 'staff');
  await press(page, 'Transport');
  await press(page, 'Start Route 1: Koteshwor');
  await see(page, 'Route 1: Koteshwor · STARTED');
  const mark = (name: string) => page.getByRole('radio', { name });
  await mark('PICKED Aayush Thapa').click();
  await see(page, 'PICKED');

  await phone.setOffline(true);
  await mark('PICKED Om Rai').click();
  await close(page, 'Transport', 'No connection. Please check the internet and try again.');
  // A mark that could not be sent must not stay on the screen, or the driver would believe that
  // the child is recorded.
  assert.equal(await mark('PICKED Om Rai').isChecked(), false);
  await phone.setOffline(false);
  await leaveUnanswered(page, 'MarkTransportStudent', () => mark('PICKED Om Rai').click());
  // The dot doesn't match a line break, so the child's name must open the line right after the
  // advice. This way the driver learns which mark is in doubt.
  await close(page, 'Not confirmed', /You can safely try again.*\nOm Rai/);
  await page.goBack();
  // Two quick presses of a tile count as one, so wait for as long as a person needs to come back.
  await page.waitForTimeout(600);
  await press(page, 'Transport');
  await mark('PICKED Om Rai').click();
  await page.getByRole('radio', { name: 'PICKED Om Rai', checked: true }).waitFor();
  assert(await mark('PICKED Aayush Thapa').isChecked(), 'the mark from before the way back is gone');

  await handOver(page, 'principal');
  await press(page, 'Transport');
  // Aayush Thapa and Om Rai make two. Om Rai was pressed three times, once offline, once without
  // an answer and once with success, and must still count once.
  await see(page, '2/5');
  // The position set at the start, 27.7 and 85.35, is shown with five decimals. The pattern leaves
  // open what follows the dot.
  await see(page, /^27\.70000, 85\.35000 · /);

  await handOver(page, 'parent');
  await press(page, 'Transport');
  await page.getByRole('radio', { name: 'Aayush Thapa' }).click();
  await button(page, 'Open 27.70000, 85.35000 in maps').waitFor();
  await see(page, 'PICKED');
  // The driver marks the child again, and the parent's open page must show this by itself.
  const driver = await asker('staff');
  const { getMyTransportRoutes } = await driver('{ getMyTransportRoutes { routeId } }');
  assert.equal(getMyTransportRoutes[0].routeId, 'route-1');
  const MARK = 'mutation ($input: MarkTransportStudentInput!) { markTransportStudent(input: $input) { status } }';
  // This mark goes to the school without the driver's page. It names journey and student by fixed
  // ids, so it relies on the journey started above being journey-1.
  await driver(MARK, { input: { journeyId: 'journey-1', studentId: 'student-8-a-1', status: 'DROPPED' } });
  await page.getByText('DROPPED').waitFor();
  const others = await asker('parent');
  const LOOK = 'query ($id: String!) { getParentTransportOverview(studentId: $id) { enrollment { studentName } } }';
  // The parent account asks for Om Rai, who is student-8-a-3, and must learn nothing. The check
  // accepts both a reply without data and a field that is null.
  assert.equal((await others(LOOK, { id: 'student-8-a-3' }))?.getParentTransportOverview ?? null, null);
});

journey(
  'a driver without a location runs the journey all the same',
  async (page) => {
    const positions: unknown[] = [];
    // Listens from before the sign-in, so no early request is missed. The pattern wants a digit
    // after the colon: a body with "latitude":27.7 is recorded, one with "latitude":null is not.
    page.on('request', (request) => {
      if (/latitude":\d/.test(request.postData() ?? '')) positions.push(request.postData());
    });
    await signIn(page, 'staff');
    await press(page, 'Transport');
    await page.getByRole('radio', { name: 'DROP', exact: true }).click();
    await press(page, 'Start Route 1: Koteshwor');
    await see(page, /^GPS permission is unavailable/);
    await page.getByRole('radio', { name: 'DROPPED Aayush Thapa' }).click();
    await page.getByRole('radio', { name: 'DROPPED Aayush Thapa', checked: true }).waitFor();
    await press(page, 'Complete Journey');
    await see(page, 'Journey Completed');
    // The route was started, marked and completed, and still no request may have carried a
    // position.
    assert.deepEqual(positions, []);
  },
  {},
);

journey(
  'a student gets another bed and pays for it though the answers are lost, and the parent sees it',
  async (page) => {
    await signIn(page, 'staff');
    await press(page, 'Hostel');
    // The students without a bed come after the first page of the school's list, and must still be offered.
    await button(page, 'Assign Sushma Dahal').waitFor();
    const find = async (name: string) => {
      // Serves as the list to scroll by, even when the wanted button is of another kind, such as
      // "Payment of Aayush Thapa".
      const rows = page.getByRole('button', { name: /^(Assign|Deassign) / });
      await scrollOn(page, rows, () => button(page, name).isVisible());
      await press(page, name);
    };
    await find('Deassign Aayush Thapa');
    await press(page, 'Deassign');
    await close(page, 'Success', 'The bed is free again.');
    await page.route('**/graphql', async (route) => {
      // Other operations must return here, because a route can be handled once and they need their
      // answers.
      if (!/^(AssignStudentToHostel|MakeHostelPayment)$/.test(route.request().postDataJSON().operationName))
        return route.continue();
      // Sends the request on to the school, which stores the change. The abort after it takes the
      // answer away from the page.
      await route.fetch();
      await route.abort();
    });
    // The search for Aayush Thapa may have scrolled far down, so this goes back to the top of the
    // list, where the freed student is awaited.
    await page.mouse.wheel(0, -20_000);
    // Another student stood here a moment ago, and the app ignores a touch that may have meant that one.
    await button(page, 'Assign Aayush Thapa').waitFor();
    await lookAgain(page);
    await press(page, 'Assign Aayush Thapa');
    await press(page, /^Room 110/);
    await close(page, 'Not confirmed', /You can safely try again/);
    // The button goes although the answer was lost, so the page has learnt that the bed was given.
    await button(page, 'Assign Aayush Thapa').waitFor({ state: 'detached' });

    await find('Payment of Aayush Thapa');
    // A comma in the amount is refused, not read as 1000 or as 1.
    await page.getByRole('textbox', { name: 'Amount' }).fill('1,000');
    await press(page, 'Save Payment');
    await close(page, 'Hostel Payment', 'Enter a valid amount, year, and month.');
    await page.getByRole('textbox', { name: 'Amount' }).fill('1234.5');
    await press(page, 'Save Payment');
    await close(page, 'Success', 'Payment updated');
    // The wheel turns whatever lies under the pointer, so the pointer must first stand over the
    // list.
    await page.mouse.move(180, 600);
    await page.mouse.wheel(0, 20_000);
    await see(page, 'Rs. 1,234.5');

    await handOver(page, 'parent');
    await press(page, 'Hostel');
    await see(page, 'Room 110');
    // The answer to the payment was lost as well. A count of one shows that it wasn't entered
    // twice.
    assert.equal(await page.getByText('Rs. 1,234.5').count(), 1);
    assert.equal(await page.getByText('Not assigned to hostel.').count(), 2);
  },
);
