/*
 * Checks who gets into which group of screens, where the others are sent, how the tab bar behaves
 * and what a tapped push message opens. The real layouts run in a test router with simple text
 * screens, while the sign-in comes from `mockAuth`, a small store that the tests fill. A test sets
 * the user first and then calls `open`, because the layouts decide by the user they find. Changing
 * the store later acts like a sign-in that arrives late.
 */
import { type Href, router } from 'expo-router';
import { act, renderRouter, screen } from 'expo-router/testing-library';
import { Text } from 'react-native';
import { create } from 'zustand';
import { openRoute } from '@/common/openRoute';
import { press } from '@/common/testing';
import { openTappedNotification } from '@/core/notifications';
import { ManagementScreenLayout } from './RoleStack';
import * as shells from './RoleTabs';

/**
 * The name has to start with `mock`: Jest moves `jest.mock` calls above the other code and lets
 * their factories use only outer variables named so. Being a real store, it renders the mounted
 * layouts again when its state changes.
 */
const mockAuth = create<object>()(() => ({}));
// Replaced by a spy, so that the last test can read the routes asked for without leaving the
// screen.
jest.mock('@/common/openRoute', () => ({ openRoute: jest.fn() }));
jest.mock('@/core/auth', () => ({ useAuth: () => mockAuth() }));
jest.mock('@/core/preferences', () => ({ useAppPreferences: () => ({ colorScheme: 'light' }) }));
jest.mock('./SchoolIdentityHeader', () => ({ SchoolIdentityHeader: () => null }));
jest.mock('./TopBars', () => ({}));
jest.mock('./AssistantButton', () => ({ useHasAssistant: () => false }));

/**
 * The keys serve as folder names in the test router and as the group in the address, so they must
 * match the groups that the layouts redirect to.
 */
const groups = {
  '(tabs)': shells.StudentTabLayout,
  '(ParentTabs)': shells.ParentTabLayout,
  '(TeacherTabs)': shells.TeacherTabLayout,
  '(PrincipalTabs)': shells.PrincipalTabLayout,
  '(StaffTabs)': shells.StaffTabLayout,
  '(adminTabs)': shells.AdminTabLayout,
  '(ManagementTabs)': shells.ManagementTabLayout,
  '(managementScreen)': ManagementScreenLayout,
};
const signedIn = (role: string) => ({ isAuthenticated: true, userDetails: { id: '1', role } });

/** Opens an address in the tabs of one role. In this test every group has the screens of all groups. */
function open(group: keyof typeof groups, place = 'menu') {
  // Gives each of the 8 groups a layout and 5 screens, 48 entries in all. Only the index names its
  // group, as in "Home in (StaffTabs)", so that a test can tell whose home was reached. The other
  // screens read the same everywhere.
  const screens = Object.entries(groups).flatMap(([name, layout]) => [
    [`${name}/_layout`, layout],
    ...['index', 'calendar', 'menu', 'notices', 'settings'].map((one) => [
      `${name}/${one}`,
      () => <Text>{one === 'index' ? `Home in ${name}` : `The ${one}`}</Text>,
    ]),
  ]);
  return renderRouter(
    { ...Object.fromEntries(screens), 'auth/login': () => <Text>Login</Text> },
    { initialUrl: `/${group}/${place}` },
  );
}

