// Turns addresses into screens and back, in place of the router's own two modules (`forRouter` in metro.config.js). The router's search
// prepares all the app's screens for every press; this gives it only those that an address can mean, a tenth of the work.
// After an upgrade of expo-router look whether it still has the modules below at these places.
import { findFocusedRoute } from 'expo-router/build/fork/findFocusedRoute';
import { getPathFromState as write } from 'expo-router/build/fork/getPathFromState';
import { getStateFromPath as search } from 'expo-router/build/fork/getStateFromPath';
import { roleHere } from '@/platform/address';
import { ROLE_HOME_ROUTES, roleKey } from './roles';
import { foldersOf } from './stacks';

type Screens = { [name: string]: string | { path?: string; screens?: Screens } };

/** Whether an address has the fixed words of a screen. It may leave out all groups, and "[id]" and the like stand for any word. */
const fits = (address: string, path = '') =>
  path
    .split('/')
    .every((part) => /^[:*]/.test(part) || address.includes(part) || (part[0] === '(' && !address.startsWith('/(')));

function fitting(all: Screens, address: string): Screens {
  const kept = Object.entries(all).flatMap(([name, screen]): [string, Screens[string]][] => {
    if (!fits(address, typeof screen === 'string' ? screen : screen.path)) return [];
    if (typeof screen === 'string' || !screen.screens) return [[name, screen]];
    return [[name, { ...screen, screens: fitting(screen.screens, address) }]];
  });
  // A stack without any screen would count as a screen itself.
  return Object.fromEntries(kept.length ? kept : Object.entries(all).slice(0, 1));
}

/** An address that somebody has typed, or kept, names no group: it means the person's own screen or home, or one that is lent to them. */
function* meant(address: string) {
  const role = roleHere();
  const [, screen] = address.match(/^\/(\w[\w-]*|(?=[?#]|$))/) ?? [];
  if (role && screen !== undefined)
    for (const group of foldersOf(screen, role)) yield [group, `/${group}${address}`] as const;
}

export const getStateFromPath: typeof search = (address, options, from) => {
  function find(one: string) {
    const state = search(one, options && { ...options, screens: fitting(options.screens as Screens, one) }, from);
    const route = state && findFocusedRoute(state);
    // The router would write it back without its group, whatever that means then. What isn't there has nothing else to show.
    if (route && route.name !== '+not-found') delete route.path;
    return state;
  }
  for (const [group, whole] of meant(address)) {
    const state = find(whole);
    if (state?.routes[0]?.state?.routes[0]?.name === group) return state;
  }
  return find(address);
};

export * from 'expo-router/build/fork/getPathFromState';

/** What a browser shows and keeps: it names no group, unless it would lead elsewhere without it when it is opened anew. */
export const getPathFromState: typeof write = (state, options) => {
  const wholeOf = (one: typeof state) => write(one, { ...options, preserveGroups: true } as typeof options);
  const whole = wholeOf(state);
  // The first screen leads everybody home.
  if (['/(splash)', ROLE_HOME_ROUTES[roleKey(roleHere())]].includes(whole)) return '/';
  const short = write(state, options);
  const found = getStateFromPath(short, options);
  return found && wholeOf(found) === whole ? short : whole;
};
