// Opens the app as somebody who is signed in, and slows it down to the speed of a cheap phone.
import type { Browser, Page } from 'playwright-core';
import { accounts } from '../school/server.mts';

const SIGN_IN = `mutation ($input: MobileLoginInput!) {
  mobileLogin(input: $input) { refresh_token user { id name role schoolId academicYearId } }
}`;

/** Signs somebody in without the login screen. */
export async function openSignedIn(browser: Browser, url: string, uniqueId: string) {
  const account = accounts.find((one) => one.login === uniqueId);
  const input = { uniqueId, password: account?.password, source: account?.role, schoolId: 'kelvra' };
  const headers = { 'content-type': 'application/json' };
  const body = JSON.stringify({ query: SIGN_IN, variables: { input } });
  const answer = await (await fetch(`${url}/graphql`, { method: 'POST', headers, body })).json();
  const { refresh_token, user } = answer.data.mobileLogin;

  const page = await (await browser.newContext({ viewport: { width: 360, height: 800 } })).newPage();
  await page.addInitScript(
    ([token = '', person = '']) => {
      sessionStorage.setItem('refreshToken', token);
      sessionStorage.setItem('userDetails', person);
    },
    [refresh_token, JSON.stringify(user)],
  );
  return { page, user: user as { id: string; academicYearId: string } };
}

export async function slowDown(page: Page) {
  const cpu = await page.context().newCDPSession(page);
  await cpu.send('Emulation.setCPUThrottlingRate', { rate: 4 });
}
