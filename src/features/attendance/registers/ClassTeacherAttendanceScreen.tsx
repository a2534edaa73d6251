import { FlashList } from '@shopify/flash-list';
import Calendar from 'lucide-react-native/icons/calendar';
import Save from 'lucide-react-native/icons/save';
import Trash from 'lucide-react-native/icons/trash-2';
import Users from 'lucide-react-native/icons/users';
import { ActivityIndicator, Pressable, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useStore } from 'zustand';
import {
  CREATE_BULK_ATTENDANCE,
  DELETE_DAY_ATTENDANCE_FOR_TEACHER,
  GET_MY_CLASS_TEACHER_ASSIGNMENT,
  GET_STUDENTS_ATTENDANCE_CLASS_TEACHER_WISE,
} from '@/api/teacher';
import { useAttendanceDay } from '@/core/attendanceDates';
import { useAuth } from '@/core/auth';
import { useAppRefresh } from '@/core/refresh';
import { useCurrentAcademicYear } from '@/core/years';
import { RefreshControl } from '@/platform/RefreshControl';
import { type Icon, IconButton } from '@/ui/Button';
import { explain, useAsk, useSend } from '@/ui/data';
import { ask, tell } from '@/ui/dialogs';
import { type Register, useCounts, useMark, useRegister } from '@/ui/register';
import { firstText, joinParts } from '@/ui/text';
import { Colors, FontSize, FontWeight, Radius, RoleColors, Shadow, Spacing } from '@/ui/tokens';
import { nepaliDay } from '../DayButton';
import { Placeholder } from '../Placeholder';
import { studentName } from '../students';
import { DayPanel } from './DayPanel';
import { DraftLine } from './DraftLine';
import {
  DAY_CODES,
  DAY_MARKS,
  type DayMark,
  type DayStudent,
  dayMarks,
  isForeign,
  markOfStudent,
  recordOf,
} from './dayMarks';
import { useRoster } from './roster';

const ACCENT = RoleColors.Teacher.primary;
const idOf = (student: DayStudent) => student.studentId ?? '';
const readMark = (student: DayStudent) => [idOf(student), markOfStudent(student)] as const;

/** The register in which a class teacher takes one day of the own class. Class and section come from the server. */
export function ClassTeacherAttendanceScreen() {
  const { userDetails } = useAuth();
  const { academicYearId, loading: yearLoading } = useCurrentAcademicYear();
  const [day, setDay] = useAttendanceDay();
  const assignment = useAsk({
    query: GET_MY_CLASS_TEACHER_ASSIGNMENT,
    variables: { academicYearId },
    skip: !academicYearId,
  });
  const { classId, className, sectionId, sectionName } = assignment.data?.getMyClassTeacherAssignment?.data ?? {};

  const roster = useRoster(
    GET_STUDENTS_ATTENDANCE_CLASS_TEACHER_WISE,
    classId ? { date: day, academicYearId, classId, ...(sectionId && { sectionId }) } : undefined,
  );
  const answer = roster.data?.getStudentsAttendanceClassTeacherWise;
  const students = (answer?.data ?? []).filter(idOf);
  const register = useRegister({
    owner: userDetails?.id,
    key: classId ? joinParts(['day', academicYearId, day, classId, sectionId], ' ') : '',
    students,
    read: readMark,
    cycle: DAY_MARKS,
  });
  const { refreshing, refreshApp } = useAppRefresh();
  const [sendMarks, saving] = useSend(CREATE_BULK_ATTENDANCE, { refused: ['Error', 'Failed to save attendance.'] });
  const [deleteDay] = useSend(DELETE_DAY_ATTENDANCE_FOR_TEACHER, {
    refused: ['Error', 'Failed.'],
    failed: ['Error', 'Failed to delete attendance.'],
  });

  async function save() {
    const entries = students
      .filter((student) => !isForeign(student) || register.touched(idOf(student)))
      .map((student) => ({
        studentId: idOf(student),
        date: day,
        status: DAY_CODES[register.markOf(idOf(student))],
        academicYearId,
      }))
      .filter(({ status }) => status);
    const saved = register.saving();
    const outcome = await sendMarks({ input: JSON.stringify(entries) });
    if (!outcome) return;
    const { successCount, failedCount, message, errors } = outcome;
    if (successCount) {
      saved();
      await tell('Saved', `Attendance saved for ${successCount} students.`);
    } else if (!failedCount) await tell('Not saved', message || 'No attendance records were saved.');
    if (failedCount) {
      const reason = errors?.[0]?.error;
      await tell('Partial save', `${failedCount} record(s) had issues.${reason ? `\n${reason}` : ''}`);
    }
  }
  async function remove() {
    const question = `Delete all records for ${nepaliDay(day)}?`;
    if (!(await ask('Delete Attendance', question, 'Delete', { destructive: true }))) return;
    const outcome = await deleteDay({ date: day });
    if (!outcome) return;
    register.reset();
    await tell('Deleted', `${outcome.deletedCount} record(s) deleted.`);
  }

  if (!classId && (yearLoading || assignment.loading))
    return <Placeholder color={ACCENT} text="Loading your class assignment…" />;
  const recorded = students.length > 0 && students.every((student) => recordOf(student)?.attendanceId);
  const title = joinParts([className, sectionName && `Section ${sectionName}`], ' - ') || 'Class Teacher Attendance';
  return (
    <View style={{ flex: 1, backgroundColor: Colors.background }}>
      <DayPanel title={title} day={day} onDay={setDay} register={register} total={students.length} />
      {students.length ? (
        <>
          <FlashList
            data={students}
            keyExtractor={idOf}
            renderItem={({ item, index }) => <StudentRow register={register} student={item} index={index} />}
            ListHeaderComponent={<DraftLine register={register} taken={recorded} />}
            refreshControl={
              <RefreshControl refreshing={refreshing} onRefresh={refreshApp} tintColor={ACCENT} colors={[ACCENT]} />
            }
            contentContainerStyle={{ paddingHorizontal: Spacing.md }}
          />
          <Actions
            register={register}
            students={students}
            saving={saving}
            onSave={save}
            onDelete={recorded ? remove : undefined}
          />
        </>
      ) : assignment.error && !assignment.data ? (
        <Placeholder icon={Users} color={ACCENT} text={explain(assignment.error)} onRetry={assignment.refetch} />
      ) : !classId ? (
        <Placeholder icon={Calendar} text="Select a date to load students." />
      ) : roster.loading ? (
        <Placeholder color={ACCENT} text="Loading students…" />
      ) : roster.error ? (
        <Placeholder icon={Users} color={ACCENT} text={`Error: ${explain(roster.error)}`} onRetry={roster.refetch} />
      ) : (
        <Placeholder icon={Users} text={firstText(answer?.message, 'No students found for this class.')} />
      )}
    </View>
  );
}

