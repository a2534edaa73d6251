/*
 * Shows one course of the catalogue and lets the student keep its videos and documents on the
 * phone. The route's `id` picks the course, and joined with an item's id it forms the key under
 * which `keep` stores that item. `keepItem` carries a tap through storing, reading the record
 * again, offering a document for sharing, and a closing message. The ticks come from the stored
 * record and not from state of their own, so a new one appears only after `kept.refetch`.
 */
import { useLocalSearchParams } from 'expo-router';
import BookX from 'lucide-react-native/icons/book-x';
import CircleCheck from 'lucide-react-native/icons/circle-check';
import CirclePlay from 'lucide-react-native/icons/circle-play';
import Download from 'lucide-react-native/icons/download';
import FileText from 'lucide-react-native/icons/file-text';
import { useState } from 'react';
import { View } from 'react-native';
import { useGlobalRefreshControl } from '@/common/GlobalRefreshControl';
import { ModuleHeader } from '@/common/headers/ModuleHeader';
import { useAuth } from '@/core/auth';
import { signInNumber, stands } from '@/data/signIn';
import { share } from '@/platform/download';
import { IconButton } from '@/ui/Button';
import { Card, Column, Line } from '@/ui/Card';
import { DownloadSheet } from '@/ui/DownloadSheet';
import { tell } from '@/ui/dialogs';
import { FailureLine } from '@/ui/ErrorScreen';
import { Expandable } from '@/ui/Expandable';
import { Fact } from '@/ui/Fact';
import { Page } from '@/ui/Page';
import { Placeholder } from '@/ui/Placeholder';
import { Section } from '@/ui/Section';
import { Colors, Spacing, Tones } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { useLocalData } from '../useLocalData';
import { type CourseSubchapter, courses, type ExtraCourse } from './courses';
import { Picture } from './ExtraLearningScreen';
import { keep, loadDownloadedContent } from './kept';

export function ExtraLearningDetail() {
  const { id } = useLocalSearchParams<{ id: string }>();
  // `hasOwn` keeps inherited names out: an `id` of "toString" would otherwise find a function on
  // the object's prototype and be drawn as a course.
  const course = Object.hasOwn(courses, id) ? courses[id] : undefined;
  if (!course) return <Placeholder icon={BookX} text="Learning content not found" />;
  return <Course id={id} course={course} />;
}

/**
 * Stands apart from `ExtraLearningDetail` so that its hooks run only for a course that exists, and
 * in the same order at every render.
 */
function Course({ id, course }: { id: string; course: ExtraCourse }) {
  const refreshControl = useGlobalRefreshControl();
  const userId = useAuth().userDetails?.id ?? '';
  // Holds only the entries whose `userIds` include this student, though the phone has one record
  // for everybody. While there is no `data`, the items appear as not kept.
  const kept = useLocalData(() => loadDownloadedContent(userId), userId);
  /** The document that is being downloaded, such as "1_1.2". Empty if there is none, or if the person has closed the `DownloadSheet`. */
  const [awaited, wait] = useState('');

  async function keepItem(item: CourseSubchapter, chapterTitle: string) {
    // Must be built like the key that the rows below look up in `kept.data`: item "1.2" of course
    // "1" gives "1_1.2".
    const key = `${id}_${item.id}`;
    // Taken before the first `await`, because the sign-in may change while a download runs.
    // `stands` checks it afterwards, before anything is said or shared.
    const number = signInNumber();
    const isVideo = item.type === 'video';
    if (!isVideo) wait(key);
    // A failure is logged and leaves `uri` undefined, which is how the lines below tell it from
    // success.
    const uri = await keep(userId, item, key, chapterTitle, course).catch((error) => {
      console.warn('Error handling content:', error);
    });
    // Closes the sheet only if it still waits for this item. If the person closed it during
    // "1_1.2" and then began "1_2.2", the end of the first must leave the sheet of the second
    // open. This comes before the sign-in check, so that an early return can't leave the sheet
    // open.
    wait((now) => (now === key ? '' : now));
    if (!stands(number)) return;
    if (uri === undefined) return tell('Error', 'Failed to process content. Please try again.');
    // Comes before sharing, so that the tick doesn't have to wait until the person is done with
    // the share sheet.
    await kept.refetch();
    // Ignore errors: closing the sheet without a choice may count as one.
    if (!isVideo) await share?.(uri, 'application/pdf').catch(() => {});
    await tell('Success', isVideo ? 'Video saved successfully!' : 'PDF downloaded successfully!');
  }

  // Closing the `DownloadSheet` only empties `awaited`. The download goes on and still ends with
  // its message.
  return (
    <View style={{ flex: 1 }}>
      <ModuleHeader kicker="Learn" title="Extra Learning" />
      <Page reload={refreshControl} gap="lg">
        <Picture uri={course.image} />
        <Words heading size="2xl" bold>
          {course.title}
        </Words>
        <View style={{ flexDirection: 'row', flexWrap: 'wrap', columnGap: Spacing.xl, rowGap: Spacing.sm }}>
          <Fact label="Duration" value={course.duration} />
          <Fact label="Level" value={course.level} />
          <Fact label="Category" value={course.category} />
        </View>
        <Fact label="Instructor" value={course.instructor} />
        <Section title="About This Course">
          <Words style={{ lineHeight: 22 }}>{course.description}</Words>
        </Section>
        <Section title="Course Content">
          {kept.failed ? <FailureLine text="What you have kept can't be read." onRetry={kept.refetch} /> : null}
          {course.chapters.map(({ id: chapter, title, subchapters }) => (
            <Card key={chapter} style={{ paddingVertical: Spacing.sm }}>
              <Expandable title={title}>
                {subchapters.map((item) => (
                  <Item
                    key={item.id}
                    item={item}
                    kept={kept.data?.[`${id}_${item.id}`] !== undefined}
                    onKeep={() => keepItem(item, title)}
                  />
                ))}
              </Expandable>
            </Card>
          ))}
        </Section>
      </Page>
      <DownloadSheet open={awaited !== ''} onClose={() => wait('')} />
    </View>
  );
}

type ItemProps = { item: CourseSubchapter; kept: boolean; onKeep: () => unknown };

/**
 * The button's label carries the title, since a screen reader would otherwise meet the same "Keep"
 * in every row. A kept item can be pressed again, and its entry is then written anew.
 */
function Item({ item: { title, type, duration }, kept, onKeep }: ItemProps) {
  const Kind = type === 'video' ? CirclePlay : FileText;
  return (
    <Line gap="md">
      <Kind size={22} color={Colors.primary} />
      <Column>
        <Words strong>{title}</Words>
        <Words size="sm" quiet>
          {duration}
        </Words>
      </Column>
      <IconButton
        label={`${kept ? 'Kept' : 'Keep'}: ${title}`}
        icon={kept ? CircleCheck : Download}
        color={kept ? Tones.emerald.icon : undefined}
        onPress={onKeep}
        style={{ minWidth: 44, minHeight: 44 }}
      />
    </Line>
  );
}
