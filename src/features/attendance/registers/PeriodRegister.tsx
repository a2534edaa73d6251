import { FlashList } from '@shopify/flash-list';
import ChevronLeft from 'lucide-react-native/icons/chevron-left';
import Clock from 'lucide-react-native/icons/clock';
import Users from 'lucide-react-native/icons/users';
import { useState } from 'react';
import { Text, TextInput, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { ResultOf } from '@/api/graphql';
import { GET_CLASS_PERIOD_ATTENDANCE_ROSTER, SUBMIT_CLASS_PERIOD_ATTENDANCE } from '@/api/teacher';
import { useAuth } from '@/core/auth';
import { announce } from '@/platform/announce';
import { useRoster } from '@/shell/useRoster';
import { AboveKeyboard } from '@/ui/AboveKeyboard';
import { Button, IconButton } from '@/ui/Button';
import { ButtonRow } from '@/ui/ButtonRow';
import { DraftLine } from '@/ui/DraftLine';
import { explain, useSend } from '@/ui/data';
import { Figures } from '@/ui/Figures';
import { Placeholder } from '@/ui/Placeholder';
import { type Register, useCounts, useMark, useRegister } from '@/ui/register';
import { joinParts } from '@/ui/text';
import { Colors, FontSize, FontWeight, Radius, RoleColors, Spacing } from '@/ui/tokens';
import { studentName } from '../students';
import { MarkRow } from './MarkRow';
import { ProxyForm } from './ProxyForm';
import {
  type ClassPeriod,
  classLine,
  type Order,
  PERIOD_MARKS,
  type PeriodMark,
  type PeriodStudent,
  periodKey,
  periodMarks,
  readMark,
  sortStudents,
} from './periods';
import { StateBadge } from './StateBadge';

const ACCENT = RoleColors.Teacher.primary;
const ORDERS: [Order, string][] = [
  ['roll', 'Roll No'],
  ['name', 'A–Z'],
];
const idOf = (student: PeriodStudent) => student.studentId ?? '';
const readText = (text: readonly [id: 'topic' | 'remarks', text: string]) => text;

type Data = ResultOf<typeof GET_CLASS_PERIOD_ATTENDANCE_ROSTER>;
const studentsOf = (data: Data | undefined) => (data?.getClassPeriodAttendanceRoster?.students ?? []).filter(idOf);
const textsOf = (session: { topic: string | null; remarks: string | null } | null | undefined) => [
  ['topic', session?.topic ?? ''] as const,
  ['remarks', session?.remarks ?? ''] as const,
];

type PeriodRegisterProps = { day: string; period: ClassPeriod; onBack: () => void };

/** The register of one period, with what was taught and the way to ask another teacher to take it. */
export function PeriodRegister({ day, period, onBack }: PeriodRegisterProps) {
  const { userDetails } = useAuth();
  const { bottom } = useSafeAreaInsets();
  const [order, setOrder] = useState<Order>('roll');
  const [proxying, setProxying] = useState(false);
  const input = periodKey(day, period);
  const roster = useRoster(GET_CLASS_PERIOD_ATTENDANCE_ROSTER, { input });
  const students = studentsOf(roster.data);
  const stateOf = (data: Data | undefined) => data?.getClassPeriodAttendanceRoster?.period ?? period;
  const { canSubmit, submitWindowMessage, currentState, session } = stateOf(roster.data);

  const owner = userDetails?.id;
  const key = Object.values(input).join(' ');
  const marks = useRegister({ owner, key: `period ${key}`, students, read: readMark, cycle: PERIOD_MARKS });
  const texts = useRegister({ owner, key: `texts ${key}`, students: textsOf(session), read: readText, cycle: [] });
  const [send] = useSend(SUBMIT_CLASS_PERIOD_ATTENDANCE, {
    done: ['Saved'],
    refused: ['Unable to save'],
    failed: ['Error', 'Failed to save attendance.'],
  });
  const ready = students.length > 0;

  async function save() {
    const register = {
      ...input,
      topic: texts.markOf('topic'),
      remarks: texts.markOf('remarks'),
      students: students.map((student) => ({ studentId: idOf(student), status: marks.markOf(idOf(student)) })),
    };
    const [sentMarks, sentTexts] = [marks.saving(), texts.saving()];
    const isOvertaken = await roster.isOvertaken((latest) => {
      // Both are asked, since each then shows what somebody else has stored.
      const otherTexts = sentTexts.isOvertaken(textsOf(stateOf(latest).session));
      return sentMarks.isOvertaken(studentsOf(latest)) || otherTexts;
    });
    if (isOvertaken || !(await send({ input: register }))) return;
    sentMarks.saved();
    sentTexts.saved();
  }

  return (
    <AboveKeyboard>
      <View style={{ flexDirection: 'row', alignItems: 'center', gap: Spacing.sm, padding: Spacing.md }}>
        <IconButton label="Back to periods" icon={ChevronLeft} color={ACCENT} onPress={onBack} />
        <View style={{ flex: 1 }}>
          <Text role="heading" style={{ fontSize: FontSize.lg, fontWeight: FontWeight.bold, color: Colors.text }}>
            {period.subjectName || 'Subject'}
          </Text>
          <Text style={{ fontSize: FontSize.sm, color: Colors.textSecondary }}>
            {joinParts([classLine(period), joinParts([period.startTime, period.endTime], ' – ')], '  ·  ')}
          </Text>
        </View>
        <StateBadge state={currentState} />
      </View>
      {ready ? (
        <FlashList
          data={sortStudents(students, order)}
          keyExtractor={idOf}
          keyboardShouldPersistTaps="handled"
          renderItem={({ item, index }) => <StudentRow register={marks} student={item} index={index} />}
          contentContainerStyle={{ paddingHorizontal: Spacing.md }}
          ListHeaderComponent={
            <View style={{ gap: Spacing.md }}>
              {submitWindowMessage ? <SubmitWindow open={canSubmit === true} message={submitWindowMessage} /> : null}
              <Sums register={marks} total={students.length} />
              <ButtonRow
                title="Sort by:"
                buttons={ORDERS.map(([value, label]) => ({
                  label,
                  chosen: value === order,
                  colors: value === order ? ['#FFFFFF', ACCENT, ACCENT] : [ACCENT, Colors.border, Colors.surface],
                  onPress: () => setOrder(value),
                }))}
              />
              <ButtonRow
                title="Mark all:"
                buttons={PERIOD_MARKS.map((mark) => {
                  const { label, text, edge, ground } = periodMarks[mark];
                  const onPress = () => {
                    marks.markAll(mark);
                    announce(`All ${label}`);
                  };
                  return { label, colors: [text, edge, ground], onPress };
                })}
              />
              <TextField register={texts} id="topic" label="Topic / lesson taught today…" />
              <Text style={{ fontSize: FontSize.sm, color: Colors.textSecondary }}>
                {'Tap a student to cycle status:  Present → Absent → Late'}
              </Text>
              <DraftLine register={marks} texts={texts} taken={Boolean(session)} />
            </View>
          }
          ListFooterComponent={<TextField register={texts} id="remarks" label="Remarks (optional)" multiline />}
        />
      ) : roster.loading ? (
        <Placeholder color={ACCENT} text="Loading students…" />
      ) : (
        <Placeholder
          icon={Users}
          color={ACCENT}
          title="No Students"
          text={roster.error ? explain(roster.error) : 'No students found enrolled in this class section.'}
          onRetry={roster.error && roster.refetch}
        />
      )}
      <View style={{ gap: Spacing.sm, padding: Spacing.md, paddingBottom: Math.max(bottom, Spacing.md) }}>
        <View style={{ flexDirection: 'row', gap: Spacing.sm }}>
          <Button
            label={currentState === 'submitted' ? 'Update Attendance' : 'Save Attendance'}
            busyLabel="Saving…"
            color={ACCENT}
            disabled={!ready || !canSubmit}
            onPress={save}
            style={{ flex: 1 }}
          />
          <Button
            label={proxying ? 'Hide Proxy Form' : 'Set Proxy Teacher'}
            look="outlined"
            color="#6D28D9"
            onPress={() => setProxying(!proxying)}
            style={{ flex: 1 }}
          />
        </View>
        <ProxyForm
          open={proxying}
          period={input}
          scheduledTeacherId={period.scheduledTeacherId}
          onDone={() => setProxying(false)}
        />
      </View>
    </AboveKeyboard>
  );
}

const SubmitWindow = ({ open, message }: { open: boolean; message: string }) => (
  <View
    style={{
      flexDirection: 'row',
      alignItems: 'center',
      gap: Spacing.sm,
      padding: Spacing.md,
      borderRadius: Radius.md,
      backgroundColor: open ? '#F0FDF4' : '#FFF7ED',
    }}
  >
    <Clock size={16} color={open ? '#166534' : '#92400E'} />
    <Text style={{ flex: 1, fontSize: FontSize.sm, color: open ? '#166534' : '#92400E' }}>{message}</Text>
  </View>
);

function Sums({ register, total }: { register: Register<PeriodMark>; total: number }) {
  const counts = useCounts(register);
  return (
    <Figures
      items={[...PERIOD_MARKS.map((mark) => [mark, counts[mark], periodMarks[mark].text] as const), ['total', total]]}
    />
  );
}

type TextFieldProps = { register: Register<string>; id: 'topic' | 'remarks'; label: string; multiline?: boolean };

function TextField({ register, id, label, multiline }: TextFieldProps) {
  return (
    <TextInput
      aria-label={label}
      placeholder={label}
      placeholderTextColor={Colors.textSecondary}
      multiline={multiline}
      value={useMark(register, id)}
      onChangeText={(text) => register.mark(id, text)}
      style={{
        minHeight: multiline ? 80 : 48,
        paddingHorizontal: Spacing.md,
        paddingVertical: Spacing.sm,
        borderWidth: 1,
        borderColor: Colors.border,
        borderRadius: Radius.md,
        backgroundColor: Colors.surface,
        textAlignVertical: multiline ? 'top' : 'center',
        fontSize: FontSize.md,
        color: Colors.text,
      }}
    />
  );
}

type StudentRowProps = { register: Register<PeriodMark>; student: PeriodStudent; index: number };

function StudentRow({ register, student, index }: StudentRowProps) {
  const id = idOf(student);
  const { label, text, ground, edge } = periodMarks[useMark(register, id)];
  const name = studentName(student, index);
  const { studentRollNumber: roll, studentGeneratedId: code } = student;
  function tap() {
    register.next(id);
    return periodMarks[register.markOf(id)].label;
  }
  return (
    <MarkRow name={name} label={label} edge={edge} ground={ground} onTap={tap}>
      <Text style={{ minWidth: 28, fontSize: FontSize.md, fontWeight: FontWeight.bold, color: text }}>
        {roll || String(index + 1).padStart(2, '0')}
      </Text>
      <View style={{ flex: 1 }}>
        <Text style={{ fontSize: FontSize.md, fontWeight: FontWeight.semibold, color: text }}>{name}</Text>
        {code ? <Text style={{ fontSize: FontSize.sm, color: Colors.textSecondary }}>ID: {code}</Text> : null}
      </View>
      <Text
        style={{
          paddingHorizontal: Spacing.md,
          paddingVertical: Spacing.xs,
          borderWidth: 1,
          borderColor: text,
          borderRadius: Radius.md,
          fontSize: FontSize.sm,
          fontWeight: FontWeight.bold,
          color: text,
        }}
      >
        {label}
      </Text>
    </MarkRow>
  );
}
