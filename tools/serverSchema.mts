// Asks the server at API_URL for its schema, and names each operation of the app that this server would refuse, with the reason. It
// changes nothing, neither here nor there.
import type { DefinitionNode, IntrospectionQuery } from 'graphql';
import { buildClientSchema, getIntrospectionQuery, Kind, validate, visit } from 'graphql';
import { documents } from './documents.mts';

const address = process.env.API_URL ?? '';

function stop(reason: string): never {
  console.error(reason);
  process.exit(1);
}

async function schemaOfServer() {
  const response = await fetch(address, {
    method: 'POST',
    headers: { 'content-type': 'application/json' },
    body: JSON.stringify({ query: getIntrospectionQuery() }),
    signal: AbortSignal.timeout(60_000),
  }).catch((error: Error) => stop(`No answer from ${address}: ${error.cause ?? error.message}`));
  const text = await response.text();
  let answer: { data?: IntrospectionQuery; errors?: { message: string }[] } = {};
  try {
    answer = JSON.parse(text);
  } catch {}
  if (answer.data?.__schema) return buildClientSchema(answer.data);
  const reason = answer.errors?.map(({ message }) => message).join(' ') || `status ${response.status}`;
  return stop(`The server at ${address} doesn't tell its schema, so nothing could be compared: ${reason}`);
}

/** The fragments that a definition uses, and those that these use. */
function fragmentsIn(definition: DefinitionNode): Set<DefinitionNode> {
  const names = new Set<string>();
  visit(definition, { FragmentSpread: ({ name }) => void names.add(name.value) });
  const used = documents.filter((one) => one.kind === Kind.FRAGMENT_DEFINITION && names.has(one.name.value));
  return new Set(used.flatMap((one) => [one, ...fragmentsIn(one)]));
}
/** Leaves out what only the types of the app need and is never sent. */
const asSent = (definition: DefinitionNode): DefinitionNode =>
  visit(definition, { Directive: ({ name }) => (name.value === '_unmask' ? null : undefined) });

const schema = await schemaOfServer();
const operations = documents.filter((one) => one.kind === Kind.OPERATION_DEFINITION);
const refused = operations.flatMap((one) => {
  const definitions = [one, ...fragmentsIn(one)].map(asSent);
  const reasons = new Set(validate(schema, { kind: Kind.DOCUMENT, definitions }).map(({ message }) => message));
  return reasons.size ? `${one.name?.value}\n${[...reasons].map((reason) => `  ${reason}\n`).join('')}` : [];
});
for (const one of refused) console.log(one);
console.log(`${address} would refuse ${refused.length} of ${operations.length} operations.`);
process.exit(refused.length ? 1 : 0);
