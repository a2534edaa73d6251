import { useEffect, useEffectEvent } from 'react';

// A browser's back button knows only pages. While a window stands over one, it closes the window, and the page stays.
type OpenWindow = { leave: () => void; place: number | undefined };
const windows: OpenWindow[] = [];
/** The window that closes as soon as the tab is back at its page. */
let leaving: OpenWindow | undefined;

type Entry = { index: number; sameDocument: boolean; url: string };
type Tab = { navigation?: { currentEntry?: Entry; entries: () => Entry[] } };
const tab = () => (window as unknown as Tab).navigation;
/** Where in its history the tab is. Only some browsers tell; without it a change counts as one step back. */
const place = () => tab()?.currentEntry?.index;

/** A step back from the app's first page would leave the app before anybody hears of it, so the page gets a second entry. */
function makeRoom() {
  const at = place();
  if (at === undefined || tab()?.entries()[at - 1]?.sameDocument) return;
  const { state } = history;
  history.replaceState({ ...state, isRoom: true }, '');
  history.pushState(state, '', location.href);
}

/** Below it the person finds the same page once more, also when a sign-in has put another one in its place meanwhile. */
function matchRoom() {
  const { isRoom, ...state } = history.state ?? {};
  if (isRoom) history.replaceState(state, '', tab()?.entries()[(place() ?? 0) + 1]?.url);
}

// The router steps back by itself where a page ends with "Saved": the window that says so stays.
const step = history.go.bind(history);
let stepping: ReturnType<typeof setTimeout> | undefined;
history.go = (steps) => {
  clearTimeout(stepping);
  // A step may lead nowhere.
  stepping = setTimeout(() => {
    stepping = undefined;
  }, 1000);
  step(steps);
};

// src/index.js loads this before the router, which must not hear of the steps that belong to a window.
window.addEventListener('popstate', (event) => {
  const top = windows.at(-1);
  if (leaving) {
    const left = leaving;
    leaving = undefined;
    if (windows.includes(left)) left.leave();
  } else if (top && stepping === undefined) {
    // Not before the tab is back: a question that rises now would take the place where it is.
    leaving = top;
    step((top.place ?? 1) - (place() ?? 0) || 1);
  } else {
    clearTimeout(stepping);
    stepping = undefined;
    // The windows that are still open stand over another page now.
    for (const one of windows) one.place = place();
    matchRoom();
    return;
  }
  event.stopImmediatePropagation();
});

/** Runs `leave` when the person goes back while the component stands over the page. */
export function useBack(leave: () => void) {
  const onBack = useEffectEvent(leave);
  useEffect(() => {
    makeRoom();
    const own = { leave: () => onBack(), place: place() };
    windows.push(own);
    return () => void windows.splice(windows.indexOf(own), 1);
  }, []);
}
