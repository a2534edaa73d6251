// The office of the school corrects, adds and looks up students and teachers.
import assert from 'node:assert/strict';
import type { Page } from 'playwright-core';
import { choose, close, fillLogin, journey, press, scrollOn, signIn, signOut } from './app.mts';

const field = (page: Page, name: string) => page.getByRole('textbox', { name, exact: true }).last();

/** Scrolls from the top to the student with an e-mail address, and gives the addresses of all on the way. */
async function scrollTo(page: Page, address: string) {
  // The addresses are gathered at every turn instead of at the end, so it doesn't matter if the
  // list removes rows that have left the view. The set drops the repeats, as a row may be seen on
  // several turns.
  const seen = new Set<string>();
  const rows = page.getByText(/^student-.*@/);
  // Scrolling stops at the top by itself, so a large distance will do. Starting further down would
  // leave the first students out of the result.
  await page.mouse.wheel(0, -20_000);
  await scrollOn(page, rows, async () => {
    for (const text of await rows.allInnerTexts()) seen.add(text);
    return seen.has(address);
  });
  return [...seen];
}

journey('a principal corrects the 25th student while a colleague changes the class', async (page) => {
  await signIn(page, 'principal');
  await page.getByText('Shanti Devi Joshi').first().waitFor();
  await page.goto('/(principalScreen)/studentList');
  await choose(page, 'Class', 'Class 8');
  await choose(page, 'Section', 'A');
  await page.getByText('40 total students').waitFor();

  // The connection breaks after the first page, and comes back.
  await page.context().setOffline(true);
  // Wheel events go to whatever lies under the pointer, so the mouse has to be over the list
  // first. The eight turns then ask for 3200 pixels while there is no connection.
  await page.mouse.move(180, 600);
  for (let turn = 0; turn < 8; turn++) await page.mouse.wheel(0, 400);
  await page.waitForTimeout(500);
  await page.context().setOffline(false);
  const address = (number: number) => `student-8-a-${number}@kelvra.example`;
  const seen = await scrollTo(page, address(25));
  // The index runs from 0 to 24 and gives the addresses 1 to 25. If a page that failed while
  // offline were skipped for good, its students would be listed here as missing.
  const missing = Array.from({ length: 25 }, (_, at) => address(at + 1)).filter((one) => !seen.includes(one));
  assert.deepEqual(missing, []);
  await press(page, new RegExp(address(25)));
  await press(page, 'Edit');
  // The form was opened while the student was still in Class 8 A, and only the phone number is
  // edited. The form's idea of the class is out of date from the colleague's change onwards.
  await field(page, 'Phone').fill('9800000025');

  // The colleague changes the class from another computer.
  const answer = await page.evaluate(async () => {
    // This code runs inside the browser, so the address can be relative, but nothing from the test
    // outside, such as `address`, can be used here. An answer without data makes the steps that
    // read from it throw.
    const post = async (token: string, query: string, variables: object) => {
      const headers = { 'content-type': 'application/json', authorization: `Bearer ${token}` };
      const sent = await fetch('/graphql', { method: 'POST', headers, body: JSON.stringify({ query, variables }) });
      return (await sent.json()).data;
    };
    const login = { email: 'admin@kelvra.example', source: 'admin', password: 'school123' };
    const { mobileLogin } = await post(
      '',
      'mutation ($input: MobileLoginInput!) { mobileLogin(input: $input) { access_token } }',
      { input: login },
    );
    // The colleague's change carries the whole student, with class and section as the point of it.
    // Its phone number differs from the one typed by the principal, so the result shows whose
    // value was kept.
    const student = {
      studentId: 'student-8-a-25',
      firstName: 'Kiran',
      lastName: 'Rai',
      phone: '9803030725',
      rollNumber: '25',
      classId: 'class-9',
      sectionId: 'section-B',
      groupId: ['group-science', 'group-management'],
      emisCode: '',
      registrationNumber: '',
      symbolNumber: '',
    };
    const EDIT = 'mutation ($input: ListStudentUpdate!) { UpdateStudentFromList(input: $input) { success } }';
    return post(mobileLogin.access_token, EDIT, { input: student });
  });
  assert.equal(answer.UpdateStudentFromList.success, true);
  // Saving must send the new phone number without putting the old class back. The profile then has
  // to show both edits: 9800000025 from the principal, and Class 9 B from the colleague.
  await press(page, 'Save Changes');
  await close(page, 'Student updated', /was saved/);
  // The exact match is needed most for "B", which would otherwise be found inside almost any text.
  for (const text of ['9800000025', 'Class 9', 'B', 'Science']) await page.getByText(text, { exact: true }).waitFor();
  // The address is decoded first, because a name or a street could hide in it in escaped form. The
  // title is checked too, as the browser keeps both in its history.
  const inHistory = [decodeURIComponent(page.url()), await page.title()].join();
  assert(!/Kiran|98000|Baneshwor/.test(inHistory), 'the browser remembers who this is');
  // The student has moved to another class, so this list has one student less.
  await press(page, 'Back');
  // The count falls from 40 to 39 only if the list is brought up to date on the way back. A
  // remembered list would still say 40.
  await page.getByText('39 total students').waitFor();
});

