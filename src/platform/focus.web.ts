import { typesOnScreen } from './kind';

// Whoever goes by keyboard or by ear goes on where they were: after Back at what had opened the page, after a window at its button, and
// at the next row when theirs has gone.
const stops = 'a, button, input, textarea, [tabindex="0"]';
const NEIGHBOURS = 12;

/** What had the focus, with its neighbours after and before it, for each page and window on the way here. */
let way: { place: string; was: Element; neighbours: Element[] }[] = [];

// A field that gets the focus would bring up the keyboard on the screen.
const closed = typesOnScreen ? ':disabled, input, textarea' : ':disabled';
const isThere = (one: Element) => one.isConnected && one.checkVisibility();
const canHold = (one: Element) => isThere(one) && !one.matches(closed);
const isLost = () => !document.activeElement || document.activeElement === document.body;

document.addEventListener('focusin', ({ target }) => {
  if (!(target instanceof Element) || !target.matches(stops)) return;
  const windows = document.querySelectorAll('[aria-modal]').length;
  const place = `${location.pathname} ${windows}`;
  const all = [...(target.closest('[aria-modal]') ?? document).querySelectorAll(stops)];
  const at = all.indexOf(target);
  const neighbours = [...all.slice(at + 1, at + NEIGHBOURS), ...all.slice(Math.max(0, at - NEIGHBOURS), at).reverse()];
  const known = way.findIndex((one) => one.place === place);
  way = [
    ...way.slice(0, known < 0 ? undefined : known),
    { place, was: target, neighbours: neighbours.filter(canHold) },
  ];
});

function giveBack() {
  if (!isLost()) return;
  for (const { was, neighbours } of way.toReversed()) {
    // A page that lies behind this one keeps its place.
    const heir = (was.isConnected ? [was] : neighbours).find(isThere);
    // One that is off until an answer has come gets the focus then.
    if (heir instanceof HTMLElement) return canHold(heir) && heir.focus({ preventScroll: true });
  }
}
document.addEventListener('focusout', ({ target, relatedTarget }) => {
  // Whoever presses beside everything wants no focus.
  if (!relatedTarget) setTimeout(() => target instanceof Element && !canHold(target) && giveBack());
});
new MutationObserver((changes) => {
  // A window loses its role while another one stands over it.
  for (const { target } of changes)
    if (target instanceof Element && target.matches('[aria-modal]:not([role])')) target.setAttribute('role', 'dialog');
  if (changes.some(({ attributeName }) => attributeName !== 'role')) giveBack();
}).observe(document, { subtree: true, attributeFilter: ['inert', 'disabled', 'role'] });

/** In milliseconds. Whoever types on for no longer than that has not read what has taken the focus from the field. */
const READING = 500;
/** When the last key came that was meant for a field of this page. */
let typed = { at: Number.NEGATIVE_INFINITY, page: '' };
const leaveField = () => {
  typed = { at: Number.NEGATIVE_INFINITY, page: '' };
};

/** A message that rises while somebody types takes none of the keys that were meant for the text. */
function keepFromWindows(event: KeyboardEvent) {
  const { key, type, target, timeStamp } = event;
  const page = location.pathname;
  const isInField = target instanceof Element && target.matches(':read-write');
  // Whoever goes on or closes a window means the next key for what comes then. Windows close when the key comes up.
  if (key === 'Tab' || (isInField && key === 'Escape' && type === 'keyup')) return leaveField();
  if (!isInField && (timeStamp - typed.at >= READING || page !== typed.page)) return;
  // Whoever presses Enter again and again wants to go on. Texts are letters and blanks.
  if (isInField || key.length === 1) typed = { at: timeStamp, page };
  if (isInField) return;
  event.preventDefault();
  event.stopImmediatePropagation();
}
window.addEventListener('keydown', keepFromWindows, true);
window.addEventListener('keyup', keepFromWindows, true);
window.addEventListener('pointerdown', leaveField, true);
