// An app that starts asks for a new one.
export const keepAccessToken = (_token: string | null | undefined) => {};
export const keptAccessToken = (): string | null => null;
export const keepLead = (_lead: number) => {};
export const keptLead = () => 0;
export const keepSent = (_isSent: boolean) => {};
export const keptSent = () => false;
export const renewAhead = (_renew: () => unknown) => {};
