import { type Href, router, useNavigationContainerRef, useSegments, useUnstableGlobalHref } from 'expo-router';
import { useEffect } from 'react';

type Container = ReturnType<typeof useNavigationContainerRef>;
let container: Container | undefined;
let segments: string[] = [];
let address = '';

/** The route on screen with its groups, such as ["(TeacherTabs)", "menu"]. */
export const currentSegments = () => segments;

/** Whether a place is for those who are not signed in. */
export const isPublic = ([first = '(splash)']: string[]) => ['(splash)', 'landing', 'auth'].includes(first);

/** Keeps the place on screen for whoever needs it outside of a component. */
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
/** Whoever has to sign in again goes on at the page that is on screen. The home, which has no second segment, comes anyway. */
export const keepPlaceOf = (person: string) => {
  left = isPublic(segments) || !segments[1] ? undefined : { person, address };
};
/** Only the next one to sign in finds it, if that is the same person. */
export function takePlaceOf(person: string) {
  const own = left?.person === person ? left.address : undefined;
  left = undefined;
  return own;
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
