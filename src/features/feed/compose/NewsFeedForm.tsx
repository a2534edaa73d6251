/*
 * Writes a new post or edits an existing one, in a sheet. The values live in one `useForm` state,
 * which the fields and tabs change piece by piece and whose `files` carries the picture work. On
 * submit, `postInput` builds the message from that state, and it goes out through `useSendOnce`
 * for a new post or `useEdit` for an existing one. Both are also told how to read posts back from
 * the server. The moment of opening stands in for a day or time that was not chosen, on screen and
 * in the message.
 */
import Clock from 'lucide-react-native/icons/clock';
import Eye from 'lucide-react-native/icons/eye';
import EyeOff from 'lucide-react-native/icons/eye-off';
import { useState } from 'react';
import { CREATE_NEWSFEED, GET_ALL_NEWSFEED_CATEGORIES } from '@/api/principal';
import { DayButton } from '@/calendar/DayButton';
import { nepaliDate, nepaliDay } from '@/calendar/written';
import { useForm } from '@/core/form';
import { withoutKeys } from '@/core/formFiles';
import { formatUtcClockTime, schoolMoment, schoolNow } from '@/core/schoolTime';
import { useAsk } from '@/data/ask';
import { choicesOf, chosenOf } from '@/data/choices';
import { useEdit } from '@/data/edit';
import type { Outcome } from '@/data/send';
import { firstPage, type Once, useSendOnce } from '@/data/sendOnce';
import { isAlike } from '@/data/server';
import { DateInput } from '@/platform/DateInput';
import { Button } from '@/ui/Button';
import { Card, Line } from '@/ui/Card';
import { ChipRow } from '@/ui/ChipRow';
import { tell } from '@/ui/dialogs';
import { Fact } from '@/ui/Fact';
import { Field } from '@/ui/Field';
import { IconRows } from '@/ui/IconRows';
import { Sheet } from '@/ui/Sheet';
import { ScrollView } from '@/ui/scrolling';
import { Tabs } from '@/ui/Tabs';
import { joinParts } from '@/ui/text';
import { Colors, inkOf, Radius, Spacing, Tones } from '@/ui/tokens';
import { asText, LATEST, type NewsFeedPost, postAt } from '../posts';
import { LinksTab, withTyped } from './LinksTab';
import { PictureField } from './PictureField';
import { BLANK, clockOf, dayOf, formOf, missing, type Picture, postInput } from './post';
import { QuestionTab } from './QuestionTab';

/**
 * `BLANK` starts a post with 'medium', so that value has to stay in this list for a new post to
 * show a chosen priority.
 */
const PRIORITIES = [
  { value: 'low', label: 'Low', color: Colors.success },
  { value: 'medium', label: 'Medium', color: Colors.warning },
  { value: 'high', label: 'High', color: Colors.error },
];
/**
 * `as const` keeps the keys as literal types, from which the `tab` state gets its type. The key
 * 'questions' also turns on the check in `handleSubmitNewsfeed`.
 */
const TABS = [
  ['media', 'Media'],
  ['links', 'Links'],
  ['questions', 'Questions'],
] as const;
const BLUE = Tones.blue.icon;

const WORDS: Outcome = {
  done: ['Post saved'],
  refused: ['Something went wrong'],
  failed: ['Something went wrong', undefined, 'always'],
  as: 'title',
};

type Told = { title: string | null; content: string | null; imageUrls: readonly unknown[] };
/** The values by which the app recognises a sent post at the school. Only the number of pictures counts, since their names change. */
const identityOf = ({ title, content, imageUrls }: Told) => [title, content, imageUrls.length];

type Category = { value: string; label: string | null };
/**
 * Tells `useSendOnce` how to put a new post into words and how to look for it in the feed. It
 * needs the categories because the message holds only the id of one, not its label.
 */
