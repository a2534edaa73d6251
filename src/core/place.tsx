import { type Href, router, useNavigationContainerRef, useSegments, useUnstableGlobalHref } from 'expo-router';
import { useEffect } from 'react';

type Container = ReturnType<typeof useNavigationContainerRef>;
let container: Container | undefined;
let segments: string[] = [];
let address = '';

/** The route on screen with its groups, such as ["(TeacherTabs)", "menu"]. */
export const currentSegments = () => segments;

/** Whether a route can be seen without signing in. */
export const isPublic = ([first = '(splash)']: string[]) => ['(splash)', 'landing', 'auth'].includes(first);

/** Notes which route is on the screen, for functions that can't use hooks. */
export function KeepPlace() {
  const here: string[] = useSegments();
  const href = useUnstableGlobalHref();
  const navigation = useNavigationContainerRef();
  useEffect(() => {
    container = navigation;
    segments = here;
    address = href;
  });
  return null;
}

let left: { person: string; address: string } | undefined;
/**
 * Remembers the page on the screen for a person who has to sign in again. The home, whose route has only one segment, is not remembered,
 * since every sign-in leads there.
 */
export const keepPlaceOf = (person: string) => {
  left = isPublic(segments) || !segments[1] ? undefined : { person, address };
};
/** Gives the remembered page if the same person signs in again, and forgets it in any case. */
export function takePlaceOf(person: string) {
  const own = left?.person === person ? left.address : undefined;
  left = undefined;
  return own;
}

/** Shows a route and closes all screens below it, so that "Back" can't lead to them. */
export function startAgainAt(route: string) {
  const root = container?.getRootState()?.routes[0]?.state;
  // Two callers may lead to the same route, such as the login. The second one must not open it again, since somebody may be typing there.
  if (root?.routes.length === 1 && `/${segments.join('/')}` === route) return;
  if (root?.key && root.routes.length > 1) container?.dispatch({ type: 'POP_TO_TOP', target: root.key });
  router.replace(route as Href);
  segments = route.split('/').filter(Boolean);
}
