/** Phones tell a window by themselves that the person goes back, through its `onRequestClose`. */
export const useBack = (_leave: () => void) => {};
