/**
 * Reports `navigator.onLine` at once and on both events; reachability stays null, since the
 * browser doesn't tell it.
 */
export function watchConnection(report: (connected: boolean, reachable: boolean | null) => void) {
  const tell = () => report(navigator.onLine, null);
  tell();
  window.addEventListener('online', tell);
  window.addEventListener('offline', tell);
  return () => {
    window.removeEventListener('online', tell);
    window.removeEventListener('offline', tell);
  };
}
