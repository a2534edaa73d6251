import assert from 'node:assert/strict';
import { button, journey, signIn } from './app.mts';

journey('the app opens on its splash, and whoever is signed in gets home from there', async (page) => {
  await page.goto('/');
  await page.getByText('Connecting Students, Teachers & Parents').waitFor();
  await button(page, 'Sign In').waitFor();

  await signIn(page, 'principal');
  await page.getByText('Principal Dashboard').waitFor();
  // Another start in the same tab: the sign-in is restored while the splash shows.
  await page.goto('about:blank');
  await page.goto('/');
  await page.getByText('Connecting Students, Teachers & Parents').waitFor();
  await page.getByText('Principal Dashboard').waitFor();
  assert.equal(await page.getByText('Connecting Students, Teachers & Parents').count(), 0);
});
