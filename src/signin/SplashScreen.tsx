/*
 * Shows an animated opening picture for about two seconds and then picks the next page. One set of
 * animated values, made by `start`, ties the parts together: `intro` and `pulse` build animations
 * on it, the effect in `SplashScreen` starts them, and the rendered views read it. Timers, not the
 * end of the intro, decide when the picture fades and when `leave` runs, so a slow spring can't
 * hold up the departure.
 */
import Constants from 'expo-constants';
import { LinearGradient } from 'expo-linear-gradient';
import { StatusBar } from 'expo-status-bar';
import { useEffect, useEffectEvent, useState } from 'react';
import { Animated, Easing, Image, StyleSheet } from 'react-native';
import { useAuth } from '@/core/auth';
import { DISPLAY_LANDING } from '@/core/config';
import { currentSegments, startAgainAt } from '@/core/place';
import { homeRoute } from '@/core/roles';
import { plain } from '@/core/storage';
import { Colors, FontWeight, Shadow, Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { Circles } from './Circles';
import { move, native } from './motion';

/** The layout of the splash. It isn't a `Stack`, since a single screen needs none and shows sooner without one. */
export { Slot as SplashLayout } from 'expo-router';

export function SplashRoute() {
  // Nothing waits for this write, so a failing store costs a warning and the splash runs on.
  useEffect(() => {
    plain.setItemAsync('hasSeenSplash', 'true').catch((error) => console.warn('Error marking splash as seen:', error));
  }, []);
  return <SplashScreen />;
}

/**
 * Both times are in milliseconds. The fade begins at 1900 and `leave` runs at 1900 + 260 = 2160,
 * when the fade is due to end.
 */
const SHOWN = 1900;
const FADE = 260;
/**
 * The length of this list sets the number of dots. The delays also serve as React keys, so they
 * must differ from each other.
 */
const DOT_DELAYS = [0, 150, 300];

/**
 * A function, because each mounted splash needs fresh values; shared ones would still hold the end
 * of the last run.
 */
const start = () => ({
  logoScale: new Animated.Value(0.7),
  logo: new Animated.Value(0),
  name: new Animated.Value(0),
  nameOffset: new Animated.Value(14),
  tagline: new Animated.Value(0),
  loader: new Animated.Value(0),
  dots: DOT_DELAYS.map(() => new Animated.Value(0.3)),
  screen: new Animated.Value(1),
});

/**
 * A step waits for everything in the step before it, so the name stays hidden until both the
 * spring and the fade of the logo have ended.
 */
const intro = (at: ReturnType<typeof start>) =>
  Animated.sequence([
    Animated.parallel([
      Animated.spring(at.logoScale, { toValue: 1, tension: 60, friction: 7, ...native }),
      move(at.logo, 1, 500),
    ]),
    Animated.parallel([
      move(at.name, 1, 420),
      Animated.spring(at.nameOffset, { toValue: 0, tension: 70, friction: 9, ...native }),
    ]),
    move(at.tagline, 1, 380),
    move(at.loader, 1, 300),
  ]);

/**
 * The delay lies inside the loop and comes back in every round, so the rounds last 760, 910 and
 * 1060 ms and the dots drift against each other. A round starts and ends at 0.3, so repeating it
 * makes no jump.
 */
const pulse = (dot: Animated.Value, delay: number) => {
  const to = (toValue: number) =>
    Animated.timing(dot, { toValue, duration: 380, easing: Easing.inOut(Easing.ease), ...native });
  return Animated.loop(Animated.sequence([Animated.delay(delay), to(1), to(0.3)]));
};

/** The first screen. After two seconds it leads to the person's home, or without a sign-in to the school's page or the login. */
export function SplashScreen() {
  // React calls `start` for the first render alone, so later renders keep the same values and
  // don't set off the effect below again.
  const [at] = useState(start);
  const { isAuthenticated, userDetails } = useAuth();
  const version = Constants.expoConfig?.version;

  // An effect event reads the sign-in as it stands when the timer fires, without being a
  // dependency. If `isAuthenticated` were one, a sign-in restored after a second would start the
  // splash anew.
  const leave = useEffectEvent(() => {
    // If the stored sign-in was restored meanwhile, the home is open already, though the splash still fades out.
    if ((currentSegments()[0] ?? '(splash)') !== '(splash)') return;
    const publicRoute = DISPLAY_LANDING ? '/landing' : '/auth/login';
    startAgainAt(isAuthenticated ? homeRoute(userDetails?.role) : publicRoute);
  });

  useEffect(() => {
    const running = [intro(at), ...at.dots.map((dot, index) => pulse(dot, DOT_DELAYS[index] ?? 0))];
    // The animations begin one frame later, so that the first picture comes sooner.
    const first = requestAnimationFrame(() => {
      for (const animation of running) animation.start();
    });
    // Built before it is needed, so that the cleanup can stop it along with the others.
    const end = move(at.screen, 0, FADE);
    const timers = [setTimeout(() => end.start(), SHOWN), setTimeout(() => leave(), SHOWN + FADE)];
    // Without this, a splash that is left early would still call `leave` later.
    return () => {
      cancelAnimationFrame(first);
      timers.forEach(clearTimeout);
      for (const animation of [...running, end]) animation.stop();
    };
  }, [at]);

  return (
    <Animated.View style={{ flex: 1, opacity: at.screen }}>
      <StatusBar style="light" />
      <LinearGradient
        colors={[Colors.primaryDark, Colors.primary, Colors.secondary]}
        start={{ x: 0, y: 0 }}
        end={{ x: 1, y: 1 }}
        style={styles.ground}
      >
        <Circles places={CIRCLES} />
        <Animated.View style={{ ...styles.logo, opacity: at.logo, transform: [{ scale: at.logoScale }] }}>
          <Image source={require('../../assets/logo.png')} alt="Kelvra School" style={{ width: 88, height: 88 }} />
        </Animated.View>
        <Animated.View style={{ marginTop: Spacing.xl, opacity: at.name, transform: [{ translateY: at.nameOffset }] }}>
          <Words centred heading size="4xl" style={{ fontWeight: FontWeight.extraBold }} color={Colors.textOnPrimary}>
            Kelvra School
          </Words>
        </Animated.View>
        <Animated.View style={{ marginTop: Spacing.sm, opacity: at.tagline }}>
          <Words centred color="rgba(255, 255, 255, 0.9)">
            Connecting Students, Teachers & Parents
          </Words>
        </Animated.View>
        <Animated.View aria-hidden style={{ ...styles.loader, opacity: at.loader }}>
          {at.dots.map((dot, index) => (
            <Animated.View
              key={DOT_DELAYS[index]}
              style={{
                ...styles.dot,
                opacity: dot,
                transform: [{ scale: dot.interpolate({ inputRange: [0.3, 1], outputRange: [0.8, 1.15] }) }],
              }}
            />
          ))}
        </Animated.View>
        {version ? (
          <Words centred size="sm" color="rgba(255, 255, 255, 0.85)" style={{ position: 'absolute', bottom: 40 }}>
            v{version}
          </Words>
        ) : null}
      </LinearGradient>
    </Animated.View>
  );
}

/**
 * Declared below the component that uses it, which works because it is read at render time, after
 * the whole module has run.
 */
const CIRCLES = [
  { size: 320, top: -110, right: -120 },
  { size: 240, bottom: -70, left: -90 },
  { size: 120, top: '24%', left: -50 },
] as const;

/**
 * The loader is placed absolutely, as the version is, so neither shifts the centred logo and name.
 */
const styles = StyleSheet.create({
  ground: { flex: 1, alignItems: 'center', justifyContent: 'center', padding: Spacing.xl, overflow: 'hidden' },
  logo: { ...Shadow.lg, padding: Spacing.lg, borderRadius: 32, backgroundColor: Colors.surface },
  loader: { position: 'absolute', bottom: 84, flexDirection: 'row', gap: Spacing.sm },
  dot: { width: 8, height: 8, borderRadius: 4, backgroundColor: Colors.textOnPrimary },
});
