import { type Href, router, useGlobalSearchParams, useNavigationContainerRef, useSegments } from 'expo-router';
import { useEffect } from 'react';
import { rememberAddress } from '@/platform/address';

type Container = ReturnType<typeof useNavigationContainerRef>;
let container: Container | undefined;
let segments: string[] = [];

/** The route on screen with its groups, such as ["(TeacherTabs)", "menu"]. */
export const currentSegments = () => segments;

/** Whether a place is for those who are not signed in. */
export const isPublic = ([first = '(splash)']: string[]) => ['(splash)', 'landing', 'auth'].includes(first);

/** Keeps the place on screen for whoever needs it outside of a component, and its full address for the browser. */
export function KeepPlace() {
  const here: string[] = useSegments();
  const params = useGlobalSearchParams();
  const navigation = useNavigationContainerRef();
  const inPath = here.flatMap((part) => part.match(/^\[(?:\.\.\.)?(.+)\]$/)?.[1] ?? []);
  const path = here.map((part) =>
    part.replace(/^\[(?:\.\.\.)?(.+)\]$/, (_, name) =>
      [params[name]]
        .flat()
        .map((value) => encodeURIComponent(value ?? ''))
        .join('/'),
    ),
  );
  const query = new URLSearchParams(
    Object.entries(params).flatMap(([name, value]) =>
      inPath.includes(name) || value === undefined ? [] : [[name, String(value)]],
    ),
  ).toString();
  const address = `/${path.join('/')}${query && `?${query}`}`;

  useEffect(() => {
    container = navigation;
    segments = here;
    rememberAddress(address);
  });
  return null;
}

/** Shows a route and nothing behind it: the screens of before are gone, with everything that they held. */
export function startAgainAt(route: string) {
  const root = container?.getRootState()?.routes[0]?.state;
  // Whoever comes second finds it there already, perhaps with something typed in it.
  if (root?.routes.length === 1 && `/${segments.join('/')}` === route) return;
  if (root?.key && root.routes.length > 1) container?.dispatch({ type: 'POP_TO_TOP', target: root.key });
  router.replace(route as Href);
  segments = route.split('/').filter(Boolean);
}
