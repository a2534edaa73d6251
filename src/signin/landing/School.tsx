/*
 * Draws the chapters in which the school presents itself: figures, description, activities,
 * features, photos and testimonials. The lists come from `content`, which `listOf` and `galleryOf`
 * turn into entries with ids, using the built-in lists where the school has none. A field that a
 * school left out is simply missing from its entry, which is why colours get defaults on the way.
 * `About` differs, as it takes ready texts and falls back text by text. Cards and photos that
 * depend on the screen take their size from `usePageWidth`.
 */
import { LinearGradient } from 'expo-linear-gradient';
import Check from 'lucide-react-native/icons/check';
import MapPin from 'lucide-react-native/icons/map-pin';
import type { ReactNode } from 'react';
import { Image, type ImageSourcePropType, View } from 'react-native';
import { Card, Column, Line } from '@/ui/Card';
import { IconWords } from '@/ui/IconWords';
import { usePageWidth } from '@/ui/pageEnd';
import { Colors, Radius, Spacing, Tones, tint } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { ACTIVITIES, CAMPUS, FEATURES, PLACE, STATS, TESTIMONIALS } from './content';
import { galleryOf, isColor, listOf } from './items';
import { Chapter, IconTile, Row, Stars } from './parts';

/**
 * Unknown on purpose, since a school may have written anything here. `listOf` and `galleryOf`
 * check it at run time, so the components never read its fields themselves.
 */
type Content = { content: unknown };

/** A colour with an opacity. If the school has not written it as "#RRGGBB", the surface's colour takes its place. */
const shade = (color: string | undefined, alpha: string) => (isColor(color) ? tint(color, alpha) : Colors.surface);

export function SchoolFigures({ content }: Content) {
  // Without a list of the school's own these are the four built-in figures. A list that the school
  // saved as empty stays empty, and then the whole row is left out, padding included.
  const figures = listOf(content, 'stats', STATS);
  if (!figures.length) return null;
  return (
    <View style={{ paddingHorizontal: Spacing.base }}>
      <Row>
        {figures.map(({ id, icon, color = '', bg, value, label }) => (
          <View key={id} style={{ ...tile, ...figure, backgroundColor: bg }}>
            <IconTile icon={icon} color={color} bg={shade(color, '25')} size={36} />
            <Words size="md" bold centred lines={1} adjustsFontSizeToFit color={color}>
              {value}
            </Words>
            <Words size="xs" quiet centred lines={2}>
              {label}
            </Words>
          </View>
        ))}
      </Row>
    </View>
  );
}

/**
 * Shared by the figures and the activities. `as const` keeps `'center'` a literal, which the style
 * types require.
 */
const tile = { alignItems: 'center', borderRadius: Radius.lg } as const;
// Four figures fill the width of a small phone.
const figure = { flexGrow: 1, flexBasis: 73, gap: Spacing.xs, paddingVertical: Spacing.md, paddingHorizontal: 2 };

/** A photo whose lower half grows dark, so that a label can be read on it. */
const DarkPhoto = ({
  source,
  width,
  children,
}: {
  /**
   * Either a bundled picture or an object with a `uri`, as `galleryOf` returns both kinds.
   */
  source: ImageSourcePropType;
  /**
   * With a width, as in the gallery, the photo is 170 high. Without one it fills its container and
   * is 190 high.
   */
  width?: number;
  /**
   * Drawn after the photo and the gradient, so they lie on top of both. `About` places its label
   * absolutely, measured from the edges of this photo.
   */
  children?: ReactNode;
}) => (
  <View
    style={{
      width,
      height: width ? 170 : 190,
      borderRadius: Radius.xl,
      overflow: 'hidden',
      backgroundColor: Colors.skeleton,
    }}
  >
    <Image source={source} resizeMethod="resize" resizeMode="cover" style={{ width: '100%', height: '100%' }} />
    <LinearGradient
      colors={['transparent', 'rgba(15, 23, 42, 0.6)']}
      style={{ position: 'absolute', right: 0, bottom: 0, left: 0, height: '50%' }}
    />
    {children}
  </View>
);

/**
 * Shown for every school, whatever its texts say. Each tag is also its React key, so no tag may
 * appear twice.
 */
const TAGS = ['CBSE Board', 'Co-Education', 'Smart Classes', 'ISO Certified'];
/**
 * The common base of the place label and the tags. It has to be spread first, because the place
 * label then overrides its radius and background.
 */
const label = { paddingVertical: 5, borderRadius: Radius.sm, backgroundColor: Colors.primaryLight };

/**
 * The fallbacks use `||` and not `??`, because `textsOf` turns a missing value such as null into
 * an empty text, which `??` would keep. Tagline and description fall back separately, so a school
 * may write just one of them.
 */
