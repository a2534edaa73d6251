/*
 * Lists the bus journeys that the school reports and asks for them again every 15 seconds. One
 * answer feeds everything: it is split into journeys under way, which are the rows of the list,
 * and the others, which follow below it. The counts in the header and the pills come from the same
 * answer. `JourneyCard` draws both kinds and shows the age of the position only for a bus under
 * way.
 */
import Bus from 'lucide-react-native/icons/bus';
import Clock from 'lucide-react-native/icons/clock';
import MapPin from 'lucide-react-native/icons/map-pin';
import Navigation from 'lucide-react-native/icons/navigation';
import Users from 'lucide-react-native/icons/users';
import { View } from 'react-native';
import type { ResultOf } from '@/api/graphql';
import { GET_LIVE_TRANSPORT_JOURNEYS } from '@/api/principal';
import { PrincipalHeader } from '@/common/headers/roleHeaders';
import { Answered, figure, Outdated } from '@/data/ask';
import { EmptyCard, Line } from '@/ui/Card';
import { Fact } from '@/ui/Fact';
import { IconWords } from '@/ui/IconWords';
import { List } from '@/ui/List';
import { Pill } from '@/ui/Pill';
import { Placeholder } from '@/ui/Placeholder';
import { RecordCard } from '@/ui/RecordCard';
import { Section } from '@/ui/Section';
import { firstText, joinParts } from '@/ui/text';
import { Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { deviceTime, LastSeen, positionText, unlessLost, useLive } from './parts';

/**
 * One entry of the list in the answer, with null ruled out for the list itself.
 */
type Journey = NonNullable<ResultOf<typeof GET_LIVE_TRANSPORT_JOURNEYS>['getLiveTransportJourneys']>[number];

/** Whether a bus is still on its way. The answer also has journeys that are over. */
const isLive = ({ status }: Journey) => status === 'STARTED';

/** All buses that are on their way, for principals and administrators. */
export function PrincipalTransportScreen() {
  const latest = useLive({ query: GET_LIVE_TRANSPORT_JOURNEYS });
  // An error together with an empty list becomes a failure without data. Otherwise the screen
  // would claim that no bus is on its way, although nobody knows that. If there are rows, they
  // stay in spite of the error.
  const asked = unlessLost(latest, latest.data?.getLiveTransportJourneys);
  const journeys = asked.data?.getLiveTransportJourneys ?? [];
  const live = journeys.filter(isLive);
  // Takes whatever `isLive` turns down, so a journey with an unknown or missing status lands here
  // and none is lost between the two lists.
  const earlier = journeys.filter((one) => !isLive(one));
  // Counts the students of both lists. A journey without a list of students adds 0: lists of 3 and
  // 2 and a null give 5.
  const students = journeys.reduce((sum, one) => sum + (one.students?.length ?? 0), 0);
  // Looks at the data and the failure, not at `loading`. So the placeholder is for the time before
  // the first result, and the repeated queries don't make the list vanish while they run.
  const waiting = !asked.data && !asked.failed;
  // `Outdated` needs at least one journey, since with none there is nothing on the screen that
  // could be old. The text for an empty list sits inside `Answered`, which gets the same `asked`
  // and thus also knows of a failure.
  return (
    <View style={{ flex: 1 }}>
      <PrincipalHeader
        title="Transport"
        subtitle="Live journey tracking"
        rightAction={<Pill icon={Bus} tone="red" text={`${figure(asked, live.length)} live`} />}
      />
      {waiting ? (
        <Placeholder text="Loading transport..." />
      ) : (
        <List
          rows={live}
          id={(one) => one.journeyId}
          row={(journey) => <JourneyCard journey={journey} />}
          reload={asked.refetch}
          top={
            <View style={{ gap: Spacing.base }}>
              <Line wrap>
                <Pill icon={Bus} tone="red" text={`${figure(asked, live.length)} live journeys`} />
                <Pill icon={Users} tone="red" text={`${figure(asked, students)} students on routes`} />
              </Line>
              {journeys.length ? <Outdated asked={asked} /> : null}
              <Section title="Live Journeys" />
            </View>
          }
          end={
            earlier.length ? (
              <View style={{ paddingTop: Spacing.base }}>
                <Section title="Earlier Journeys">
                  {earlier.map((journey) => (
                    <JourneyCard key={journey.journeyId} journey={journey} />
                  ))}
                </Section>
              </View>
            ) : null
          }
          empty={
            <Answered asked={asked} card>
              {() => (
                <EmptyCard
                  icon={Navigation}
                  title="No active journey"
                  text="Staff journeys started from assigned routes will appear here."
                />
              )}
            </Answered>
          }
        />
      )}
    </View>
  );
}

function JourneyCard({ journey }: { journey: Journey }) {
  const { routeName, routeId, direction, status, startedAt, latestLocation } = journey;
  const students = journey.students ?? [];
  // Any other status, or none, counts as pending. With ten students, four of them PICKED and two
  // DROPPED, the card says "6/10", "6 marked" and "4 pending".
  const marked = students.filter((one) => one.status === 'PICKED' || one.status === 'DROPPED').length;
  // The time of the position is written out on every card. `LastSeen` is left out once a journey
  // is over, because its age would keep growing though no new position is expected.
  return (
    <RecordCard
      icon={Navigation}
      tone="red"
      title={firstText(routeName, routeId)}
      lines={[joinParts([direction, status], ' · ')]}
      badge={status ? <Pill text={status} tone={isLive(journey) ? 'emerald' : 'slate'} /> : null}
    >
      <View style={{ flexDirection: 'row', gap: Spacing.sm }}>
        <View style={{ flex: 2 }}>
          <Fact icon={Clock} tint label="Started" value={deviceTime(startedAt) || '-'} lines={1} />
        </View>
        <View style={{ flex: 1 }}>
          <Fact icon={Users} tint label="Students" value={`${marked}/${students.length}`} lines={1} />
        </View>
      </View>
      <IconWords size="sm" icon={MapPin} tint>
        {positionText(latestLocation, deviceTime(latestLocation?.recordedAt))}
      </IconWords>
      {isLive(journey) ? <LastSeen at={latestLocation} /> : null}
      <Line apart>
        <Words size="sm" quiet>{`${marked} marked`}</Words>
        <Words size="sm" quiet>{`${students.length - marked} pending`}</Words>
      </Line>
    </RecordCard>
  );
}
