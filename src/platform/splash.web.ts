// The picture that is shown while the app starts is a part of public/index.html, so it is there before the app has loaded.
export const keepSplash = () => {};
export const hideSplash = () => document.getElementById('splash')?.remove();
