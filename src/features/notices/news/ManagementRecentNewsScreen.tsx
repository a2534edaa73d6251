/*
 * Shows the day's entries as one list and, for editors, a floating button that opens the form for
 * a new notice. `useDayNews` gives the entries along with the separate answers for news and
 * notices. Each answer can fail by itself, so its trouble appears above whatever entries there
 * are.
 */
import Newspaper from 'lucide-react-native/icons/newspaper';
import Plus from 'lucide-react-native/icons/plus';
import { type ReactElement, useState } from 'react';
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { englishDate } from '@/calendar/written';
import { ManagementHeader } from '@/common/headers/roleHeaders';
import { useAuth } from '@/core/auth';
import { useToday } from '@/core/clock';
import { type Answer, explain, Outdated } from '@/data/ask';
import { Button } from '@/ui/Button';
import { FailureCard } from '@/ui/ErrorScreen';
import { List } from '@/ui/List';
import { Placeholder } from '@/ui/Placeholder';
import { PageEnd } from '@/ui/pageEnd';
import { joinParts } from '@/ui/text';
import { Radius, Shadow, Spacing } from '@/ui/tokens';
import { AddNoticeModal } from '../compose/AddNoticeModal';
import { PlainNoticeCard } from '../PlainNoticeCard';
import { isNoticeEditor, type NewsListEntry, useDayNews } from './useDayNews';

/**
 * The check on `updatedAt` keeps a missing date away from `englishDate`. A notice in 'General'
 * with the priority 'high' ends in "General · HIGH".
 */
const noteOf = ({ updatedAt, category, priority }: NewsListEntry) =>
  joinParts([updatedAt && englishDate(updatedAt), category, priority?.toUpperCase()], ' · ');

/** Today's news. People who write notices also see the school's notices, above the news. */
export function ManagementRecentNewsScreen() {
  // Decides what the hook is asked for, the room at the list's end and whether the button and its
  // form exist.
  const editor = isNoticeEditor(useAuth().userDetails?.role);
  // 'network-only' asks the server when the screen mounts, even if the cache has an answer.
  const { entries, news, notices, complete } = useDayNews(useToday(), { editor, fetchPolicy: 'network-only' });
  const [adding, setAdding] = useState(false);
  const { bottom } = useSafeAreaInsets();
  const failures: ReactElement[] = [];
  // The title is also the React key, so the two calls need different ones. An absent answer adds
  // nothing. `failed` is tested first, since an answer with an error but without `failed` gets the
  // milder `Outdated`.
  function addFailure(title: string, asked: Answer | undefined) {
    if (asked?.failed)
      failures.push(<FailureCard key={title} title={title} text={explain(asked.error)} onRetry={asked.refetch} />);
    else if (asked?.error) failures.push(<Outdated key={title} asked={asked} />);
  }
  addFailure('News could not be loaded', news);
  addFailure('Notices could not be loaded', notices);
  // An empty list has three faces: the text once everything is complete, nothing beside the
  // failure cards, and otherwise a bare placeholder. A reload waits for both requests; without
  // notices, the undefined in `Promise.all` counts as done.
  return (
    <View style={{ flex: 1 }}>
      {/* Leaves room at the end of the list for the floating button. */}
      <PageEnd value={editor ? FLOAT + BUTTON + Spacing.base : Spacing.base}>
        <List
          header={<ManagementHeader title="Recent News" />}
          rows={entries}
          id={(_, at) => String(at)}
          row={(entry, at) => (
            <PlainNoticeCard
              key={at}
              title={entry.title}
              content={entry.content}
              lines={3}
              kind={entry.kind === 'notice' ? 'Notice' : undefined}
              note={entry.kind === 'notice' ? noteOf(entry) : ''}
            />
          )}
          reload={() => Promise.all([news.refetch(), notices?.refetch()])}
          top={failures}
          empty={
            complete ? (
              <Placeholder icon={Newspaper} text="No recent news or notices" />
            ) : failures.length ? null : (
              <Placeholder />
            )
          }
        />
      </PageEnd>
      {editor ? (
        <>
          <Button
            label="Add Notice"
            icon={Plus}
            onPress={() => setAdding(true)}
            style={{ ...floating, bottom: bottom + FLOAT }}
          />
          <AddNoticeModal visible={adding} onClose={() => setAdding(false)} />
        </>
      ) : null}
    </View>
  );
}

/**
 * The gap below the button and the height reckoned for it. Together they keep 72 free at the
 * list's end, plus the base spacing.
 */
const [FLOAT, BUTTON] = [24, 48];
/**
 * `bottom` is added at render because it depends on the device: an inset of 34 gives 34 + 24 = 58.
 */
const floating = { ...Shadow.lg, position: 'absolute', right: 20, borderRadius: Radius.full } as const;
