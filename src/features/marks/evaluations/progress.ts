// How far the evaluations of a year have their marks.
import type { Evaluation } from './evaluations';

export const share = (part: number, whole: number) => (whole ? Math.round((100 * part) / whole) : 0);

/** Who was absent needs no mark. */
export function progressOf(evaluations: readonly Evaluation[]) {
  const scores = evaluations.flatMap((one) => one.scores ?? []);
  const submitted = scores.filter((one) => one.absent || one.obtainedMark !== null).length;
  return { submitted, total: scores.length, percent: share(submitted, scores.length) };
}

/** In the order in which the groups appear first. */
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
