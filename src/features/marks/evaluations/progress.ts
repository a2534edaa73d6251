// Counts how many marks of the evaluations are entered.
import type { Evaluation } from './evaluations';

export const percentOf = (part: number, whole: number) => (whole ? Math.round((100 * part) / whole) : 0);

/** How many marks are entered, how many there are in all, and the share in per cent. An absent student's mark counts as entered. */
export function progressOf(evaluations: readonly Evaluation[]) {
  const scores = evaluations.flatMap((one) => one.scores ?? []);
  const submitted = scores.filter((one) => one.absent || one.obtainedMark !== null).length;
  return { submitted, total: scores.length, percent: percentOf(submitted, scores.length) };
}

/** Groups evaluations by class or by subject. The groups are in the order in which their first evaluations come. */
export function grouped(evaluations: readonly Evaluation[], by: 'class' | 'subject') {
  const groups = new Map<string, { id: string; name: string; evaluations: Evaluation[] }>();
  for (const one of evaluations) {
    const id = one[`${by}Id`] ?? '';
    const group = groups.get(id) ?? { id, name: one[`${by}Name`] ?? '', evaluations: [] };
    group.evaluations.push(one);
    groups.set(id, group);
  }
  return [...groups.values()];
}
