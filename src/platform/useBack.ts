/** Phones need nothing here: they tell a window through its `onRequestClose` that the person goes back. */
export const useBack = (_leave: () => void) => {};
