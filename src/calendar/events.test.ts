/*
 * Runs the same events through day lookup, written range and sorting in three device zones, since
 * the days must follow the school's clock wherever the phone is.
 */
import { setZone } from '@/common/testing';
import { entriesByDay, formatEventDateRange, sortByDay } from './events';
import { dayKey } from './months';

/**
 * A day alone parses as midnight in UTC, which is 05:45 of that day in Kathmandu but still the
 * evening before in Los Angeles.
 */
const midnightInUtc = (day: string) => String(Date.parse(day));
const june = Array.from({ length: 30 }, (_, index) => index + 1);

describe.each(['Asia/Kathmandu', 'America/Los_Angeles', 'Pacific/Auckland'])('in %s', (zone) => {
  beforeAll(() => setZone(zone));

  // An empty end falls back to the start, and an unreadable start drops the entry, leaving no days
  // and no text.
  test.each([
    ['2025-06-10', null, [10], 'Jun 10, 2025'],
    [midnightInUtc('2025-06-10'), '', [10], 'Jun 10, 2025'],
    [midnightInUtc('2025-06-10'), midnightInUtc('2025-06-12'), [10, 11, 12], 'Jun 10, 2025 - Jun 12, 2025'],
    ['2025-06-10T23:30:00', '2025-06-11T00:30:00', [10, 11], 'Jun 10, 2025 - Jun 11, 2025'],
    ['soon', '2025-06-12', [], ''],
  ])('%s to %s', (startDate, endDate, days, text) => {
    const event = { startDate, endDate };
    const on = entriesByDay([event]);
    expect(june.filter((day) => on(new Date(2025, 5, day)).length)).toEqual(days);
    expect(formatEventDateRange(event)).toBe(text);
  });

  test('an event on a tapped day comes back from the server on that day, and is a current one all day long', () => {
    const event = { startDate: midnightInUtc(dayKey(new Date(2025, 5, 10))) };
    for (const now of [new Date(2025, 5, 10), new Date(2025, 5, 10, 23, 59)])
      expect(sortByDay([event], now).current).toEqual([event]);
    // One minute before the day's midnight the event is still to come.
    expect(sortByDay([event], new Date(2025, 5, 9, 23, 59)).upcoming).toEqual([event]);
    expect(sortByDay([event], new Date(2025, 5, 11)).past).toEqual([event]);
  });
});
