import Clock from 'lucide-react-native/icons/clock';
import Eye from 'lucide-react-native/icons/eye';
import EyeOff from 'lucide-react-native/icons/eye-off';
import { useState } from 'react';
import { ScrollView } from 'react-native';
import { CREATE_NEWSFEED, GET_ALL_NEWSFEED_CATEGORIES } from '@/api/principal';
import { DayButton } from '@/calendar/DayButton';
import { nepaliDate, nepaliDay } from '@/calendar/written';
import { useAuth } from '@/core/auth';
import { useForm } from '@/core/form';
import { formatUtcClockTime, schoolMoment } from '@/core/schoolTime';
import { useAsk } from '@/data/ask';
import { choicesOf } from '@/data/choices';
import { useEdit } from '@/data/edit';
import type { Outcome } from '@/data/send';
import { firstPage, type Once, useSendOnce } from '@/data/sendOnce';
import { isAlike } from '@/data/server';
import { DateInput } from '@/platform/DateInput';
import { Button } from '@/ui/Button';
import { Card, Line } from '@/ui/Card';
import { ChipRow } from '@/ui/ChipRow';
import { confirm, tell } from '@/ui/dialogs';
import { Fact } from '@/ui/Fact';
import { Field } from '@/ui/Field';
import { IconRows } from '@/ui/IconRows';
import { Sheet } from '@/ui/Sheet';
import { Tabs } from '@/ui/Tabs';
import { joinParts } from '@/ui/text';
import { Colors, inkOf, Radius, Spacing, Tones } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { asText, LATEST, type NewsFeedPost, postAt } from '../posts';
import { useSavedPost } from './draft';
import { LinksTab, withTyped } from './LinksTab';
import { PictureField } from './PictureField';
import { BLANK, clockOf, dayOf, formOf, missing, type Picture, type PostForm, postInput } from './post';
import { QuestionTab } from './QuestionTab';

