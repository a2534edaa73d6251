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

/** The least room for a name and an address. What stands at the end of the line gives way to it. */
const NAME = 128;

/** A text, or one with a picture before it. */
type Note = string | readonly [icon: Icon, text: string];

type PersonCardProps = {
  name: string;
  /** In place of a missing name. It gives no letter to a missing photo. */
  unnamed?: string;
  photo?: string | null;
  /** How many words of the name give their letter to a missing photo. */
  letters?: number;
  /** Stands there for a name without letters. */
  letter?: string;
  notes: readonly Note[];
  size?: number;
  /** Opens the person. What is to be pressed beside that stands in `actions` and `children`. */
  onPress?: () => unknown;
  /** What that does, for screen readers; the notes follow. */
  spoken?: string;
  /** Part of what is pressed, such as a state or "Open". */
  end?: ReactNode;
  actions?: ReactNode;
  children?: ReactNode;
};

/** One person of a list. */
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
        <View style={{ flex: 1, minWidth: NAME, gap: 2 }}>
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

/** The word at the end of a result that leads to a person. */
export const OpenWord = () => (
  <Words size="sm" strong color={useScreenColors().primary}>
    Open
  </Words>
);
