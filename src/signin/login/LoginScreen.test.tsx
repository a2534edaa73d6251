/*
 * Tests the login as a whole: the real `LoginScreen` runs against an Apollo link that plays the
 * server, a mocked phone and an auth context whose `login` is a mock. A test opens the screen with
 * `open`, types and presses as a person would, and moves the fake clock on with `pass`. It then
 * checks the words on the screen, what `login` was given, and whether `startAgainAt` was called,
 * which marks a finished sign-in. The stores and mocks are shared, so `beforeEach` puts them back
 * to a phone without biometrics and a login that succeeds.
 */
import { ApolloClient, ApolloLink, InMemoryCache } from '@apollo/client';
import { ApolloProvider } from '@apollo/client/react';
import AsyncStorage from '@react-native-async-storage/async-storage';
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import type { ComponentProps } from 'react';
import { Observable } from 'rxjs';
import { press } from '@/common/testing';
import { AuthContext, type SignInResult } from '@/core/auth';
import { startAgainAt } from '@/core/place';
import { WayHome } from '@/core/RoleGuard';
import { loadSavedCredentials, type SavedCredential } from '@/core/savedAccounts';
import { DialogHost } from '@/ui/DialogHost';
import { onDialog } from '@/ui/testing';
import { getBiometricEnabled, setBiometricEnabled } from './biometricFlags';
import { LoginScreen } from './LoginScreen';

// Jest lifts these calls above the imports, so a factory can't use an imported name and has to
// require what it needs.
jest.mock('react-native-safe-area-context', () => require('react-native-safe-area-context/jest/mock').default);
jest.mock('@/core/place', () => ({ startAgainAt: jest.fn(), takePlaceOf: () => undefined }));
// Renders nothing, but records that the login wanted to lead a signed-in person home.
jest.mock('@/core/RoleGuard', () => ({ WayHome: jest.fn(() => null) }));
// A plain copy of the real settings, so that a test can change `LANDING_SCHOOL_ID` before it opens
// the login.
jest.mock('@/core/config', () => ({ ...jest.requireActual('@/core/config') }));
jest.mock('@/platform/secureStore', () => require('@/core/testing/stores').secureStore);
jest.mock('@/platform/device', () => ({ getIpAddressAsync: jest.fn(), randomUUID: () => 'chance' }));
// The label turns up in the texts that the tests look for, such as "Use Fingerprint to sign in as
// Ram next time?".
jest.mock('@/platform/biometrics', () => ({
  isBiometricSupported: jest.fn(),
  getBiometricLabel: async () => 'Fingerprint',
  authenticateBiometric: jest.fn(),
}));

/**
 * The same module that the mock of the secure store hands out, so what a test writes or breaks
 * here is what the login meets.
 */
const { secureStore, slowness } = jest.requireActual<typeof import('@/core/testing/stores')>('@/core/testing/stores');
const phone = jest.requireMock('@/platform/biometrics');
const device = jest.requireMock('@/platform/device');
const config = jest.requireMock('@/core/config');
const home = jest.mocked(startAgainAt);

type Auth = NonNullable<ComponentProps<typeof AuthContext>['value']>;
/**
 * Its answer decides the path: a user finishes the sign-in, a list of schools asks for a choice,
 * null is a refusal, and a rejection is a failure such as a lost connection.
 */
const login = jest.fn<Promise<SignInResult | null>, Parameters<Auth['login']>>();
const removeSavedCredential = jest.fn();

beforeEach(() => {
  onDialog();
  jest.useFakeTimers();
  // Forgets the calls but keeps the answers that an earlier test has set. That is why each default
  // answer is given again below.
  jest.clearAllMocks();
  jest.spyOn(console, 'warn').mockImplementation(() => {});
  secureStore.clear();
  slowness.time = () => 0;
  AsyncStorage.clear();
  config.LANDING_SCHOOL_ID = '';
  device.getIpAddressAsync.mockResolvedValue('10.0.0.7');
  phone.isBiometricSupported.mockResolvedValue(false);
  phone.authenticateBiometric.mockResolvedValue(true);
  login.mockResolvedValue({ requiresSchoolSelection: false, user: { id: '1', name: 'Ram', role: 'Teacher' } });
});

