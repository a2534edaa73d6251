/*
 * Checks how posts are sorted into kinds, dated and turned into the message for the server, and
 * how the feed screens act when an answer is lost, refused or out of date. The first tests call
 * plain functions. The later ones open a whole screen on fake operations, whose functions read the
 * test's own variables at each call. Changing such a variable between two presses therefore
 * changes what the server says next, and the requests recorded by asked show what the screen
 * really sent.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { open, press, said, settled } from '@/common/classes/testing';
import { CHANGED, NO_ANSWER } from '@/data/send';
import { BLANK, clockOf, formOf, missing, postInput } from './compose/post';
import { FeedScreen, TeacherFeedScreen } from './FeedScreen';
import { type NewsFeedPost, postKind, postTime } from './posts';

jest.mock('@react-native-community/datetimepicker', () => ({}));

/**
 * The first text becomes the right option, because !at is true only for index 0. Ids follow the
 * position: 'Yes', 'No' gives o0 and o1. Without texts the question has no options at all.
 */
const question = (...texts: string[]) => ({
  questionId: 'q1',
  questionText: 'Which?',
  questionSolution: 'This one.',
  questionImage: null,
  options: texts.map((optionText, at) => ({ optionId: `o${at}`, optionText, isCorrect: !at })),
});
/**
 * newsDate and scheduleDate name the same instant in two forms, ISO text and milliseconds as text,
 * so that a test can tell whether both are read.
 */
const post = (changes: Partial<NewsFeedPost> = {}): NewsFeedPost => ({
  newsFeedId: 'p1',
  newsTitle: 'Trip',
  newsContent: 'To Bhaktapur',
  newsDate: '2025-12-17T08:20:00.000Z',
  scheduleDate: '1765959600000',
  scheduleTime: '10:15:00',
  priority: 'high',
  isVisible: false,
  linkUrls: null,
  isLiked: false,
  selectedOption: null,
  comments: 0,
  likes: 0,
  shares: 0,
  newsFeedCategoryId: 'c2',
  imageFiles: null,
  question: null,
  authorName: 'Sita',
  authorImage: null,
  ...changes,
});
const image = { imageUrl: 'a.jpg', file: 'https://cdn.np/a.jpg' };

// Each step takes away what won the step before: first the options, then the pictures, then the
// links. A question without options doesn't count as one, so that post falls through to its
// pictures.
test('a post is shown as a question if it has options, or else by its pictures, or else by its links', () => {
  const all = { question: [question('Yes')], imageFiles: [image], linkUrls: ['https://a.np'] };
  expect(postKind(post(all))).toBe('mcq');
  expect(postKind(post({ ...all, question: [question()] }))).toBe('image');
  expect(postKind(post({ ...all, question: [], imageFiles: [] }))).toBe('link');
  expect(postKind(post())).toBe('text');
  // 08:20 in UTC plus Nepal's 5:45 is 14:05. A value that can't be read gets no clock time.
  expect([postTime(post().newsDate), postTime('soon')]).toEqual(['Poush 2, 2082 14:05 BS', 'Invalid Date BS']);
});

test('a new post is sent as one JSON text, with the day and the time in Kathmandu', () => {
  // In Kathmandu this instant is already 03:00:30 on the 17th, so date and scheduleTime must show
  // the next day while scheduleDate keeps the instant in UTC. Comparing the whole text also fixes
  // the order of the keys.
  const opened = new Date('2025-12-16T21:15:30.000Z');
  expect(JSON.stringify(postInput(BLANK, 'c1', opened))).toBe(
    '{"newsFeedId":"","categoryId":"c1","category":"c1","title":"","content":"","date":"2025-12-17",' +
      '"scheduleDate":"2025-12-16T21:15:30.000Z","scheduleTime":"03:00:30","priority":"medium","isVisible":true,' +
      '"imageUrls":[],"links":[],"questionText":"","questionContent":"","questionImages":[],' +
      '"options":[{"id":"1","text":"","isCorrect":false},{"id":"2","text":"","isCorrect":false}],"solution":""}',
  );
});

test('an edit sends unchanged fields as the server gave them, and leaves out the text that the server never gives', () => {
  const form = formOf(post({ imageFiles: [image], question: [question('Yes')] }));
  // The single option of the server keeps its id, and the form is filled up to two options with
  // one that has the id '2'.
  expect(form.options.map(({ id }) => id)).toEqual(['o0', '2']);
  expect(clockOf(form, new Date())).toBe('10:15');
  // The fourth argument is the post as the server gave it. Its values win where the form still
  // agrees with them: the clock shows 10:15, but 10:15:00 is sent. The passage through JSON drops
  // keys that are undefined, as on the way to the server.
  const sent = JSON.parse(JSON.stringify(postInput(form, form.category, new Date(), post())));
  expect(sent).toMatchObject({
    newsFeedId: 'p1',
    date: '2025-12-17T08:20:00.000Z',
    scheduleDate: '2025-12-17T08:20:00.000Z',
    scheduleTime: '10:15:00',
    isVisible: false,
    imageUrls: ['a.jpg'],
    solution: 'This one.',
  });
  // A missing key is not the same as an empty text, which a new post does send here.
  expect(sent).not.toHaveProperty('questionContent');
});