export const About = ({ texts }: { texts: Record<string, string> }) => (
  <Chapter title="About Our School">
    <DarkPhoto source={CAMPUS}>
      <View
        style={{
          ...label,
          position: 'absolute',
          bottom: Spacing.md,
          left: Spacing.md,
          paddingHorizontal: Spacing.md,
          borderRadius: Radius.full,
          backgroundColor: 'rgba(15, 23, 42, 0.7)',
        }}
      >
        <IconWords icon={MapPin} gap="xs" size="sm" strong color={Colors.textOnPrimary}>
          {PLACE}
        </IconWords>
      </View>
    </DarkPhoto>
    <Card framed>
      <Words size="lg" bold>
        {texts.tagline || 'A Legacy of Excellence'}
      </Words>
      <Words quiet style={{ lineHeight: 22 }}>
        {texts.description ||
          'Kelvra International School has been shaping futures with a nurturing environment that blends rigorous academics with holistic development across sports, arts, technology, and leadership.'}
      </Words>
      <Line wrap style={{ marginTop: Spacing.xs }}>
        {TAGS.map((tag) => (
          <View key={tag} style={{ ...label, paddingHorizontal: Spacing.sm }}>
            <IconWords icon={Check} gap="xs" size="sm" strong color={Colors.primary}>
              {tag}
            </IconWords>
          </View>
        ))}
      </Line>
    </Card>
  </Chapter>
);

/**
 * The missing colour becomes an empty text, for which `shade` returns the surface's colour. For a
 * colour such as "#DB2777" the icon's square gets "#DB277722", an opacity of 34/255 or about 13%.
 */
export const Activities = ({ content }: Content) => (
  <Chapter title="School Activities" line="45+ clubs and sports programmes">
    <Row>
      {listOf(content, 'activities', ACTIVITIES).map(({ id, icon, color = '', bg, name }) => (
        <View
          key={id}
          style={{ ...tile, minWidth: 104, maxWidth: 200, gap: Spacing.sm, padding: Spacing.md, backgroundColor: bg }}
        >
          <IconTile icon={icon} color={color} bg={shade(color, '22')} size={44} />
          <Words size="sm" bold centred color={color}>
            {name}
          </Words>
        </View>
      ))}
    </Row>
  </Chapter>
);

export function Features({ content }: Content) {
  // Two cards share a row. The 44 taken off must cover the side paddings of the `Chapter` and the
  // gap between the cards; if it is too small, the second card wraps and leaves a single column.
  // At a width of 390 each card is (390 − 44) / 2 = 173 wide.
  const width = usePageWidth();
  return (
    <LinearGradient colors={[Colors.infoLight, Tones.blue.bg]} style={{ paddingVertical: Spacing['2xl'] }}>
      <Chapter
        title={'Everything for Parents,\nRight in Your Pocket'}
        line="The Kelvra School app gives parents complete visibility and control over their child's education."
      >
        <View style={{ flexDirection: 'row', flexWrap: 'wrap', gap: Spacing.md }}>
          {listOf(content, 'features', FEATURES).map(({ id, icon, color = '', bg = '', title, desc }) => (
            <Card key={id} framed style={{ width: (width - 44) / 2, padding: Spacing.md }}>
              <IconTile icon={icon} color={color} bg={bg} size={44} />
              <Words bold>{title}</Words>
              <Words size="sm" quiet style={{ lineHeight: 17 }}>
                {desc}
              </Words>
            </Card>
          ))}
        </View>
      </Chapter>
    </LinearGradient>
  );
}

export function Gallery({ content }: Content) {
  // Each photo takes 65% of the page, for example 253.5 of 390, so that part of the next one shows
  // and invites scrolling. The row always has photos, since `galleryOf` falls back to the bundled
  // ones when no entry has an address.
  const width = usePageWidth();
  return (
    <Chapter title="Life at Kelvra School" line="A vibrant campus community">
      <Row>
        {galleryOf(content).map(({ id, image }) => (
          <DarkPhoto key={id} source={image} width={width * 0.65} />
        ))}
      </Row>
    </Chapter>
  );
}

/**
 * The initials are a field of their own and aren't worked out from the name. They are hidden from
 * screen readers, which read the name beside them. `Stars` draws five stars every time, as an
 * entry has no rating. The quotation marks are added here, so a text should come without them.
 */
export const Testimonials = ({ content }: Content) => (
  <Chapter title="What Parents Say" line="Real stories from our community">
    {listOf(content, 'testimonials', TESTIMONIALS).map(({ id, initials, color = '', bg, name, role, text }) => (
      <Card key={id} framed style={{ gap: Spacing.md }}>
        <Line gap="md">
          <View
            aria-hidden
            style={{
              width: 44,
              height: 44,
              alignItems: 'center',
              justifyContent: 'center',
              borderRadius: Radius.md,
              backgroundColor: bg,
            }}
          >
            <Words size="md" bold color={color}>
              {initials}
            </Words>
          </View>
          <Column gap={0}>
            <Words bold>{name}</Words>
            <Words size="sm" quiet>
              {role}
            </Words>
          </Column>
          <Stars size={12} />
        </Line>
        <Words quiet style={{ lineHeight: 22, fontStyle: 'italic' }}>{`"${text}"`}</Words>
      </Card>
    ))}
  </Chapter>
);
