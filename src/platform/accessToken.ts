// Phones keep no access token: the app asks for a new one when it starts. accessToken.web.ts tells what each of these does in browsers.
export const keepAccessToken = (_token: string | null | undefined) => {};
export const keptAccessToken = (): string | null => null;
export const keepClockLead = (_lead: number) => {};
export const keptClockLead = () => 0;
export const keepSent = (_isSent: boolean) => {};
export const keptSent = () => false;
export const renewAhead = (_renew: () => unknown) => {};
