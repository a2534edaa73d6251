/*
 * Tests how moments become Nepali dates, how marks reach the days of the calendar, how the month
 * changes, and which numbers the pie chart writes. The first group runs in three time zones, since
 * the zone of the phone must not move a day. `statusOf` reads a mark from the accessibility value
 * of its day, so the tests check what a screen reader is told and not the colour.
 */
import { render, screen } from '@testing-library/react-native';
import { press, setZone } from '@/common/testing';
import { AttendancePieChart } from './AttendancePieChart';
import { englishToNepali, NepaliCalendar } from './NepaliCalendar';

jest.mock('react-native-safe-area-context', () => require('react-native-safe-area-context/jest/mock').default);

/**
 * Read before a `beforeAll` changes the zone, so that each group can put it back.
 */
const before = Intl.DateTimeFormat().resolvedOptions().timeZone;

const statusOf = (day: string) => screen.getByLabelText(`Nepali date ${day}`).props.accessibilityValue.text;

describe.each(['Asia/Kathmandu', 'Pacific/Honolulu', 'Pacific/Auckland'])('in %s', (zone) => {
  beforeAll(() => setZone(zone));
  afterAll(() => setZone(before));

  // Nepal is 5:45 ahead of UTC, so 18:14:59Z is 23:59:59 there, and one second later the year 2082
  // begins. The last number is the weekday, with Sunday as 0. "soon" is no date and gets the fixed
  // fallback.
  test.each([
    ['2025-04-13T18:14:59Z', '2081-12-31 0'],
    ['2025-04-13T18:15:00Z', '2082-1-1 1'],
    ['2025-03-14', '2081-12-1 5'],
    ['2024-04-13', '2081-1-1 6'],
    ['2026-04-13', '2082-12-30 1'],
    ['2026-04-14', '2083-1-1 2'],
    ['soon', '2082-1-1 0'],
  ])('%s is %s', (moment, expected) => {
    jest.spyOn(console, 'warn').mockImplementation();
    const { year, month, day, dayOfWeek } = englishToNepali(moment);
    expect(`${year}-${month}-${day} ${dayOfWeek}`).toBe(expected);
  });

  test('a mark colours its day by the time in Nepal, and the first mark of a day counts', async () => {
    const pressed = jest.fn();
    await render(
      <NepaliCalendar
        currentDate={new Date('2026-04-13')}
        attendanceDates={[
          { date: new Date('2026-04-12T18:14:00Z'), status: 'late' },
          { date: new Date('2026-04-12T18:15:00Z'), status: 'present' },
          { date: new Date('2026-04-13T12:00:00Z'), status: 'absent' },
          { date: new Date('2026-04-14'), status: 'absent' },
        ]}
        onDayPress={pressed}
      />,
    );
    // 18:14Z is 23:59 in Nepal, still on the 29th, and a minute later the 30th begins. The 30th
    // also has an "absent", but "present" stands before it in the list. The mark of 14 April
    // belongs to the next year.
    expect(['28', '29', '30'].map((day) => statusOf(`2082-12-${day}`))).toEqual([
      'No attendance recorded',
      'Late',
      'Present',
    ]);
    await press('Nepali date 2082-12-30');
    expect(pressed).toHaveBeenCalledWith(
      expect.objectContaining({ year: 2082, month: 12, day: 30 }),
      expect.objectContaining({ status: 'present' }),
      'April 13, 2026',
    );
  });
});

test('a phone whose clock is years ahead shows the last month of the calendar', async () => {
  await render(<NepaliCalendar currentDate={new Date('2045-01-01')} />);
  // 2045 is past the end of the calendar, so the date is held at its last day.
  screen.getByText('चैत्र २०८८');
  expect(screen.getByLabelText('Next month')).toBeDisabled();
});

test('the month changes by the arrows, also into another year, and by a choice', async () => {
  const changed = jest.fn();
  await render(<NepaliCalendar currentDate={new Date('2025-04-14')} onMonthChange={changed} />);
  await press('Previous month');
  screen.getByText('चैत्र २०८१');
  await press('Next month');
  await press(/Tap to change/);
  await press('२०८४', 'radio');
  // The first call is the report on mounting. Choosing 2084 keeps the month, and each change
  // begins at day 1.
  expect(changed.mock.calls.map(([{ year, month, day }]) => `${year}-${month}-${day}`)).toEqual([
    '2082-1-1',
    '2081-12-1',
    '2082-1-1',
    '2084-1-1',
  ]);
});

// A row has the present, absent, late, other and total days, then the server's percentage. That
// one stands in the middle: 84.25 is written as 84.3%, though 3 of 30 days make a slice of 10.0%.
test.each([
  [
    [3, 1, 0, 26, 30, 84.25],
    ['84.3%', 'Present: 3 (10.0%)', 'Absent: 1 (3.3%)', 'Others: 26 (86.7%)'],
  ],
  [
    [0, 20, 0, 0, 20, 0],
    ['0.0%', 'Absent: 20 (100.0%)'],
  ],
  [[0, 0, 0, 0, 0, 0], ['No Data']],
])('the pie of %j', async ([present, absent, late, others, total, percentage], texts) => {
  await render(
    <AttendancePieChart data={{ month: 'Jestha 2082', present, absent, late, others, total, percentage } as never} />,
  );
  // The percentages on the slices are hidden from screen readers, and so from this query. The
  // number in the middle and its "%" are separate children, hence the join.
  const shown = screen.getAllByText(/%\)?$|No Data/).map((text) => [text.props.children].flat().join(''));
  expect(shown).toEqual(texts);
});
