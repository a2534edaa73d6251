// Adds the types and fields to src/api/schema.graphql that the operations in src/ use and the file doesn't have yet. Every addition is a
// guess from the operations. The tool prints each one, so that you can correct it in the file. It never changes what stands there already.
// `todo` marks input types whose fields no operation shows. With API_URL, serverSchema.mts compares the operations with a real server.
import { readFileSync, writeFileSync } from 'node:fs';
import type { FieldNode, FragmentDefinitionNode, OperationDefinitionNode, SelectionSetNode } from 'graphql';
import { Kind, parse, print } from 'graphql';
import { documents } from './documents.mts';

const file = 'src/api/schema.graphql';
const text = readFileSync(file, 'utf8');
const definitions = parse(text).definitions;
const known = new Set(definitions.flatMap((one) => ('name' in one && one.name ? [one.name.value] : [])));

/** The type of each field, without brackets and "!": a field of the type "[Student!]" has "Student". */
type Fields = Map<string, string>;
const bare = (type: string) => type.replace(/\W/g, '');
const types = new Map<string, Fields>();
const added = new Map<string, string[]>();
const edits: { at: number; text: string }[] = [];
for (const one of definitions)
  if (one.kind === Kind.OBJECT_TYPE_DEFINITION)
    types.set(one.name.value, new Map(one.fields?.map((field) => [field.name.value, bare(print(field.type))])));

const upper = (word: string) => word.charAt(0).toUpperCase() + word.slice(1);
const singular = (word: string) =>
  word
    .replace(/ies$/, 'y')
    .replace(/(ss|x|ch)es$/, '$1')
    .replace(/([^su])s$/, '$1');
/** The fragments of all documents by name: a document may use those of another one. */
const fragments = new Map<string, FragmentDefinitionNode>();
const spreadIn = (selections?: SelectionSetNode) =>
  selections?.selections.flatMap((one) =>
    one.kind === Kind.FRAGMENT_SPREAD ? (fragments.get(one.name.value) ?? []) : [],
  ) ?? [];
const fieldsOf = (selections?: SelectionSetNode): FieldNode[] =>
  [
    ...(selections?.selections.filter((one) => one.kind === Kind.FIELD && one.name.value !== '__typename') ?? []),
    ...spreadIn(selections).flatMap((fragment) => fieldsOf(fragment.selectionSet)),
  ] as FieldNode[];

/** The type of a field, guessed from its name. Numbers and dates come in several forms, so they have types of their own. */
function leafType(name: string) {
  if (/^(is|has|can|require|allow)[A-Z]|^(success|enabled)$|(Enabled|Visible|Required)$/.test(name)) return 'Boolean';
  if (/Ids$/.test(name)) return '[String!]';
  if (/(Id|Code|Name|No|Type|Status|Grade|Title|Label|remarks)$/.test(name)) return 'String';
  if (/^(day|date)[A-Z]|(date|time|At|Date|Time|AD)$/.test(name)) return 'Moment';
  if (
    /(total|count|amount|mark|point|percent|average|number|year|order|page|limit|rank|size|price|fee|quantity|balance|latitude|longitude)s?($|[A-Z])/i.test(
      name,
    )
  )
    return 'Amount';
  return 'String';
}

/** Whether an answer only wraps the data, such as `{ success, message, data }`. */
const isEnvelope = (inner: FieldNode[]) => inner.some((one) => /^(success|total|totalCount)$/.test(one.name.value));
const isList = (name: string, inner: FieldNode[]) => /([^s]s|List|History|data)$/.test(name) && !isEnvelope(inner);

/**
 * The share of the asked fields that a type has, from 0 to 1. It is 0 if the first field is missing, or if one has a different type.
 */
