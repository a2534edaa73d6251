// Some warnings come only in a development build, which `expo export --platform web --dev --output-dir dist-dev` makes.
import assert from 'node:assert/strict';
import { globSync } from 'node:fs';
import { describe } from 'node:test';
import { journey, signIn } from './app.mts';

/** The addresses that each person opens. The administrator opens all that are left. */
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

// Three at a time, since a browser with seven development builds is too slow for any test.
describe('the console of a development build stays quiet', { concurrency: 3 }, () => {
  for (const [login, own = []] of Object.entries(ofEach))
    journey(
      `on the ${own.length} addresses of "${login}"`,
      async (page) => {
        const said = new Set<string>();
        let here = 'the sign-in';
        page.on('console', (message) => {
          // Pictures of other servers can't be loaded here.
          if (message.type() === 'error' && !message.text().startsWith('Failed to load resource'))
            said.add(`${here}: ${message.text().slice(0, 500)}`);
        });
        const asked = new Set<unknown>();
        page.on('request', (request) => asked.add(request));
        page.on('requestfinished', (request) => asked.delete(request));
        page.on('requestfailed', (request) => asked.delete(request));

        // A development build connects to its development server, which doesn't run here.
        await page.routeWebSocket(/./, () => {});
        await signIn(page, login);
        await page.waitForURL(({ pathname }) => !pathname.startsWith('/auth'));
        for (const address of own) {
          await page.waitForTimeout(200);
          for (let wait = 0; asked.size && wait < 20; wait++) await page.waitForTimeout(100);
          asked.clear();
          here = address;
          // Change the address as the browser's back button does, without loading the app again.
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
