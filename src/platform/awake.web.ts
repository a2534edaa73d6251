/** A browser lets go of the display with every page that is left, and has to be asked again. Not all of them can. */
export function stayAwake() {
  const end = new AbortController();
  async function hold() {
    if (document.visibilityState !== 'visible') return;
    const lock = await navigator.wakeLock?.request('screen').catch(() => null);
    if (end.signal.aborted) lock?.release();
    else end.signal.addEventListener('abort', () => lock?.release());
  }
  hold();
  document.addEventListener('visibilitychange', hold, { signal: end.signal });
  return () => end.abort();
}
