/*
 * Drives the year switcher, the settings screens of the roles and the detail pages through what a
 * user presses and reads, with the school's answers given per test. Sign-in, years and the router
 * are mocked, while preferences and toasts are the app's own. Focus, toast and years are shared
 * between the tests and put back before each one. Several tests hold a promise open and settle it
 * by hand, so that they can look at the screen both before and after an answer.
 */
import AsyncStorage from '@react-native-async-storage/async-storage';
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { Redirect, router, useLocalSearchParams } from 'expo-router';
import { open as openScreen, press, settled } from '@/common/testing';
import { AppPreferencesProvider, defaultPreferences } from '@/core/preferences';
import { readPreferences } from '@/core/storedPreferences';
import { useActiveYears } from '@/core/years';
import { NO_ANSWER } from '@/data/send';
import { NavigationContext } from '@/platform/router';
import { agree, onDialog, said } from '@/ui/testing';
import { useToast } from '@/ui/toast';
import * as routes from './routes';
import { SettingsDetailRoute } from './SettingsDetailScreen';
import { YearSwitcher } from './YearSwitcher';

/**
 * Stands for the navigation object of the page. isFocused reads the field when it is called, so a
 * test can set place.focused to false halfway through and code that asks later sees it.
 */
const place = { focused: true, isFocused: () => place.focused, addListener: () => () => {} };
jest.mock('expo-router', () => ({
  router: { push: jest.fn(), back: jest.fn(), canGoBack: () => true },
  // Stays true whatever place.focused says; only code that reads NavigationContext notices a lost
  // focus.
  useIsFocused: () => true,
  useLocalSearchParams: jest.fn(),
  Redirect: jest.fn(() => null),
}));
// Hands out the very push mock of expo-router, so expectations on router.push also catch
// navigation through openRoute. It is fetched inside the factory because Jest lifts mocks above
// the imports and the file's variables.
jest.mock('@/common/openRoute', () => ({ openRoute: jest.requireMock('expo-router').router.push }));
// The role's own route decides which screen is shown, not this role. The empty name lets the table
// of routes below check the fallback "User".
jest.mock('@/core/auth', () => ({ useAuth: () => ({ userDetails: { name: '', role: 'Staff', email: null } }) }));
jest.mock('@/core/years', () => ({ useActiveYears: jest.fn() }));
/**
 * Agrees to the dialog asked last. Replaced whenever a dialog opens, so that a test decides when
 * it closes.
 */
let closeDialog = () => {};

const academicYears = [2083, 2082, 2081].map((number) => ({
  academicYearId: `id-${number}`,
  academicYear: `${number}`,
  isCurrent: number === 2083,
}));
/**
 * What useActiveYears returns unless a test says otherwise. The copies made by setYears share this
 * one setActiveAcademicYear mock, so its calls add up across changes of state within a test.
 */
const years = {
  academicYears,
  activeAcademicYear: academicYears[0],
  activeAcademicYearId: 'id-2083',
  fiscalYears: [],
  activeFiscalYear: null,
  activeFiscalYearId: '',
  loading: false,
  setActiveAcademicYear: jest.fn(),
};
/**
 * Lays the changes over the defaults, not over an earlier call. It triggers no render: a mounted
 * switcher sees the new values when it next renders.
 */
const setYears = (changes = {}) => jest.mocked(useActiveYears).mockReturnValue({ ...years, ...changes } as never);

beforeEach(() => {
  jest.useFakeTimers();
  // Forgets calls but keeps implementations, which is why setYears has to run again below and why
  // tests of a change set their own result for it.
  jest.clearAllMocks();
  // The question is kept rather than answered at once, so tests can check what has not happened
  // while the dialog is still open.
  onDialog((question) => {
    closeDialog = () => agree(question);
  });
  place.focused = true;
  useToast.setState({ shown: null });
  setYears();
});

/**
 * Renders a page inside the providers it reads from. The answers, by operation name, are passed on
 * to the common helper.
 */
const open = (page: React.ReactElement, answers?: Parameters<typeof openScreen>[1]) =>
  openScreen(
    <NavigationContext value={place as never}>
      <AppPreferencesProvider>{page}</AppPreferencesProvider>
    </NavigationContext>,
    answers,
  );

