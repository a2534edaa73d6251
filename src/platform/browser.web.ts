/**
 * Both values are fixed at loading, so a later change of pointer goes unnoticed.
 */
export const inBrowser = true;
export const typesOnScreen = matchMedia('(pointer: coarse)').matches;
