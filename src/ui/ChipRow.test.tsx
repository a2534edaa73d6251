/*
 * Renders `ChipRow` and taps it through `press`, to pin down what it hands to `onSelect` when
 * `value` is an array, and what it shows while `items` is empty.
 */
import { render, screen } from '@testing-library/react-native';
import { useState } from 'react';
import { press } from '@/common/testing';
import { ChipRow } from './ChipRow';

const items = ['math', 'science', 'nepali'].map((value) => ({ value, label: value }));

test('several choices keep the order of tapping, and a second tap takes one back', async () => {
  const told = jest.fn();
  function Subjects() {
    const [chosen, setChosen] = useState<string[]>([]);
    // Runs at each render, so the list of calls starts with the empty choice, and a render without
    // a tap would add an entry.
    told(chosen);
    return <ChipRow label="Subjects" items={items} value={chosen} onSelect={setChosen} />;
  }
  await render(<Subjects />);
  // The second tap on math takes it out from between nepali and science; the third puts it back at
  // the end.
  for (const name of ['nepali', 'math', 'science', 'math', 'math']) await press(name, 'checkbox');
  expect(told.mock.calls.map(([chosen]) => chosen.join(' '))).toEqual([
    '',
    'nepali',
    'nepali math',
    'nepali math science',
    'nepali science',
    'nepali science math',
  ]);
  expect(screen.getAllByRole('checkbox', { checked: true })).toHaveLength(3);
});

test('says that there are no choices only after an answer without any, and tries again after a failure', async () => {
  const again = jest.fn();
  const row = { label: 'Type', value: 'math', onSelect: () => {}, empty: 'No types yet.' };
  const view = await render(<ChipRow {...row} items={[]} isLoading />);
  expect(screen.queryByText('No types yet.')).toBeNull();
  await view.rerender(<ChipRow {...row} items={[]} error="No connection" onRetry={again} />);
  expect(screen.queryByText('No types yet.')).toBeNull();
  await press('Try Again: Type');
  expect(again).toHaveBeenCalled();
  await view.rerender(<ChipRow {...row} items={[]} />);
  screen.getByText('No types yet.');
  await view.rerender(<ChipRow {...row} items={items} />);
  // With a single string as `value` the chips are radio buttons, not checkboxes as with an array.
  screen.getByRole('radio', { name: 'math', checked: true });
});
