import { View } from 'react-native';
import type { Icon } from './Button';
import { Colors, Radius, Shadow, Spacing } from './tokens';
import { Words } from './Words';

/** The height of a `DarkPill`. */
export const DARK_PILL = 24;

/** A small dark label for what people must know on every screen, such as that they are offline. */
export const DarkPill = ({ icon: Picture, text }: { icon: Icon; text: string }) => (
  <View
    style={{
      ...Shadow.md,
      flexDirection: 'row',
      alignItems: 'center',
      gap: Spacing.xs,
      minHeight: DARK_PILL,
      paddingHorizontal: Spacing.md,
      borderRadius: Radius.full,
      backgroundColor: Colors.textPrimary,
    }}
  >
    <Picture size={14} strokeWidth={2} color={Colors.textOnPrimary} />
    <Words size="xs" strong color={Colors.textOnPrimary}>
      {text}
    </Words>
  </View>
);
