// What the ledgers of principals and teachers share: how students are loaded page by page, and how one of them is shown.
import type { ReactNode } from 'react';
import { View } from 'react-native';
import { Column, Line } from '@/ui/Card';
import { Pill } from '@/ui/Pill';
import { Colors, Spacing, tint } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { type Amount, isAbove0 } from '../formats';

const SIZE = 50;

/** The options of `usePagedList` that are the same for all ledgers. */
export const inPages = {
  size: SIZE,
  page: (page: number) => ({ page, limit: SIZE }),
  id: (row: { studentId: string | null }) => row.studentId,
  whole: true,
};

type StudentLineProps = {
  name: string | null;
  roll: string;
  rank?: Amount;
  grade: string | null;
  gradeColor: string;
  /** The opacity of the colour behind the grade, as two hex digits. */
  alpha?: string;
  /** Shown before the grade. */
  children?: ReactNode;
  /** Shown after the grade. */
  end?: ReactNode;
};

export const StudentLine = ({ name, roll, rank, grade, gradeColor, alpha = '20', children, end }: StudentLineProps) => (
  <Line gap="md">
    {isAbove0(rank) ? (
      <View style={{ alignItems: 'center', gap: 2 }}>
        <Words size="xs" strong quiet>
          Rank
        </Words>
        <View style={circle}>
          <Words strong size="sm" lines={1} color={Colors.primary}>
            {rank}
          </Words>
        </View>
      </View>
    ) : null}
    <Column>
      <Words size="md" strong lines={2}>
        {name}
      </Words>
      <Words size="sm" quiet>
        {roll}
      </Words>
    </Column>
    {children}
    {grade ? <Pill text={grade} colors={[tint(gradeColor, alpha), gradeColor]} /> : null}
    {end}
  </Line>
);

const circle = {
  minWidth: 36,
  height: 36,
  alignItems: 'center',
  justifyContent: 'center',
  paddingHorizontal: Spacing.xs,
  borderRadius: 18,
  backgroundColor: Colors.primaryLight,
} as const;
