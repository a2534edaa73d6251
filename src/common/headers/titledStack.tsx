import { Stack } from 'expo-router';
import type { ComponentProps, ReactNode } from 'react';
import { Colors, type RoleKey } from '@/ui/tokens';
import { QuickAccessHeader } from './QuickAccessHeader';

/** A title, a title with a line below it, or a header of its own. */
export type Header = string | readonly [title: string, subtitle: string] | (() => ReactNode);

type ScreenLayout = ComponentProps<typeof Stack>['screenLayout'];

/**
 * A stack in the colours of a role, with a header for each route, or folder of routes. A screen without one draws its own.
 * `screenLayout` stands around each screen.
 */
export function titledStack(role: RoleKey, headers: Record<string, Header>, screenLayout?: ScreenLayout) {
  function headerOf(route: string) {
    const header = headers[route.split('/')[0] ?? ''];
    if (header === undefined || typeof header === 'function') return header;
    const [title = '', subtitle] = [header].flat();
    return () => <QuickAccessHeader title={title} subtitle={subtitle} role={role} />;
  }
  return function TitledStack() {
    return (
      <Stack
        screenLayout={screenLayout}
        screenOptions={({ route }) => {
          const header = headerOf(route.name);
          return { header, headerShown: header !== undefined, contentStyle: { backgroundColor: Colors.background } };
        }}
      />
    );
  };
}
