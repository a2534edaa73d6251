/*
 * Asks for the counts of one day and shows them as a row of figures on a card. The props are the
 * query's variables unchanged, so whoever renders the card decides the day and the room, and a
 * change of either asks again. A spinner shows while a request runs, and after a failure the
 * figures give way to the message.
 */
import { ActivityIndicator } from 'react-native';
import type { VariablesOf } from '@/api/graphql';
import { GET_DAYWISE_ATTENDANCE_ANALYTICS } from '@/api/principal';
import { nepaliDay } from '@/calendar/written';
import { figure, Outdated, useAsk } from '@/data/ask';
import { Card, Column, Line } from '@/ui/Card';
import { Figures } from '@/ui/Figures';
import { RoleColors, Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { presence } from '../colors';

/** How many students are present, absent and late on a day, in the whole school or in the class that is given. */
export function DayCounts(variables: VariablesOf<typeof GET_DAYWISE_ATTENDANCE_ANALYTICS>) {
  const asked = useAsk({ query: GET_DAYWISE_ATTENDANCE_ANALYTICS, variables });
  const stats = asked.data?.getDaywiseAttendanceAnalytics.stats;
  // A count that is missing becomes 0, and one that comes as text becomes a number, so "12" is
  // handed on as 12. `figure` also gets the request itself, not just the number.
  const count = (value: string | number | null | undefined) => figure(asked, Number(value ?? 0));
  return (
    <Card style={{ gap: Spacing.md, padding: Spacing.md }}>
      <Line>
        <Column gap={0}>
          <Words heading size="md" bold>
            Today's Attendance
          </Words>
          <Words size="sm" quiet>
            {nepaliDay(variables.date)}
          </Words>
        </Column>
        {asked.loading ? <ActivityIndicator size="small" color={RoleColors.Principal.primary} /> : null}
      </Line>
      <Outdated asked={asked} text="Unable to load analytics." />
      {asked.failed ? null : (
        <Figures
          style={{ gap: 2 }}
          items={[
            ['Total', count(stats?.totalStudents)],
            ['Present', count(stats?.totalPresent), presence.present],
            ['Absent', count(stats?.totalAbsent), presence.absent],
            ['Late', count(stats?.totalLate), presence.late],
            ['Remaining', count(stats?.totalUnmarked), presence.unmarked],
          ]}
        />
      )}
    </Card>
  );
}
