// The app as people meet it: the exported build with a school of its own behind it, on a small phone.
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
/** Turns the clocks of the schools and of this phone, to a moment such as "2027-01-05T23:58". */
export async function turnClock(page: Page, moment: string) {
  // The app looks at the clock once a minute, so this one goes by.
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

/** Another phone at the school. */
export async function takePhone(url = app.url) {
  const phone = await browser.newContext({
    baseURL: url,
    viewport: { width: 360, height: 800 },
    timezoneId: 'Asia/Kathmandu',
  });
  await phone.clock.install({ time: now() });
  const page = await phone.newPage();
  // Limits of time only tell that something hangs: a busy machine may be slow.
  page.setDefaultTimeout(60_000);
  return page;
}

type School = Parameters<typeof serve>[1] & { build?: string };

/** One person's way through the app, on a phone of their own; with `school`, also in a school of its own. It ends with the first error of the page. */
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

/** The button of that name on the screen in front. Those of the screens below can't be reached; of several the last lies on top. */
export const button = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name, exact: true }).and(page.locator(':not([inert] *)')).last();

export const press = (page: Page, name: string | RegExp) => button(page, name).click();

/**
 * Looks at a screen on which an answer has just put something where something else stood. The app takes a touch that comes at once for
 * one that meant the other.
 */
export const lookAgain = (page: Page) => page.clock.runFor(500);

/** Reads one of the app's messages and presses its "OK". */
export async function close(page: Page, title: string, text?: string | RegExp) {
  const message = page.getByRole('alertdialog', { name: title, exact: true });
  if (text) await message.getByText(text).waitFor();
  await message.getByRole('button', { name: 'OK' }).click();
}

/** Presses a button, and goes on once what that sends is on its way: whoever leaves before has sent nothing. */
export const sendOff = (page: Page, name: string, operation: string) =>
  Promise.all([
    page.waitForRequest((one) => one.postData()?.includes(`"operationName":"${operation}"`) ?? false),
    press(page, name),
  ]);

/** Waits until a notice has its category, which is the first one once they have come. */
export const categoryOf = (page: Page) =>
  page
    .getByRole('button', { name: /^Category, (?!Loading)/ })
    .last()
    .waitFor();

/** Waits for a line that stands there for a few seconds only, from before `work` brings it. */
export const passing = (page: Page, text: string, work: Promise<unknown>) =>
  Promise.all([page.getByText(text).waitFor(), work]);

/** Presses a button of one of the app's questions. */
export const decide = (page: Page, question: string, choice: string) =>
  page.getByRole('alertdialog', { name: question, exact: true }).getByRole('button', { name: choice }).click();

/** Takes every request of an operation out of the line. */
export const take = (page: Page, operation: string, work: (route: Route) => Promise<unknown>) =>
  page.route('**/graphql', (route) =>
    route.request().postDataJSON().operationName === operation ? work(route) : route.fallback(),
  );

/** Lets a request of an operation die without a word. The app must not wait for it for a minute. */
export async function loseSight(page: Page, operation: string, act: () => Promise<unknown>) {
  const sent = new Promise<void>((done) => void take(page, operation, async () => done()));
  await act();
  await sent;
  await page.clock.runFor(20_000);
  await page.getByRole('alertdialog').waitFor({ timeout: 30_000 });
  await page.unroute('**/graphql');
}

/** Lets the login's card end its entrance. It stands still under a finger and rises on, so a press on its way may miss what it aims at. */
export async function riseCard(page: Page) {
  const onItsWay = (part: HTMLElement | SVGElement) => {
    for (let at: Element | null = part; at; at = at.parentElement)
      if (new DOMMatrix(getComputedStyle(at).transform).f) return true;
    return false;
  };
  while (await page.getByRole('textbox', { name: 'Password' }).evaluate(onItsWay)) await page.clock.runFor(500);
}

/** Fills the login's form for one of the school's accounts, named by what it signs in with. */
export async function fillLogin(page: Page, login: string, password?: string) {
  const account = accounts.find((one) => one.login === login);
  if (!account) throw new Error(`The school has no account "${login}"`);
  await riseCard(page);
  await page.getByRole('radio', { name: account.role === 'Parents' ? 'Parent' : account.role }).click();
  await page.getByPlaceholder(/^Enter your .*(ID|email)$/).fill(login);
  const secret = page.getByRole('textbox', { name: 'Password' });
  await secret.fill(password ?? account.password);
  await secret.press('Enter');
}

/** A field with choices: its name tells the chosen one too. */
export const select = (page: Page, field: string) =>
  page.getByRole('button', { name: new RegExp(`^${RegExp.escape(field)}, `) }).last();

export async function choose(page: Page, field: string, option: string) {
  await select(page, field).click();
  await page.getByRole('dialog').getByRole('radio', { name: option, exact: true }).click();
}

/** Scrolls a list until `found`. The lowest row in sight stays there, so that a slow machine skips none. */
export async function scrollOn(page: Page, rows: Locator, found: () => Promise<boolean>) {
  await rows.first().waitFor();
  // Where a wheel turns the list itself, whose rows change places.
  await page.mouse.move(180, 500);
  for (const end = Date.now() + 180_000; ; await page.waitForTimeout(20)) {
    // Measured before the look, since more may be drawn after it.
    const tops = await rows.evaluateAll((all) => all.map((one) => one.getBoundingClientRect().top));
    if (await found()) return;
    assert.ok(Date.now() < end, 'The list ends without it');
    const step = Math.max(300, ...tops.filter((top) => top < 800)) - 200;
    // Not by the wheel, which may turn twice before a busy page follows.
    await rows.first().evaluate((row, by) => {
      let list = row.parentElement;
      while (list && !/auto|scroll/.test(getComputedStyle(list).overflowY)) list = list.parentElement;
      list?.scrollBy(0, by);
    }, step);
  }
}

/** One of the tabs that every role has below. */
export const openTab = (page: Page, name: string) => page.getByRole('tab', { name, exact: true }).click();

/** Opens the app and signs in. */
export async function signIn(page: Page, login: string) {
  await page.goto('/auth/login');
  await fillLogin(page, login);
}

/** By the menu of the account, which is at the top of every role's tabs. */
export async function signOut(page: Page) {
  await press(page, 'Account menu');
  await press(page, 'Sign Out');
}

/** The next person signs in on the same phone. */
export async function handOver(page: Page, login: string) {
  await page.goto('/');
  await signOut(page);
  await press(page, 'Sign in with a different account');
  await fillLogin(page, login);
}

/** One person's questions to the school's server, without the app. */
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
