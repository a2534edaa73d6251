import { act, renderRouter, screen } from 'expo-router/testing-library';
import { Text } from 'react-native';
import { create } from 'zustand';
import { openRoute } from '@/common/openRoute';
import { press } from '@/common/testing';
import { openTappedNotification } from '@/core/notifications';
import { ManagementScreenLayout } from './RoleStack';
import * as shells from './RoleTabs';

const mockAuth = create<object>()(() => ({}));
jest.mock('@/common/openRoute', () => ({ openRoute: jest.fn() }));
jest.mock('@/core/auth', () => ({ useAuth: () => mockAuth() }));
jest.mock('@/core/preferences', () => ({ useAppPreferences: () => ({ colorScheme: 'light' }) }));
jest.mock('./SchoolIdentityHeader', () => ({ SchoolIdentityHeader: () => null }));
jest.mock('./TopBars', () => ({}));
jest.mock('./AssistantButton', () => ({ AssistantButton: () => null }));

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
const restoring = { isAuthenticated: false, isInitializing: true, userDetails: null };
const nobody = { ...restoring, isInitializing: false };
const signedIn = (role: string) => ({ isAuthenticated: true, isInitializing: false, userDetails: { id: '1', role } });

/** Opens an address of one group, which has all screens that any group has. */
function open(group: keyof typeof groups, place = 'menu') {
  const screens = ['index', 'calendar', 'menu', 'notices', 'settings'].map((name) => [
    `${group}/${name}`,
    () => <Text>{`The ${name}`}</Text>,
  ]);
  return renderRouter(
    { [`${group}/_layout`]: groups[group], ...Object.fromEntries(screens), 'auth/login': () => <Text>Login</Text> },
    { initialUrl: `/${group}/${place}` },
  );
}

test.each<[keyof typeof groups, string[], string[]]>([
  ['(tabs)', ['Student'], ['student', 'Teacher', '']],
  ['(ParentTabs)', ['Parents', 'Teacher', ''], []],
  ['(TeacherTabs)', ['Teacher'], ['teacher', 'Teacher ', 'Admin']],
  ['(PrincipalTabs)', ['Principal'], ['Teacher']],
  ['(StaffTabs)', ['Staff', 'Admin', 'superAdmin', 'Administrator'], ['admin', 'Principal']],
  ['(adminTabs)', ['admin', 'ADMIN', 'SuperAdmin', 'administrator'], ['Staff', 'Admin ']],
  ['(ManagementTabs)', ['Management'], ['management']],
  ['(managementScreen)', ['Management'], ['Principal']],
])('%s lets in its own roles alone', async (group, admitted, refused) => {
  for (const role of [...admitted, ...refused]) {
    mockAuth.setState(signedIn(role));
    const { unmount } = await open(group);
    expect(await screen.findByText(/The menu|Login/)).toHaveTextContent(admitted.includes(role) ? 'The menu' : 'Login');
    await unmount();
  }
});

test.each([
  ['stays where it was', signedIn('Teacher'), 'The menu'],
  ['leads to the login when there is none', nobody, 'Login'],
])('a reload waits for the stored sign-in and %s', async (_, restored, place) => {
  mockAuth.setState(restoring);
  await open('(TeacherTabs)');
  expect(screen.queryByText(/./)).toBeNull();
  await act(() => mockAuth.setState(restored));
  expect(await screen.findByText(place)).toBeOnTheScreen();
});

test('the bar has the tabs of the role in their order, and opens them', async () => {
  mockAuth.setState(signedIn('Admin'));
  await open('(adminTabs)', 'settings');
  expect(await screen.findByText('The settings')).toBeOnTheScreen();
  const tabs = (state: { selected: boolean }) =>
    screen.queryAllByRole('tab', state).map((tab) => tab.props.accessibilityLabel);
  expect(tabs({ selected: false })).toEqual(['Home', 'Calendar', 'More']);
  await press('More', 'tab');
  expect(await screen.findByText('The menu')).toBeOnTheScreen();
  expect(tabs({ selected: true })).toEqual(['More']);
});

test('a tapped message leads management to its notices, each of them once', async () => {
  mockAuth.setState(signedIn('Management'));
  await open('(ManagementTabs)');
  for (const message of ['first', 'first', 'second'])
    await act(() => openTappedNotification({ title: 'News', body: null }, message));
  expect(jest.mocked(openRoute).mock.calls).toEqual(Array(2).fill(['/(managementScreen)/notices']));
});
