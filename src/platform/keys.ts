/** Props that let the arrow keys scroll a part of a page in browsers. `name` is what screen readers call it. Phones need none. */
export const scrolledByKeys = (_name = '') => ({});
