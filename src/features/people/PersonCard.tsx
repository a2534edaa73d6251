import type { ReactNode } from 'react';
import { View } from 'react-native';
import type { Icon } from '@/ui/Button';
import { Card, Column, Line } from '@/ui/Card';
import { IconWords } from '@/ui/IconWords';
import { Photo } from '@/ui/Photo';
import { Press } from '@/ui/Press';
import { useScreenColors } from '@/ui/palette';
import { initials, joinParts } from '@/ui/text';
import { Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';

/** The smallest width of the name and the notes. If the line is too narrow for this, its `end` wraps into the next line. */
const NAME_WIDTH = 128;

/** A text, or a text with an icon before it. */
type Note = string | readonly [icon: Icon, text: string];

type PersonCardProps = {
  name: string;
  /** Shown in place of a missing name, such as "Unnamed Teacher". */
  unnamed?: string;
  photo?: string | null;
  /** How many initials of the name are shown when there is no photo. */
  letters?: number;
  /** Shown in place of the initials when the name has none. */
  letter?: string;
  notes: readonly Note[];
  size?: number;
  /** Opens the person. Other buttons belong into `actions` and `children`. */
  onPress?: () => unknown;
  /** What a press does, for screen readers, which read the notes after it. */
  spoken?: string;
  /** Shown at the end of the line, inside the part that can be pressed, such as a status or "Open". */
  end?: ReactNode;
  actions?: ReactNode;
  children?: ReactNode;
};

/** The card of a person in a list. */
export function PersonCard({
  name,
  unnamed,
  photo,
  letters = 1,
  letter = '?',
  notes,
  size = 44,
  onPress,
  spoken,
  end,
  actions,
  children,
}: PersonCardProps) {
  const short = notes.filter((note) => typeof note === 'string');
  const pictured = notes.filter((note) => typeof note !== 'string');
  const person = (
    <>
      <Line wrap={!!end} gap="md">
        <Photo uri={photo} initials={initials(name, { words: letters, fallback: letter })} size={size} />
        <View style={{ flex: 1, minWidth: NAME_WIDTH, gap: 2 }}>
          <Words size="md" strong lines={3}>
            {name || unnamed}
          </Words>
          {short.map((note, at) => (
            <Words key={`${at} ${note}`} size="sm" quiet lines={2}>
              {note}
            </Words>
          ))}
        </View>
        {end ? <View style={{ marginLeft: 'auto' }}>{end}</View> : null}
      </Line>
      {pictured.map(([picture, note], at) => (
        <IconWords top quiet key={`${at} ${note}`} icon={picture}>
          {note}
        </IconWords>
      ))}
    </>
  );
  return (
    <Card style={{ padding: Spacing.md }}>
      <Line>
        {onPress ? (
          <Press
            role="button"
            aria-label={spoken && joinParts([spoken, ...short], ', ')}
            onPress={onPress}
            style={({ pressed }) => ({ flex: 1, minWidth: 0, gap: Spacing.sm, opacity: pressed ? 0.6 : 1 })}
          >
            {person}
          </Press>
        ) : (
          <Column gap={Spacing.sm}>{person}</Column>
        )}
        {actions}
      </Line>
      {children}
    </Card>
  );
}

/** The word "Open" at the end of a card that opens a person. */
export const OpenWord = () => (
  <Words size="sm" strong color={useScreenColors().primary}>
    Open
  </Words>
);
