/*
 * Fills the screen with a gradient, two drifting circles and a centred block of text whose wording
 * the caller may replace. `useMotion` creates three animated values, starts moving them after the
 * page mounts and stops them when it unmounts. The component binds those values to styles, so the
 * motion goes on without rendering the page again. `IOTScreen` is the same page with the default
 * texts.
 */
import { LinearGradient } from 'expo-linear-gradient';
import { StatusBar } from 'expo-status-bar';
import Bell from 'lucide-react-native/icons/bell';
import Zap from 'lucide-react-native/icons/zap';
import { useEffect, useState } from 'react';
import { Animated, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { inBrowser } from '@/platform/browser';
import { Button } from '@/ui/Button';
import { Colors, Radius, Shadow, Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';

type ComingSoonProps = { launchDate?: string; title?: string; description?: string };

/** Announces a feature that is still to be built. */
export function ComingSoon({
  launchDate = 'Coming Soon',
  title = 'Amazing Feature',
  description = "We're working hard to bring you something extraordinary. Stay tuned!",
}: ComingSoonProps) {
  // The insets are added to the normal padding and don't replace it, so a bottom inset of 34 gives
  // `Spacing.xl + 34`.
  const { bottom, left, right } = useSafeAreaInsets();
  const { entrance, floating, pulse } = useMotion();
  // Both circles share this one `floating` value, so they rise and sink together.
  const shape = { position: 'absolute', backgroundColor: WHITE(0.08), transform: [{ translateY: floating }] } as const;
  return (
    <LinearGradient
      colors={[Colors.primary, Colors.secondary, '#818CF8']}
      start={{ x: 0, y: 0 }}
      end={{ x: 1, y: 1 }}
      style={{
        flex: 1,
        alignItems: 'center',
        justifyContent: 'center',
        overflow: 'hidden',
        padding: Spacing.xl,
        paddingBottom: Spacing.xl + bottom,
        paddingLeft: Spacing.xl + left,
        paddingRight: Spacing.xl + right,
      }}
    >
      <StatusBar style="light" />
      <Animated.View style={{ ...shape, top: -40, right: -50, width: 180, height: 180, borderRadius: 90 }} />
      <Animated.View style={{ ...shape, bottom: -30, left: -40, width: 120, height: 120, borderRadius: 60 }} />
      <Animated.View
        style={{
          width: '100%',
          maxWidth: 340,
          alignItems: 'center',
          gap: Spacing.base,
          opacity: entrance,
          transform: [{ translateY: entrance.interpolate({ inputRange: [0, 1], outputRange: [40, 0] }) }],
        }}
      >
        <Animated.View style={{ transform: [{ scale: pulse }] }}>
          <LinearGradient colors={[WHITE(0.4), WHITE(0.15)]} style={badge}>
            <Zap size={36} color={Colors.textOnPrimary} />
          </LinearGradient>
        </Animated.View>
        <View style={launch}>
          <Words size="sm" strong color={Colors.textOnPrimary}>
            {launchDate}
          </Words>
        </View>
        <Words heading size="2xl" bold centred color={Colors.textOnPrimary}>
          {title}
        </Words>
        <Words centred color={WHITE(0.82)} style={{ lineHeight: 21 }}>
          {description}
        </Words>
        {/* This button does nothing yet. */}
        <Button
          look="outlined"
          label="Notify Me"
          icon={Bell}
          onPress={() => {}}
          style={{ ...Shadow.lg, borderWidth: 0, borderRadius: Radius.full, backgroundColor: Colors.surface }}
        />
      </Animated.View>
    </LinearGradient>
  );
}

export const IOTScreen = () => <ComingSoon />;

/** Animates the page: the text rises once, while the shapes float and the badge pulses for as long as the page is open. */
function useMotion() {
  // The state keeps the same three values for the life of the page. If each render created new
  // ones, the styles would jump back to the start while the running animation went on moving the
  // old values.
  const [values] = useState(() => ({
    entrance: new Animated.Value(0),
    floating: new Animated.Value(0),
    pulse: new Animated.Value(1),
  }));
  // `values` keeps its identity, so a new render doesn't restart the motion.
  useEffect(() => {
    const { entrance, floating, pulse } = values;
    // The native driver can move opacity and transforms but not layout, so don't bind these values
    // to a width or a margin. An endless loop that counted as an interaction would hold back work
    // that waits for interactions to end, hence `isInteraction: false`.
    const move = (value: Animated.Value, toValue: number, duration: number) =>
      Animated.timing(value, { toValue, duration, useNativeDriver: !inBrowser, isInteraction: false });
    // Each round ends at `from`, so the next one begins without a jump. `from` must therefore
    // equal the value's start in `useState`. A round lasts twice the duration: `floating` goes
    // from 0 to -12 and back in 5 seconds.
    const swing = (value: Animated.Value, from: number, to: number, duration: number) =>
      Animated.loop(Animated.sequence([move(value, to, duration), move(value, from, duration)]));
    // The entrance ends after 800 ms, but the two loops don't end by themselves, so the whole
    // group runs until the cleanup below stops it.
    const all = Animated.parallel([move(entrance, 1, 800), swing(floating, 0, -12, 2500), swing(pulse, 1, 1.08, 1800)]);
    all.start();
    return () => all.stop();
  }, [values]);
  return values;
}

/**
 * `WHITE(0.3)` gives "rgba(255, 255, 255, 0.3)". It must stay above `badge` and `launch`, which
 * call it while the module loads.
 */
const WHITE = (opacity: number) => `rgba(255, 255, 255, ${opacity})`;
/**
 * The radius is half of the width and height, which makes the badge a circle. Change the three
 * together.
 */
const badge = {
  width: 96,
  height: 96,
  alignItems: 'center',
  justifyContent: 'center',
  borderRadius: 48,
  borderWidth: 1,
  borderColor: WHITE(0.3),
} as const;
const launch = {
  paddingHorizontal: Spacing.base,
  paddingVertical: Spacing.xs,
  borderRadius: Radius.full,
  backgroundColor: WHITE(0.2),
} as const;