/**
 * The async form also lets promises settle between the timers, and `act` lets React apply the
 * updates that follow. A plain advance would leave a chain of timers and promises half done.
 */
const pass = (time = 500) => act(() => jest.advanceTimersByTimeAsync(time));

const all = { errorPolicy: 'all' } as const;
/**
 * Fills the fields that a test doesn't care about: 'success message' becomes { success: null,
 * message: null }. Apollo's cache treats a field that is absent from an answer as missing data,
 * whereas null counts as an answer.
 */
const nothing = (fields: string) => Object.fromEntries(fields.split(' ').map((name) => [name, null]));
const PAGE = 'success message landingContent admissionEnquiryForm carousel holidays calendarEvents notices';
const SETTINGS =
  'schoolId landingPageEnabled noticeEnabled academicCalendarEnabled holidayEnabled carouselEnabled admissionEnquiryEnabled';

/** Opens the login. After `after` milliseconds the server answers with the roles that may sign in. */
async function open({
  accounts = [] as Partial<SavedCredential>[],
  roles = undefined as unknown,
  after = 0,
  fails = false,
  restoring = false,
} = {}) {
  // Gives the same answer to whatever is asked. It holds the fields of both queries, and each
  // query picks out its own.
  const link = new ApolloLink(
    () =>
      new Observable((observer) => {
        // Runs on the fake clock, so even an answer after 0 milliseconds comes only once a test
        // lets time pass.
        setTimeout(() => {
          if (fails) return observer.error(new TypeError('Network request failed'));
          const settings = { loginRoles: roles ?? null };
          const page = {
            ...nothing(PAGE),
            settings: { ...nothing(SETTINGS), ...settings },
            // A school may write anything here, such as a number in place of an address.
            appDetails: { schoolName: 'Himal School', logoUrl: 7 },
          };
          observer.next({
            data: {
              getMobileLoginRolesSettings: { ...nothing('success message'), data: settings },
              getPublicLandingData: page,
            },
          });
          observer.complete();
        }, after);
      }),
  );
  // Made anew for each `open`, so a second opening in the same test can't find the first one's
  // answers in the cache. Whatever it still knows comes from the phone's stores.
  const client = new ApolloClient({
    link,
    cache: new InMemoryCache(),
    defaultOptions: { watchQuery: all, query: all, mutate: all },
  });
  const auth = {
    savedCredentials: accounts,
    isInitializing: restoring,
    login,
    removeSavedCredential,
    loginLoading: false,
  } as unknown as Auth;
  // The changes are laid over the first values, not over the previous changes. After `change({
  // isAuthenticated: true })`, a `change({ isInitializing: false })` therefore also signs the
  // person out.
  const view = (changes: Partial<Auth> = {}) => (
    <ApolloProvider client={client}>
      <AuthContext value={{ ...auth, ...changes }}>
        <LoginScreen />
        <DialogHost />
      </AuthContext>
    </ApolloProvider>
  );
  const { rerender } = await render(view());
  // With a delayed answer no time is used up here, so the test can count its own steps from zero.
  await pass(after ? 0 : 500);
  return { change: (changes: Partial<Auth>) => rerender(view(changes)) };
}

const type = (label: string, text: string) => fireEvent.changeText(screen.getByLabelText(label), text);
/**
 * The query returns an empty list when there are no radios, which is what a login with a single
 * role shows; a `get` query would throw.
 */
const chips = () =>
  screen.queryAllByRole('radio').map((chip) => chip.props['aria-label'] ?? chip.props.accessibilityLabel);
/**
 * The label of the field for teachers and parents. Students have a longer one, and admins are
 * asked for an email address.
 */
const ANY = 'Phone / Existing / Custom ID';

