// Turns addresses into screens and back, in place of the router's own two modules (`forRouter` in metro.config.js). Those search through
// all of the app's screens at every press. This file lets them search only the screens that the address can mean: a tenth of the work.
// After an upgrade of expo-router look whether it still has the modules below at these places.
import { findFocusedRoute } from 'expo-router/build/fork/findFocusedRoute';
import { getPathFromState as write } from 'expo-router/build/fork/getPathFromState';
import { getStateFromPath as search } from 'expo-router/build/fork/getStateFromPath';
import { roleHere } from '@/platform/address';
import { ROLE_HOME_ROUTES, roleKey } from './roles';
import { foldersOf } from './stacks';

type Screens = { [name: string]: string | { path?: string; screens?: Screens } };

/**
 * Whether an address contains the fixed words of a screen's path. A part such as ":id" stands for any word, and an address may leave out
 * all groups, such as "(parentScreen)".
 */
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
  // A stack keeps at least one screen, since the router would take an empty one for a screen.
  return Object.fromEntries(kept.length ? kept : Object.entries(all).slice(0, 1));
}

/**
 * Completes an address without a group, such as "/notices". It gives all that the address may mean, such as "/(ParentTabs)/notices", each
 * with its group: first in the person's own folders, then among the screens of other roles that are open to them.
 */
function* meant(address: string) {
  const role = roleHere();
  // The first word of the address; it is empty for "/", and undefined if the address names a group.
  const [, screen] = address.match(/^\/(\w[\w-]*|(?=[?#]|$))/) ?? [];
  if (role && screen !== undefined)
    for (const group of foldersOf(screen, role)) yield [group, `/${group}${address}`] as const;
}

export const getStateFromPath: typeof search = (address, options, from) => {
  function find(one: string) {
    const state = search(one, options && { ...options, screens: fitting(options.screens as Screens, one) }, from);
    const route = state && findFocusedRoute(state);
    // While `path` is set, the router keeps showing the short address, which may mean another screen than this one. Only the page for
    // unknown addresses keeps its `path`, since it has no other address.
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

/** The address that a browser shows. It leaves out the group, unless the short address would open another screen. */
export const getPathFromState: typeof write = (state, options) => {
  const wholeOf = (one: typeof state) => write(one, { ...options, preserveGroups: true } as typeof options);
  const whole = wholeOf(state);
  // The splash leads everybody home, so both have the same address.
  if (['/(splash)', ROLE_HOME_ROUTES[roleKey(roleHere())]].includes(whole)) return '/';
  const short = write(state, options);
  const found = getStateFromPath(short, options);
  return found && wholeOf(found) === whole ? short : whole;
};
