/**
 * Fixed once on loading: focus stays after Enter unless the main pointer is coarse, such as a
 * finger.
 */
export const inBrowser = true;
export const staysAfterEnter = !matchMedia('(pointer: coarse)').matches;
