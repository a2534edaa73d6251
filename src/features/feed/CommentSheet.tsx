/*
 * Shows the comments on a post in a sheet and sends new comments and replies. The feed calls
 * `useComments` once and passes the result to the sheet, so one state serves all posts: the id of
 * the post opened last, and whether the sheet is open. The server returns first comments and
 * replies as two flat lists, which `Thread` joins by parent id before `CommentItem` draws them.
 * Sending goes through a guard that can look up the post's comments and recognise one that has
 * already arrived.
 */
import Heart from 'lucide-react-native/icons/heart';
import MessageCircle from 'lucide-react-native/icons/message-circle';
import { useEffect, useEffectEvent, useState } from 'react';
import { useWindowDimensions, View } from 'react-native';
import type { ResultOf } from '@/api/graphql';
import { CREATE_NEWSFEED_COMMENT, GET_NEWSFEED_COMMENTS } from '@/api/shared';
import { useComposer } from '@/core/form';
import { readInstant } from '@/core/schoolTime';
import { explain, type Received, useAsk, Waiting } from '@/data/ask';
import { type Once, useSendOnce } from '@/data/sendOnce';
import { isAlike } from '@/data/server';
import { Button } from '@/ui/Button';
import { Column, Line } from '@/ui/Card';
import { FailureLine } from '@/ui/ErrorScreen';
import { Field } from '@/ui/Field';
import { Sheet } from '@/ui/Sheet';
import { ScrollView } from '@/ui/scrolling';
import { joinParts } from '@/ui/text';
import { Colors, Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { asText } from './posts';

type Answer = Received<ResultOf<typeof GET_NEWSFEED_COMMENTS>>;
type Found = NonNullable<Answer['getNewsFeedComments']['data']>;
type NewsFeedComment = NonNullable<Found['parentComments']>[number];
/**
 * A first comment with its replies. Replies have no such field, so a thread is two levels deep.
 */
type TopComment = NewsFeedComment & { replies: NewsFeedComment[] };

/**
 * Gives empty lists when the answer, its data or either list is missing, so callers can loop
 * without checks. It therefore can't tell "not loaded" from "no comments"; `Thread` checks that
 * separately.
 */
const commentsOf = (data: Answer | undefined) => {
  const { parentComments, childComments } = data?.getNewsFeedComments.data ?? {};
  return { top: parentComments ?? [], replies: childComments ?? [] };
};

/**
 * Both the starting state of the form and what it is reset to. Without a `replyTo`, the text is a
 * new comment and not a reply.
 */
const EMPTY = { text: '', replyTo: '' };

/** Keeps a comment from being sent twice. `data` has the post's comments, so that a message about a reply can name the other comment. */
const once = (data: Answer | undefined): Once<ReturnType<typeof asText>> => ({
  // `input` is JSON text, so each function here parses it again. The parent is looked up among the
  // first comments only, because replies are always attached to one of those. A reply "Thank you"
  // to a comment "Exam on Friday" gives the typed text and, on a second line, the author and text
  // of that comment.
  says({ input }) {
    const { content, parentId } = JSON.parse(input);
    const parent = commentsOf(data).top.find((one) => one.commentId === parentId);
    return joinParts([content, parent && `Reply to ${parent.authorName ?? ''}: ${parent.content ?? ''}`], '\n');
  },
  to: ({ input }) => JSON.parse(input).postId,
  // Asks the server for the comments again instead of using the loaded ones, which may be older
  // than the attempt to send. Each id is paired with whether author, text and parent all match, so
  // the same words under another comment are not taken for this one. Both arrays must keep the
  // same order of fields.
  async find({ input }, server) {
    const { postId, content, authorId, parentId } = JSON.parse(input);
    const { top, replies } = commentsOf(await server(GET_NEWSFEED_COMMENTS, { postId }));
    return [...top, ...replies].map((one) => [
      one.commentId,
      isAlike([one.authorId, one.content, one.parentId], [authorId, content, parentId]),
    ]);
  },
});

/** The comments of the post whose comments were opened last, and the function that sends one. */
export function useComments(authorId: string) {
  // Stays set after the sheet closes, so the comments remain available and can be reloaded with
  // the feed. Nothing is requested until a first post is opened.
  const [postId, setPostId] = useState('');
  const [isOpen, setOpen] = useState(false);
  const asked = useAsk({ query: GET_NEWSFEED_COMMENTS, variables: { postId }, skip: !postId, whole: true });
  const [send, sending] = useSendOnce(
    CREATE_NEWSFEED_COMMENT,
    { done: ['Saved'], refused: ['Something went wrong'], as: 'line' },
    once(asked.data),
  );
  return {
    asked,
    postId,
    isOpen,
    open(id: string) {
      setPostId(id);
      setOpen(true);
    },
    close: () => setOpen(false),
    // Takes the post from the current state, so the caller passes only the text and the parent.
    // The fields must keep these names, because `once` reads them back from the JSON.
    send: (content: string, parentId: string) => send(asText({ postId, content, authorId, parentId })),
    sending,
    /** Loads the comments again when the feed is pulled down. */
    reload: async () => (postId ? asked.refetch() : undefined),
  };
}

type Comments = ReturnType<typeof useComments>;
/**
 * `height` is a share of the window's height, not a number of points.
 */
type CommentSheetProps = { comments: Comments; height: number; backdrop: string };

export function CommentSheet({ comments, height, backdrop }: CommentSheetProps) {
  // The hook follows changes of the window, such as turning the phone. With a `height` of 0.5, a
  // window of 640 points gives 400 / 640 = 0.625, and one of 1000 points stays at 0.5. A window of
  // 360 points would give 1.11, which is cut to 1.
  const window = useWindowDimensions();
  return (
    <Sheet
      open={comments.isOpen}
      onClose={comments.close}
      title="Comments"
      // At least 400 points high: in a lower sheet the header and the field would leave no room for the comments.
      height={Math.min(1, Math.max(height, 400 / window.height))}
      fixed
      backdrop={backdrop}
    >
      <Thread comments={comments} />
    </Sheet>
  );
}

/** The comments on a post, and the field for a new comment or reply. */
function Thread({ comments }: { comments: Comments }) {
  const { asked, postId, send, sending, close } = comments;
  // The post's id is part of the key, so drafts on different posts don't share one.
  const { form, change, typed, post } = useComposer(`comment on ${postId}`, EMPTY);
  const { text, replyTo } = form;
  // An effect event reads the current `text` although the effect below has no dependencies. With
  // `text` as a dependency, the reply would be dropped whenever the user cleared the field while
  // writing.
  const forgetReply = useEffectEvent(() => {
    // Typed text is kept when the sheet is closed. An empty reply is dropped, so that the field is for a new comment again.
    if (!text) change(EMPTY);
  });
  useEffect(() => forgetReply(), []);

  // The lists are empty while loading and after a failure too. That is why the screen checks
  // `failed` and `data` before it says that there are no comments.
  const { top, replies } = commentsOf(asked.data);
  // Undefined if the comment is not among the loaded ones. The row above the field then has no
  // name to show, but `replyTo` stays set.
  const answered = top.find(({ commentId }) => commentId === replyTo);
  // Puts each reply under the first comment whose id is its `parentId`. A reply whose parent is
  // not in the list is not shown.
  const thread = top.map((one) => ({ ...one, replies: replies.filter(({ parentId }) => parentId === one.commentId) }));

  // The sheet closes at once, without waiting for the server. `post` gets the result of `send`,
  // which connects the draft with the outcome.
  function handleSubmitComment() {
    post(send(text, replyTo));
    close();
  }
  return (
    <>
      <ScrollView style={{ flex: 1 }} contentContainerStyle={{ gap: Spacing.base, paddingHorizontal: Spacing.base }}>
        {asked.failed ? (
          <FailureLine text={explain(asked.error)} onRetry={asked.refetch} />
        ) : !asked.data ? (
          <Waiting />
        ) : thread.length ? (
          thread.map((comment) => (
            <CommentItem key={comment.commentId} comment={comment} onReply={(id) => change({ replyTo: id })} />
          ))
        ) : (
          <Words quiet centred>
            No comments available
          </Words>
        )}
      </ScrollView>
      {replyTo ? (
        <Line apart style={{ paddingHorizontal: Spacing.base }}>
          <Words size="sm" quiet lines={1} style={{ flexShrink: 1 }}>
            {joinParts(['Reply to', answered?.authorName], ' ')}
          </Words>
          <Button look="plain" label="No Reply" onPress={() => change({ replyTo: '' })} style={{ minHeight: 44 }} />
        </Line>
      ) : null}
      <Line style={{ paddingTop: Spacing.sm, paddingHorizontal: Spacing.base }}>
        <Column>
          <Field
            multiline
            label="Comment"
            labelled={false}
            placeholder={replyTo ? 'Write a reply...' : 'Write a comment...'}
            {...typed('text')}
            frame={{ maxHeight: 100, alignItems: 'stretch' }}
          />
        </Column>
        <Button label="Post" busy={sending} onPress={handleSubmitComment} />
      </Line>
    </>
  );
}

type CommentItemProps = {
  comment: NewsFeedComment | TopComment;
  /** Called with the id of the thread's first comment, since a reply to a reply belongs to the same thread. */
  onReply: (commentId: string) => void;
};

/**
 * Draws a comment and, through itself, the replies below it. Replies come without a `replies`
 * field, so this ends at the second level.
 */
export function CommentItem({ comment, onReply }: CommentItemProps) {
  const { commentId, authorName, createdAt, content, likes } = comment;
  const replies = 'replies' in comment ? comment.replies : [];
  // Bound to this comment's id and also passed to the replies as their `onReply`. A reply calls it
  // with its own id, which is ignored: pressing "Reply" on reply `r1` below comment `c1` reports
  // `c1`.
  const reply = () => onReply(commentId ?? '');
  return (
    <View style={{ gap: Spacing.xs }}>
      <Line wrap style={{ rowGap: 0 }}>
        <Words bold>{authorName}</Words>
        <Words size="sm" quiet>
          {readInstant(createdAt)?.toLocaleString()}
        </Words>
      </Line>
      <Words>{content}</Words>
      <Line>
        <Heart size={16} color={GREY} />
        <Words size="sm" color={GREY}>
          {likes ?? 0}
        </Words>
        <Button
          look="plain"
          label="Reply"
          spoken={`Reply to ${authorName ?? ''}`}
          icon={MessageCircle}
          color={GREY}
          onPress={reply}
          style={{ minHeight: 44 }}
        />
      </Line>
      {replies.length ? (
        <View style={below}>
          {replies.map((one) => (
            <CommentItem key={one.commentId} comment={one} onReply={reply} />
          ))}
        </View>
      ) : null}
    </View>
  );
}

/**
 * Constants declared below the components are fine here, since they are read only when a component
 * renders, after the module has run.
 */
const GREY = '#666';
const below = {
  gap: Spacing.sm,
  marginLeft: Spacing.base,
  paddingLeft: Spacing.md,
  borderLeftWidth: 1,
  borderColor: Colors.border,
} as const;