test('nobody can sign in before the roles are known, and then only with one of them', async () => {
  await open({ roles: ['Teacher', 'staff'], after: 5000 });
  // After 3400 ms the form is still held back. At 3600 ms it shows, though the roles are unknown
  // until 5000 ms, so its button has to be disabled. The last step reaches 5600 ms, when the roles
  // are there.
  await pass(3400);
  expect(screen.queryByText('Password')).toBeNull();
  await pass(200);
  expect(screen.getByText('Asking the school who may sign in…')).toBeTruthy();
  expect(screen.queryByText('Login is disabled')).toBeNull();
  expect(screen.getByRole('button', { name: 'Sign In' })).toBeDisabled();
  await pass(2000);
  expect(chips()).toEqual(['Teacher', 'Staff']);
  expect(screen.getByLabelText(ANY)).toBeTruthy();
});

test('waits for the check of the stored sign-in at start, and keeps what was typed during a later check', async () => {
  const { change } = await open({ restoring: true });
  expect(screen.queryByText('Password')).toBeNull();
  // Signed in before the form was ever shown: the screen keeps its plain ground and renders
  // `WayHome`.
  await change({ isInitializing: false, isAuthenticated: true, userDetails: { id: '1', role: 'Teacher' } });
  expect(screen.queryByText('Password')).toBeNull();
  expect(WayHome).toHaveBeenCalled();
  await change({ isInitializing: false });
  await type('Password', 'secret');
  // `started` in the login never goes back to false, so a later check doesn't take the form away
  // along with its text.
  await change({ isInitializing: true });
  expect(screen.getByDisplayValue('secret')).toBeTruthy();
});

// One row for each outcome of `faultOf`: a role without screens, a role that would fit if it were
// written properly, and no role. 'teacher ' has a home only after normalizing, so the text names
// both spellings.
test.each([
  [{ name: 'Ram Thapa', role: 'Accountant' }, 'as Ram Thapa, but the app has no screens for the role "Accountant".'],
  [{ name: null, role: 'teacher ' }, 'in, but the school has written the role as "teacher " instead of "Teacher".'],
  [{ name: null, role: null }, 'in, but this account has no role.'],
])('a person whose role has no home reads why, and can sign out', async (person, why) => {
  const logout = jest.fn();
  const { change } = await open();
  await change({ isAuthenticated: true, userDetails: { id: '1', ...person }, logout });
  // Only the end of the sentence is compared, hence a pattern. Its dots and other signs have to be
  // escaped to stand for themselves.
  expect(screen.getByText(new RegExp(RegExp.escape(why)))).toBeTruthy();
  await press('Sign Out');
  expect(logout).toHaveBeenCalled();
});

test('a known school shows its name and its roles; if it does not answer, they are those of the last visit', async () => {
  // The blanks check that the id is trimmed. The roles come as switches this time, and the one set
  // to false gets no chip.
  config.LANDING_SCHOOL_ID = ' himal ';
  await open({ roles: { student: true, admin: true, staff: false } });
  expect(screen.getByText('Himal School')).toBeTruthy();
  expect(chips()).toEqual(['Student', 'Admin']);
  await screen.unmount();
  // The server fails now, so the name and the two roles can only come from the copy that the first
  // opening stored.
  await open({ fails: true });
  expect(screen.getByText('Himal School')).toBeTruthy();
  expect(chips()).toEqual(['Student', 'Admin']);
});

test('one role alone needs no choice; without an answer every role may try', async () => {
  await open({ roles: ['Admin'] });
  expect(chips()).toEqual([]);
  expect(screen.getByLabelText('Email Address')).toBeTruthy();
  await screen.unmount();
  await open({ fails: true });
  // Not knowing the roles must not lock anybody out, so a failed question offers all seven.
  expect(chips()).toHaveLength(7);
});

