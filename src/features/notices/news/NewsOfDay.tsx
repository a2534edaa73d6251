/*
 * Shows the news of one day, with notices above them where the props and the person's role allow
 * it. The arrows, the calendar or a tap on the date change `day`; the day becomes the query's
 * variable, and the entries that come back are drawn as cards. News decide the state of the whole
 * page: only once they have arrived does the list also show a failure of the notices, the cards,
 * or the words for an empty day. The button for a new notice and the calendar open over the page,
 * each with its own flag.
 */
import CalendarDays from 'lucide-react-native/icons/calendar-days';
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
import { useDay } from '@/core/day';
import { Answered, explain } from '@/data/ask';
import { usePageTitle } from '@/platform/usePageTitle';
import { Button, type Icon, IconButton } from '@/ui/Button';
import { Card, Line } from '@/ui/Card';
import { FailureCard } from '@/ui/ErrorScreen';
import { Page } from '@/ui/Page';
import { Placeholder } from '@/ui/Placeholder';
import { ReloadControl } from '@/ui/ReloadControl';
import { Colors, Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { AddNoticeModal } from '../compose/AddNoticeModal';
import { ACCENT, NewsCard, type NewsCardLook } from './NewsCard';
import { isNoticeEditor, useDayNews } from './useDayNews';

type NewsOfDayProps = {
  /** The title of the page. */
  called?: string;
  /** Who sees notices above the news: only people who write them, or everybody. Without it nobody does. */
  notices?: 'editors' | 'all';
  /** Writes the day by the Nepali calendar. */
  nepali?: boolean;
  /** A tap on the day opens the calendar. Without it, a tap leads back to today. */
  picks?: boolean;
  /**
   * Goes unchanged to each card. Its `write` also gets the creation time of notices, since that is
   * put into `updatedAt`.
   */
  card: NewsCardLook;
  /** Pulling the page down reloads the whole app. */
  pullsApp?: boolean;
  /**
   * Colours only the "Add Notice" button and the default reload control. The arrows, the date and
   * the waiting text keep ACCENT.
   */
  color?: string;
  loading?: string;
  /**
   * Replaces the whole message, so the reason for the error is then not shown. Without it, the
   * reason follows "Error loading news: ".
   */
  failure?: string;
  /**
   * Shown only when both answers have come without a single entry, so it must not be worded as an
   * error.
   */
  empty: readonly [title: string, text?: string];
};

/** The page with the news of one day. */
export function NewsOfDay({
  called = 'Recent News',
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
  usePageTitle(called);
  const today = useToday();
  // The day is text such as "2025-12-17", because a time is appended to it below. 06:15 UTC plus
  // the 5:45 hours of Nepal gives 12:00 on that same day.
  const [day, setDay] = useDay();
  const [picking, setPicking] = useState(false);
  const [adding, setAdding] = useState(false);
  // Both conditions are needed: on a page without `notices`, even an editor gets no button and no
  // notices. With "editors", other people cause no request for notices at all.
  const editor = isNoticeEditor(useAuth().userDetails?.role) && !!readers;
  // The query takes a time, so this is noon in Nepal. With the present time, the app would ask again each minute.
  const { entries, news, notices, complete } = useDayNews(`${day}T06:15:00.000Z`, { editor, own: readers === 'all' });

  // Used twice: while the news are loading, and after they have come without entries while the
  // notices are still outstanding. The second use keeps the page from saying too early that there
  // is nothing.
  const waiting = <Placeholder color={ACCENT} text={loading} />;
  const move = (label: string, icon: Icon, by: number) => (
    <IconButton
      label={label}
      icon={icon}
      color={ACCENT}
      onPress={() => setDay(stepDay(day, by))}
      style={{ minWidth: 44, minHeight: 44 }}
    />
  );
  // The key of a card joins the day and its position, as entries have no id. On another day the
  // keys differ, so a card that was opened does not leave the card in its place open.
  return (
    <View style={{ flex: 1, backgroundColor: Colors.background }}>
      <Line style={{ padding: Spacing.sm, backgroundColor: Colors.surface }}>
        {move('Previous day', ChevronLeft, -1)}
        <Card onPress={() => (picks ? setPicking(true) : setDay(today))} style={block}>
          <Line>
            {picks ? <CalendarDays size={18} color={ACCENT} /> : null}
            <Words aria-live="polite" size="md" bold centred>
              {nepali ? nepaliDay(day) : englishDay(day, 'full')}
            </Words>
          </Line>
          <Words size="sm" color={ACCENT}>
            {picks ? 'Tap to select date' : 'Tap to go to today'}
          </Words>
        </Card>
        {move('Next day', ChevronRight, 1)}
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
        <Answered
          card
          asked={news}
          waiting={waiting}
          failure={{ text: failure ?? `Error loading news: ${explain(news.error)}`, retry: 'Retry' }}
        >
          {() => (
            <>
              {notices?.failed ? (
                <FailureCard
                  title="Notices could not be loaded"
                  text={explain(notices.error)}
                  onRetry={notices.refetch}
                />
              ) : null}
              {entries.map((entry, at) => (
                <NewsCard key={`${day} ${at}`} entry={entry} look={card} />
              ))}
              {entries.length || notices?.failed ? null : complete ? (
                <Placeholder icon={Newspaper} title={title} text={text} />
              ) : (
                waiting
              )}
            </>
          )}
        </Answered>
      </Page>
      {picks ? (
        <NepaliDatePicker
          visible={picking}
          initialDate={localNoon(day)}
          onClose={() => setPicking(false)}
          onSelectDate={(date) => setDay(dayKey(date))}
        />
      ) : null}
      {editor ? <AddNoticeModal visible={adding} onClose={() => setAdding(false)} /> : null}
    </View>
  );
}

/**
 * `flex: 1` takes the width between the two arrows, which keeps them at the edges however long the
 * date is.
 */
const block = { flex: 1, alignItems: 'center', gap: 2, padding: Spacing.sm } as const;
