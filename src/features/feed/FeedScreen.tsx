/*
 * Shows the school's latest posts for several roles with one implementation. A `FeedLook`
 * describes how a role's feed differs: colours, what pulling down reloads, and whether the role
 * can write or edit posts. `Feed` provides the colours, and `Posts` loads the data and holds the
 * state shared by the cards: the opened comments, the open menu and the form. The cards only
 * report presses, and the two sheets are drawn once, beside the list.
 */
import { type ReactNode, useState } from 'react';
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { GET_MY_FEED_AVATAR } from '@/api/shared';
import { GlobalRefreshControl } from '@/common/GlobalRefreshControl';
import { useAuth } from '@/core/auth';
import { Answered, useAsk, Waiting } from '@/data/ask';
import { usePageTitle } from '@/platform/usePageTitle';
import { TopBarAdmin } from '@/shell/TopBars';
import { Card, EmptyCard, Line } from '@/ui/Card';
import { Page } from '@/ui/Page';
import { Photo } from '@/ui/Photo';
import { Placeholder } from '@/ui/Placeholder';
import { Press } from '@/ui/Press';
import { ScreenColors, useScreenColors } from '@/ui/palette';
import { ReloadControl } from '@/ui/ReloadControl';
import { initials } from '@/ui/text';
import { Colors, Radius, RoleColors, Spacing, Vivid } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { CommentSheet, useComments } from './CommentSheet';
import { type Opening, PostSheet } from './compose/PostSheet';
import { PostCard, type PostLook } from './PostCard';
import { LATEST, postsOf } from './posts';

type FeedLook = {
  /** The colours of the screen, such as of its spinners and of the buttons below the comments. */
  colors: typeof RoleColors.Student;
  /** What pulling the page down reloads: the whole app, or the feed with the opened comments. */
  pull?: 'app' | 'feed';
  /**
   * Passed unchanged to each `PostCard`.
   */
  card: PostLook;
  /**
   * `height` is a share of the window's height, which `CommentSheet` raises on low windows.
   */
  comments: { height: number; backdrop: string };
  /** For roles that write posts: the words in the row that opens the form, and the form's subtitle. */
  composer?: { prompt: string; subtitle: string };
  /** Shows the row that opens the form while the posts are still loading. */
  composerFirst?: boolean;
  /** Lets the role edit and delete posts. */
  edits?: boolean;
};

const BLUE = Vivid.blue;
/**
 * The parents' colours, used by the `parent` look only. Inside `Posts` another `primary` hides
 * this one and holds the colour of the current screen.
 */
const { primary, light } = RoleColors.Parent;

/**
 * Also the base of the teachers' and principals' looks, so a change here reaches those too unless
 * they replace the field.
 */
const student: FeedLook = {
  colors: { ...RoleColors.Student, primary: BLUE },
  pull: 'app',
  card: { link: BLUE, initial: [Colors.primary, Colors.primaryLight], photo: 40 },
  comments: { height: 0.5, backdrop: 'transparent' },
};
const parent: FeedLook = {
  colors: RoleColors.Parent,
  pull: 'feed',
  card: { link: primary, initial: [primary, light], photo: 36, filled: true, framed: true, capitalised: true },
  comments: { height: 0.55, backdrop: Colors.overlay },
};
/**
 * Spreading copies only the top level, so `card` would be replaced as a whole. Spreading
 * `student.card` again keeps its link colour, initial and photo size.
 */
const teacher: FeedLook = {
  ...student,
  colors: RoleColors.Teacher,
  card: { ...student.card, marked: true },
  composer: { prompt: 'Share news with your school...', subtitle: 'Share an update with your school' },
  composerFirst: true,
};
/**
 * `pull` must be named here: leaving the line out would keep the students' `app`. The colours do
 * stay those of the students.
 */
const principal: FeedLook = {
  ...student,
  pull: undefined,
  composer: { prompt: "What's on your mind?", subtitle: 'Share your story with the world' },
  edits: true,
};

/** The school's latest posts. */
const Feed = ({ look }: { look: FeedLook }) => (
  <ScreenColors value={look.colors}>
    <Posts look={look} />
  </ScreenColors>
);

/**
 * Separate from `Feed` because a component can't read a context value that it provides itself.
 * After the destructuring, `look` holds just the remaining fields, such as `comments`, `edits` and
 * `composerFirst`.
 */
