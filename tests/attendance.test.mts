// The registers of a teacher, each journey in a school of its own.
import assert from 'node:assert/strict';
import type { Page } from 'playwright-core';
import { dayKey } from '../school/data.mts';
import { button, close, journey, leaveUnanswered, now, press, signIn } from './app.mts';

/**
 * The empty object is enough to get a separate school server, since `journey` only asks whether
 * `school` is given. What a lesson saves or deletes therefore can't change the registers of
 * another one.
 */
const lesson = (name: string, walk: (page: Page) => Promise<unknown>) =>
  journey(
    name,
    async (page) => {
      await signIn(page, 'teacher');
      await walk(page);
    },
    {},
  );

/** Waits until the student's row shows the mark. */
const see = (page: Page, student: string, mark: string) =>
  page.getByRole('button', { name: new RegExp(`^${student}.* ${mark}$`) }).waitFor();

// The marks are checked after each interruption, so that a lost one shows where it was lost. Om
// Rai and Elina Limbu carry the marks that differ from the rest of the class.
lesson("a class teacher's register outlives a lost line, a reload and a step back, and is saved once", async (page) => {
  await press(page, 'Class Teacher Attendance');
  await see(page, 'Aayush Thapa', 'Absent');
  await press(page, /^Expand attendance filters and summary/);
  await press(page, 'All Present');
  await press(page, /^Class 8 - Section A/);
  // After "All Present" one press makes a student absent and a second one late. So Om Rai ends as
  // Absent here, and Elina Limbu, who is pressed twice below while the phone is offline, as Late.
  await press(page, /^Om Rai/);

  await page.context().setOffline(true);
  await press(page, /^Elina Limbu/);
  await press(page, /^Elina Limbu/);
  await press(page, 'Save attendance');
  await close(page, 'Not saved');
  await page.context().setOffline(false);
  // The save has failed, so the marks that show after this reload can't have come from that save.
  // They must have been kept on the phone.
  await page.reload();
  await see(page, 'Om Rai', 'Absent');
  await see(page, 'Elina Limbu', 'Late');
  await see(page, 'Aayush Thapa', 'Present');

  // Counting starts only now, so the failed save and the requests of the reload are left out.
  const asked: string[] = [];
  page.on('request', (request) => {
    // A request without a body gives null here, and the empty object lets it pass uncounted.
    const { operationName } = request.postDataJSON() ?? {};
    if (operationName) asked.push(operationName);
  });
  await button(page, 'Save attendance').dblclick();
  await page.getByText('Attendance saved for 40 students.').waitFor();
  await close(page, 'Saved');
  // A second save, or another needless request, may go out late. This second gives it time to be
  // counted.
  await page.waitForTimeout(1000);
  // At most four requests: one to look at the server, the save, and two that load the class and its students again.
  assert.equal(asked.filter((name) => name === 'CreateBulkAttendance').length, 1);
  assert.ok(asked.length <= 4, asked.join());

  // The save of a correction gets no answer, and the teacher leaves the page before saving it again.
  await press(page, /^Om Rai/);
  // Om Rai goes from Absent to Late on the phone only: the intercepted request never reaches the
  // server, which keeps Absent.
  await leaveUnanswered(page, 'CreateBulkAttendance', () => press(page, 'Save attendance'));
  await close(page, 'Error', 'The school server takes too long to answer. Please try again.');
  await press(page, 'Back');
  await press(page, 'Class Teacher Attendance');
  // The page first shows what the server has. The unsaved correction returns only by "Bring back",
  // and Elina Limbu's mark, which was saved before, is the same in both.
  await see(page, 'Om Rai', 'Absent');
  await see(page, 'Elina Limbu', 'Late');
  await press(page, 'Bring back');
  await see(page, 'Om Rai', 'Late');
  await press(page, 'Save attendance');
  await close(page, 'Saved');
  // After this reload the mark must come through as saved, with no further "Bring back".
  await page.reload();
  await see(page, 'Om Rai', 'Late');
  await page.getByText('Saved', { exact: true }).waitFor();

  await press(page, 'Delete attendance');
  await page.getByRole('alertdialog').getByRole('button', { name: 'Delete' }).click();
  await close(page, 'Deleted');
  // Elina Limbu was saved as Late, so Absent shows that her mark is gone: an untaken register
  // shows Absent, as it did for Aayush Thapa at the start.
  await see(page, 'Elina Limbu', 'Absent');
  await page.getByText('Not taken yet').waitFor();
});

