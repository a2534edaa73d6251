import { LinearGradient } from 'expo-linear-gradient';
import { Text, View } from 'react-native';
import type { Icon } from '@/ui/Button';
import { FontSize, FontWeight, Radius, Shadow, Spacing } from '@/ui/tokens';

type HomeHeroProps = {
  gradient: readonly [string, string, ...string[]];
  pill: { icon: Icon; text: string };
  /** At the right of the pill. */
  right?: string | number | null;
  title: string;
  line: string;
  /** A few letters in a circle beside the title. */
  badge?: string;
};

/** The one thing that matters now, in the role's colours. */
export function HomeHero({ gradient, pill: { icon: Picture, text }, right, title, line, badge }: HomeHeroProps) {
  return (
    <LinearGradient
      colors={gradient}
      start={{ x: 0, y: 0 }}
      end={{ x: 1, y: 1 }}
      style={{ ...Shadow.lg, gap: Spacing.md, padding: Spacing.lg, borderRadius: Radius.xl, overflow: 'hidden' }}
    >
      <View style={{ flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: Spacing.sm }}>
        <View
          style={{
            flexShrink: 1,
            flexDirection: 'row',
            alignItems: 'center',
            gap: 6,
            paddingHorizontal: 10,
            paddingVertical: 6,
            borderRadius: Radius.full,
            backgroundColor: 'rgba(15, 23, 42, 0.35)',
          }}
        >
          <Picture size={14} color={INK} />
          <Text
            numberOfLines={2}
            style={{ flexShrink: 1, fontSize: FontSize.xs, fontWeight: FontWeight.bold, color: INK }}
          >
            {text}
          </Text>
        </View>
        {right ? <Text style={{ fontSize: FontSize.md, fontWeight: FontWeight.bold, color: INK }}>{right}</Text> : null}
      </View>
      <View style={{ flexDirection: 'row', alignItems: 'center', gap: Spacing.md }}>
        <Text
          numberOfLines={2}
          style={{ flexShrink: 1, fontSize: FontSize['2xl'], fontWeight: FontWeight.extraBold, color: INK }}
        >
          {title}
        </Text>
        {badge ? (
          <View
            aria-hidden
            style={{
              minWidth: 36,
              height: 36,
              alignItems: 'center',
              justifyContent: 'center',
              borderRadius: 18,
              backgroundColor: 'rgba(15, 23, 42, 0.35)',
            }}
          >
            <Text style={{ fontSize: FontSize.sm, fontWeight: FontWeight.bold, color: INK }}>{badge}</Text>
          </View>
        ) : null}
      </View>
      <Text style={{ fontSize: FontSize.base, lineHeight: 20, color: INK }}>{line}</Text>
    </LinearGradient>
  );
}
const INK = '#FFFFFF';
