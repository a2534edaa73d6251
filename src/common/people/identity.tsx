import { LinearGradient } from 'expo-linear-gradient';
import type { ReactNode } from 'react';
import { View } from 'react-native';
import { Card } from '@/ui/Card';
import { Photo } from '@/ui/Photo';
import { Pill } from '@/ui/Pill';
import { useScreenColors } from '@/ui/palette';
import { Colors, Radius, Shadow, Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';

type IdentityCardProps = {
  initials: string;
  name: string;
  badge?: string;
  line?: string;
  /** Puts the badge below the line instead of above it. */
  badgeLast?: boolean;
  /** Writes the initials in the role's colour on a light background, instead of in white on the role's colour. */
  pale?: boolean;
};

/** A white card with the person who is signed in. */
export function IdentityCard({ initials, name, badge, line, badgeLast = false, pale = false }: IdentityCardProps) {
  const { primary, light } = useScreenColors();
  const role = badge ? <Pill text={badge} colors={[light, primary]} style={pill} /> : null;
  const [ink, ground] = pale ? [primary, light] : [Colors.textOnPrimary, primary];
  return (
    <Card style={card}>
      <Avatar initials={initials} color={ink} background={ground} ring={light} />
      <Words heading size="xl" bold centred style={wide}>
        {name}
      </Words>
      {badgeLast ? null : role}
      {line ? (
        <Words quiet centred style={wide}>
          {line}
        </Words>
      ) : null}
      {badgeLast ? role : null}
    </Card>
  );
}

type GradientCardProps = {
  initials: string;
  name: string;
  line?: string;
  /** Makes the card a band over the whole width, for the top of a page. */
  band?: boolean;
  children?: ReactNode;
};

/** A card in the role's colours with the person who is signed in. */
export function GradientCard({ initials, name, line, band = false, children }: GradientCardProps) {
  const { primary, light, gradient } = useScreenColors();
  return (
    <LinearGradient
      colors={gradient}
      start={{ x: 0, y: 0 }}
      end={{ x: 1, y: 1 }}
      style={{ ...Shadow.md, ...card, ...(band && edgeToEdge) }}
    >
      <Avatar initials={initials} color={primary} background={Colors.surface} ring={light} />
      <Words heading size="xl" bold centred color={Colors.textOnPrimary} style={wide}>
        {name}
      </Words>
      {line ? (
        <Words centred color={Colors.textOnPrimary} style={wide}>
          {line}
        </Words>
      ) : null}
      {children}
    </LinearGradient>
  );
}

type AvatarProps = { initials: string; color: string; background: string; ring: string };

const Avatar = ({ ring, ...letters }: AvatarProps) => (
  <View style={{ padding: 4, borderRadius: 40, backgroundColor: ring }}>
    <Photo size={72} {...letters} />
  </View>
);

const card = { alignItems: 'center', gap: Spacing.sm, padding: Spacing.lg, borderRadius: Radius.xl } as const;
const edgeToEdge = {
  margin: -Spacing.base,
  marginBottom: 0,
  borderTopLeftRadius: 0,
  borderTopRightRadius: 0,
} as const;
// Texts are as wide as the card, so that a long word wraps inside it.
const wide = { alignSelf: 'stretch' } as const;
const pill = { paddingHorizontal: Spacing.md, paddingVertical: Spacing.xs } as const;
