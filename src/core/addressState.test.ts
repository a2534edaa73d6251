/*
 * Checks the app's own translation between addresses and navigation states against the real route
 * files. The router's modules build a config from the file names, and the addresses to try are
 * derived from the same list, so a new screen is covered without a change here. The first test
 * compares with the router's own search, the others check which role's screen an address finds and
 * whether the address shown in a browser leads back to it.
 */
import { globSync } from 'node:fs';
import { findFocusedRoute } from 'expo-router/build/fork/findFocusedRoute';
import { getStateFromPath as search } from 'expo-router/build/fork/getStateFromPath';
import { getNavigationConfig } from 'expo-router/build/getLinkingConfig';
import { getRoutes } from 'expo-router/build/getRoutes';
import { getPathForState } from 'expo-router/build/global-state/getPathForState';
import { getPathFromState, getStateFromPath } from './addressState';

/**
 * Jest lets a mock factory use outer variables only if their names begin with `mock`. It is read
 * at each call, so a test can set the role just before it asks. The comparison with the router
 * runs first, while there is no role yet.
 */
let mockRole: string | undefined;
jest.mock('@/platform/address', () => ({ roleHere: () => mockRole }));

const files = globSync('**/*.tsx', { cwd: 'src/routes' });
/**
 * Imitates the context of modules that the router expects: a function with `keys`, `resolve` and
 * `id`. Each file yields an empty component, so no screen is loaded.
 */
const routes = Object.assign(() => ({ default: () => null }), {
  keys: () => files.map((file) => `./${file}`),
  resolve: String,
  id: '',
});
const tree = getRoutes(routes, { skipGenerated: true, ignoreEntryPoints: true, platform: 'android' });
if (!tree) throw new Error('The router finds no screens.');
const config = getNavigationConfig(tree, true, { sitemap: false, notFound: false });

/**
 * `settings/[section].tsx` becomes `/settings/7%2F8`. The encoded slash shows whether a parameter
 * stays in one piece; `index` and `_layout` stand for their folder.
 */
const whole = files.map((file) => `/${file.replace(/(\/?(index|_layout))?\.tsx$/, '').replace(/\[\w+\]/g, '7%2F8')}`);
/**
 * Leaves out the groups in parentheses, as people see addresses. `/(tabs)` would become empty,
 * hence the "/".
 */
const short = whole.map((address) => address.replace(/\/\([^)]+\)/g, '') || '/');
/**
 * Several groups can share a short address, so duplicates go. The last three lead to no screen or
 * go on beyond one.
 */
const addresses = [...new Set([...whole, ...short, '/nowhere', '/(nowhere)/homework', '/auth/login/more'])];

test.each([
  ['the start', undefined],
  ['the home of parents', ['(ParentTabs)']],
  ['a screen of teachers', ['(teacherScreen)', 'homework']],
])('finds the same as a search through all screens, from %s', (_, from) => {
  const query = '?of=homework&page=2#end';
  for (const address of addresses) {
    const state = search(address + query, config, from);
    const route = state && findFocusedRoute(state);
    // The router's search notes the path on the focused route. It is removed before comparing,
    // except for an address that was not found.
    if (route && route.name !== '+not-found') delete route.path;
    // The address is part of the comparison so that a failure in the loop names it.
    expect([address, getStateFromPath(address + query, config, from)]).toEqual([address, state]);
  }
});

test.each([
  ['Principal', '/leaveNotes', '(principalScreen)'],
  ['Principal', '/feedback?page=2', '(principalScreen)'],
  ['Teacher', '/resultLedger/details/7', '(teacherScreen)'],
  ['Student', '/menu', '(tabs)'],
  ['Teacher', '/', '(TeacherTabs)'],
  ['Management', '/feed', '(ManagementTabs)'],
  ['superAdmin', '/studentList/7', '(principalScreen)'],
  ['Admin', '/leaveNotes', '(principalScreen)'],
  ['Parents', '/privacyPolicy', '(mainScreen)'],
  ['Admin', '/assignments', '(examinationModule)'],
  ['Admin', '/profile', '(studentModule)'],
  ['Staff', '/assignments', '(staffScreen)'],
  ['Teacher', '/settings/privacy', 'settings/[section]'],
  ['Teacher', '/(staffScreen)/leaveNotes', '(staffScreen)'],
  ['Student', '/nowhere', '+not-found'],
])(
  '%s at %s finds a screen of their own, or one of another role that is open to them, in %s',
  (role, address, place) => {
    mockRole = role;
    // The first route is the root, and the first one within it is the group or screen that was
    // chosen.
    expect(getStateFromPath(address, config)?.routes[0]?.state?.routes[0]?.name).toBe(place);
  },
);

/**
 * Goes from an address to its state and back to the address a browser would show, using the
 * functions under test both ways.
 */
const shownAt = (address: string) =>
  getPathForState(getStateFromPath(address, config) as never, {
    config,
    getStateFromPath,
    getPathFromState,
  });

test.each(['Student', 'Parents', 'Teacher', 'Staff', 'Principal', 'Admin', 'Management'])(
  'the address that a browser shows a %s leads back to the same screen, for every screen',
  (role) => {
    mockRole = role;
    // Only whole addresses name their group, so only they say which of several like screens is
    // meant.
    for (const address of whole) {
      const shown = shownAt(address);
      // "/" leads everybody home, so only the splash and the homes have this address.
      if (shown === '/') expect(address).toMatch(/^\/(\((splash|\w*[tT]abs)\))?$/);
      else expect([address, getStateFromPath(shown, config)]).toEqual([address, getStateFromPath(address, config)]);
    }
  },
);

test.each([
  ['Teacher', '/(teacherScreen)/homework', '/homework'],
  ['Admin', '/(examinationModule)/assignments', '/assignments'],
  ['Admin', '/(staffScreen)/assignments', '/(staffScreen)/assignments'],
  ['Admin', '/(staffModule)/profile', '/(staffModule)/profile'],
  ['Parents', '/(mainScreen)/homework/7?type=daily', '/(mainScreen)/homework/7?type=daily'],
])('the browser of %s at %s shows the address %s', (role, address, shown) => {
  // `/assignments` leads an Admin to `(examinationModule)`, so that group can be left out of the
  // address, while `(staffScreen)` has to stay.
  mockRole = role;
  expect(shownAt(address)).toBe(shown);
});
