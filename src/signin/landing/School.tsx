import { LinearGradient } from 'expo-linear-gradient';
import Check from 'lucide-react-native/icons/check';
import MapPin from 'lucide-react-native/icons/map-pin';
import type { ReactNode } from 'react';
import { Image, type ImageSourcePropType, StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { Colors, FontSize, FontWeight, Radius, Spacing, tint } from '@/ui/tokens';
import { ACTIVITIES, CAMPUS, FEATURES, PLACE, STATS, TESTIMONIALS } from './content';
import { galleryOf, isColor, listOf } from './items';
import { card, IconTile, Row, Section, Stars } from './parts';

type Content = { content: unknown };

/** "#RRGGBB" with an opacity; nothing for a colour that the school has written in another form. */
const shade = (color: string | undefined, alpha: string) => (isColor(color) ? tint(color, alpha) : Colors.surface);

export function Figures({ content }: Content) {
  const figures = listOf(content, 'stats', STATS);
  if (!figures.length) return null;
  return (
    <View style={{ paddingHorizontal: Spacing.base }}>
      <Row>
        {figures.map(({ id, icon, color = '', bg, value, label }) => (
          <View key={id} style={[styles.figure, { backgroundColor: bg }]}>
            <IconTile icon={icon} color={color} bg={shade(color, '25')} size={36} />
            <Text numberOfLines={1} adjustsFontSizeToFit style={[styles.value, { color }]}>
              {value}
            </Text>
            <Text numberOfLines={2} style={styles.label}>
              {label}
            </Text>
          </View>
        ))}
      </Row>
    </View>
  );
}

/** A photo that grows dark towards its foot. */
const Photo = ({ source, width, children }: { source: ImageSourcePropType; width?: number; children?: ReactNode }) => (
  <View style={[styles.photo, { width, height: width ? 170 : 190 }]}>
    <Image source={source} resizeMode="cover" style={{ width: '100%', height: '100%' }} />
    <LinearGradient colors={['transparent', 'rgba(15, 23, 42, 0.6)']} style={styles.dusk} />
    {children}
  </View>
);

const TAGS = ['CBSE Board', 'Co-Education', 'Smart Classes', 'ISO Certified'];

export const About = ({ texts }: { texts: Record<string, string> }) => (
  <Section title="About Our School">
    <Photo source={CAMPUS}>
      <View style={styles.place}>
        <MapPin size={14} color={Colors.textOnPrimary} />
        <Text style={styles.placeText}>{PLACE}</Text>
      </View>
    </Photo>
    <View style={[card, styles.about]}>
      <Text style={styles.heading}>{texts.tagline || 'A Legacy of Excellence'}</Text>
      <Text style={styles.text}>
        {texts.description ||
          'Kelvra International School has been shaping futures with a nurturing environment that blends rigorous academics with holistic development across sports, arts, technology, and leadership.'}
      </Text>
      <View style={styles.tags}>
        {TAGS.map((tag) => (
          <View key={tag} style={styles.tag}>
            <Check size={13} color={Colors.primary} />
            <Text style={styles.tagText}>{tag}</Text>
          </View>
        ))}
      </View>
    </View>
  </Section>
);

export const Activities = ({ content }: Content) => (
  <Section title="School Activities" line="45+ clubs and sports programmes">
    <Row>
      {listOf(content, 'activities', ACTIVITIES).map(({ id, icon, color = '', bg, name }) => (
        <View key={id} style={[styles.activity, { backgroundColor: bg }]}>
          <IconTile icon={icon} color={color} bg={shade(color, '22')} size={44} />
          <Text style={[styles.activityName, { color }]}>{name}</Text>
        </View>
      ))}
    </Row>
  </Section>
);

export function Features({ content }: Content) {
  const { width } = useWindowDimensions();
  return (
    <LinearGradient colors={['#EFF6FF', '#DBEAFE']} style={{ paddingVertical: Spacing['2xl'] }}>
      <Section
        title={'Everything for Parents,\nRight in Your Pocket'}
        line="The Kelvra School app gives parents complete visibility and control over their child's education."
      >
        <View style={styles.grid}>
          {listOf(content, 'features', FEATURES).map(({ id, icon, color = '', bg = '', title, desc }) => (
            <View key={id} style={[card, styles.feature, { width: (width - 44) / 2 }]}>
              <IconTile icon={icon} color={color} bg={bg} size={44} />
              <Text style={styles.name}>{title}</Text>
              <Text style={styles.small}>{desc}</Text>
            </View>
          ))}
        </View>
      </Section>
    </LinearGradient>
  );
}

export function Gallery({ content }: Content) {
  const { width } = useWindowDimensions();
  return (
    <Section title="Life at Kelvra School" line="A vibrant campus community">
      <Row>
        {galleryOf(content).map(({ id, image }) => (
          <Photo key={id} source={image} width={width * 0.65} />
        ))}
      </Row>
    </Section>
  );
}

export const Testimonials = ({ content }: Content) => (
  <Section title="What Parents Say" line="Real stories from our community">
    {listOf(content, 'testimonials', TESTIMONIALS).map(({ id, initials, color = '', bg, name, role, text }) => (
      <View key={id} style={[card, styles.testimonial]}>
        <View style={styles.person}>
          <View aria-hidden style={[styles.initials, { backgroundColor: bg }]}>
            <Text style={{ fontSize: FontSize.md, fontWeight: FontWeight.bold, color }}>{initials}</Text>
          </View>
          <View style={{ flex: 1 }}>
            <Text style={styles.name}>{name}</Text>
            <Text style={styles.small}>{role}</Text>
          </View>
          <Stars size={12} />
        </View>
        <Text style={[styles.text, { fontStyle: 'italic' }]}>{`"${text}"`}</Text>
      </View>
    ))}
  </Section>
);

const styles = StyleSheet.create({
  // Four of them fill the width of a small phone.
  figure: {
    flexGrow: 1,
    flexBasis: 73,
    alignItems: 'center',
    gap: 4,
    paddingVertical: Spacing.md,
    paddingHorizontal: 2,
    borderRadius: Radius.lg,
  },
  value: { fontSize: FontSize.md, fontWeight: FontWeight.extraBold, textAlign: 'center' },
  label: { fontSize: FontSize.xs, textAlign: 'center', color: Colors.textSecondary },
  photo: { borderRadius: Radius.xl, overflow: 'hidden', backgroundColor: Colors.skeleton },
  dusk: { position: 'absolute', right: 0, bottom: 0, left: 0, height: '50%' },
  place: {
    position: 'absolute',
    bottom: Spacing.md,
    left: Spacing.md,
    flexDirection: 'row',
    alignItems: 'center',
    gap: Spacing.xs,
    paddingHorizontal: Spacing.md,
    paddingVertical: 5,
    borderRadius: Radius.full,
    backgroundColor: 'rgba(15, 23, 42, 0.7)',
  },
  placeText: { fontSize: FontSize.sm, fontWeight: FontWeight.semibold, color: Colors.textOnPrimary },
  about: { gap: Spacing.sm, padding: Spacing.base },
  heading: { fontSize: FontSize.lg, fontWeight: FontWeight.bold, color: Colors.text },
  text: { fontSize: FontSize.base, lineHeight: 22, color: Colors.textSecondary },
  tags: { flexDirection: 'row', flexWrap: 'wrap', gap: Spacing.sm, marginTop: Spacing.xs },
  tag: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: Spacing.xs,
    paddingHorizontal: Spacing.sm,
    paddingVertical: 5,
    borderRadius: Radius.sm,
    backgroundColor: Colors.primaryLight,
  },
  tagText: { fontSize: FontSize.sm, fontWeight: FontWeight.semibold, color: Colors.primary },
  activity: {
    minWidth: 104,
    maxWidth: 200,
    alignItems: 'center',
    gap: Spacing.sm,
    padding: Spacing.md,
    borderRadius: Radius.lg,
  },
  activityName: { fontSize: FontSize.sm, fontWeight: FontWeight.bold, textAlign: 'center' },
  grid: { flexDirection: 'row', flexWrap: 'wrap', gap: Spacing.md },
  feature: { gap: Spacing.sm, padding: Spacing.md },
  name: { fontSize: FontSize.base, fontWeight: FontWeight.bold, color: Colors.text },
  small: { fontSize: FontSize.sm, lineHeight: 17, color: Colors.textSecondary },
  testimonial: { gap: Spacing.md, padding: Spacing.base },
  person: { flexDirection: 'row', alignItems: 'center', gap: Spacing.md },
  initials: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center', borderRadius: Radius.md },
});
