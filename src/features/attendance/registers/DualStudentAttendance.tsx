/*
 * Decides what a teacher sees of dual attendance: a wait, an error, a note that the school uses
 * single attendance, the list of registers, or one opened register. The academic year has to load
 * first, because both the list and the register are asked for with it. Pressing a card puts its
 * assignment into the `register` parameter of the route, and `useRecordParam` reads it back, which
 * switches the screen from the list to `DualRegister`.
 */
import ClipboardList from 'lucide-react-native/icons/clipboard-list';
import { View } from 'react-native';
import { openRoute } from '@/common/openRoute';
import { recordParam, useRecordParam } from '@/core/recordParam';
import { useCurrentAcademicYear } from '@/core/years';
import { explain, Load, useAsk } from '@/data/ask';
import { GrowingList, unpaged } from '@/data/GrowingList';
import { Card, Column, Line } from '@/ui/Card';
import { ErrorScreen } from '@/ui/ErrorScreen';
import { Page } from '@/ui/Page';
import { Pill } from '@/ui/Pill';
import { Placeholder } from '@/ui/Placeholder';
import { ScreenColors } from '@/ui/palette';
import { Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { REGISTER } from '../colors';
import { GET_MY_DUAL_ASSIGNMENTS, GET_STUDENT_DUAL_SETTING } from '../documents';
import { backTo } from './backTo';
import { DualRegister } from './DualRegister';
import { type DualAssignment, roomOf, sessionOf } from './dualSessions';

/**
 * The list and an opened register share this route and differ only in the `register` parameter.
 * That is why cards open it and the back button returns to it.
 */
const LIST = '/(teacherScreen)/dualStudentAttendance';
/**
 * Used while the year, the setting and the assignments load, so the text stays the same through
 * all three waits.
 */
const WAITING = 'Loading dual attendance…';
const waiting = <Placeholder text={WAITING} />;

/** For schools that mark students at arrival (IN) and departure (OUT): the list of these registers, or the one that was opened. */
export function DualStudentAttendance() {
  const { academicYearId, error, refetch } = useCurrentAcademicYear();
  const opened = useRecordParam<DualAssignment>('register');
  // Checked before the missing year. After a failed load there may be no year either, and the
  // screen would then wait forever without a retry button.
  if (error) return <ErrorScreen text={explain(error)} onRetry={refetch} />;
  if (!academicYearId) return waiting;
  // An opened register is shown without asking for the school's setting. The cards that lead here
  // are only listed in the DUAL mode.
  if (opened)
    return (
      <ScreenColors value={REGISTER}>
        <DualRegister assignment={opened} academicYearId={academicYearId} onBack={() => backTo(LIST)} />
      </ScreenColors>
    );
  // No setting at all counts as single attendance, like any mode other than DUAL. A failed load
  // doesn't: `Load` then shows the error and a retry.
  return (
    <Load query={GET_STUDENT_DUAL_SETTING} orNull waiting={waiting}>
      {({ getStudentDualAttendanceSetting: setting }) =>
        setting?.mode === 'DUAL' ? (
          <MyRegisters academicYearId={academicYearId} />
        ) : (
          <Page>
            <Heading
              title="Single attendance is active"
              text="Use the existing class teacher attendance screen. Dual attendance must be enabled by the school administrator."
            />
          </Page>
        )
      }
    </Load>
  );
}

function MyRegisters({ academicYearId }: { academicYearId: string }) {
  const variables = { academicYearId };
  // `network-only` skips the cached answer, so an assignment that was taken away isn't listed from
  // an earlier visit.
  const asked = useAsk({ query: GET_MY_DUAL_ASSIGNMENTS, variables, fetchPolicy: 'network-only' });
  return (
    <GrowingList
      list={unpaged(asked, asked.data?.getMyStudentDualAttendanceAssignments)}
      id={({ assignmentId }) => assignmentId}
      row={(assignment) => <AssignmentCard assignment={assignment} />}
      top={<Heading title="My IN / OUT registers" text="Only registers assigned to you are shown." />}
      waiting={WAITING}
      empty={{ icon: ClipboardList, text: 'No dual-attendance assignment for this academic year.' }}
    />
  );
}

const Heading = ({ title, text }: { title: string; text: string }) => (
  <View style={{ gap: Spacing.xs, paddingBottom: Spacing.xs }}>
    <Words heading size="lg" bold>
      {title}
    </Words>
    <Words quiet style={{ lineHeight: 20 }}>
      {text}
    </Words>
  </View>
);

/**
 * The card passes on the whole assignment, not just its id, so `DualRegister` can show the class
 * and build its query without looking the assignment up.
 */
function AssignmentCard({ assignment }: { assignment: DualAssignment }) {
  const { name, text, ground } = sessionOf(assignment);
  return (
    <Card onPress={() => openRoute(LIST, { register: recordParam(assignment) })}>
      <Line gap="md">
        <Column>
          <Words size="md" bold>
            {roomOf(assignment)}
          </Words>
          <Words quiet>{name}</Words>
        </Column>
        <Pill text={assignment.sessionType ?? ''} colors={[ground, text]} />
      </Line>
    </Card>
  );
}
