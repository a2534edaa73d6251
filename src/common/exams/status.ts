import type { ResultOf } from '@/api/graphql';
import type { GET_TEACHER_EXAMINATIONS } from '@/api/shared';
import { readInstant, schoolNow } from '@/core/schoolTime';

/** An examination as the lists of all roles get it. */
export type ExaminationSummary = NonNullable<
  ResultOf<typeof GET_TEACHER_EXAMINATIONS>['getTeacherExaminations']
>[number];

export type ExamStatusGroup = 'waiting' | 'running' | 'done' | 'cancelled' | 'other';

const GROUPS = new Map<string, ExamStatusGroup>([
  ['upcoming', 'waiting'],
  ['scheduled', 'waiting'],
  ['active', 'running'],
  ['ongoing', 'running'],
  ['completed', 'done'],
  ['finished', 'done'],
  ['cancelled', 'cancelled'],
]);

/** The group to which a status belongs, in capitals or not. A status with spaces around it is unknown and belongs to "other". */
export const examStatusGroup = (status: string | null | undefined) =>
  GROUPS.get(status?.toLowerCase() ?? '') ?? 'other';

/**
 * The status that the school has set for an examination, or else one that its dates give. A date without a time means midnight UTC, so
 * an examination counts as over from the morning of its last day.
 */
export function getExaminationStatus(
  {
    examinationStatus,
    examinationStartDate,
    examinationEndDate,
  }: Pick<ExaminationSummary, 'examinationStatus' | 'examinationStartDate' | 'examinationEndDate'>,
  now = schoolNow(),
) {
  if (examinationStatus?.trim()) return examinationStatus;
  const first = readInstant(examinationStartDate);
  const last = readInstant(examinationEndDate);
  if (!first || !last) return 'scheduled';
  if (now < first) return 'upcoming';
  return now > last ? 'completed' : 'ongoing';
}
