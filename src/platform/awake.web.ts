/** Browsers forget the request when the page is hidden, so it is made again when the page comes back. Some can't keep the display on. */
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
