/*
 * Checks which touches `Press` and `PressSwitch` let through, and which they ignore because
 * something else has come to that place. Nothing is laid out in these tests, so `tops` says where
 * buttons stand, and a replaced `getBoundingClientRect` reads it. A test shows buttons, moves the
 * fake clock and swaps the buttons: through `answer` when the server is the cause, or by a plain
 * `rerender` when a press is. Then `touch` tells whether the handler ran. `Press` keeps its last
 * touch and changes from test to test, so `begin` lets a second pass.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { View, type ViewProps } from 'react-native';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { Button } from './Button';
import { noteMoves, PressRow, PressSwitch } from './Press';
import { Sheet } from './Sheet';
import { Window } from './Window';

/** Where each button begins on the screen, by its name. All are 48 points high. */
let tops: Record<string, number> = {};
/**
 * The handler of every button and switch here. It shows that something was pressed, but not what.
 */
const press = jest.fn();

// All tests share one clock that only goes on, since `Press` remembers when the last touch was.
beforeAll(() => jest.useFakeTimers());
afterAll(() => jest.useRealTimers());
beforeEach(() => {
  press.mockClear();
  // Looks a view up by its label and puts it at 0 if `tops` doesn't have it. The view that
  // `PressSwitch` measures has no label of its own, so switches stand at 0 and are touched at a
  // `pageY` of 24.
  Object.assign(View.prototype, {
    getBoundingClientRect(this: { props: ViewProps }) {
      const top = tops[this.props['aria-label'] ?? this.props.accessibilityLabel ?? ''] ?? 0;
      return { left: 20, right: 340, top, bottom: top + 48 };
    },
  });
});

/**
 * Also moves `performance.now()`, by which `Press` measures its times.
 */
const pass = (time: number) => act(() => jest.advanceTimersByTimeAsync(time));
/** Touches a button in its middle, and tells whether that counted. */
async function touch(name: string, by = {}) {
  const place = { pageX: 180, pageY: (tops[name] ?? 0) + 24, ...by };
  await fireEvent.press(screen.getByRole('button', { name }), { nativeEvent: place });
  // Empties the mock, so that the next touch is judged alone.
  return press.mock.calls.splice(0).length > 0;
}
const buttons = (...names: string[]) => (
  <View>
    {names.map((name) => (
      <Button key={name} label={name} onPress={press} />
    ))}
  </View>
);
/** Shows other buttons because an answer has come. */
async function answer(places: Record<string, number>, view = buttons(...Object.keys(places))) {
  // The order matters. `noteMoves` measures the old places at once, so `tops` may change only
  // afterwards, and the 50 ms below let its timer measure the new ones. With `tops` set first,
  // both measurements would find the new places.
  noteMoves();
  tops = places;
  await screen.rerender(view);
  await pass(50);
}
async function begin(places: Record<string, number>) {
  tops = places;
  await render(buttons(...Object.keys(places)));
  await pass(1000);
}

test('a touch counts as soon as the button is there, unless an answer has just put it where another one stood', async () => {
  await begin({ Back: 0 });
  await answer({ Back: 0, Present: 300, Absent: 400 });
  expect([await touch('Present'), await touch('Absent')]).toEqual([true, true]);

  // A new line above the two buttons moves them down, so that "Present" stands where "Absent" was.
  await pass(1000);
  await answer({ Back: 0, Present: 400, Absent: 500 });
  expect([await touch('Present'), await touch('Back')]).toEqual([false, true]);
  // This press has no place on the screen, like one by keyboard, so it counts although a touch
  // there was just ignored.
  await fireEvent.press(screen.getByRole('button', { name: 'Present' }));
  expect(press.mock.calls.splice(0)).toHaveLength(1);
  await pass(500);
  expect(await touch('Present')).toBe(true);

  // A double tap that still means "Absent", and then a touch that means "Present".
  await pass(1000);
  await answer({ Back: 0, Present: 500, Absent: 600 });
  for (const [pause, counts] of [
    [430, false],
    [150, false],
    [250, true],
  ] as const) {
    // At 430 ms the change is still within its 500 ms. At 580 ms it is not, but the touch comes
    // 150 ms after the ignored one and so repeats it. Repeats aren't stored as the last touch, so
    // at 830 ms the gap is 400 ms, above the limit of 250, and the touch counts.
    await pass(pause);
    expect(await touch('Present')).toBe(counts);
  }
});

