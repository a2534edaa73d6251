// The choices of a `Select` or a row of chips, if they come from the server.
import { type Asked, explain } from './ask';

export type Choice = readonly [label: string | null, value: string | null];

/** Whether the choices are still loading, and what went wrong. An answer with an error and no choices doesn't mean that there are none. */
export const listState = ({ data, error, failed, loading, refetch }: Asked, known = data !== undefined) => ({
  isLoading: loading && !data,
  error: failed || (error && !known) ? explain(error) : undefined,
  onRetry: refetch,
});

/** The choices that `read` finds in an answer, and if there are none, why. */
export function choicesOf<Data>(asked: Asked<Data>, read: (data: Data) => readonly Choice[] | undefined) {
  const items = ((asked.data && read(asked.data)) ?? []).map(([label, value]) => ({ label, value: value ?? '' }));
  return { items, ...listState(asked, items.length > 0) };
}

/** Adds "All" as the first choice of a filter. */
export const orAll = ({ items, ...asked }: ReturnType<typeof choicesOf>, all = 'All') => ({
  items: [{ label: all, value: '' }, ...items],
  isDisabled: !items.length,
  ...asked,
});

/**
 * The value that a form sends for a choice: the first one until somebody chooses, and none when the chosen one is no longer offered, since
 * nobody can see it then. While the list is empty, such as without a connection, the choice stays.
 */
export const chosenOf = (items: readonly { value: string }[], chosen: string) =>
  !chosen ? (items[0]?.value ?? '') : !items.length || items.some(({ value }) => value === chosen) ? chosen : '';
