/*
 * Draws a bar with a back button beside a small capitalised line and a larger title. It holds no
 * state: both texts come from the caller, and the button runs whatever `useGoBack` returns.
 */
import ArrowLeft from 'lucide-react-native/icons/arrow-left';
import { Text, View } from 'react-native';
import { useGoBack } from '@/shell/useGoBack';
import { IconButton } from '@/ui/Button';
import { Colors, FontSize, FontWeight, Radius, RoleColors, Spacing } from '@/ui/tokens';

/** Stands over the hub and its analytics. */
export function ModuleHeader({ kicker, title }: { kicker: string; title: string }) {
  const goBack = useGoBack();
  // Only the title has the heading role, so a screen reader doesn't announce the line above it as
  // a heading. The button keeps at least 44 by 44 points for the finger, and the texts take the
  // remaining width.
  return (
    <View
      style={{
        flexDirection: 'row',
        alignItems: 'center',
        gap: Spacing.md,
        paddingHorizontal: Spacing.base,
        paddingVertical: Spacing.md,
        borderBottomWidth: 1,
        borderColor: Colors.border,
        backgroundColor: Colors.surface,
      }}
    >
      <IconButton
        label="Back"
        icon={ArrowLeft}
        color={Colors.text}
        onPress={goBack}
        style={{ minWidth: 44, minHeight: 44, borderRadius: Radius.md, backgroundColor: Colors.surfaceAlt }}
      />
      <View style={{ flex: 1 }}>
        <Text
          style={{
            fontSize: FontSize.xs,
            fontWeight: FontWeight.bold,
            textTransform: 'uppercase',
            color: RoleColors.Admin.primary,
          }}
        >
          {kicker}
        </Text>
        <Text role="heading" style={{ fontSize: FontSize.xl, fontWeight: FontWeight.bold, color: Colors.text }}>
          {title}
        </Text>
      </View>
    </View>
  );
}
