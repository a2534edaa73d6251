import { useEffect, useEffectEvent } from 'react';

// Lets the browser's back button close the app's topmost window, such as a sheet or a dialog, and keep the page below it. By itself the
// browser would leave the page. So this steps forward to the page again, and closes the window there.
type OpenWindow = { leave: () => void; place: number };
const windows: OpenWindow[] = [];
/** The window to close as soon as the tab has stepped forward to its page. */
let leaving: OpenWindow | undefined;

/** How many entries of the app come before this one in the tab's history. Not every browser tells that, so each entry notes it. */
const place = (): number => history.state?.place ?? 0;
/** The address of the app's second entry. */
let second: string | undefined;
for (const way of ['pushState', 'replaceState'] as const) {
  const write = history[way].bind(history);
  history[way] = (state, ...address) => {
    write({ ...state, place: way === 'pushState' ? place() + 1 : place() }, ...address);
    if (place() === 1) second = location.href;
  };
}

/** Adds a second history entry for the app's first page. Otherwise a step back from there would leave the app before any code can react. */
function makeRoom() {
  if (place()) return;
  const { state } = history;
  history.replaceState({ ...state, isRoom: true }, '');
  history.pushState(state, '', location.href);
}

/** Makes the entry that `makeRoom` has added show the same page as the one after it, which a sign-in may have replaced meanwhile. */
function matchRoom() {
  const { isRoom, ...state } = history.state ?? {};
  if (isRoom) history.replaceState(state, '', second);
}

const step = history.go.bind(history);
/**
 * Set while the app itself steps through the history, such as when a form is sent and its page closes. A window that opens meanwhile, such
 * as "Saved", must stay open then.
 */
let stepping: ReturnType<typeof setTimeout> | undefined;
history.go = (steps) => {
  clearTimeout(stepping);
  // The browser reports no step when there was no page to go to.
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
    // The window closes only when the tab is back at its page. Closing it may open a question, which remembers the tab's place at that time.
    leaving = top;
    step(top.place - place() || 1);
  } else {
    clearTimeout(stepping);
    stepping = undefined;
    // The app has gone to another page, and the windows that are still open stand over that one now.
    for (const one of windows) one.place = place();
    matchRoom();
    return;
  }
  event.stopImmediatePropagation();
});

/** Runs `leave` when the person presses the browser's back button while this window is the topmost one. */
export function useBack(leave: () => void) {
  const onBack = useEffectEvent(leave);
  useEffect(() => {
    makeRoom();
    const own = { leave: () => onBack(), place: place() };
    windows.push(own);
    return () => void windows.splice(windows.indexOf(own), 1);
  }, []);
}