test('a year changes once, however often it is pressed', async () => {
  let finish = () => {};
  // Stays pending until finish is called, which leaves time to press other years during the
  // change.
  const change = years.setActiveAcademicYear.mockReturnValue(
    new Promise<void>((done) => {
      finish = done;
    }),
  );
  const onChanged = jest.fn();
  await open(<YearSwitcher roleColor="#059669" roleBgColor="#ECFDF5" onChanged={onChanged} />);
  await press(/^Academic Year/);
  // 2083 is active already, so choosing it must not start a change.
  await press(/^2083/, 'radio');
  expect(change).not.toHaveBeenCalled();

  setYears({ loading: true });
  await press('2082', 'radio');
  // The change to 2082 is still running, so this press has to be ignored: the only call is the one
  // with 'id-2082'.
  await fireEvent.press(screen.getByRole('radio', { name: '2081' }));
  expect(change.mock.calls).toEqual([['id-2082']]);
  expect(onChanged).not.toHaveBeenCalled();

  // Set before the promise settles, so that the render which follows finds 2082 active.
  setYears({ activeAcademicYearId: 'id-2082' });
  await act(async () => finish());
  expect(useToast.getState().shown?.title).toBe('Academic year changed');
  expect(onChanged).toHaveBeenCalledTimes(1);
  expect(screen.getByRole('radio', { name: '2082' })).toBeChecked();
});

test('a change of the year that ends late closes no menu that was opened since', async () => {
  let finish = () => {};
  years.setActiveAcademicYear.mockReturnValue(
    new Promise<void>((done) => {
      finish = done;
    }),
  );
  const onChanged = jest.fn();
  const menu = await open(<YearSwitcher compact roleColor="#059669" roleBgColor="#ECFDF5" onChanged={onChanged} />);
  await press(/^Academic Year/);
  await press('2082', 'radio');
  // The switcher is gone before the change ends. The toast still tells of the result, but
  // onChanged must stay silent, since by then it could close a menu opened later.
  await menu.unmount();
  await act(async () => finish());
  expect(onChanged).not.toHaveBeenCalled();
  expect(useToast.getState().shown?.title).toBe('Academic year changed');
});

test('years that could not be loaded can be loaded again', async () => {
  const refreshYears = jest.fn(async () => {});
  const none = { academicYears: [], activeAcademicYear: null, activeAcademicYearId: '' };
  // A TypeError is how fetch reports a lost connection, hence the text about the internet expected
  // below.
  setYears({ ...none, error: new TypeError('lost'), refreshYears });
  await open(<YearSwitcher roleColor="#059669" roleBgColor="#ECFDF5" />);
  await press(/^Academic Year/);
  expect(screen.getByText('Academic years unavailable')).toBeOnTheScreen();
  expect(screen.getByText('No connection. Please check the internet and try again.')).toBeOnTheScreen();
  await press('Try Again');
  expect(refreshYears).toHaveBeenCalledTimes(1);
});

test('a failed change of the year is not reported as done, and can be tried again', async () => {
  jest.spyOn(console, 'warn').mockImplementation(() => {});
  const change = years.setActiveAcademicYear.mockRejectedValue(new Error('full'));
  const onChanged = jest.fn();
  await open(<YearSwitcher roleColor="#059669" roleBgColor="#ECFDF5" onChanged={onChanged} />);
  await press(/^Academic Year/);
  await press('2082', 'radio');
  // The active year is still 2083, so the same choice counts as a change again. A second call
  // shows that the failure released the lock against repeated presses.
  await press('2082', 'radio');
  expect(change).toHaveBeenCalledTimes(2);
  expect(useToast.getState().shown).toBeNull();
  expect(onChanged).not.toHaveBeenCalled();
});

// The number serves twice: as the count of requests for the proxy rule and as the count of "PROXY
// CLASSES" headings. Only the admin's screen has one of each.
test.each([
  ['StudentSettingsScreen', '/(mainScreen)/changePassword', 0],
  ['ParentSettingsRoute', '/settings/change-password', 0],
  ['TeacherSettingsRoute', '/(teacherScreen)/changePassword', 0],
  ['PrincipalSettingsRoute', '/settings/change-password', 0],
  ['StaffSettingsRoute', '/settings/change-password', 0],
  ['AdminSettingsRoute', '/settings/change-password', 1],
  ['ManagementSettingsRoute', '/settings/change-password', 0],
] as const)('%s changes the password at %s and asks for the rule on proxies %d times', async (name, route, asked) => {
  const Route = new Map(Object.entries(routes)).get(name) as () => React.ReactElement;
  const school = await open(<Route />);
  await press('Change Password');
  expect(router.push).toHaveBeenCalledWith(route);
  expect(school.asked('GetProxyClassSetting')).toHaveLength(asked);
  expect(screen.queryAllByText('PROXY CLASSES')).toHaveLength(asked);
  expect(screen.getByText('User')).toBeOnTheScreen();
  expect(screen.getByText('Staff')).toBeOnTheScreen();
});

