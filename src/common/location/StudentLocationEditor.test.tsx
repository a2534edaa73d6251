/*
 * Checks how coordinates are read from text, and how the home editor behaves when answers come
 * late, fail or belong to another child. `Family` shows the editor for one child at a time, and
 * `openFor` renders it with replies looked up in `homes` and `store` when a request is made, so a
 * test can change them midway. A reply made with `later` stays open until the test calls `arrive`.
 * Dialogs end up in `told` and `question`, and `answer` presses one of their buttons.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';
import { useState } from 'react';
import { Text } from 'react-native';
import { open, press, settled } from '@/common/testing';
import { positionFix } from '@/core/positionFix';
import { nextSignIn } from '@/data/signIn';
import { locationOn } from '@/platform/location';
import type { OpenDialog } from '@/ui/dialogs';
import { onDialog } from '@/ui/testing';
import type { PinMap } from './PinMap';
import { readPoint } from './point';
import { StudentLocationEditor } from './StudentLocationEditor';

jest.mock('@/core/auth', () => ({ useAuth: () => ({}) }));
jest.mock('@/platform/location', () => ({ locationOn: jest.fn(async () => true) }));
jest.mock('@/core/positionFix', () => ({ positionFix: jest.fn() }));
// Tests can't draw the map. This element stands in for it, and its testID is the point that it shows.
jest.mock('./PinMap', () => ({
  // Jest lifts `jest.mock` above the imports, so the factory can't use an imported React and
  // requires it itself. `PinMap` appears here as a type, which is gone when the code runs.
  PinMap: ({ point, onMove }: Parameters<typeof PinMap>[0]) =>
    jest.requireActual('react').createElement('Map', { testID: `${point.latitude} ${point.longitude}`, onMove }),
}));

// The limits themselves are allowed: 90 and -180 pass, 90.000001 and -180.5 don't. Spaces around a
// number, an exponent and a missing zero are accepted, so "1e1" and "+.5" give 10 and 0.5. The
// unreadable texts are tried as latitudes beside a valid 85, so the latitude alone causes the
// refusal.
test.each([
  [' 27.7 ', '85', [27.7, 85]],
  ['90', '-180', [90, -180]],
  ['1e1', '+.5', [10, 0.5]],
  ['0', '0', [0, 0]],
  ['90.000001', '0', undefined],
  ['0', '-180.5', undefined],
  ...['', ' ', '27,7', '0x1A', 'Infinity', '1e999', '27.7N', '.'].map((text) => [text, '85', undefined] as const),
] as const)('the latitude "%s" and the longitude "%s" are read as %j', (latitude, longitude, place) => {
  const point = readPoint({ latitude, longitude });
  expect(point && [point.latitude, point.longitude]).toEqual(place);
});

type Home = { latitude: number | null; longitude: number | null };
type Fix = Awaited<ReturnType<typeof positionFix>>;
type Answer = object | Error;
const home = (latitude: number | null, longitude: number | null): Home => ({ latitude, longitude });
const located = (place: Home) => ({ studentLocation: { studentId: '', ...place } });
const lost = new TypeError('Network request failed');

/** A promise, and the function that resolves it and waits until the screen shows the outcome. */
function later<Value>() {
  // The empty function satisfies the compiler. A promise runs its callback at once, so the real
  // `resolve` is in place before `later` returns.
  let resolve = (_: Value) => {};
  const promise = new Promise<Value>((done) => {
    resolve = done;
  });
  return {
    promise,
    async arrive(value: Value) {
      await act(async () => resolve(value));
      await settled();
    },
  };
}

const onSaved = jest.fn();
/**
 * The child's name serves as the student's id too, which is why `homes` is keyed by name. An empty
 * name means that the editor is closed.
 */
function Family({ known }: { known?: Home }) {
  const [child, setChild] = useState('');
  const close = () => setChild('');
  return (
    <>
      {['Asha', 'Bina', 'Chet'].map((name) => (
        <Text key={name} onPress={() => setChild(name)}>{`Home of ${name}`}</Text>
      ))}
      <StudentLocationEditor
        open={!!child}
        studentId={child}
        name={child}
        {...known}
        onClose={close}
        onSaved={onSaved}
      />
    </>
  );
}
/**
 * The names stay on the screen while the editor is open, so a second call switches straight from
 * one child to the next without closing in between.
 */
async function show(child: string) {
  await fireEvent.press(screen.getByText(`Home of ${child}`));
  await settled();
}

