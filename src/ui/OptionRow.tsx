import Check from 'lucide-react-native/icons/check';
import { Column, Line } from './Card';
import { Press } from './Press';
import { joinParts } from './text';
import { Colors, Spacing } from './tokens';
import { Words } from './Words';

type OptionRowProps = {
  title: string | null | undefined;
  /** A second line. */
  text?: string | null;
  /** Before the mark. */
  note?: string;
  chosen: boolean;
  /** Of the chosen one, and behind it. */
  color?: string;
  fill?: string;
  onPress: () => void;
};

/** One of several things, below one another, of which one is chosen. */
export const OptionRow = ({
  title,
  text,
  note,
  chosen,
  color = Colors.primary,
  fill = Colors.primaryLight,
  onPress,
}: OptionRowProps) => (
  <Press
    does={title ?? undefined}
    role="radio"
    aria-label={joinParts([title, text, note], ', ')}
    aria-checked={chosen}
    onPress={onPress}
    style={({ pressed }) => ({
      minHeight: 48,
      justifyContent: 'center',
      paddingHorizontal: Spacing.base,
      paddingVertical: Spacing.sm,
      backgroundColor: chosen ? fill : pressed ? Colors.surfaceAlt : Colors.surface,
    })}
  >
    <Line>
      <Column gap={0}>
        <Words size="md" lines={2} strong={chosen} color={chosen ? color : undefined}>
          {title}
        </Words>
        {text ? (
          <Words size="sm" quiet lines={1}>
            {text}
          </Words>
        ) : null}
      </Column>
      {note ? (
        <Words size="sm" quiet>
          {note}
        </Words>
      ) : null}
      {chosen ? <Check size={18} color={color} /> : null}
    </Line>
  </Press>
);
