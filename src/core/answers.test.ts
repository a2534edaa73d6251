import { ApolloClient, ApolloLink, InMemoryCache } from '@apollo/client';
import { parse } from 'graphql';
import { of } from 'rxjs';
import { answerStep } from './client';

const LIST = parse(`query List { students { success message data { name } } other { name } }`);
const ONE = parse(`query One { students { success message data { name } } }`);
const good = { students: { success: true, message: '', data: [{ name: 'Asha' }] }, other: { name: 'x' } };
const refused = { ...good, students: { success: false, message: 'No class is yours', data: [] } };

/** What a query gives, and what the cache then holds of a good earlier answer. */
async function after(
  query: typeof LIST,
  data: object,
  { errors = undefined as { message: string }[] | undefined, whole = false, orNull = false } = {},
) {
  let answer: ApolloLink.Result = { data: good };
  const client = new ApolloClient({
    defaultOptions: {
      watchQuery: { errorPolicy: 'all' },
      query: { errorPolicy: 'all' },
      mutate: { errorPolicy: 'all' },
    },
    link: answerStep.concat(new ApolloLink(() => of(answer))),
    cache: new InMemoryCache(),
  });
  const ask = () =>
    client.query({ query, fetchPolicy: 'network-only', errorPolicy: 'all', context: { whole, orNull } });
  await ask();
  answer = { data, errors } as ApolloLink.Result;
  const { error } = await ask();
  const held = client.readQuery<typeof good>({ query });
  return [error?.message, held?.students?.data.length];
}

test.each<[string, Parameters<typeof after>, unknown[]]>([
  [
    'a refused list is a failure in the words of the server',
    [ONE, { students: refused.students }],
    ['No class is yours', 1],
  ],
  [
    'half an answer shows where half of it serves',
    [LIST, { ...good, other: null }, { errors: [{ message: 'Broken' }] }],
    ['Broken', 1],
  ],
  [
    'half an answer is none for a screen that wants the whole',
    [LIST, { ...good, students: { ...good.students, data: [] } }, { errors: [{ message: 'Broken' }], whole: true }],
    ['Broken', 1],
  ],
  ['null is no answer', [ONE, { students: null }], ['The school has sent an empty answer. Please try again.', 1]],
  [
    'null is an answer to a question for what may not be there',
    [ONE, { students: null }, { orNull: true }],
    [undefined, undefined],
  ],
  ['a good answer', [LIST, { ...good, students: { ...good.students, data: [] } }], [undefined, 0]],
])('%s', async (_, asked, outcome) => {
  expect(await after(...asked)).toEqual(outcome);
});
