/*
 * Draws a grid of square tiles from one table and opens the route of the tile that is pressed.
 * `TILES` sets the order and the targets, while `grid` and `tile` together produce two columns
 * from widths alone.
 */
import BarChart from 'lucide-react-native/icons/bar-chart-2';
import BookOpen from 'lucide-react-native/icons/book-open';
import Bot from 'lucide-react-native/icons/bot';
import Code from 'lucide-react-native/icons/code';
import Cpu from 'lucide-react-native/icons/cpu';
import GitBranch from 'lucide-react-native/icons/git-branch';
import Globe from 'lucide-react-native/icons/globe';
import Users from 'lucide-react-native/icons/users';
import { View } from 'react-native';
import { openRoute, type Route } from '@/common/openRoute';
import type { Icon } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { Page } from '@/ui/Page';
import { Colors, Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';

/**
 * The title is also the React key, so it must be unique. A ninth entry would stand alone in the
 * middle of a fifth row.
 */
const TILES: readonly (readonly [title: string, icon: Icon, route: Route])[] = [
  ['Vocabulary', BookOpen, '/(mainScreen)/vocabulary'],
  ['Language', Globe, '/(mainScreen)/language'],
  ['IQ', BarChart, '/(mainScreen)/iq'],
  ['AI', Cpu, '/(mainScreen)/ai'],
  ['Programming', Code, '/(mainScreen)/programming'],
  ['Soft Skills', Users, '/(mainScreen)/softskills'],
  ['Robotics', Bot, '/(mainScreen)/robotics'],
  ['Seed', GitBranch, '/(mainScreen)/seed'],
];

/** The student's "Learn" tab, with a tile for each list of things to learn. */
export const LearnScreen = () => (
  <Page gap="lg">
    <View>
      <Words heading size="2xl" bold>
        Learn
      </Words>
      <Words quiet>Expand Your Knowledge</Words>
    </View>
    <View style={grid}>
      {TILES.map(([title, Picture, route]) => (
        <Card key={title} onPress={() => openRoute(route)} style={tile}>
          <Picture size={32} color={Colors.primary} />
          <Words strong centred>
            {title}
          </Words>
        </Card>
      ))}
    </View>
  </Page>
);

/**
 * `space-evenly` shares out what two tiles leave free: at the full width of 440 they take 198
 * each, and the other 44 become three gaps of about 14.7.
 */
const grid = {
  alignSelf: 'center',
  width: '100%',
  // Keeps the tiles small in a wide window.
  maxWidth: 440,
  flexDirection: 'row',
  flexWrap: 'wrap',
  justifyContent: 'space-evenly',
  rowGap: Spacing.base,
} as const;

/**
 * Two tiles of 45% fill 90% of a row, so a third has to wrap. The ratio of 1 makes the height
 * follow the width.
 */
const tile = {
  width: '45%',
  aspectRatio: 1,
  alignItems: 'center',
  justifyContent: 'center',
  // Leaves room for the word "Programming" when the phone shows large letters.
  padding: Spacing.xs,
} as const;
