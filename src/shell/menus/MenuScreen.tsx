import LogOut from 'lucide-react-native/icons/log-out';
import type { ReactNode } from 'react';
import { GlobalRefreshControl } from '@/common/GlobalRefreshControl';
import { openRoute, type Route } from '@/common/openRoute';
import { useAuth } from '@/core/auth';
import { Button, type Icon } from '@/ui/Button';
import { IconRows, type IconTone } from '@/ui/IconRows';
import { Page } from '@/ui/Page';
import { useScreenColors } from '@/ui/palette';
import { Section } from '@/ui/Section';
import { Colors } from '@/ui/tokens';

type MenuRow = {
  icon: Icon;
  title: string;
  subtitle: string;
  route: Route;
  /** The colour of the icon; the role's own if it is missing. */
  tone?: IconTone;
  note?: string;
};

/** Makes a row, so that a menu is a table with one line for each. */
export const menuRow = (icon: Icon, title: string, subtitle: string, route: Route, tone?: IconTone): MenuRow => ({
  icon,
  title,
  subtitle,
  route,
  tone,
});

type MenuScreenProps = {
  /** The card with the person who is signed in. */
  card: ReactNode;
  title?: string;
  rows: readonly MenuRow[];
  /** Shown above the rows. */
  children?: ReactNode;
  /** Shown below the rows. */
  footer?: ReactNode;
  /** Lets the page be pulled down to reload the app's data. */
  refreshes?: boolean;
  /** Ends each row with an arrow. */
  arrows?: boolean;
};

/** The "More" tab of every role. */
export function MenuScreen({ card, title, rows, children, footer, refreshes = true, arrows = true }: MenuScreenProps) {
  const { primary, light } = useScreenColors();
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

/** Signs out at once, without asking. */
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
