export const inBrowser = false;
/** Whether the keyboard lies on the screen: it comes and goes with the focus of a field. */
export const typesOnScreen = true;