/**
 * A null requireApproval is an answer that leaves the rule open, unlike a null in place of the
 * whole setting.
 */
const setting = (requireApproval: boolean | null, updatedAt = '') => ({ requireApproval, updatedAt });
// Columns: the answer to the change, the rule before it, the rule the school holds after it, and
// the dialog expected. The last two rows start from true and get the same error but must end at
// true and false, so neither keeping nor undoing the user's choice would satisfy both: the school
// has to be asked again.
test.each([
  ['on', { updateProxyClassSetting: setting(true, 'now') }, false, true],
  ['off', { updateProxyClassSetting: setting(false) }, false, false],
  ['neither', { updateProxyClassSetting: setting(null) }, true, true],
  ['nothing', { updateProxyClassSetting: null }, false, false, 'Not changed: Please try again.'],
  ['a lost change', new TypeError('offline'), true, true, `Not confirmed: ${NO_ANSWER}`],
  ['a lost answer to what the school has taken', new TypeError('offline'), true, false, `Not confirmed: ${NO_ANSWER}`],
])(
  'the switch for proxies shows what the school has in the end, after this answer: %s',
  async (_, answer, before, after, told = '') => {
    let reply = () => {};
    let held = before;
    await open(<routes.AdminSettingsRoute />, {
      GetProxyClassSetting: () => ({ getProxyClassSetting: setting(held) }),
      UpdateProxyClassSetting: () =>
        new Promise((done) => {
          // Changes as soon as the request arrives, before any reply, so a later query returns the
          // new rule even when the answer to the change is lost.
          held = after;
          reply = () => done(answer);
        }),
    });
    const toggle = () => screen.getByLabelText('Require Approval for Proxy Requests');
    await settled();
    expect(toggle().props.on).toBe(before);
    await fireEvent(toggle(), 'valueChange', !before);
    // The switch moves at once, while the answer is still held back by reply.
    expect(toggle().props.on).toBe(!before);
    await act(async () => reply());
    // The switch can be used again only when the outcome is settled, so its value is compared
    // after that.
    await waitFor(() => expect(toggle()).toBeEnabled());
    expect(toggle().props.on).toBe(after);
    expect(said).toEqual(told ? [told] : []);
  },
);

test.each([
  ['could not be loaded', new TypeError('offline')],
  ['is not known to the school', { getProxyClassSetting: null }],
])('there is no switch for proxies while the rule %s', async (_, answer) => {
  // Used up in order: the first load gets the failing answer, "Try Again" the good one.
  const answers: unknown[] = [answer, { getProxyClassSetting: setting(true) }];
  await open(<routes.AdminSettingsRoute />, { GetProxyClassSetting: () => answers.shift() ?? {} });
  await screen.findByRole('button', { name: 'Try Again' });
  expect(screen.queryByLabelText('Require Approval for Proxy Requests')).toBeNull();
  await press('Try Again');
  expect((await screen.findByLabelText('Require Approval for Proxy Requests')).props.on).toBe(true);
});

test('the switch for proxies stays as it was when a reload fails', async () => {
  const answers = [{ getProxyClassSetting: setting(true) }, new TypeError('offline')];
  const school = await open(<routes.AdminSettingsRoute />, { GetProxyClassSetting: () => answers.shift() ?? {} });
  await settled();
  // Clears the Apollo cache and sends the active queries again, which makes the mounted screen
  // take the second answer.
  await act(() => school.client.resetStore());
  // Proves that the reload really took the error; otherwise the switch would be on merely because
  // nothing had been asked.
  expect(answers).toEqual([]);
  expect(screen.getByLabelText('Require Approval for Proxy Requests').props.on).toBe(true);
});

/**
 * The section may be an array, because expo-router can deliver a parameter in that form.
 */
const openSection = (section: string | string[], answers?: Parameters<typeof openScreen>[1]) => {
  jest.mocked(useLocalSearchParams).mockReturnValue({ section });
  return open(<SettingsDetailRoute />, answers);
};

// 'toString' exists on any plain object and ['help'] would become a valid key as text, so both
// slip through a careless lookup.
test.each(['nowhere', 'toString', '', ['help']])(
  '"/settings/%s" is no page and leads to the start',
  async (section) => {
    await openSection(section);
    expect(jest.mocked(Redirect).mock.calls[0]?.[0]).toEqual({ href: '/(splash)' });
  },
);

