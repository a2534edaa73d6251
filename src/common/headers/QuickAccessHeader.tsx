import { LinearGradient } from 'expo-linear-gradient';
import { StatusBar } from 'expo-status-bar';
import ChevronLeft from 'lucide-react-native/icons/chevron-left';
import type { ReactNode } from 'react';
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { type Icon, IconButton } from '@/ui/Button';
import { Column, Line } from '@/ui/Card';
import { PageTitle } from '@/ui/PageTitle';
import { Colors, Radius, RoleColors, type RoleKey, Shadow, Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { useGoBack } from './useGoBack';

type QuickAccessHeaderProps = {
  title: string;
  /** Replaces the title in the browser's tab if the title is a person's name, which the browser's history would keep. */
  tab?: string;
  role: RoleKey;
  /** A line in small capitals above the title. */
  kicker?: string;
  subtitle?: string;
  /** Shown before the title. */
  icon?: Icon;
  rightAction?: ReactNode;
  /** What the back button does. Without it, the button leads to the previous screen. */
  onBack?: () => unknown;
  /** Centres the title. */
  centred?: boolean;
  /** Colours from left to right, in place of the role's colour. */
  gradient?: readonly [string, string, ...string[]];
  /** Shown below the title. */
  children?: ReactNode;
};

/** The header of the screens that open over a role's tabs. */
export function QuickAccessHeader({
  title,
  tab,
  role,
  kicker,
  subtitle,
  icon: Picture,
  rightAction,
  onBack,
  centred,
  gradient,
  children,
}: QuickAccessHeaderProps) {
  const { top } = useSafeAreaInsets();
  const goBack = useGoBack();
  return (
    // The background colour fills the round corners, where browsers in dark mode would show black.
    <View style={{ zIndex: 1, backgroundColor: Colors.background }}>
      <StatusBar style="light" />
      <View
        style={{
          ...Shadow.md,
          ...corners,
          gap: Spacing.md,
          padding: Spacing.md,
          paddingTop: top + Spacing.md,
          paddingHorizontal: Spacing.base,
          backgroundColor: RoleColors[role].primary,
        }}
      >
        {gradient ? (
          <LinearGradient
            colors={gradient}
            start={{ x: 0, y: 0 }}
            end={{ x: 1, y: 0 }}
            style={{ ...corners, position: 'absolute', top: 0, right: 0, bottom: 0, left: 0 }}
          />
        ) : null}
        <Line gap="md">
          <IconButton
            label="Back"
            icon={ChevronLeft}
            color={Colors.textOnPrimary}
            onPress={onBack ?? goBack}
            style={{ minWidth: SQUARE, minHeight: SQUARE, borderRadius: Radius.md, backgroundColor: SHADE }}
          />
          {Picture ? <Picture size={22} color={Colors.textOnPrimary} /> : null}
          <Column gap={0}>
            {kicker ? (
              <Words size="xs" bold capitals color={PALE} centred={centred}>
                {kicker}
              </Words>
            ) : null}
            <PageTitle tab={tab} size="xl" strong color={Colors.textOnPrimary} lines={2} centred={centred}>
              {title}
            </PageTitle>
            {subtitle ? (
              <Words color={PALE} lines={2} centred={centred}>
                {subtitle}
              </Words>
            ) : null}
          </Column>
          {rightAction ?? (centred ? <View style={{ width: SQUARE }} /> : null)}
        </Line>
        {children}
      </View>
    </View>
  );
}

const SQUARE = 40;
const PALE = 'rgba(255, 255, 255, 0.97)';
const SHADE = 'rgba(255, 255, 255, 0.2)';
const corners = { borderBottomLeftRadius: Radius.xl, borderBottomRightRadius: Radius.xl } as const;
