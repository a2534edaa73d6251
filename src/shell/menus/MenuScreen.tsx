import { LinearGradient } from 'expo-linear-gradient';
import LogOut from 'lucide-react-native/icons/log-out';
import type { ReactNode } from 'react';
import { ScrollView, View } from 'react-native';
import { useAuth } from '@/core/auth';
import { Button, type Icon } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { Pill } from '@/ui/Pill';
import { Rows, type Tone } from '@/ui/rows';
import { Section } from '@/ui/Section';
import { Colors, Radius, RoleColors, type RoleKey, Shadow, Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { useTabEnd } from '../AppTabBar';
import { GlobalRefreshControl } from '../GlobalRefreshControl';
import { openRoute } from '../openRoute';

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
  const paddingBottom = useTabEnd();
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
      contentContainerStyle={{ gap: Spacing.lg, padding: Spacing.base, paddingBottom }}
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
    <Card style={card}>
      <Avatar initials={initials} color={ink} background={ground} ring={light} />
      <Words heading size="xl" bold centred style={wide}>
        {name}
      </Words>
      {badge ? <Pill text={badge} colors={[light, primary]} style={pill} /> : null}
      {line ? (
        <Words quiet centred style={wide}>
          {line}
        </Words>
      ) : null}
    </Card>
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
      <Words heading size="xl" bold centred color={Colors.textOnPrimary} style={wide}>
        {name}
      </Words>
      {line ? (
        <Words centred color={Colors.textOnPrimary} style={wide}>
          {line}
        </Words>
      ) : null}
      {children}
    </LinearGradient>
  );
}

type AvatarProps = { initials: string; color: string; background: string; ring: string };

const Avatar = ({ initials, color, background, ring }: AvatarProps) => (
  <View aria-hidden style={{ ...circle, borderColor: ring, backgroundColor: background }}>
    <Words allowFontScaling={false} size="3xl" bold color={color}>
      {initials}
    </Words>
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
const wide = { alignSelf: 'stretch' } as const;
const pill = { paddingHorizontal: Spacing.md, paddingVertical: Spacing.xs } as const;
