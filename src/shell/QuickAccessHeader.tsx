/*
 * Draws a coloured bar with a back button, a title, an optional subtitle and an optional element
 * at the right. The role decides only the background; going back is left to `useGoBack`. The bar
 * also sets the status bar to light content, to be readable on the role's colour.
 */
import { StatusBar } from 'expo-status-bar';
import ChevronLeft from 'lucide-react-native/icons/chevron-left';
import type { ReactNode } from 'react';
import { Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { IconButton } from '@/ui/Button';
import { Colors, FontSize, FontWeight, Radius, RoleColors, type RoleKey, Shadow, Spacing } from '@/ui/tokens';
import { useGoBack } from './useGoBack';

/**
 * `rightAction` does more than fill the right end: when it is set, the title may grow only to 1.1
 * times its size with the phone's text setting, which leaves room for both.
 */
type QuickAccessHeaderProps = { title: string; role: RoleKey; subtitle?: string; rightAction?: ReactNode };

/** The header of the screens that open over a role's tabs. */
export function QuickAccessHeader({ title, role, subtitle, rightAction }: QuickAccessHeaderProps) {
  // Added to the top padding, so that the colour reaches up behind the status bar while the
  // content starts below it. An inset of 44 gives a padding of 44 plus `Spacing.md`.
  const { top } = useSafeAreaInsets();
  const goBack = useGoBack();
  return (
    <View
      style={{
        ...Shadow.md,
        flexDirection: 'row',
        alignItems: 'center',
        gap: Spacing.md,
        paddingTop: top + Spacing.md,
        paddingBottom: Spacing.md,
        paddingHorizontal: Spacing.base,
        borderBottomLeftRadius: Radius.xl,
        borderBottomRightRadius: Radius.xl,
        backgroundColor: RoleColors[role].primary,
      }}
    >
      <StatusBar style="light" />
      <IconButton
        label="Back"
        icon={ChevronLeft}
        color={Colors.textOnPrimary}
        onPress={goBack}
        style={{ minWidth: 40, minHeight: 40, borderRadius: Radius.md, backgroundColor: 'rgba(255, 255, 255, 0.2)' }}
      />
      <View style={{ flex: 1 }}>
        <Text
          role="heading"
          numberOfLines={1}
          maxFontSizeMultiplier={rightAction ? 1.1 : undefined}
          style={{ fontSize: FontSize.xl, fontWeight: FontWeight.semibold, color: Colors.textOnPrimary }}
        >
          {title}
        </Text>
        {subtitle ? (
          <Text numberOfLines={1} style={{ fontSize: FontSize.base, color: 'rgba(255, 255, 255, 0.85)' }}>
            {subtitle}
          </Text>
        ) : null}
      </View>
      {rightAction}
    </View>
  );
}
