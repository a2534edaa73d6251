// What a tab keeps of a sign-in is for its reloads. But browsers bring a tab back, with all that it held, for whoever opens them
// next, and a page that was left, with all its memory, for whoever goes back to it.
import { keptAccessToken } from './accessToken';

const KEY = 'lastSeen';
const MINUTE = 60_000;
const BREAK = 3 * MINUTE;

const note = () => sessionStorage.setItem(KEY, String(Date.now()));
/** Also on a computer that has lost its time with the power. */
const isLate = () => Math.abs(Date.now() - Number(sessionStorage.getItem(KEY) ?? Date.now())) > BREAK;
const forgetWhenLate = () => isLate() && sessionStorage.clear();

let left: string | null;
let pulse: ReturnType<typeof setInterval>;
/** Not only at the end, which a crash and a power cut don't tell. */
function begin() {
  note();
  pulse = setInterval(note, MINUTE);
}

/** Until the new page is there, the old one can be neither seen nor used, and what it still does reaches nothing. */
function startAnew() {
  document.documentElement.hidden = true;
  for (const way of ['fetch', 'sessionStorage', 'indexedDB']) Object.defineProperty(window, way, { value: undefined });
  location.reload();
}

// One that the browser has put aside for want of memory was open all the time.
if (!('wasDiscarded' in document && document.wasDiscarded)) forgetWhenLate();
begin();
addEventListener('pagehide', () => {
  clearInterval(pulse);
  note();
  left = keptAccessToken();
});
addEventListener('pageshow', ({ persisted }) => {
  if (!persisted) return;
  forgetWhenLate();
  // Each sign-in has its own, and so has each refresh, after which the old page would ask with a spent one.
  if (keptAccessToken() === left) begin();
  else startAnew();
});
