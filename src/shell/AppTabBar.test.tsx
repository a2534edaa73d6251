import { fireEvent, render, screen } from '@testing-library/react-native';
import { press } from '@/common/testing';
import { AppTabBar } from './AppTabBar';

const options = {
  home: { title: 'Home', tabBarActiveTintColor: '#ABC', tabBarIcon: jest.fn() },
  settings: { tabBarItemStyle: [{ display: 'none' }] },
  menu: { title: 'Menu', tabBarLabel: 'More' },
  plain: {},
};
const routes = Object.keys(options).map((name) => ({ key: name, name }));

async function draw(index: number) {
  const emit = jest.fn(() => ({ defaultPrevented: false }));
  const navigateToTab = jest.fn();
  const props = {
    state: { index, routes },
    descriptors: Object.fromEntries(Object.entries(options).map(([name, own]) => [name, { options: own }])),
    emitter: { emit },
    navigateToTab,
    insets: { top: 0, right: 0, bottom: 24, left: 0 },
  };
  await render(<AppTabBar {...(props as unknown as Parameters<typeof AppTabBar>[0])} />);
  return { emit, navigateToTab };
}

test('a hidden tab has no item in the bar, and the right tab is still marked as the open one', async () => {
  await draw(2);
  expect(screen.getAllByRole('tab').map((tab) => tab.props.accessibilityLabel)).toEqual(['Home', 'More', 'plain']);
  expect(screen.getByRole('tab', { selected: true })).toHaveTextContent('More');
  expect(screen.getByRole('tab', { name: 'Home' }).parent).toHaveStyle({ bottom: 36, height: 70 });
  expect(options.home.tabBarIcon).toHaveBeenLastCalledWith({ focused: false, color: '#94A3B8', size: 22 });
});

test('a press opens another tab unless a listener prevents it; a long press opens nothing', async () => {
  const { emit, navigateToTab } = await draw(0);
  await press('Home', 'tab');
  await fireEvent(screen.getByRole('tab', { name: 'More' }), 'longPress');
  expect(navigateToTab).not.toHaveBeenCalled();
  expect(emit.mock.calls).toEqual([
    [{ type: 'tabPress', target: 'home', canPreventDefault: true }],
    [{ type: 'tabLongPress', target: 'menu' }],
  ]);
  await press('More', 'tab');
  expect(navigateToTab.mock.calls).toEqual([['menu']]);
  emit.mockReturnValue({ defaultPrevented: true });
  await press('plain', 'tab');
  expect(navigateToTab).toHaveBeenCalledTimes(1);
  expect(JSON.stringify(screen.toJSON())).toContain('rgba(170, 187, 204, 0.12)');
});