lesson('a teacher takes the attendance of a period, and asks a colleague to take the next one', async (page) => {
  await press(page, 'Class Period Attendance');
  await press(page, /Class 10 – B/);
  await press(page, 'Mark all Absent');
  await press(page, /Nabin Pandey/);
  await page.getByLabel(/^Topic/).fill('Triangles');
  // The second press of the double click must not mark a student.
  await button(page, 'Save Attendance').dblclick();
  await close(page, 'Saved');
  await page.getByRole('status').getByText('Saved', { exact: true }).waitFor();
  await page.goBack();
  // All 12 students were marked absent, and the one press on Nabin Pandey made that student late.
  // That leaves 0 present, 11 absent and 1 late. A student marked by the double click would change
  // these numbers.
  await button(page, /Class 10 – B.*0 P · 11 A · 1 L · 12 students.*Topic: Triangles/).waitFor();

  await press(page, /Class 10 – A/);
  await press(page, 'Set Proxy Teacher');
  await press(page, 'Choose proxy teacher');
  await page.getByLabel('Search teacher by name').fill('koirala');
  await press(page, /^Hari Prasad Koirala/);
  await press(page, 'Set Proxy Teacher');
  await close(page, 'Proxy Teacher');
  await press(page, 'Back');
  await page.getByText('Proxy pending → Hari Prasad Koirala').waitFor();
});

lesson('a teacher records arrivals and departures, and the arrivals fill the register of the day', async (page) => {
  const choose = (choice: string) => page.getByRole('radio', { name: choice }).click();
  await press(page, 'Student IN / OUT');
  await press(page, /Morning school IN/);
  await choose('Om Rai, late');
  await press(page, 'Save draft');
  await close(page, 'Saved');
  await page.reload();
  // The locator asks for the checked state too, since the radio is there whether or not the draft
  // was kept.
  await page.getByRole('radio', { name: 'Om Rai, late', checked: true }).waitFor();
  await press(page, 'Submit');
  await page.getByRole('alertdialog').getByRole('button', { name: 'Submit' }).click();
  await page.getByText('IN attendance submitted successfully.').waitFor();
  await close(page, 'Saved');
  // The day comes from the journey's clock and not from the machine's, which may stand at another
  // date.
  await page.getByText(`${dayKey(now())} · SUBMITTED`).waitFor();

  await press(page, '‹ Registers');
  await press(page, /Afternoon school OUT/);
  await choose('Aayush Thapa, early');
  await press(page, 'Submit');
  // The browser's back button answers the question with "no", and stays on the page.
  await page.goBack();
  // The old question must be gone before the next press, or the lookup after it could find the
  // question that is just closing.
  await page.getByRole('alertdialog').waitFor({ state: 'detached' });
  await press(page, 'Submit');
  await page.getByRole('alertdialog').getByRole('button', { name: 'Submit' }).click();
  await page.getByText('OUT attendance submitted successfully.').waitFor();
  await close(page, 'Saved');

  await press(page, 'Back');
  await page.getByText('My IN / OUT registers').waitFor();
  await press(page, 'Back');
  await press(page, 'Class Teacher Attendance');
  // The late arrival becomes Late in the register of the day, while Aayush Thapa's early departure
  // leaves the mark at Present.
  await see(page, 'Om Rai', 'Late');
  await see(page, 'Aayush Thapa', 'Present');
});

lesson('a register that the browser translates goes on counting', async (page) => {
  // A translator puts each text of the page into an element of its own, as soon as the text appears.
  await page.evaluate(() => {
    // The texts are gathered into an array before any is replaced, so the changes can't disturb
    // the walk through the tree.
    const textsIn = (node: Node): Text[] => (node instanceof Text ? [node] : [...node.childNodes].flatMap(textsIn));
    const translate = (node: Node) => {
      for (const text of textsIn(node)) {
        // The observer also reports the elements that `translate` itself adds. Without this check
        // their texts would be wrapped again and again without end.
        if (text.parentElement?.matches('font, style, script')) continue;
        const element = document.createElement('font');
        text.replaceWith(element);
        // This makes a new text node from the string. The app's own node is now outside the page,
        // so a count that is written only into that node would never be seen.
        element.append(text.data);
      }
    };
    // The texts that stand there already come first, since the observer reports only later
    // changes.
    translate(document.body);
    new MutationObserver((changes) => {
      for (const { addedNodes } of changes) addedNodes.forEach(translate);
    }).observe(document.body, { subtree: true, childList: true });
  });
  await press(page, 'Class Teacher Attendance');
  await see(page, 'Aayush Thapa', 'Absent');
  await page.getByText('40A', { exact: true }).waitFor();
  // In this untouched register the first press turns Absent into Present, so 40A must become 39A
  // and 1P.
  await press(page, /^Aayush Thapa/);
  await page.getByText('39A', { exact: true }).waitFor();
  await page.getByText('1P', { exact: true }).waitFor();
});
