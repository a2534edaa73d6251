/*
 * Takes people through the login: by link, by saved account, by registration, with several
 * schools, with a bad line or with a role the app cannot serve. Names and passwords come from the
 * school server's own list of accounts, so the expected texts follow the data. Some journeys put
 * themselves between the app and the server and alter, delay or drop answers by the name of the
 * operation, which has to be set up before the step that sends it. After a sign-out the app can
 * offer saved accounts first, so the journeys ask for a different account before they fill in the
 * form again.
 */
import assert from 'node:assert/strict';
import { accounts } from '../school/server.mts';
import { button, fillLogin, intercept, journey, now, press, signIn, signOut } from './app.mts';

const nameOf = (login: string) => accounts.find((one) => one.login === login)?.name ?? '';
const firstName = (login: string) => nameOf(login).split(' ')[0] ?? '';

journey('after a sign-out the next person sees nothing of the last one', async (page) => {
  await signIn(page, 'student');
  await page.getByText('Welcome back').waitFor();
  await page.getByText(firstName('student')).first().waitFor();

  await signOut(page);
  await press(page, 'Sign in with a different account');
  await fillLogin(page, 'teacher');
  await page.getByText('Teacher Dashboard').waitFor();
  await page.getByText(firstName('teacher')).first().waitFor();
  // The teacher's name is awaited before this count, so it looks at the new person's screen and
  // not at one still loading.
  assert.equal(await page.getByText(firstName('student')).count(), 0);

  await page.goBack();
  // Nothing new is expected to appear, so there is nothing to wait for. The pause gives an old
  // screen the time to come back, if it were going to.
  await page.waitForTimeout(1000);
  assert.equal(await page.getByText(firstName('student')).count(), 0);
  assert.equal(await page.getByText('Welcome back').count(), 0);
});

journey('nobody gets past the login by a link', async (page) => {
  for (const link of ['/(parentScreen)/attendance', '/(TeacherTabs)/menu', '/settings/privacy']) {
    await page.goto(link);
    await button(page, 'Sign In').waitFor();
    // The form alone would not be enough: the address must have changed to the login too, and not
    // still name the screen that was asked for.
    assert.equal(new URL(page.url()).pathname, '/auth/login');
  }
});

journey('a link that is for another role leads home after the sign-in', async (page) => {
  for (const [link, login, home] of [
    ['/principalDetails', 'student', 'Welcome back'],
    ['/(tabs)/learn', 'teacher', 'Teacher Dashboard'],
  ] as const) {
    await page.goto(link);
    const other = button(page, 'Sign in with a different account');
    // The first round meets the bare form. In the second, the account signed out a moment ago can
    // be offered instead, so either one ends the wait and the next line opens the form if needed.
    await button(page, 'Sign In').or(other).waitFor();
    if (await other.isVisible()) await other.click();
    await fillLogin(page, login);
    await page.getByText(home).waitFor();
    assert.equal(new URL(page.url()).pathname, '/');
    await signOut(page);
  }
});

journey('the login names a role that the app does not know, and lets another account in', async (page) => {
  // The real answer is fetched and only the role in it is replaced, so everything else about this
  // sign-in is valid. It must be in place before the form is sent.
  await intercept(page, 'MobileLogin', async (route) => {
    const answer = await (await route.fetch()).json();
    answer.data.mobileLogin.user.role = 'Accountant';
    await route.fulfill({ json: answer });
  });
  await page.goto('/homework');
  await fillLogin(page, 'staff');
  const why = page.getByText(/no screens for the role "Accountant"/);
  await why.waitFor();
  // The sign-in itself succeeded, so the reload restores it, and the explanation has to come again
  // in place of an empty page.
  await page.reload();
  await why.waitFor();
  // If the altered answer stayed in force, the teacher who signs in below would get the unknown
  // role as well.
  await page.unroute('**/graphql');
  await press(page, 'Sign Out');
  await press(page, 'Sign in with a different account');
  await fillLogin(page, 'teacher');
  await page.getByText('Teacher Dashboard').waitFor();
});

journey('an administrator signs in with the e-mail address', async (page) => {
  await signIn(page, 'admin@kelvra.example');
  await page.getByText('Admin Dashboard').waitFor();
});

journey('a teacher of two schools chooses one of them', async (page) => {
  await signIn(page, 'twoschools');
  // Both schools have to be offered before one is pressed. The school's name is then looked for on
  // the dashboard, since the role is the same in both.
  await button(page, 'Kelvra Secondary School, Teacher').waitFor();
  await press(page, 'Himal Public School, Teacher');
  await page.getByText('Teacher Dashboard').waitFor();
  await page.getByText('Himal Public School').first().waitFor();
});

journey('a saved account asks for its password, which is stored nowhere, and can be removed', async (page) => {
  await signIn(page, 'parent');
  await page.getByText('Parent Dashboard').waitFor();
  await signOut(page);
  const { password = '' } = accounts.find((one) => one.login === 'parent') ?? {};
  // The entries of both storages are put into one string, so the password would be found in a key
  // as well as inside a longer value.
  assert.ok(!(await page.evaluate(() => JSON.stringify({ ...sessionStorage, ...localStorage }))).includes(password));
  await press(page, `Sign in as ${nameOf('parent')}, Parent`);
  // No field is clicked first. The typing arrives only if choosing the account has put the cursor
  // into the password field.
  await page.keyboard.type(password);
  await page.keyboard.press('Enter');
  await page.getByText('Parent Dashboard').waitFor();

  await signOut(page);
  await press(page, `Remove ${nameOf('parent')}`);
  await press(page, 'Sign in with a different account');
  await button(page, 'Sign In').waitFor();
  // With its only account removed there must be no way back to a list. The form is awaited first,
  // as the count would also be zero on a page still loading.
  assert.equal(await page.getByRole('button', { name: 'Switch to saved accounts' }).count(), 0);
});

