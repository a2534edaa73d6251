/*
 * Draws a student's marks in one subject as a card: name and grade on top, a row for each part,
 * and a coloured row for the total. The caller decides on the parts through `lines`, and
 * `theoryAndPractical` builds them for the usual case. Parts and total all go through `Mark`,
 * which keeps their columns in line.
 */
import { View } from 'react-native';
import { Card, Column, Line } from '@/ui/Card';
import { Pill } from '@/ui/Pill';
import { Colors, Radius, Spacing, tint } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { type Amount, addUp, fixed, isAbove0 } from '../formats';
import type { SubjectResult } from '../records';

/** A part of a subject's mark, such as the theory; false if the subject has no such part. Without `point` no grade point is shown. */
export type MarkLine =
  false | { label: string; chips?: readonly (string | false)[]; mark: string; grade?: string | null; point?: Amount };

/**
 * Gives false for hours that are not above 0, and `Mark` leaves such a chip out.
 */
const creditHours = (hours: Amount, decimals = 2) => isAbove0(hours) && `CH: ${fixed(hours, decimals, '')}`;

/**
 * A mark that is not above 0 drops the whole part, even if it has a grade or a grade point. With a
 * theory mark of 0 and a practical mark of 20, the card shows 'Practical' and no 'Theory'.
 */
const part = (label: string, mark: Amount, grade: string | null | undefined, point: Amount, hours: Amount): MarkLine =>
  isAbove0(mark) && { label, chips: [creditHours(hours)], mark: fixed(mark, 2, ''), grade, point };

/** The parts of a subject's mark in most results. */
export const theoryAndPractical = (one: SubjectResult) => [
  part('Theory', one.theoryObtainMark, one.theoryGrade, one.theoryGradePoint, one.theoryCreditHour),
  part('Practical', one.practicalObtainMark, one.practicalGrade, one.practicalGradePoint, one.practicalCreditHour),
];

type SubjectCardProps = {
  subject: SubjectResult;
  /**
   * False entries are skipped. The labels serve as React keys, so they must differ within one
   * card.
   */
  lines: readonly MarkLine[];
  /**
   * Also called when the subject has no grade, so it has to accept null and undefined.
   */
  gradeColor: (grade: string | null | undefined) => string;
  /** The opacity of the colour behind the grade, as two hex digits. */
  alpha: string;
  /** The colour behind the total. */
  light: string;
};

/** A student's marks in one subject: each part, and the total. */
export function SubjectCard({ subject, lines, gradeColor, alpha, light }: SubjectCardProps) {
  const { totalGrade, weightedGradePoint } = subject;
  const color = gradeColor(totalGrade);
  // An empty text here shows as 'N/A'. Undefined and null differ below: an undefined percentage or
  // subject code leaves its line out, while a null code shows '-'.
  const percentage = fixed(subject.percentage, 2, '');
  return (
    <Card>
      <Line apart top>
        <Column>
          <Words size="md" bold>
            {subject.subjectName}
          </Words>
          {subject.subjectCode === undefined ? null : (
            <Words size="sm" quiet>
              Code: {subject.subjectCode || '-'}
            </Words>
          )}
        </Column>
        <View style={{ alignItems: 'flex-end', gap: 2 }}>
          {totalGrade ? <Pill text={totalGrade} colors={[tint(color, alpha), color]} /> : null}
          {subject.percentage === undefined ? null : (
            <Words size="sm" quiet>
              {percentage ? `${percentage}%` : 'N/A'}
            </Words>
          )}
        </View>
      </Line>
      {lines.map((line) => line && <Mark key={line.label} {...line} />)}
      <View
        style={{ marginHorizontal: -Spacing.sm, padding: Spacing.sm, borderRadius: Radius.md, backgroundColor: light }}
      >
        <Mark
          label="Total"
          chips={[
            creditHours(addUp(subject.theoryCreditHour, subject.practicalCreditHour), 1),
            isAbove0(weightedGradePoint) && `WGP: ${fixed(weightedGradePoint, 1, '')}`,
          ]}
          mark={fixed(subject.totalMark, 2, 'N/A')}
          grade={totalGrade}
          point={subject.totalGradePoint ?? null}
        />
      </View>
    </Card>
  );
}

/**
 * An undefined `point` leaves its column empty, but the minimum width stays, so grades and marks
 * remain aligned between rows. A null `point` shows 'GP: N/A'; the total turns undefined into null
 * and so always has this text. Chips use their text as key.
 */
const Mark = ({ label, chips = [], mark, grade, point }: Exclude<MarkLine, false>) => (
  <Line top>
    <Column>
      <Words strong>{label}</Words>
      <Line wrap gap="xs">
        {chips.map((chip) => chip && <Pill key={chip} small text={chip} />)}
      </Line>
    </Column>
    <Words bold>{mark}</Words>
    <Words strong style={{ minWidth: 28, textAlign: 'right' }}>
      {grade}
    </Words>
    <Words size="sm" quiet color={Colors.textSecondary} style={{ minWidth: 52, textAlign: 'right' }}>
      {point === undefined ? '' : `GP: ${fixed(point, 1, 'N/A')}`}
    </Words>
  </Line>
);
