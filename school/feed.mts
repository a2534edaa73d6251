// The school's feed: posts with their likes, comments and answers.
import * as data from './data.mts';
import type { Answers, Context } from './kit.mts';
import { count, cut, fine, refused, withData } from './kit.mts';

type Option = { optionId: string; optionText: string; isCorrect: boolean };
type Question = {
  questionId: string;
  questionText: string;
  questionSolution: string;
  questionImage: { imageId: string; imageUrl: string; altText: string; file: string }[];
  options: Option[];
};
/** The part of a post that its author writes. */
type Written = {
  newsTitle: string;
  newsContent: string;
  newsFeedCategoryId: string;
  scheduleDate: string | null;
  scheduleTime: string | null;
  priority: string;
  isVisible: boolean;
  linkUrls: string[];
  imageFiles: { imageUrl: string; file: string }[];
  question: Question[];
};
type Post = Written & {
  newsFeedId: string;
  /** The age of a post that the school begins with. It stays the same, however long the server runs. */
  hoursAgo?: number;
  /**
   * Stays unset on the posts that the school begins with. The feed answer works out their date
   * from hoursAgo at each request, while a post made later stores its real time here.
   */
  newsDate?: string;
  authorName: string;
  authorImage: string | null;
  shares: number;
  /**
   * Ids of the people who like the post. Being a set, it holds one like per person, and readers
   * get its size instead of the ids.
   */
  likes: Set<string>;
  answers: Map<string, string>;
};

/** A post as the app sends it, written as JSON. */
type Sent = {
  newsFeedId: string;
  categoryId: string;
  title: string;
  content: string;
  scheduleDate: string;
  scheduleTime: string;
  priority: string;
  isVisible: boolean;
  imageUrls: string[];
  links: string[];
  questionText: string;
  questionImages: { url: string; title: string }[];
  options: { id: string; text: string; isCorrect: boolean }[];
  solution: string;
};

/**
 * Ids count from 1, so Events, at index 1, becomes feed-category-2. The posts below take their
 * category by the same index.
 */
const categories = ['General', 'Events', 'Achievements', 'Learning'].map((name, at) => ({
  categoryId: `feed-category-${at + 1}`,
  name,
}));
/**
 * Pictures with these names come from the campus folder, whichever folder the caller of picture
 * asks for. The first post also shows both of them.
 */
const campus = ['school2.jpg', 'school4.jpeg'];
/** The address of a post's picture. */
const picture = (folder: string, name: string) =>
  `/files/${campus.includes(name) ? 'campus' : `newsfeed/${folder}`}/${name}`;
const photoOf = (name: string | undefined) => data.teachers.find((one) => one.fullName === name)?.photo ?? null;

const WRITERS = ['Teacher', 'Staff', 'Principal', 'Admin'];
/**
 * Changing or deleting a post needs one of these roles. A teacher or staff member can add a post
 * but not alter it afterwards.
 */
const EDITORS = ['Principal', 'Admin'];
const GONE = 'This post was deleted.';

/** The part of a sent post that is stored. A question without a text is left out. */
const written = (sent: Sent, questionId: string): Written => ({
  newsTitle: sent.title,
  newsContent: sent.content,
  newsFeedCategoryId: sent.categoryId,
  scheduleDate: sent.scheduleDate,
  scheduleTime: sent.scheduleTime,
  priority: sent.priority,
  isVisible: sent.isVisible,
  linkUrls: sent.links,
  imageFiles: sent.imageUrls.map((imageUrl) => ({ imageUrl, file: picture('media', imageUrl) })),
  question: sent.questionText
    ? [
        {
          questionId,
          questionText: sent.questionText,
          questionSolution: sent.solution,
          questionImage: sent.questionImages.map(({ url, title }) => ({
            imageId: url,
            imageUrl: url,
            altText: title,
            file: picture(`questions/${/\d+$/.exec(title)?.[0] ?? 0}`, url),
          })),
          options: sent.options.map(({ id, text, isCorrect }) => ({ optionId: id, optionText: text, isCorrect })),
        },
      ]
    : [],
});

