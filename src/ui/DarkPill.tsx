import { View } from 'react-native';
import type { Icon } from './Button';
import { Colors, Radius, Shadow, Spacing } from './tokens';
import { Words } from './Words';

/** How high one is. */
export const DARK_PILL = 24;

/** What somebody has to know whatever they look at. */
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