test('a question needs a text, one right option and a solution', () => {
  const form = { ...BLANK, questionText: ' ', solution: ' ' };
  const options = BLANK.options.map((one, at) => ({ ...one, isCorrect: !at }));
  // The checks run in a fixed order and the first that fails gives the message: BLANK lacks all
  // three things but is told only about the title. A solution of one space counts as none.
  expect([BLANK, form, { ...form, options }, { ...form, options, solution: 'So' }].map(missing)).toEqual([
    'Question title is required',
    'At least one option must be correct',
    'Solution is required',
    undefined,
  ]);
});

/**
 * The error with which fetch in React Native fails when there is no connection.
 */
const lost = new TypeError('Network request failed');
const feedOf = (...newsfeeds: NewsFeedPost[]) => ({
  getPaginatedNewsFeedMobile: { newsfeeds, total: newsfeeds.length, page: 1, limit: 10 },
});

test('an answer to a question that could not be sent can be given again', async () => {
  let down = true;
  const { asked } = await open(<FeedScreen />, {
    getPaginatedNewsFeedMobile: () => feedOf(post({ question: [question('Yes', 'No')] })),
    // The first answer fails and the second succeeds, because down is read when the request comes
    // in.
    CreateQuestionResponse: () => (down ? lost : { createQuestionResponse: { success: true, message: '' } }),
  });
  await screen.findByText('Yes');
  await press('Yes', 'radio');
  await screen.findByText(NO_ANSWER);
  down = false;
  await press('No', 'radio');
  await screen.findByText('Answer saved');
  // Both taps must have reached the server. A question that locked itself after the lost answer
  // would leave this at one.
  expect(asked('CreateQuestionResponse')).toHaveLength(2);
});

// In both cases the server has stored the like but the screen still shows the old count: either
// the answer got lost, or it came and the feed could not be loaded after it.
test.each([
  ['whose answer was lost', lost, /^No answer came/],
  ['that the feed could not show yet', { likeNewsfeed: { success: true, message: null } }, 'Saved'],
])('a like %s is not taken back by the next tap', async (_, answer, told) => {
  let online = true;
  let isLiked = false;
  const { asked } = await open(<FeedScreen />, {
    getPaginatedNewsFeedMobile: () => (online ? feedOf(post({ isLiked, likes: isLiked ? 1 : 0 })) : lost),
    LikeNewsfeed: () => {
      isLiked = !isLiked;
      // From here on the feed can't be loaded, so the button keeps saying "Like 0" although the
      // server counts one like.
      online = false;
      return answer;
    },
  });
  await screen.findByText('To Bhaktapur');
  await press(/^Like 0/);
  await screen.findByText(told);
  // Waiting for a button that is not busy makes sure that the first tap has run its course, so the
  // second is not swallowed by it.
  const old = await screen.findByRole('button', { name: /^Like 0/, busy: false });
  online = true;
  await fireEvent.press(old);
  await screen.findByRole('button', { name: /^Like 1/ });
  // The operation toggles, so a second request would remove the like. The tap on the outdated
  // button must end in a fresh count without sending anything.
  expect(asked('LikeNewsfeed')).toHaveLength(1);
});

test.each([
  ['that newer ones have pushed out of the feed', true, 'Saved'],
  ['that was deleted', false, CHANGED],
])('the message after a like of a post %s', async (_, isThere, told) => {
  let newer: NewsFeedPost[] = [];
  const { asked } = await open(<FeedScreen />, {
    getPaginatedNewsFeedMobile: ({ page, limit }) => {
      const first = (Number(page) - 1) * Number(limit);
      // The post is there for the first load in both cases. Once newer is filled, it stays only if
      // isThere.
      const all = [...newer, ...(isThere || !newer.length ? [post()] : [])];
      // With eleven posts, page 2 starts at index 10 and holds just the old post. feedOf would
      // report the length of that page as the total, so the total is replaced by the number of all
      // posts.
      const { getPaginatedNewsFeedMobile: found } = feedOf(...all.slice(first, first + Number(limit)));
      return { getPaginatedNewsFeedMobile: { ...found, total: all.length } };
    },
    LikeNewsfeed: () => ({ likeNewsfeed: { success: true, message: null } }),
  });
  const like = await screen.findByRole('button', { name: /^Like 0/ });
  // The screen isn't told about the ten new posts, so the button found before still belongs to the
  // old one.
  newer = Array.from({ length: 10 }, (_, at) => post({ newsFeedId: `new ${at}` }));
  await fireEvent.press(like);
  await screen.findByText(told);
  // For a deleted post no like may be sent: the app has to find out first that it is gone.
  expect(asked('LikeNewsfeed')).toHaveLength(isThere ? 1 : 0);
});

