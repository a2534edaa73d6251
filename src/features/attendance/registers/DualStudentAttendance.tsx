import ClipboardList from 'lucide-react-native/icons/clipboard-list';
import { useState } from 'react';
import { FlatList, Pressable, Text, View } from 'react-native';
import { useCurrentAcademicYear } from '@/core/years';
import { Load } from '@/ui/data';
import { Placeholder } from '@/ui/Placeholder';
import { Colors, FontSize, FontWeight, Radius, Shadow, Spacing } from '@/ui/tokens';
import { GET_MY_DUAL_ASSIGNMENTS, GET_STUDENT_DUAL_SETTING } from '../documents';
import { DualRegister } from './DualRegister';
import { type DualAssignment, roomOf, sessionOf } from './dualSessions';

const waiting = <Placeholder text="Loading dual attendance…" />;

/** The registers of arrival and departure, in schools that take both. */
export function DualStudentAttendance() {
  return (
    <View style={{ flex: 1, backgroundColor: Colors.background }}>
      <Load query={GET_STUDENT_DUAL_SETTING} waiting={waiting}>
        {({ getStudentDualAttendanceSetting: setting }) =>
          setting?.mode === 'DUAL' ? (
            <MyRegisters />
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

function MyRegisters() {
  const { academicYearId, loading } = useCurrentAcademicYear();
  const [opened, open] = useState<DualAssignment>();
  if (!academicYearId) return loading ? waiting : <AssignmentList assignments={[]} onOpen={open} />;
  if (opened)
    return <DualRegister assignment={opened} academicYearId={academicYearId} onBack={() => open(undefined)} />;
  return (
    <Load query={GET_MY_DUAL_ASSIGNMENTS} variables={{ academicYearId }} fetchPolicy="network-only" waiting={waiting}>
      {({ getMyStudentDualAttendanceAssignments: assignments }) => (
        <AssignmentList assignments={assignments ?? []} onOpen={open} />
      )}
    </Load>
  );
}

const Heading = ({ title, text }: { title: string; text: string }) => (
  <View style={{ gap: Spacing.xs, padding: Spacing.base }}>
    <Text role="heading" style={{ fontSize: FontSize.lg, fontWeight: FontWeight.bold, color: Colors.text }}>
      {title}
    </Text>
    <Text style={{ fontSize: FontSize.base, lineHeight: 20, color: Colors.textSecondary }}>{text}</Text>
  </View>
);

type AssignmentListProps = { assignments: DualAssignment[]; onOpen: (assignment: DualAssignment) => void };

const AssignmentList = ({ assignments, onOpen }: AssignmentListProps) => (
  <FlatList
    data={assignments}
    keyExtractor={({ assignmentId }, index) => assignmentId ?? String(index)}
    renderItem={({ item }) => <AssignmentCard assignment={item} onPress={() => onOpen(item)} />}
    ListHeaderComponent={<Heading title="My IN / OUT registers" text="Only registers assigned to you are shown." />}
    ListEmptyComponent={
      <Placeholder icon={ClipboardList} text="No dual-attendance assignment for this academic year." />
    }
    contentContainerStyle={{ gap: Spacing.md, paddingBottom: Spacing.xl }}
  />
);

function AssignmentCard({ assignment, onPress }: { assignment: DualAssignment; onPress: () => void }) {
  const { name, text, ground } = sessionOf(assignment);
  return (
    <Pressable
      role="button"
      onPress={onPress}
      style={({ pressed }) => ({
        ...Shadow.sm,
        flexDirection: 'row',
        alignItems: 'center',
        gap: Spacing.md,
        marginHorizontal: Spacing.base,
        padding: Spacing.base,
        borderRadius: Radius.md,
        backgroundColor: Colors.surface,
        opacity: pressed ? 0.6 : 1,
      })}
    >
      <View style={{ flex: 1, gap: 2 }}>
        <Text style={{ fontSize: FontSize.md, fontWeight: FontWeight.bold, color: Colors.text }}>
          {roomOf(assignment)}
        </Text>
        <Text style={{ fontSize: FontSize.base, color: Colors.textSecondary }}>{name}</Text>
      </View>
      <Text
        style={{
          paddingHorizontal: Spacing.md,
          paddingVertical: Spacing.xs,
          borderRadius: Radius.sm,
          overflow: 'hidden',
          fontWeight: FontWeight.bold,
          color: text,
          backgroundColor: ground,
        }}
      >
        {assignment.sessionType}
      </Text>
    </Pressable>
  );
}
