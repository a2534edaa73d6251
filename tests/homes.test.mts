import assert from 'node:assert/strict';
import { describe } from 'node:test';
import { button, journey, signIn } from './app.mts';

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

// A busy machine would make some wait so long that a home no longer does.
describe('no home moves under the finger while its answers arrive', { concurrency: 3 }, () => {
  for (const login of ['student', 'parent', 'teacher', 'staff', 'principal', 'admin@kelvra.example', 'management'])
    journey(login, async (page) => {
      await page.route('**/graphql', async (route) => {
        await page.waitForTimeout(/Login|Tokens/.test(route.request().postDataJSON().operationName) ? 0 : 1200);
        await route.continue();
      });
      await signIn(page, login);
      await page.waitForURL('/');
      const moved = page.evaluate(async () => {
        const found: { value: number; what: string }[] = [];
        type Shift = PerformanceEntry & { value: number; sources: { node?: HTMLElement }[] };
        new PerformanceObserver((list) => {
          for (const { value, sources } of list.getEntries() as Shift[])
            found.push({ value, what: sources.map(({ node }) => node?.textContent?.slice(0, 40)).join() });
        }).observe({ type: 'layout-shift' });
        await new Promise((done) => setTimeout(done, 6000));
        return found;
      });
      const sum = (await moved).reduce((total, { value }) => total + value, 0);
      assert.ok(sum <= 0.01, `${sum.toFixed(3)}: ${JSON.stringify(await moved)}`);
    });
});

journey('whoever sees the tiles before the children have come finds them in their place', async (page) => {
  const late = Promise.withResolvers<void>();
  await page.route('**/graphql', async (route) => {
    if (route.request().postDataJSON().operationName === 'GetStudentDetailsByParent') await late.promise;
    await route.continue();
  });
  await signIn(page, 'parent');
  const tile = page.getByRole('button', { name: 'Result' });
  await tile.waitFor();
  const place = await tile.boundingBox();
  late.resolve();
  await page.getByText('Today Attendance').waitFor();
  assert.deepEqual(await tile.boundingBox(), place);
});

journey('tiles that can be pressed stay in their place until the home is left', async (page) => {
  const late = Promise.withResolvers<void>();
  await page.route('**/graphql', async (route) => {
    if (route.request().postDataJSON().operationName !== 'getSchoolServices') return route.fallback();
    await late.promise;
    await route.fulfill({ json: { data: { getSchoolServices: ['VORTANIS-library'] } } });
  });
  await signIn(page, 'teacher');
  const tile = page.getByRole('button', { name: 'Library', exact: true });
  await tile.waitFor();
  const place = await tile.boundingBox();
  const answer = page.waitForResponse((one) => one.request().postDataJSON()?.operationName === 'getSchoolServices');
  late.resolve();
  await answer;
  await page.waitForTimeout(300);
  assert.deepEqual(await tile.boundingBox(), place);

  await tile.click();
  await page.waitForURL(/library/);
  await page.goBack();
  await button(page, 'Seat Plan').waitFor({ state: 'detached' });
});
