export const inBrowser = false;
