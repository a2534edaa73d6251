// The app in WebKit, the engine of Safari, where Chromium allows or remembers more.
import assert from 'node:assert/strict';
import { spawn } from 'node:child_process';
import { cpSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { type TestContext, test } from 'node:test';
import { accounts, serve } from '../school/server.mts';
import { pause } from '../src/platform/turns.ts';
import { hasWebKit } from './browser.mts';

// As in all journeys it is 10:20 on a school day. The driver can't set the browser's clock, so a script in the page does.
const ahead = Date.parse('2027-01-05T10:20:00+05:45') - Date.now();
const clock = `<script>Date = class extends Date {
  constructor(...parts) { parts.length ? super(...parts) : super(Date.now()); }
  static now() { return performance.timeOrigin + performance.now() + ${ahead}; }
}</script>`;

/** Opens WebKit until the test has ended, with a school server behind the app. */
async function openWebKit(context: TestContext) {
  const build = mkdtempSync(join(tmpdir(), 'webkit-'));
  cpSync('dist', build, { recursive: true });
  writeFileSync(join(build, 'index.html'), readFileSync('dist/index.html', 'utf8').replace('<head>', `<head>${clock}`));
  const school = await serve(build, { now: () => new Date(Date.now() + ahead) });
  const port = 20_000 + (process.pid % 10_000);
  // WebKit needs a display, though nobody looks at it. The driver ends with its input, so also when this process is stopped.
  const drive = `WebKitWebDriver --port=${port} & read end; kill $!`;
  const driver = spawn('xvfb-run', ['-a', 'sh', '-c', drive], { stdio: ['pipe', 'ignore', 'ignore'] });
  context.after(() => {
    driver.stdin.end();
    school.stop();
    rmSync(build, { recursive: true });
  });

  /** Sends a command of the WebDriver protocol, again and again until the driver has started. */
  async function command<Answer>(path: string, body?: object): Promise<Answer> {
    const how = body && { method: 'POST', body: JSON.stringify(body) };
    const answer = await fetch(`http://127.0.0.1:${port}/session${path}`, how).catch(() => pause(200));
    if (!answer) return command(path, body);
    const { value } = await answer.json();
    assert.ok(answer.ok, `${path} ${how?.body}: ${value?.error} ${value?.message}`);
    return value;
  }
  const { sessionId } = await command<{ sessionId: string }>('', {
    capabilities: { alwaysMatch: { timeouts: { implicit: 60_000 } } },
  });
  const send = <Answer,>(path: string, body?: object) => command<Answer>(`/${sessionId}${path}`, body);
  const act = (type: string, actions: object[]) => send('/actions', { actions: [{ type, id: type, actions }] });

  /** Waits for what has that name and isn't covered. Of several the last one lies on top. */
  function find(name: string) {
    const names = ['@aria-label', '@placeholder', 'normalize-space()'].map((text) => `starts-with(${text}, "${name}")`);
    const value = `(//*[@role or self::input][not(ancestor-or-self::*[@inert])][${names.join(' or ')}])[last()]`;
    return send<Record<string, string>>('/element', { using: 'xpath', value });
  }
  return {
    send,
    find,
    go: (address: string) => send('/url', { url: school.url + address }),
    async press(name: string) {
      await find(name);
      // The app ignores a touch on what an answer has only just put there.
      await pause(700);
      const origin = await find(name);
      await send('/execute/sync', { script: 'arguments[0].scrollIntoView({ block: "center" })', args: [origin] });
      await act('pointer', [
        { type: 'pointerMove', origin, x: 0, y: 0 },
        { type: 'pointerDown', button: 0 },
        { type: 'pointerUp', button: 0 },
      ]);
    },
    type: (text: string) =>
      act(
        'key',
        [...text].flatMap((value) => ['keyDown', 'keyUp'].map((type) => ({ type, value }))),
      ),
  };
}

const needs = { skip: !hasWebKit() && 'There is no WebKit on this computer.', timeout: 300_000 };
test('in WebKit Back closes a window, a mark is replaced, and a live class opens', needs, async (context) => {
  const { send, find, go, press, type } = await openWebKit(context);
  const { login, password } = accounts.find(({ role }) => role === 'Teacher') ?? assert.fail();
  const enter = '\uE007';
  await go('/auth/login');
  await press('Teacher');
  await press('Enter your phone');
  await type(login);
  await press('Password');
  await type(password + enter);

  await press('Notifications');
  await find('View all');
  await send('/back', {});
  await press('Mark Entry');
  for (const choice of ['Exam', 'First Terminal', 'Class', 'Class 8', 'Section', 'A', 'Subject', 'Mathematics'])
    await press(choice);
  await press('Add Marks');
  const cell = 'Aayush Thapa, Theory';
  await press(cell);
  await type('7');
  const [id] = Object.values(await find(cell));
  assert.equal(await send(`/element/${id}/property/value`), '7');

  // The browser blocks a window that follows an answer, so the app asks first.
  await go('/(teacherScreen)/onlineClass');
  await press('Open: Mathematics');
  await find('Open the link');
  await press('Open');
  for (const end = Date.now() + 30_000; (await send<string[]>('/window/handles')).length < 2; await pause(200))
    assert.ok(Date.now() < end, 'The class has not opened.');
});
