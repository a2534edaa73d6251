/*
 * Serves a temporary `app` folder and asks for paths that try to climb out of it. The file beside
 * that folder holds another text, so a leak would break the comparison.
 */
import assert from 'node:assert/strict';
import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { test } from 'node:test';
import { serve } from './server.mts';

test('the server answers only this machine, and only with files of the app', async (t) => {
  const folder = mkdtempSync(join(tmpdir(), 'school-'));
  mkdirSync(join(folder, 'app'));
  writeFileSync(join(folder, 'app/index.html'), 'the app');
  writeFileSync(join(folder, 'beside.txt'), 'private');
  const app = await serve(join(folder, 'app'));
  t.after(() => {
    app.stop();
    rmSync(folder, { recursive: true });
  });
  // The path doubles as the assertion message, so a failure names the request that got something
  // other than `index.html`.
  for (const path of ['/..%2fbeside.txt', '/%2e%2e/beside.txt', '/..%5cbeside.txt', '//', `/${'long'.repeat(99)}`])
    assert.equal(await (await fetch(app.url + path)).text(), 'the app', path);
  // A server that listens to the whole network would answer at this address too.
  await assert.rejects(fetch(app.url.replace('localhost', '127.0.0.2')));
});
