import Check from 'lucide-react-native/icons/check';
import { Column, Line } from './Card';
import { Press } from './Press';
import { joinParts } from './text';
import { Colors, Spacing } from './tokens';
import { Words } from './Words';

type OptionRowProps = {
  title: string | null | undefined;
  /** A small second line below the title. */
  text?: string | null;
  /** A small text at the end of the row. */
  note?: string;
  chosen: boolean;
  /** The colours of a chosen row: its text, and the background behind it. */
  color?: string;
  fill?: string;
  onPress: () => void;
};

/** One row in a list of options, of which one can be chosen. */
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
