/*
 * Checks what somebody sees first when the app starts: the splash, then the login or the home, or
 * a plain message if the browser refuses storage. A reload and a new start in the same tab are
 * told apart, and only the second may show the splash again.
 */
import assert from 'node:assert/strict';
import { button, journey, signIn } from './app.mts';

journey('the app opens on its splash, and goes on to the home for somebody who is signed in', async (page) => {
  const splash = page.getByText('Connecting Students, Teachers & Parents');
  const home = page.getByText('Principal Dashboard');
  await page.goto('/');
  await splash.waitFor();
  await button(page, 'Sign In').waitFor();

  await signIn(page, 'principal');
  await home.waitFor();
  await page.reload();
  // Whichever comes first ends the wait, so a splash that shows only briefly before the home is
  // still noticed.
  await splash.or(home).first().waitFor();
  assert.equal(await splash.count(), 0);
  // Another start in the same tab: the sign-in is restored while the splash shows.
  await page.goto('about:blank');
  await page.goto('/');
  await splash.waitFor();
  await home.waitFor();
  assert.equal(await splash.count(), 0);
});

journey('a browser that allows no storage says what the app needs', async (page) => {
  await page.addInitScript(() =>
    Object.defineProperty(window, 'sessionStorage', {
      // The error comes from merely reading the property, before any entry is touched. The script
      // runs ahead of the page's own, so the app meets it from its first line.
      get() {
        throw new DOMException('Access is denied for this document.', 'SecurityError');
      },
    }),
  );
  await page.goto('/', { waitUntil: 'commit' });
  await page.getByText('You need to allow cookies and site data to run this app.').waitFor();
});