// Each row holds a group, the roles it admits and the refused roles with the place they end up.
// Spelling counts: "Teacher" gets in, but "teacher" and "Teacher " go to the login. The
// administrators' tabs take "admin" and "ADMIN" alike, though not "Admin " with a space.
test.each<[keyof typeof groups, string[], Record<string, string>]>([
  ['(tabs)', ['Student'], { student: 'Login', Teacher: '(TeacherTabs)', Accountant: 'Login', '': 'Login' }],
  ['(ParentTabs)', ['Parents', 'Teacher', ''], {}],
  ['(TeacherTabs)', ['Teacher'], { teacher: 'Login', 'Teacher ': 'Login', Admin: '(adminTabs)' }],
  ['(PrincipalTabs)', ['Principal'], { parent: '(ParentTabs)' }],
  [
    '(StaffTabs)',
    ['Staff', 'Admin', 'superAdmin', 'Administrator'],
    { admin: '(adminTabs)', SUPERADMIN: '(adminTabs)' },
  ],
  ['(adminTabs)', ['admin', 'ADMIN', 'SuperAdmin', 'administrator'], { Staff: '(StaffTabs)', 'Admin ': 'Login' }],
  ['(ManagementTabs)', ['Management'], { management: 'Login' }],
  ['(managementScreen)', ['Management'], { Principal: '(PrincipalTabs)', User: 'Login' }],
])('%s admits only its own roles, and leads the others to their own home', async (group, admitted, refused) => {
  // Turns the short form of the table into the text on the screen: "(adminTabs)" becomes "Home in
  // (adminTabs)", while "Login" stays as it is.
  const homes = Object.entries(refused).map(([role, home]) => [role, home === 'Login' ? home : `Home in ${home}`]);
  for (const [role = '', place = ''] of [...admitted.map((role) => [role, 'The menu']), ...homes]) {
    mockAuth.setState(signedIn(role));
    const { unmount } = await open(group);
    // The role is compared along with the text, so that a failure names the role it happened with.
    expect([role, (await screen.findByText(/The menu|Home in|Login/)).props.children]).toEqual([role, place]);
    // Ends the router of this round, or the next role would meet the screens of the one before.
    await unmount();
  }
});

test('a reload shows nothing before the stored sign-in is restored', async () => {
  // Signed out and without user details, the state before the stored sign-in is back. The tabs
  // must then stay blank and not lead to the login, from which the person would have to return.
  mockAuth.setState({ isAuthenticated: false, userDetails: null });
  await open('(TeacherTabs)');
  // The pattern fits any text of at least one character, so neither a screen nor the login may
  // have rendered.
  expect(screen.queryByText(/./)).toBeNull();
  await act(() => mockAuth.setState(signedIn('Teacher')));
  expect(await screen.findByText('The menu')).toBeOnTheScreen();
});

test('a person who opens a screen of another role is led back to their own home', async () => {
  mockAuth.setState(signedIn('Teacher'));
  await open('(TeacherTabs)');
  await act(() => router.push('/(tabs)/calendar' as Href));
  expect(await screen.findByText('Home in (TeacherTabs)')).toBeOnTheScreen();
  // With nothing left to dismiss, the refused screen isn't kept in the history, where going back
  // would reach it.
  expect(router.canDismiss()).toBe(false);
});

test('the bar has the tabs of the role in their order, and opens them', async () => {
  mockAuth.setState(signedIn('Admin'));
  await open('(adminTabs)', 'settings');
  expect(await screen.findByText('The settings')).toBeOnTheScreen();
  const tabs = (state: { selected: boolean }) =>
    screen.queryAllByRole('tab', state).map((tab) => tab.props.accessibilityLabel);
  // The test starts on the settings, which have no tab for this role, so all three tabs are
  // unselected. The order of the array checks the order in the bar.
  expect(tabs({ selected: false })).toEqual(['Home', 'Calendar', 'More']);
  await press('More', 'tab');
  expect(await screen.findByText('The menu')).toBeOnTheScreen();
  expect(tabs({ selected: true })).toEqual(['More']);
});

test('a tapped push message opens the notices of management, and the same message only once', async () => {
  mockAuth.setState(signedIn('Management'));
  await open('(ManagementTabs)');
  // The second argument identifies the message. "first" comes twice but counts once, and "second"
  // adds another, which makes the two calls expected below.
  for (const message of ['first', 'first', 'second'])
    await act(() => openTappedNotification({ title: 'News', body: null }, message));
  expect(jest.mocked(openRoute).mock.calls).toEqual(Array(2).fill(['/(managementScreen)/notices']));
});
