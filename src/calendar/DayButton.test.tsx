/*
 * Plays the day button and the day arrows as a user would, finding controls by their text or
 * spoken label and reading the result from the screen. Each test sets the clock before it opens
 * its component, since the default day and the words "Today" and "Yesterday" depend on it. The
 * small components inside the tests hold the chosen day, because the button and the arrows merely
 * report a new one through `onDay`.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';
import { useState } from 'react';
import { englishDay, numericDay } from '@/calendar/written';
import { open, press, setNow, setZone } from '@/common/testing';
import { useAttendanceDateStore, useDay } from '@/core/day';
import { DayArrows } from './DayArrows';
import { DayButton } from './DayButton';

/**
 * The spoken name joins the title and the written day, so it tells which day is chosen.
 */
const shown = () => screen.getByLabelText(/^Select Date/).props.accessibilityLabel;

function Screen() {
  const [day, setDay] = useDay(useAttendanceDateStore);
  return <DayButton day={day} onDay={setDay} title="Select Date" english="full" />;
}

test.each(['Asia/Kathmandu', 'Pacific/Honolulu', 'Pacific/Auckland'])(
  "the chosen day is the same in %s, and gives way to the new day at the school's midnight",
  async (zone) => {
    setZone(zone);
    // The store lives outside the component, so a day picked in one zone's run could otherwise
    // reach the next run.
    useAttendanceDateStore.setState({ selectedDate: null });
    // 23:50 in Kathmandu
    setNow('2025-06-02T18:05:00Z');
    await open(<Screen />);
    expect(shown()).toBe('Select Date, Jestha 19, 2082');
    screen.getByText('Monday, June 2, 2025');
    await press(/^Select Date/);
    await press('1 जेष्ठ 2082');
    await press('Confirm');
    expect(shown()).toBe('Select Date, Jestha 1, 2082');
    screen.getByText('Thursday, May 15, 2025');

    // Eleven minutes lead from 23:50 to 00:01 in Kathmandu, so Jestha 20 replaces the picked
    // Jestha 1.
    await act(async () => jest.advanceTimersByTime(11 * 60_000));
    expect(shown()).toBe('Select Date, Jestha 20, 2082');
  },
);

test('a form can begin without a day, write the chosen one in its own way, and remove it again', async () => {
  setNow('2025-06-02T06:00:00Z');
  function Form() {
    const [day, setDay] = useState('');
    // Both buttons share one day, so a choice made through the first is also written by the
    // second.
    return [numericDay, englishDay].map((write) => (
      <DayButton key={write.name} day={day} onDay={setDay} title={`Due: ${write.name}`} write={write} optional />
    ));
  }
  await open(<Form />);
  await press('Due: numericDay');
  await press('1 जेष्ठ 2082');
  await press('Confirm');
  screen.getByLabelText('Due: numericDay, 5/15/2025');
  await press('Due: englishDay, May 15, 2025');
  await press('Clear');
  screen.getByLabelText('Due: numericDay');
  // With the day removed and no `begin` given, there is nothing to clear or to confirm.
  await press('Due: numericDay');
  expect(screen.queryByText('Clear')).toBeNull();
  expect(screen.getByLabelText('Confirm')).toBeDisabled();
});

test('the arrows lead from day to day, up to the last one', async () => {
  // This is exactly 00:00 on June 2 in Kathmandu, which is 5:45 ahead of UTC.
  setNow('2025-06-01T18:15:00Z');
  function Book() {
    const [day, setDay] = useState('2025-06-02');
    return <DayArrows day={day} onDay={setDay} last="2025-06-02" />;
  }
  await open(<Book />);
  const days = [];
  for (const arrow of ['Next day', 'Previous day', 'Previous day', 'Next day', 'Next day']) {
    // A press on an arrow that is off changes nothing.
    await fireEvent.press(screen.getByLabelText(arrow));
    // Matching non-empty text collects the day and its mark, so May 31, which has no mark, gives a
    // list of one.
    days.push(screen.getAllByText(/./).map((text) => text.props.children));
  }
  const [today, yesterday] = [
    ['Jun 2, 2025', 'Today'],
    ['Jun 1, 2025', 'Yesterday'],
  ];
  expect(days).toEqual([today, yesterday, ['May 31, 2025'], yesterday, today]);
});