/**
 * Built once, when the module loads. The first answer of a row is the right one: place 0 gives
 * isCorrect true, and the solution text quotes it. The number of likes falls by three per post, so
 * the posts at index 0, 1 and 2 are liked by the first 12, 9 and 6 students.
 */
const seeded = data.posts.map(
  ([hours, authorName = '', link, newsTitle = '', newsContent = '', questionText, ...answers], index): Post => ({
    newsFeedId: `post-${index + 1}`,
    newsTitle,
    newsContent,
    newsFeedCategoryId: categories[index]?.categoryId ?? '',
    scheduleDate: null,
    scheduleTime: null,
    priority: 'medium',
    isVisible: true,
    linkUrls: link ? [link] : [],
    imageFiles: (index ? [] : campus).map((imageUrl) => ({ imageUrl, file: picture('media', imageUrl) })),
    question: questionText
      ? [
          {
            questionId: `question-${index + 1}`,
            questionText,
            questionSolution: `It is ${answers[0]}.`,
            questionImage: [],
            options: answers.map((optionText, place) => ({
              optionId: `option-${place + 1}`,
              optionText,
              isCorrect: !place,
            })),
          },
        ]
      : [],
    hoursAgo: Number(hours),
    authorName,
    authorImage: photoOf(authorName),
    shares: index,
    likes: new Set(data.students.slice(0, 12 - index * 3).map((one) => one.studentId)),
    answers: new Map(),
  }),
);

/**
 * The handlers returned here share posts, comments and the counter through this closure. Each call
 * of feed starts again from the seeded posts and keeps its changes in memory only.
 */
