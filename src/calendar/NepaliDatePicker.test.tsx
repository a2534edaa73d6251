/*
 * Drives the picker as a person would, by labels and taps, inside a small form that owns `visible`
 * and supplies the initial date. The clock is set before each test, so "today" is in Baisakh 2082.
 * Results are read from the selected buttons, the state of "Confirm" and the `Date` handed to
 * `onSelectDate`.
 */
import '@/common/testing';
import { screen } from '@testing-library/react-native';
import { useState } from 'react';
import { Pressable, Text } from 'react-native';
import { open, press, setNow } from '@/common/testing';
import { NepaliDatePicker } from './NepaliDatePicker';

beforeEach(() => setNow('2025-04-20T06:00:00Z'));

/**
 * The odd time 12:34 tells a `Date` that was handed through unchanged from the midnight of a
 * tapped day.
 */
const noon = (year: number, month: number, day: number) => new Date(year, month - 1, day, 12, 34);
const chosen = () => screen.queryAllByRole('button', { selected: true }).map((day) => day.props.accessibilityLabel);
const disabled = (label: string) => screen.getByLabelText(label).props.accessibilityState?.disabled === true;

/** A form with the picker. It calls `day` for the initial date each time it is drawn. */
function Form({ day, onSelect }: { day?: (draws: number) => Date; onSelect?: (date: Date) => void }) {
  const [visible, setVisible] = useState(true);
  // Raising `draws` only forces a new drawing, in which `day` can return a new `Date` object for
  // the same day.
  const [draws, draw] = useState(0);
  return (
    <>
      <Pressable role="button" aria-label="Draw" onPress={() => draw((times) => times + 1)} />
      <Pressable role="button" aria-label="Open" onPress={() => setVisible(true)} />
      <Text>{visible ? 'open' : 'closed'}</Text>
      <NepaliDatePicker
        visible={visible}
        onClose={() => setVisible(false)}
        onSelectDate={onSelect ?? (() => {})}
        initialDate={day?.(draws)}
      />
    </>
  );
}

test('without a date it shows today and waits for a choice', async () => {
  const picked = jest.fn();
  await open(<Form onSelect={picked} />);
  screen.getByText('Select Date');
  screen.getByText('बैशाख 2082');
  screen.getByText('April 2025');
  expect([chosen(), disabled('Confirm')]).toEqual([[], true]);

  // Jestha 2082 has a day 31 too. That nothing is selected there shows that the choice is a full
  // date, not a day number.
  await press('31 बैशाख 2082');
  await press('Next month');
  screen.getByText('जेष्ठ 2082');
  screen.getByText('May 2025');
  expect(chosen()).toEqual([]);
  await press('Previous month');
  expect(chosen()).toEqual(['31 बैशाख 2082']);
  await press('Next month');
  await press('Confirm');
  expect(picked).toHaveBeenCalledWith(new Date(2025, 4, 14));
  screen.getByText('closed');

  // Without an initial date a new opening resets nothing, so the month and the choice from before
  // are still there.
  await press('Open');
  screen.getByText('जेष्ठ 2082');
  expect(disabled('Confirm')).toBe(false);
});

test('gives back the same `Date` that it began with, or the midnight of a tapped day', async () => {
  const picked = jest.fn();
  const day = noon(2025, 4, 13);
  await open(<Form day={() => day} onSelect={picked} />);
  expect(chosen()).toEqual(['31 चैत्र 2081']);
  await press('Confirm');
  // `toBe` and not `toEqual`: the time of day in the caller's object must survive a plain
  // "Confirm".
  expect(picked.mock.lastCall[0]).toBe(day);
  await press('Open');
  await press('1 चैत्र 2081');
  await press('Confirm');
  expect(picked).toHaveBeenLastCalledWith(new Date(2025, 2, 14));
});

test('a tapped day stays selected when the same initial day comes again, but not after another one or a new opening', async () => {
  let day = 15;
  await open(<Form day={() => noon(2025, 4, day)} />);
  await press('Next month');
  await press('3 जेष्ठ 2082');
  await press('Draw');
  expect(chosen()).toEqual(['3 जेष्ठ 2082']);
  // The form reads this variable at its next drawing. April 16 is Baisakh 3, a different day from
  // the one given before, so it replaces the tapped Jestha 3.
  day = 16;
  await press('Draw');
  expect(chosen()).toEqual(['3 बैशाख 2082']);
  await press('4 बैशाख 2082');
  await press('Close');
  await press('Open');
  expect(chosen()).toEqual(['3 बैशाख 2082']);
});

// Both dates lie outside the table. The view moves to the nearest month that it has, but "Confirm"
// gives back the date as it came.
test.each([
  [noon(1900, 1, 1), 'बैशाख 2000', 'April 1943', 'Previous month', 'Next month'],
  [noon(2040, 1, 1), 'चैत्र 2088', 'April 2032', 'Next month', 'Previous month'],
])('at the end of the table: %s', async (day, month, adMonth, closed, free) => {
  const picked = jest.fn();
  await open(<Form day={() => day} onSelect={picked} />);
  screen.getByText(month);
  screen.getByText(adMonth);
  expect(disabled(closed)).toBe(true);
  await press('Confirm');
  expect(picked).toHaveBeenCalledWith(day);
  await press('Open');
  await press(free);
  expect(screen.queryByText(month)).toBeNull();
});

test('an initial date that is invalid counts as none', async () => {
  await open(<Form day={() => new Date('soon')} />);
  screen.getByText('बैशाख 2082');
  expect(disabled('Confirm')).toBe(true);
});

test('a jump to another month selects the same day there, or none if that month is shorter', async () => {
  const picked = jest.fn();
  await open(<Form onSelect={picked} />);
  // The button's label also holds the AD month, so only its beginning is matched. The choice is a
  // year or a month name, both of them radios.
  const jump = async (from: string, to: string) => {
    await press(new RegExp(`^${from}, `));
    await press(to, 'radio');
    return chosen();
  };
  await press('31 बैशाख 2082');
  expect(await jump('बैशाख 2082', '2070')).toEqual(['31 बैशाख 2070']);
  // Poush 2070 has 30 days, so day 31 has no counterpart and the selection is emptied rather than
  // moved to day 30.
  expect(await jump('बैशाख 2070', 'पौष')).toEqual([]);
  expect(disabled('Confirm')).toBe(true);
  await press('15 पौष 2070');
  expect(await jump('पौष 2070', '2069')).toEqual(['15 पौष 2069']);
  await press('Confirm');
  expect(picked).toHaveBeenCalledWith(new Date(2012, 11, 30));
});

test('a date of birth can be chosen in six taps', async () => {
  const picked = jest.fn();
  await open(<Form onSelect={picked} />);
  // The bar is pressed once for the year and once for the month. No day is selected yet, so
  // neither jump selects one.
  await press('बैशाख 2082, April 2025');
  await press('2045', 'radio');
  await press('बैशाख 2045, April 1988');
  await press('माघ', 'radio');
  await press('7 माघ 2045');
  await press('Confirm');
  expect(picked).toHaveBeenCalledWith(new Date(1989, 0, 20));
});
