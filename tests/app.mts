// What all journeys use. A journey opens the exported app in a browser of a small phone's size, with a school server behind it,
// and does what people do there.
import assert from 'node:assert/strict';
import { after, test } from 'node:test';
import type { Locator, Page, Route } from 'playwright-core';
import { accounts, serve } from '../school/server.mts';
import { launch } from './browser.mts';

// Every journey begins at 10:20 of the same school day, so that it makes no difference when it is run.
const START = Date.parse('2027-01-05T10:20:00+05:45');
let ahead = START - Date.now();
/** The time at the schools and on the phones. */
export const now = () => new Date(Date.now() + ahead);
/** Sets the clocks of the schools and of this phone to a moment such as "2027-01-05T23:58". */
export async function turnClock(page: Page, moment: string) {
  // The app looks at the clock once a minute, so the clock is set a minute earlier, and this minute passes.
  ahead = Date.parse(`${moment}:00+05:45`) - 60_000 - Date.now();
  await page.clock.setSystemTime(now());
  await page.clock.runFor(60_000);
  ahead += 60_000;
}

const app = await serve('dist', { now });
const browser = await launch();
after(async () => {
  await browser.close();
  app.stop();
});

/** Makes a new phone, which is a browser window of its own. Nobody is signed in there. */
export async function takePhone(url = app.url) {
  const phone = await browser.newContext({
    baseURL: url,
    viewport: { width: 360, height: 800 },
    timezoneId: 'Asia/Kathmandu',
  });
  await phone.clock.install({ time: now() });
  const page = await phone.newPage();
  // The limit is so high because a busy machine is slow. It only ends what hangs.
  page.setDefaultTimeout(60_000);
  return page;
}

type School = Parameters<typeof serve>[1] & { build?: string };

/**
 * A test of what people do in the app, on a phone of its own. With `school` it also has a school server of its own. It fails at
 * the first uncaught error of the page.
 */
export const journey = (name: string, walk: (page: Page) => Promise<unknown>, school?: School) =>
  test(name, { timeout: 300_000 }, async () => {
    ahead = START - Date.now();
    const own = school && (await serve(school.build ?? 'dist', { now, ...school }));
    const page = await takePhone(own?.url);
    const broken = new Promise((_, fail) => page.on('pageerror', fail));
    try {
      await Promise.race([walk(page), broken]);
    } finally {
      await page.context().close();
      own?.stop();
    }
  });

/** The button of that name on the screen in front: covered screens are `inert`. Of several buttons the last one lies on top. */
export const button = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name, exact: true }).and(page.locator(':not([inert] *)')).last();

export const press = (page: Page, name: string | RegExp) => button(page, name).click();

/**
 * Waits for a moment after an answer has put a button in the place of something else. The app ignores a touch that comes at once,
 * since it probably meant what stood there before.
 */
export const lookAgain = (page: Page) => page.clock.runFor(500);

/** Reads one of the app's messages and presses its "OK". */
export async function close(page: Page, title: string, text?: string | RegExp) {
  const message = page.getByRole('alertdialog', { name: title, exact: true });
  if (text) await message.getByText(text).waitFor();
  await message.getByRole('button', { name: 'OK' }).click();
}

/** Presses a button and waits until its request has gone out. A test that leaves the page earlier would send nothing. */
export const sendOff = (page: Page, name: string, operation: string) =>
  Promise.all([
    page.waitForRequest((one) => one.postData()?.includes(`"operationName":"${operation}"`) ?? false),
    press(page, name),
  ]);

/** Waits until the form of a notice has chosen the first category, which it does when the categories are loaded. */
export const waitForCategory = (page: Page) =>
  page
    .getByRole('button', { name: /^Category, (?!Loading)/ })
    .last()
    .waitFor();

/** Waits for a text that shows for a few seconds only, such as "Refreshed". It begins to look before `work` can bring the text. */
export const seePassing = (page: Page, text: string, work: Promise<unknown>) =>
  Promise.all([page.getByText(text).waitFor(), work]);

/** Presses a button of one of the app's questions. */
export const decide = (page: Page, question: string, choice: string) =>
  page.getByRole('alertdialog', { name: question, exact: true }).getByRole('button', { name: choice }).click();

/** Hands every request of an operation to `work`, which answers it, delays it or loses it. */
export const intercept = (page: Page, operation: string, work: (route: Route) => Promise<unknown>) =>
  page.route('**/graphql', (route) =>
    route.request().postDataJSON().operationName === operation ? work(route) : route.fallback(),
  );