// The role on the chip and the `source` that is sent may differ: "Parent" goes out as "Parents"
// and "Admin" as "admin". An admin is sent as `email`, the others as `uniqueId`.
test.each([
  ['Admin', 'Email Address', { source: 'admin', email: 'ram98@school.np' }],
  ['Parent', ANY, { source: 'Parents', uniqueId: 'ram98@school.np' }],
  ['Student', 'EMIS / Student / Registration / Custom ID', { source: 'Student', uniqueId: 'ram98@school.np' }],
])('%s signs in by "%s"', async (role, label, who) => {
  await open();
  await press(role, 'radio');
  // The name loses its outer blanks and its Devanagari digits become 98. The password must arrive
  // exactly as typed, with its blanks and its own digit.
  await type(label, ' ram९८@school.np ');
  await type('Password', ' secret १ ');
  await press('Sign In');
  // The home follows the role in the answer of `login`, which is Teacher in all three rows, and
  // not the chip that was pressed.
  await waitFor(() => expect(home.mock.calls).toEqual([['/(TeacherTabs)']]));
  const from = { deviceId: 'chance', ip: '10.0.0.7', userAgent: '', os: 'Unknown', deviceType: 'Unknown' };
  // The true at the end is "Remember me", which is on unless somebody turns it off.
  expect(login.mock.calls).toEqual([[{ ...who, password: ' secret १ ', ...from }, true]]);
});

// Each row has a name, what goes wrong and the message for it. A `TypeError` from fetch is told as
// a lost connection, while an error without a text gets the general message.
test.each<[string, () => unknown, string]>([
  ['a blank password', () => type('Password', '  '), 'Please fill in all fields'],
  [
    'a phone that tells no address',
    () => device.getIpAddressAsync.mockRejectedValue(new TypeError('undefined')),
    'Login failed. Could not read device info.',
  ],
  ['a refusal', () => login.mockResolvedValue(null), 'Invalid credentials. Please try again.'],
  [
    'no connection',
    () => login.mockRejectedValue(new TypeError('Failed to fetch')),
    'No connection. Please check the internet and try again.',
  ],
  [
    'a failure without words',
    () => login.mockRejectedValue(new Error('')),
    'Login failed. Check your connection and try again.',
  ],
])('after %s the form says so for four seconds and keeps what was typed', async (_, happens, message) => {
  await open();
  await type('EMIS / Student / Registration / Custom ID', 'ram');
  await type('Password', 'secret');
  // Comes after the typing, so that the first row can replace the good password with blanks.
  await happens();
  await press('Sign In');
  await screen.findByText(message);
  expect(home).not.toHaveBeenCalled();
  await pass(4000);
  expect(screen.queryByText(message)).toBeNull();
  expect(screen.getByDisplayValue('ram')).toBeTruthy();
});

/**
 * The id is the name in small letters, so "Kelvra" has the id "kelvra". The role 'parent' is read
 * out as "Parent", which makes the card's label "Kelvra, Parent".
 */
const schools = (...names: string[]): SignInResult => ({
  requiresSchoolSelection: true,
  schools: names.map((schoolName) => ({ schoolId: schoolName.toLowerCase(), schoolName, role: 'parent' })),
});

test('a chosen school signs in with what was typed; a failure keeps the choice and a refusal ends it', async () => {
  await open();
  await type('EMIS / Student / Registration / Custom ID', 'ram');
  await type('Password', 'secret');
  login.mockResolvedValue(schools('Himal', 'Kelvra'));
  await press('Sign In');
  // Set only after the first press, since each step needs another answer. A lost connection leaves
  // the two schools on the screen, and so Himal can still be pressed below.
  login.mockRejectedValue(new TypeError('Failed to fetch'));
  await press('Kelvra, Parent');
  await screen.findByText('No connection. Please check the internet and try again.');
  expect(login).toHaveBeenLastCalledWith(expect.objectContaining({ uniqueId: 'ram', schoolId: 'kelvra' }), true);
  await press('OK');
  // A choice may be answered by another choice: Annapurna takes the place of the two schools. The
  // refusal after it empties the list, and the form comes back with the name still in it.
  login.mockResolvedValue(schools('Annapurna'));
  await press('Himal, Parent');
  login.mockResolvedValue(null);
  await press('Annapurna, Parent');
  await screen.findByText('Credentials may have changed.');
  await press('OK');
  await screen.findByDisplayValue('ram');
  expect(home).not.toHaveBeenCalled();
});

