/** Only a browser has an address bar to keep. */
export const rememberAddress = (_full: string) => {};
export const forgetAddresses = () => {};
export const takeLink = (): string | undefined => undefined;
export const roleHere = (): string | undefined => undefined;
