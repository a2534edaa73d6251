import LogOut from 'lucide-react-native/icons/log-out';
import type { ReactNode } from 'react';
import { GlobalRefreshControl } from '@/common/GlobalRefreshControl';
import { openRoute } from '@/common/openRoute';
import { useAuth } from '@/core/auth';
import { Button, type Icon } from '@/ui/Button';
import { IconRows, type IconTone } from '@/ui/IconRows';
import { Page } from '@/ui/Page';
import { Section } from '@/ui/Section';
import { Colors, RoleColors, type RoleKey } from '@/ui/tokens';

type MenuRow = {
  icon: Icon;
  title: string;
  subtitle: string;
  route: string;
  /** In the colours of the role without it. */
  tone?: IconTone;
  note?: string;
};

/** A table of rows in one line each. */
export const menuRow = (icon: Icon, title: string, subtitle: string, route: string, tone?: IconTone): MenuRow => ({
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
  const { primary, light } = RoleColors[colors];
  const list = (
    <IconRows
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
    <Page reload={refreshes ? <GlobalRefreshControl color={primary} /> : undefined} gap="lg">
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
    </Page>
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
