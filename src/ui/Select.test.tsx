/*
 * Renders the select fields with the options sheet they open, and presses and types in them as a
 * person would. A small stateful wrapper stands in for the calling screen and feeds each choice
 * back as the value, while a mock records what was reported. The helpers look up the field, the
 * option rows and the search box afresh at each call, so they can be used before and after the
 * sheet opens.
 */
import { fireEvent, render, screen, userEvent, within } from '@testing-library/react-native';
import { type ComponentProps, useState } from 'react';
import { CustomDropdown, DropdownSelector } from './Select';

// Jest hoists this call above the imports, so the factory has to `require` the mock itself.
jest.mock('react-native-safe-area-context', () => require('react-native-safe-area-context/jest/mock').default);

type Props = Partial<ComponentProps<typeof DropdownSelector>>;
/**
 * The value of "Nepali" is "science" on purpose: a search that also looked at values would find it
 * beside "Computer Science". The missing label makes the field fall back to the value.
 */
const subjects = [
  { label: 'Computer Science', value: 'c1' },
  { label: 'Nepali', value: 'science' },
  { label: null, value: 'x' },
];

function Field({ value: first, onSelect, ...props }: Props) {
  const [value, setValue] = useState(first);
  const choose = (next: string) => {
    onSelect?.(next);
    setValue(next);
  };
  // `value` and `onSelect` come after the spread, so the state here decides what the field shows.
  // Without it a choice would be reported but never appear.
  return <DropdownSelector label="Subject" placeholder="Select subject" {...props} value={value} onSelect={choose} />;
}
async function show(props: Props) {
  const chosen = jest.fn();
  await render(<Field {...props} onSelect={chosen} />);
  return chosen;
}
// `userEvent` advances fake timers by itself, so presses cost no real waiting.
beforeEach(() => jest.useFakeTimers());
const field = () => screen.getByRole('button', { name: 'Subject' });
const rows = () => screen.queryAllByRole('radio').map((row) => row.props['aria-label'] ?? row.props.accessibilityLabel);
const search = (text: string) => fireEvent.changeText(screen.getByPlaceholderText('Search'), text);

// The last entry tells whether a press opens the sheet. An explicit `undefined` placeholder
// overrides the one in `Field`, values match by exact case, so "C1" isn't found and is shown as it
// is, and loading wins over disabled.
test.each<[Props, string, boolean]>([
  [{}, 'Select subject', true],
  [{ placeholder: undefined }, '', true],
  [{ value: 'c1' }, 'Computer Science', true],
  [{ value: 'C1' }, 'C1', true],
  [{ value: 'x' }, 'x', true],
  [{ value: '', items: [{ label: 'All subjects', value: '' }] }, 'All subjects', true],
  [{ value: 'c1', isDisabled: true }, 'Not available', false],
  [{ value: 'c1', isLoading: true }, 'Loading...', false],
  [{ isDisabled: true, isLoading: true }, 'Loading...', false],
])('the field with %j reads "%s"', async (props, text, opens) => {
  await show({ items: subjects, ...props });
  expect(within(field()).getByText(text)).toBeTruthy();
  await userEvent.press(field());
  expect(screen.queryByPlaceholderText('Search') !== null).toBe(opens);
});

test('a field whose items could not be loaded shows the error itself, and a press on it tries again', async () => {
  const retry = jest.fn();
  const lost = { error: 'No connection', onRetry: retry };
  await show({ items: [], ...lost });
  await userEvent.press(screen.getByRole('button', { name: 'Try Again: Subject' }));
  expect(retry).toHaveBeenCalledTimes(1);
  // The field is itself the retry button, so no second one may stand below it.
  expect(screen.getAllByRole('button')).toHaveLength(1);
  expect(screen.getByText('No connection')).toBeTruthy();
});

test('a choice reports the value, shows its label and closes, also when it was chosen before', async () => {
  const chosen = await show({ items: subjects });
  for (const times of [1, 2]) {
    await userEvent.press(field());
    // None is checked in the first round and one in the second, as "science" is then the value.
    // Pressing that checked row must still report it.
    expect(screen.queryAllByRole('radio', { checked: true })).toHaveLength(times - 1);
    await userEvent.press(screen.getByRole('radio', { name: 'Nepali' }));
    expect(chosen.mock.calls).toEqual(Array(times).fill(['science']));
    expect(screen.queryByPlaceholderText('Search')).toBeNull();
    expect(within(field()).getByText('Nepali')).toBeTruthy();
  }
});

test('the search looks at labels alone and starts empty each time', async () => {
  await show({ items: subjects });
  await userEvent.press(field());
  expect(screen.getByText('3 options')).toBeTruthy();
  await search('  SCIENCE ');
  expect(rows()).toEqual(['Computer Science']);
  // The subtitle counts all items, not the matches.
  expect(screen.getByText('3 options')).toBeTruthy();
  await search('latin');
  expect(screen.getByText('No matches found')).toBeTruthy();
  // Spaces are trimmed to an empty query, which matches even the option without a label. The text
  // itself isn't empty, so the clear button is still there to press.
  await search('  ');
  expect(rows()).toHaveLength(3);
  await userEvent.press(screen.getByLabelText('Clear search'));
  expect(screen.queryByLabelText('Clear search')).toBeNull();

  await search('latin');
  await userEvent.press(screen.getByLabelText('Close'));
  await userEvent.press(field());
  expect(rows()).toHaveLength(3);
});

// Equal texts stay separate rows and are checked together, hence two for "A". An empty `items`
// still replaces `options`.
test.each<[Props, string, number]>([
  [{ options: ['A', 'A', 'B'], value: 'A' }, '3 options', 3],
  [{ options: ['A'] }, '1 option', 1],
  [{ options: ['A'], items: [] }, '0 options', 0],
])('the sheet of %j says "%s" and shows %d', async (props, count, shown) => {
  const chosen = await show(props);
  await userEvent.press(field());
  expect([screen.getByText(count) !== null, rows().length]).toEqual([true, shown]);
  expect(screen.queryAllByRole('radio', { checked: true })).toHaveLength(props.value ? 2 : 0);
  const second = screen.queryAllByRole('radio')[1];
  // Only the first case has a second row, the repeated "A".
  if (!second) return;
  await userEvent.press(second);
  expect(chosen).toHaveBeenCalledWith('A');
});

test('a CustomDropdown reports its choice by `onValueChange`, and opens only while it is enabled', async () => {
  const chosen = jest.fn();
  const filter = { label: 'Subject', options: subjects, selectedValue: '', onValueChange: chosen };
  const { rerender } = await render(<CustomDropdown {...filter} enabled={false} />);
  await userEvent.press(field());
  expect(rows()).toEqual([]);
  await rerender(<CustomDropdown {...filter} />);
  expect(within(field()).getByText('Select an option')).toBeTruthy();
  await userEvent.press(field());
  await userEvent.press(screen.getByRole('radio', { name: 'Nepali' }));
  expect(chosen.mock.calls).toEqual([['science']]);
});
