/*
 * Drives a signed-in tab through reloads, copies, steps back, long absences and failing
 * connections, and checks what the tab still shows and what it has kept. Most checks look at the
 * page as a person would, while `onDisk` and `sessionStorage` are read directly for what the
 * screen can't show. Time passes without real waiting: the page's clock jumps ahead, or a script
 * shifts `Date.now` before a page loads. Routes on the GraphQL address lose, delay or refuse
 * answers, and have to be set before the step that they disturb.
 */
import assert from 'node:assert/strict';
import type { Page } from 'playwright-core';
import {
  button,
  choose,
  close,
  decide,
  fillLogin,
  handOver,
  intercept,
  journey,
  now,
  press,
  signIn,
  signOut,
} from './app.mts';

/** All that the app has written to the computer's disk, as text. The tab's own store ends with the tab. */
const onDisk = (page: Page) =>
  page.evaluate(async () => {
    // Defined inside the callback, because Playwright runs the callback in the browser, where
    // nothing of this module exists.
    const done = <Result,>(request: IDBRequest<Result>) =>
      new Promise<Result>((answer) => {
        request.onsuccess = () => answer(request.result);
      });
    // This text is there even if the storage is empty, so the result has one text plus one for
    // each value in the databases.
    const texts = [JSON.stringify(localStorage)];
    for (const { name = '' } of await indexedDB.databases()) {
      const database = await done(indexedDB.open(name));
      // `getAll` takes the values of a store in one request. A transaction ends by itself once no
      // request is pending, so a cursor would not outlive the waiting for `text()` below.
      for (const store of database.objectStoreNames)
        for (const value of await done(database.transaction(store).objectStore(store).getAll()))
          texts.push(typeof value === 'string' ? value : await new Response(value).text());
      // A connection left open would hold up the app when it wants to delete or upgrade this
      // database.
      database.close();
    }
    return texts;
  });

