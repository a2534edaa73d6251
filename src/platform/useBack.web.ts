import { useEffect, useEffectEvent } from 'react';

// A browser's back button knows only pages. While a window stands over one, it closes the window, and the page stays.
const windows: { leave: () => void; place: number | undefined; address: string }[] = [];
/** The address that the browser is on its way back to. */
let returning = '';

type Entry = { index: number; sameDocument: boolean };
type Tab = { navigation?: { currentEntry?: Entry; entries: () => Entry[] } };
const tab = () => (window as unknown as Tab).navigation;
/** Where in its history the tab is. Only some browsers tell; without it a change counts as one step back. */
const place = () => tab()?.currentEntry?.index;

/** A step back from the app's first page would leave the app before anybody hears of it, so the page gets a second entry. */
function makeRoom() {
  const at = place();
  if (at !== undefined && !tab()?.entries()[at - 1]?.sameDocument) history.pushState(history.state, '', location.href);
}

// src/index.js loads this before the router, which must not hear of the steps that belong to a window.
window.addEventListener('popstate', (event) => {
  const top = windows.at(-1);
  if (returning) {
    history.replaceState(history.state, '', returning);
    returning = '';
  } else if (top) {
    returning = top.address;
    history.go((top.place ?? 1) - (place() ?? 0) || 1);
    top.leave();
  } else return;
  event.stopImmediatePropagation();
});

/** Runs `leave` when the person goes back while the component stands over the page. */
export function useBack(leave: () => void) {
  const onBack = useEffectEvent(leave);
  useEffect(() => {
    makeRoom();
    const own = { leave: () => onBack(), place: place(), address: location.href };
    windows.push(own);
    return () => void windows.splice(windows.indexOf(own), 1);
  }, []);
}
