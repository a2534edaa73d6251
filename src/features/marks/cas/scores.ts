// A student's scores on an elaboration: a level from 1 to 4 for regular study, and another one for remedial support.

import type { ResultOf, VariablesOf } from '@/api/graphql';
import { readInstant } from '@/core/schoolTime';
import type { Received } from '@/data/ask';
import { Colors, Tones, Vivid } from '@/ui/tokens';
import type { BULK_CREATE_OR_UPDATE_EVALUATIONS_MUTATION, GET_STUDENT_EVALUATIONS_QUERY } from '../documents';
import { SWITCHED_ON } from '../students';

export type CasEvaluations = Received<ResultOf<typeof GET_STUDENT_EVALUATIONS_QUERY>>;
type Evaluation = NonNullable<CasEvaluations['getStudentEvaluations']['evaluations']>[number];
type Sent = VariablesOf<typeof BULK_CREATE_OR_UPDATE_EVALUATIONS_MUTATION>['input']['evaluations'][number];

export const LEVELS = [
  { level: '1', label: 'Below Basic', color: Tones.red.icon },
  { level: '2', label: 'Basic', color: Colors.warning },
  { level: '3', label: 'Proficient', color: Tones.blue.icon },
  { level: '4', label: 'Advanced', color: Vivid.leaf },
] as const;
/** The lowest level at which a student counts as able. */
const ABLE = 3;

/** The fields that the register holds for each student. All are texts, and a missing value is an empty text. */
export const FIELDS = ['regular', 'regularDate', 'additional', 'additionalDate', 'absent', 'remarks'] as const;
export type Entry = Record<(typeof FIELDS)[number], string>;

/** The level of a stored score. If the score is no level, a student who is stored as able gets level 3. */
function levelOf(score: Sent['regularScore'], isAble: boolean | null) {
  if (score && [1, 2, 3, 4].includes(score)) return String(score);
  return isAble ? String(ABLE) : '';
}
const dateOf = (date: Evaluation['regularDate'] | undefined) => readInstant(date)?.toISOString() ?? '';

export const entryOf = (stored: Evaluation | Sent | undefined): Entry => ({
  regular: stored ? levelOf(stored.regularScore, stored.regularIsAble) : '',
  regularDate: dateOf(stored?.regularDate ?? null),
  additional: stored ? levelOf(stored.additionalScore, stored.additionalIsAble) : '',
  additionalDate: dateOf(stored?.additionalDate ?? null),
  absent: stored?.isAbsent ? SWITCHED_ON : '',
  remarks: stored?.remarks ?? '',
});

/** The level and its date after a tap on a level. Another level keeps the date of the first one. The same level again removes both. */
export const updateScore = (level: string, date: string, tapped: string, now: Date) =>
  level === tapped ? { level: '', date: '' } : { level: tapped, date: date || now.toISOString() };

export const isEvaluated = ({ regular, additional, absent }: Entry) => Boolean(regular || additional || absent);

export function evaluationOf(studentId: string, entry: Entry): Sent {
  const isAbsent = entry.absent === SWITCHED_ON;
  const score = (level: string) => (isAbsent || !level ? null : Number(level));
  const date = (text: string) => (isAbsent || !text ? null : text);
  return {
    studentId,
    regularIsAble: Number(entry.regular) >= ABLE,
    regularScore: score(entry.regular),
    regularDate: date(entry.regularDate),
    additionalIsAble: Number(entry.additional) >= ABLE,
    additionalScore: score(entry.additional),
    additionalDate: date(entry.additionalDate),
    remarks: entry.remarks.trim() || null,
    isAbsent,
  };
}
