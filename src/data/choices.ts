// What a `Select` or a row of chips has to choose from, where the school knows it.
import { type Asked, explain } from './ask';

export type Choice = readonly [label: string | null, value: string | null];

/** How the question for choices is doing. No choices beside an error don't mean that there are none. */
export const listState = ({ data, error, failed, loading, refetch }: Asked, known = data !== undefined) => ({
  isLoading: loading && !data,
  error: failed || (error && !known) ? explain(error) : undefined,
  onRetry: refetch,
});

/** What a filter or a row of chips needs to know of its choices: those there are, and why there are none. */
export function choicesOf<Data>(asked: Asked<Data>, read: (data: Data) => readonly Choice[] | undefined) {
  const items = ((asked.data && read(asked.data)) ?? []).map(([label, value]) => ({ label, value: value ?? '' }));
  return { items, ...listState(asked, items.length > 0) };
}

/** Of a filter whose first choice takes everything. */
export const orAll = ({ items, ...asked }: ReturnType<typeof choicesOf>, all = 'All') => ({
  items: [{ label: all, value: '' }, ...items],
  isDisabled: !items.length,
  ...asked,
});