test('a touch on a bar counts although the rows of a list have just moved under it', async () => {
  // The two overlap: `Row` covers 290 to 338 and `Save` 300 to 348, so the touch at 324 hits both
  // old places. It counts because `Save` itself was already among them.
  await begin({ Row: 290, Save: 300 });
  await answer({ Row: 200, Save: 300 });
  expect(await touch('Save')).toBe(true);
});

test('a touch is ignored also when a slow phone reports it before the timers run', async () => {
  await begin({ Open: 300 });
  // The touches at 270, 180 and 90 are 90 points apart, too far for a double tap, so only the
  // change can be the reason for ignoring one.
  expect(await touch('Open', { pageX: 270 })).toBe(true);
  await pass(30);
  noteMoves();
  await pass(30);
  tops = { Close: 300 };
  await screen.rerender(buttons('Close'));
  // Only 30 of the 50 ms have passed, so `isOvertaken` has to compare with what is on the screen
  // now.
  expect(await touch('Close')).toBe(false);
  await pass(200);
  expect(await touch('Close', { pageX: 90 })).toBe(false);
});

test('a switch is another one when a list uses its view for the next row', async () => {
  const row = (key: string) => (
    <PressRow value={key}>
      <PressSwitch accessibilityLabel="Visible" value={false} onValueChange={press} />
    </PressRow>
  );
  tops = { Visible: 0 };
  await render(row('first'));
  await pass(1000);
  const turn = async () => {
    const switched = screen.getByLabelText('Visible');
    // `PressSwitch` judges the touch when it starts, and `onValueChange` only looks at the result.
    // So this event has to come first.
    await fireEvent(switched, 'touchStart', { nativeEvent: { pageX: 180, pageY: 24 } });
    await fireEvent(switched, 'valueChange', true);
    return press.mock.calls.splice(0).length;
  };
  await answer({ Visible: 0 }, row('first'));
  expect(await turn()).toBe(1);
  await pass(1000);
  // Both switches are called "Visible", so the change alone wouldn't stop the touch. The new row
  // key makes this another target than the one touched last, and it has been there for only 50 ms
  // of the 250.
  await answer({ Visible: 0 }, row('second'));
  expect(await turn()).toBe(0);
});

test('a button with a new name is another one, and a touch on it counts once the person has scrolled', async () => {
  await begin({ Open: 300 });
  const end = <Button key="Open" label="End" onPress={press} />;
  await answer({ End: 300 }, end);
  expect(await touch('End')).toBe(false);
  await pass(1000);

  await answer({ End: 340 }, end);
  // Moves the button without `noteMoves`, as scrolling does. It is now 140 points from where the
  // answer had put it, so the touch is taken as meant.
  tops = { End: 200 };
  expect(await touch('End')).toBe(true);
});

test('the second touch of a double tap presses no button that the first one has uncovered', async () => {
  const dialog = (
    <Window>
      <Button label="Confirm" onPress={press} />
    </Window>
  );
  tops = { Save: 600, Confirm: 600 };
  await render(
    <>
      {buttons('Save')}
      {dialog}
    </>,
  );
  await pass(1000);
  expect(await touch('Confirm')).toBe(true);
  await screen.rerender(buttons('Save'));
  // No answer is noted here, so only the time since "Confirm" was touched and went away decides:
  // 120 ms is too short, 620 ms is enough.
  await pass(120);
  expect(await touch('Save')).toBe(false);
  await pass(500);
  expect(await touch('Save')).toBe(true);
  // A second touch on the same button counts.
  expect(await touch('Save')).toBe(true);
});

test('whoever taps on and on answers a question that opens there, but not before it can be read', async () => {
  const view = (question: boolean) => (
    <>
      {buttons('Pay')}
      {question ? <Window>{buttons('Pay Again')}</Window> : null}
    </>
  );
  tops = { Pay: 600, 'Pay Again': 600 };
  await render(view(false));
  // The question opens with the first tap, or while the person already waits for it.
  for (const wait of [0, 1000])
    for (const pause of [120, 300, 400]) {
      await pass(1000);
      expect(await touch('Pay')).toBe(true);
      await pass(wait);
      await screen.rerender(view(true));
      // The time since the question opened. The limit of 3000 ends the loop if no touch ever
      // counts.
      let open = 0;
      do {
        await pass(pause);
        open += pause;
      } while (!(await touch('Pay Again')) && open < 3000);
      // The first touch at or after 500 ms counts. With a pause of 120 ms those at 120, 240, 360
      // and 480 are ignored and the one at 600 counts. Pauses of 300 and 400 give 600 and 800.
      expect(open).toBe(Math.ceil(500 / pause) * pause);
      await screen.rerender(view(false));
    }
});

