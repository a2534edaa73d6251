import { createContext, type ReactNode, useContext, useEffect, useRef } from 'react';
import {
  Dimensions,
  type HostInstance,
  Pressable,
  type PressableProps,
  Switch,
  type SwitchProps,
  View,
} from 'react-native';

/** In milliseconds. What comes later under a finger was seen before. */
const ON_ITS_WAY = 500;
/** In points. What moves by less is still under the finger. */
const SLIGHTLY = 10;

/** What is scrolled, by a mark that lies at its top; `rows` are drawn shortly before they come into sight. */
type Ground = { mark: { current: HostInstance | null }; rows: boolean };
/** Something that acts at once, and since when it stands there. */
type Place = { view: HostInstance; ground: Ground; since: number };
const places = new Set<Place>();

const GroundOf = createContext<Ground>({ mark: { current: null }, rows: false });

/** Around whatever scrolls: a button has not moved where somebody has scrolled it along with the `GroundMark`. */
export const Scrolled = ({ rows = false, children }: Partial<Pick<Ground, 'rows'>> & { children: ReactNode }) => (
  <GroundOf value={{ mark: useRef<HostInstance>(null), rows }}>{children}</GroundOf>
);
export function GroundMark() {
  const { mark } = useContext(GroundOf);
  return <View ref={mark} style={{ position: 'absolute' }} />;
}

/** Gives what is touched its `ref`, and says whether a finger can have meant it by now. */
function usePlace(acts: boolean, name: string | undefined) {
  const ref = useRef<HostInstance>(null);
  const place = useRef<Place>(undefined);
  const ground = useContext(GroundOf);
  // A list uses its rows again, and other words make it another button.
  useEffect(() => {
    const view = ref.current;
    if (!acts || !view) return;
    const own: Place = { view, ground, since: Number.POSITIVE_INFINITY };
    place.current = own;
    places.add(own);
    // A phone that is still busy hears of a touch when it is long over.
    const timer = setTimeout(() => {
      own.since = performance.now();
      if (!ground.rows) return;
      // Whoever scrolls a row into sight looks for it there.
      view.measureInWindow((_x, top, _width, height) => {
        if (top + height < 0 || top > Dimensions.get('window').height) own.since = Number.NEGATIVE_INFINITY;
      });
    });
    return () => {
      clearTimeout(timer);
      places.delete(own);
    };
  }, [acts, ground, name]);
  return [ref, () => !acts || performance.now() - (place.current?.since ?? 0) >= ON_ITS_WAY] as const;
}

/** When somebody has pressed something last. To open the app counts too. */
export const lastPress = { at: Date.now() };

export type PressProps = Omit<PressableProps, 'onPress'> & {
  onPress?: () => unknown;
  /** A press changes something at once, without a question. */
  acts?: boolean;
};

/**
 * A `Pressable`. What `acts` takes no touch for half a second after it has appeared or moved: the finger was on its way to what stood
 * there before. Keys, voices and screen readers name what they press.
 */
export function Press({ acts = false, onPress, ...rest }: PressProps) {
  const [ref, isMeant] = usePlace(acts, rest['aria-label']);
  return (
    <Pressable
      {...rest}
      ref={ref}
      onPress={(event) => {
        lastPress.at = Date.now();
        const isTouch = !!event?.nativeEvent?.pageX;
        if (!isTouch || isMeant()) onPress?.();
      }}
    />
  );
}

/** A `Switch` that changes something at once, under the same rule. */
export function ActingSwitch({ onValueChange, ...rest }: SwitchProps) {
  const [ref, isMeant] = usePlace(true, rest.accessibilityLabel);
  const strayed = useRef(Number.NEGATIVE_INFINITY);
  return (
    <View
      ref={ref}
      onTouchStart={() => {
        strayed.current = isMeant() ? Number.NEGATIVE_INFINITY : performance.now();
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

function placeOf({ view, ground }: Place) {
  const [at, from] = [view.getBoundingClientRect(), ground.mark.current?.getBoundingClientRect()];
  return { x: at.x - (from?.x ?? 0), y: at.y - (from?.y ?? 0) };
}
let isLooking = false;

/** To be called where something goes away that lay over the screen: what is below has just appeared. */
export function noteUncovered() {
  for (const one of places) one.since = performance.now();
}

/** To be called when an answer has come, before it is shown. */
export function noteMoves() {
  if (isLooking || !places.size) return;
  isLooking = true;
  const before = [...places].map((one) => [one, placeOf(one)] as const);
  setTimeout(() => {
    isLooking = false;
    for (const [one, { x, y }] of before) {
      const now = placeOf(one);
      if (Math.hypot(now.x - x, now.y - y) > SLIGHTLY) one.since = performance.now();
    }
  });
}
