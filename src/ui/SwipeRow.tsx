import type { ReactNode } from 'react';
import { View } from 'react-native';
import { inBrowser } from '@/platform/browser';
import type { Icon } from './Button';
import { Press } from './Press';
import { ScrollView } from './scrolling';
import { Colors, Radius, Spacing, Tones } from './tokens';
import { Words } from './Words';

type SwipeRowProps = {
  label: string;
  /** What screen readers call the button, such as "Reset password of Sita Rai". */
  spoken: string;
  icon: Icon;
  onPress: () => unknown;
  disabled?: boolean;
  children: ReactNode;
};

// In browsers the button is always visible. There its colours are pale, so that the people stand out more.
const [ground, ink] = inBrowser ? [Tones.red.bg, Tones.red.ink] : [Tones.red.icon, Colors.textOnPrimary];

/** The button behind a row. It fills the width that it is given. */
const RowButton = ({ label, spoken, icon: Picture, onPress, disabled }: Omit<SwipeRowProps, 'children'>) => (
  <Press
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
      backgroundColor: ground,
      opacity: disabled ? 0.5 : pressed ? 0.7 : 1,
    })}
  >
    <Picture size={22} color={ink} />
    <Words size={inBrowser ? 'xs' : 'sm'} strong centred color={ink}>
      {label}
    </Words>
  </Press>
);

/**
 * A row with a button behind it, which a swipe to the left uncovers. In a list it needs the person's id as its `key`: the list uses a
 * row's view for other people too, and theirs would be uncovered as well. In browsers, where a mouse can't swipe, the button stands
 * beside the row.
 */
export const SwipeRow = ({ children, ...button }: SwipeRowProps) =>
  inBrowser ? (
    <View style={{ flexDirection: 'row', gap: Spacing.xs }}>
      <View style={{ flex: 1, minWidth: 0 }}>{children}</View>
      <View style={{ width: 56 }}>
        <RowButton {...button} />
      </View>
    </View>
  ) : (
    <ScrollView
      horizontal
      bounces={false}
      overScrollMode="never"
      decelerationRate="fast"
      snapToOffsets={[0]}
      showsHorizontalScrollIndicator={false}
      // The row takes the whole width, and the button a quarter of it beyond the edge.
      contentContainerStyle={{ width: '125%' }}
    >
      <View style={{ width: '80%' }}>{children}</View>
      <View style={{ width: '20%', paddingLeft: Spacing.sm }}>
        <RowButton {...button} />
      </View>
    </ScrollView>
  );
