/*
 * Checks the wording of loans and the rule for lateness against a fixed moment, so the results
 * don't depend on the day the tests run.
 */
import { badgeCount, fineText, isOverdue, loanDay } from './loans';

/**
 * It is 15:45 in Kathmandu at this moment, the same calendar day as in UTC.
 */
const now = new Date('2025-01-05T10:00:00Z');
const yesterday = Date.parse('2025-01-04T10:00:00Z');

// A bare date equal to today is not late, while one day earlier is.
test.each([
  ['issued', yesterday, true],
  ['issued', String(yesterday), true],
  ['issued', '2025-01-04T10:00:00Z', true],
  ['issued', '2025-01-12T10:00:00Z', false],
  ['issued', '2025-01-05', false],
  ['issued', '2025-01-04', true],
  ['overdue', '2025-01-12T10:00:00Z', false],
  ['returned', yesterday, false],
  ['issued', 'soon', false],
  ['issued', null, false],
])('a loan that is %s and due on %s is late: %s', (status, dueDate, late) => {
  expect(isOverdue({ status, dueDate }, now)).toBe(late);
});

test('a loan shows the day in Kathmandu and the fine with the days overdue, and a badge shows at most "99+"', () => {
  // 19:00 UTC is 00:45 on the next day in Kathmandu, hence Jan 5.
  expect([loanDay('2025-01-04T19:00:00Z'), loanDay('soon'), loanDay(null)]).toEqual(['Jan 5, 2025', '—', '—']);
  expect(fineText({ overdueDays: 1, fineAmount: 0 })).toBe('1 day overdue');
  expect(fineText({ overdueDays: 2, fineAmount: '20' })).toBe('2 days overdue · Fine: Rs. 20');
  expect(fineText({ overdueDays: null, fineAmount: 20 })).toBe('Fine: Rs. 20');
  expect([0, 99, 100].map(badgeCount)).toEqual([undefined, '99', '99+']);
});
