/** It stands in the page itself (public/index.html), before the app has arrived. */
export const keepSplash = () => {};
export const hideSplash = () => document.getElementById('splash')?.remove();
