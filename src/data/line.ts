/** `isCut` while the phone has no connection at all: a change that is sent then has certainly not reached the school. */
export const line = { isCut: false };
