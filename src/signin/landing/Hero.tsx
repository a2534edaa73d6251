/*
 * Draws the top of the landing page: pictures that change by themselves under a coloured veil,
 * with the school's name, the slide's title and the buttons above them. `useSlideShow` owns the
 * position and moves the pager, and the same index selects the title and the marked dot.
 * `useEntrance` supplies two animated styles, independent of the slides. What the buttons do is
 * left to the parent.
 */
import { LinearGradient } from 'expo-linear-gradient';
import ChevronDown from 'lucide-react-native/icons/chevron-down';
import CircleCheck from 'lucide-react-native/icons/circle-check';
import FileText from 'lucide-react-native/icons/file-text';
import LogIn from 'lucide-react-native/icons/log-in';
import { type ComponentRef, useEffect, useRef, useState } from 'react';
import { Animated, Image, StyleSheet, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Button } from '@/ui/Button';
import { Line } from '@/ui/Card';
import { IconWords } from '@/ui/IconWords';
import { usePageWidth } from '@/ui/pageEnd';
import { Palette, palettes } from '@/ui/palette';
import { ScrollView } from '@/ui/scrolling';
import { Colors, Radius, Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { Circles } from '../Circles';
import { move } from '../motion';
import { SchoolLogo } from '../SchoolLogo';
import { SCHOOL_NAME } from './content';
import type { Slide } from './items';
import { Stars } from './parts';

/**
 * In milliseconds, counted from one change of slide to the next.
 */
const SLIDE_TIME = 3600;

/** Shows one slide after the other, and begins again with the first when their number changes. */
function useSlideShow(count: number, width: number) {
  const pager = useRef<ComponentRef<typeof ScrollView>>(null);
  // The number of slides is stored beside the position, so that a render can tell that the
  // position belongs to an older list.
  const [slide, show] = useState({ count, at: 0 });
  // Resetting during the render avoids showing a position past the end. If slide 4 of a list of
  // five is current and the list shrinks to two, `slides[4]` would be undefined.
  if (slide.count !== count) show({ count, at: 0 });

  useEffect(() => {
    // The timer counts for itself, so the effect needn't depend on the slide and the interval
    // isn't rebuilt at each change.
    let at = 0;
    pager.current?.scrollTo({ x: 0, animated: false });
    const timer = setInterval(() => {
      // The remainder leads from the last slide back to the first: with three slides the positions
      // run 1, 2, 0, 1.
      at = (at + 1) % count;
      show({ count, at });
      // Works because each picture is exactly `width` wide. At a width of 400, slide 2 begins at
      // 800.
      pager.current?.scrollTo({ x: at * width, animated: true });
    }, SLIDE_TIME);
    // Stops the old timer before a new count or width starts another, as two would move the pager
    // at once.
    return () => clearInterval(timer);
  }, [count, width]);
  return [pager, slide.at] as const;
}

/** Fades in the school's name first, and then the buttons. */
function useEntrance() {
  // The pair is created once and kept in state, so a new render doesn't hide the contents again.
  const [[content, actions]] = useState(() => [new Animated.Value(0), new Animated.Value(0)] as const);
  useEffect(() => {
    // The second fade waits for the first, so the buttons start to appear once the name is fully
    // there.
    const entrance = Animated.sequence([move(content, 1, 800), move(actions, 1, 500)]);
    entrance.start();
    return () => entrance.stop();
  }, [content, actions]);
  // The slide down is derived from the opacity and so needs no animation of its own: at 0.5 the
  // name is half visible and 14 above its place.
  const translateY = content.interpolate({ inputRange: [0, 1], outputRange: [-28, 0] });
  return [{ opacity: content, transform: [{ translateY }] }, { opacity: actions }] as const;
}

/**
 * Without `onEnquire` the third button is left out, rather than shown disabled.
 */
type HeroProps = {
  texts: Record<string, string>;
  slides: readonly Slide[];
  onSignIn: () => void;
  onExplore: () => void;
  onEnquire: (() => void) | undefined;
};

export function Hero({ texts, slides, onSignIn, onExplore, onEnquire }: HeroProps) {
  const { height } = useWindowDimensions();
  // The slide show and the pictures must use this same width, or the pager would stop between two
  // pictures.
  const width = usePageWidth();
  const { top } = useSafeAreaInsets();
  const [pager, current] = useSlideShow(slides.length, width);
  // `second` styles both the slide's title and the buttons, so they fade in together.
  const [first, second] = useEntrance();
  const schoolName = texts.schoolName || SCHOOL_NAME;
  // Undefined for an empty list, hence the optional access to the title and subtitle.
  const slide = slides[current];

  // The pager can't be swiped, so its position changes through the timer alone and stays in step
  // with the title. A top inset of 0 counts as 44, which gives a padding of 68; an inset of 50
  // gives 74. The height is a minimum, so long texts can extend it beyond 66% of the window.
  return (
    <Palette value={palettes.dark}>
      <View style={[styles.hero, { minHeight: height * 0.66, paddingTop: (top || 44) + 24 }]}>
        <ScrollView
          ref={pager}
          horizontal
          aria-hidden
          scrollEnabled={false}
          showsHorizontalScrollIndicator={false}
          style={StyleSheet.absoluteFill}
        >
          {slides.map(({ id, image }) => (
            <View key={id} style={{ width }}>
              <Image source={image} resizeMethod="resize" resizeMode="cover" style={styles.picture} />
            </View>
          ))}
        </ScrollView>
        <LinearGradient
          colors={['rgba(30, 58, 138, 0.78)', 'rgba(55, 48, 163, 0.78)']}
          start={{ x: 0, y: 0 }}
          end={{ x: 1, y: 1 }}
          style={[StyleSheet.absoluteFill, styles.overlay]}
        >
          <Circles places={CIRCLES} />
        </LinearGradient>

        <Animated.View style={[styles.school, first]}>
          <SchoolLogo uri={texts.logoUrl} name={schoolName} size={56} />
          <View style={styles.badge}>
            <IconWords icon={CircleCheck} tint="#86EFAC" gap="xs" size="sm" strong>
              {texts.appName || 'Kelvra School'}
            </IconWords>
          </View>
          <Words centred heading size="3xl" bold>
            {schoolName}
          </Words>
          <Words centred style={{ lineHeight: 21 }}>
            {texts.description ||
              'Nurturing young minds with excellence in academics, character, and holistic development.'}
          </Words>
          <Line wrap style={{ justifyContent: 'center' }}>
            <Stars />
            <Words centred size="sm">
              4.9 · Trusted by 2,400+ parents
            </Words>
          </Line>
        </Animated.View>

        <Animated.View style={{ gap: Spacing.xs, ...second }}>
          <Words centred size="xl" bold>
            {slide?.title}
          </Words>
          {slide?.subtitle ? (
            <Words centred size="sm">
              {slide.subtitle}
            </Words>
          ) : null}
        </Animated.View>
        <View aria-hidden style={styles.dots}>
          {slides.map(({ id }, index) => (
            <View key={id} style={[styles.dot, index === current && styles.currentDot]} />
          ))}
        </View>

        <Animated.View style={[styles.actions, second]}>
          <Button
            label="Parent Sign In"
            icon={LogIn}
            look="plain"
            onPress={onSignIn}
            style={{ ...styles.action, backgroundColor: Colors.surface }}
          />
          <Button
            label="Explore School"
            icon={ChevronDown}
            look="outlined"
            color={Colors.textOnPrimary}
            onPress={onExplore}
            style={styles.action}
          />
          {onEnquire ? (
            <Button
              label="Admission Enquiry"
              icon={FileText}
              look="outlined"
              color={Colors.textOnPrimary}
              onPress={onEnquire}
              style={{ ...styles.action, flexBasis: '100%' }}
            />
          ) : null}
        </Animated.View>
      </View>
    </Palette>
  );
}

/**
 * `styles.overlay` clips what reaches past the edges of the veil.
 */
const CIRCLES = [
  { size: 260, top: -80, right: -90 },
  { size: 180, bottom: 60, left: -80 },
  { size: 90, top: '46%', right: 24 },
] as const;

/**
 * Both `action` buttons grow to share a row, while the enquiry button asks for the full width and
 * so wraps onto its own. `currentDot` comes after `dot` in the style list, so its width of 22 wins
 * over 6.
 */
const styles = StyleSheet.create({
  hero: {
    justifyContent: 'space-between',
    gap: Spacing.lg,
    paddingHorizontal: Spacing.lg,
    paddingBottom: Spacing['2xl'],
    overflow: 'hidden',
    backgroundColor: '#1E3A8A',
  },
  picture: { width: '100%', height: '100%' },
  overlay: { overflow: 'hidden' },
  school: { alignItems: 'center', gap: Spacing.md },
  badge: {
    paddingHorizontal: Spacing.md,
    paddingVertical: 5,
    borderRadius: Radius.full,
    backgroundColor: 'rgba(15, 23, 42, 0.3)',
  },
  dots: { flexDirection: 'row', justifyContent: 'center', gap: 6 },
  dot: { width: 6, height: 6, borderRadius: 3, backgroundColor: 'rgba(255, 255, 255, 0.5)' },
  currentDot: { width: 22, backgroundColor: Colors.textOnPrimary },
  actions: { flexDirection: 'row', flexWrap: 'wrap', gap: Spacing.sm },
  action: { flexGrow: 1, paddingHorizontal: Spacing.sm },
});