test('a like can be taken back at once, although the number on its button has changed', async () => {
  let isLiked = false;
  const { asked } = await open(<FeedScreen />, {
    getPaginatedNewsFeedMobile: () => feedOf(post({ isLiked, likes: isLiked ? 1 : 0 })),
    LikeNewsfeed: () => {
      isLiked = !isLiked;
      return { likeNewsfeed: { success: true, message: null } };
    },
  });
  await screen.findByText('To Bhaktapur');
  await press(/^Like 0/);
  // The name changes from "Like 0" to "Like 1" with the first tap, and the button must then take a
  // second tap that really sends a request, unlike the tap on an outdated button above.
  const liked = await screen.findByRole('button', { name: /^Like 1/, busy: false });
  await fireEvent.press(liked, { nativeEvent: { pageX: 100 } });
  await waitFor(() => expect(asked('LikeNewsfeed')).toHaveLength(2));
});

test('a comment that was refused is in its field again', async () => {
  await open(<FeedScreen />, {
    getPaginatedNewsFeedMobile: () => feedOf(post()),
    GetNewsFeedComments: () => ({ getNewsFeedComments: { success: true, data: null } }),
    CreateNewsfeedComment: () => ({ createNewsfeedComment: { success: false, message: 'Comments are closed.' } }),
  });
  await screen.findByText('To Bhaktapur');
  await press(/^Comments 0/);
  await screen.findByText('No comments available');
  await fireEvent.changeText(screen.getByLabelText('Comment'), 'See you there');
  await press('Post');
  await screen.findByText('Comments are closed.');
  await press(/^Comments 0/);
  // getByLabelText throws when there is no such field, so this also proves that the comments are
  // open after the press.
  expect(screen.getByLabelText('Comment').props.value).toBe('See you there');
});

test('a half-written post stays open when the feed can no longer be loaded', async () => {
  let answer: object = feedOf(post());
  const { client } = await open(<TeacherFeedScreen />, {
    getPaginatedNewsFeedMobile: () => answer,
    GetMyFeedAvatar: () => ({ getMyFeedAvatar: '' }),
    GetAllNewsfeedCategories: () => ({ getAllCategories: [] }),
  });
  await screen.findByText('To Bhaktapur');
  await press(/^Share news/);
  await fireEvent.changeText(screen.getByLabelText('Title'), 'Half a');
  // Must be set before the store is reset, since the reset asks the active queries again. Its
  // promise may then reject, which is caught here because only the screen matters.
  answer = lost;
  await act(async () => void (await client.resetStore().catch(() => {})));
  await settled();
  expect(screen.getByLabelText('Title').props.value).toBe('Half a');
  // The failed load must not raise a message over the form either.
  expect(said).toEqual([]);
});

test('a post that was left is there again until it is sent', async () => {
  const { asked } = await open(<TeacherFeedScreen />, {
    getPaginatedNewsFeedMobile: () => feedOf(),
    GetMyFeedAvatar: () => ({ getMyFeedAvatar: '' }),
    GetAllNewsfeedCategories: () => ({ getAllCategories: [{ categoryId: 'c1', name: 'General' }] }),
    CreateNewsfeed: () => ({ createNewsfeed: { success: true, message: null } }),
  });
  await screen.findByText('No posts available');
  expect(asked('GetMyFeedAvatar')).toHaveLength(1);
  const reopen = async () => {
    await press(/^Share news/);
    await settled();
  };
  await reopen();
  // Nothing is filled in yet, so this press gives the first message in the list below and keeps no
  // draft.
  await press('Save Draft');
  await fireEvent.changeText(screen.getByLabelText('Title'), 'Trip');
  await fireEvent.changeText(screen.getByLabelText('Content'), 'To Bhaktapur');
  await press('Save Draft');
  await settled();
  await press('Close');
  await reopen();
  expect(screen.getByLabelText('Title').props.value).toBe('Trip');
  await screen.findByText(/^Kept from/);
  await press('Submit');
  await settled();
  expect(said).toEqual([
    'Error: Please fill in title and content',
    'Success: News item saved successfully!',
    'Post saved',
  ]);
  // The category was never chosen in this test: the form took the only one there is.
  expect(JSON.parse(String(asked('CreateNewsfeed')[0]?.input))).toMatchObject({ title: 'Trip', categoryId: 'c1' });
  await reopen();
  // Sending the post must clear the draft, so the form opens blank and without the note about a
  // kept text.
  expect([screen.getByLabelText('Title').props.value, screen.queryByText(/^Kept from/)]).toEqual(['', null]);
});