/** Leaves a request of an operation without any answer. The app must say so after 20 seconds, and not only after a minute. */
export async function leaveUnanswered(page: Page, operation: string, act: () => Promise<unknown>) {
  const sent = new Promise<void>((done) => void intercept(page, operation, async () => done()));
  await act();
  await sent;
  await page.clock.runFor(20_000);
  await page.getByRole('alertdialog').waitFor({ timeout: 30_000 });
  await page.unroute('**/graphql');
}

/** Waits until the login's card has risen to its place. A press while it moves may miss its target. */
export async function waitForCard(page: Page) {
  const onItsWay = (part: HTMLElement | SVGElement) => {
    for (let at: Element | null = part; at; at = at.parentElement)
      if (new DOMMatrix(getComputedStyle(at).transform).f) return true;
    return false;
  };
  while (await page.getByRole('textbox', { name: 'Password' }).evaluate(onItsWay)) await page.clock.runFor(500);
}

/** Fills the login's form with one of the school's accounts. `login` is the id or e-mail address of the account. */
export async function fillLogin(page: Page, login: string, password?: string) {
  const account = accounts.find((one) => one.login === login);
  if (!account) throw new Error(`The school has no account "${login}"`);
  await waitForCard(page);
  await page.getByRole('radio', { name: account.role === 'Parents' ? 'Parent' : account.role }).click();
  await page.getByPlaceholder(/^Enter your .*(ID|email)$/).fill(login);
  const secret = page.getByRole('textbox', { name: 'Password' });
  await secret.fill(password ?? account.password);
  await secret.press('Enter');
}

/** The button of a field with choices. Its name ends with the chosen one, such as "Class, Class 8". */
export const select = (page: Page, field: string) =>
  page.getByRole('button', { name: new RegExp(`^${RegExp.escape(field)}, `) }).last();

export async function choose(page: Page, field: string, option: string) {
  await select(page, field).click();
  const choice = page.getByRole('dialog').getByRole('radio', { name: option, exact: true });
  await choice.waitFor();
  // If the options have only just come, the app would ignore a touch on them.
  await lookAgain(page);
  await choice.click();
}

/** Scrolls a list until `found` is true. Each step leaves the lowest visible row on the screen, so that a slow machine skips none. */
export async function scrollOn(page: Page, rows: Locator, found: () => Promise<boolean>) {
  await rows.first().waitFor();
  // The mouse points at the list, so that a test can turn the wheel there afterwards.
  await page.mouse.move(180, 500);
  for (const end = Date.now() + 180_000; ; await page.waitForTimeout(20)) {
    // Measure before calling `found`, since rows that are drawn after the call would be skipped.
    const tops = await rows.evaluateAll((all) => all.map((one) => one.getBoundingClientRect().top));
    if (await found()) return;
    assert.ok(Date.now() < end, 'The list ends without it');
    const step = Math.max(300, ...tops.filter((top) => top < 800)) - 200;
    // Scroll by script and not by the wheel: on a busy machine it could turn twice before the page moves, and skip rows.
    await rows.first().evaluate((row, by) => {
      let list = row.parentElement;
      while (list && !/auto|scroll/.test(getComputedStyle(list).overflowY)) list = list.parentElement;
      list?.scrollBy(0, by);
    }, step);
  }
}

/** Opens one of the tabs at the bottom of the screen. */
export const openTab = (page: Page, name: string) => page.getByRole('tab', { name, exact: true }).click();

/** Opens the app and signs in. */
export async function signIn(page: Page, login: string) {
  await page.goto('/auth/login');
  await fillLogin(page, login);
}

/** Signs out by the account menu, which stands at the top of every role's tabs. */
export async function signOut(page: Page) {
  await press(page, 'Account menu');
  await press(page, 'Sign Out');
}

/** Signs out, and signs the next person in on the same phone. */
export async function handOver(page: Page, login: string) {
  await page.goto('/');
  await signOut(page);
  await press(page, 'Sign in with a different account');
  await fillLogin(page, login);
}

/** Signs somebody in without the app, and gives a function that asks the school server as that person. */
export async function asker(login: string, url = app.url) {
  const { role, password } = accounts.find((one) => one.login === login) ?? {};
  let token = '';
  const ask = async (query: string, variables: object = {}) => {
    const headers = { 'content-type': 'application/json', authorization: `Bearer ${token}` };
    const body = JSON.stringify({ query, variables });
    // biome-ignore lint/suspicious/noExplicitAny: the answers are looked at field by field.
    return ((await (await fetch(`${url}/graphql`, { method: 'POST', headers, body })).json()) as { data: any }).data;
  };
  const input = { uniqueId: login, source: role, password };
  const LOGIN = 'mutation ($input: MobileLoginInput!) { mobileLogin(input: $input) { access_token } }';
  token = (await ask(LOGIN, { input })).mobileLogin.access_token;
  return ask;
}
