/** Only a browser copies tabs, and keeps them for whoever comes next. */
export const tabTaken = Promise.resolve();
