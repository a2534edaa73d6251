import ChevronLeft from 'lucide-react-native/icons/chevron-left';
import ChevronRight from 'lucide-react-native/icons/chevron-right';
import Newspaper from 'lucide-react-native/icons/newspaper';
import Plus from 'lucide-react-native/icons/plus';
import { useState } from 'react';
import { View } from 'react-native';
import { dayKey, localNoon, stepDay } from '@/calendar/months';
import { NepaliDatePicker } from '@/calendar/NepaliDatePicker';
import { englishDay, nepaliDay } from '@/calendar/written';
import { GlobalRefreshControl } from '@/common/GlobalRefreshControl';
import { useAuth } from '@/core/auth';
import { useToday } from '@/core/clock';
import { usePageTitle } from '@/platform/usePageTitle';
import { Button, IconButton } from '@/ui/Button';
import { Card, Line } from '@/ui/Card';
import { explain } from '@/ui/data';
import { ErrorScreen, FailureCard } from '@/ui/ErrorScreen';
import { Page } from '@/ui/Page';
import { Placeholder } from '@/ui/Placeholder';
import { ReloadControl } from '@/ui/ReloadControl';
import { Colors, Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { AddNoticeModal } from '../compose/AddNoticeModal';
import { ACCENT, NewsCard, type NewsCardLook } from './NewsCard';
import { isNoticeEditor, useDayNews } from './useDayNews';

type NewsOfDayProps = {
  /** Whose notices stand above the news: only those of editors, or everybody's. Without it there are none. */
  notices?: 'editors' | 'all';
  /** The day by the Nepali calendar. */
  nepali?: boolean;
  /** A tap on the day opens the calendar instead of leading back to today. */
  picks?: boolean;
  card: NewsCardLook;
  /** A pull loads the whole app. */
  pullsApp?: boolean;
  color?: string;
  loading?: string;
  failure?: string;
  empty: readonly [title: string, text?: string];
};

/** What the school tells on one day. */
export function NewsOfDay({
  notices: readers,
  nepali,
  picks,
  card,
  pullsApp,
  color = ACCENT,
  loading = 'Loading news...',
  failure,
  empty: [title, text],
}: NewsOfDayProps) {
  usePageTitle('Recent News');
  const today = useToday();
  const [chosen, choose] = useState<string>();
  const day = chosen ?? today;
  const [picking, setPicking] = useState(false);
  const [adding, setAdding] = useState(false);
  const editor = isNoticeEditor(useAuth().userDetails?.role) && !!readers;
  // An instant in the middle of the school's day, so that the day's news stay one question until midnight.
  const { entries, news, notices, complete } = useDayNews(`${day}T06:15:00.000Z`, { editor, own: readers === 'all' });

  const page = news.data ? (
    <>
      <Line style={{ padding: Spacing.sm, backgroundColor: Colors.surface }}>
        <IconButton
          label="Previous day"
          icon={ChevronLeft}
          color={ACCENT}
          onPress={() => choose(stepDay(day, -1))}
          style={arrow}
        />
        <Card onPress={() => (picks ? setPicking(true) : choose(undefined))} style={block}>
          <Words size="md" bold centred>
            {nepali ? nepaliDay(day) : englishDay(day, 'full')}
          </Words>
          <Words size="sm" color={ACCENT}>
            {picks ? 'Tap to select date' : 'Tap to go to today'}
          </Words>
        </Card>
        <IconButton
          label="Next day"
          icon={ChevronRight}
          color={ACCENT}
          onPress={() => choose(stepDay(day, 1))}
          style={arrow}
        />
      </Line>
      {editor ? (
        <Button
          label="Add Notice"
          icon={Plus}
          color={color}
          onPress={() => setAdding(true)}
          style={{ margin: Spacing.base, marginBottom: 0 }}
        />
      ) : null}
      <Page
        reload={pullsApp ? <GlobalRefreshControl /> : <ReloadControl reload={news.refetch} color={color} />}
        gap="md"
      >
        {notices?.failed ? (
          <FailureCard title="Notices could not be loaded" text={explain(notices.error)} onRetry={notices.refetch} />
        ) : null}
        {entries.map((entry, at) => (
          <NewsCard key={at} entry={entry} look={card} />
        ))}
        {entries.length || notices?.failed ? null : complete ? (
          <Placeholder icon={Newspaper} title={title} text={text} />
        ) : (
          <Placeholder color={ACCENT} text={loading} />
        )}
      </Page>
    </>
  ) : news.failed ? (
    <ErrorScreen text={failure ?? `Error loading news: ${explain(news.error)}`} retry="Retry" onRetry={news.refetch} />
  ) : (
    <Placeholder color={ACCENT} text={loading} />
  );

  return (
    <View style={{ flex: 1, backgroundColor: Colors.background }}>
      {page}
      {picks ? (
        <NepaliDatePicker
          visible={picking}
          initialDate={localNoon(day)}
          onClose={() => setPicking(false)}
          onSelectDate={(date) => choose(dayKey(date))}
        />
      ) : null}
      {editor ? <AddNoticeModal visible={adding} onClose={() => setAdding(false)} /> : null}
    </View>
  );
}

const arrow = { minWidth: 44, minHeight: 44 };
const block = { flex: 1, alignItems: 'center', gap: 2, padding: Spacing.sm } as const;
