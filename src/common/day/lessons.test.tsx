/*
 * Checks which lesson counts as the next one at a given time in Kathmandu, and how periods are
 * sorted when some times can't be read.
 */
import { renderHook } from '@testing-library/react-native';
import { inOrder, useLessons } from './lessons';

/**
 * Empty `days` means taught every day, so the weekday of the faked date doesn't matter.
 */
const lesson = (startTime: string | null, endTime: string | null) => ({ startTime, endTime, subjects: [{ days: [] }] });
const sent = [lesson('10:15 AM', '11:00 AM'), lesson('02:00 PM', '02:45 PM'), lesson('12:30 PM', '01:15 PM')];
afterEach(() => jest.useRealTimers());

// A lesson is over in the minute it ends, hence 12:30 PM at 11:00. Without an end its start
// counts, so 09:00 is over at 10:00; with neither readable, it never ends.
test.each([
  ['10:59', sent, '10:15 AM'],
  ['11:00', sent, '12:30 PM'],
  ['14:44', sent, '02:00 PM'],
  ['14:45', sent, undefined],
  ['13:30', [lesson('10:15', '11:00'), lesson('01:45', '02:30')], '01:45'],
  ['06:00', [lesson('05:45 AM', '06:30 AM'), lesson('06:30 AM', '07:15 AM')], '05:45 AM'],
  ['16:00', [lesson('first', 'hour'), lesson('second', null)], 'first'],
  ['10:00', [lesson('09:00', null), lesson('10:30', null)], '10:30'],
])('at %s the next lesson is the first one that has not ended', async (time, periods, start) => {
  jest.useFakeTimers({ now: new Date(`2027-01-04T${time}:00+05:45`) });
  const { result } = await renderHook(() => useLessons({ periods }));
  expect(result.current.next?.startTime).toBe(start);
});

test('lessons and breaks are sorted by time, and one without a readable time stays behind the one before it', () => {
  const starts = (...times: (string | null)[]) =>
    inOrder(times.map((time) => lesson(time, null))).map((one) => one.startTime);
  expect(starts('10:15 AM', '12:30 PM', '02:00 PM', '01:15 PM')).toEqual([
    '10:15 AM',
    '12:30 PM',
    '01:15 PM',
    '02:00 PM',
  ]);
  // "soon" takes over 11:00 and null takes over 12:00, so both move along with those.
  expect(starts('11:00', 'soon', '13:00', '12:00', null)).toEqual(['11:00', 'soon', '12:00', null, '13:00']);
  expect(starts('b', 'a')).toEqual(['b', 'a']);
});
