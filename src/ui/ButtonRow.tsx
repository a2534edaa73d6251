import type { Icon } from './Button';
import { Line } from './Card';
import { Press } from './Press';
import { Radius, Spacing } from './tokens';
import { Words } from './Words';

type RowButton = {
  label: string;
  /** What screen readers call the button. By default they say the row's title and the label, such as "Mark all Present". */
  spoken?: string;
  onPress: () => void;
  icon?: Icon;
  colors: readonly [text: string, edge: string, ground: string];
  /** Makes it a radio button, and tells whether it is the chosen one. */
  chosen?: boolean;
};

type ButtonRowProps = { title?: string; buttons: RowButton[]; disabled?: boolean };

/**
 * A title, such as "Mark all:", and small buttons after it. The arrow keys only move the focus from one to the next, since a press may send
 * something.
 */
export const ButtonRow = ({ title, buttons, disabled }: ButtonRowProps) => (
  <Line wrap role="group">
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