journey('on a slow line a reload comes back to its page, and the next login knows who may sign in', async (page) => {
  await signIn(page, 'teacher');
  await page.getByText('Teacher Dashboard').waitFor();
  // The operations are treated in three ways. The renewal of the sign-in is held for four seconds
  // and then let through, the question about roles gets a changed answer after half a second, and
  // the others pass at once.
  await page.route('**/graphql', async (route) => {
    const { operationName } = route.request().postDataJSON();
    if (operationName === 'RefreshTokens') await page.waitForTimeout(4000);
    if (operationName !== 'GetMobileLoginRolesSettings') return route.continue();
    const answer = await (await route.fetch()).json();
    // Two roles are left, so exactly two choices may be shown below. The answer says "Parents"
    // where the form says "Parent".
    answer.data.getMobileLoginRolesSettings.data.loginRoles = ['Teacher', 'Parents'];
    await page.waitForTimeout(500);
    await route.fulfill({ json: answer });
  });
  // Opening an address starts the app afresh, so the sign-in has to be renewed over the slow line.
  // The person must still arrive at the calendar and not at the login. The part in brackets does
  // not appear in the final address.
  await page.goto('/(TeacherTabs)/calendar');
  await button(page, /^Account/).waitFor();
  assert.equal(new URL(page.url()).pathname, '/calendar');

  await signOut(page);
  await press(page, 'Sign in with a different account');
  await page.getByRole('radio', { name: 'Parent' }).waitFor();
  assert.equal(await page.getByRole('radio').count(), 2);
});

journey('the login says that a password is wrong or the connection lost, and keeps what was typed', async (page) => {
  await page.goto('/auth/login');
  await fillLogin(page, 'staff', 'wrong');
  await page.getByText('Invalid credentials. Please try again.').waitFor();

  await page.route('**/graphql', (request) => request.abort());
  // The form is sent again just as it stands, with every request dropped. The message must now
  // speak of the connection and no longer of the password.
  await press(page, 'Sign In');
  await page.getByText('No connection. Please check the internet and try again.').waitFor();

  await page.unroute('**/graphql');
  assert.equal(await page.getByPlaceholder('Enter your phone or login ID').inputValue(), 'staff');
  // Only the password is typed anew. The login ID has to be still there from the first attempt, as
  // the line above checks.
  await page.getByRole('textbox', { name: 'Password' }).fill('school123');
  await press(page, 'Sign In');
  await page.getByText('Staff Dashboard').waitFor();
});

journey('a new account needs an address of its own, and opens the app', async (page) => {
  await page.goto('/auth/register');
  await page.getByLabel('Full Name').fill('Asmita Rai');
  await page.getByLabel('Email').fill('admin@kelvra.example');
  await page.getByLabel('Password', { exact: true }).fill('secret 1');
  // The two passwords differ only in the capital letter, so the comparison must heed case. The
  // address is taken as well, but this mistake is reported first.
  await page.getByLabel('Confirm Password').fill('Secret 1');
  await press(page, 'Register');
  await page.getByText('Passwords do not match').waitFor();
  await press(page, 'OK');
  await page.getByLabel('Confirm Password').fill('secret 1');
  await press(page, 'Register');
  await page.getByText('Registration failed. Please try again.').waitFor();
  await press(page, 'OK');
  await page.getByText('This e-mail address is already registered').waitFor();

  // Only the address is changed. The name and both passwords must have stayed in the form for this
  // attempt to go through.
  await page.getByLabel('Email').fill('asmita@kelvra.example');
  await press(page, 'Register');
  await page.getByText('Welcome back').waitFor();
});

journey('a slow tap counts while the form still rises to its place', async (page) => {
  const chip = page.getByRole('radio', { name: 'Parent' });
  // The app's clock stands still, so the form rises only while the test lets the clock run.
  await page.clock.pauseAt(now().getTime() + 60_000);
  // The press begins either as soon as the choice exists or 250 milliseconds later, which gives
  // two different moments of the form's rise.
  for (const after of [0, 250]) {
    await page.goto('/auth/login');
    // With the clock stopped, waiting alone would bring nothing. Small steps of 20 milliseconds
    // catch the choice soon after it enters the page.
    while (!(await chip.count())) await page.clock.runFor(20);
    await page.clock.runFor(after);
    const { x = 0, y = 0, width = 0, height = 0 } = (await chip.boundingBox()) ?? {};
    await page.mouse.move(x + width / 2, y + height / 2);
    await page.mouse.down();
    // The mouse stays at one point while the form goes on rising beneath it for 300 milliseconds.
    // The release can therefore meet another spot than the press did, and the tap must count all
    // the same.
    await page.clock.runFor(300);
    await page.mouse.up();
    await page.clock.runFor(1000);
    await page.getByRole('radio', { name: 'Parent', checked: true }).waitFor();
  }
});
