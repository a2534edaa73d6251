import type { ComponentType, ReactNode } from 'react';
import { ActivityIndicator, type ViewStyle } from 'react-native';
import { chosenButton } from '@/platform/heard';
import { useDialogs } from './dialogs';
import { Press, type PressProps } from './Press';
import { useColor } from './palette';
import { Colors, Radius, Spacing } from './tokens';
import { useAlone } from './useAlone';
import { Words } from './Words';

export type Icon = ComponentType<{ size?: number; color?: string; strokeWidth?: number }>;

/** Runs one press at a time: further presses do nothing until the work of `onPress` has ended. */
export function usePress(onPress: (() => unknown) | undefined) {
  const [alone, busy] = useAlone();
  const press = () =>
    alone(async () => {
      await onPress?.();
    }).catch(console.error);
  return [press, busy] as const;
}

type ButtonProps = {
  label: string;
  onPress: () => unknown;
  icon?: Icon;
  color?: string;
  /** Filled with the colour, outlined, or text alone. */
  look?: 'filled' | 'outlined' | 'plain';
  disabled?: boolean;
  /** True while something else keeps the button waiting, such as a save that an earlier form began. */
  busy?: boolean;
  /** Shown in place of the label while the press runs. */
  busyLabel?: string;
  /** Whom or what the button is about, such as a student's name. Screen readers add it to the label, where every row has such a button. */
  of?: string | null;
  /** What screen readers say instead of the label, where that says too little. */
  spoken?: string;
  /** A fixed name for the action, such as "save" for a button whose label changes from "Save (2)" to "Save (3)". */
  does?: string;
  /** For a button that stays pressed, such as "Like": whether it is. */
  chosen?: boolean;
  style?: ViewStyle;
};

export function Button({
  label,
  onPress,
  icon: Picture,
  color: given,
  look = 'filled',
  disabled,
  busy: waiting = false,
  busyLabel,
  of,
  spoken = of ? `${label}: ${of}` : label,
  does = spoken,
  chosen,
  style,
}: ButtonProps) {
  const color = useColor(given);
  const [press, pressing] = usePress(onPress);
  // While a dialog waits for an answer the button isn't busy: the person has to act, not the server.
  const isAsked = useDialogs(({ open }) => open.length > 0);
  const busy = (pressing || waiting) && !isAsked;
  const ink = look === 'filled' ? Colors.textOnPrimary : color;
  return (
    <Press
      does={does}
      role="button"
      aria-label={spoken}
      {...(chosen !== undefined && chosenButton(chosen))}
      aria-busy={busy}
      aria-disabled={disabled || busy}
      disabled={disabled || waiting}
      onPress={press}
      style={({ pressed }) => ({
        minHeight: 48,
        flexDirection: 'row',
        alignItems: 'center',
        justifyContent: 'center',
        gap: Spacing.sm,
        paddingHorizontal: Spacing.md,
        borderRadius: Radius.md,
        borderWidth: look === 'outlined' ? 1 : 0,
        borderColor: Colors.border,
        backgroundColor: look === 'filled' ? color : 'transparent',
        opacity: disabled ? 0.5 : busy || pressed ? 0.6 : 1,
        ...style,
      })}
    >
      {busy ? (
        <ActivityIndicator aria-hidden size="small" color={ink} />
      ) : Picture ? (
        <Picture size={20} color={ink} />
      ) : null}
      {/* A long label must fit into the width of a small phone. */}
      <Words size={label.length > 24 ? 'base' : 'md'} strong centred color={ink} style={{ flexShrink: 1 }}>
        {busy && busyLabel ? busyLabel : label}
      </Words>
    </Press>
  );
}

/** A form's "Cancel". It stands before the button that saves or sends, and is as wide as that. */
export const CancelButton = (props: Pick<ButtonProps, 'color' | 'disabled' | 'onPress'>) => (
  <Button label="Cancel" look="outlined" style={{ flex: 1 }} {...props} />
);

/** An icon as a button. Screen readers say its label. The area that takes touches is at least 44 points wide and high. */
export function IconButton({
  label,
  icon: Picture,
  onPress,
  color = Colors.textSecondary,
  size = 22,
  style,
  ...rest
}: Omit<PressProps, 'onPress' | 'style' | 'children'> & {
  label: string;
  icon: Icon;
  onPress: () => unknown;
  color?: string;
  size?: number;
  style?: ViewStyle;
  children?: ReactNode;
}) {
  const [press] = usePress(onPress);
  return (
    <Press
      role="button"
      aria-label={label}
      onPress={press}
      hitSlop={8}
      style={({ pressed }) => ({
        minWidth: 36,
        minHeight: 36,
        alignItems: 'center',
        justifyContent: 'center',
        opacity: pressed ? 0.6 : 1,
        ...style,
      })}
      {...rest}
    >
      <Picture size={size} color={color} />
    </Press>
  );
}
