// Pieces that several parts of the school's public page share.
import Ionicons from '@expo/vector-icons/Ionicons';
import Star from 'lucide-react-native/icons/star';
import type { ComponentProps, ReactNode } from 'react';
import { View } from 'react-native';
import { ScrollView } from '@/ui/scrolling';
import { Colors, Radius, Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';

type Name = ComponentProps<typeof Ionicons>['name'];
const known = (name: string | undefined): name is Name => Object.hasOwn(Ionicons.glyphMap, name ?? '');

type IconTileProps = { icon: string | undefined; color: string; bg: string; size?: number };
/** An icon in a coloured square. The school may have written its name, so it comes from a font with all icons, and not from a file. */
export const IconTile = ({ icon, color, bg, size = 40 }: IconTileProps) => (
  <View
    style={{
      width: size,
      height: size,
      alignItems: 'center',
      justifyContent: 'center',
      borderRadius: Radius.md,
      backgroundColor: bg,
    }}
  >
    <Ionicons aria-hidden name={known(icon) ? icon : 'ellipse-outline'} size={size / 2} color={color} />
  </View>
);

export const Stars = ({ size = 14 }: { size?: number }) => (
  <View aria-hidden style={{ flexDirection: 'row', gap: 2 }}>
    {['1', '2', '3', '4', '5'].map((star) => (
      <Star key={star} size={size} color={Colors.warning} fill={Colors.warning} />
    ))}
  </View>
);

type ChapterProps = { title: string; line?: string; children: ReactNode };
/** A part of the page. Visitors don't know the school yet, so its title is larger than that of a `Section`, and a line explains it. */
export const Chapter = ({ title, line, children }: ChapterProps) => (
  <View style={{ gap: Spacing.md, paddingHorizontal: Spacing.base }}>
    <View style={{ gap: 2 }}>
      <Words heading size="xl" bold>
        {title}
      </Words>
      {line ? <Words quiet>{line}</Words> : null}
    </View>
    {children}
  </View>
);

/** Cards side by side that scroll sideways. */
export const Row = ({ children }: { children: ReactNode }) => (
  <ScrollView
    horizontal
    showsHorizontalScrollIndicator={false}
    style={{ flexGrow: 0, marginHorizontal: -Spacing.base }}
    contentContainerStyle={{
      flexGrow: 1,
      gap: Spacing.md,
      paddingHorizontal: Spacing.base,
      paddingVertical: Spacing.xs,
    }}
  >
    {children}
  </ScrollView>
);
