import Newspaper from 'lucide-react-native/icons/newspaper';
import Plus from 'lucide-react-native/icons/plus';
import { useState } from 'react';
import { FlatList, View } from 'react-native';
import { englishDate } from '@/calendar/written';
import { ManagementHeader } from '@/common/headers/roleHeaders';
import { useAuth } from '@/core/auth';
import { useToday } from '@/core/clock';
import { Button } from '@/ui/Button';
import { explain, Outdated } from '@/ui/data';
import { FailureCard } from '@/ui/ErrorScreen';
import { Placeholder } from '@/ui/Placeholder';
import { ReloadControl } from '@/ui/ReloadControl';
import { joinParts } from '@/ui/text';
import { Colors, Radius, RoleColors, Shadow, Spacing } from '@/ui/tokens';
import { AddNoticeModal } from '../compose/AddNoticeModal';
import { PlainNoticeCard } from '../PlainNoticeCard';
import { isNoticeEditor, type NewsListEntry, useDayNews } from './useDayNews';

const { primary } = RoleColors.Management;

const noteOf = ({ updatedAt, category, priority }: NewsListEntry) =>
  joinParts([updatedAt && englishDate(updatedAt), category, priority?.toUpperCase()], ' · ');

/** The news of today, below the school's notices for those who write them. */
export function ManagementRecentNewsScreen() {
  const editor = isNoticeEditor(useAuth().userDetails?.role);
  const { entries, news, notices, complete } = useDayNews(useToday(), { editor, fetchPolicy: 'network-only' });
  const [adding, setAdding] = useState(false);
  const failures = [
    ['News could not be loaded', news],
    ['Notices could not be loaded', notices],
  ] as const;
  const failed = failures.flatMap(([title, asked]) =>
    asked?.failed
      ? [<FailureCard key={title} title={title} text={explain(asked.error)} onRetry={asked.refetch} />]
      : asked?.error
        ? [<Outdated key={title} asked={asked} />]
        : [],
  );
  return (
    <View style={{ flex: 1, backgroundColor: Colors.background }}>
      <ManagementHeader title="Recent News" />
      <FlatList
        data={entries}
        keyExtractor={(_, at) => String(at)}
        refreshControl={
          <ReloadControl reload={() => Promise.all([news.refetch(), notices?.refetch()])} color={primary} />
        }
        contentContainerStyle={{ flexGrow: 1, gap: Spacing.md, padding: Spacing.base, paddingBottom: 96 }}
        ListHeaderComponent={failed.length ? <View style={{ gap: Spacing.md }}>{failed}</View> : undefined}
        ListEmptyComponent={
          complete ? (
            <Placeholder icon={Newspaper} text="No recent news or notices" />
          ) : failed.length ? undefined : (
            <Placeholder color={primary} />
          )
        }
        renderItem={({ item }) => (
          <PlainNoticeCard
            title={item.title}
            content={item.content}
            lines={3}
            kind={item.kind === 'notice' ? 'Notice' : undefined}
            note={item.kind === 'notice' ? noteOf(item) : ''}
          />
        )}
      />
      {editor ? (
        <>
          <Button label="Add Notice" icon={Plus} color={primary} onPress={() => setAdding(true)} style={floating} />
          <AddNoticeModal visible={adding} onClose={() => setAdding(false)} />
        </>
      ) : null}
    </View>
  );
}

const floating = { ...Shadow.lg, position: 'absolute', right: 20, bottom: 24, borderRadius: Radius.full } as const;
