import { Pressable, View } from 'react-native';
import { Colors } from './tokens';
import { Words } from './Words';

type TabsProps<Key extends string> = {
  tabs: readonly (readonly [key: Key, name: string])[];
  value: Key;
  onSelect: (key: Key) => unknown;
  color?: string;
};

/** Names of parts that share one place; the chosen one is underlined. */
export const Tabs = <Key extends string>({ tabs, value, onSelect, color = Colors.primary }: TabsProps<Key>) => (
  <View role="tablist" style={{ flexDirection: 'row', backgroundColor: Colors.surface }}>
    {tabs.map(([key, name]) => (
      <Pressable
        key={key}
        role="tab"
        aria-selected={key === value}
        onPress={() => onSelect(key)}
        style={{
          flex: 1,
          minHeight: 48,
          alignItems: 'center',
          justifyContent: 'center',
          borderBottomWidth: 2,
          borderColor: key === value ? color : Colors.border,
        }}
      >
        <Words bold={key === value} strong centred color={key === value ? color : Colors.textSecondary}>
          {name}
        </Words>
      </Pressable>
    ))}
  </View>
);
