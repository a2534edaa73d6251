// Only browsers have an address bar. address.web.ts tells what these two read from it.
export const takeLink = (): string | undefined => undefined;
export const roleHere = (): string | undefined => undefined;
