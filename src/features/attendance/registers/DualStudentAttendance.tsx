import ClipboardList from 'lucide-react-native/icons/clipboard-list';
import { FlatList, View } from 'react-native';
import { openRoute } from '@/common/openRoute';
import { recordParam, useRecordParam } from '@/core/recordParam';
import { useCurrentAcademicYear } from '@/core/years';
import { Card, Column, Line } from '@/ui/Card';
import { explain, Load } from '@/ui/data';
import { ErrorScreen } from '@/ui/ErrorScreen';
import { Pill } from '@/ui/Pill';
import { Placeholder } from '@/ui/Placeholder';
import { Colors, Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { GET_MY_DUAL_ASSIGNMENTS, GET_STUDENT_DUAL_SETTING } from '../documents';
import { backTo } from './backTo';
import { DualRegister } from './DualRegister';
import { type DualAssignment, roomOf, sessionOf } from './dualSessions';

const LIST = '/(teacherScreen)/dualStudentAttendance';
const waiting = <Placeholder text="Loading dual attendance…" />;

/** The registers of arrival and departure, in schools that take both, or the one that is open. */
export function DualStudentAttendance() {
  const { academicYearId, error, refetch } = useCurrentAcademicYear();
  const opened = useRecordParam<DualAssignment>('register');
  if (error) return <ErrorScreen text={explain(error)} onRetry={refetch} />;
  if (!academicYearId) return waiting;
  if (opened) return <DualRegister assignment={opened} academicYearId={academicYearId} onBack={() => backTo(LIST)} />;
  return (
    <View style={{ flex: 1, backgroundColor: Colors.background }}>
      <Load query={GET_STUDENT_DUAL_SETTING} orNull waiting={waiting}>
        {({ getStudentDualAttendanceSetting: setting }) =>
          setting?.mode === 'DUAL' ? (
            <MyRegisters academicYearId={academicYearId} />
          ) : (
            <Heading
              title="Single attendance is active"
              text="Use the existing class teacher attendance screen. Dual attendance must be enabled by the school administrator."
            />
          )
        }
      </Load>
    </View>
  );
}

const MyRegisters = ({ academicYearId }: { academicYearId: string }) => (
  <Load query={GET_MY_DUAL_ASSIGNMENTS} variables={{ academicYearId }} fetchPolicy="network-only" waiting={waiting}>
    {({ getMyStudentDualAttendanceAssignments: assignments }) => (
      <FlatList
        data={assignments ?? []}
        keyExtractor={({ assignmentId }, index) => assignmentId ?? String(index)}
        renderItem={({ item }) => <AssignmentCard assignment={item} />}
        ListHeaderComponent={<Heading title="My IN / OUT registers" text="Only registers assigned to you are shown." />}
        ListEmptyComponent={
          <Placeholder icon={ClipboardList} text="No dual-attendance assignment for this academic year." />
        }
        contentContainerStyle={{ gap: Spacing.md, paddingBottom: Spacing.xl }}
      />
    )}
  </Load>
);

const Heading = ({ title, text }: { title: string; text: string }) => (
  <View style={{ gap: Spacing.xs, padding: Spacing.base }}>
    <Words heading size="lg" bold>
      {title}
    </Words>
    <Words quiet style={{ lineHeight: 20 }}>
      {text}
    </Words>
  </View>
);

function AssignmentCard({ assignment }: { assignment: DualAssignment }) {
  const { name, text, ground } = sessionOf(assignment);
  return (
    <Card
      onPress={() => openRoute(LIST, { register: recordParam(assignment) })}
      style={{ marginHorizontal: Spacing.base }}
    >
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
