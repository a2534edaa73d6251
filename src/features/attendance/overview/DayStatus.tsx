import type { ReactNode } from 'react';
import { Card, Column, Line } from '@/ui/Card';
import { Figures } from '@/ui/Figures';
import { Photo } from '@/ui/Photo';
import { Pill } from '@/ui/Pill';
import { capitalised, initials } from '@/ui/text';
import { Colors, Deep, pairOf, Radius, Spacing, Tones } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { recordsOf } from '../records';

/** Ground and ink of each word; any other one looks like a holiday. */
const COLORS: Record<string, readonly [ground: string, ink: string]> = {
  present: pairOf('emerald'),
  late: pairOf('amber'),
  absent: pairOf('rose'),
  leave: pairOf('sky'),
};

type StatusFiguresProps = {
  words: readonly string[];
  people: readonly { attendance: Parameters<typeof recordsOf>[0] }[];
};

/** How many were there on a day, late, absent and on leave. Who has no record counts as absent, also on a holiday. */
export const StatusFigures = ({ words, people }: StatusFiguresProps) => (
  <Card style={{ padding: Spacing.md, borderRadius: Radius.md }}>
    <Figures
      items={Object.entries(COLORS).map(([word, [, ink]]) => [word, words.filter((one) => one === word).length, ink])}
    />
    {people.some(({ attendance }) => recordsOf(attendance).length) ? null : (
      <Words quiet centred>
        No attendance is recorded for this day, so everybody counts as absent.
      </Words>
    )}
  </Card>
);

type StatusRowProps = {
  name: string;
  /** Stands in the picture of somebody without a name. */
  letter: string;
  /** Of the day. */
  word: string;
  /** Below the name. */
  children: ReactNode;
};

/** A person and the word of their day. */
export const StatusRow = ({ name, letter, word, children }: StatusRowProps) => (
  <Card accessible style={{ padding: Spacing.md, borderRadius: Radius.md }}>
    <Line gap="md">
      <Photo
        initials={initials(name, { words: 1, fallback: letter })}
        color={Colors.primary}
        background={Colors.primaryLight}
      />
      <Column gap={0}>
        <Words size="md" strong lines={2}>
          {name}
        </Words>
        {children}
      </Column>
      <Pill text={capitalised(word)} colors={COLORS[word] ?? [Tones.slate.bg, Deep.grey]} />
    </Line>
  </Card>
);
