/*
 * Lists the courses of the fixed catalogue as cards, without asking a server. A press opens the
 * detail route with the course's key in `courses` as its `id`, and the detail screen uses that key
 * to find the course again. `Picture` is shared with that screen, so a change to its shape shows
 * in both places.
 */
import { Image } from 'react-native';
import { useGlobalRefreshControl } from '@/common/GlobalRefreshControl';
import { openRoute } from '@/common/openRoute';
import { RefreshedAbove } from '@/platform/RefreshControl';
import { TopBar } from '@/shell/TopBars';
import { BelowStatusBar } from '@/ui/BelowStatusBar';
import { Card } from '@/ui/Card';
import { Page } from '@/ui/Page';
import { PageTitle } from '@/ui/PageTitle';
import { Colors, Radius } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { courses } from './courses';

/** The courses that students can take besides their lessons. */
export function ExtraLearningScreen() {
  const refreshControl = useGlobalRefreshControl();
  // `Object.entries` gives whole-number keys such as 1, 2 and 3 in ascending order, wherever they
  // stand in `courses`. Moving a course within the object therefore doesn't move its card.
  return (
    <BelowStatusBar>
      <TopBar />
      <RefreshedAbove value>
        <Page reload={refreshControl}>
          <PageTitle size="2xl" bold>
            Extra Learning
          </PageTitle>
          {Object.entries(courses).map(([id, { title, image, instructor, duration, level, summary }]) => (
            <Card key={id} onPress={() => openRoute('/(mainScreen)/extraLearning/[id]', { id })}>
              <Picture uri={image} />
              <Words size="lg" bold>
                {title}
              </Words>
              <Words quiet>By {instructor}</Words>
              <Words size="sm" quiet>
                {duration} • {level}
              </Words>
              <Words lines={2}>{summary}</Words>
            </Card>
          ))}
        </Page>
      </RefreshedAbove>
    </BelowStatusBar>
  );
}

/** The picture of a course. */
export const Picture = ({ uri }: { uri: string }) => (
  <Image
    aria-hidden
    source={{ uri }}
    style={{ width: '100%', aspectRatio: 2, borderRadius: Radius.md, backgroundColor: Colors.skeleton }}
  />
);
