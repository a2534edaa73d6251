import { fireEvent, screen } from '@testing-library/react-native';
import { router } from 'expo-router';
import { openRoute } from '@/common/openRoute';
import { press } from '@/common/testing';
import { FeatureSearch, findFeatures } from './FeatureSearch';
import { getFeatureCatalog } from './featureCatalog';
import { openHome } from './home/testing';

const Icon = () => null;
const features = [
  ['Exam\nRoutine', 'VORTANIS-examination'],
  ['Leave Notes', 'VORTANIS-attendance-leave'],
  ['Attendance', 'VORTANIS-attendance'],
  ...['Fees', 'Lunch', 'Result', 'Library'].map((label) => [label, '']),
].map(([label = '', moduleId], at) => ({
  icon: Icon,
  label,
  moduleId,
  route: `/(mainScreen)/calendar?${at}` as const,
}));

test.each([
  ['', ['Exam\nRoutine', 'Leave Notes', 'Attendance', 'Fees', 'Lunch', 'Result']],
  ['  ', ['Exam\nRoutine', 'Leave Notes', 'Attendance', 'Fees', 'Lunch', 'Result']],
  [' exam routine', ['Exam\nRoutine']],
  ['ATTENDANCE', ['Leave Notes', 'Attendance']],
  ['result library', []],
])('the text "%s" finds features by name and module code', (typed, found) => {
  expect(findFeatures(features, typed).map(({ label }) => label)).toEqual(found);
});

test.each([
  ['Student', '/(mainScreen)'],
  ['Parents', '/(parentScreen)'],
  ['parent', '/(parentScreen)'],
  ['superAdmin', '/(admin'],
  [' Student', '/(admin'],
  ['constructor', '/(admin'],
  [undefined, '/(admin'],
])('the search of the role "%s" leads only to screens in "%s"', (role, own) => {
  const routes = getFeatureCatalog(role).map(({ route }) => route);
  expect(routes).not.toEqual([]);
  expect(routes.filter((route) => !route.startsWith(own))).toEqual([]);
});

test('a result opens its screen, and a quick second press opens nothing', async () => {
  jest.useFakeTimers();
  const push = jest.spyOn(router, 'push').mockImplementation(() => {});
  const calendar = { icon: Icon, label: 'Calendar', route: '/(mainScreen)/calendar' } as const;
  await openHome(<FeatureSearch items={[calendar]} />, {});
  const choose = async (name: string) => {
    await press('Search app features');
    await fireEvent.changeText(screen.getByLabelText('Feature search'), name);
    expect(screen.getByText('1 result')).toBeTruthy();
    await press(`Open ${name}`);
    expect(screen.queryByLabelText('Feature search')).toBeNull();
  };
  await choose('Calendar');
  openRoute(calendar.route);
  expect(push.mock.calls).toEqual([['/(mainScreen)/calendar']]);
  jest.advanceTimersByTime(1000);
  openRoute(calendar.route);
  expect(push).toHaveBeenCalledTimes(2);
  jest.useRealTimers();
});
