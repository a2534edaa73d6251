import { ApolloLink } from '@apollo/client';
import { CombinedGraphQLErrors } from '@apollo/client/errors';
import { map } from 'rxjs';
import { noteAnswer } from '@/data/halves';

/**
 * Removes null from the lists of records and texts in an answer, where it stands for something that the server could not read. In a list
 * of numbers it keeps its place, such as that of a day without a value.
 */
function withoutGaps(value: unknown): unknown {
  if (!value || typeof value !== 'object') return value;
  if (!Array.isArray(value))
    return Object.fromEntries(Object.entries(value).map(([name, part]) => [name, withoutGaps(part)]));
  const isNumbers = value.some((one) => typeof one === 'number');
  return value.filter((one) => isNumbers || one !== null).map(withoutGaps);
}

const saysNo = (root: unknown): root is { success: false; message?: string | null } =>
  typeof root === 'object' && root !== null && 'success' in root && root.success === false;

const NOTHING = 'The school has sent an empty answer. Please try again.';

/**
 * Turns what has failed into errors, so that it doesn't replace good rows on the screen and in the cache:
 * - `success: false` becomes an error with the server's message.
 * - null is an error, unless the query's context has `orNull`.
 * - If the context has `whole`, one error makes the whole answer fail.
 */
export const answerStep = new ApolloLink((operation, forward) =>
  forward(operation).pipe(
    map((result) => {
      let { data = null, errors } = result as ApolloLink.Result;
      const { whole, orNull } = operation.getContext();
      if (operation.operationType === 'query')
        for (const [name, root] of Object.entries(data ?? {}))
          if (saysNo(root)) {
            data = { ...data, [name]: null };
            errors = [...(errors ?? []), { message: root.message ?? '', extensions: { code: 'REFUSED' } }];
          } else if (root === null && !orNull && !errors?.length) errors = [{ message: NOTHING }];
      const empty = errors?.length && (whole || Object.values(data ?? {}).every((root) => root === null));
      if (!empty && operation.operationType === 'query')
        noteAnswer(operation, errors?.length ? new CombinedGraphQLErrors({ data, errors }) : undefined);
      return { ...result, errors, data: empty ? null : (withoutGaps(data) as typeof data) };
    }),
  ),
);
