import { useEffect, useEffectEvent } from 'react';

// A browser's back button knows only pages. While a window stands over one, it closes the window, and the page stays.
const windows: { leave: () => void; place: number | undefined }[] = [];
let returning = false;

/** Where in its history the tab is. Only some browsers tell; without it a change counts as one step back. */
const place = () =>
  (window as unknown as { navigation?: { currentEntry?: { index: number } } }).navigation?.currentEntry?.index;

// Before the router hears of it.
window.addEventListener(
  'popstate',
  (event) => {
    const top = windows.at(-1);
    if (!returning && !top) return;
    event.stopImmediatePropagation();
    returning = !returning;
    if (!returning || !top) return;
    history.go((top.place ?? 1) - (place() ?? 0) || 1);
    top.leave();
  },
  true,
);

/** Runs `leave` when the person goes back while the component stands over the page. */
export function useBack(leave: () => void) {
  const onBack = useEffectEvent(leave);
  useEffect(() => {
    const own = { leave: () => onBack(), place: place() };
    windows.push(own);
    return () => void windows.splice(windows.indexOf(own), 1);
  }, []);
}
