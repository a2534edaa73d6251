import { ActivityIndicator, ScrollView, View } from 'react-native';
import { Line } from './Card';
import { FailureLine } from './ErrorScreen';
import { Press } from './Press';
import { useScreenColors } from './palette';
import { Colors, inkOf, Radius, Spacing, tint } from './tokens';
import { Words } from './Words';

/** How high a chip is. */
export const CHIP = 44;

type One<Chosen> = Chosen extends readonly (infer Each)[] ? Each : Chosen;

export type Chip<Value = string> = {
  value: Value;
  label?: string | null;
  /** In place of the row's; a dot shows it also while the chip is not chosen. */
  color?: string;
  /** A second line. */
  text?: string;
  /** How many there are of it. */
  count?: number;
};

type ChipRowProps<Chosen extends string | readonly string[]> = {
  /** What screen readers call the chips. */
  label: string;
  /** Whether it stands above them, as in forms. */
  labelled?: boolean;
  items: readonly Chip<One<Chosen>>[];
  /** A list for several choices, in the order of tapping. */
  value: Chosen | null | undefined;
  onSelect: (value: NoInfer<Chosen>) => unknown;
  color?: string;
  /** Stays in one row, however many there are. */
  scrolls?: boolean;
  isLoading?: boolean;
  /** What stands there when there is nothing to choose from. */
  empty?: string;
  /** Why the choices could not be loaded. */
  error?: string | null;
  onRetry?: () => unknown;
};

/** A few choices that are all in sight. */
export function ChipRow<Chosen extends string | readonly string[]>({
  label,
  labelled,
  items,
  value,
  onSelect,
  color: given,
  scrolls,
  isLoading,
  empty,
  error,
  onRetry,
}: ChipRowProps<Chosen>) {
  const { primary } = useScreenColors();
  const color = given ?? inkOf(primary);
  const several = Array.isArray(value);
  const chosen: readonly unknown[] = several ? value : [value];
  function press(one: One<Chosen>) {
    const others = chosen.filter((other) => other !== one);
    onSelect((several ? (others.length < chosen.length ? others : [...chosen, one]) : one) as Chosen);
  }
  const chips = items.map((item) => (
    <ChipButton
      key={String(item.value)}
      {...item}
      role={several ? 'checkbox' : 'radio'}
      color={item.color ?? color}
      dot={item.color !== undefined}
      chosen={chosen.includes(item.value)}
      onPress={() => press(item.value)}
    />
  ));
  return (
    <View role={several ? 'group' : 'radiogroup'} aria-label={label} style={{ gap: Spacing.xs }}>
      {labelled ? (
        <Words size="sm" strong quiet>
          {label}
        </Words>
      ) : null}
      {!items.length ? null : scrolls ? (
        <ScrollView
          horizontal
          showsHorizontalScrollIndicator={false}
          keyboardShouldPersistTaps="handled"
          contentContainerStyle={{ gap: Spacing.sm }}
        >
          {chips}
        </ScrollView>
      ) : (
        <Line wrap>{chips}</Line>
      )}
      {error ? (
        <FailureLine text={error} onRetry={onRetry} of={label} />
      ) : items.length ? null : isLoading ? (
        <ActivityIndicator
          aria-label={`Loading ${label}`}
          color={color}
          style={{ alignSelf: 'flex-start', height: CHIP }}
        />
      ) : empty ? (
        <Words quiet aria-live="polite">
          {empty}
        </Words>
      ) : null}
    </View>
  );
}

type ChipButtonProps = Omit<Chip, 'value'> & {
  role: 'radio' | 'checkbox';
  color: string;
  dot: boolean;
  chosen: boolean;
  onPress: () => void;
};

const ChipButton = ({ role, label, text, count, color, dot, chosen, onPress }: ChipButtonProps) => (
  <Press
    role={role}
    aria-checked={chosen}
    onPress={onPress}
    style={({ pressed }) => ({
      minHeight: CHIP,
      maxWidth: '100%',
      flexDirection: 'row',
      alignItems: 'center',
      gap: Spacing.sm,
      paddingHorizontal: Spacing.md,
      borderWidth: 1,
      borderColor: chosen ? color : Colors.border,
      borderRadius: Radius.full,
      backgroundColor: chosen ? tint(color, '14') : Colors.surface,
      opacity: pressed ? 0.6 : 1,
    })}
  >
    {dot ? <View style={{ width: 8, height: 8, borderRadius: 4, backgroundColor: color }} /> : null}
    <View style={{ flexShrink: 1 }}>
      <Words lines={1} bold={chosen} color={chosen ? color : undefined}>
        {label}
      </Words>
      {text ? (
        <Words size="xs" quiet lines={1}>
          {text}
        </Words>
      ) : null}
    </View>
    {count === undefined ? null : (
      <Words size="sm" bold color={color}>
        {count}
      </Words>
    )}
  </Press>
);
