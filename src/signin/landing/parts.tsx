// What several parts of the page are made of.
import Ionicons from '@expo/vector-icons/Ionicons';
import Star from 'lucide-react-native/icons/star';
import type { ComponentProps, ReactNode } from 'react';
import { ScrollView, View } from 'react-native';
import { Colors, Radius, Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';

type Name = ComponentProps<typeof Ionicons>['name'];
const known = (name: string | undefined): name is Name => Object.hasOwn(Ionicons.glyphMap, name ?? '');

type IconTileProps = { icon: string | undefined; color: string; bg: string; size?: number };
/** A picture whose name the school may have written itself: it waits for a font, which the line icons don't. */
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
/** For visitors, who don't know what there is: a larger title than the sections of the app have, and a line that explains it. */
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

/** Cards side by side that run on beyond the edge of the screen. */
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