function Posts({ look: { pull, card, composer, ...look } }: { look: FeedLook }) {
  const { primary } = useScreenColors();
  const user = useAuth().userDetails;
  const feed = useAsk({ ...LATEST, whole: true });
  // Only the row that opens the form needs this photo, so roles without that row don't request it.
  const photo = useAsk({ query: GET_MY_FEED_AVATAR, skip: !composer, orNull: true, steady: true });
  const comments = useComments(user?.id ?? '');
  // Undefined means that the form is closed, an empty object opens it for a new post, and an
  // object with `post` opens it to edit that post.
  const [opening, setOpening] = useState<Opening>();
  // The id of the post whose menu is open. One value for the whole list means that opening a
  // second menu closes the first.
  const [menu, setMenu] = useState('');

  // Waits for both requests. If no comments were opened yet, the second part finishes without a
  // request.
  const reload = () => Promise.all([feed.refetch(), comments.reload()]);
  // Both elements are created, but `Page` gets only the one named by `pull`, or none when the look
  // has no `pull`.
  const pulls = {
    app: <GlobalRefreshControl color={primary} />,
    feed: <ReloadControl reload={reload} />,
  };
  // The same frame for loading, empty and filled feeds, so the row for writing a post keeps its
  // place while the content below it changes. With `composerFirst` it is used even before the
  // posts have arrived.
  const list = (content: ReactNode) => (
    <Page reload={pull && pulls[pull]} gap="md">
      {composer ? (
        <ComposerRow
          prompt={composer.prompt}
          name={user?.name}
          photo={photo.data?.getMyFeedAvatar}
          onPress={() => setOpening({})}
        />
      ) : null}
      {content}
    </Page>
  );
  return (
    <View style={{ flex: 1, backgroundColor: Colors.background }}>
      <Answered
        asked={feed}
        waiting={look.composerFirst ? list(<Waiting />) : <Placeholder text="Loading news feed..." />}
      >
        {(data) => {
          const posts = postsOf(data);
          // An empty feed still goes through `list`, so a role that writes posts can add the first
          // one.
          if (!posts.length) return list(<EmptyCard title="No posts available" />);
          return list(
            posts.map((post) => {
              const id = post.newsFeedId ?? '';
              return (
                <PostCard
                  key={id}
                  post={post}
                  userId={user?.id ?? ''}
                  look={card}
                  onComments={() => comments.open(id)}
                  menu={
                    look.edits
                      ? {
                          open: menu === id,
                          // Pressing the button of the open menu closes it, and pressing another
                          // post's button moves the menu there. With `a` open, a press on `b` sets
                          // `b`, and a second press on `b` clears it.
                          onToggle: () => setMenu(menu === id ? '' : id),
                          // The menu's state lives here and not in the card, so it has to be
                          // closed here, or it would still be open after the form is closed.
                          onEdit: () => {
                            setMenu('');
                            setOpening({ post });
                          },
                        }
                      : undefined
                  }
                />
              );
            }),
          );
        }}
      </Answered>
      {/* The forms stay open when the posts can't be reloaded. Choosing a picture leaves the app, and coming back reloads the posts. */}
      <CommentSheet comments={comments} {...look.comments} />
      <PostSheet opening={opening} subtitle={composer?.subtitle} onClose={() => setOpening(undefined)} />
    </View>
  );
}

type ComposerRowProps = {
  prompt: string;
  name: string | null | undefined;
  photo: string | null | undefined;
  onPress: () => void;
};

/**
 * Looks like a text field but is a button: typing happens in the form that `onPress` opens.
 * Without a photo the first letter of the name is used, or "U" if there is no name.
 */
const ComposerRow = ({ prompt, name, photo, onPress }: ComposerRowProps) => (
  <Card style={{ padding: Spacing.md }}>
    <Line>
      <Photo
        uri={photo}
        initials={initials(name, { words: 1, fallback: 'U' })}
        color={Colors.primary}
        background={Colors.primaryLight}
        size={40}
      />
      <Press role="button" onPress={onPress} style={({ pressed }) => ({ ...field, opacity: pressed ? 0.6 : 1 })}>
        <Words quiet>{prompt}</Words>
      </Press>
    </Line>
  </Card>
);

/**
 * `flex: 1` fills the line beside the photo, and the minimum height keeps the row easy to press.
 * The pressed state adds only the opacity.
 */
const field = {
  flex: 1,
  minHeight: 44,
  justifyContent: 'center',
  paddingHorizontal: Spacing.base,
  borderRadius: Radius.full,
  backgroundColor: Colors.background,
} as const;

/**
 * These screens differ only in the look they pass. The looks are constants outside the components,
 * so they stay the same objects on each render.
 */
export const FeedScreen = () => <Feed look={student} />;
export const ParentFeedScreen = () => <Feed look={parent} />;
export const TeacherFeedScreen = () => <Feed look={teacher} />;
export const PrincipalFeedScreen = () => <Feed look={principal} />;

/** The administrators' feed. It opens above the tabs, so it has a bar of its own, with the only button to refresh it. */
export function AdminNewsfeedScreen() {
  usePageTitle('Feed');
  // This screen draws its own bar at the very top, so it must keep clear of the status bar or
  // notch itself.
  const { top } = useSafeAreaInsets();
  return (
    <View style={{ flex: 1, paddingTop: top, backgroundColor: Colors.surface }}>
      <TopBarAdmin />
      <PrincipalFeedScreen />
    </View>
  );
}
