/*
 * Draws one post and carries out what a user can do with it. `postKind` decides whether pictures
 * or questions appear, and the `look` adapts the card to a role. Likes, shares and answers are
 * sent by `usePostActions`, which each card calls for itself, while opening comments and editing
 * are reported to the feed. The feed also holds the state of the menu, but `Menu` sends the
 * deletion itself. Counts and the like come from the post and are not changed locally, so they
 * follow the loaded data.
 */
import Bookmark from 'lucide-react-native/icons/bookmark';
import Ellipsis from 'lucide-react-native/icons/ellipsis';
import Heart from 'lucide-react-native/icons/heart';
import Link from 'lucide-react-native/icons/link';
import MessageCircle from 'lucide-react-native/icons/message-circle';
import Share2 from 'lucide-react-native/icons/share-2';
import { useState } from 'react';
import { View } from 'react-native';
import { DELETE_NEWSFEED } from '@/api/principal';
import { CREATE_QUESTION_RESPONSE, LIKE_NEWSFEED, SHARE_NEWSFEED } from '@/api/shared';
import { openPage } from '@/core/links';
import { renewed } from '@/data/changes';
import { useSend } from '@/data/send';
import { useServer } from '@/data/server';
import { announce } from '@/platform/announce';
import { shareText } from '@/platform/shareText';
import { Button, type Icon, IconButton } from '@/ui/Button';
import { Card, Column, Line } from '@/ui/Card';
import { Photo } from '@/ui/Photo';
import { firstText, initials, joinParts } from '@/ui/text';
import { toast } from '@/ui/toast';
import { Colors, Radius, Shadow, Spacing, Tones, Vivid } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { NewsFeedImageSlider } from './NewsFeedImageSlider';
import { asText, type NewsFeedPost, postAt, postKind, postTime } from './posts';
import { FRAMED_MARKS, PLAIN_MARKS, Question, type QuestionOption } from './Question';

const GREY = '#666';

export type PostLook = {
  /** The colour of links. `initial` has the colours of the author's letter, which stands in for a missing photo. */
  link: string;
  /**
   * The order matters: the first colour is for the letter, the second for the ground behind it.
   */
  initial: readonly [ink: string, ground: string];
  photo: number;
  /** Fills the heart of a liked post. */
  filled?: boolean;
  /**
   * Chooses between the two sets of marks for the options of a question. It doesn't change the
   * card itself.
   */
  framed?: boolean;
  /**
   * Applies only to the line with the priority below the author's name.
   */
  capitalised?: boolean;
  /** Shows icons for future features in the corners of the card. */
  marked?: boolean;
};

/**
 * The card's owner holds `open`, so that it can close one menu when another opens.
 */
type PostMenu = { open: boolean; onToggle: () => void; onEdit: () => void };

type PostCardProps = {
  post: NewsFeedPost;
  userId: string;
  look: PostLook;
  onComments: () => void;
  /** The menu with "Edit" and "Delete", for roles that may do that. */
  menu?: PostMenu;
};

/**
 * `userId` is the person using the app. It is called `authorId` from here on because the requests
 * name it so: the author of the like or the answer, not of the post.
 */