const once = (categories: readonly Category[]): Once<ReturnType<typeof asText>> => ({
  says({ input }) {
    // The message was turned into text by `asText`, so its `input` has to be parsed before its
    // fields can be read. `find` does the same.
    const post: ReturnType<typeof postInput> = JSON.parse(input);
    // Pictures of the post and of its question are counted together: two and one give "Pictures:
    // 3".
    const pictures = post.imageUrls.length + post.questionImages.length;
    return joinParts(
      [
        post.title,
        joinParts(
          [
            `${nepaliDate(post.scheduleDate)} ${clockOf(post, schoolNow())}`,
            categories.find(({ value }) => value === post.category)?.label,
            post.priority,
            post.isVisible ? '' : 'hidden',
          ],
          ', ',
        ),
        post.content,
        ...post.links,
        post.questionText,
        ...post.options.map(({ text, isCorrect }) => (isCorrect ? `${text} (correct)` : text)),
        post.solution,
        pictures ? `Pictures: ${pictures}` : '',
      ],
      '\n',
    );
  },
  async find({ input }, server) {
    const post = JSON.parse(input);
    // `postInput` has filled in the day and time, so `now` matters here mainly for the comparison
    // with the time of publication.
    const now = schoolNow();
    // A hidden post, or a post for a later time, is not in the feed yet. So the app can't find out whether it has arrived.
    if (!post.isVisible || schoolMoment(dayOf(post, now), `${clockOf(post, now)}:00`) > now) return;
    // The feed uses other field names than the message, so both are brought to the same three
    // values. A post without image files counts as one with 0 pictures.
    const told = ({ newsTitle, newsContent, imageFiles }: NewsFeedPost) =>
      identityOf({ title: newsTitle, content: newsContent, imageUrls: imageFiles ?? [] });
    const { getPaginatedNewsFeedMobile: found } = await server(LATEST.query, LATEST.variables);
    // Each post on the page becomes a pair: its id, and whether it looks like the sent one. The
    // limit has to be the one the query ran with, so it is read from the same variables.
    return firstPage(found.newsfeeds, { limit: LATEST.variables.limit, total: found.total }, (one) => [
      one.newsFeedId,
      isAlike(told(one), identityOf(post)),
    ]);
  },
});

type NewsFeedFormProps = {
  title: string;
  subtitle?: string;
  /** The post to edit. Without it the form writes a new one. */
  initialData?: NewsFeedPost;
  onClose: () => void;
};

/**
 * Whether there is a `post` decides the starting values, the way of sending, the height of the
 * sheet and whether "Save Draft" is offered. Its id is part of the key given to `useForm`, so the
 * forms of two posts have different keys.
 */
