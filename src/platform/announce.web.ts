let region: HTMLElement | undefined;

/** In browsers the text goes into an invisible live region, since screen readers say whatever changes there. */
export function announce(text: string) {
  if (!region) {
    region = document.createElement('div');
    region.setAttribute('aria-live', 'polite');
    region.style.cssText = 'position: fixed; width: 1px; height: 1px; overflow: hidden; clip-path: inset(50%)';
    document.body.append(region);
  }
  // The region is emptied first. Otherwise the same text twice would be no change, and nobody would hear it again.
  region.textContent = '';
  setTimeout(() => region?.replaceChildren(text), 100);
}