export function PostCard({ post, userId: authorId, look, onComments, menu }: PostCardProps) {
  const { newsTitle, newsContent, imageFiles, linkUrls, authorName } = post;
  const kind = postKind(post);
  const actions = usePostActions(post, authorId);
  // Only the first link is shown, and none for a question. A post with pictures can have a link as
  // well. Sharing includes all the links.
  const link = kind === 'mcq' ? undefined : linkUrls?.[0];
  const [ink, ground] = look.initial;
  // Added to the spoken names of the buttons, since "Like" alone would sound the same on every
  // card. The author's name is used if the post has no title.
  const about = firstText(newsTitle, authorName);
  return (
    // The open menu covers the next card.
    <Card style={{ gap: Spacing.md, zIndex: menu?.open ? 1 : 0 }}>
      <Line style={{ zIndex: 1 }}>
        <Photo
          uri={post.authorImage}
          initials={initials(authorName, { words: 1, fallback: 'A' })}
          color={ink}
          background={ground}
          size={look.photo}
        />
        <Column gap={0}>
          <Words bold lines={2}>
            {authorName}
          </Words>
          <Words size="sm" quiet style={look.capitalised ? { textTransform: 'capitalize' } : undefined}>
            {post.priority || 'General'}
          </Words>
        </Column>
        {look.marked ? <Ellipsis size={20} color={GREY} /> : null}
        {menu ? <Menu {...menu} of={about} newsFeedId={post.newsFeedId ?? ''} /> : null}
      </Line>
      {newsContent ? <Words style={{ lineHeight: 20 }}>{newsContent}</Words> : null}
      {kind === 'image' ? <NewsFeedImageSlider images={imageFiles?.map(({ file }) => file ?? '')} /> : null}
      {link ? (
        <Card framed onPress={() => openPage(link, { inside: true, refused: '' })} style={{ padding: Spacing.md }}>
          <Line>
            <Link size={20} color={look.link} />
            <Column>
              <Words strong lines={2}>
                {newsTitle}
              </Words>
              <Words size="sm" quiet lines={1}>
                {link}
              </Words>
            </Column>
          </Line>
        </Card>
      ) : null}
      {kind === 'mcq'
        ? post.question?.map((question) => (
            <Question
              key={question.questionId}
              question={question}
              selected={post.selectedOption}
              answered={actions.answered}
              onAnswer={(option) => actions.answer(question.questionId, option)}
              marks={look.framed ? FRAMED_MARKS : PLAIN_MARKS}
            />
          ))
        : null}
      <Line gap="xs">
        <Action
          name="Like"
          of={about}
          count={post.likes}
          icon={post.isLiked && look.filled ? FilledHeart : Heart}
          chosen={!!post.isLiked}
          color={post.isLiked ? (look.filled ? Colors.error : Vivid.red) : GREY}
          onPress={actions.like}
        />
        <Action name="Comments" of={about} count={post.comments} icon={MessageCircle} onPress={onComments} />
        <Action name="Share" of={about} count={post.shares} icon={Share2} onPress={actions.handleShare} />
        {look.marked ? <Bookmark size={20} color={GREY} style={{ marginLeft: 'auto' }} /> : null}
      </Line>
      <Words size="sm" quiet>
        {postTime(post.newsDate)}
      </Words>
    </Card>
  );
}

/** Likes, shares and answers a post. Each card has its own, so that likes for two posts can be sent at the same time. */
function usePostActions(post: NewsFeedPost, authorId: string) {
  const postId = post.newsFeedId;
  const server = useServer();
  const [sendLike] = useSend(LIKE_NEWSFEED, { done: ['Saved'], refused: ['Something went wrong'], as: 'line' });
  const [sendShare] = useSend(SHARE_NEWSFEED);
  // The same title for a refusal and for a failure, since in both cases the answer can be chosen
  // again.
  const [sendAnswer] = useSend(CREATE_QUESTION_RESPONSE, {
    done: ['Answer saved'],
    refused: ['Failed to submit answer'],
    failed: ['Failed to submit answer', undefined, 'always'],
    as: 'line',
  });
  // One flag for the whole card, so it holds for all questions of the post. It lasts as long as
  // the card stays mounted; `selectedOption` carries the stored choice.
  const [answered, setAnswered] = useState(false);

  /**
   * Likes the post, or takes the like back. The school switches the like with every request. So nothing is sent if the screen shows an old
   * state: a press that should like the post would take the like back.
   */
  function like() {
    // Loads the post again and compares its like with the one on the screen. `!!` makes null count
    // as not liked. A post that can't be found gives false.
    async function unchanged() {
      const now = await postAt(server, postId);
      return !!now && !!now.isLiked === !!post.isLiked;
    }
    // The opposite question, for finding out whether a request got through: if the screen shows no
    // like and the server now has one, the state has changed.
    const arrived = async () => !(await unchanged());
    return sendLike(asText({ postId, authorId }), { arrived, unchanged }).then(renewed);
  }

  async function handleShare() {
    // Not awaited: browsers open the sheet for sharing only right after the press.
    sendShare(asText({ postId }));
    // Sharing uses the title, the text and all the links, one below the other. The request above
    // is sent however the sharing ends.
    const { newsTitle, newsContent, linkUrls } = post;
    const text = joinParts([newsTitle, newsContent, ...(linkUrls ?? [])], '\n');
    // A rejected promise, for example after the user closes the sheet, becomes false and needs no
    // message. The toast appears only when the text was copied, since nothing else on the screen
    // would show that.
    const copied = await shareText(newsTitle ?? '', text).catch(() => false);
    if (copied) toast('success', 'Copied');
  }

  // `optionId` is renamed to `response` because the request uses that name.
  async function answer(questionId: string | null, { optionId: response, isCorrect }: QuestionOption) {
    if (answered) return;
    // Set before the request, so the question is locked while the answer is on its way.
    setAnswered(true);
    // The option itself says whether it is right, so this doesn't wait for the server.
    announce(isCorrect ? 'Right' : 'Wrong');
    // If the answer was not sent, the question can be answered again.
    const input = asText({ questionId, response, authorId, isCorrect });
    if (!(await sendAnswer(input))) setAnswered(false);
  }
  return { like, handleShare, answer, answered };
}

