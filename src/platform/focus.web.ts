import { typesOnScreen } from './browser';

// Gives a lost focus back, so that people who use the keyboard or a screen reader go on where they were. After Back the link that had
// opened the page gets the focus, after a window the button that had opened it, and after a deleted row the next one.
const stops = 'a, button, input, textarea, [tabindex="0"]';
/** How many elements on each side of the focused one are remembered. One of them gets the focus when that one disappears. */
const NEIGHBOURS = 12;

/** For each page and window that the person came through: the element that had the focus last, and its neighbours. */
let way: { place: string; focused: Element; neighbours: Element[] }[] = [];

/** The elements that never get the focus back. On phones these include fields, since a focused field opens the keyboard. */
const passedOver = typesOnScreen ? ':disabled, input, textarea' : ':disabled';
/** Covered screens are still in the page, but not visible. */
const isThere = (one: Element) => one.isConnected && getComputedStyle(one).visibility === 'visible';
const canHold = (one: Element) => isThere(one) && !one.matches(passedOver);
const isLost = () => !document.activeElement || document.activeElement === document.body;

document.addEventListener('focusin', ({ target }) => {
  if (!(target instanceof Element) || !target.matches(stops)) return;
  const windows = document.querySelectorAll('[aria-modal]').length;
  const place = `${location.pathname} ${windows}`;
  const all = [...(target.closest('[aria-modal]') ?? document).querySelectorAll(stops)];
  const at = all.indexOf(target);
  const neighbours = [...all.slice(at + 1, at + NEIGHBOURS), ...all.slice(Math.max(0, at - NEIGHBOURS), at).reverse()];
  // When the person is back at an earlier place, the places after it are forgotten.
  const known = way.findIndex((one) => one.place === place);
  const before = known < 0 ? way : way.slice(0, known);
  way = [...before, { place, focused: target, neighbours: neighbours.filter(canHold) }];
});

function restoreFocus() {
  if (!isLost()) return;
  for (const { focused, neighbours } of way.toReversed()) {
    // A neighbour takes the place of an element that was removed, but not of one whose page is only hidden behind this one.
    const next = (focused.isConnected ? [focused] : neighbours).find(isThere);
    // A button that is disabled until an answer comes gets the focus later: the observer below sees when it is enabled.
    if (next instanceof HTMLElement) return canHold(next) && next.focus({ preventScroll: true });
  }
}
document.addEventListener('focusout', ({ target, relatedTarget }) => {
  // If the element could still hold the focus, the person has clicked on an empty place. Then the focus isn't given back.
  if (!relatedTarget) setTimeout(() => target instanceof Element && !canHold(target) && restoreFocus());
});
new MutationObserver((changes) => {
  // React Native takes a window's role away while another one stands over it. Screen readers need the role of both.
  for (const { target } of changes)
    if (target instanceof Element && target.matches('[aria-modal]:not([role])')) target.setAttribute('role', 'dialog');
  if (changes.some(({ attributeName }) => attributeName !== 'role')) restoreFocus();
}).observe(document, { subtree: true, attributeFilter: ['inert', 'disabled', 'role'] });

/** Somebody who pauses for this many milliseconds between two keys has seen the message that took the focus from their field. */
const READING = 500;
/** When and on which page the last key was pressed that was meant for a field. */
let typed = { at: Number.NEGATIVE_INFINITY, page: '' };
const leaveField = () => {
  typed = { at: Number.NEGATIVE_INFINITY, page: '' };
};

/** Whether the last key that went down was meant for an input method, such as Escape for its suggestions. */
let isSuggesting = false;

/** Drops keys that were meant for a field, but reach a message that has just opened. A space in the text would press its button. */
function keepFromWindows(event: KeyboardEvent) {
  const { key, type, target, timeStamp } = event;
  const page = location.pathname;
  const isInField = target instanceof Element && target.matches(':read-write');
  // Safari ends the suggestions before it reports the key, and marks that only by the number 229.
  if (type === 'keydown') isSuggesting = event.isComposing || event.keyCode === 229;
  else if (isSuggesting && key === 'Escape') return event.stopImmediatePropagation();
  // After Tab, or Escape in a field, the next key is meant for whatever has the focus then. Windows close when Escape is released.
  if (key === 'Tab' || (isInField && key === 'Escape' && type === 'keyup')) return leaveField();
  if (!isInField && (timeStamp - typed.at >= READING || page !== typed.page)) return;
  // Outside of a field, only letters and spaces count as typing. So somebody who presses Enter again and again can close the message.
  if (isInField || key.length === 1) typed = { at: timeStamp, page };
  if (isInField) return;
  event.preventDefault();
  event.stopImmediatePropagation();
}
window.addEventListener('keydown', keepFromWindows, true);
window.addEventListener('keyup', keepFromWindows, true);
window.addEventListener('pointerdown', leaveField, true);
