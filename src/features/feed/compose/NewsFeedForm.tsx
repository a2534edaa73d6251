import Clock from 'lucide-react-native/icons/clock';
import Eye from 'lucide-react-native/icons/eye';
import EyeOff from 'lucide-react-native/icons/eye-off';
import { useState } from 'react';
import { ScrollView } from 'react-native';
import { CREATE_NEWSFEED, GET_ALL_NEWSFEED_CATEGORIES } from '@/api/principal';
import { DayButton } from '@/calendar/DayButton';
import { nepaliDay } from '@/calendar/written';
import { useKeptForm } from '@/common/useForm';
import { useAuth } from '@/core/auth';
import { formatUtcClockTime, schoolMoment } from '@/core/schoolTime';
import { useAsk } from '@/data/ask';
import { choicesOf } from '@/data/choices';
import { useEdit } from '@/data/edit';
import type { Outcome } from '@/data/send';
import { type Once, useSendOnce } from '@/data/sendOnce';
import { DateInput } from '@/platform/DateInput';
import { Button } from '@/ui/Button';
import { Card, Line } from '@/ui/Card';
import { ChipRow } from '@/ui/ChipRow';
import { ask, tell } from '@/ui/dialogs';
import { Fact } from '@/ui/Fact';
import { Field } from '@/ui/Field';
import { Rows } from '@/ui/rows';
import { Tabs } from '@/ui/Tabs';
import { Colors, Radius, Spacing, Tones } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { asText, latestPosts, type NewsFeedPost } from '../posts';
import { useSavedPost, withoutKeys } from './draft';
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

type Input = ReturnType<typeof postInput>;
const ONCE: Once<ReturnType<typeof asText>> = {
  // A post counts from when its form was opened, and its pictures have other names when they are chosen again.
  same({ input }) {
    const { title, content, links, questionText, imageUrls }: Input = JSON.parse(input);
    return [title, content, links, questionText, imageUrls.length];
  },
  async find({ input }, server) {
    const { title, content, imageUrls }: Input = JSON.parse(input);
    return (await latestPosts(server))
      .filter(
        (one) =>
          one.newsTitle === title && one.newsContent === content && (one.imageFiles?.length ?? 0) === imageUrls.length,
      )
      .map((one) => one.newsFeedId);
  },
};

type NewsFeedFormProps = {
  /** The post that is corrected; a new one without it. */
  initialData?: NewsFeedPost;
  /** After a good send. */
  onClose: () => void;
  /** While the outcome of a send is open the form must stay: it alone has the text. */
  onSending: (sending: boolean) => void;
};

export function NewsFeedForm({ initialData: post, onClose, onSending }: NewsFeedFormProps) {
  const [opened] = useState(() => new Date());
  const [form, setForm] = useState(() => (post ? formOf(post) : BLANK));
  const change = (changes: Partial<PostForm>) => setForm((old) => ({ ...old, ...changes }));
  const [tab, setTab] = useState<(typeof TABS)[number][0]>('media');
  const [link, setLink] = useState('');
  const draft = useSavedPost(useAuth().userDetails?.id ?? '', !post);
  /** What the saved draft holds needs no keeping. */
  const [saved, setSaved] = useState<PostForm>();
  const { isTaken } = draft;
  const forget = useKeptForm(post || form === saved ? undefined : 'new post', { form, isTaken }, (before) => {
    setForm(before.form);
    if (before.isTaken) draft.take();
  });

  const asked = useAsk({ query: GET_ALL_NEWSFEED_CATEGORIES });
  const categories = choicesOf(asked, (data) => data.getAllCategories?.map((one) => [one.name, one.categoryId]));
  const category = form.category || categories.items[0]?.value || '';

  /** How many files are being stored or deleted. */
  const [running, setRunning] = useState(0);
  async function busily<Result>(work: () => Promise<Result>) {
    setRunning((count) => count + 1);
    const result = await work();
    setRunning((count) => count - 1);
    return result;
  }
  const pictures = (key: 'images' | 'questionImages') => ({
    pictures: form[key],
    onChange: (next: (pictures: Picture[]) => Picture[]) => setForm((old) => ({ ...old, [key]: next(old[key]) })),
    busily,
  });

  const [create, creating] = useSendOnce(CREATE_NEWSFEED, WORDS, ONCE);
  const [correct, correcting] = useEdit(CREATE_NEWSFEED, asText, WORDS, {
    // Those that the feed no longer shows can't be read.
    read: async (one: NewsFeedPost, server) =>
      (await latestPosts(server)).find(({ newsFeedId }) => newsFeedId === one.newsFeedId) ?? one,
    asSent: (one) => postInput(formOf(one), one.newsFeedCategoryId ?? '', opened, one),
  });

  async function handleSubmitNewsfeed() {
    const lack = tab === 'questions' && missing(form);
    if (lack) return tell(lack);
    onSending(true);
    const input = postInput({ ...form, links: withTyped(form.links, link) }, category, opened, post);
    const sent = await (post ? correct(post, input) : create(asText(input)));
    onSending(false);
    if (!sent) return;
    draft.posted();
    forget();
    onClose();
  }

  async function saveDraft() {
    if (!form.title || !form.content) return tell('Error', 'Please fill in title and content');
    const older = draft.offered?.title;
    if (older && !(await ask('Replace the saved draft?', `"${older}" is still there.`, 'Replace'))) return;
    if (!(await draft.save({ ...form, links: withTyped(form.links, link) })))
      return tell('Error', 'The draft could not be saved on this phone.');
    const now = withoutKeys(form);
    setForm((latest) => (latest === form ? now : withoutKeys(latest)));
    setSaved(now);
    return tell('Success', 'News item saved successfully!');
  }

  const clock = clockOf(form, opened);
  const time = formatUtcClockTime(`2025-01-01T${clock}Z`);
  return (
    <ScrollView
      keyboardShouldPersistTaps="handled"
      style={{ flex: 1 }}
      contentContainerStyle={{ gap: Spacing.base, paddingHorizontal: Spacing.base, paddingBottom: Spacing.base }}
    >
      {/* Not over what has been written already. */}
      {draft.offered && form === BLANK ? (
        <Card framed style={{ backgroundColor: Colors.primaryLight }}>
          <Words strong>You have a saved draft</Words>
          <Words quiet lines={1}>
            {draft.offered.title}
          </Words>
          <Line>
            <Button
              label="Continue"
              onPress={() => {
                if (draft.offered) setForm(draft.offered);
                draft.take();
              }}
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
        style={frame}
      />
      <DateInput
        mode="time"
        label={`Schedule Time, ${time}`}
        value={clock}
        onValue={(next) => change({ scheduleTime: `${next}:00` })}
      >
        <Card style={{ ...frame, paddingHorizontal: Spacing.md, paddingVertical: Spacing.sm }}>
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
      <Tabs tabs={TABS} value={tab} onSelect={setTab} color={BLUE} />
      {tab === 'media' ? <PictureField of="post" {...pictures('images')} /> : null}
      {tab === 'links' ? (
        <LinksTab links={form.links} onChange={(links) => change({ links })} link={link} onType={setLink} />
      ) : null}
      {tab === 'questions' ? (
        <QuestionTab form={form} onChange={change}>
          <PictureField of="question" {...pictures('questionImages')} />
        </QuestionTab>
      ) : null}
      <Rows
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
  );
}

const frame = { shadowOpacity: 0, elevation: 0, borderWidth: 1, borderColor: Colors.border, borderRadius: Radius.md };
