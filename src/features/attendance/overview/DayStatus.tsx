import type { ReactNode } from 'react';
import { Card, Column, Line } from '@/ui/Card';
import { Figures } from '@/ui/Figures';
import { Photo } from '@/ui/Photo';
import { Pill } from '@/ui/Pill';
import { byWord, capitalised, initials } from '@/ui/text';
import { Colors, Deep, pairOf, Radius, Spacing, Tones } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { recordsOf } from '../records';

/** The colours of each status. Any other one, such as "holiday", is grey. */
const COLORS: Record<string, readonly [ground: string, ink: string]> = {
  present: pairOf('emerald'),
  late: pairOf('amber'),
  absent: pairOf('rose'),
  leave: pairOf('sky'),
};
const colorsOf = byWord(COLORS);

type StatusFiguresProps = {
  words: readonly string[];
  people: readonly { attendance: Parameters<typeof recordsOf>[0] }[];
};

/** How many people have each status of a day. If nobody has a record, such as on a holiday, a line explains why all of them are absent. */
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
  /** Shown in place of the photo if the person has no name. */
  letter: string;
  /** The status of the day, such as "late". */
  word: string;
  /** Shown below the name. */
  children: ReactNode;
};

/** A person in a list, with the status of the day. */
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
      <Pill text={capitalised(word)} colors={colorsOf(word) ?? [Tones.slate.bg, Deep.grey]} />
    </Line>
  </Card>
);
