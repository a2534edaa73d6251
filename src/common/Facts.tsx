import type { ReactNode } from 'react';
import { View } from 'react-native';
import { heardAs } from '@/platform/heard';
import type { Icon } from '@/ui/Button';
import { Card, Line } from '@/ui/Card';
import { IconTitle } from '@/ui/IconTitle';
import { Press } from '@/ui/Press';
import { useScreenColors } from '@/ui/palette';
import { Colors, Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';

type Value = string | number | boolean | null | undefined | readonly (string | null)[];
type More = { icon?: Icon; onPress?: () => unknown };
/** `missing` is shown when there is no value. When it is null, the row is left out. */
export type FactRow = readonly [label: string, value: Value, missing?: string | null, more?: More];
export type FactSection = readonly [title: string, icon: Icon, facts: readonly FactRow[], below?: ReactNode];

type FactsProps = {
  sections: readonly FactSection[];
  /** The `missing` text of all rows that have none of their own. */
  missing?: string | null;
  /** The text for a value that is an empty list. Without it, `missing` is shown there too. */
  none?: string | null;
  /** Writes the labels in small capitals, or the titles of the sections too. */
  capitals?: 'labels' | 'all';
  /** Puts each label above its value, so that long values fit. The words of a value begin with capitals, except in mail addresses. */
  stacked?: boolean;
};

/** A value as text; an empty text when the school has recorded nothing. */
function textOf(value: Value) {
  if (Array.isArray(value))
    return value
      .filter((one) => one?.trim())
      .join(', ')
      .trim();
  return value ? String(value).trim() : '';
}

/** What the school knows about a person: a card for each section, with a row for each fact. */
export const Facts = ({ sections, missing = 'Not provided', none = missing, capitals, stacked = false }: FactsProps) =>
  sections.map(([title, icon, facts, below]) => {
    const rows = facts.flatMap(([label, value, ownMissing, more]) => {
      const text = textOf(value);
      if (text) return [{ label, text, ...more }];
      const usual = Array.isArray(value) ? none : missing;
      const instead = ownMissing === undefined ? usual : ownMissing;
      return instead === null ? [] : [{ label, text: instead, icon: more?.icon }];
    });
    return (
      <FactCard key={title} title={title} icon={icon} capitals={capitals === 'all'}>
        {rows.length ? (
          <View>
            {rows.map((row, at) => (
              <View key={row.label} style={at > 0 && { borderTopWidth: 1, borderColor: Colors.border }}>
                <Row {...row} capitals={!!capitals} stacked={stacked} />
              </View>
            ))}
          </View>
        ) : null}
        {below}
      </FactCard>
    );
  });

type FactCardProps = { title: string; icon: Icon; capitals?: boolean; children?: ReactNode };

/** The card of one section. It can hold anything, not only facts. */
export function FactCard({ title, icon, capitals, children }: FactCardProps) {
  const { primary, light } = useScreenColors();
  return (
    <Card>
      {title ? <IconTitle heading capitals={capitals} icon={icon} tone={[light, primary]} title={title} /> : null}
      {children}
    </Card>
  );
}

type RowProps = { label: string; text: string; capitals: boolean; stacked: boolean } & More;

// Lets a long address wrap inside the card.
const beside = { flexShrink: 1, minWidth: 0, textAlign: 'right' } as const;

function Row({ label, text, icon: Picture, onPress, capitals, stacked }: RowProps) {
  const { primary } = useScreenColors();
  const value = (
    <Words
      strong
      selectable={!onPress}
      color={onPress ? primary : undefined}
      style={stacked ? { textTransform: text.includes('@') ? 'none' : 'capitalize' } : beside}
    >
      {text}
    </Words>
  );
  const content = stacked ? (
    <View style={{ gap: 2, paddingVertical: Spacing.sm }}>
      <Words size="sm" quiet>
        {label}
      </Words>
      {value}
    </View>
  ) : (
    <Line apart top gap="base" style={{ paddingVertical: 10 }}>
      <Line style={{ maxWidth: '45%' }}>
        {Picture ? <Picture size={16} color={Colors.textSecondary} /> : null}
        <Words quiet {...(capitals && { size: 'xs', strong: true, capitals })}>
          {label}
        </Words>
      </Line>
      {value}
    </Line>
  );
  return onPress ? (
    <Press role="link" {...heardAs(`${label}: ${text}`)} onPress={onPress}>
      {content}
    </Press>
  ) : (
    content
  );
}
