/*
 * Draws a row of equally wide tabs and keeps no choice of its own: a press reports the tab's key
 * through `onSelect`, and the underline moves once the parent passes that key back as `value`.
 */
import { View } from 'react-native';
import { Pill } from './Pill';
import { Press } from './Press';
import { useScreenColors } from './palette';
import { Colors, inkOf, Spacing } from './tokens';
import { Words } from './Words';

type TabsProps<Key extends string> = {
  /** A tab's count stands after its name. */
  tabs: readonly (readonly [key: Key, name: string, count?: string])[];
  /**
   * A key that is in none of the tabs leaves them all unmarked.
   */
  value: Key;
  /**
   * Also called for a press on the tab that is already chosen.
   */
  onSelect: (key: Key) => unknown;
  color?: string;
};

/** Tabs over a part of a screen. The chosen one is underlined. */
export function Tabs<Key extends string>({ tabs, value, onSelect, color: given }: TabsProps<Key>) {
  const { primary } = useScreenColors();
  // Used for the chosen tab's name and underline, but for the count's pill on the other tabs too.
  // An empty count draws no pill, while "0" does.
  const color = given ?? inkOf(primary);
  return (
    <View role="tablist" style={{ flexDirection: 'row', backgroundColor: Colors.surface }}>
      {tabs.map(([key, name, count]) => (
        <Press
          key={key}
          role="tab"
          aria-selected={key === value}
          onPress={() => onSelect(key)}
          style={{
            flex: 1,
            minHeight: 48,
            flexDirection: 'row',
            gap: Spacing.xs,
            alignItems: 'center',
            justifyContent: 'center',
            borderBottomWidth: 2,
            borderColor: key === value ? color : Colors.border,
          }}
        >
          <Words
            bold={key === value}
            strong
            centred
            color={key === value ? color : Colors.textSecondary}
            style={{ flexShrink: 1 }}
          >
            {name}
          </Words>
          {count ? <Pill small text={count} colors={[color, Colors.textOnPrimary]} /> : null}
        </Press>
      ))}
    </View>
  );
}
