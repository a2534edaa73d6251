import type { FocusEvent, MouseEvent } from 'react';

/** The field that the mouse button was pressed on, if it didn't have the focus before. */
let entered: HTMLInputElement | undefined;
/**
 * The field that had the focus when the person turned to another window of the computer, such as their own list of marks. Its text isn't
 * selected when they come back, so that they can go on typing.
 */
let left: Element | null = null;
addEventListener('blur', () => {
  left = document.activeElement;
});

/**
 * Selects the text at once. React Native's own `selectTextOnFocus` does so a moment after the focus in browsers: quick typists have
 * pressed the first key by then, and the second one would replace it.
 */
export const selecting = (onFocus: (event: never) => void) => ({
  onFocus(event: FocusEvent<HTMLInputElement>) {
    if (event.currentTarget !== left) event.currentTarget.select();
    left = null;
    onFocus(event as never);
  },
  // A click places the caret after the focus, and so ends the selection. So the end of the first click on a field selects its text again,
  // and the browser does nothing more with that click.
  onMouseDown({ currentTarget }: MouseEvent<HTMLInputElement>) {
    entered = currentTarget === document.activeElement ? undefined : currentTarget;
  },
  onMouseUp(event: MouseEvent<HTMLInputElement>) {
    if (event.currentTarget !== entered) return;
    event.preventDefault();
    entered.select();
  },
});