test('each switch of the notifications keeps its own preference, and shows it even when it cannot be stored', async () => {
  const warn = jest.spyOn(console, 'warn').mockImplementation(() => {});
  await openSection('notifications');
  // Labels on the screen against the names under which the preferences are stored.
  const wiring = {
    'Push notifications': 'push',
    Sound: 'sound',
    Announcements: 'announcements',
    'Academic activity': 'academic',
    'Fees and payments': 'fees',
  };
  for (const [label, name] of Object.entries(wiring)) {
    await fireEvent(screen.getByLabelText(label), 'valueChange', false);
    // Compares the whole stored record, so a switch wired to a second preference or to the wrong
    // one fails here.
    expect(await readPreferences()).toEqual({ ...defaultPreferences, [name]: false });
    // Turned on again so that the next round finds only its own switch off.
    await fireEvent(screen.getByLabelText(label), 'valueChange', true);
  }
  expect(warn).not.toHaveBeenCalled();

  // Fails just the next write. The switch must still show the choice, with one warning logged.
  jest.mocked(AsyncStorage.setItem).mockRejectedValueOnce(new Error('full'));
  await fireEvent(screen.getByLabelText('Fees and payments'), 'valueChange', false);
  expect(screen.getByLabelText('Fees and payments').props.on).toBe(false);
  expect(warn).toHaveBeenCalledTimes(1);
});

const done = (success: boolean, message = '') => ({ changePassword: { success, message } });
// Columns: current, new and repeated password, the server's answer, and the dialog. A null answer
// means that nothing may be sent. The rows also fix the order of the checks: '12345' with '12345x'
// is both too short and unmatched, and the length is reported; '123456' with '123457' also repeats
// the current password, and the mismatch is reported.
test.each([
  ['an empty field', ['', 'short', 'other'], null, 'Error: Please fill in all fields.'],
  ['five characters', ['old', '12345', '12345x'], null, 'Error: New password must be at least 6 characters.'],
  ['another confirmation', ['123456', '123456', '123457'], null, 'Error: New passwords do not match.'],
  [
    'the same again',
    ['123456', '123456', '123456'],
    null,
    'Error: New password must be different from the current password.',
  ],
  ['the wrong current one', [' old ', ' new 1', ' new 1'], done(false, 'Wrong password.'), 'Error: Wrong password.'],
  ['a refusal without a word', ['old', '123456', '123456'], done(false), 'Error: Error'],
  [
    'no connection',
    ['old', '123456', '123456'],
    new TypeError('lost'),
    'Not confirmed: A change of your password got no answer. It may have been made all the same: the new one may hold by now.',
  ],
  ['a good one', ['old', '123456', '123456'], done(true, 'ok'), 'Success: Password changed successfully.'],
])('a new password with %s', async (_, typed, answer, told) => {
  const school = await openSection('change-password', { ChangePassword: () => answer ?? {} });
  const fields = ['Current password', 'New password', 'Confirm new password'].map((label) =>
    screen.getByLabelText(label),
  );
  for (const [at, field] of fields.entries()) await fireEvent.changeText(field, typed[at]);
  await press('Change Password');
  await waitFor(() => expect(said).toEqual([told]));
  const [oldPassword, newPassword] = typed;
  // Passwords go out exactly as typed: ' new 1' keeps its leading space.
  expect(school.asked('ChangePassword')).toEqual(answer ? [{ input: { oldPassword, newPassword } }] : []);
  expect(fields.map((field) => field.props.value)).toEqual(typed);
  expect(router.back).not.toHaveBeenCalled();
  // The page is left only after the dialog is closed, and only after a success; otherwise the
  // fields stay for another try.
  await act(async () => closeDialog());
  expect(router.back).toHaveBeenCalledTimes(told.startsWith('Success') ? 1 : 0);
});

test('a person who left the page while the new password was being sent stays where they are', async () => {
  await openSection('change-password', {
    ChangePassword: () => {
      // Focus is lost while the request is under way. Going back after that would close whatever
      // page the person has moved to.
      place.focused = false;
      return done(true);
    },
  });
  await fireEvent.changeText(screen.getByLabelText('Current password'), 'old');
  await fireEvent.changeText(screen.getByLabelText('New password'), '123456');
  await fireEvent.changeText(screen.getByLabelText('Confirm new password'), '123456');
  await press('Change Password');
  await waitFor(() => expect(said).toHaveLength(1));
  await act(async () => closeDialog());
  expect(router.back).not.toHaveBeenCalled();
});