type StudentRowProps = { register: Register<DayMark>; student: DayStudent; index: number };

function StudentRow({ register, student, index }: StudentRowProps) {
  const { label, icon: Picture, color, text, ground } = dayMarks[useMark(register, idOf(student))];
  const name = studentName(student, index);
  const { studentRollNumber: roll, studentGeneratedId: code } = student;
  return (
    <Pressable
      role="button"
      aria-label={`${name}, ${label}`}
      onPress={() => register.next(idOf(student))}
      style={{
        minHeight: 56,
        flexDirection: 'row',
        alignItems: 'center',
        gap: Spacing.md,
        marginBottom: 6,
        paddingHorizontal: Spacing.md,
        paddingVertical: 6,
        borderWidth: 1,
        borderColor: color,
        borderRadius: Radius.md,
        backgroundColor: ground,
      }}
    >
      <View style={{ flex: 1 }}>
        <Text style={{ fontSize: FontSize.md, fontWeight: FontWeight.semibold, color: text }}>{name}</Text>
        <Text style={{ fontSize: FontSize.sm, color: Colors.textSecondary }}>
          {roll ? `Roll No: ${roll}` : code ? `ID: ${code}` : 'Roll No: N/A'}
        </Text>
      </View>
      <View style={{ minWidth: 64, alignItems: 'center' }}>
        <Picture size={20} color={color} strokeWidth={2.5} />
        <Text style={{ fontSize: FontSize.sm, fontWeight: FontWeight.semibold, color: text }}>{label}</Text>
      </View>
    </Pressable>
  );
}

type ActionsProps = {
  register: Register<DayMark>;
  students: DayStudent[];
  saving: boolean;
  onSave: () => unknown;
  onDelete?: () => unknown;
};

function Actions({ register, students, saving, onSave, onDelete }: ActionsProps) {
  const { bottom } = useSafeAreaInsets();
  const { not_marked } = useCounts(register);
  const something = useStore(register.own, (marks) =>
    students.some((student) => !isForeign(student) || idOf(student) in marks),
  );
  const ready = !saving && !not_marked && something;
  const round = (label: string, icon: Icon, color: string, onPress: () => unknown, disabled = false) => (
    <IconButton
      label={label}
      icon={icon}
      size={26}
      color={Colors.textOnPrimary}
      disabled={disabled}
      onPress={onPress}
      style={{ ...Shadow.md, width: 56, height: 56, borderRadius: 28, backgroundColor: disabled ? '#B0B0B0' : color }}
    />
  );
  return (
    <View
      style={{
        // The save button keeps its place under the thumb when the other one appears.
        flexDirection: 'row-reverse',
        gap: Spacing.xl,
        paddingHorizontal: Spacing.xl,
        paddingTop: Spacing.sm,
        paddingBottom: Math.max(bottom, 10) + 4,
      }}
    >
      {round('Save attendance', saving ? ActivityIndicator : Save, ACCENT, onSave, !ready)}
      {onDelete ? round('Delete attendance', Trash, '#DC2626', onDelete) : null}
    </View>
  );
}
