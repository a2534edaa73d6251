import type { FocusEvent, MouseEvent } from 'react';

/** The field that a mouse is just coming to. */
let entered: HTMLInputElement | undefined;
/** The one from which somebody has turned to another window, such as the list of marks. Back again they type on where they were. */
let left: Element | null = null;
addEventListener('blur', () => {
  left = document.activeElement;
});

/**
 * React Native for browsers selects the text a moment after the focus. Whoever types on from field to field has pressed the first key
 * by then, and the next one would replace it.
 */
export const selecting = (onFocus: (event: never) => void) => ({
  onFocus(event: FocusEvent<HTMLInputElement>) {
    if (event.currentTarget !== left) event.currentTarget.select();
    left = null;
    onFocus(event as never);
  },
  // A mouse places its caret after the focus.
  onMouseDown({ currentTarget }: MouseEvent<HTMLInputElement>) {
    entered = currentTarget === document.activeElement ? undefined : currentTarget;
  },
  onClick({ currentTarget }: MouseEvent<HTMLInputElement>) {
    if (currentTarget === entered) currentTarget.select();
  },
});
