/** `isCut` is true while the phone has no connection at all. A change that is sent then can't reach the school. */
export const line = { isCut: false };
