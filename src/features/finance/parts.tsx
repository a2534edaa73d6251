// The parts of the screens about fees and salaries.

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
/** Colours for sums on the dark summary card. */
export const Inks = { red: '#FECACA', green: '#BBF7D0', amber: '#FDE68A' } as const;

type MetricProps = Omit<ComponentProps<typeof Fact>, 'value'> & { value: string };

/** A sum below its name. Several of them fit into a row. */
export const Metric = (metric: MetricProps) => (
  <View accessible style={{ flexGrow: 1, flexBasis: '28%', minWidth: metric.light ? 120 : 80 }}>
    <Fact {...metric} />
  </View>
);

/** A row of cards with a sum in each. */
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
  /** Shown above the title if the title is an amount, to say what the amount means. */
  over?: string;
  title: string;
  line?: string;
  sums: readonly MetricProps[];
  children?: ReactNode;
};

/** The card with the totals, in the role's colours. */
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

/** A bar with the paid share in per cent. It is empty while that is unknown. */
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
  /** Shown below the name. */
  text?: string;
  /** Shown below the amount, such as what is still owed. */
  note?: string | false | null;
};

/** One item of a payment or a salary, with its amount. */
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
  /** The error that came with the ledger. It means that missing rows are unknown, and not that there are none. */
  error?: unknown;
  icon: Icon;
  empty: string;
  /** Names the list for screen readers, where a page has several. */
  of?: string;
  children: (row: Row, key: number) => ReactNode;
};

/** The number of rows that are shown at first. A press shows the rest, since drawing years of entries takes long. */
const FIRST = 12;

/** True when the rows are missing because of an error, so that nobody knows whether there are any. */
export const isLost = ({ rows, error }: Pick<RecordsProps<unknown>, 'rows' | 'error'>) => !rows && !!error;

/** The cards of a list, or a text for an empty list. */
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
