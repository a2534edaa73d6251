import type { FocusEvent, MouseEvent } from 'react';

/** The field that a mouse is just coming to. */
let entered: HTMLInputElement | undefined;

/**
 * React Native for browsers selects the text a moment after the focus. Whoever types on from field to field has pressed the first key
 * by then, and the next one would replace it.
 */
export const selecting = (onFocus: (event: never) => void) => ({
  onFocus(event: FocusEvent<HTMLInputElement>) {
    event.currentTarget.select();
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
