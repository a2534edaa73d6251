/*
 * Lets the principal move between days and shows the summary of the chosen one. The day from
 * useDay drives the rest: it is the variable of the query, the date between the arrows and the
 * value of the chips, and both arrows and chips write it through setDay. Pulling the page and
 * retrying from the note use the same refetch.
 */
import { ActivityIndicator } from 'react-native';
import { GET_PRINCIPAL_DAYBOOK_SUMMARY } from '@/api/principal';
import { DayArrows } from '@/calendar/DayArrows';
import { stepDay } from '@/calendar/months';
import { weekday } from '@/calendar/written';
import { PrincipalHeader } from '@/common/headers/roleHeaders';
import { useToday } from '@/core/clock';
import { useDay } from '@/core/day';
import { useAsk } from '@/data/ask';
import { ChipRow } from '@/ui/ChipRow';
import { Page } from '@/ui/Page';
import { Placeholder } from '@/ui/Placeholder';
import { Colors, RoleColors } from '@/ui/tokens';
import { DaySummary } from './DaySummary';

const RED = RoleColors.Principal.primary;

/**
 * The number is a step in days from today, not from the day on the screen. When today is
 * 2024-03-01, -1 gives 2024-02-29.
 */
const PRESETS = [
  ['Today', 0],
  ['Yesterday', -1],
  ['2 Days Ago', -2],
  ['Last Week', -7],
] as const;

/** One day of the school at a glance. */
export function PrincipalDaybookScreen() {
  const today = useToday();
  const [day, setDay] = useDay();
  const asked = useAsk({ query: GET_PRINCIPAL_DAYBOOK_SUMMARY, variables: { date: day } });
  // The placeholder is for a first load without data. After a failure loading is over, so
  // DaySummary is drawn without a summary and explains the error.
  return (
    <Page
      header={
        <PrincipalHeader
          title="Daybook"
          subtitle="Daily School Summary"
          rightAction={
            asked.loading ? <ActivityIndicator aria-label="Loading" size="small" color={Colors.textOnPrimary} /> : null
          }
        />
      }
      reload={asked.refetch}
    >
      <DayArrows day={day} onDay={setDay} last={today} write={weekday} mark={day === today ? 'TODAY' : ''} />
      <ChipRow
        label="Day"
        scrolls
        items={PRESETS.map(([label, days]) => ({ label, value: stepDay(today, days) }))}
        value={day}
        onSelect={setDay}
        color={RED}
      />
      {asked.loading && !asked.data ? (
        <Placeholder />
      ) : (
        <DaySummary summary={asked.data?.getPrincipalDaybookSummary} asked={asked} />
      )}
    </Page>
  );
}
