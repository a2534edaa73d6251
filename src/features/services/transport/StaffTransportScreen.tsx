/*
 * Lets a driver pick a direction, start one of the assigned routes, mark the children and complete
 * the journey. The screen has two states, decided by whether `useJourney` gives a journey: without
 * one it shows the directions and routes, with one the students and the button that completes it.
 * The state of the journey lives in that hook, while the direction before the start is kept here.
 * `StudentCard` sends its marks through `useRiderMark`, and `PlaceNotice` tells the driver what
 * the parents can see.
 */
import CircleCheck from 'lucide-react-native/icons/circle-check';
import MapPin from 'lucide-react-native/icons/map-pin';
import Navigation from 'lucide-react-native/icons/navigation';
import Smartphone from 'lucide-react-native/icons/smartphone';
import { useState } from 'react';
import { useWindowDimensions, View } from 'react-native';
import type { ResultOf } from '@/api/graphql';
import { GET_MY_TRANSPORT_ROUTES } from '@/api/staff';
import { Answered, type Asked, type Received, useAsk } from '@/data/ask';
import { usePageTitle } from '@/platform/usePageTitle';
import { BelowStatusBar } from '@/ui/BelowStatusBar';
import { Button } from '@/ui/Button';
import { ButtonRow } from '@/ui/ButtonRow';
import { Card, EmptyCard } from '@/ui/Card';
import { IconWords } from '@/ui/IconWords';
import { List } from '@/ui/List';
import { Pill } from '@/ui/Pill';
import { Placeholder } from '@/ui/Placeholder';
import { RecordCard } from '@/ui/RecordCard';
import { Section } from '@/ui/Section';
import { firstText, joinParts } from '@/ui/text';
import { Colors, inkOf, RoleColors, Spacing, Tones, tint } from '@/ui/tokens';
import { TitleBand, unlessLost } from './parts';
import { type Direction, type Rider, useJourney, useRiderMark } from './useJourney';

const { primary } = RoleColors.Staff;
/**
 * `as const` keeps the exact words, so that `choices` accepts just a setter for these two
 * directions.
 */
const DIRECTIONS = ['PICKUP', 'DROP'] as const;
/** The marks for a child, in two rows of two buttons. The buttons are large, so that drivers can hit them. */
const MARKS = [
  ['PICKED', 'ABSENT'],
  ['DROPPED', 'SKIPPED'],
] as const;

/** The buttons of a choice. The chosen one is filled. */
const choices = <Word extends string>(words: readonly Word[], chosen: string | null, choose: (word: Word) => void) =>
  words.map((label) => ({
    label,
    chosen: label === chosen,
    colors:
      label === chosen
        ? ([Colors.textOnPrimary, primary, primary] as const)
        : ([inkOf(primary), tint(primary, '33'), Colors.surface] as const),
    // The label is both the text on the button and the value that is handed on, so changing the
    // wording would change what is sent.
    onPress: () => choose(label),
  }));

/** Where the driver starts a journey, marks the children and ends it. */
export function StaffTransportScreen() {
  usePageTitle('Transport');
  const latest = useAsk({ query: GET_MY_TRANSPORT_ROUTES });
  // An error with an empty list counts as a failure. Otherwise the driver would read that no route
  // is assigned, when in fact the answer was lost.
  const routes = unlessLost(latest, latest.data?.getMyTransportRoutes);
  // The `staffId` comes from the first route and is undefined until the routes are there, or when
  // none is assigned. The hook is still called then, since hooks must run on every render, also
  // before the early return below.
  const { journey, starting, start, complete, ending, hidden } = useJourney(
    routes.data?.getMyTransportRoutes[0]?.staffId,
  );
  // Matters only before the start, when it is sent along with the route. Afterwards the cards
  // follow the direction of the journey itself.
  const [direction, setDirection] = useState<Direction>('PICKUP');
  const students = journey?.students ?? [];
  const completed = journey?.status === 'COMPLETED';
  // A journey is enough to draw the screen, even if the routes are still loading or have failed,
  // so a driver under way isn't held up by them. A failure also gets past this line, and
  // `AssignedRoutes` then handles it.
  if (!journey && !routes.data && !routes.failed) return <Placeholder text="Loading assigned routes..." />;

  // The rows are empty until there is a journey, so before the start the screen consists of what
  // is in `top`. After completion the last button stays in its place, disabled and with another
  // label.
  return (
    <BelowStatusBar>
      <List
        rows={students}
        id={(one) => firstText(one.journeyStudentId, one.studentId)}
        // The list reuses its rows for other children. With this key, a mark that is being sent never appears in another child's row.
        row={(student) => <StudentCard key={student.studentId} student={student} direction={journey?.direction} />}
        reload={routes.refetch}
        top={
          <View style={{ gap: Spacing.base }}>
            <TitleBand
              title="Transport Journey"
              text={
                journey
                  ? joinParts([firstText(journey.routeName, journey.routeId), journey.status], ' · ')
                  : 'Start assigned pickup or drop routes'
              }
            />
            {journey ? null : <ButtonRow buttons={choices(DIRECTIONS, direction, setDirection)} />}
            <PlaceNotice journey={journey} hidden={hidden} />
            {journey ? (
              <Section title="Students" right={<Pill text={String(students.length)} tone="cyan" />}>
                {students.length ? null : <EmptyCard title="No enrolled students found for this route." />}
              </Section>
            ) : (
              <AssignedRoutes asked={routes} starting={starting} onStart={(routeId) => start(routeId, direction)} />
            )}
          </View>
        }
        end={
          journey ? (
            <Button
              label={completed ? 'Journey Completed' : 'Complete Journey'}
              icon={CircleCheck}
              color={Tones.emerald.ink}
              disabled={completed}
              busy={ending}
              onPress={complete}
              style={{ marginTop: Spacing.base }}
            />
          ) : null
        }
      />
    </BelowStatusBar>
  );
}