journey('an administrator adds a student and gives a teacher a new password', async (page) => {
  await signIn(page, 'admin@kelvra.example');
  await press(page, /^Student Module/);
  await press(page, /^Add Student/);
  await press(page, 'Save Student');
  // The button doesn't say "Saving...": the open message waits for the person, and nothing is being sent.
  await page.getByText('Save Student', { exact: true }).waitFor();
  await close(page, 'Missing details', 'First name is required.');
  const typed = {
    'First Name': 'Maya',
    'Last Name': 'Lama',
    Email: 'maya@family.example',
    Phone: '9800000077',
    Street: 'Baneshwor',
    City: 'Kathmandu',
    State: 'Bagmati',
    'Postal Code': '44600',
    'Roll Number': '77',
  };
  // The keys are the exact labels of the fields. The date, the class and the section are left out
  // on purpose of the loop, as they are chosen and not typed.
  for (const [name, text] of Object.entries(typed)) await field(page, name).fill(text);
  await press(page, 'Save Student');
  await close(page, 'Missing details', 'Date of birth is required.');
  await press(page, 'Select date of birth');
  // The anchor keeps out 17 and 27, and the space asks for the number to end after the 7.
  await press(page, /^7 /);
  await press(page, 'Confirm');
  // Only the form of the date is checked, four digits, two and two, because the day picked depends
  // on the month at which the calendar opens.
  await page.getByText(/^\d{4}-\d{2}-\d{2} BS$/).waitFor();
  await choose(page, 'Class', 'Class 7');
  await choose(page, 'Section', 'B');
  await press(page, 'Save Student');
  await close(page, 'Student added', /Maya Lama was added/);
  await press(page, /^Student Profile/);
  await field(page, 'Search name, email, phone, or ID').fill('9800000077');
  await press(page, 'Search');
  await press(page, /^Maya Lama/);
  await page.getByText('Class 7', { exact: true }).waitFor();

  await page.goto('/(principalScreen)/teacherList');
  await field(page, 'Search teachers by name, email, ID, or subject...').fill('hari');
  await page.getByText('1 result found').waitFor();
  // This opens the dialog and confirms it. After an unconfirmed reset the same two steps lead to
  // the further question "Reset again?", which the callers answer themselves.
  const reset = async () => {
    await press(page, 'Reset password of Hari Prasad Koirala');
    await page.getByRole('alertdialog', { name: 'Reset password' }).getByRole('button', { name: 'Reset' }).click();
  };
  const again = page.getByRole('alertdialog', { name: 'Reset again?' });
  // The answer gets lost. A second reset would replace the password that the teacher has just been sent.
  let resets = 0;
  await page.route('**/graphql', async (route) => {
    if (route.request().postDataJSON().operationName !== 'ResetTeacherPassword') return route.fallback();
    // The counter is read before it is raised. The first reset sees 0, reaches the school and
    // loses its answer, while later ones see 1 or more and pass through untouched.
    if (resets++) return route.fallback();
    await route.fetch();
    await route.abort();
  });
  await reset();
  await close(page, 'Not confirmed', /may have been reset already/);
  await reset();
  await again.getByRole('button', { name: 'Cancel' }).click();
  await reset();
  // Two more attempts have been made by now, one cancelled and one still waiting at the question.
  // Neither may have sent anything, so the counter still stands at 1.
  assert.equal(resets, 1);
  await again.getByRole('button', { name: 'Reset Again' }).click();
  await close(page, 'Password reset', /new password was sent to 98/);

  await page.goto('/');
  await signOut(page);
  await press(page, 'Sign in with a different account');
  await fillLogin(page, 'twoschools');
  await page.getByText('Invalid credentials').waitFor();
});

journey("no address opens the office's screens to a student", async (page) => {
  await signIn(page, 'student');
  await page.getByText('Aayush').first().waitFor();
  const asked: string[] = [];
  // The listener is added after the student's own home has loaded, so it gathers only what the
  // addresses below cause. Requests without a body are kept as empty text.
  page.on('request', (request) => asked.push(request.postData() ?? ''));
  for (const path of [
    '(principalScreen)/studentList',
    '(principalScreen)/staffList',
    '(principalScreen)/teacherList',
    '(principalScreen)/sendNotice',
    '(staffScreen)/feedback',
    '(examinationModule)/manage',
    '(teacherScreen)/homework',
    '(studentModule)/profile',
  ]) {
    await page.goto(`/${path}`);
    // Each address has to end at the student's home. Waiting for it also gives a forbidden screen
    // the time to send its requests before the next address is opened.
    await page.getByText('Welcome back').waitFor();
  }
  // The names are searched for anywhere in the request's body. The `\b` makes GetTeachers match as
  // a whole word, so a longer name that merely begins with it doesn't count.
  const ofTheSchool = /GetStudents|GetAllStaffs|GetTeachers\b|SearchStudent|Feedback|FindAllExams|HomeworksByTeacher/;
  assert(!asked.some((one) => ofTheSchool.test(one)));
});
