const decoded = (text: string): string => {
  const next = text.replace(/%[\da-f]{2}/gi, (code) => String.fromCharCode(Number(`0x${code.slice(1)}`)));
  return next === text ? text : decoded(next);
};
const isRecord = (parameter: string) => /^[^=]*=[\s+]*[[{]/.test(decoded(parameter));

/**
 * Expo Router asks this for the address to open when the app starts, or when a link opens it. A record in a link is left out,
 * since a screen would show whatever the link's sender has written there. A start without a link comes as "/", which is the
 * address of the homes too, and opens the splash.
 */
export function redirectSystemPath({ path }: { path: string }) {
  if (/^(\w+:)?\/*$/.test(path)) return '/(splash)';
  const [place, ...parameters] = path.split(/[?&]/);
  const passed = parameters.filter((one) => !isRecord(one));
  return passed.length ? `${place}?${passed.join('&')}` : place;
}
