import { Stack } from 'expo-router';
import type { ReactNode } from 'react';
import { useAuth } from '@/core/auth';
import { RoleGuard } from '@/core/RoleGuard';
import { ScreenColors } from '@/ui/palette';
import { Colors, RoleColors, type RoleKey } from '@/ui/tokens';
import { QuickAccessHeader } from './QuickAccessHeader';

/** A title, a title with a line below it, or a header of its own. */
export type Header = string | readonly [title: string, subtitle: string] | (() => ReactNode);

/** Whether a role may open a screen or a folder of screens. `role` is the server's word, such as "Principal". */
type MayOpen = (screen: string, role: string) => boolean;

/** A stack in the colours of a role. `headers` has a header for each route or folder of routes. Other screens draw their own. */
export function titledStack(
  role: RoleKey,
  headers: Record<string, Header>,
  mayOpen: MayOpen = () => true,
  /** The role whose colours a screen has. */
  colorsOf: (screen: string) => RoleKey = () => role,
) {
  const screenOf = (route: { name: string }) => route.name.split('/')[0] ?? '';
  function headerOf(screen: string) {
    const header = headers[screen];
    if (header === undefined || typeof header === 'function') return header;
    const [title = '', subtitle] = [header].flat();
    return () => <QuickAccessHeader title={title} subtitle={subtitle} role={role} />;
  }
  return function TitledStack() {
    const { isAuthenticated, userDetails } = useAuth();
    return (
      <Stack
        screenLayout={({ route, children }) => (
          <ScreenColors value={RoleColors[colorsOf(screenOf(route))]}>
            <RoleGuard admit={(one) => mayOpen(screenOf(route), one)}>{children}</RoleGuard>
          </ScreenColors>
        )}
        screenOptions={({ route }) => {
          const screen = screenOf(route);
          // While the sign-in is being restored the header is there already, so that the screen doesn't move afterwards.
          const isRefused = isAuthenticated && !mayOpen(screen, userDetails?.role ?? '');
          const header = isRefused ? undefined : headerOf(screen);
          return { header, headerShown: header !== undefined, contentStyle: { backgroundColor: Colors.background } };
        }}
      />
    );
  };
}
