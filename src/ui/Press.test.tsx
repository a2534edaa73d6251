import { fireEvent, render, screen } from '@testing-library/react-native';
import { View, type ViewProps } from 'react-native';
import { Button } from './Button';
import { ActingSwitch, noteMoves, Scrolled } from './Press';
import { SheetPage } from './Sheet';

/** Where the button stands on the screen. */
let top = 300;
beforeEach(() => {
  jest.useFakeTimers();
  top = 300;
  const measureInWindow = (done: (...place: number[]) => void) => done(20, top, 320, 48);
  Object.assign(View.prototype, { measureInWindow, getBoundingClientRect: () => ({ x: 20, y: top }) });
});
afterEach(() => jest.useRealTimers());

const press = jest.fn();
beforeEach(() => press.mockClear());
const touch = async () => {
  await fireEvent.press(screen.getByRole('button'), { nativeEvent: { pageX: 100 } });
  return press.mock.calls.splice(0).length;
};
const pass = (time: number) => jest.advanceTimersByTimeAsync(time);

test('a button that has just come takes no touch for half a second, and everything else at once', async () => {
  const view = await render(<Button label="Start" onPress={press} />);
  expect(await touch()).toBe(0);
  await fireEvent.press(screen.getByRole('button'));
  expect(press.mock.calls.splice(0)).toHaveLength(1);
  await pass(400);
  expect(await touch()).toBe(0);
  await pass(101);
  expect(await touch()).toBe(1);

  // The same place, but another button.
  await view.rerender(<Button label="End" onPress={press} />);
  expect(await touch()).toBe(0);
  await pass(501);
  await view.rerender(<Button label="End" busy onPress={press} />);
  await view.rerender(<Button label="End" onPress={press} />);
  expect(await touch()).toBe(1);

  await view.rerender(<Button key="harmless" label="OK" acts={false} onPress={press} />);
  expect(await touch()).toBe(1);
});

test('what an answer moves counts as new, but neither what stands still nor what was drawn out of sight', async () => {
  const row = (label: string) => (
    <Scrolled rows>
      <Button label={label} onPress={press} />
    </Scrolled>
  );
  await render(row('Start'));
  await pass(501);
  noteMoves();
  expect(await touch()).toBe(1);
  await pass(100);
  expect(await touch()).toBe(1);

  noteMoves();
  top = 340;
  await pass(100);
  expect(await touch()).toBe(0);
  await pass(401);
  expect(await touch()).toBe(1);

  top = 2000;
  await screen.rerender(row('Next row'));
  await pass(1);
  expect(await touch()).toBe(1);
});

test('a form that grows upwards leaves the button below it where it is', async () => {
  let ground = 200;
  const getBoundingClientRect = function (this: { props: ViewProps }) {
    return { x: 20, y: this.props.accessible ? top : ground };
  };
  Object.assign(View.prototype, { getBoundingClientRect });
  await render(<SheetPage footer={<Button label="Save" onPress={press} />} />);
  await pass(501);
  noteMoves();
  ground = 120;
  await pass(1);
  expect(await touch()).toBe(1);
});

test('a switch that took no touch takes the next one', async () => {
  await render(<ActingSwitch accessibilityLabel="Sound" value={false} onValueChange={press} />);
  const turn = async () => {
    await fireEvent(screen.getByLabelText('Sound'), 'touchStart');
    await fireEvent(screen.getByLabelText('Sound'), 'valueChange', true);
    return press.mock.calls.splice(0).length;
  };
  await pass(400);
  expect(await turn()).toBe(0);
  await pass(200);
  expect(await turn()).toBe(1);
});
