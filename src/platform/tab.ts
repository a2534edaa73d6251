/** Phones have no tabs that could be copied or reopened by somebody else, so there is nothing to wait for. */
export const tabTaken = Promise.resolve();
