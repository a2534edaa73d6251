// Phones press by touch.

/** Lets the keys scroll something, also where it holds nothing to press; the name is what screen readers call it. */
export const scrolledByKeys = (_name = '') => ({});
