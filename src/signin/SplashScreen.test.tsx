/*
 * Checks where the app goes when it starts: which route the splash screen chooses and when, which
 * screen a link opens, and what is removed from a link on the way in. The splash tests run on fake
 * timers with sign-in, configuration and place mocked. The link tests render a real router over a
 * small set of routes, together with the app's own redirectSystemPath.
 */
import { act, render, screen } from '@testing-library/react-native';
import { Slot } from 'expo-router';
import { ExpoRoot } from 'expo-router/build/ExpoRoot';
import { Linking, Text } from 'react-native';
import { useAuth } from '@/core/auth';
import * as config from '@/core/config';
import { currentSegments, startAgainAt } from '@/core/place';
import { ROLE_HOME_ROUTES } from '@/core/roles';
import * as intent from '../routes/+native-intent';
import { SplashScreen } from './SplashScreen';

jest.mock('@/core/auth', () => ({ useAuth: jest.fn() }));
// With __esModule the namespace import is this very object. Without it the import would be a copy,
// and the change made in show would not reach the splash screen.
jest.mock('@/core/config', () => ({ __esModule: true, DISPLAY_LANDING: false }));
jest.mock('@/core/place', () => ({ startAgainAt: jest.fn(), currentSegments: jest.fn() }));

const signedIn = (role: string) => ({ isAuthenticated: true, userDetails: { id: '1', role } });
const nobody = { isAuthenticated: false, userDetails: null };

describe('when the splash ends', () => {
  beforeEach(() => {
    jest.useFakeTimers();
    jest.mocked(startAgainAt).mockClear();
    // Says that the splash is still the current screen, which it needs to be for the splash to
    // move on.
    jest.mocked(currentSegments).mockReturnValue(['(splash)']);
  });
  // The link tests further down wait for a real router and need real time.
  afterEach(() => jest.useRealTimers());

  const show = async (landing: boolean, user: object) => {
    // Set before the render, so the screen finds the flag whenever it reads it.
    Object.assign(config, { DISPLAY_LANDING: landing });
    jest.mocked(useAuth).mockReturnValue(user as never);
    await render(<SplashScreen />);
  };
  const wait = (time: number) => act(async () => jest.advanceTimersByTime(time));

  // A signed-in person's role counts before the landing flag: 'Parents' goes home although the
  // flag is on, and 'Accountant', without a home, goes to the login and not to the landing page.
  test.each([
    ['the login', false, nobody, '/auth/login'],
    ["the school's page where the build has one", true, nobody, '/landing'],
    ['the home of whoever is signed in', false, signedIn('Teacher'), '/(TeacherTabs)'],
    ['the login where there is no home', true, signedIn('Accountant'), '/auth/login'],
    ['the home also where the build has a page', true, signedIn('Parents'), '/(ParentTabs)'],
  ])('it gives way to %s', async (_, landing, user, route) => {
    await show(landing, user);
    // Nothing at 2150 ms and one call by 2250 ms pins the end of the splash between the two.
    await wait(2150);
    expect(startAgainAt).not.toHaveBeenCalled();
    await wait(100);
    expect(jest.mocked(startAgainAt).mock.calls).toEqual([[route]]);
  });

  test('it follows a sign-in that was restored while it showed', async () => {
    await show(false, nobody);
    await wait(1000);
    jest.mocked(useAuth).mockReturnValue(signedIn('Student') as never);
    await screen.rerender(<SplashScreen />);
    // 1000 and 1300 make 2300 ms, past the end only if the new render did not restart the timer.
    // The route must come from the user known at the end, not at the start.
    await wait(1300);
    expect(jest.mocked(startAgainAt).mock.calls).toEqual([['/(tabs)']]);
  });

  test('it goes nowhere once another screen has taken its place', async () => {
    await show(false, signedIn('Student'));
    await wait(2000);
    // The screen changes at 2000 ms, before the splash ends, so its timer must do nothing. The
    // second half checks the same for a splash unmounted after 1000 ms.
    jest.mocked(currentSegments).mockReturnValue(['(tabs)']);
    await wait(1000);
    await show(false, nobody);
    await wait(1000);
    await screen.unmount();
    await wait(3000);
    expect(startAgainAt).not.toHaveBeenCalled();
  });
});

// Names in parentheses are groups that add nothing to an address, so the splash and the homes all
// answer to "/". The link has to say which one is meant.
test.each([
  ['nothing', null, '(splash)'],
  ['its own scheme', 'kelvra:///', '(splash)'],
  ['a link to a home', 'kelvra:///(tabs)', '(tabs)'],
  ['a link to another screen', 'kelvra://landing', 'landing'],
])('started by %s, the phone opens the right one of the screens at "/"', async (_, url, place) => {
  const routes: Record<string, object> = { './_layout.tsx': { default: Slot }, './+native-intent.ts': intent };
  // Each home route loses its leading slash to become a file name: '/(tabs)' gives
  // './(tabs)/index.tsx'.
  for (const name of [
    '(splash)/index',
    'landing',
    ...Object.values(ROLE_HOME_ROUTES).map((home) => `${home.slice(1)}/index`),
  ])
    routes[`./${name}.tsx`] = { default: () => <Text>{name.replace('/index', '')}</Text> };
  // Imitates the require.context of Metro that ExpoRoot expects: a function from key to module,
  // with keys() listing them.
  const context = Object.assign((key: string) => routes[key], { keys: () => Object.keys(routes) });
  jest.spyOn(Linking, 'getInitialURL').mockResolvedValue(url as never);

  await render(<ExpoRoot context={context as never} />);
  expect(await screen.findByText(place)).toBeOnTheScreen();
});

// The details parameter goes whatever its value looks like, encoded or not, while id and from keep
// their order. When nothing else is left, the question mark goes too.
test.each([
  ['notices?id=7', 'notices?id=7'],
  ['staffList/7?id=7&details=%7B%22phone%22%3A%2299%22%7D&from=list', 'staffList/7?id=7&from=list'],
  ['staffList/7?details=%25%37B%22phone%22%3A%2299%25%22%7D', 'staffList/7'],
  ['staffList/7?details=+[{}]', 'staffList/7'],
])('the link to %s opens %s, without any record that it holds', (link, opened) => {
  expect(intent.redirectSystemPath({ path: `kelvra://${link}` })).toBe(`kelvra://${opened}`);
});