/**
 * Says whether the parents see the bus, or why they don't. It stays when the journey ends: otherwise the list would move up, and the next
 * tap would mark another child.
 */
function PlaceNotice({ journey, hidden }: Pick<ReturnType<typeof useJourney>, 'journey' | 'hidden'>) {
  // Without a journey there is still something to say if the position is unavailable. The card is
  // left out only when neither is the case.
  if (!journey && !hidden) return null;
  // `hidden` wins over the journey, in the colors as in the text below: as long as it is set, the
  // GPS message stays, whatever the status.
  const tone = hidden ? Tones.amber : Tones.cyan;
  return (
    <Card framed role="alert" style={{ backgroundColor: tone.bg }}>
      <IconWords icon={hidden ? MapPin : Smartphone} tint={tone.icon} color={tone.ink}>
        {hidden
          ? 'GPS permission is unavailable. You can still update pickup/drop status.'
          : journey?.status === 'STARTED'
            ? 'Keep the app open here, or the parents see the bus standing still.'
            : 'The parents no longer see the bus. You can close the app.'}
      </IconWords>
    </Card>
  );
}

/**
 * `onStart` takes only the route, because the screen adds the chosen direction. `starting` is one
 * flag for the whole list.
 */
type AssignedRoutesProps = {
  asked: Asked<Received<ResultOf<typeof GET_MY_TRANSPORT_ROUTES>>>;
  starting: boolean;
  onStart: (routeId: string) => Promise<void>;
};

/**
 * While a journey is being started, all Start buttons are busy, not just the pressed one, so a
 * second route can't be started meanwhile. The spoken label names the route, as the visible word
 * is the same on each button.
 */
const AssignedRoutes = ({ asked, starting, onStart }: AssignedRoutesProps) => (
  <Answered asked={asked} card>
    {({ getMyTransportRoutes: routes }) => (
      <Section title="Assigned Routes">
        {routes.map(({ assignmentId, routeId, routeName, status }) => (
          <RecordCard
            key={assignmentId}
            icon={Navigation}
            tone="cyan"
            title={firstText(routeName, routeId)}
            lines={[status]}
            badge={
              <Button
                label="Start"
                spoken={`Start ${firstText(routeName, routeId)}`}
                busy={starting}
                onPress={() => onStart(routeId ?? '')}
              />
            }
          />
        ))}
        {routes.length ? null : (
          <EmptyCard title="No active route assigned. Ask admin to assign you under Transportation." />
        )}
      </Section>
    )}
  </Answered>
);

function StudentCard({ student, direction }: { student: Rider; direction?: string | null }) {
  const { studentName, pickupPoint, pickupTime, dropPoint, dropTime, status, sending } = student;
  // Gives the function that both rows of buttons call with the pressed mark.
  const mark = useRiderMark(student);
  const { fontScale } = useWindowDimensions();
  // Anything but DROP, also a missing direction, shows the pickup stop. If the child has no stop,
  // a general word stands in for it.
  const stop =
    direction === 'DROP' ? [dropPoint || 'Drop point', dropTime] : [pickupPoint || 'Pickup point', pickupTime];
  // A mark on its way already looks chosen, and both rows are locked until `sending` is undefined
  // again. For a child with status PICKED whose DROPPED is being sent, the pill says "Sending…" in
  // amber and DROPPED is filled. The pill's width grows with the font: at a scale of 1.5 it is 132
  // instead of 88.
  return (
    <RecordCard
      title={studentName ?? ''}
      lines={[joinParts(stop, ' · ')]}
      badge={
        status ? (
          <Pill
            text={sending ? 'Sending…' : status}
            tone={sending ? 'amber' : 'cyan'}
            // As wide as the longest mark. If the width changed with the mark, a long name could wrap and move all buttons below.
            style={{ width: 88 * fontScale, justifyContent: 'center' }}
          />
        ) : null
      }
    >
      {MARKS.map((marks) => (
        <ButtonRow
          key={marks[0]}
          disabled={sending !== undefined}
          buttons={choices(marks, sending ?? status, mark).map((one) => ({
            ...one,
            spoken: `${one.label} ${studentName ?? ''}`,
          }))}
        />
      ))}
    </RecordCard>
  );
}
