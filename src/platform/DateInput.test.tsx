/*
 * Opens the Android date or time picker through `DateInput` and checks both directions: the moment
 * it begins with, and the text handed back after a choice. The picker is a mock, so the test plays
 * its part by calling `onValueChange` itself.
 */
import { DateTimePickerAndroid } from '@react-native-community/datetimepicker';
import { render } from '@testing-library/react-native';
import { Text } from 'react-native';
import { press, setZone } from '@/common/testing';
import { DateInput } from './DateInput';

jest.mock('@react-native-community/datetimepicker', () => ({ DateTimePickerAndroid: { open: jest.fn() } }));
const picker = jest.mocked(DateTimePickerAndroid.open);

test.each([
  ['Asia/Kathmandu', 'date', '2025-12-17', '2025-12-18'],
  ['Pacific/Auckland', 'date', '2025-12-17', '2025-12-18'],
  ['America/Los_Angeles', 'time', '00:05', '23:55'],
  ['Asia/Kathmandu', 'time', '', '16:30'],
] as const)('on a phone in %s, the %s picker begins with %j and gives back %s', async (zone, mode, value, next) => {
  setZone(zone);
  const onValue = jest.fn();
  await render(
    <DateInput mode={mode} value={value} onValue={onValue} label="Due">
      <Text>{value}</Text>
    </DateInput>,
  );
  await press('Due');
  const opened = picker.mock.lastCall?.[0];
  const timeZone = opened?.timeZoneName;
  // Swedish format gives "2025-12-17 12:00", the same order as `value`. It must use the picker's
  // zone: in Auckland that noon in UTC is already the 18th.
  const clock = new Intl.DateTimeFormat('sv-SE', { timeZone, dateStyle: 'short', timeStyle: 'short' });
  const shown = clock.format(opened?.value);
  expect(shown).toContain(value);

  // The phone's picker changes only the day or only the time of the moment that it was given.
  const [day = '', time = ''] = shown.split(' ');
  const chosen = mode === 'date' ? `${next}T${time}Z` : `${day}T${next}Z`;
  opened?.onValueChange?.({ nativeEvent: { timestamp: 0, utcOffset: 0 } }, new Date(chosen));
  // For the first row 2025-12-18T12:00Z goes in, and exactly one call with "2025-12-18" must come
  // out.
  expect(onValue.mock.calls).toEqual([[next]]);
});
