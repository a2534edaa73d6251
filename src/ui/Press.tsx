import { createContext, type ReactNode, useContext, useLayoutEffect, useRef, useState } from 'react';
import {
  Dimensions,
  type GestureResponderEvent,
  type HostInstance,
  Pressable,
  type PressableProps,
  Switch,
  type SwitchProps,
  View,
} from 'react-native';
import { Subject } from 'rxjs';
import { inBrowser } from '@/platform/browser';
import { NavigationContext } from '@/platform/router';

// An answer of the server can put another button under a finger that is already on its way to the screen. So a touch is ignored when it was
// meant for the button that stood there before.

/** How many milliseconds pass at most between seeing a button and touching it. */
const REACTION = 500;
/** The second touch of a double tap comes within this time. Nobody sees something new and touches it as quickly. */
const DOUBLE_TAP = 250;
/** How far apart the two touches of a double tap can be, in points. */
const NEAR = 20;

/** A button or a switch on the screen. */
type Target = {
  view: HostInstance;
  /** What a press does. It tells two buttons apart that share a view, such as "Start" and the "End" that replaces it. */
  does: string | undefined;
  /** What screen readers call the button, where that isn't its text. */
  label: string | undefined;
  /** The key of the list's row around the button. On phones a new row may get the views of one that has gone. */
  row: string;
  /** The window that the button belongs to, if there is one. */
  window: ReturnType<typeof makeWindow> | undefined;
  /** That window, and otherwise the button's screen. */
  ground: object | undefined;
  isInFront: () => boolean;
  /** When the button appeared, and when it went away. */
  since: number;
  end?: number;
};
/** Where a button stood at some moment, and how far the page around it was scrolled. */
type Spot = { target: Target; name: string | null; box: DOMRect; scrolled: number };
/** All buttons in sight just before an answer is drawn, and the time when they were noted. */
type Before = { before: Spot[]; since: number };
/** All buttons in sight before and after an answer was drawn. */
type Change = Before & { after: Spot[]; time: number };

const targets = new Set<Target>();
/** What the answers of the last half second have changed. */
let changes: Change[] = [];
/** The last touch, apart from those that only repeated it. `target` is missing if an answer had taken away the button that it meant. */
let last: { target?: Target; x: number; y: number; time: number } | undefined;

function makeWindow() {
  let rises = false;
  return {
    since: performance.now(),
    isRising: () => rises,
    /** While a window still moves up, nobody aims at a place in it yet, so no answer can take that place away. */
    setRising(now: boolean) {
      rises = now;
    },
  };
}
const WindowOf = createContext<ReturnType<typeof makeWindow> | undefined>(undefined);
export const usePressWindow = () => useContext(WindowOf);
/** Tells the buttons in a `Window` which window they belong to. */
export function PressWindow({ children }: { children: ReactNode }) {
  const [window] = useState(makeWindow);
  return <WindowOf value={window}>{children}</WindowOf>;
}

/** The key of the list's row around a button. */
export const PressRow = createContext('');

/** How far the page and the lists around a view are scrolled. Always 0 on phones, where a touch on a moving list presses no button. */
function scrollOf(view: HostInstance) {
  let sum = 0;
  if (inBrowser) for (let at = view.parentElement; at; at = at.parentElement) sum += at.scrollTop;
  return sum;
}
const spotOf = (target: Target, box = target.view.getBoundingClientRect()): Spot => ({
  target,
  name: target.does ?? target.label ?? target.view.textContent,
  box,
  scrolled: scrollOf(target.view),
});
/** Where all buttons stand that are in sight. */
function spotsInSight() {
  const { height } = Dimensions.get('window');
  return [...targets].flatMap((target) => {
    const box = target.isInFront() ? target.view.getBoundingClientRect() : undefined;
    return box && box.bottom > 0 && box.top < height ? spotOf(target, box) : [];
  });
}

const isSameTarget = (one: Target | undefined, other: Target) =>
  one?.view === other.view && one.does === other.does && one.row === other.row;
/** Whether two spots belong to the same button. A button that was mounted again has a new view, but the same name. */
const isSameButton = (one: Spot, other: Spot) =>
  isSameTarget(one.target, other.target) || (!!one.name && one.name === other.name);
const isIn = ({ left, right, top, bottom }: DOMRect, x: number, y: number) =>
  x >= left && x <= right && y >= top && y <= bottom;
const isNear = (x: number, y: number) => Math.hypot(x, y) < NEAR;

/** How many milliseconds it takes to draw an answer. */
const DRAWN = 50;
/** Set while an answer is being drawn. */
let drawing: Before | undefined;

const changeSince = (before: Before): Change => ({ ...before, after: spotsInSight(), time: performance.now() });
/** Whether the person pressed something while the answer was being drawn. Then the change may come from that, such as another tab. */
const isFromPress = ({ since, time }: Change) => !!last?.target && last.time >= since && last.time <= time;
const isRecent = (change: Change) => performance.now() - change.time < REACTION && !isFromPress(change);

