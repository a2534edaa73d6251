import { LinearGradient } from 'expo-linear-gradient';
import LogOut from 'lucide-react-native/icons/log-out';
import type { ReactNode } from 'react';
import { ScrollView, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useAuth } from '@/core/auth';
import { Button, type Icon } from '@/ui/Button';
import { Rows, type Tone } from '@/ui/rows';
import { Section } from '@/ui/Section';
import { Colors, FontSize, FontWeight, Radius, RoleColors, type RoleKey, Shadow, Spacing } from '@/ui/tokens';
import { GlobalRefreshControl } from '../GlobalRefreshControl';
import { openRoute } from '../openRoute';

/** The tab bar floats over the end of the page, and for some roles the button of the AI assistant above it. */
const END: Partial<Record<RoleKey, number>> = { Parent: 104, Teacher: 160, Principal: 160 };
const USUAL_END = 110;

export type MenuRow = {
  icon: Icon;
  title: string;
  subtitle: string;
  route: string;
  /** In the colours of the role without it. */
  tone?: Tone;
  note?: string;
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
  /** Above the rows. */
  children?: ReactNode;
  /** Below the rows. */
  footer?: ReactNode;
  /** Whether the page can be pulled down to load the app anew. */
  refreshes?: boolean;
  /** Whether the rows end in an arrow. */
  arrows?: boolean;
};

/** The "More" tab of every role. */
export function MenuScreen({
  colors,
  card,
  title,
  rows,
  children,
  footer,
  refreshes = true,
  arrows = true,
}: MenuScreenProps) {
  const { bottom } = useSafeAreaInsets();
  const { primary, light } = RoleColors[colors];
  const list = (
    <Rows
      rows={rows.map(({ icon, title, subtitle, route, tone = [light, primary], note }) => ({
        icon,
        tone,
        title,
        description: subtitle,
        note,
        leads: arrows ? 'on' : null,
        onPress: () => openRoute(route),
      }))}
    />
  );
  return (
    <ScrollView
      refreshControl={refreshes ? <GlobalRefreshControl color={primary} /> : undefined}
      style={{ flex: 1, backgroundColor: Colors.background }}
      contentContainerStyle={{
        gap: Spacing.lg,
        padding: Spacing.base,
        paddingBottom: (END[colors] ?? USUAL_END) + bottom,
      }}
    >
      {card}
      {children}
      {title ? (
        <Section small title={title}>
          {list}
        </Section>
      ) : (
        list
      )}
      {footer}
    </ScrollView>
  );
}

/** The way out, without a question. */
export function SignOut({ label, fill = Colors.surface }: { label: 'Log Out' | 'Sign Out'; fill?: string }) {
  const { logout } = useAuth();
  return (
    <Button
      label={label}
      icon={LogOut}
      look="outlined"
      color={Colors.error}
      onPress={logout}
      style={{ backgroundColor: fill }}
    />
  );
}

type IdentityCardProps = {
  colors: RoleKey;
  initials: string;
  name: string;
  badge?: string;
  line?: string;
  /** The initials in the colour of the role instead of white on it. */
  pale?: boolean;
};

/** Who is signed in, on white. */
export function IdentityCard({ colors, initials, name, badge, line, pale = false }: IdentityCardProps) {
  const { primary, light } = RoleColors[colors];
  const [ink, ground] = pale ? [primary, light] : [Colors.textOnPrimary, primary];
  return (
    <View style={{ ...Shadow.sm, ...card, backgroundColor: Colors.surface }}>
      <Avatar initials={initials} color={ink} background={ground} ring={light} />
      <Text role="heading" style={{ ...nameText, color: Colors.text }}>
        {name}
      </Text>
      {badge ? <Text style={{ ...badgeText, color: primary, backgroundColor: light }}>{badge}</Text> : null}
      {line ? <Text style={{ ...lineText, color: Colors.textSecondary }}>{line}</Text> : null}
    </View>
  );
}

type GradientCardProps = {
  colors: RoleKey;
  initials: string;
  name: string;
  line?: string;
  /** From edge to edge of the screen, at the top of the page. */
  band?: boolean;
  children?: ReactNode;
};

/** Who is signed in, on the colours of the role. */
export function GradientCard({ colors, initials, name, line, band = false, children }: GradientCardProps) {
  const { primary, light, gradient } = RoleColors[colors];
  return (
    <LinearGradient
      colors={gradient}
      start={{ x: 0, y: 0 }}
      end={{ x: 1, y: 1 }}
      style={{ ...Shadow.md, ...card, ...(band && edgeToEdge) }}
    >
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
const edgeToEdge = {
  margin: -Spacing.base,
  marginBottom: 0,
  borderTopLeftRadius: 0,
  borderTopRightRadius: 0,
} as const;
// As wide as the card, or a long word would stand out of it.
const nameText = {
  fontSize: FontSize.xl,
  fontWeight: FontWeight.bold,
  alignSelf: 'stretch',
  textAlign: 'center',
} as const;
const lineText = { fontSize: FontSize.base, alignSelf: 'stretch', textAlign: 'center' } as const;
const badgeText = {
  paddingHorizontal: Spacing.md,
  paddingVertical: Spacing.xs,
  borderRadius: Radius.full,
  overflow: 'hidden',
  fontSize: FontSize.sm,
  fontWeight: FontWeight.semibold,
} as const;
