/*
 * Shows for one month how many substitute classes there were and how many each teacher took. The
 * month is not stored by itself: it is read from the day that `useDay` holds, and the arrows move
 * that day to another month. A new month changes the query's variables, which brings a new answer.
 */
import ChevronLeft from 'lucide-react-native/icons/chevron-left';
import ChevronRight from 'lucide-react-native/icons/chevron-right';
import RefreshCw from 'lucide-react-native/icons/refresh-cw';
import Repeat from 'lucide-react-native/icons/repeat';
import Users from 'lucide-react-native/icons/users';
import { GET_PROXY_CLASS_MONTHLY_SUMMARY } from '@/api/principal';
import { AD_MONTHS, dayKey } from '@/calendar/months';
import { useDay } from '@/core/day';
import { Answered, useAsk } from '@/data/ask';
import { IconButton } from '@/ui/Button';
import { Card, EmptyCard, Line } from '@/ui/Card';
import { Page } from '@/ui/Page';
import { Pill } from '@/ui/Pill';
import { SummaryTiles } from '@/ui/SummaryTiles';
import { inkOf, RoleColors } from '@/ui/tokens';
import { Words } from '@/ui/Words';

const { primary, light } = RoleColors.Principal;

/** How many classes each teacher has taken for others in a month. */
export function MonthlySummaryView() {
  const [day, setDay] = useDay();
  // The key has the year first and then the month, counted from 1: "2025-07-20" gives 2025 and 7.
  // The defaults apply only to a part that is missing.
  const [year = 0, month = 1] = day.split('-').map(Number);
  // `Date` counts months from 0 and carries over the year. From December 2025, `new Date(2025,
  // 12)` is January 1, 2026; from January 2025, a step back gives `new Date(2025, -1)`, December
  // 1, 2024. Landing on the first also avoids skipping a short month, as a step from the 31st
  // could.
  const step = (by: number) => setDay(dayKey(new Date(year, month - 1 + by)));
  const asked = useAsk({ query: GET_PROXY_CLASS_MONTHLY_SUMMARY, variables: { month, year }, whole: true });
  return (
    <Page gap="md">
      <Line>
        <IconButton label="Previous month" icon={ChevronLeft} onPress={() => step(-1)} />
        <Words heading size="lg" bold centred aria-live="polite" style={{ flex: 1 }}>
          {AD_MONTHS[month - 1]} {year}
        </Words>
        <IconButton label="Next month" icon={ChevronRight} onPress={() => step(1)} />
        <IconButton label="Refresh" icon={RefreshCw} color={primary} onPress={asked.refetch} />
      </Line>
      <Answered card asked={asked}>
        {({ getProxyClassMonthlySummary: summary }) => {
          // A missing list is treated as an empty one, so the tile shows 0 and the empty card
          // appears.
          const teachers = summary.teacherWise ?? [];
          return (
            <>
              <SummaryTiles
                tiles={[
                  [Repeat, 'Total Proxy Classes', summary.totalProxyClasses ?? 0],
                  [Users, 'Teachers Covered', teachers.length],
                ]}
              />
              {teachers.length ? (
                <Card>
                  <Words heading size="md" bold>
                    Proxy classes taken
                  </Words>
                  {teachers.map(({ teacherId, teacherName, proxyClassCount }, at) => (
                    <Line key={teacherId} apart style={{ minHeight: 36 }}>
                      <Words>
                        {at + 1}. {teacherName || teacherId}
                      </Words>
                      <Pill text={String(proxyClassCount ?? 0)} colors={[light, inkOf(primary)]} />
                    </Line>
                  ))}
                </Card>
              ) : (
                <EmptyCard icon={Repeat} title="No proxy classes recorded this month." />
              )}
            </>
          );
        }}
      </Answered>
    </Page>
  );
}
