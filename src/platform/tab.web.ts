import { pause } from './turns';

// What a tab keeps is for its own reloads, though browsers copy tabs, and bring left ones back for anybody, with all that they held.
const store = sessionStorage;
/** Only until it is left: what still runs of a left page, and its end when it comes back, would make it look as if its person were there. */
const note = () => store.getItem('isLeft') || store.setItem('lastSeen', String(Date.now()));
/** Also on a computer that has lost its time with the power. */
const away = Math.abs(Date.now() - Number(store.getItem('lastSeen') ?? Date.now()));
/** Whether the browser had put the tab aside for want of memory: then it was open all the time. Only Chromium tells. */
const { wasDiscarded } = document as { wasDiscarded?: boolean };
/**
 * Phones end the process of a tab while its person is in another app. A page that is closed or left has time to say so, and that one has
 * not. Nor has one on a computer that loses its power, where somebody else may come next.
 */
const wasEnded = /Mobi/.test(navigator.userAgent) && !store.getItem('isLeft');
if (away > 180_000 && !wasDiscarded && !wasEnded) store.clear();
store.removeItem('isLeft');
note();
// Not only at the end, which a crash and a power cut don't tell.
setInterval(note, 60_000);
addEventListener('pagehide', () => {
  note();
  store.setItem('isLeft', 'yes');
});

// A left page that comes back gives way to a new one. Until that is there, it can't be seen, and what it still does reaches nothing.
addEventListener('pageshow', ({ persisted }) => {
  if (!persisted) return;
  document.documentElement.hidden = true;
  for (const way of ['fetch', 'sessionStorage', 'indexedDB']) Object.defineProperty(window, way, { value: undefined });
  location.reload();
});

/** Each tab has a name, whose lock its page holds. A copy has the same name, never gets the lock, and begins as a new tab. */
async function takeTab(taken: () => void) {
  // Answered once the page is seen: browsers also prepare some ahead, beside the one before.
  await navigator.locks.query();
  const name = store.getItem('tab') ?? crypto.randomUUID();
  store.setItem('tab', name);
  // A reload gets it at once. Whoever is taken for a copy is signed out, so tries count and not the time: a computer may be busy or asleep.
  for (let tries = 0; tries < 50; tries++) {
    const wasFree = await navigator.locks.request(name, { ifAvailable: true }, async (lock) => {
      if (!lock) return pause(100);
      taken();
      // Chromium drops a left page as soon as the next one wants its lock, and with it an old store, which a reload would read again.
      await new Promise((left) => wasDiscarded ?? addEventListener('pagehide', left));
      return true;
    });
    if (wasFree) return;
  }
  store.clear();
  location.reload();
}

/** Before it, nothing of a sign-in is shown or used. Pages without a certificate have no locks: there a copy may end the other one. */
export const tabTaken = new Promise<void>((taken) => {
  takeTab(taken).catch(() => taken());
});
