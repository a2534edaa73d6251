/*
 * Renders `useDay` five times at once, three times with a store of its own and twice with a shared
 * one, and moves a faked clock past midnight in Kathmandu to see which days are left.
 */
import { act, renderHook } from '@testing-library/react-native';
import { useAttendanceDateStore, useDay } from './day';

test("a day lasts until the school's midnight, whether it was chosen or not, and only registers share theirs", async () => {
  // 23:50 in Kathmandu
  jest.useFakeTimers({ now: new Date('2027-04-13T18:05:00Z') });
  const screens: { result: { current: ReturnType<typeof useDay> } }[] = [];
  for (const shared of [undefined, undefined, undefined, useAttendanceDateStore, useAttendanceDateStore])
    screens.push(await renderHook(() => useDay(shared)));
  const days = () => screens.map(({ result }) => result.current[0].slice('2027-'.length));
  const choose = (screen: number, day: string) => act(async () => screens[screen]?.result.current[1](`2027-${day}`));
  expect(days()).toEqual(['04-13', '04-13', '04-13', '04-13', '04-13']);
  await choose(0, '04-10');
  await choose(1, '04-10');
  // Back to today by hand: that is no choice of this one day for all time.
  await choose(1, '04-13');
  // Screen 4 follows screen 3, since both read one store.
  await choose(3, '04-20');
  expect(days()).toEqual(['04-10', '04-13', '04-13', '04-20', '04-20']);
  // Ten minutes after 23:50 it is 04-14, so a choice made on 04-13 has ended, even that of the
  // later day 04-20.
  await act(() => jest.advanceTimersByTimeAsync(10 * 60_000));
  expect(days()).toEqual(['04-14', '04-14', '04-14', '04-14', '04-14']);
});