const PRIORITIES = [
  { value: 'low', label: 'Low', color: Colors.success },
  { value: 'medium', label: 'Medium', color: Colors.warning },
  { value: 'high', label: 'High', color: Colors.error },
];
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
const once = (categories: readonly Category[]): Once<ReturnType<typeof asText>> => ({
  says({ input }) {
    const post: ReturnType<typeof postInput> = JSON.parse(input);
    const pictures = post.imageUrls.length + post.questionImages.length;
    return joinParts(
      [
        post.title,
        joinParts(
          [
            `${nepaliDate(post.scheduleDate)} ${clockOf(post, new Date())}`,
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
    const now = new Date();
    // A hidden post, or a post for a later time, is not in the feed yet. So the app can't find out whether it has arrived.
    if (!post.isVisible || schoolMoment(dayOf(post, now), `${clockOf(post, now)}:00`) > now) return;
    const told = ({ newsTitle, newsContent, imageFiles }: NewsFeedPost) =>
      identityOf({ title: newsTitle, content: newsContent, imageUrls: imageFiles ?? [] });
    const { getPaginatedNewsFeedMobile: found } = await server(LATEST.query, LATEST.variables);
    return firstPage(found.newsfeeds, { limit: LATEST.variables.limit, total: found.total }, (one) => [
      one.newsFeedId,
      isAlike(told(one), identityOf(post)),
    ]);
  },
});

/**
 * What the form holds: the post, and the text in the field for links. `isDraft` means that the post comes from the saved draft, which is
 * deleted once the post is sent. `opened` is the moment when writing began.
 */
type Held = PostForm & { link: string; isDraft: boolean; opened: string };
const heldOf = (post: PostForm): Held => ({ ...post, link: '', isDraft: false, opened: '' });
const NEW = heldOf(BLANK);

type NewsFeedFormProps = {
  title: string;
  subtitle?: string;
  /** The post to edit. Without it the form writes a new one. */
  initialData?: NewsFeedPost;
  onClose: () => void;
};

export function NewsFeedForm({ title, subtitle, initialData: post, onClose }: NewsFeedFormProps) {
  const {
    form,
    change: write,
    cancel,
    begin,
    deliver,
  } = useForm(`post ${post?.newsFeedId ?? ''}`, () => (post ? heldOf(formOf(post)) : NEW));
  const [now] = useState(() => new Date());
  // A post without a chosen time gets the moment when its first words were written, even if the app was restarted since then.
  const opened = form.opened ? new Date(form.opened) : now;
  const change: typeof write = (changes) =>
    write((old) => ({ opened: opened.toISOString(), ...(typeof changes === 'function' ? changes(old) : changes) }));
  const [tab, setTab] = useState<(typeof TABS)[number][0]>('media');
  const draft = useSavedPost(useAuth().userDetails?.id ?? '', !post);

  const asked = useAsk({ query: GET_ALL_NEWSFEED_CATEGORIES });
  const categories = choicesOf(asked, (data) => data.getAllCategories.map((one) => [one.name, one.categoryId]));
  const category = form.category || categories.items[0]?.value || '';

  /** The number of files that are being stored or deleted now. */
  const [running, setRunning] = useState(0);
  async function busily<Result>(work: () => Promise<Result>) {
    setRunning((count) => count + 1);
    const result = await work();
    setRunning((count) => count - 1);
    return result;
  }
  const pictures = (key: 'images' | 'questionImages') => ({
    pictures: form[key],
    onChange: (next: (pictures: Picture[]) => Picture[]) => change((old) => ({ [key]: next(old[key]) })),
    busily,
  });

  const [create, creating] = useSendOnce(CREATE_NEWSFEED, WORDS, once(categories.items));
  const [correct, correcting] = useEdit(CREATE_NEWSFEED, asText, WORDS, {
    read: (one: NewsFeedPost, server) => postAt(server, one.newsFeedId),
    asSent: (one) => postInput(formOf(one), one.newsFeedCategoryId ?? '', opened, one),
  });

  const whole = { ...form, links: withTyped(form.links, form.link) };
  async function handleSubmitNewsfeed() {
    const lack = tab === 'questions' && missing(form);
    if (lack) return tell(lack);
    const input = postInput(whole, category, opened, post);
    const sent = await deliver<unknown>(
      post ? correct(post, input, { begin }) : create(asText(input), { begin }),
      onClose,
    );
    if (sent && form.isDraft) draft.discard();
  }

  async function saveDraft() {
    if (!form.title || !form.content) return tell('Error', 'Please fill in title and content');
    const older = !form.isDraft && draft.saved?.title;
    if (older && !(await confirm('Replace the saved draft?', `"${older}" is still there.`, 'Replace'))) return;
    if (!(await draft.save(whole))) return tell('Error', 'The draft could not be saved on this phone.');
    cancel();
    return tell('Success', 'News item saved successfully!');
  }

  const clock = clockOf(form, opened);
  const time = formatUtcClockTime(`2025-01-01T${clock}Z`);
  return (
    <Sheet
      open
      title={title}
      subtitle={subtitle}
      onClose={onClose}
      onCancel={() => cancel(onClose)}
      closeOnBackdrop={false}
      height={post ? 0.5 : 0.94}
      style={{ flex: 1 }}
    >
      <ScrollView
        keyboardShouldPersistTaps="handled"
        style={{ flex: 1 }}
        contentContainerStyle={{ gap: Spacing.base, paddingHorizontal: Spacing.base, paddingBottom: Spacing.base }}
      >
        {/* The saved draft is offered only while the form is empty, because it replaces the text. */}
        {draft.saved && form === NEW ? (
          <Card framed style={{ backgroundColor: Colors.primaryLight }}>
            <Words strong>You have a saved draft</Words>
            <Words quiet lines={1}>
              {draft.saved.title}
            </Words>
            <Line>
              <Button
                label="Continue"
                onPress={() => change({ ...draft.saved, opened: now.toISOString(), isDraft: true })}
              />
              <Button look="plain" label="Discard" onPress={draft.discard} />
            </Line>
          </Card>
        ) : null}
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
              onChange: (isVisible) => change({ isVisible }),
            },
          ]}
        />
        <Line>
          {post ? null : (
            <Button look="outlined" label="Save Draft" disabled={running > 0} onPress={saveDraft} style={{ flex: 1 }} />
          )}
          <Button
            label="Submit"
            disabled={running > 0}
            busy={creating || correcting}
            onPress={handleSubmitNewsfeed}
            style={{ flex: 1 }}
          />
        </Line>
      </ScrollView>
    </Sheet>
  );
}
