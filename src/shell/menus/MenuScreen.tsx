import { LinearGradient } from 'expo-linear-gradient';
import LogOut from 'lucide-react-native/icons/log-out';
import type { ReactNode } from 'react';
import { ScrollView, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useAuth } from '@/core/auth';
import { Button, type Icon } from '@/ui/Button';
import { Colors, FontSize, FontWeight, Radius, RoleColors, type RoleKey, Shadow, Spacing } from '@/ui/tokens';
import { GlobalRefreshControl } from '../GlobalRefreshControl';
import { openRoute } from '../openRoute';
import { Rows, Section, type Tone } from '../settings/rows';

/** The tab bar floats over the end of the page. */
const END = 110;

export type MenuRow = {
  icon: Icon;
  title: string;
  subtitle: string;
  route: string;
  /** In the colours of the role without it. */
  tone?: Tone;
};

/** A table of rows in one line each. */
export const menuRow = (icon: Icon, title: string, subtitle: string, route: string, tone?: Tone): MenuRow => ({
  icon,
  title,
  subtitle,
  route,
  tone,
});

type MenuScreenProps = {
  colors: RoleKey;
  /** Who is signed in. */
  card: ReactNode;
  title?: string;
  rows: readonly MenuRow[];
  signOut?: 'Log Out' | 'Sign Out';
  /** Above the rows. */
  children?: ReactNode;
  /** Below the rows. */
  footer?: ReactNode;
  /** Whether the page can be pulled down to load the app anew. */
  refreshes?: boolean;
};

/** The "More" tab of every role. */
export function MenuScreen({
  colors,
  card,
  title,
  rows,
  signOut,
  children,
  footer,
  refreshes = true,
}: MenuScreenProps) {
  const { bottom } = useSafeAreaInsets();
  const { logout } = useAuth();
  const { primary, light } = RoleColors[colors];
  const list = (
    <Rows
      rows={rows.map(({ icon, title, subtitle, route, tone = [light, primary] }) => ({
        icon,
        tone,
        title,
        description: subtitle,
        leads: 'on',
        onPress: () => openRoute(route),
      }))}
    />
  );
  return (
    <ScrollView
      refreshControl={refreshes ? <GlobalRefreshControl color={primary} /> : undefined}
      style={{ flex: 1, backgroundColor: Colors.background }}
      contentContainerStyle={{ gap: Spacing.lg, padding: Spacing.base, paddingBottom: END + bottom }}
    >
      {card}
      {children}
      {title ? <Section title={title}>{list}</Section> : list}
      {footer}
      {signOut ? (
        <Button
          label={signOut}
          icon={LogOut}
          look="outlined"
          color="#DC2626"
          onPress={logout}
          style={{ backgroundColor: Colors.surface }}
        />
      ) : null}
    </ScrollView>
  );
}

type IdentityCardProps = { colors: RoleKey; initials: string; name: string; badge?: string; line?: string };

/** Who is signed in, on white. */
export function IdentityCard({ colors, initials, name, badge, line }: IdentityCardProps) {
  const { primary, light } = RoleColors[colors];
  return (
    <View style={{ ...Shadow.sm, ...card, backgroundColor: Colors.surface }}>
      <Avatar initials={initials} color={Colors.textOnPrimary} background={primary} ring={light} />
      <Text role="heading" style={{ ...nameText, color: Colors.text }}>
        {name}
      </Text>
      {badge ? <Text style={{ ...badgeText, color: primary, backgroundColor: light }}>{badge}</Text> : null}
      {line ? <Text style={{ ...lineText, color: Colors.textSecondary }}>{line}</Text> : null}
    </View>
  );
}

type GradientCardProps = { colors: RoleKey; initials: string; name: string; line?: string; children?: ReactNode };

/** Who is signed in, on the colours of the role. */
export function GradientCard({ colors, initials, name, line, children }: GradientCardProps) {
  const { primary, light, gradient } = RoleColors[colors];
  return (
    <LinearGradient colors={gradient} start={{ x: 0, y: 0 }} end={{ x: 1, y: 1 }} style={{ ...Shadow.md, ...card }}>
      <Avatar initials={initials} color={primary} background={Colors.surface} ring={light} />
      <Text role="heading" style={{ ...nameText, color: Colors.textOnPrimary }}>
        {name}
      </Text>
      {line ? <Text style={{ ...lineText, color: Colors.textOnPrimary }}>{line}</Text> : null}
      {children}
    </LinearGradient>
  );
}

type AvatarProps = { initials: string; color: string; background: string; ring: string };

const Avatar = ({ initials, color, background, ring }: AvatarProps) => (
  <View aria-hidden style={{ ...circle, borderColor: ring, backgroundColor: background }}>
    <Text allowFontScaling={false} style={{ fontSize: FontSize['3xl'], fontWeight: FontWeight.bold, color }}>
      {initials}
    </Text>
  </View>
);

const circle = {
  width: 80,
  height: 80,
  alignItems: 'center',
  justifyContent: 'center',
  borderRadius: 40,
  borderWidth: 4,
} as const;

const card = { alignItems: 'center', gap: Spacing.sm, padding: Spacing.lg, borderRadius: Radius.xl } as const;
const nameText = { fontSize: FontSize.xl, fontWeight: FontWeight.bold, textAlign: 'center' } as const;
const lineText = { fontSize: FontSize.base, textAlign: 'center' } as const;
const badgeText = {
  paddingHorizontal: Spacing.md,
  paddingVertical: Spacing.xs,
  borderRadius: Radius.full,
  overflow: 'hidden',
  fontSize: FontSize.sm,
  fontWeight: FontWeight.semibold,
} as const;
