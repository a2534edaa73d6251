/*
 * Runs the schema script as its users do, through npm, against a small local server, and compares
 * its exit code and output. Each test supplies only the function that turns the script's query
 * into an answer.
 */
import assert from 'node:assert/strict';
import { execFile } from 'node:child_process';
import { once } from 'node:events';
import { readFileSync } from 'node:fs';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { text } from 'node:stream/consumers';
import { test } from 'node:test';
import { promisify } from 'node:util';
import { buildSchema, graphqlSync } from 'graphql';

const own = readFileSync('src/api/schema.graphql', 'utf8');

/** What `npm run schema` prints about a server with this answer to each question. */
async function said(answer: (query: string) => unknown) {
  // Port 0 lets the system choose a free port, which is known only after `listening`.
  const server = createServer(async (request, response) => {
    response.end(JSON.stringify(answer(JSON.parse(await text(request)).query)));
  }).listen(0);
  await once(server, 'listening');
  const API_URL = `http://localhost:${(server.address() as AddressInfo).port}`;
  // The child must run asynchronously: a blocking call would keep this process from answering it.
  const run = promisify(execFile)('npm', ['run', '--silent', 'schema'], { env: { ...process.env, API_URL } });
  // A non-zero exit rejects with an error that carries `code`, `stdout` and `stderr`; a success
  // has no `code`, hence the 0.
  const { code = 0, stdout, stderr } = await run.catch((error) => error);
  server.close();
  return [code, `${stdout}${stderr}`.replaceAll(API_URL, 'URL').trim()];
}

test('the operations that a server would refuse are named with the reason', async () => {
  const serverWith = (schema: string) => (source: string) => graphqlSync({ schema: buildSchema(schema), source });
  const [code, words] = await said(serverWith(own));
  assert.deepEqual([code, /^URL would refuse 0 of \d{3} operations\.$/.test(`${words}`)], [0, true]);

  // Drops the one line that declares this field, so that exactly one operation no longer fits.
  const [failed, reasons] = await said(serverWith(own.replace(/^ {2}getSchoolServices\b.*\n/m, '')));
  // After the full stop `.*` leaves room for a suggestion of similar fields.
  const named =
    /^getSchoolServices\n {2}Cannot query field "getSchoolServices" on type "Query"\..*\n\nURL would refuse 1 of /;
  assert.equal(failed, 1);
  assert.match(`${reasons}`, named);
  assert.equal(readFileSync('src/api/schema.graphql', 'utf8'), own);
});

test("a server that doesn't tell its schema is said to be so", async () => {
  // An answer with errors and no `data` ends in exit code 1, with the server's own message as the
  // reason.
  const closed = await said(() => ({ errors: [{ message: 'Introspection is not allowed.' }] }));
  const reason =
    "The server at URL doesn't tell its schema, so nothing could be compared: Introspection is not allowed.";
  assert.deepEqual(closed, [1, reason]);
});
