// What the screens about fees and salaries are made of.

import { type ComponentProps, type ReactNode, useState } from 'react';
import { View } from 'react-native';
import { RoleGradient } from '@/common/RoleGradient';
import { Button, type Icon } from '@/ui/Button';
import { Card, Column, EmptyCard, Line } from '@/ui/Card';
import { FailureLine } from '@/ui/ErrorScreen';
import { Fact } from '@/ui/Fact';
import { Colors, Radius, Shadow, Spacing, Tones } from '@/ui/tokens';
import { Words } from '@/ui/Words';

const INK = Colors.textOnPrimary;
/** What a sum says, in colours that are light enough for the dark card. */
export const Inks = { red: '#FECACA', green: '#BBF7D0', amber: '#FDE68A' } as const;

type MetricProps = Pick<ComponentProps<typeof Fact>, 'color' | 'light'> & { label: string; value: string };

/** A sum below its name, several to a line. */
export const Metric = (metric: MetricProps) => (
  <View accessible style={{ flexGrow: 1, flexBasis: '28%', minWidth: metric.light ? 120 : 80 }}>
    <Fact {...metric} />
  </View>
);

/** Sums in cards beside one another. */
export const MetricCards = ({ items }: { items: readonly MetricProps[] }) => (
  <Line style={{ alignItems: 'stretch' }}>
    {items.map((one) => (
      <Card key={one.label} style={{ flex: 1, padding: Spacing.sm }}>
        <Metric {...one} />
      </Card>
    ))}
  </Line>
);

type SummaryCardProps = {
  gradient: readonly [string, string];
  caption: string;
  /** What the title is, where it is an amount. */
  over?: string;
  title: string;
  line?: string;
  sums: readonly MetricProps[];
  children?: ReactNode;
};

/** What everything comes to, in the role's colours. */
export const SummaryCard = ({ gradient, caption, over, title, line, sums, children }: SummaryCardProps) => (
  <RoleGradient colors={gradient} style={{ ...Shadow.md, gap: Spacing.md, borderRadius: Radius.xl }}>
    <View style={{ gap: 2 }}>
      <Words size="xs" bold color={INK}>
        {caption}
      </Words>
      {over ? <Words color={INK}>{over}</Words> : null}
      <Words heading size="2xl" bold color={INK} lines={2}>
        {title}
      </Words>
      {line ? <Words color={INK}>{line}</Words> : null}
    </View>
    <View style={{ flexDirection: 'row', flexWrap: 'wrap', gap: Spacing.md }}>
      {sums.map((one) => (
        <Metric key={one.label} light {...one} />
      ))}
    </View>
    {children}
  </RoleGradient>
);

/** How far everything is paid; nothing while that is not known. */
export const PaidBar = ({ share, text }: { share: number | undefined; text: string }) => (
  <View style={{ gap: Spacing.xs }}>
    <View style={{ height: 8, borderRadius: 4, backgroundColor: 'rgba(255, 255, 255, 0.25)', overflow: 'hidden' }}>
      <View style={{ width: `${Math.min(share ?? 0, 100)}%`, height: 8, backgroundColor: INK }} />
    </View>
    <Words size="sm" color={INK}>
      {share === undefined ? '—' : `${share}${text}`}
    </Words>
  </View>
);

type AmountLineProps = {
  name: string;
  value: string;
  color?: string;
  /** Below the name. */
  text?: string;
  /** Below the amount: what is still owed. */
  note?: string | false | null;
};

/** One part of a payment or of a salary, with its amount. */
export const AmountLine = ({ name, value, color, text, note }: AmountLineProps) => (
  <Line top>
    <Column>
      <Words color={color}>{name}</Words>
      {text ? (
        <Words size="sm" quiet>
          {text}
        </Words>
      ) : null}
    </Column>
    <View style={{ alignItems: 'flex-end' }}>
      <Words strong color={color}>
        {value}
      </Words>
      {note ? (
        <Words size="sm" color={Tones.amber.ink}>
          {note}
        </Words>
      ) : null}
    </View>
  </Line>
);

export type RecordsProps<Row> = {
  rows: readonly Row[] | null;
  /** Why the ledger may not be whole. */
  error?: unknown;
  icon: Icon;
  empty: string;
  /** What they are, for screen readers, where several lists stand on a page. */
  of?: string;
  children: (row: Row, key: number) => ReactNode;
};

/** More are drawn when somebody asks for them: years of entries would hold the page up. */
const FIRST = 12;

/** A list that is missing beside an error is not known to be empty. */
export const isLost = ({ rows, error }: Pick<RecordsProps<unknown>, 'rows' | 'error'>) => !rows && !!error;

/** The cards of one kind of entries, or that there are none. */
export function Records<Row>({ rows, error, icon, empty, of, children }: RecordsProps<Row>) {
  const [all, showAll] = useState(false);
  if (isLost({ rows, error })) return <FailureLine text="This part could not be loaded." />;
  if (!rows?.length) return <EmptyCard icon={icon} title={empty} />;
  return (
    <>
      {(all ? rows : rows.slice(0, FIRST)).map(children)}
      {all || rows.length <= FIRST ? null : (
        <Button
          look="plain"
          color={Colors.primary}
          label={`Show all ${rows.length}`}
          of={of}
          onPress={() => showAll(true)}
        />
      )}
    </>
  );
}