const RAM = { uniqueId: 'ram', name: 'Ram', password: 'secret', source: 'Teacher', schoolId: 'himal' };

// Each row tells what happens on the phone, how often `login` and the way home are called, and the
// message. Null means that no dialog may show: a person who dismisses the prompt knows why nothing
// happened.
test.each<[string, () => unknown, number, string | RegExp | null]>([
  ['with a fingerprint', () => {}, 1, null],
  ['not without a fingerprint', () => phone.authenticateBiometric.mockResolvedValue(false), 0, null],
  [
    'with the passcode if the phone knows no fingerprint any more',
    () => phone.isBiometricSupported.mockResolvedValue(false),
    1,
    null,
  ],
  [
    'not if the phone can check neither a fingerprint nor a passcode',
    () => {
      // Neither check can succeed here. If only the first one fails, as in the row above, the
      // passcode still lets the person in.
      phone.isBiometricSupported.mockResolvedValue(false);
      phone.authenticateBiometric.mockResolvedValue(false);
    },
    0,
    /Please sign in with your password/,
  ],
  [
    'not when the prompt fails',
    () => phone.authenticateBiometric.mockRejectedValue(new Error('The reader is busy')),
    0,
    'The reader is busy',
  ],
  [
    'not when the store cannot say whether biometrics are on',
    () => {
      slowness.time = () => {
        throw new Error('The store is locked');
      };
    },
    0,
    'The store is locked',
  ],
])('a saved account with biometrics signs in %s', async (_, happens, times, message) => {
  phone.isBiometricSupported.mockResolvedValue(true);
  // Biometrics are turned on and the login is opened while all is well. The trouble is set up
  // afterwards, so it strikes at the press and not at the start.
  await setBiometricEnabled('ram', true);
  await open({ accounts: [RAM] });
  await happens();
  await press('Sign in as Ram, Teacher');
  await pass();
  expect(login).toHaveBeenCalledTimes(times);
  expect(home).toHaveBeenCalledTimes(times);
  if (message) expect(screen.getByText(message)).toBeTruthy();
  else expect(screen.queryByRole('alertdialog')).toBeNull();
});

// The last value tells whether biometrics are on afterwards. Only "Enable" with a passed check
// turns them on, but the person gets home in all four rows.
test.each<[string, () => unknown, boolean]>([
  ['Enable', () => {}, true],
  ['Enable', () => phone.authenticateBiometric.mockResolvedValue(false), false],
  ['Enable', () => phone.authenticateBiometric.mockRejectedValue(new Error('The reader is busy')), false],
  ['Not Now', () => {}, false],
])(
  'a sign-in waits for the answer "%s" to the offer of biometrics, and goes on even if turning them on fails',
  async (answer, happens, kept) => {
    phone.isBiometricSupported.mockResolvedValue(true);
    await open({ accounts: [RAM] });
    await press('Sign in as Ram, Teacher');
    await screen.findByText('Use Fingerprint to sign in as Ram next time?');
    // A whole minute without an answer: the offer has no time limit, and going home earlier would
    // take the question away unanswered.
    await pass(60_000);
    expect(home).not.toHaveBeenCalled();
    await happens();
    await press(answer);
    await waitFor(() => expect(home).toHaveBeenCalledTimes(1));
    expect(await getBiometricEnabled('ram')).toBe(kept);
  },
);

