/*
 * Shows the seat plan of the examination named in the route: a summary, then a card for each room
 * with its seats and students. The screen asks for the plan and remembers which room is open on
 * the full screen, while each card remembers for itself whether its seats are minimised. A card
 * reports a press on "Full Screen" through `onFullScreen`, and the screen then shows that room in
 * a sheet. Cards and sheet draw the seats through the same helper.
 */
import { useLocalSearchParams } from 'expo-router';
import Maximize2 from 'lucide-react-native/icons/maximize-2';
import Minimize2 from 'lucide-react-native/icons/minimize-2';
import Users from 'lucide-react-native/icons/users';
import { useState } from 'react';
import { View } from 'react-native';
import { GET_SEAT_PLAN_WITH_ARRANGEMENTS } from '@/api/shared';
import { TeacherHeader } from '@/common/headers/roleHeaders';
import { useGoBack } from '@/common/headers/useGoBack';
import { useRecordParam } from '@/core/recordParam';
import { Answered, explain, useAsk } from '@/data/ask';
import { Button, IconButton } from '@/ui/Button';
import { Card, Column, Line } from '@/ui/Card';
import { Expandable } from '@/ui/Expandable';
import { Fact } from '@/ui/Fact';
import { IconWords } from '@/ui/IconWords';
import { Page } from '@/ui/Page';
import { Placeholder } from '@/ui/Placeholder';
import { Sheet } from '@/ui/Sheet';
import { ScrollView } from '@/ui/scrolling';
import { firstText, joinParts } from '@/ui/text';
import { textIcon } from '@/ui/textIcon';
import { inkOf, RoleColors, Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { SeatGrid } from './SeatGrid';
import { type Arrangement, type Room, seated, seatSize } from './seats';

const { primary } = RoleColors.Teacher;
const CHAIR = textIcon('🪑');
/** The width of the button that lies over a room's header, for which the header leaves a gap. */
const TOGGLE_WIDTH = 44;

/**
 * `fullScreen` changes only the space taken off the page width, 48 instead of 64, so the seats may
 * become larger there.
 */
const renderSeatArrangement = (arrangement: Arrangement, minimised: boolean, fullScreen = false) => (
  <SeatGrid arrangement={arrangement} minimised={minimised} fullScreen={fullScreen} />
);

/** The rooms of an examination, and who sits where in them. */
export function SeatPlanDetailScreen() {
  const { id = '' } = useLocalSearchParams<{ id: string }>();
  // This name may be there before the plan has loaded, so the title tries it first, then the name
  // in the plan, and then a fixed text.
  const known = useRecordParam<{ examName: string | null }>('names');
  const goBack = useGoBack();
  const asked = useAsk({ query: GET_SEAT_PLAN_WITH_ARRANGEMENTS, variables: { examId: id }, whole: true });
  // A reply without a plan counts as a failure below, even if the request itself succeeded:
  // `failed` is set when there is no plan and nothing is loading. As long as a plan is at hand,
  // `failed` stays false. A plan without rooms isn't a failure and leads to "No Rooms Found".
  const plan = asked.data?.getSeatPlanWithArrangementsForTeacher.seatPlan;
  // Undefined means that the sheet is closed, so no separate flag is needed. The room itself is
  // kept, which gives the sheet both its title and its seats.
  const [open, setOpen] = useState<Room>();
  return (
    <View style={{ flex: 1 }}>
      <TeacherHeader
        tab="Seat Plan"
        title={firstText(known?.examName, plan?.examName, 'Seat Plan')}
        subtitle={plan?.year ?? undefined}
      />
      <Answered
        asked={{ ...asked, data: plan ?? undefined, failed: !plan && !asked.loading }}
        waiting={<Placeholder text="Loading seat plan..." />}
        failure={{
          title: 'Failed to load seat plan',
          text: explain(asked.error, 'Please try again.'),
          children: <Button look="plain" label="Go Back" color={inkOf(primary)} onPress={goBack} />,
        }}
      >
        {({ rooms }) =>
          rooms?.length ? (
            <Page gap="md">
              <Summary rooms={rooms} />
              {rooms.map((room, at) => (
                <RoomCard key={room.roomId ?? at} room={room} onFullScreen={() => setOpen(room)} />
              ))}
            </Page>
          ) : (
            <Placeholder icon={CHAIR} title="No Rooms Found" text="No rooms have been configured for this seat plan." />
          )
        }
      </Answered>
      <Sheet open={open !== undefined} onClose={() => setOpen(undefined)} title={open?.name ?? ''} fixed height={1}>
        <ScrollView contentContainerStyle={{ paddingVertical: Spacing.base }}>
          {open?.arrangement ? renderSeatArrangement(open.arrangement, false, true) : null}
        </ScrollView>
      </Sheet>
    </View>
  );
}

/**
 * Takes the assigned students from `seated`, like the cards, so that the total agrees with the
 * counts of the rooms. `as const` keeps each row a pair of label and number; otherwise both would
 * have the type of either.
 */
function Summary({ rooms }: { rooms: readonly Room[] }) {
  // Starts at 0, and a room without a capacity adds 0. `Number` makes sure that capacities are
  // added and not joined: 30 and "25" would give 55.
  const sum = (count: (room: Room) => number) => rooms.reduce((all, room) => all + count(room), 0);
  return (
    <Card>
      <Words heading size="md" bold>
        Summary
      </Words>
      {(
        [
          ['Total Rooms:', rooms.length],
          ['Total Capacity:', sum((room) => Number(room.capacity ?? 0))],
          ['Total Assigned:', sum(seated)],
        ] as const
      ).map(([label, value]) => (
        <Fact key={label} apart label={label} value={value} />
      ))}
    </Card>
  );
}

/**
 * A room may lack an arrangement. Then the toggle, its gap in the header and the "Full Screen"
 * button are left out, and a note with the number of students takes the place of the seats. The
 * list of assigned students appears in both cases, if there are any.
 */
function RoomCard({ room, onFullScreen }: { room: Room; onFullScreen: () => void }) {
  // Applies to the seats in this card alone. The full screen passes false for `minimised`, so it
  // shows the seats enlarged in either case.
  const [minimised, setMinimised] = useState(false);
  const { name, capacity, arrangement, students } = room;
  // Stays empty without an arrangement. The check below tests both values, so that TypeScript
  // knows that neither is missing.
  const size = arrangement && seatSize(arrangement);
  // A missing capacity is written as 0, so 12 seated students would read "12/0 students".
  const count = `${seated(room)}/${capacity ?? 0} students`;
  return (
    <Card>
      <Expandable
        title={`${name ?? ''}, ${count}`}
        header={
          <>
            <Column>
              <Words size="md" bold>
                {name}
              </Words>
              <IconWords icon={Users} tint quiet>
                {count}
              </IconWords>
            </Column>
            {arrangement ? <View style={{ width: TOGGLE_WIDTH }} /> : null}
          </>
        }
      >
        {arrangement && size ? (
          <>
            <Line apart>
              <Words quiet>{`${size.columns} columns × ${size.rows} rows`}</Words>
              <Button look="plain" label="Full Screen" of={name} icon={Maximize2} onPress={onFullScreen} />
            </Line>
            {renderSeatArrangement(arrangement, minimised)}
          </>
        ) : (
          <View>
            <Words strong>No seat arrangement configured</Words>
            <Words quiet>{`${students?.length ?? 0} student(s) assigned to this room`}</Words>
          </View>
        )}
        {students?.length ? <Words strong>Assigned Students</Words> : null}
        {students?.map((student, at) => (
          <Line key={student.studentId ?? at} top gap="md">
            <Words strong style={{ width: 44 }}>
              {student.rollNumber}
            </Words>
            <Column gap={0}>
              <Words>{student.name}</Words>
              <Words size="sm" quiet>
                {joinParts(
                  [firstText(student.className, student.class), firstText(student.sectionName, student.section)],
                  ' - ',
                )}
              </Words>
            </Column>
          </Line>
        ))}
      </Expandable>
      {arrangement ? (
        // This button looks like a part of the header. It can't be inside, since the header is a button itself.
        <IconButton
          label={`${minimised ? 'Enlarge' : 'Minimise'} seats of ${name ?? ''}`}
          icon={minimised ? Maximize2 : Minimize2}
          size={18}
          color={primary}
          onPress={() => setMinimised(!minimised)}
          style={{
            position: 'absolute',
            top: Spacing.base,
            right: Spacing['3xl'],
            width: TOGGLE_WIDTH,
            minHeight: TOGGLE_WIDTH,
          }}
        />
      ) : null}
    </Card>
  );
}
