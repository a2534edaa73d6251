const decoded = (text: string): string => {
  const next = text.replace(/%[\da-f]{2}/gi, (code) => String.fromCharCode(Number(`0x${code.slice(1)}`)));
  return next === text ? text : decoded(next);
};
const isRecord = (parameter: string) => /^[^=]*=[\s+]*[[{]/.test(decoded(parameter));

/**
 * Only the app itself hands records from screen to screen: one in a link would show whatever its sender has written. "/" is also the
 * address of every role's home, and a start without a link of its own means the splash.
 */
export function redirectSystemPath({ path }: { path: string }) {
  if (/^(\w+:)?\/*$/.test(path)) return '/(splash)';
  const [place, ...parameters] = path.split(/[?&]/);
  const passed = parameters.filter((one) => !isRecord(one));
  return passed.length ? `${place}?${passed.join('&')}` : place;
}