/** The server's answer for the home of each child. */
let homes: Record<string, Answer | Promise<Answer>>;
let store: Answer | Promise<Answer>;
/**
 * Gives back a function rather than a list, so that each call shows the inputs sent up to that
 * moment. A child without an entry in `homes` gets a failed request.
 */
const openFor = async (child: string, known?: Home) => {
  const { asked } = await open(<Family known={known} />, {
    StudentLocation: ({ studentId }) => homes[studentId as string] ?? lost,
    UpdateStudentCoordinates: () => store,
  });
  await show(child);
  return () => asked('UpdateStudentCoordinates').map(({ input }) => input);
};
/**
 * Latitude first, then longitude. It throws when the editor is closed, so a passing comparison
 * also proves that the editor is open.
 */
const fields = () => ['Latitude', 'Longitude'].map((name) => screen.getByLabelText(name).props.value);
const type = (name: string, text: string) => fireEvent.changeText(screen.getByLabelText(name), text);
async function save() {
  await press('Save home location');
  await settled();
}

const told = jest.fn();
let question: OpenDialog;
async function answer(text: string) {
  await act(async () => question.answer(question.choices.findIndex((one) => one.text === text)));
  await settled();
}

beforeEach(() => {
  // This forgets calls but keeps implementations, so `positionFix` would still give the value of
  // an earlier test. A test that presses "Use current location" has to set its own first.
  jest.clearAllMocks();
  nextSignIn();
  onDialog((asked) => {
    told(`${asked.title}: ${asked.text}`);
    question = asked;
  });
  // Asha and Bina have a home, so saving over it brings up the question. Chet has none and is
  // saved without it.
  homes = { Asha: located(home(27.7, 85.3)), Bina: located(home(27.6, 85.2)), Chet: located(home(null, null)) };
  store = { updateStudentCoordinates: { studentId: '', latitude: 1, longitude: 1 } };
});

test('the fields of a child never show what was typed, measured or answered for another child', async () => {
  const [fix, late] = [later<Fix>(), later<Answer>()];
  jest.mocked(positionFix).mockReturnValue(fix.promise);
  await openFor('Asha');
  expect(fields()).toEqual(['27.7', '85.3']);
  await press('Use current location');
  await type('Latitude', '1');
  homes.Bina = late.promise;
  await show('Bina');
  expect(fields()).toEqual(['', '']);
  // The position was asked for in Asha's editor, which is gone by now, so it must not fill Bina's
  // fields.
  await fix.arrive({ latitude: 2, longitude: 2, accuracy: 5 });
  expect(fields()).toEqual(['', '']);
  await show('Chet');
  await late.arrive(located(home(27.6, 85.2)));
  expect(fields()).toEqual(['', '']);
  await show('Asha');
  // The typed "1" went away with Asha's first editor, and the server's numbers are back.
  expect(fields()).toEqual(['27.7', '85.3']);
});

test('the fields never show the latitude of one place and the longitude of another', async () => {
  const late = later<Answer>();
  homes.Asha = late.promise;
  await openFor('Asha');
  await type('Latitude', '27.1');
  await late.arrive(located(home(27.7, 85.3)));
  // Typing fixed both texts while the longitude was still empty. The late 85.3 stays out, since it
  // belongs to the latitude 27.7 and not to 27.1.
  expect(fields()).toEqual(['27.1', '']);

  jest.mocked(positionFix).mockResolvedValue({ latitude: 27.7172453, longitude: 85.3239607, accuracy: 400 });
  await press('Use current location');
  expect(fields()).toEqual(['27.717245', '85.323961']);
  // The map gets the rounded numbers, as its testID shows. A dropped pin rewrites both fields with
  // six decimals, so 85.3 becomes "85.300000".
  await fireEvent(await screen.findByTestId('27.717245 85.323961'), 'move', { latitude: 27.71724531, longitude: 85.3 });
  expect(fields()).toEqual(['27.717245', '85.300000']);
});