test('"Remember me" stays off with another role and another school, and then biometrics are not offered', async () => {
  phone.isBiometricSupported.mockResolvedValue(true);
  await open();
  await press('Remember me', 'checkbox');
  await press('Teacher', 'radio');
  await type(ANY, 'ram');
  await type('Password', 'secret');
  // Holds for one call. The choice of the school then gets the default answer, which is a finished
  // sign-in.
  login.mockResolvedValueOnce(schools('Himal', 'Kelvra'));
  await press('Sign In');
  await press('Kelvra, Parent');
  await waitFor(() => expect(home).toHaveBeenCalledTimes(1));
  // Both calls have to carry false: the one from the form and the one that names the school.
  expect(login.mock.calls.map(([, remember]) => remember)).toEqual([false, false]);
  await screen.unmount();

  await open();
  await press('Remember me', 'checkbox');
  await type('EMIS / Student / Registration / Custom ID', 'ram');
  await type('Password', 'secret');
  await press('Sign In');
  // Two, because the calls of the first half still count.
  await waitFor(() => expect(home).toHaveBeenCalledTimes(2));
  expect(screen.queryByRole('alertdialog')).toBeNull();
});

test('biometrics can be turned off only with a fingerprint', async () => {
  phone.isBiometricSupported.mockResolvedValue(true);
  await setBiometricEnabled('ram', true);
  await open({ accounts: [RAM] });
  // The order matters. The failed check leaves the switch on, so the second round can start from
  // there and turn it off.
  for (const passed of [false, true]) {
    phone.authenticateBiometric.mockResolvedValue(passed);
    await press('Fingerprint for Ram', 'switch');
    await press('Disable');
    await screen.findByRole('switch', { checked: !passed });
    expect(await getBiometricEnabled('ram')).toBe(!passed);
  }
});

test('a saved account whose password has changed can be removed', async () => {
  login.mockResolvedValue(null);
  await open({ accounts: [RAM] });
  await press('Sign in as Ram, Teacher');
  await screen.findByText('Credentials may have changed.');
  await press('Remove Account');
  // The account is removed by its key, here the `uniqueId`, and not by its name.
  await waitFor(() => expect(removeSavedCredential.mock.calls).toEqual([['ram']]));
});

test('for a saved account without its password the form asks for that, and for a damaged one also for the rest', async () => {
  // Of the five entries two become cards. "ram" has neither name nor role and is shown as "User,
  // Student"; the entries without an id and the one with an object for a name are left out.
  const stored = [
    {},
    null,
    { uniqueId: 'hari', name: {} },
    { uniqueId: 'ram' },
    { ...RAM, uniqueId: 'sita', name: 'Sita', password: '' },
  ];
  // Written as raw text and read back with `loadSavedCredentials`, so that the damaged entries
  // take the same way as on a phone.
  await secureStore.setItemAsync('savedCredentials', JSON.stringify(stored));
  await open({ accounts: await loadSavedCredentials() });
  expect(screen.getAllByRole('button', { name: /^Sign in as/ })).toHaveLength(2);
  await press('Sign in as User, Student');
  await screen.findByDisplayValue('ram');
  await press('Switch to saved accounts');
  await press('Sign in as Sita, Teacher');
  await pass();
  // Pressing either card has only opened the form. The one call expected below comes from the
  // typed password, with the id and role of Sita's account.
  expect(login).not.toHaveBeenCalled();
  await type('Password', 'typed');
  await press('Sign In');
  await waitFor(() =>
    expect(login.mock.calls).toEqual([
      [expect.objectContaining({ uniqueId: 'sita', source: 'Teacher', password: 'typed' }), true],
    ]),
  );
});

test('a saved account whose role the school has switched off leads to the other roles, and says why', async () => {
  // The account has no password, so the press leads to the form. There its role is no longer
  // offered, and its id isn't filled in, as it would stand under another role.
  await open({ accounts: [{ name: 'Sita', uniqueId: 'KT-1', source: 'Teacher' }], roles: ['Student'] });
  await pass();
  await press('Sign in as Sita, Teacher');
  expect(await screen.findByText('Your school has switched off the login for the role Teacher.')).toBeTruthy();
  expect(screen.queryByDisplayValue('KT-1')).toBeNull();
});
