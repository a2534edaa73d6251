/*
 * Shows the substitutes of one day and, on demand, the panel for assigning more. The chosen day
 * drives everything: the query for the list, the decisions on requests and the assign panel all
 * take it from here. The answer becomes one card for each class, and the cards share one set of
 * approve and reject functions.
 */
import Repeat from 'lucide-react-native/icons/repeat';
import UserPlus from 'lucide-react-native/icons/user-plus';
import { useState } from 'react';
import { GET_PROXY_CLASSES_FOR_DATE } from '@/api/principal';
import { DayButton } from '@/calendar/DayButton';
import { nepaliDay } from '@/calendar/written';
import { periodId } from '@/common/PeriodCard';
import type { FoundTeacher } from '@/common/people/TeacherPickerModal';
import { useDay } from '@/core/day';
import { Answered, useAsk } from '@/data/ask';
import { Button } from '@/ui/Button';
import { EmptyCard } from '@/ui/Card';
import { Page } from '@/ui/Page';
import { Section } from '@/ui/Section';
import { inkOf, RoleColors } from '@/ui/tokens';
import { AssignPanel } from './AssignPanel';
import { ProxyCard, useDecisions } from './ProxyCard';

const { primary } = RoleColors.Principal;

/** The classes of a day that have a substitute, and the panel that assigns substitutes for an absent teacher. */
export function DayView() {
  const [day, setDay] = useDay();
  const [assigning, setAssigning] = useState(false);
  // Kept here and not in the panel, because the panel is made anew for each day and removed when
  // hidden. The principal can so step through the days of an absence without choosing the teacher
  // again.
  const [absent, setAbsent] = useState<FoundTeacher>();
  const asked = useAsk({ query: GET_PROXY_CLASSES_FOR_DATE, variables: { date: day }, whole: true });
  // Called once for the page, so a decision under way on one card turns off the buttons of the
  // others too.
  const decisions = useDecisions(day);
  return (
    <Page gap="md">
      <DayButton day={day} onDay={setDay} title="Select Date" label="Date" />
      <Button
        label={assigning ? 'Hide Assign Proxy' : 'Assign Proxy for Absent Teacher'}
        icon={UserPlus}
        look="outlined"
        color={inkOf(primary)}
        onPress={() => setAssigning(!assigning)}
      />
      {/* The key closes the list of substitutes when the day changes: the class of another day would get one. */}
      {assigning ? <AssignPanel key={day} day={day} absent={absent} onAbsent={setAbsent} /> : null}
      <Section title={`Proxy Coverage for ${nepaliDay(day)}`}>
        <Answered card asked={asked}>
          {({ getProxyClassesForDate: answer }) => (
            <>
              {answer.periods?.length ? (
                answer.periods.map((period) => (
                  <ProxyCard
                    key={periodId(period)}
                    period={period}
                    waiting={asked.loading || !!asked.error}
                    {...decisions}
                  />
                ))
              ) : (
                <EmptyCard icon={Repeat} title="No proxy classes recorded for this date." />
              )}
            </>
          )}
        </Answered>
      </Section>
    </Page>
  );
}
