import assert from 'node:assert/strict';
import { journey, signIn } from './app.mts';

const homes = {
  parent: ['Parent Dashboard 👋', 'Second term routine published'],
  teacher: ['Teacher Dashboard 👋', 'Second term routine published'],
  management: ['Welcome back,', 'office@kelvra.example'],
};

for (const [login, texts] of Object.entries(homes))
  journey(`the home of "${login}" asks for each thing once, and shows it again when the line is dead`, async (page) => {
    const asked: string[] = [];
    page.on('request', (request) => {
      if (request.url().endsWith('/graphql')) asked.push(request.postDataJSON().operationName);
    });
    const see = async () => {
      for (const text of texts) await page.getByText(text, { exact: true }).first().waitFor();
    };
    await signIn(page, login);
    await see();
    await page.waitForLoadState('networkidle');
    const home = asked.slice(asked.indexOf('MobileLogin') + 1);
    assert.deepEqual(home.toSorted(), [...new Set(home)].toSorted());

    // An app that goes to the background keeps at once what it shows.
    await page.evaluate(() => {
      Object.defineProperty(document, 'visibilityState', { value: 'hidden' });
      document.dispatchEvent(new Event('visibilitychange'));
    });
    await page.waitForTimeout(1000);
    await page.route('**/graphql', (route) =>
      route.request().postDataJSON().operationName === 'RefreshTokens' ? route.continue() : undefined,
    );
    await page.reload();
    await see();
  });
