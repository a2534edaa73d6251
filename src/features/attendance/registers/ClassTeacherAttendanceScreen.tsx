import { FlashList } from '@shopify/flash-list';
import Calendar from 'lucide-react-native/icons/calendar';
import Save from 'lucide-react-native/icons/save';
import Trash from 'lucide-react-native/icons/trash-2';
import Users from 'lucide-react-native/icons/users';
import { useState } from 'react';
import { ActivityIndicator, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { ResultOf } from '@/api/graphql';
import {
  CREATE_BULK_ATTENDANCE,
  DELETE_DAY_ATTENDANCE_FOR_TEACHER,
  GET_MY_CLASS_TEACHER_ASSIGNMENT,
  GET_STUDENTS_ATTENDANCE_CLASS_TEACHER_WISE,
} from '@/api/teacher';
import { nepaliDay } from '@/calendar/DayButton';
import { useAttendanceDay } from '@/core/attendanceDates';
import { useAuth } from '@/core/auth';
import { useCurrentAcademicYear } from '@/core/years';
import { GlobalRefreshControl } from '@/shell/GlobalRefreshControl';
import { useRoster } from '@/shell/useRoster';
import { type Icon, IconButton } from '@/ui/Button';
import { DraftLine } from '@/ui/DraftLine';
import { explain, useAsk, useSend } from '@/ui/data';
import { ask, tell } from '@/ui/dialogs';
import { Placeholder } from '@/ui/Placeholder';
import { type Register, useCounts, useMark, useRegister } from '@/ui/register';
import { firstText, joinParts } from '@/ui/text';
import { Colors, FontSize, FontWeight, RoleColors, Shadow, Spacing } from '@/ui/tokens';
import { studentName } from '../students';
import { DayPanel } from './DayPanel';
import { DAY_CODES, DAY_MARKS, type DayMark, type DayStudent, dayMarks, markOfStudent, recordOf } from './dayMarks';
import { MarkRow } from './MarkRow';

const ACCENT = RoleColors.Teacher.primary;
const idOf = (student: DayStudent) => student.studentId ?? '';
const readMark = (student: DayStudent) => [idOf(student), markOfStudent(student)] as const;
const studentsOf = (data: ResultOf<typeof GET_STUDENTS_ATTENDANCE_CLASS_TEACHER_WISE> | undefined) =>
  (data?.getStudentsAttendanceClassTeacherWise?.data ?? []).filter(idOf);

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
  // After a delete nobody has a mark, also when the list can't be loaded again.
  const [deleted, setDeleted] = useState<typeof roster.data>();
  const listed = studentsOf(roster.data);
  const students = roster.data === deleted ? listed.map((student) => ({ ...student, attendance: null })) : listed;
  const register = useRegister({
    owner: userDetails?.id,
    key: classId ? joinParts(['day', academicYearId, day, classId, sectionId], ' ') : '',
    students,
    read: readMark,
    cycle: DAY_MARKS,
  });
  const [sendMarks, sending] = useSend(CREATE_BULK_ATTENDANCE, { refused: ['Error', 'Failed to save attendance.'] });
  const [deleteDay, deleting] = useSend(DELETE_DAY_ATTENDANCE_FOR_TEACHER, {
    refused: ['Error', 'Failed.'],
    failed: ['Error', 'Failed to delete attendance.'],
  });

  async function save() {
    const entries = students.map((student) => ({
      studentId: idOf(student),
      date: day,
      status: DAY_CODES[register.markOf(idOf(student))],
      academicYearId,
    }));
    const input = JSON.stringify(entries.filter(({ status }) => status));
    const sent = register.saving();
    if (await roster.isOvertaken((latest) => sent.isOvertaken(studentsOf(latest)))) return;
    const outcome = await sendMarks({ input });
    if (!outcome) return;
    const { successCount, failedCount, message, errors } = outcome;
    // After a partial save the next list shows whose marks were stored.
    if (successCount && !failedCount) sent.saved();
    if (successCount) await tell('Saved', `Attendance saved for ${successCount} students.`);
    else if (!failedCount) await tell('Not saved', message || 'No attendance records were saved.');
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
    setDeleted(roster.data);
    register.reset();
    await tell('Deleted', `${outcome.deletedCount} record(s) deleted.`);
  }

  if (!classId && (yearLoading || assignment.loading))
    return <Placeholder color={ACCENT} text="Loading your class assignment…" />;
  const recorded = students.filter((student) => recordOf(student)?.attendanceId).length;
  const complete = recorded === students.length;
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
            ListHeaderComponent={<DraftLine register={register} taken={complete || (recorded > 0 && 'partly')} />}
            refreshControl={<GlobalRefreshControl />}
            contentContainerStyle={{ paddingHorizontal: Spacing.md }}
          />
          <Actions
            register={register}
            saving={sending || roster.checking}
            deleting={deleting}
            onSave={save}
            onDelete={complete ? remove : undefined}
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
  const id = idOf(student);
  const { label, icon: Picture, color, text, ground } = dayMarks[useMark(register, id)];
  const name = studentName(student, index);
  const { studentRollNumber: roll, studentGeneratedId: code } = student;
  function tap() {
    // An unknown mark looks like an absence, and goes on like one.
    if (register.markOf(id) === 'other') register.mark(id, 'late');
    else register.next(id);
    return dayMarks[register.markOf(id)].label;
  }
  return (
    <MarkRow name={name} label={label} edge={color} ground={ground} onTap={tap}>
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
    </MarkRow>
  );
}

type ActionsProps = {
  register: Register<DayMark>;
  saving: boolean;
  deleting: boolean;
  onSave: () => unknown;
  onDelete?: () => unknown;
};

function Actions({ register, saving, deleting, onSave, onDelete }: ActionsProps) {
  const { bottom } = useSafeAreaInsets();
  const { not_marked, present, absent, late } = useCounts(register);
  const busy = saving || deleting;
  const ready = !busy && !not_marked && present + absent + late > 0;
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
      {onDelete ? round('Delete attendance', Trash, '#DC2626', onDelete, busy) : null}
    </View>
  );
}