function likeness(type: string, inner: FieldNode[]): number {
  const fields = types.get(type);
  if (!fields?.has(inner[0]?.name.value ?? '')) return 0;
  const held = inner.filter((one) => fields.has(one.name.value));
  const isOther = held.some((one) => {
    const answer = fields.get(one.name.value) ?? '';
    return one.selectionSet ? !isLike(answer, fieldsOf(one.selectionSet)) : types.has(answer);
  });
  return isOther ? 0 : held.length / inner.length;
}
/** Whether a type fits the asked fields: it has all of them, or its id and most of the others. */
const isLike = (type: string, inner: FieldNode[]) =>
  likeness(type, inner) >= (/(^i|I)d$/.test(inner[0]?.name.value ?? '') ? 0.6 : 1);

/** The known type that is most like the fields, or a new type if none is. */
function objectType(owner: string, name: string, inner: FieldNode[]) {
  const [best] = [...types.keys()]
    .filter((type) => !/^(Query|Mutation)$/.test(type) && isLike(type, inner))
    .sort((a, b) => likeness(b, inner) - likeness(a, inner));
  if (best) return best;
  const [, named] = (name === 'data' && inner[0]?.name.value.match(/^(.+)Id$/)) || [];
  const noun = upper(named ?? name.replace(/^(get|find)(My|All)?(?=[A-Z])/, ''));
  const short = isEnvelope(inner) ? `${noun}Answer` : singular(noun);
  const type = [short, owner + short].find((free) => free !== 'Data' && !known.has(free)) ?? `${upper(name)}Answer`;
  known.add(type);
  types.set(type, new Map());
  return type;
}

function learn(owner: string, selections?: SelectionSetNode, operation?: OperationDefinitionNode) {
  for (const node of fieldsOf(selections)) {
    const name = node.name.value;
    const inner = fieldsOf(node.selectionSet);
    let type = types.get(owner)?.get(name);
    if (!type) {
      const [fragment] = spreadIn(node.selectionSet);
      type = fragment?.typeCondition.name.value ?? (inner.length ? objectType(owner, name, inner) : leafType(name));
      const variables = operation?.variableDefinitions ?? [];
      const inputs = (node.arguments ?? []).map((one) => {
        const variable = one.value.kind === Kind.VARIABLE ? one.value.name.value : '';
        const declared = variables.find((each) => each.variable.name.value === variable)?.type;
        const input = declared ? print(declared) : `${upper(name)}Input`;
        if (!known.has(bare(input)) && !/^(String|Int|Float|Boolean|ID)$/.test(bare(input))) {
          known.add(bare(input));
          edits.push({ at: text.length, text: `\ninput ${bare(input)} {\n  todo: String\n}\n` });
          console.log(`${bare(input)}\n  todo: name its fields\n`);
        }
        return `${one.name.value}: ${input}`;
      });
      const answer = inner.length && isList(name, inner) ? `[${type}!]` : type;
      added.set(owner, [
        ...(added.get(owner) ?? []),
        `  ${name}${inputs.length ? `(${inputs.join(', ')})` : ''}: ${answer}\n`,
      ]);
      types.get(owner)?.set(name, bare(type));
    }
    if (inner.length) learn(bare(type), node.selectionSet);
  }
}

for (const one of documents) if (one.kind === Kind.FRAGMENT_DEFINITION) fragments.set(one.name.value, one);
for (const { typeCondition, selectionSet } of fragments.values()) {
  const type = typeCondition.name.value;
  known.add(type);
  if (!types.has(type)) types.set(type, new Map());
  learn(type, selectionSet);
}
for (const one of documents)
  if (one.kind === Kind.OPERATION_DEFINITION) learn(upper(one.operation), one.selectionSet, one);

for (const [name, fields] of added) {
  const old = definitions.find((one) => one.kind === Kind.OBJECT_TYPE_DEFINITION && one.name.value === name);
  edits.push(
    old?.loc
      ? { at: old.loc.end - 1, text: fields.join('') }
      : { at: text.length, text: `\ntype ${name} {\n${fields.join('')}}\n` },
  );
  console.log(`${name}\n${fields.join('')}`);
}
const result = edits
  .sort((a, b) => b.at - a.at)
  .reduce((sum, one) => sum.slice(0, one.at) + one.text + sum.slice(one.at), text);
if (result !== text) writeFileSync(file, result);