/** Notes what an answer changes on the screen. It must be called when the answer has come, before it is drawn. */
export function noteMoves() {
  if (drawing || !targets.size) return;
  const own = { before: spotsInSight(), since: performance.now() };
  drawing = own;
  setTimeout(() => {
    drawing = undefined;
    changes = [...changes.filter(isRecent), changeSince(own)];
  }, DRAWN);
}

/** Whether a touch was meant for another button, which an answer has just taken away from under the finger. */
function isOvertaken(target: Target, x: number, y: number) {
  const recent = changes.filter(isRecent);
  // A slow phone may report a touch before it runs the timer of `noteMoves`.
  if (drawing) recent.push(changeSince(drawing));
  if (!recent.length) return false;
  const own = spotOf(target);
  return recent.some(({ before, after }) => {
    const then = after.find((one) => isSameButton(one, own))?.box;
    // The touched button came to this place only after the answer, because the person scrolled or pressed something. So they meant it.
    if (!then || !isNear(own.box.left - then.left, own.box.top - then.top)) return false;
    // Buttons that the person has scrolled since then don't count.
    const isUnderFinger = (one: Spot) =>
      one.target.ground === target.ground && one.scrolled === own.scrolled && isIn(one.box, x, y);
    const wereThere = before.filter(isUnderFinger);
    const areThere = after.filter(isUnderFinger);
    // The touched button was there before the answer too. Only something below it has changed, such as the rows of a list under a bar.
    if (wereThere.some((one) => isSameTarget(one.target, target))) return false;
    return wereThere.some((one) => !areThere.some((other) => isSameButton(one, other)));
  });
}

type Touch = GestureResponderEvent['nativeEvent'] & { pointerType?: string; detail?: number };
/**
 * Whether a touch still means the button that was pressed last, while another one has come to that place, such as the "OK" of a message.
 * Repeated touches don't prolong this, so somebody who taps on and on soon presses the new button.
 */
function isRepeated(target: Target, { pageX, pageY, pointerType, detail = 1 }: Touch) {
  if (!last || isSameTarget(last.target, target) || !isNear(pageX - last.x, pageY - last.y)) return false;
  // `detail` is 1 for the first click of a mouse, which repeats nothing. Later clicks may be slow, so the time decides about them.
  if (pointerType === 'mouse' && detail < 2) return false;
  const now = performance.now();
  // A window may rise at any moment under a finger that taps on and on, and has to be read first.
  if (target.window && now - target.window.since < REACTION) return true;
  return now - Math.max(last.time, target.since, last.target?.end ?? 0) < DOUBLE_TAP;
}

/**
 * Gives the `ref` for a button's view, and a function that tells whether a touch counts. A press by keyboard, voice or screen reader always
 * counts, since it names its button.
 */
function useTarget(does?: string, label?: string) {
  const ref = useRef<HostInstance>(null);
  const own = useRef<Target>(undefined);
  const row = useContext(PressRow);
  const window = usePressWindow();
  const navigation = useContext(NavigationContext);
  useLayoutEffect(() => {
    const view = ref.current;
    if (!view) return;
    const isInFront = () => navigation?.isFocused() !== false && !window?.isRising();
    const target: Target = {
      view,
      does,
      label,
      row,
      window,
      ground: window ?? navigation,
      isInFront,
      since: performance.now(),
    };
    own.current = target;
    targets.add(target);
    return () => {
      target.end = performance.now();
      targets.delete(target);
    };
  }, [does, label, row, window, navigation]);

  function isMeant(event?: GestureResponderEvent) {
    const touch = event?.nativeEvent;
    const target = own.current;
    if (!touch?.pageX || !target) return true;
    const { pageX: x, pageY: y } = touch;
    const overtaken = isOvertaken(target, x, y);
    if (!overtaken && isRepeated(target, touch)) return false;
    last = { target: overtaken ? undefined : target, x, y, time: performance.now() };
    return !overtaken;
  }
  return [ref, isMeant] as const;
}

/** Reports every press in the app, before its `onPress` runs. */
export const pressed = new Subject<void>();

export type PressProps = Omit<PressableProps, 'onPress'> & {
  onPress?: () => unknown;
  /** What a press does, for a button that may do something else later. */
  does?: string;
};

/** A `Pressable` that ignores touches which were meant for another button. */
export function Press({ does, onPress, ...rest }: PressProps) {
  const [ref, isMeant] = useTarget(does, rest['aria-label']);
  return (
    <Pressable
      {...rest}
      ref={ref}
      onPress={(event) => {
        pressed.next();
        if (isMeant(event)) onPress?.();
      }}
    />
  );
}

/** A `Switch` that ignores touches which were meant for something else. */
export function PressSwitch({ onValueChange, ...rest }: SwitchProps) {
  const [ref, isMeant] = useTarget(undefined, rest.accessibilityLabel);
  const ignoredAt = useRef(Number.NEGATIVE_INFINITY);
  return (
    <View
      ref={ref}
      onTouchStart={(event) => {
        ignoredAt.current = isMeant(event) ? Number.NEGATIVE_INFINITY : performance.now();
      }}
    >
      <Switch
        {...rest}
        onValueChange={(on) => {
          if (performance.now() - ignoredAt.current >= REACTION) onValueChange?.(on);
        }}
      />
    </View>
  );
}
