/** The rows of a list that scrolls. Only those near the visible ones are drawn, so that a long list stays quick. */
export { FlashList as Rows, type FlashListRef as RowsRef } from '@shopify/flash-list';

/**
 * How many pixels of a register are drawn beyond the visible part. Browsers draw all its rows, so that the Tab key reaches them. Phones
 * draw as many as in other lists, since their screen readers scroll by themselves.
 */
export const REGISTER_DRAW_DISTANCE = undefined;