journey('saved answers serve the reloads of their tab, and are gone after the sign-out', async (page) => {
  await signIn(page, 'parent');
  const day = page.getByText(/'s Day$/).first();
  // A heading such as "Mina's Day" gives "Mina". If no name is found, the assertion below fails
  // instead of searching for nothing.
  const child = (await day.textContent())?.replace("'s Day", '') ?? '';
  // Wait until there are two texts: the browser's storage, and the saved answers in their database.
  let texts: string[] = [];
  while (texts.length < 2) texts = await onDisk(page);
  assert.ok(child && !texts.join().includes(child));

  // The connection is so bad that only the sign-in gets through.
  await page.route('**/graphql', (route) =>
    route.request().postData()?.includes('RefreshTokens') ? route.continue() : route.abort(),
  );
  // With the other requests aborted, the heading can come back only from the saved answers.
  await page.reload();
  await day.waitFor();
  await page.unroute('**/graphql');
  await signOut(page);
  await page.getByText('Choose your account').waitFor();
  // The one text left is that of `localStorage`, so no database holds a value any more.
  assert.equal((await onDisk(page)).length, 1);
});

// The second round sets the page's clock 7,200,000 ms ahead, which is two hours, while the school
// keeps its own time.
for (const [clock, lead] of [
  ['', 0],
  [', by a clock that is two hours ahead', 7_200_000],
] as const)
  journey(`a page that is reloaded at once, again and again, stays signed in${clock}`, async (page) => {
    await page.clock.setSystemTime(now().getTime() + lead);
    await signIn(page, 'parent');
    await page.getByText('Parent Dashboard').waitFor();
    // The school answers every request, but the page is reloaded before it gets the answer.
    await page.route('**/graphql', async (route) => {
      // The school carries out the request here, but this answer is dropped. If the page is still
      // there, `continue` sends the request once more. A reload ends the request and makes these
      // calls fail, which is expected, hence the empty `catch`.
      await route.fetch().catch(() => {});
      await route.continue().catch(() => {});
    });
    // The different pauses let the reloads interrupt the start of the page at different points.
    for (const time of [100, 300, 500]) {
      await page.reload();
      await page.waitForTimeout(time);
    }
    await page.unroute('**/graphql');
    await page.reload();
    await page.getByText('Parent Dashboard').waitFor();
  });

journey('a reload is not taken for a copy of its tab, though the browser is busy and answers late', async (page) => {
  await signIn(page, 'teacher');
  await page.getByText('Teacher Dashboard').waitFor();
  // The script works from the next load on, so the sign-in above had its locks without delay.
  await page.addInitScript(() => {
    const { request } = navigator.locks;
    navigator.locks.request = async (...asked: unknown[]) => {
      await new Promise((done) => setTimeout(done, 6000));
      // The browser's own method must be called on `navigator.locks`, as it throws on any other
      // receiver.
      return Reflect.apply(request, navigator.locks, asked);
    };
  });
  await page.reload();
  await page.getByText('Teacher Dashboard').waitFor();
});

journey('a tab that a browser brings back later is signed out, and holds nothing of the person', async (page) => {
  /** Sets the clock ahead for every page that is loaded from now on. `putAside`: the browser had dropped the tab to save memory. */
  const later = (minutes: number, putAside = false) =>
    page.addInitScript(
      ({ time, value }) => {
        // Each script wraps the `Date.now` that it finds, so the shifts add up: 2, 5, 5 and 5
        // minutes put the four reloads 2, 7, 12 and 17 minutes ahead.
        const now = Date.now;
        Date.now = () => now() + time;
        // Without `configurable`, the next script could not change the value from false to true
        // and back, and would throw.
        Object.defineProperty(document, 'wasDiscarded', { value, configurable: true });
      },
      { time: minutes * 60_000, value: putAside },
    );
  await signIn(page, 'principal');
  await page.getByRole('button', { name: /^Students/ }).click();
  await page.getByRole('button', { name: /^Aarav Adhikari/ }).click();
  await page.waitForURL(/studentList\/./);
  await later(2);
  await page.reload();
  await page.getByText('Aarav Adhikari').first().waitFor();
  // A browser that is short of memory drops pages, and loads them again when somebody looks at them.
  await later(5, true);
  await page.reload();
  await page.getByText('Aarav Adhikari').first().waitFor();

  // Phones end a browser without a warning, so its page has no time to note that it was left (`isLeft`).
  const line = await page.context().newCDPSession(page);
  // Touch emulation gives the page a `maxTouchPoints` above zero, which the script below takes as
  // the sign of a phone.
  await line.send('Emulation.setTouchEmulationEnabled', { enabled: true });
  await later(5);
  // This script stays for later loads too. It does nothing in the last reload, because the
  // emulation is off by then.
  await page.addInitScript(() => navigator.maxTouchPoints && sessionStorage.removeItem('isLeft'));
  await page.reload();
  await page.getByText('Aarav Adhikari').first().waitFor();
  await line.send('Emulation.setTouchEmulationEnabled', { enabled: false });

  // Five minutes again, but now the tab was neither dropped by the browser nor on a phone, so the
  // sign-in has to be over.
  await later(5);
  await page.reload();
  await page.getByRole('button', { name: 'Sign In', exact: true }).waitFor();
  const kept = await page.evaluate(() => JSON.stringify(sessionStorage));
  assert.doesNotMatch(kept, /Aarav|principal|Token|documentKey/i);
});

journey(
  'a link opens its page after the sign-in, with the home behind it, and not for the next person',
  async (page) => {
    await page.goto('/homework');
    await fillLogin(page, 'teacher');
    await page.getByRole('heading', { name: 'Homework Manager' }).waitFor();
    // The tab was opened at the link, so the app itself must have put the home page behind it.
    await page.goBack();
    await page.getByText('Teacher Dashboard').waitFor();
    await signOut(page);
    await press(page, 'Sign in with a different account');
    await fillLogin(page, 'student');
    await page.getByText('Welcome back').waitFor();
    // A late jump to the old link would come after the greeting, so the address is checked only
    // after a pause.
    await page.waitForTimeout(500);
    assert.equal(new URL(page.url()).pathname, '/');
  },
);

journey('after the sign-in, a link leads neither to another site nor to a missing page', async (page) => {
  const { origin } = new URL((await page.goto('/'))?.url() ?? '');
  // After the origin, the first link is a path with two slashes. Taken alone as an address, the
  // same text would name another host.
  for (const link of ['//elsewhere.example/login', '/nowhere']) {
    await page.goto(origin + link);
    await page.getByText('Go to home screen!').click();
    // In the first round the login form may stand there at once. After a sign-out the choice of
    // accounts comes first, so either button is awaited.
    const other = button(page, 'Sign in with a different account');
    await other.or(button(page, 'Sign In')).waitFor();
    if (await other.isVisible()) await other.click();
    await fillLogin(page, 'student');
    await page.getByText('Welcome back').waitFor();
    await page.waitForTimeout(500);
    assert.equal(page.url(), `${origin}/`);
    await signOut(page);
    await other.waitFor();
  }
});

// Browsers keep a page that was left, to show it again at a step back. In tests they don't, so this one sends the events of such a page.
journey('a page that the browser shows again after a step back is hidden at once, and loaded anew', async (page) => {
  await signIn(page, 'teacher');
  await page.getByText('Teacher Dashboard').waitFor();
  // Listening begins before the event is sent, or a quick load could be missed.
  const start = page.waitForEvent('load');
  // `dispatchEvent` runs the listeners before it returns, so the visibility is read before a new
  // load can replace the page.
  const isSeen = await page.evaluate(() => {
    dispatchEvent(new PageTransitionEvent('pageshow', { persisted: true }));
    return document.documentElement.checkVisibility();
  });
  assert.ok(!isSeen);
  await start;
  await page.getByText('Teacher Dashboard').waitFor();

  // Somebody who goes back to the page five minutes later may be another person.
  const turn = (way: string) =>
    page.evaluate((name) => void dispatchEvent(new PageTransitionEvent(name, { persisted: true })), way);
  // The page never really leaves. The two events, with five minutes of its clock between them,
  // stand for leaving and coming back.
  await turn('pagehide');
  await page.clock.fastForward('05:00');
  await turn('pageshow');
  await button(page, 'Sign In').waitFor();
});

journey('a copied tab begins signed out, and leaves the first one alone', async (page) => {
  await signIn(page, 'teacher');
  await page.getByText('Teacher Dashboard').waitFor();
  const opened = page.context().waitForEvent('page');
  // A tab opened this way starts with a copy of the opener's `sessionStorage`, tokens included.
  // `void` keeps Playwright from having to hand back the window.
  await page.evaluate(() => void open('/'));
  const copy = await opened;
  await button(copy, 'Sign In').waitFor();
  assert.doesNotMatch(await copy.evaluate(() => JSON.stringify(sessionStorage)), /teacher|Token/i);
  await fillLogin(copy, 'student');
  await copy.getByText('Welcome back').waitFor();
  for (const _ of [1, 2]) {
    // Both tabs load at the same time, so each must find its own sign-in while the other one is
    // starting.
    await Promise.all([page.reload(), copy.reload()]);
    await page.getByText('Teacher Dashboard').waitFor();
    await copy.getByText('Welcome back').waitFor();
  }
});

journey('an open page renews its token in good time, so that a reload need not', async (page) => {
  await signIn(page, 'teacher');
  await page.getByText('Teacher Dashboard').waitFor();
  const tokens = () => page.evaluate(() => [sessionStorage.refreshToken, sessionStorage.accessToken].join());
  const first = await tokens();
  await page.clock.fastForward('11:00');
  // Either token may change to end the loop. Nothing is reloaded, so the open page must have
  // renewed it by itself.
  while ((await tokens()) === first) await page.waitForTimeout(100);
});

journey(
  'a lost renewal interrupts nobody, and at the end leads through the login back to what is typed',
  async (page) => {
    const renewals: string[] = [];
    let isLost = true;
    await signIn(page, 'teacher');
    await page.getByText('Teacher Dashboard').waitFor();
    // The first renewal is carried out by the school, but its answer is lost, so the page keeps
    // the old tokens. Once `isLost` is false, renewals pass.
    await intercept(page, 'RefreshTokens', async (route) => {
      renewals.push(route.request().postDataJSON().variables.refreshToken);
      if (!isLost) return route.fallback();
      await route.fetch();
      await route.abort();
    });
    await press(page, /^Homework/);
    await press(page, 'Add homework');
    await page.clock.fastForward('11:00');
    while (!renewals.length) await page.waitForTimeout(100);
    isLost = false;
    const choices = { 'Class *': 'Class 8', 'Section *': 'A', 'Subject *': 'Mathematics' };
    for (const [field, option] of Object.entries(choices)) await choose(page, field, option);
    const texts = { 'Title *': 'Read page twelve', 'Description *': 'Aloud', 'Points *': '10' };
    const field = (name: string) => page.getByRole('textbox', { name });
    for (const [name, text] of Object.entries(texts)) await field(name).fill(text);
    await page.clock.fastForward('03:00');
    await page.reload();
    await press(page, 'Add homework');
    // At 14 minutes, after a reload, there is still just the one renewal: the failed one was not
    // repeated.
    assert.equal(renewals.length, 1);

    // This makes 17 minutes. "Add homework" opens the form and "Add Homework" sends it, which now
    // meets the expired session.
    await page.clock.fastForward('03:00');
    await press(page, 'Add Homework');
    await decide(page, 'Session Expired', 'Log In');
    await press(page, 'Sign in with a different account');
    await fillLogin(page, 'teacher');
    await press(page, 'Add homework');
    // Nothing is typed again after the login, so the homework can succeed only with the restored
    // texts and choices.
    await press(page, 'Add Homework');
    await close(page, 'Success', 'Homework added successfully!');
    await page.getByRole('heading', { name: 'Read page twelve' }).waitFor();
    assert.equal(renewals.length, 2);
  },
);

journey(
  'while the school server cannot confirm a sign-in, the login offers "Try Again" and "Sign Out"',
  async (page) => {
    await signIn(page, 'teacher');
    await page.getByText('Teacher Dashboard').waitFor();
    let isDown = true;
    await intercept(page, 'RefreshTokens', (route) => (isDown ? route.fulfill({ status: 503 }) : route.fallback()));
    await page.clock.fastForward('20:00');
    await page.goto('/auth/login');
    // The 503 must have arrived before `isDown` changes, or the press might already meet a working
    // server.
    await Promise.all([page.waitForResponse((one) => one.status() === 503), press(page, 'Try Again')]);
    isDown = false;
    await press(page, 'Try Again');
    await page.getByText('Teacher Dashboard').waitFor();

    // A person must be able to sign out, too, if the server never answers.
    await page.unroute('**/graphql');
    // A handler that does nothing leaves the request open without an answer or an error.
    await intercept(page, 'RefreshTokens', async () => {});
    await page.clock.fastForward('20:00');
    await page.reload();
    // The page's clock is moved on in steps of a second, so the app's timers fire without the test
    // waiting for them in real time.
    while (!(await button(page, 'Sign Out').isVisible())) await page.clock.runFor(1000);
    await press(page, 'Sign Out');
    await page.getByText('Choose your account').waitFor();
  },
);

journey('a draft waits for its writer, and nobody else at that computer can read it', async (page) => {
  const openComposer = async () => {
    await page.getByText('Feed', { exact: true }).last().click();
    await press(page, 'Share news with your school...');
  };
  await signIn(page, 'teacher');
  await openComposer();
  await page.getByRole('textbox', { name: 'Title', exact: true }).fill('The secret of Room 12');
  await page.getByRole('textbox', { name: 'Content', exact: true }).fill('There is a second door.');
  await press(page, 'Save Draft');
  await close(page, 'Success');
  await press(page, 'Close');
  assert(!(await onDisk(page)).join().includes('Room 12'));

  await page.goto('/');
  await openComposer();
  // The page was loaded anew, so the title below must come from the saved draft.
  await button(page, 'Begin Anew').waitFor();
  assert.equal(await page.getByRole('textbox', { name: 'Title', exact: true }).inputValue(), 'The secret of Room 12');

  await handOver(page, 'student');
  await page.getByText('Welcome back').waitFor();
  // The tab is the same one, so its own store must have lost the draft when the person changed.
  assert(!(await page.evaluate(() => JSON.stringify(sessionStorage))).includes('Room 12'));
});
