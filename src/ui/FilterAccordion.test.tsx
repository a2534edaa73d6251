/*
 * Checks when the filter panel folds into its summary line and opens again, and which later
 * choices a cascade empties. `Filters` joins `useCascade` to `FilterAccordion`, so a press runs
 * through both, and the tests tell folded from open by whether the summary button is there. The
 * last test runs the hook alone and compares its values.
 */
import { act, render, renderHook, screen, userEvent } from '@testing-library/react-native';
import { Text } from 'react-native';
import { FilterAccordion } from './FilterAccordion';
import { useCascade } from './useCascade';

// Jest lifts this call above the imports, so the factory loads the mock with its own `require`.
jest.mock('react-native-safe-area-context', () => require('react-native-safe-area-context/jest/mock').default);

const items = [1, 2].map((at) => ({ label: `Option ${at}`, value: String(at) }));

function Filters({ first, alwaysExpanded }: { first?: Record<string, string>; alwaysExpanded?: boolean }) {
  const { select, field } = useCascade(['class', 'section', 'group'], { first });
  // Only the group is optional, so class and section together make the filters complete.
  const fields = [field('class', { items }), field('section', { items }), field('group', { items, required: false })];
  return (
    <>
      <FilterAccordion title="Student filters" fields={fields} alwaysExpanded={alwaysExpanded} />
      <Text onPress={() => select('class', '')}>Reset</Text>
    </>
  );
}

beforeEach(() => jest.useFakeTimers());
const wait = (time: number) => act(async () => jest.advanceTimersByTime(time));
const summary = () => screen.queryByRole('button', { name: 'Student filters, tap to change' });
async function choose(name: string, option = 1) {
  await userEvent.press(screen.getByRole('button', { name }));
  await userEvent.press(screen.getByRole('radio', { name: `Option ${option}` }));
}

test('folds when the last required filter is chosen and opens when one is emptied', async () => {
  await render(<Filters />);
  expect(screen.queryByLabelText('Collapse filters')).toBeNull();
  await choose('Class');
  expect(summary()).toBeNull();
  await choose('Section', 2);
  expect(summary()).not.toBeNull();
  // The empty group gives no chip, which leaves class 1 and section 2.
  expect(screen.getAllByText(/Option/).map((chip) => chip.props.children)).toEqual(['Option 1', 'Option 2']);
  await userEvent.press(screen.getByText('Reset'));
  expect(summary()).toBeNull();
  expect(screen.getByText('Select class')).toBeTruthy();
});

test('a panel opened by hand stays until the next choice leaves all filters chosen', async () => {
  await render(<Filters first={{ class: '1', section: '1' }} />);
  const open = () => userEvent.press(screen.getByLabelText('Student filters, tap to change'));
  await open();
  await userEvent.press(screen.getByRole('button', { name: 'Section' }));
  // Closing the list chooses nothing, so no fold timer starts and the panel outlasts the wait.
  await userEvent.press(screen.getByLabelText('Close'));
  await wait(1000);
  expect(summary()).toBeNull();

  await userEvent.press(screen.getByRole('button', { name: 'Section' }));
  await userEvent.press(screen.getByRole('radio', { name: 'Option 2' }));
  // The filters were complete before and after this choice, so only the 150 ms timer can fold the
  // panel.
  await wait(150);
  expect(summary()).not.toBeNull();

  await open();
  // The new class empties the section, so the panel is incomplete when the timer ends and stays
  // open. Choosing a section completes it again, which folds it without the timer.
  await choose('Class', 2);
  await wait(1000);
  expect(summary()).toBeNull();
  expect(screen.getByText('Select section')).toBeTruthy();
  await choose('Section');
  expect(summary()).not.toBeNull();

  await open();
  await userEvent.press(screen.getByLabelText('Collapse filters'));
  expect(summary()).not.toBeNull();
});

test('never folds when it is `alwaysExpanded`, and is folded from the beginning without fields', async () => {
  const { rerender } = await render(<Filters first={{ class: '1' }} alwaysExpanded />);
  await choose('Section');
  expect([summary(), screen.queryByLabelText('Collapse filters')]).toEqual([null, null]);
  // An empty list counts as complete, so the panel starts folded, and without a title its label
  // begins with "Filters".
  await rerender(<FilterAccordion fields={[]} />);
  expect(screen.getByRole('button', { name: 'Filters, tap to change' })).toBeTruthy();
});

test('the same class again empties nothing, and `stays` keeps a subject that the new class has too', async () => {
  const { result } = await renderHook(() =>
    useCascade(['class', 'section', 'subject'], {
      first: { class: '8', section: 'A', subject: 'Maths' },
      stays: (level, values) => level === 'subject' && values.class !== '9',
    }),
  );
  const choose = (level: 'class' | 'section', value: string) => act(async () => result.current.select(level, value));
  await choose('class', '8');
  expect(Object.values(result.current.values)).toEqual(['8', 'A', 'Maths']);
  // `stays` is given the new class: 7 keeps Maths, 9 doesn't. It is false for the section, which 7
  // therefore empties.
  await choose('class', '7');
  expect(Object.values(result.current.values)).toEqual(['7', '', 'Maths']);
  await choose('class', '9');
  expect(Object.values(result.current.values)).toEqual(['9', '', '']);
});
