import { ActivityIndicator, View } from 'react-native';
import { Line } from './Card';
import { FailureLine } from './ErrorScreen';
import { Press } from './Press';
import { useScreenColors } from './palette';
import { ScrollView } from './scrolling';
import { Colors, inkOf, Radius, Spacing, tint } from './tokens';
import { Words } from './Words';

/** How high a chip is. */
export const CHIP = 44;

type One<Chosen> = Chosen extends readonly (infer Each)[] ? Each : Chosen;

export type Chip<Value = string> = {
  value: Value;
  label?: string | null;
  /** The chip's own colour instead of the row's. A dot shows it even when the chip isn't chosen. */
  color?: string;
  /** A small second line below the label. */
  text?: string;
  /** A number at the end of the chip, such as how many notices a category has. */
  count?: number;
};

type ChipRowProps<Chosen extends string | readonly string[]> = {
  /** What screen readers call the chips. */
  label: string;
  /** Shows the label above the chips, as in forms. "capitals" writes it in small capitals. */
  labelled?: boolean | 'capitals';
  items: readonly Chip<One<Chosen>>[];
  /** The chosen value. With a list several can be chosen, which stand in the order in which they were pressed. */
  value: Chosen | null | undefined;
  onSelect: (value: NoInfer<Chosen>) => unknown;
  color?: string;
  /** Keeps all chips in one row, which scrolls. */
  scrolls?: boolean;
  isLoading?: boolean;
  /** Shown when there is nothing to choose from. */
  empty?: string;
  /** Why the choices could not be loaded. */
  error?: string | null;
  onRetry?: () => unknown;
};

/** A few choices as round buttons beside one another. */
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
    if (!several) onSelect(one as Chosen);
    else if (chosen.includes(one)) onSelect(chosen.filter((other) => other !== one) as readonly unknown[] as Chosen);
    else onSelect([...chosen, one] as readonly unknown[] as Chosen);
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
        <Words size="sm" strong quiet capitals={labelled === 'capitals'}>
          {label}
        </Words>
      ) : null}
      {!items.length ? null : scrolls ? (
        <ScrollView horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={{ gap: Spacing.sm }}>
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