test('the app asks before it replaces a home, and first waits for the server to say whether there is one', async () => {
  const late = later<Answer>();
  homes.Asha = late.promise;
  const sent = await openFor('Asha');
  await type('Latitude', ' 27.70 ');
  await save();
  expect(told).toHaveBeenLastCalledWith(expect.stringMatching(/^Invalid coordinates: /));
  await type('Longitude', '85');
  await save();
  // The one message is the earlier complaint about the empty longitude. The second save is still
  // waiting for the server, so it has neither asked nor sent anything.
  expect([told.mock.calls.length, sent()]).toEqual([1, []]);
  // Zero is a real coordinate. A check for truthy values would take this home for a missing one
  // and replace it without asking.
  await late.arrive(located(home(0, 0)));
  expect(told).toHaveBeenLastCalledWith('Replace saved location?: A location is already recorded for Asha.');
  await answer('Cancel');
  expect(sent()).toEqual([]);
  await save();
  await answer('Replace');
  expect(sent()).toEqual([{ studentId: 'Asha', latitude: 27.7, longitude: 85 }]);
  expect(told).toHaveBeenLastCalledWith("Location saved: Asha's home location was updated.");
  expect(onSaved).toHaveBeenCalledWith(27.7, 85);
  expect(screen.queryByLabelText('Latitude')).toBeNull();
});

test('nothing is sent when the server does not say whether there is a home, and a failed save keeps the texts', async () => {
  homes.Chet = lost;
  const sent = await openFor('Chet');
  // `getByText` throws when the text is missing, so this line is a check of its own.
  screen.getByText('The saved location could not be loaded.');
  await type('Latitude', '27.7');
  await type('Longitude', '85.3');
  await save();
  expect([sent(), told.mock.lastCall]).toEqual([[], [expect.stringMatching(/^Unable to save: /)]]);
  homes.Chet = located(home(null, null));
  // A lost connection and an answer of null lead to different messages, but both leave the editor
  // open with its texts.
  for (const [reply, words] of [
    [lost, /^Not confirmed: /],
    [{ updateStudentCoordinates: null }, /^Unable to save: /],
  ] as const) {
    store = reply;
    await save();
    expect(told).toHaveBeenLastCalledWith(expect.stringMatching(words));
    expect(fields()).toEqual(['27.7', '85.3']);
  }
  expect([sent().length, onSaved.mock.calls]).toEqual([2, []]);
});

test("a save that ends late tells its outcome and leaves the next child's editor open", async () => {
  const [read, late] = [later<Answer>(), later<Answer>()];
  homes.Chet = read.promise;
  store = late.promise;
  const sent = await openFor('Chet');
  await type('Latitude', '27.7');
  await type('Longitude', '85.3');
  await save();
  // Chet has no home, so the save goes on to the mutation without a question. It is under way when
  // Bina's editor opens.
  await read.arrive(located(home(null, null)));
  await show('Bina');
  await late.arrive({ updateStudentCoordinates: { studentId: 'Chet', latitude: 27.7, longitude: 85.3 } });
  expect(sent()).toEqual([{ studentId: 'Chet', latitude: 27.7, longitude: 85.3 }]);
  expect(told).toHaveBeenLastCalledWith("Location saved: Chet's home location was updated.");
  expect(onSaved).toHaveBeenCalledTimes(1);
  expect(fields()).toEqual(['27.6', '85.2']);
});

// With null there is nothing to replace, and with 27.7 there is. The question is skipped in both
// cases because the person has left, so the sending itself has to hold back.
test.each([null, 27.7])(
  'a person who leaves while the save still asks for the old home (latitude %s) has sent nothing',
  async (at) => {
    const read = later<Answer>();
    homes.Chet = read.promise;
    const sent = await openFor('Chet');
    await type('Latitude', '27.7');
    await type('Longitude', '85.3');
    await save();
    await show('Bina');
    await read.arrive(located(home(at, at)));
    expect([sent(), told.mock.calls]).toEqual([[], []]);
  },
);

// Each coordinate falls back by itself: the screen's 1 wins over 27.7, and its null gives way to
// 85.3.
test('a latitude that the screen already knows replaces the one from the server, and the longitude stays', async () => {
  await openFor('Asha', home(1, null));
  expect(fields()).toEqual(['1', '85.3']);
});

// The `{}` of the first case is not used, since `locate` stops before it measures. A null stands
// for a refused permission, and an error for a failed measurement.
test.each([
  ['Location is turned off', false, {}],
  ['Location permission needed', true, null],
  ['Location unavailable', true, new Error()],
])('a position that cannot be measured is reported as "%s"', async (title, on, fix) => {
  jest.mocked(locationOn).mockResolvedValueOnce(on);
  jest.mocked(positionFix).mockImplementation(async () => {
    if (fix instanceof Error) throw fix;
    return fix as null;
  });
  await openFor('Asha');
  await press('Use current location');
  expect(told.mock.calls).toEqual([[expect.stringContaining(`${title}: `)]]);
  expect(fields()).toEqual(['27.7', '85.3']);
});
