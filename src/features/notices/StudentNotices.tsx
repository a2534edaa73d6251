/*
 * Gives students two screens over the same paged query. One is a plain list with Nepali dates; the
 * other adds a banner with figures, asks with 'network-only' and offers the categories as chips in
 * place of a select. Both take their choices from the notice filters and share one filter panel,
 * to which each hands its own category control. The filters' variables go to the paged list, whose
 * `restart` is what the Apply button runs.
 */
import Bell from 'lucide-react-native/icons/bell';
import ChevronLeft from 'lucide-react-native/icons/chevron-left';
import Filter from 'lucide-react-native/icons/filter';
import Sparkles from 'lucide-react-native/icons/sparkles';
import X from 'lucide-react-native/icons/x';
import type { ReactNode } from 'react';
import { useWindowDimensions, View } from 'react-native';
import { GET_FILTERED_STUDENT_NOTICES } from '@/api/shared';
import { DayButton } from '@/calendar/DayButton';
import { nepaliDate } from '@/calendar/written';
import { useGoBack } from '@/common/headers/useGoBack';
import { RoleGradient } from '@/common/RoleGradient';
import { useNow } from '@/core/clock';
import { readInstant } from '@/core/schoolTime';
import { figure } from '@/data/ask';
import { GrowingList } from '@/data/GrowingList';
import { usePagedList } from '@/data/paged';
import { BelowStatusBar } from '@/ui/BelowStatusBar';
import { Button } from '@/ui/Button';
import { Card, Line } from '@/ui/Card';
import { CHIP, ChipRow } from '@/ui/ChipRow';
import { Figures } from '@/ui/Figures';
import { IconWords } from '@/ui/IconWords';
import { PageTitle } from '@/ui/PageTitle';
import { Select } from '@/ui/Select';
import { Colors, Radius, RoleColors, Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { NoticeCard, type NoticeLook } from './NoticeCard';
import { type NoticeFilters, useNoticeFilters, writeDay } from './useNoticeFilters';
import { isHigh, noticeId } from './useNotices';

/** The student's notices. More are loaded as the list is scrolled. */
function useStudentNotices({ variables }: NoticeFilters, size: number, fetchPolicy?: 'network-only') {
  return usePagedList({
    query: GET_FILTERED_STUDENT_NOTICES,
    filters: variables,
    // With a size of 10, the second page is asked for as page 2 with limit 10. The list is told
    // the same size below; both come from one parameter, so they can't differ.
    page: (page) => ({ page, limit: size }),
    size,
    read: (data) => ({ rows: data.getFilteredStudentNotices.data }),
    id: noticeId,
    whole: true,
    fetchPolicy,
  });
}

type FilterPanelProps = {
  filters: NoticeFilters;
  /**
   * The panel passes no filter values to it; the choices live in `filters`.
   */
  reload: () => unknown;
  write?: (day: string) => string;
  /** The control that chooses the category. */
  children: ReactNode;
};

const half = { flex: 1, backgroundColor: Colors.background };

/**
 * The panel keeps no state of its own. The day buttons and Clear work on `filters` directly, and
 * Clear is offered only while `isSet` holds.
 */
const FilterPanel = ({ filters: { from, to, isSet, clear }, reload, write, children }: FilterPanelProps) => (
  <>
    <Line>
      <DayButton title="Select Start Date" unset="Start Date" {...from} write={write} style={half} />
      <DayButton title="Select End Date" unset="End Date" {...to} write={write} style={half} />
    </Line>
    {children}
    <Line>
      <Button label="Apply" icon={Filter} onPress={reload} style={{ flex: 1 }} />
      {isSet ? (
        <Button
          label="Clear"
          icon={X}
          look="plain"
          onPress={clear}
          style={{ flex: 1, backgroundColor: Colors.primaryLight }}
        />
      ) : null}
    </Line>
  </>
);

const ADJUST = 'Try adjusting your filters or check back later.';

/**
 * There is no badge here, so the category takes the colours of the indigo tone. The start date is
 * written in the Nepali calendar.
 */
const bsLook: NoticeLook = { normal: 'indigo', write: (day) => nepaliDate(day) };

export function NoticesScreen() {
  const filters = useNoticeFilters('All Categories');
  const list = useStudentNotices(filters, 10);
  return (
    <GrowingList
      header={
        <View style={{ gap: Spacing.sm, padding: Spacing.base, backgroundColor: Colors.surface }}>
          <FilterPanel filters={filters} reload={list.restart}>
            <Select look="panel" label="Category" labelled={false} placeholder="All Categories" {...filters.category} />
          </FilterPanel>
        </View>
      }
      list={list}
      id={noticeId}
      row={(notice) => <NoticeCard key={noticeId(notice)} notice={notice} look={bsLook} />}
      waiting="Loading notices…"
      empty={{ icon: Bell, title: 'No Notices', text: ADJUST }}
      failure={{ title: 'Could not load notices', retry: 'Retry' }}
    />
  );
}

/**
 * The third colour of the badge makes the card draw a border around the category. Without `write`
 * the start date falls back to the English date.
 */
const adLook: NoticeLook = { normal: 'indigo', badge: [Colors.surfaceAlt, Colors.textSecondary, Colors.border] };
/**
 * The milliseconds in 24 hours: 24 × 60 × 60 × 1000.
 */
const DAY = 86_400_000;

export function NotificationsScreen() {
  const now = useNow().getTime();
  const filters = useNoticeFilters('All');
  // With 'network-only' Apollo asks the server even when its cache already has these notices.
  const list = useStudentNotices(filters, 12, 'network-only');
  const { category } = filters;
  // The figures cover the rows loaded so far, so they can grow as the list is scrolled.
  const count = (found: readonly unknown[]) => figure(list, found.length);
  // This is a span of 24 hours, not the calendar day: a notice 23 hours old, or 82,800,000 ms,
  // counts, and one exactly 24 hours old doesn't. A time that can't be read becomes 0, the start
  // of 1970, and so isn't new.
  const isNew = ({ createdAt }: (typeof list.rows)[number]) => now - (readInstant(createdAt)?.getTime() ?? 0) < DAY;
  return (
    <BelowStatusBar>
      <GrowingList
        list={list}
        id={noticeId}
        row={(notice) => <NoticeCard key={noticeId(notice)} notice={notice} look={adLook} />}
        waiting="Loading notifications…"
        empty={{ icon: Bell, title: 'No Notifications', text: ADJUST }}
        failure={{
          title: 'Could not load notifications',
          text: 'Pull to retry or clear your filters.',
        }}
        top={
          <>
            <Hero
              figures={[
                ['Loaded', count(list.rows)],
                ['High priority', count(list.rows.filter(isHigh))],
                ['Today', count(list.rows.filter(isNew))],
              ]}
            />
            <Card>
              <FilterPanel filters={filters} reload={list.restart} write={writeDay}>
                {/* Keeps room for two lines of categories, as most schools have them, so that the list doesn't move when they come. */}
                <View style={{ minHeight: 2 * CHIP + Spacing.sm }}>
                  <ChipRow
                    label="Category"
                    {...category}
                    onSelect={(id) => (id === category.value ? list.restart() : category.onSelect(id))}
                  />
                </View>
              </FilterPanel>
            </Card>
          </>
        }
      />
    </BelowStatusBar>
  );
}

function Hero({ figures }: { figures: [label: string, value: string][] }) {
  // In a window lower than 760 the banner has smaller gaps and letters and drops the third figure,
  // the one for today.
  const isLow = useWindowDimensions().height < 760;
  const goBack = useGoBack();
  return (
    <RoleGradient
      colors={[...RoleColors.Student.gradient, Colors.secondary]}
      style={{ gap: isLow ? Spacing.sm : Spacing.md, padding: Spacing.base, borderRadius: Radius.xl }}
    >
      <Line apart>
        <Button label="Back" icon={ChevronLeft} look="plain" color={WHITE} onPress={goBack} style={pill} />
        <Bell size={24} color={WHITE} />
      </Line>
      <IconWords icon={Sparkles} gap="xs" size="xs" bold color={WHITE}>
        LIVE UPDATES
      </IconWords>
      <PageTitle bold size={isLow ? 'xl' : '2xl'} color={WHITE}>
        Everything in one feed
      </PageTitle>
      <Words size={isLow ? 'sm' : 'base'} color={WHITE}>
        School notices, reminders, and high priority updates appear here first.
      </Words>
      <Figures light items={isLow ? figures.slice(0, 2) : figures} />
    </RoleGradient>
  );
}

/**
 * These two constants stand below `Hero`, which works because it reads them when it is drawn,
 * after the module has run. Code that runs at the top level above this line can't use them.
 */
const WHITE = Colors.textOnPrimary;
const pill = { minHeight: 44, borderRadius: Radius.full, backgroundColor: 'rgba(255, 255, 255, 0.2)' };
