/*
 * Checks how sums are shortened, and then walks through the daybook screen with a faked clock and
 * server. The walk begins with a lost connection, retries on the same day and ends one day
 * earlier. Its steps build on each other, since the list of requests at the end counts what each
 * step has asked for.
 */
import { screen } from '@testing-library/react-native';
import { isDisabled, open, press, setNow } from '@/common/classes/testing';
import { formatDaybookAmount } from './amounts';
import { PrincipalDaybookScreen } from './PrincipalDaybookScreen';

// The rows sit at the edges of the units. 999.5 is below 1000, so it gets no letter and is rounded
// to ₹1000, and 99,999 stays in K although it rounds to 100.0. Negative sums are rounded by their
// size, so -123,456.5 becomes -123457.
test.each([
  [0, '₹0'],
  [999, '₹999'],
  [999.5, '₹1000'],
  [1000, '₹1.0K'],
  [1150, '₹1.2K'],
  [99_999, '₹100.0K'],
  ['100000', '₹1.0L'],
  [12_345_678, '₹123.5L'],
  [-1500, '₹-1500'],
  [-123_456.5, '₹-123457'],
  [null, '—'],
])('a sum of %s is written as "%s"', (sum, text) => expect(formatDaybookAmount(sum)).toBe(text));

/**
 * People who are not present count as unmarked here, so the marks add up to the total.
 */
const counts = (present: number, total: number) => ({ total, present, absent: 0, late: 0, unmarked: total - present });
/**
 * An answer that arrived but has no numbers. It differs from a failed request, and the test
 * depends on the two looking different.
 */
const nothing = {
  success: true,
  message: null,
  date: null,
  events: [],
  eventsCount: 0,
  classPeriods: null,
  studentAttendance: null,
  teacherAttendance: null,
  staffAttendance: null,
  principalAttendance: null,
  feeCollection: null,
  finance: null,
  observations: null,
  tasks: null,
};

test('the daybook begins with the day in Nepal, and a day that failed to load never looks empty', async () => {
  // It is 1 March, 00:30, in Nepal, and still 29 February in UTC.
  setNow('2024-02-29T18:45:00Z');
  let line: 'good' | 'lost' = 'lost';
  const { asked } = await open(<PrincipalDaybookScreen />, {
    // The variable line is read at each request, so changing it later affects the retry without
    // opening the screen again.
    GetPrincipalDaybookSummary: ({ date }) => {
      if (line === 'lost') return new TypeError('Network request failed');
      const [studentAttendance, teacherAttendance] = [counts(23, 40), counts(119, 200)];
      const finance = { totalRevenue: 0, revenueCount: 0, totalExpense: 1500, expenseCount: 1, netBalance: -1500 };
      const marked = { ...nothing, studentAttendance, teacherAttendance, staffAttendance: counts(0, 0), finance };
      return { getPrincipalDaybookSummary: date === '2024-03-01' ? marked : nothing };
    },
  });
  screen.getByText('Fri, Mar 1, 2024');
  screen.getByText('TODAY');
  expect(isDisabled('Next day')).toBe(true);
  await screen.findByText('No connection. Please check the internet and try again.');
  // The sentences for empty sections end in one of these three words. While the request has
  // failed, none of them may be on the screen.
  expect(screen.queryByText(/^No .* (recorded|date|today)$/)).toBeNull();

  line = 'good';
  await press('Try Again');
  // The rates of 23 of 40 (57.5 %), 119 of 200 (59.5 %) and 0 of 0.
  for (const text of ['58%', '60%', '0%', '23/40', '₹-1500', 'No fee payments recorded']) await screen.findByText(text);
  await press('Previous day');
  await screen.findByText('Thu, Feb 29, 2024');
  await screen.findByText('No finance data for this date');
  expect(screen.queryByText('TODAY')).toBeNull();
  expect(screen.getByRole('radio', { name: 'Yesterday' })).toBeChecked();
  // The first day is asked for twice, once in vain and once by the retry. Going back a day adds
  // one request.
  expect(asked('GetPrincipalDaybookSummary').map(({ date }) => date)).toEqual([
    '2024-03-01',
    '2024-03-01',
    '2024-02-29',
  ]);
});
