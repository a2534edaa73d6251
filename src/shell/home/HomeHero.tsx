import { View, type ViewStyle } from 'react-native';
import { type Gradient, RoleGradient } from '@/common/RoleGradient';
import type { Icon } from '@/ui/Button';
import { Line } from '@/ui/Card';
import { Colors, Radius, Shadow, Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';

type HomeHeroProps = {
  gradient: Gradient;
  pill: { icon: Icon; text: string };
  /** Shown at the right, in the line of the pill. */
  right?: string | number | null;
  title: string;
  line: string;
  /** Keeps room for two lines, so that nothing moves when an answer makes the text longer. */
  roomy?: boolean;
  /** A few letters that are shown in a circle beside the title. */
  badge?: string;
  /** The colour of the light in the corner. It is amber on most cards, and white on violet cards, where amber would look brown. */
  glow?: string;
};

/** The large card at the top of a home, in the role's colours, with what matters now, such as the next lesson. */
export const HomeHero = ({
  gradient,
  pill: { icon: Picture, text },
  right,
  title,
  line,
  roomy,
  badge,
  glow = 'rgba(251, 191, 36, 0.25)',
}: HomeHeroProps) => (
  <RoleGradient colors={gradient} style={{ ...Shadow.lg, gap: Spacing.md, borderRadius: Radius.xl }}>
    <View style={{ ...corner, backgroundColor: glow, boxShadow: `0 0 40px 30px ${glow}` }} />
    <Line apart>
      <Line style={shade}>
        <View>
          <Picture size={14} color={INK} />
        </View>
        <Words size="xs" bold lines={2} color={INK}>
          {text}
        </Words>
      </Line>
      {right ? (
        <View style={shade}>
          <Words bold color={INK}>
            {right}
          </Words>
        </View>
      ) : null}
    </Line>
    <Line gap="md" style={{ minHeight: 36 }}>
      <Words size="2xl" bold lines={3} color={INK} style={{ minWidth: 0 }}>
        {title}
      </Words>
      {badge ? (
        <View aria-hidden style={{ ...shade, minWidth: 36, height: 36, justifyContent: 'center' }}>
          <Words size="sm" bold color={INK}>
            {badge}
          </Words>
        </View>
      ) : null}
    </Line>
    <Words color={INK} style={{ minHeight: roomy ? 40 : undefined, lineHeight: 20 }}>
      {line}
    </Words>
  </RoleGradient>
);

const INK = Colors.textOnPrimary;

const shade: ViewStyle = {
  flexShrink: 1,
  minHeight: 32,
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
