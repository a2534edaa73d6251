/*
 * Checks the date, badge, attempt and score rules that homework and assignments share. The first
 * group runs in three time zones, because the day of a date and the moment an assignment closes
 * must follow Kathmandu and not the phone. The remaining tests use fixed values that sit right at
 * the limits of each rule.
 */
import { englishDate } from '@/calendar/written';
import { setZone } from '@/common/testing';
import {
  attemptsOf,
  dueDaysLeft,
  formatWorkDate,
  homeworkStatus,
  isClosed,
  isDone,
  parentDueBadge,
  scoreOf,
  studentDueBadge,
  type WorkSubmission,
} from './work';

const HOUR = 3_600_000;
const now = new Date('2025-06-01T06:00:00Z');

describe.each(['Asia/Kathmandu', 'America/Los_Angeles', 'Pacific/Auckland'])('on a phone in %s', (zone) => {
  beforeAll(() => setZone(zone));

  // Kathmandu is 5 hours 45 minutes ahead of UTC, so its day begins at 18:15 UTC: 18:14:59 on 10
  // May is still the 10th there, and one second later it is the 11th. For 1940 the Nepali form
  // falls back to the English one.
  test.each([
    ['1750000000000', 'Asar 1, 2082', 'Jun 15, 2025'],
    ['2025-05-10', 'Baisakh 27, 2082', 'May 10, 2025'],
    ['2025-05-10T18:14:59Z', 'Baisakh 27, 2082', 'May 10, 2025'],
    ['2025-05-10T18:15:00Z', 'Baisakh 28, 2082', 'May 11, 2025'],
    ['1940-04-05', 'Apr 5, 1940', 'Apr 5, 1940'],
    ['soon', 'Invalid Date', 'Invalid Date'],
    [null, 'Invalid Date', 'Invalid Date'],
  ])('the day of %s is %s', (value, nepali, english) => {
    jest.spyOn(console, 'error').mockImplementation(() => {});
    expect([formatWorkDate(value), englishDate(value)]).toEqual([nepali, english]);
  });

  // Only the due day counts, not the hour. Work due at 18:20 UTC on 1 June is due at 00:05 on 2
  // June in Kathmandu, so it stays open until 18:15 UTC on 2 June.
  test.each([
    ['2025-06-01T18:10:00Z', '2025-06-01T18:14:59.999Z', false],
    ['2025-06-01T18:10:00Z', '2025-06-01T18:15:00Z', true],
    ['2025-06-01T18:20:00Z', '2025-06-02T18:14:59.999Z', false],
    ['2025-06-01', '2025-06-01T18:14:59.999Z', false],
    ['2025-06-01', '2025-06-01T18:15:00Z', true],
    ['soon', '2099-01-01', false],
    [null, '2099-01-01', false],
  ])('an assignment due %s is closed at %s: %s', (dueDate, time, closed) => {
    expect(isClosed({ dueDate }, new Date(time))).toBe(closed);
  });
});

// The last row ends 4 milliseconds after the 72 hours, which rounds up to 4 days and moves the
// badge from orange to green.
test.each([
  [-25, -1, 'Overdue', 'Overdue', 'Overdue #FF3B30'],
  [-1, 0, 'Due Today', 'Due Today', 'Active #FF9500'],
  [1, 1, 'Due in 1d', 'Due Tomorrow', 'Active #FF9500'],
  [72, 3, 'Due in 3d', 'Due in 3 days', 'Active #FF9500'],
  [72 + 1e-6, 4, '4d left', 'Due in 4 days', 'Active #34C759'],
])('an end %s hours from now is %s days away', (hours, days, student, parent, status) => {
  // The end is rounded to whole milliseconds, as a `Date` drops fractions. A null result becomes
  // NaN, which equals none of the expected days.
  const left = dueDaysLeft(now.getTime() + Math.ceil(hours * HOUR), now) ?? Number.NaN;
  // `Object.is` also tells 0 from -0, which `Math.ceil` can give.
  expect(Object.is(left, days)).toBe(true);
  expect([studentDueBadge(left).text, parentDueBadge(left).text]).toEqual([student, parent]);
  expect(Object.values(homeworkStatus(left)).join(' ')).toBe(status);
});

test('work whose end can not be read has no number of days left, and counts as active', () => {
  expect(dueDaysLeft(null, now)).toBeNull();
  expect(homeworkStatus(null)).toEqual({ text: 'Active', color: '#34C759' });
});

test('the newest attempt stands first with the highest number, and attempts without a readable date keep their order', () => {
  // Ids are positions in the input, so "1#3" means that the second date given became attempt 3.
  const of = (...dates: (string | null)[]) =>
    attemptsOf(dates.map((submissionDate, at) => ({ submissionId: String(at), submissionDate }) as WorkSubmission)).map(
      (one) => `${one.submissionId}#${one.attempt}`,
    );
  expect(of('2025-05-01', '1750000000000', '2025-05-03')).toEqual(['1#3', '2#2', '0#1']);
  // Two unreadable dates compare as minus infinity less minus infinity, which is NaN. `attemptsOf`
  // turns that into 0, and the stable sort then keeps their order.
  expect(of('x', '2025-05-01', null, '2025-05-02', 'y')).toEqual(['3#5', '1#4', '0#3', '2#2', '4#1']);
});

test('an assignment is done only with the exact status "submitted", and 0 marks are shown as a score', () => {
  const statuses = [['submitted'], ['Submitted', 'returned'], ['returned', 'submitted'], []];
  expect(statuses.map((all) => isDone({ submissions: all.map((status) => ({ status })) }))).toEqual([
    true,
    false,
    true,
    false,
  ]);
  expect([scoreOf(0, 10), scoreOf(7, 0), scoreOf('7', '10'), scoreOf(null, 10)]).toEqual([
    '0 / 10',
    '7',
    '7 / 10',
    null,
  ]);
});
