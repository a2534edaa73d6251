/*
 * One list of notices serves teachers, parents and principals through small screens that differ
 * only in role, subtitle and colours. The chosen days and category come from the filter hook and
 * go into the request, and the rows of the answer are listed as they came. The figures in the
 * header are counted from those loaded rows, not from a total of the server.
 */
import Bell from 'lucide-react-native/icons/bell';
import X from 'lucide-react-native/icons/x';
import { View } from 'react-native';
import { DayButton } from '@/calendar/DayButton';
import { QuickAccessHeader } from '@/common/headers/QuickAccessHeader';
import { useToday } from '@/core/clock';
import { formatKathmanduDateKey } from '@/core/schoolTime';
import { figure } from '@/data/ask';
import { GrowingList, unpaged } from '@/data/GrowingList';
import { IconButton } from '@/ui/Button';
import { Line } from '@/ui/Card';
import { ChipRow } from '@/ui/ChipRow';
import { Figures } from '@/ui/Figures';
import { useScreenColors } from '@/ui/palette';
import { type RoleKey, Spacing, type Tone, tint } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { NoticeCard } from './NoticeCard';
import { useNoticeFilters, writeDay } from './useNoticeFilters';
import { isHigh, type Notice, noticeId, useNotices } from './useNotices';

type NoticeListProps = {
  colors: RoleKey;
  /** The colour at the left of the header's gradient. */
  shade: string;
  subtitle: string;
  normal: Tone;
};

/** The twelve latest notices, filtered by days and by category. */
function NoticeList({ colors, shade, subtitle, normal }: NoticeListProps) {
  const { primary: color, gradient } = useScreenColors();
  // Compared below with the Kathmandu date on which each notice was created, so the figure for
  // today follows the calendar day and not the last 24 hours.
  const today = useToday();
  // A tap on the category that is already chosen loads the list again, since choosing it once more
  // would change no filter.
  const { from, to, hasDays, clearDays, category, variables } = useNoticeFilters('All');
  // Page 1 is the only one asked for, so older notices are reached by narrowing the filters.
  const list = useNotices({ page: 1, limit: 12, ...variables });
  // With 12 rows loaded, 3 of them of high priority, the first two figures are made from 12 and 3.
  const count = (is: (notice: Notice) => boolean) => figure(list, list.rows.filter(is).length);
  // Shared by both day buttons and spread after their own props, so these entries win where both
  // set the same one.
  const day = { write: writeDay, color, style: { flex: 1, backgroundColor: tint(color, '14') } };
  return (
    <GrowingList
      header={
        <>
          <QuickAccessHeader
            title="Notices"
            subtitle={subtitle}
            role={colors}
            gradient={[shade, ...gradient]}
            rightAction={<Bell size={18} color="rgba(255, 255, 255, 0.4)" />}
          >
            <Figures
              light
              items={[
                ['Loaded', count(() => true)],
                ['High Priority', count(isHigh)],
                ['Today', count((notice) => formatKathmanduDateKey(notice.createdAt) === today)],
              ]}
            />
          </QuickAccessHeader>
          <View style={{ gap: Spacing.sm, padding: Spacing.base, backgroundColor: tint(color, '0A') }}>
            <Line>
              <DayButton title="Start Date" unset="From" {...from} {...day} />
              <Words quiet>–</Words>
              <DayButton title="End Date" unset="To" {...to} {...day} />
              {hasDays ? <IconButton label="Clear dates" icon={X} color={color} onPress={clearDays} /> : null}
            </Line>
            <ChipRow
              label="Category"
              scrolls
              color={color}
              {...category}
              onSelect={(id) => (id === category.value ? list.refetch() : category.onSelect(id))}
            />
          </View>
        </>
      }
      list={unpaged(list, list.rows)}
      id={noticeId}
      row={(notice) => <NoticeCard key={noticeId(notice)} notice={notice} look={{ normal, letters: 'uppercase' }} />}
      empty={{ icon: Bell, title: 'No notices found', text: 'Try adjusting filters or check back later' }}
    />
  );
}

/**
 * The shade is put in front of the gradient's own colours, and the normal tone goes on to the
 * cards.
 */
export const TeacherNoticesScreen = () => (
  <NoticeList colors="Teacher" subtitle="Stay updated with school notices" shade="#064E3B" normal="emerald" />
);
export const ParentNoticesScreen = () => (
  <NoticeList colors="Parent" subtitle="Stay informed about your child's school" shade="#4C1D95" normal="violet" />
);
export const PrincipalNoticesScreen = () => (
  <NoticeList colors="Principal" subtitle="School-wide announcements & notices" shade="#7F1D1D" normal="red" />
);
