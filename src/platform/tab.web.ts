import { typesOnScreen } from './browser';
import { pause } from './turns';

// The session storage of a tab holds the sign-in, so that a reload keeps it. But browsers also copy that storage into a duplicated tab, and
// bring it back when a closed one is reopened. So this module empties it in a copy, and in a tab that was left for more than three minutes,
// since another person may have reopened it.
const store = sessionStorage;
/** Notes that somebody is at the tab now. A page that was left notes nothing more, though its timers may run on. */
const noteSeen = () => store.getItem('isLeft') || store.setItem('lastSeen', String(Date.now()));
/** For how many milliseconds nobody was at the tab. `abs` is there because a computer's clock may go wrong in a power cut. */
const away = Math.abs(Date.now() - Number(store.getItem('lastSeen') ?? Date.now()));
/** Whether the browser had unloaded the tab to save memory: then it was open all the time. Only Chromium knows this. */
const { wasDiscarded } = document as { wasDiscarded?: boolean };
/**
 * Whether a phone or a tablet has ended the page while its person was in another app. Such a page has had no time to note that it is left.
 * A computer does the same only in a crash or a power cut, after which somebody else may come.
 */
const wasEnded = typesOnScreen && !store.getItem('isLeft');
if (away > 180_000 && !wasDiscarded && !wasEnded) store.clear();
store.removeItem('isLeft');
noteSeen();
// The time is noted every minute too, since `pagehide` doesn't come in a crash or a power cut.
setInterval(noteSeen, 60_000);
addEventListener('pagehide', () => {
  noteSeen();
  store.setItem('isLeft', 'yes');
});

// After a step back, browsers may show a page just as it was left. Such a page is loaded again, so that the checks above run. Until then
// it is hidden, and its code reaches neither the server nor what is stored.
addEventListener('pageshow', ({ persisted }) => {
  if (!persisted) return;
  document.documentElement.hidden = true;
  for (const way of ['fetch', 'sessionStorage', 'indexedDB']) Object.defineProperty(window, way, { value: undefined });
  location.reload();
});

/**
 * Finds out whether this tab is a copy. Each tab has a name, and its page holds the browser's lock of that name. A copy has the same name
 * but never gets the lock: its storage is emptied, and it begins as a new tab.
 */
async function takeTab(taken: () => void) {
  // Wait until the page is shown: `query` doesn't answer before. Browsers may prepare a page while the old one still holds the lock.
  await navigator.locks.query();
  const name = store.getItem('tab') ?? crypto.randomUUID();
  store.setItem('tab', name);
  // A reloaded page gets the lock as soon as the page before has gone. This counts tries and not seconds, since the computer may be busy or
  // asleep meanwhile, and a page that is wrongly taken for a copy is signed out.
  for (let tries = 0; tries < 50; tries++) {
    const wasFree = await navigator.locks.request(name, { ifAvailable: true }, async (lock) => {
      if (!lock) return pause(100);
      taken();
      // The page holds the lock until it is left. Browsers may keep a left page, and the next one in this tab would wait for the lock.
      await new Promise((release) => addEventListener('pagehide', release));
      return true;
    });
    if (wasFree) return;
  }
  store.clear();
  location.reload();
}

/**
 * Ends when it is certain that this tab isn't a copy. Until then no stored sign-in is used. Pages without a certificate have no locks, so a
 * copy keeps the sign-in there, and may end the sign-in of the first tab.
 */
export const tabTaken = new Promise<void>((taken) => {
  takeTab(taken).catch(() => taken());
});
