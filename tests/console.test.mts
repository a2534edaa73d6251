// What only a development build says aloud: `expo export --platform web --dev --output-dir dist-dev`.
import assert from 'node:assert/strict';
import { globSync } from 'node:fs';
import { describe } from 'node:test';
import { journey, signIn } from './app.mts';

/** Whose addresses are whose; the last one takes what is left. */
const owners = {
  student: /^\((tabs|main)/,
  parent: /^\(parent/i,
  teacher: /^\(teacher/i,
  staff: /^\(staff/i,
  principal: /^\(principal/i,
  management: /^\(management/i,
  'admin@kelvra.example': /^/,
};
const addresses = globSync('**/*.tsx', { cwd: 'src/routes' })
  .filter((file) => !/_layout|\+/.test(file))
  .map((file) => file.replace(/(\/?index)?\.tsx$/, '').replace(/\[\w+\]/, '1'));
const ofEach = Object.groupBy(addresses, (one) => Object.entries(owners).find(([, own]) => own.test(one))?.[0] ?? '');

// Not all at once: a browser with seven development builds answers nobody.
describe('the console of a development build stays quiet', { concurrency: 3 }, () => {
  for (const [login, own = []] of Object.entries(ofEach))
    journey(
      `on the ${own.length} addresses of "${login}"`,
      async (page) => {
        const said = new Set<string>();
        let here = 'the sign-in';
        page.on('console', (message) => {
          // Pictures of other servers are not there.
          if (message.type() === 'error' && !message.text().startsWith('Failed to load resource'))
            said.add(`${here}: ${message.text().slice(0, 500)}`);
        });
        const asked = new Set<unknown>();
        page.on('request', (request) => asked.add(request));
        page.on('requestfinished', (request) => asked.delete(request));
        page.on('requestfailed', (request) => asked.delete(request));

        // The development server's own line, which nobody serves here.
        await page.routeWebSocket(/./, () => {});
        await signIn(page, login);
        await page.waitForURL(({ pathname }) => !pathname.startsWith('/auth'));
        for (const address of own) {
          await page.waitForTimeout(200);
          for (let wait = 0; asked.size && wait < 20; wait++) await page.waitForTimeout(100);
          asked.clear();
          here = address;
          // As the browser's own buttons do it, without loading the app again.
          await page.evaluate((path) => {
            history.pushState(null, '', `/${path}`);
            dispatchEvent(new PopStateEvent('popstate'));
          }, address);
        }
        await page.waitForTimeout(500);
        assert.deepEqual([...said], []);
      },
      { build: 'dist-dev' },
    );
});