test('whoever has waited for the rows of an open sheet can touch one as soon as it is there', async () => {
  const view = (rows: readonly string[]) => (
    <>
      {buttons('Class')}
      <Window>{buttons(...rows)}</Window>
    </>
  );
  tops = { Class: 400, 'Class 8': 400 };
  await render(view([]));
  expect(await touch('Class')).toBe(true);
  await pass(1000);
  await answer(tops, view(['Class 8']));
  // The row has now been there for 300 ms, longer than a double tap takes. The 500 ms for reading
  // run from the opening of the window, which was 1300 ms ago.
  await pass(250);
  expect(await touch('Class 8')).toBe(true);
});

test('the second click of a mouse counts after 300 ms, though the system still takes both for a double click', async () => {
  const click = { pointerType: 'mouse', detail: 2 };
  await begin({ Ask: 300 });
  for (const [pause, counts] of [
    [120, false],
    [300, true],
  ] as const) {
    await screen.rerender(buttons('Ask'));
    await pass(1000);
    expect(await touch('Ask', { ...click, detail: 1 })).toBe(true);
    tops = { Ask: 300, Sure: 300 };
    await screen.rerender(buttons('Ask', 'Sure'));
    await pass(pause);
    // Both clicks arrive with a `detail` of 2, so the time decides: 120 ms is below the limit of
    // 250, and 300 ms is above it.
    expect(await touch('Sure', click)).toBe(counts);
  }
});

test('a touch in a window counts although a button of the screen below has just moved away from there', async () => {
  const inWindow = (...names: string[]) => (
    <>
      {buttons('Tile')}
      <Window>{buttons(...names)}</Window>
    </>
  );
  tops = { Tile: 400 };
  await render(inWindow());
  await pass(1000);
  // "Tile" stood at 400, where "Choice" appears, but it belongs to the screen and not to the
  // window, so it isn't compared.
  await answer({ Tile: 500, Choice: 400 }, inWindow('Choice'));
  expect(await touch('Choice')).toBe(true);
  // In a window that is open already, the next choice can be touched as quickly as on a page.
  tops = { 'Next choice': 400 };
  await screen.rerender(inWindow('Next choice'));
  await pass(300);
  expect(await touch('Next choice')).toBe(true);
});

test('a touch in a sheet counts although an answer has moved its buttons while it was still opening', async () => {
  // `SafeAreaProvider` draws its children only once it knows the insets, and nothing measures them
  // here.
  const insets = { top: 0, right: 0, bottom: 0, left: 0 };
  const sheet = (...names: string[]) => (
    <SafeAreaProvider initialMetrics={{ frame: { x: 0, y: 0, width: 360, height: 800 }, insets }}>
      <Sheet open title="" onClose={() => {}}>
        {buttons(...names)}
      </Sheet>
    </SafeAreaProvider>
  );
  tops = { Day: 600, Save: 700 };
  await render(sheet('Day', 'Save'));
  // Buttons of a rising sheet are left out when places are noted. Otherwise "Day", which stood at
  // 600, would make the touch on "Save" there count as overtaken.
  await answer({ Day: 500, Save: 600 }, sheet('Day', 'Save'));
  expect(await touch('Save')).toBe(true);
  // By now the sheet has stopped moving, so the same kind of change does block the touch: "Day"
  // stood at 500, where "Save" is now.
  await pass(2000);
  await answer({ Day: 400, Save: 500 }, sheet('Day', 'Save'));
  expect(await touch('Save')).toBe(false);
});

test('a switch that has ignored a touch takes the next one', async () => {
  tops = { 'Before it': 0 };
  await render(<Button label="Before it" onPress={press} />);
  await pass(1000);
  const row = <PressSwitch accessibilityLabel="Sound" value={false} onValueChange={press} />;
  await answer({}, row);
  const turn = async () => {
    const place = { nativeEvent: { pageX: 180, pageY: 24 } };
    await fireEvent(screen.getByLabelText('Sound'), 'touchStart', place);
    await fireEvent(screen.getByLabelText('Sound'), 'valueChange', true);
    return press.mock.calls.splice(0).length;
  };
  expect(await turn()).toBe(0);
  // Outlasts both the 500 ms of the change and the 250 ms of a repeat. The next touch then clears
  // the time that `PressSwitch` keeps for an ignored one.
  await pass(600);
  expect(await turn()).toBe(1);
});
