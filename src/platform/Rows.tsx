/** What a list is made of. Only the rows near those in sight are drawn, so that a long one stays quick. */
export { FlashList as Rows, type FlashListRef as RowsRef } from '@shopify/flash-list';

/** How far the rows of a register are drawn, for those who go from one to the next. A phone's screen reader scrolls by itself. */
export const CLASS_AHEAD = undefined;
