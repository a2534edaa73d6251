import { LinearGradient } from 'expo-linear-gradient';
import type { ReactNode } from 'react';
import { Text, View, type ViewStyle } from 'react-native';
import type { Icon } from '@/ui/Button';
import { Colors, FontSize, FontWeight, Radius, Shadow, Spacing } from '@/ui/tokens';

type HomeHeroProps = {
  gradient: Gradient;
  pill: { icon: Icon; text: string };
  /** At the other end of the pill's line. */
  right?: string | number | null;
  title: string;
  line: string;
  /** A few letters in a circle beside the title. */
  badge?: string;
  /** The light in the corner: amber for the warm and the green cards, white for the violet ones, which amber would muddy. */
  glow?: string;
};

/** The one thing that matters now, in the role's colours. */
export const HomeHero = ({
  gradient,
  pill: { icon: Picture, text },
  right,
  title,
  line,
  badge,
  glow = 'rgba(251, 191, 36, 0.25)',
}: HomeHeroProps) => (
  <RoleGradient colors={gradient} style={{ ...Shadow.lg, gap: Spacing.md, borderRadius: Radius.xl }}>
    <View style={{ ...corner, backgroundColor: glow, boxShadow: `0 0 40px 30px ${glow}` }} />
    <View style={{ flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: Spacing.sm }}>
      <View style={shade}>
        <View>
          <Picture size={14} color={INK} />
        </View>
        <Text
          numberOfLines={2}
          style={{ flexShrink: 1, fontSize: FontSize.xs, fontWeight: FontWeight.bold, color: INK }}
        >
          {text}
        </Text>
      </View>
      {right ? (
        <View style={shade}>
          <Text style={{ fontSize: FontSize.base, fontWeight: FontWeight.bold, color: INK }}>{right}</Text>
        </View>
      ) : null}
    </View>
    <View style={{ flexDirection: 'row', alignItems: 'center', gap: Spacing.md }}>
      <Text
        numberOfLines={3}
        style={{ flexShrink: 1, minWidth: 0, fontSize: FontSize['2xl'], fontWeight: FontWeight.extraBold, color: INK }}
      >
        {title}
      </Text>
      {badge ? (
        <View aria-hidden style={{ ...shade, minWidth: 36, height: 36, justifyContent: 'center' }}>
          <Text style={{ fontSize: FontSize.sm, fontWeight: FontWeight.bold, color: INK }}>{badge}</Text>
        </View>
      ) : null}
    </View>
    <Text style={{ fontSize: FontSize.base, lineHeight: 20, color: INK }}>{line}</Text>
  </RoleGradient>
);

const INK = Colors.textOnPrimary;

const shade: ViewStyle = {
  flexShrink: 1,
  flexDirection: 'row',
  alignItems: 'center',
  gap: 6,
  paddingHorizontal: 10,
  paddingVertical: 6,
  borderRadius: Radius.full,
  backgroundColor: 'rgba(2, 6, 23, 0.36)',
};

export const WHITE_GLOW = 'rgba(255, 255, 255, 0.12)';

const corner: ViewStyle = {
  position: 'absolute',
  top: -30,
  right: -30,
  width: 80,
  height: 80,
  borderRadius: 40,
};

type Gradient = readonly [string, string, ...string[]];

/** The role's colours from corner to corner. They darken downwards, where white text would be hard to read on the lighter ones. */
export const RoleGradient = ({ colors, style, children }: RoleGradientProps) => (
  <LinearGradient
    colors={colors}
    start={{ x: 0, y: 0 }}
    end={{ x: 1, y: 1 }}
    style={{ padding: Spacing.lg, overflow: 'hidden', ...style }}
  >
    <LinearGradient
      colors={['rgba(2, 6, 23, 0)', 'rgba(2, 6, 23, 0.42)']}
      locations={[0, 0.35]}
      style={{ position: 'absolute', top: 0, right: 0, bottom: 0, left: 0 }}
    />
    {children}
  </LinearGradient>
);
type RoleGradientProps = { colors: Gradient; style: ViewStyle; children: ReactNode };
