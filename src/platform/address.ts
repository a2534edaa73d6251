/** Only a browser has an address bar. */
export const takeLink = (): string | undefined => undefined;
export const roleHere = (): string | undefined => undefined;
