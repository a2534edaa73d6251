// A browser's tab keeps the access token, so that a reload needs no new one. A refresh token works only once: if a reload cut off the
// answer with the next one, the person would have to log in again.
const KEY = 'accessToken';

export function keepAccessToken(token: string | null | undefined) {
  if (token) sessionStorage.setItem(KEY, token);
  else sessionStorage.removeItem(KEY);
}
export const keptAccessToken = (): string | null => sessionStorage.getItem(KEY);

/** How many milliseconds this device's clock is ahead of the school's. It tells whether the kept token has expired by the school's clock. */
export const keepClockLead = (lead: number) => sessionStorage.setItem('clock', JSON.stringify([lead, Date.now()]));
/** It is 0 if the clock has been set back since. */
export function keptClockLead() {
  const [lead, keptAt] = JSON.parse(sessionStorage.getItem('clock') ?? '[0, 0]');
  return Date.now() < keptAt ? 0 : lead;
}

/** Whether the refresh token was sent and its answer is missing. It works only once, so a reload must not send it again by itself. */
export const keepSent = (isSent: boolean) => sessionStorage.setItem('isSent', isSent ? 'yes' : '');
export const keptSent = () => !!sessionStorage.getItem('isSent');

/** Calls `renew` every minute. It replaces an access token that is about to end, so that a reload seldom needs a new one. */
export const renewAhead = (renew: () => unknown) => setInterval(renew, 60_000);
