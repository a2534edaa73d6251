// An app that starts asks for a new one, and is alone with its sign-in.
export const keepAccessToken = (_token: string | null | undefined) => {};
export const keptAccessToken = (): string | null => null;
export const keepLead = (_lead: number) => {};
export const keptLead = () => 0;

/** What a refresh has brought, and the refresh token that it has spent. */
export type Renewal = { spent: string; access: string; refresh?: string | null };
export const renewAhead = (_renew: () => unknown) => {};
export const inOneTab = <Result>(_spent: string, work: () => Promise<Result>) => work();
export const tellTabs = (_renewal: Renewal) => {};
export const hearTabs = (_take: (renewal: Renewal) => unknown) => {};