export function feed(): Answers {
  // Goes up with each new post and never down, so the id of a deleted post is not given out again.
  let made = 0;
  // A spread copies only the top level, so the set and the map need copies of their own. Without
  // them a like would land in the shared seeded post. The question array may stay shared, because
  // an edit replaces it whole.
  let posts = seeded.map((one) => ({ ...one, likes: new Set(one.likes), answers: new Map(one.answers) }));
  const post = (id: string) => posts.find((one) => one.newsFeedId === id);
  const comments = [
    { commentId: 'comment-1', parentId: '', content: 'Well done!', authorName: data.guardian.guardianName },
    { commentId: 'comment-2', parentId: 'comment-1', content: 'Thank you.', authorName: data.teachers[3]?.fullName },
  ].map((one) => ({ ...one, postId: 'post-1', likes: 0 }));

  /** Makes the answer to a change whose input is a JSON text. `change` does the work, and gives a text if it refuses. */
  const write =
    <Input,>(change: (input: Input, me: NonNullable<Context['me']>, now: Date) => unknown): Answers[string] =>
    ({ input }, { me, now }) => {
      const reason = me && change(JSON.parse(input), me, now);
      // Only a string counts as a refusal. A change that succeeds must therefore not return one,
      // not even by accident from a short arrow function.
      return typeof reason === 'string' ? refused(reason) : fine('Saved.');
    };
  const may = (roles: string[], { role }: { role: string }) => roles.includes(role);

  return {
    getPaginatedNewsFeedMobile: ({ page, limit }, { me, now }) => {
      const id = me?.id ?? '';
      // The page is cut first, so only its posts are reshaped. Taking hoursAgo out of the spread
      // keeps it from being sent. With hoursAgo 2, a request at 10:00 gives a date of 08:00, and
      // an hour later the same post shows 09:00.
      const newsfeeds = cut(posts, page, limit).map(({ hoursAgo = 0, ...one }) => ({
        ...one,
        newsDate: one.newsDate ?? new Date(now.getTime() - hoursAgo * 3_600_000).toISOString(),
        likes: one.likes.size,
        isLiked: one.likes.has(id),
        selectedOption: one.answers.get(id) ?? null,
        comments: count(comments, (each) => each.postId === one.newsFeedId),
      }));
      return { newsfeeds, total: posts.length, page, limit };
    },
    getAllCategories: () => categories,
    getMyFeedAvatar: (_, { me }) => photoOf(me?.name) ?? '',

    createNewsfeed: write<Sent>((sent, me, now) => {
      // A sent id means an edit and no id means a new post, and the two are open to different
      // roles.
      if (!may(sent.newsFeedId ? EDITORS : WRITERS, me)) return 'You cannot write posts.';
      // The function written maps over both lists and would throw if one were missing, so this
      // check has to come first.
      if (!sent.imageUrls || !sent.options) return 'The post is not whole.';
      const old = post(sent.newsFeedId);
      // Overwrites just the author's part; the id, date, likes, shares and answers of the post
      // stay. The question keeps its old id, by which createQuestionResponse finds the post.
      if (old)
        return void Object.assign(old, written(sent, old.question[0]?.questionId ?? `question-${old.newsFeedId}`));
      // An id that matches nothing belongs to a post deleted in the meantime. Stopping here keeps
      // an edit from bringing it back as a new post.
      if (sent.newsFeedId) return GONE;
      const newsFeedId = `post-new-${++made}`;
      // Nothing sorts the posts later, so their place in the array is their place in the feed.
      // Adding at the front puts the newest on the first page.
      posts.unshift({
        ...written(sent, `question-${newsFeedId}`),
        newsFeedId,
        newsDate: now.toISOString(),
        authorName: me.name,
        authorImage: photoOf(me.name),
        shares: 0,
        likes: new Set(),
        answers: new Map(),
      });
    }),
    deleteNewsfeed: ({ newsFeedId }, { me }) => {
      if (!me || !may(EDITORS, me)) return refused('You cannot delete posts.');
      // Puts a new array in place of the old one, which is why the helper post reads the variable
      // afresh at each call. An id that is not found changes nothing and gets the same answer.
      posts = posts.filter((one) => one.newsFeedId !== newsFeedId);
      return fine('Post deleted.');
    },

    getNewsFeedComments: ({ postId }) => {
      // Replies come back as one flat list, whatever post level they answer, and their parentId
      // tells where they belong.
      const all = comments.filter((one) => one.postId === postId);
      return withData({
        parentComments: all.filter((one) => !one.parentId),
        childComments: all.filter((one) => one.parentId),
      });
    },
    createNewsfeedComment: write<{ postId: string; parentId: string; content: string }>((input, me, now) => {
      if (!post(input.postId)) return GONE;
      const author = { authorId: me.id, authorName: me.name, createdAt: now.toISOString(), likes: 0 };
      // The author fields are spread after the input, so a sent name or like count cannot replace
      // them. The id relies on comments never being removed: after the two starting ones, the next
      // is comment-3.
      comments.push({ ...input, ...author, commentId: `comment-${comments.length + 1}` });
    }),
    likeNewsfeed: write<{ postId: string }>(({ postId }, { id }) => {
      const likes = post(postId)?.likes;
      if (!likes) return GONE;
      // A toggle: delete returns true if the like was there and so takes it back, and otherwise
      // the like is added.
      if (!likes.delete(id)) likes.add(id);
    }),
    shareNewsfeed: write<{ postId: string }>(({ postId }) => {
      const one = post(postId);
      if (!one) return GONE;
      one.shares++;
    }),
    createQuestionResponse: write<{ questionId: string; response: string }>(({ questionId, response }, { id }) => {
      // A post holds at most one question, so looking at the first is enough. Posts without a
      // question give undefined here and are passed over.
      const one = posts.find(({ question }) => question[0]?.questionId === questionId);
      if (!one) return GONE;
      // The map is keyed by person, so a second response replaces the first.
      one.answers.set(id, response);
    }),
  };
}
