/*
 * Signs in with several logins and watches the home screen through its GraphQL requests and
 * through where its tiles stand. One group of tests counts the operations asked for after login,
 * then reloads with nearly every request left unanswered, so the texts must come from what the app
 * kept. The other two hold back a single answer, measure a tile before and after it arrives, and
 * expect the same place. The routes must be set before the step that sends the request they hold.
 */
import assert from 'node:assert/strict';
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
    // Cuts off everything up to and including the login itself, so only what the home asked for is
    // counted.
    const home = asked.slice(asked.indexOf('MobileLogin') + 1);
    // The set drops repeats, so the lists are equal only if no operation was sent twice: A, B, A
    // would give A, A, B against A, B.
    assert.deepEqual(home.toSorted(), [...new Set(home)].toSorted());

    // An app that goes to the background saves at once what it shows.
    await page.evaluate(() => {
      Object.defineProperty(document, 'visibilityState', { value: 'hidden' });
      document.dispatchEvent(new Event('visibilitychange'));
    });
    await page.waitForTimeout(1000);
    // Requests other than RefreshTokens get neither an answer nor an error. They simply hang, as
    // on a dead line, so after the reload the texts can't come from a fresh answer.
    await page.route('**/graphql', (route) =>
      route.request().postDataJSON().operationName === 'RefreshTokens' ? route.continue() : undefined,
    );
    await page.reload();
    await see();
  });

journey("a parent's tiles stay in their place when the children arrive late", async (page) => {
  const late = Promise.withResolvers<void>();
  await page.route('**/graphql', async (route) => {
    if (route.request().postDataJSON().operationName === 'GetStudentDetailsByParent') await late.promise;
    await route.continue();
  });
  await signIn(page, 'parent');
  const tile = page.getByRole('button', { name: 'Result' });
  await tile.waitFor();
  // Measured while the children are still held back. A tile that is pushed down by the late
  // content would give another box below.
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
  // The wait starts before the answer is released, since a response that came earlier would be
  // missed.
  const answer = page.waitForResponse((one) => one.request().postDataJSON()?.operationName === 'getSchoolServices');
  late.resolve();
  await answer;
  // A shift would come only after the app has drawn the answer, so it gets a moment before the
  // second measurement.
  await page.waitForTimeout(300);
  assert.deepEqual(await tile.boundingBox(), place);

  await tile.click();
  await page.waitForURL(/library/);
  await page.goBack();
  // The answer named only the library. Once the home has been left and opened again, the list may
  // change, and Seat Plan goes.
  await button(page, 'Seat Plan').waitFor({ state: 'detached' });
});
