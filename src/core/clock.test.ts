/*
 * Draws both clock hooks in one component and moves fake time, the app's state or the clock's lead
 * to see what they then give. The hooks share one timer and one listener, which start with the
 * first reader and stop with the last.
 */
import { act, renderHook } from '@testing-library/react-native';
import { AppState } from 'react-native';
import { useNow, useToday } from './clock';
import { setClockLead } from './schoolTime';

const draws = jest.fn();
const use = () => {
  draws();
  return { now: useNow().toISOString(), today: useToday() };
};

test('the time changes with the minute, and the day at midnight in Kathmandu', async () => {
  // Kathmandu is 5:45 ahead of UTC, so this is 23:58:40 there. The next full minute is 20 s away,
  // and midnight comes at 18:15 UTC.
  jest.useFakeTimers({ now: new Date('2027-01-05T18:13:40Z') });
  const { result, unmount } = await renderHook(use);
  expect(result.current).toEqual({ now: '2027-01-05T18:13:00.000Z', today: '2027-01-05' });
  draws.mockClear();
  await act(() => jest.advanceTimersByTimeAsync(19_000));
  expect(draws).not.toHaveBeenCalled();
  await act(() => jest.advanceTimersByTimeAsync(1_000));
  expect(result.current).toEqual({ now: '2027-01-05T18:14:00.000Z', today: '2027-01-05' });
  await act(() => jest.advanceTimersByTimeAsync(60_000));
  expect(result.current).toEqual({ now: '2027-01-05T18:15:00.000Z', today: '2027-01-06' });
  await unmount();
  // A timer left running would set itself again each minute and still be counted here.
  await jest.advanceTimersByTimeAsync(120_000);
  expect(jest.getTimerCount()).toBe(0);
});

test('the time is right when the app comes back, though its timers stood still', async () => {
  jest.useFakeTimers({ now: new Date('2027-01-05T06:00:00Z') });
  const listen = jest.spyOn(AppState, 'addEventListener');
  const { result } = await renderHook(use);
  // This moves the date without firing timers, as when the phone sleeps.
  jest.setSystemTime(new Date('2027-01-06T03:00:30Z'));
  await act(async () => listen.mock.lastCall?.[1]('active'));
  expect(result.current).toEqual({ now: '2027-01-06T03:00:00.000Z', today: '2027-01-06' });
});

test('when the app learns that the clock is wrong, time and day are right at once', async () => {
  jest.useFakeTimers({ now: new Date('2027-01-05T06:00:00Z') });
  const { result } = await renderHook(use);
  // A lead of minus one day means the device is behind, so the school's time is a day later.
  await act(async () => setClockLead(-86_400_000));
  expect(result.current).toEqual({ now: '2027-01-06T06:00:00.000Z', today: '2027-01-06' });
  setClockLead(0);
});
