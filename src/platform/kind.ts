export const inBrowser = false;
/** Whether the focus stays in a line after Enter. Phones put their keyboard away with it, to show what lies below. */
export const staysAfterEnter = false;
