// A page is left so often that it can't ask each time: a reload that cuts off the answer would find the refresh token spent.
const KEY = 'accessToken';

export function keepAccessToken(token: string | null | undefined) {
  if (token) sessionStorage.setItem(KEY, token);
  else sessionStorage.removeItem(KEY);
}
export const keptAccessToken = (): string | null => sessionStorage.getItem(KEY);

/** Of this clock before the school's, by which the kept token is read. */
export const keepLead = (lead: number) => sessionStorage.setItem('clockLead', String(lead));
export const keptLead = () => Number(sessionStorage.getItem('clockLead'));

/** Whether the refresh token has gone out, and no answer has come before the page was left. */
export const keepSent = (isSent: boolean) => sessionStorage.setItem('isSent', isSent ? 'yes' : '');
export const keptSent = () => !!sessionStorage.getItem('isSent');

/** Looks every minute whether it is time, so that a reload seldom has to ask, also after a break. */
export const renewAhead = (renew: () => unknown) => setInterval(renew, 60_000);
