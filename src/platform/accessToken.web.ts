import type { Renewal } from './accessToken';
import { pause } from './turns';

export type { Renewal };

// A page is left so often that it can't ask each time: a reload that cuts off the answer would find the refresh token spent.
const KEY = 'accessToken';
const tabs = new BroadcastChannel('sign-in');

export function keepAccessToken(token: string | null | undefined) {
  if (token) sessionStorage.setItem(KEY, token);
  else sessionStorage.removeItem(KEY);
  // Chromium gives a page that was left a store of its own, in which the former sign-in stays. Any message makes it drop the page.
  tabs.postMessage(null);
}
export const keptAccessToken = (): string | null => sessionStorage.getItem(KEY);

/** Of this clock before the school's, by which the kept token is read. */
export const keepLead = (lead: number) => sessionStorage.setItem('clockLead', String(lead));
export const keptLead = () => Number(sessionStorage.getItem('clockLead'));

/** Looks every minute whether it is time, so that a reload seldom has to ask, also after a break. */
export const renewAhead = (renew: () => unknown) => setInterval(renew, 60_000);

// A duplicated tab has the same refresh token, which works only once.

/** Spends it in one tab at a time, until the others have heard of the outcome. Only pages with a certificate have locks. */
export const inOneTab = <Result>(spent: string, work: () => Promise<Result>) =>
  navigator.locks
    ? new Promise<Result>((done, failed) => {
        navigator.locks.request(spent.slice(-20), () =>
          work()
            .then(done, failed)
            .then(() => pause(200)),
        );
      })
    : work();
export const tellTabs = (renewal: Renewal) => tabs.postMessage(renewal);
export const hearTabs = (take: (renewal: Renewal) => unknown) =>
  tabs.addEventListener('message', ({ data }) => data && take(data));
