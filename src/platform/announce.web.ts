let region: HTMLElement | undefined;

/** Browsers have no such call: their screen readers say what changes in a live region, which nobody has to see. */
export function announce(text: string) {
  if (!region) {
    region = document.createElement('div');
    region.ariaLive = 'polite';
    region.style.cssText = 'position: fixed; width: 1px; height: 1px; overflow: hidden; clip-path: inset(50%)';
    document.body.append(region);
  }
  // The same word twice is a change only when there was nothing between.
  region.textContent = '';
  setTimeout(() => region?.replaceChildren(text), 100);
}
