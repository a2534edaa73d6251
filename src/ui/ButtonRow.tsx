import type { Icon } from './Button';
import { Line } from './Card';
import { Press } from './Press';
import { Radius, Spacing } from './tokens';
import { Words } from './Words';

type RowButton = {
  label: string;
  /** What screen readers call it, in place of the word before the buttons and the label. */
  spoken?: string;
  onPress: () => void;
  icon?: Icon;
  /** Of the text, the edge and the ground. */
  colors: readonly [text: string, edge: string, ground: string];
  /** For a choice: whether it is this one. */
  chosen?: boolean;
};

type ButtonRowProps = { title?: string; buttons: RowButton[]; disabled?: boolean };

/** Small buttons after a word that they have in common, such as "Mark all:". */
export const ButtonRow = ({ title, buttons, disabled }: ButtonRowProps) => (
  <Line wrap>
    {title ? (
      <Words size="sm" quiet>
        {title}
      </Words>
    ) : null}
    {buttons.map(({ label, spoken, onPress, icon: Picture, colors: [text, edge, ground], chosen }) => (
      <Press
        key={label}
        role={chosen === undefined ? 'button' : 'radio'}
        aria-label={spoken ?? (title ? `${title.replace(':', '')} ${label}` : label)}
        aria-checked={chosen}
        aria-disabled={disabled}
        disabled={disabled}
        onPress={onPress}
        style={({ pressed }) => ({
          flexGrow: 1,
          maxWidth: '100%',
          minHeight: 44,
          flexDirection: 'row',
          alignItems: 'center',
          justifyContent: 'center',
          gap: Spacing.xs,
          paddingHorizontal: Spacing.md,
          borderWidth: 1,
          borderColor: edge,
          borderRadius: Radius.md,
          backgroundColor: ground,
          opacity: disabled ? 0.5 : pressed ? 0.6 : 1,
        })}
      >
        {Picture ? <Picture size={18} color={text} /> : null}
        <Words strong lines={1} color={text}>
          {label}
        </Words>
      </Press>
    ))}
  </Line>
);
