/*
 * Checks what `answerStep` makes of a query's answer before Apollo's cache gets it. One client
 * sends the same query twice: a good answer with one student comes first, then the answer of the
 * case. The outcome is the error's message and the number of students in the cache afterwards, so
 * 1 after a failure means that the earlier rows have survived.
 */
import { ApolloClient, ApolloLink, InMemoryCache } from '@apollo/client';
import { parse } from 'graphql';
import { of } from 'rxjs';
import { answerStep } from './answers';

const LIST = parse(`query List { students { success message data { name } } other { name } }`);
const ONE = parse(`query One { students { success message data { name } } }`);
const good = { students: { success: true, message: '', data: [{ name: 'Asha' }] }, other: { name: 'x' } };
const refused = { ...good, students: { success: false, message: 'No class is yours', data: [] } };

/** Gives the error of a query, and how many students the cache holds then. A good answer with one student came before. */
async function after(
  query: typeof LIST,
  data: object,
  { errors = undefined as { message: string }[] | undefined, whole = false, orNull = false } = {},
) {
  // The link reads this variable anew at each request, so the assignment between the two requests
  // changes what the second one gets.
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
  // With the default policy the cache would answer the second request, and the answer of the case
  // would never be used.
  const ask = () =>
    client.query({ query, fetchPolicy: 'network-only', errorPolicy: 'all', context: { whole, orNull } });
  await ask();
  answer = { data, errors } as ApolloLink.Result;
  const { error } = await ask();
  // With `orNull` the null itself is written to the cache, so no length is left and the outcome is
  // undefined, not 0.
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
    'half an answer with an error is used',
    [LIST, { ...good, other: null }, { errors: [{ message: 'Broken' }] }],
    ['Broken', 1],
  ],
  [
    'half an answer with an error is a failure if the query has `whole`',
    [LIST, { ...good, students: { ...good.students, data: [] } }, { errors: [{ message: 'Broken' }], whole: true }],
    ['Broken', 1],
  ],
  ['null is a failure', [ONE, { students: null }], ['The school has sent an empty answer. Please try again.', 1]],
  [
    'null is a good answer if the query has `orNull`',
    [ONE, { students: null }, { orNull: true }],
    [undefined, undefined],
  ],
  [
    'a good answer replaces the one before',
    [LIST, { ...good, students: { ...good.students, data: [] } }],
    [undefined, 0],
  ],
])('%s', async (_, asked, outcome) => {
  expect(await after(...asked)).toEqual(outcome);
});