export function NewsFeedForm({ title, subtitle, initialData: post, onClose }: NewsFeedFormProps) {
  // `link` is the text in the field for links.
  const { form, change, files, kept, store, sending, begin, deliver } = useForm(
    `post ${post?.newsFeedId ?? ''}`,
    { ...(post ? formOf(post) : BLANK), link: '' },
    { lasts: !post },
  );
  // A post for which no time was chosen gets the moment when the form was opened.
  const [opened] = useState(schoolNow);
  const [tab, setTab] = useState<(typeof TABS)[number][0]>('media');

  const asked = useAsk({ query: GET_ALL_NEWSFEED_CATEGORIES });
  const categories = choicesOf(asked, (data) => data.getAllCategories.map((one) => [one.name, one.categoryId]));
  // This value, not `form.category`, is both shown and sent, so the marked chip and the message
  // agree.
  const category = chosenOf(categories.items, form.category);

  const pictures = (key: 'images' | 'questionImages') => ({
    pictures: form[key],
    // An upload ends some time after it began, so the next list is worked out from the form as it
    // is by then. With the list of an earlier render, pictures removed in the meantime would come
    // back and added ones would be lost.
    onChange: (next: (pictures: Picture[]) => Picture[]) => change((old) => ({ [key]: next(old[key]) })),
    held: files,
    disabled: sending,
  });

  const [create] = useSendOnce(CREATE_NEWSFEED, WORDS, once(categories.items));
  const [correct] = useEdit(CREATE_NEWSFEED, asText, WORDS, {
    read: (one: NewsFeedPost, server) => postAt(server, one.newsFeedId),
    // The stored post takes the same path as the edited one, `formOf` and then `postInput` with
    // the same `opened`. A missing schedule time is therefore filled in alike on both sides and
    // doesn't look like a change.
    asSent: (one) => postInput(formOf(one), one.newsFeedCategoryId ?? '', opened, one),
  });

  async function handleSubmitNewsfeed() {
    // The question is checked only while its tab is open, so a post without a question can be sent
    // from the other two tabs.
    const lack = tab === 'questions' && missing(form);
    if (lack) return tell(lack);
    // The form itself is left as it is. If the send fails, the text is still in the field, and a
    // second try counts it once again, not twice.
    const whole = { ...form, links: withTyped(form.links, form.link) };
    const input = postInput(whole, category, opened, post);
    // The message is built by now and holds only the names and titles of the pictures, so it
    // doesn't need their keys. They are dropped before the send, while it is still open whether
    // the server will take the post.
    change({ images: withoutKeys(form.images), questionImages: withoutKeys(form.questionImages) });
    // An edit passes the old post along with the new values. A new post goes as text, which is the
    // form that `once` parses.
    await deliver<unknown>(post ? correct(post, input, { begin }) : create(asText(input), { begin }), onClose);
  }

  async function saveDraft() {
    // A draft needs a title and content, but its question may be unfinished: `missing` is not
    // asked here.
    if (!form.title || !form.content) return tell('Error', 'Please fill in title and content');
    if (!(await store())) return tell('Error', 'The draft could not be saved on this phone.');
    return tell('Success', 'News item saved successfully!');
  }

  // A picked 14:30 is kept as "14:30:00", and `clockOf` cuts it back to "14:30" for the input.
  const clock = clockOf(form, opened);
  // The formatter gets a full UTC instant, so the day in it is mere filling, and the Z keeps the
  // clock from being shifted by a time zone.
  const time = formatUtcClockTime(`2025-01-01T${clock}Z`);
  return (
    <Sheet
      open
      title={title}
      subtitle={subtitle}
      onClose={onClose}
      closeOnBackdrop={false}
      height={post ? 0.5 : 0.94}
      style={{ flex: 1 }}
    >
      <ScrollView
        style={{ flex: 1 }}
        contentContainerStyle={{ gap: Spacing.base, paddingHorizontal: Spacing.base, paddingBottom: Spacing.base }}
      >
        {kept}
        <Field
          label="Title"
          placeholder="Enter news title..."
          value={form.title}
          onChangeText={(title) => change({ title })}
        />
        <Field
          multiline
          label="Content"
          placeholder="Write your news content here..."
          value={form.content}
          onChangeText={(content) => change({ content })}
        />
        <DayButton
          label="Schedule Date"
          title="Select Schedule Date (BS)"
          day={dayOf(form, opened)}
          write={(day) => `${nepaliDay(day)} BS`}
          onDay={(day) => change({ scheduleDate: schoolMoment(day).toISOString() })}
          framed
        />
        <DateInput
          mode="time"
          label={`Schedule Time, ${time}`}
          value={clock}
          onValue={(next) => change({ scheduleTime: `${next}:00` })}
        >
          <Card framed style={{ paddingHorizontal: Spacing.md, paddingVertical: Spacing.sm, borderRadius: Radius.md }}>
            <Fact icon={Clock} tint={Colors.primary} label="Schedule Time" value={time} />
          </Card>
        </DateInput>
        <ChipRow
          labelled
          scrolls
          label="Category"
          {...categories}
          value={category}
          onSelect={(next) => change({ category: next })}
        />
        <ChipRow
          labelled
          label="Priority"
          items={PRIORITIES}
          value={form.priority}
          onSelect={(priority) => change({ priority })}
        />
        <Tabs tabs={TABS} value={tab} onSelect={setTab} color={inkOf(BLUE)} />
        {tab === 'media' ? <PictureField of="post" {...pictures('images')} /> : null}
        {tab === 'links' ? (
          <LinksTab
            links={form.links}
            onChange={(links) => change({ links })}
            link={form.link}
            onType={(link) => change({ link })}
          />
        ) : null}
        {tab === 'questions' ? (
          <QuestionTab form={form} onChange={change}>
            <PictureField of="question" {...pictures('questionImages')} />
          </QuestionTab>
        ) : null}
        <IconRows
          rows={[
            {
              icon: form.isVisible ? Eye : EyeOff,
              title: form.isVisible ? 'Public' : 'Private',
              description: 'Visibility',
              value: form.isVisible,
              // A post sent as private can't be looked for afterwards, since `find` gives up on
              // hidden posts.
              onChange: (isVisible) => change({ isVisible }),
            },
          ]}
        />
        <Line>
          {post ? null : (
            <Button look="outlined" label="Save Draft" disabled={files.busy} onPress={saveDraft} style={{ flex: 1 }} />
          )}
          <Button
            label="Submit"
            disabled={files.busy}
            busy={sending}
            onPress={handleSubmitNewsfeed}
            style={{ flex: 1 }}
          />
        </Line>
      </ScrollView>
    </Sheet>
  );
}
