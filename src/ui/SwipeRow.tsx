import type { ReactNode } from 'react';
import { Pressable, ScrollView, View } from 'react-native';
import type { Icon } from './Button';
import { Colors, Radius, Spacing, Tones } from './tokens';
import { Words } from './Words';

type SwipeRowProps = {
  /** The button's text, and what screen readers call it. */
  label: string;
  spoken: string;
  icon: Icon;
  onPress: () => unknown;
  disabled?: boolean;
  children: ReactNode;
};

/**
 * A row that a swipe to the left moves aside, as far as the button behind it. In a list it needs the person's id as its `key`: the
 * list uses rows again, and one that stands open would be open for somebody else.
 */
export const SwipeRow = ({ label, spoken, icon: Picture, onPress, disabled, children }: SwipeRowProps) => (
  <ScrollView
    horizontal
    bounces={false}
    overScrollMode="never"
    decelerationRate="fast"
    snapToOffsets={[0]}
    showsHorizontalScrollIndicator={false}
    keyboardShouldPersistTaps="handled"
    // The row takes the whole width, and the button a quarter of it beyond the edge.
    contentContainerStyle={{ width: '125%' }}
  >
    <View style={{ width: '80%' }}>{children}</View>
    <View style={{ width: '20%', paddingLeft: Spacing.sm }}>
      <Pressable
        role="button"
        aria-label={spoken}
        aria-disabled={disabled}
        disabled={disabled}
        onPress={onPress}
        style={({ pressed }) => ({
          flex: 1,
          alignItems: 'center',
          justifyContent: 'center',
          gap: Spacing.xs,
          borderRadius: Radius.lg,
          backgroundColor: Tones.red.icon,
          opacity: disabled ? 0.5 : pressed ? 0.7 : 1,
        })}
      >
        <Picture size={22} color={Colors.textOnPrimary} />
        <Words size="sm" strong centred color={Colors.textOnPrimary}>
          {label}
        </Words>
      </Pressable>
    </View>
  </ScrollView>
);