/**
 * Takes the fill from the colour it is given, so outline and filling match. It is defined outside
 * `PostCard` because a component created during a render would be a new type each time and be
 * mounted again.
 */
const FilledHeart: Icon = (look) => <Heart {...look} fill={look.color} />;

type ActionProps = {
  name: string;
  /** The post's title, for screen readers. */
  of: string;
  /**
   * Null is shown and spoken as 0.
   */
  count: string | number | null;
  icon: Icon;
  color?: string;
  chosen?: boolean;
  onPress: () => unknown;
};

/**
 * The button shows just the number, so the spoken name has to say what is counted: 12 likes on
 * "Sports day" are read as "Like 12: Sports day".
 */
const Action = ({ name, of, count, icon, color = GREY, chosen, onPress }: ActionProps) => (
  <Button
    look="plain"
    label={String(count ?? 0)}
    spoken={`${name} ${count ?? 0}: ${of}`}
    icon={icon}
    color={color}
    does={`${name}: ${of}`}
    chosen={chosen}
    onPress={onPress}
    style={{ paddingHorizontal: Spacing.sm }}
  />
);

function Menu({ open, onToggle, onEdit, newsFeedId, of }: PostMenu & { newsFeedId: string; of: string }) {
  const [send] = useSend(DELETE_NEWSFEED, {
    done: ['Post deleted'],
    refused: ['Something went wrong'],
    as: 'title',
  });
  // Deleting is possible only while the menu is open, so the toggle closes it here. That happens
  // before the request, and the menu doesn't stay over the list while the server works.
  function handleDelete() {
    onToggle();
    return send({ newsFeedId });
  }
  return (
    <View>
      <IconButton label={`Post options: ${of}`} icon={Ellipsis} color={GREY} aria-expanded={open} onPress={onToggle} />
      {open ? (
        <Card style={menuCard}>
          <Button look="plain" label="Edit" color={Colors.text} onPress={onEdit} />
          <Button look="plain" label="Delete" color={Tones.red.icon} onPress={handleDelete} />
        </Card>
      ) : null}
    </View>
  );
}

/**
 * The absolute position keeps the menu from pushing the card's content down. It then lies over the
 * text below, which is why the card's first line and the card itself have a raised `zIndex`.
 */
const menuCard = {
  ...Shadow.md,
  position: 'absolute',
  top: 40,
  right: 0,
  minWidth: 120,
  gap: 0,
  padding: Spacing.xs,
  borderRadius: Radius.md,
} as const;
