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
import { inBrowser } from '@/platform/kind';
import { NavigationContext } from '@/platform/router';

// What arrives late can put another button under a finger that is on its way. So a touch counts unless it meant what stood there before.

/** How long a finger may be on its way, in milliseconds. What stood there earlier was not meant. */
const ON_ITS_WAY = 500;
/** The second touch of a double tap comes within this time. Nobody sees something new and touches it as quickly. */
const AGAIN = 250;
/** How far apart the two touches of a double tap can be, in points. */
const NEAR = 20;

/** Something that can be pressed. */
type Target = {
  view: HostInstance;
  /** Tells two buttons apart that share a view, such as "Start" and the "End" that follows it. */
  does: string | undefined;
  /** What screen readers call it, where that isn't its text. */
  label: string | undefined;
  /** The row of a list that it belongs to. Phones draw the next row into the views of one that has gone. */
  row: string;
  /** The window or screen that it belongs to. */
  ground: object | undefined;
  isInFront: () => boolean;
  /** When it came, and when it went away. */
  since: number;
  end?: number;
};
/** Where a target stood, and how far what is around it was scrolled. */
type Spot = { target: Target; name: string | null; box: DOMRect; scrolled: number };
/** What could be pressed before an answer, and when. */
type Seen = { before: Spot[]; since: number };
type Change = Seen & { after: Spot[]; time: number };

const targets = new Set<Target>();
/** What could be pressed before and after each answer of the last half second. */
let changes: Change[] = [];
/** The last touch, and how many there were at that place without a pause. */
let last: { target?: Target; x: number; y: number; time: number; times: number } = { x: 0, y: 0, time: 0, times: 0 };

function makeWindow() {
  let rises = false;
  return {
    isRising: () => rises,
    /** Until it stands, nobody can mean a place in it, and an answer takes none. */
    setRising(now: boolean) {
      rises = now;
    },
  };
}
const WindowOf = createContext<ReturnType<typeof makeWindow> | undefined>(undefined);
export const usePressWindow = () => useContext(WindowOf);
/** Around what a window holds that rises over the screen. */
export function PressWindow({ children }: { children: ReactNode }) {
  const [window] = useState(makeWindow);
  return <WindowOf value={window}>{children}</WindowOf>;
}

/** Around each row of a list, with the row's key. */
export const PressRow = createContext('');

/** On phones nobody presses while something scrolls: the touch does no more than end that. */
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
/** What can be pressed and is in sight. */
function look() {
  const { height } = Dimensions.get('window');
  return [...targets].flatMap((target) => {
    const box = target.isInFront() ? target.view.getBoundingClientRect() : undefined;
    return box && box.bottom > 0 && box.top < height ? spotOf(target, box) : [];
  });
}

const isOne = (one: Target | undefined, other: Target) =>
  one?.view === other.view && one.does === other.does && one.row === other.row;
/** A button that was drawn anew has another view and the same name. */
const isSame = (one: Spot, other: Spot) => isOne(one.target, other.target) || (!!one.name && one.name === other.name);
const isIn = ({ left, right, top, bottom }: DOMRect, x: number, y: number) =>
  x >= left && x <= right && y >= top && y <= bottom;
const isNear = (x: number, y: number) => Math.hypot(x, y) < NEAR;

/** An answer is on the screen by then, also where the app has had to think about it. */
const SHOWN = 50;
/** What could be pressed before an answer that is about to be shown. */
let seen: Seen | undefined;

const changeSince = (seen: Seen): Change => ({ ...seen, after: look(), time: performance.now() });
/** Whether a press came meanwhile, which may have made the change itself, such as by opening another tab. */
const isOwn = ({ since, time }: Change) => !!last.target && last.time >= since && last.time <= time;
const isRecent = (change: Change) => performance.now() - change.time < ON_ITS_WAY && !isOwn(change);

/** To be called when an answer has come, before it is shown. */
export function noteMoves() {
  if (seen || !targets.size) return;
  const own = { before: look(), since: performance.now() };
  seen = own;
  setTimeout(() => {
    seen = undefined;
    changes = [...changes.filter(isRecent), changeSince(own)];
  }, SHOWN);
}

/** Whether a touch was on its way to something else, which an answer has just taken from there. */
function isOvertaken(target: Target, x: number, y: number) {
  const recent = changes.filter(isRecent);
  // A slow phone hands over a touch before it comes to its timers.
  if (seen) recent.push(changeSince(seen));
  if (!recent.length) return false;
  const own = spotOf(target);
  return recent.some(({ before, after }) => {
    const then = after.find((one) => isSame(one, own))?.box;
    // What has come or moved since was not put there by the answer: the person has scrolled or pressed something.
    if (!then || !isNear(own.box.left - then.left, own.box.top - then.top)) return false;
    // What the person has scrolled away since was not meant.
    const isThere = (one: Spot) =>
      one.target.ground === target.ground && one.scrolled === own.scrolled && isIn(one.box, x, y);
    // It was there already: what has gone lay under it, such as the rows of a list under a bar.
    if (before.filter(isThere).some((one) => isOne(one.target, target))) return false;
    const remains = after.filter(isThere);
    return before.filter(isThere).some((one) => !remains.some((other) => isSame(one, other)));
  });
}

type Touch = GestureResponderEvent['nativeEvent'] & { pointerType?: string; detail?: number };
/**
 * Whether a touch is the rest of a double tap, or of several impatient ones, while something else has come to that place, such as a
 * question.
 */
function isRepeated(target: Target, { pageX, pageY, pointerType, detail = 1 }: Touch) {
  if (isOne(last.target, target) || !isNear(pageX - last.x, pageY - last.y)) return false;
  // The clicks of a mouse are counted by the system, though slower ones too.
  if (pointerType === 'mouse' && detail < 2) return false;
  const now = performance.now();
  const changed = Math.max(target.since, last.target?.end ?? 0);
  return now - last.time < (last.times > 1 ? ON_ITS_WAY : AGAIN) || now - changed < AGAIN;
}

/** Gives what is touched its `ref`, and says whether a touch counts. Keys, voices and screen readers name what they press. */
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
    const counts = !isOvertaken(target, x, y) && !isRepeated(target, touch);
    const time = performance.now();
    const goesOn = isNear(x - last.x, y - last.y) && time - last.time < ON_ITS_WAY;
    last = { target: counts ? target : undefined, x, y, time, times: goesOn ? last.times + 1 : 1 };
    return counts;
  }
  return [ref, isMeant] as const;
}

/** Tells of each press, before that does its work. */
export const pressed = new Subject<void>();

export type PressProps = Omit<PressableProps, 'onPress'> & {
  onPress?: () => unknown;
  /** What a press does, where the same button may do something else later. */
  does?: string;
};

/** A `Pressable` that takes no touch which was on its way to something else. */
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

/** A `Switch` under the same rule. */
export function PressSwitch({ onValueChange, ...rest }: SwitchProps) {
  const [ref, isMeant] = useTarget(undefined, rest.accessibilityLabel);
  const strayed = useRef(Number.NEGATIVE_INFINITY);
  return (
    <View
      ref={ref}
      onTouchStart={(event) => {
        strayed.current = isMeant(event) ? Number.NEGATIVE_INFINITY : performance.now();
      }}
    >
      <Switch
        {...rest}
        onValueChange={(on) => {
          if (performance.now() - strayed.current >= ON_ITS_WAY) onValueChange?.(on);
        }}
      />
    </View>
  );
}
