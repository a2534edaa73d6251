/*
 * Shows the students of one class period on one day, and saves their marks together with the topic
 * and the remarks in one request. Two registers are fed by the same answer: `marks` holds a status
 * for each student, and `texts` holds the two text fields. `save` hands both to
 * `roster.saveRegister` and builds the input from the values it gets back. The sort order and the
 * open proxy form are plain state of the screen and aren't part of what is saved.
 */
import Clock from 'lucide-react-native/icons/clock';
import Users from 'lucide-react-native/icons/users';
import { useState } from 'react';
import { View } from 'react-native';
import type { ResultOf } from '@/api/graphql';
import {
  GET_CLASS_PERIOD_ATTENDANCE_ROSTER,
  GET_MY_CLASS_PERIOD_ATTENDANCE_TODAY,
  SUBMIT_CLASS_PERIOD_ATTENDANCE,
} from '@/api/teacher';
import { nepaliDay } from '@/calendar/written';
import { periodKey } from '@/common/PeriodCard';
import { type Order, sortStudents } from '@/common/people/students';
import { useAuth } from '@/core/auth';
import { Answered, Outdated, type Received, useAsk } from '@/data/ask';
import { DraftLine } from '@/data/DraftLine';
import { type Register, useCounts, useMark, useRegister, useRowsInSight } from '@/data/register';
import { useSend } from '@/data/send';
import { useRoster } from '@/data/useRoster';
import { announce } from '@/platform/announce';
import { Button } from '@/ui/Button';
import { ButtonRow } from '@/ui/ButtonRow';
import { Column, Line } from '@/ui/Card';
import { Field } from '@/ui/Field';
import { Figures } from '@/ui/Figures';
import { FootBar } from '@/ui/FootBar';
import { IconWords } from '@/ui/IconWords';
import { List } from '@/ui/List';
import { Pill } from '@/ui/Pill';
import { Placeholder } from '@/ui/Placeholder';
import { joinParts } from '@/ui/text';
import { Colors, Deep, Radius, Spacing, Tones } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { studentName, studentRoll } from '../students';
import { MarkRow } from './MarkRow';
import { ProxyForm } from './ProxyForm';
import {
  asSortable,
  type ClassPeriod,
  classLine,
  PERIOD_MARKS,
  type PeriodMark,
  type PeriodStudent,
  periodMarks,
  readMark,
} from './periods';
import { StateBadge } from './StateBadge';
import { useLeftOvernight } from './useLeftOvernight';

const ORDERS: [Order, string][] = [
  ['roll', 'Roll No'],
  ['name', 'A–Z'],
];

type Data = Received<ResultOf<typeof GET_CLASS_PERIOD_ATTENDANCE_ROSTER>>;
/**
 * A student without an id gives an empty string, which is falsy, so `studentsOf` leaves that
 * student out when it filters with this function.
 */
const idOf = (student: PeriodStudent) => student.studentId ?? '';
const studentsOf = (data: Data | undefined) => (data?.getClassPeriodAttendanceRoster.students ?? []).filter(idOf);
const marksIn = (data: Data) => studentsOf(data).map(readMark);
/**
 * Gives the texts as pairs of id and value, the same shape as the marks, so that `useRegister` can
 * keep both. Before the first save there is no session, and both texts are empty.
 */
function textsIn(data: Data) {
  const { topic, remarks } = data.getClassPeriodAttendanceRoster.period?.session ?? {};
  return [['topic', topic ?? ''] as const, ['remarks', remarks ?? ''] as const];
}

type PeriodRegisterProps = { day: string; period: ClassPeriod };

/** The register of a class period, with the topic of the lesson and a form that asks another teacher to teach the period. */
export function PeriodRegister({ day, period }: PeriodRegisterProps) {
  const owner = useAuth().userDetails?.id;
  const [order, setOrder] = useState<Order>('roll');
  const [proxying, setProxying] = useState(false);
  // These fields identify the period. They are the variables of the query, are spread into the
  // saved input, and form the key of the unsaved marks, so all three mean the same period.
  const input = periodKey(day, period);
  const key = Object.values(input).join(' ');

  const name = joinParts([period.subjectName, classLine(period)], ', ');
  const roster = useRoster(GET_CLASS_PERIOD_ATTENDANCE_ROSTER, { input }, name);
  const { data } = roster;
  // This answer isn't shown here. Each save reloads it, so that the list of periods is up to date when the teacher goes back.
  useAsk({ query: GET_MY_CLASS_PERIOD_ATTENDANCE_TODAY, variables: { date: day }, fetchPolicy: 'cache-first' });
  const students = studentsOf(data);
  // Until the roster has loaded, all four are undefined. Save is then disabled, since `canSubmit`
  // has to be truthy, and the badge shows the state that came with `period`. After that the
  // roster's own state counts.
  const { canSubmit, submitWindowMessage, currentState, session } = data?.getClassPeriodAttendanceRoster.period ?? {};
  // Marks and texts have the same owner and the same period, so only the first word of the key
  // keeps them apart.
  const marks = useRegister({ owner, key: `period ${key}`, data, read: marksIn, cycle: PERIOD_MARKS });
  // The cycle is empty because a text has no next value; it only changes through `mark`.
  const texts = useRegister({ owner, key: `texts ${key}`, data, read: textsIn, cycle: [] });
  useLeftOvernight(joinParts([name, nepaliDay(day)], ', '), marks, texts);
  // Sorting affects the rows alone. Marks are kept by student id, so a new order never moves a
  // mark to another student.
  const rows = sortStudents(students, order, asSortable);
  const list = useRowsInSight(marks, rows, idOf);
  const [send] = useSend(SUBMIT_CLASS_PERIOD_ATTENDANCE, {
    done: ['Saved'],
    refused: ['Unable to save'],
    failed: ['Error', 'Failed to save attendance.'],
    name,
  });

  // The order of the array matters: `given` comes from `marks` and `typed` from `texts`. If one is
  // swapped, the other has to be swapped, too.
  const save = () =>
    roster.saveRegister([marks, texts], (_, arrived, [given, typed]) => {
      const register = {
        ...input,
        topic: typed.get('topic') ?? '',
        remarks: typed.get('remarks') ?? '',
        students: [...given].map(([studentId, status]) => ({ studentId, status })),
      };
      // The school may fill in marks beforehand, so they are only saved if it has a session, too.
      async function isThere() {
        // Counts as not arrived if nothing could be loaded, or if the answer has no period or no
        // session.
        const now = await arrived();
        return now && !!now.getClassPeriodAttendanceRoster.period?.session;
      }
      return send({ input: register }, { arrived: isThere });
    });

  return (
    <List
      ref={list}
      register
      gap="xs"
      header={
        <Line style={{ padding: Spacing.md }}>
          <Column gap={0}>
            <Words heading size="lg" bold>
              {period.subjectName || 'Subject'}
            </Words>
            <Words size="sm" quiet>
              {joinParts([classLine(period), joinParts([period.startTime, period.endTime], ' – ')], '  ·  ')}
            </Words>
          </Column>
          <StateBadge state={data ? currentState : period.currentState} />
        </Line>
      }
      rows={rows}
      id={idOf}
      row={(student, index) => <StudentRow register={marks} student={student} index={index} />}
      top={
        students.length ? (
          <View style={{ gap: Spacing.md }}>
            {submitWindowMessage ? <SubmitWindow open={canSubmit === true} message={submitWindowMessage} /> : null}
            <Outdated asked={roster} />
            <Sums register={marks} total={students.length} />
            <ButtonRow
              title="Sort by:"
              buttons={ORDERS.map(([value, label]) => ({
                label,
                chosen: value === order,
                colors:
                  value === order
                    ? [Colors.surface, Deep.green, Deep.green]
                    : [Deep.green, Colors.border, Colors.surface],
                onPress: () => setOrder(value),
              }))}
            />
            <ButtonRow
              title="Mark all:"
              buttons={PERIOD_MARKS.map((mark) => {
                const { label, text, edge, ground } = periodMarks[mark];
                // Screen readers wouldn't notice that all the rows changed, so the button also
                // says what it did.
                const onPress = () => {
                  marks.markAll(mark);
                  announce(`All ${label}`);
                };
                return { label, colors: [text, edge, ground], onPress };
              })}
            />
            <TextField register={texts} id="topic" label="Topic / lesson taught today…" />
            <Words size="sm" quiet>
              {'Tap a student to cycle status:  Present → Absent → Late'}
            </Words>
            <DraftLine register={marks} texts={texts} taken={Boolean(session)} />
          </View>
        ) : null
      }
      end={students.length ? <TextField register={texts} id="remarks" label="Remarks (optional)" multiline /> : null}
      empty={
        <Answered asked={roster} card waiting={<Placeholder text="Loading students…" />}>
          {() => (
            <Placeholder icon={Users} title="No Students" text="No students found enrolled in this class section." />
          )}
        </Answered>
      }
      footer={
        <FootBar>
          {/* The buttons always stay in one row. If a press made the bar lower, a second press would mark a student. */}
          <Line>
            <Button
              label={currentState === 'submitted' ? 'Update Attendance' : 'Save Attendance'}
              busy={roster.saving}
              busyLabel="Saving…"
              disabled={!students.length || !canSubmit}
              onPress={save}
              style={{ flex: 1 }}
            />
            <Button
              label={proxying ? 'Hide Proxy Form' : 'Set Proxy Teacher'}
              look="outlined"
              color={Deep.violet}
              onPress={() => setProxying(!proxying)}
              style={{ flex: 1 }}
            />
          </Line>
          {proxying ? <ProxyForm day={day} period={period} onDone={() => setProxying(false)} /> : null}
        </FootBar>
      }
    />
  );
}

/**
 * `open` is true only if the server said so: the caller compares `canSubmit` with true, so a
 * missing value gets the amber colors, like a closed window.
 */
function SubmitWindow({ open, message }: { open: boolean; message: string }) {
  const [ink, ground] = open ? ['#166534', '#F0FDF4'] : [Tones.amber.ink, '#FFF7ED'];
  return (
    <View style={{ padding: Spacing.md, borderRadius: Radius.md, backgroundColor: ground }}>
      <IconWords icon={Clock} size="sm" color={ink}>
        {message}
      </IconWords>
    </View>
  );
}

/**
 * `useCounts` is called in this small component and not in `PeriodRegister`, so that a changed
 * count renders the figures again and not the whole screen. The total is the number of students,
 * not the sum of the counts.
 */
function Sums({ register, total }: { register: Register<PeriodMark>; total: number }) {
  const counts = useCounts(register);
  return (
    <Figures
      items={[...PERIOD_MARKS.map((mark) => [mark, counts[mark], periodMarks[mark].text] as const), ['total', total]]}
    />
  );
}

/**
 * The two ids are those that `textsIn` returns and `save` reads. Another field would need its id
 * in all three places.
 */
type TextFieldProps = { register: Register<string>; id: 'topic' | 'remarks'; label: string; multiline?: boolean };

/**
 * Each change is written to the register at once and the field shows what the register holds, so
 * typed text is kept as an unsaved change just like a mark.
 */
const TextField = ({ register, id, label, multiline }: TextFieldProps) => (
  <Field
    label={label}
    labelled={false}
    placeholder={label}
    multiline={multiline}
    value={useMark(register, id)}
    onChangeText={(text) => register.mark(id, text)}
  />
);

type StudentRowProps = { register: Register<PeriodMark>; student: PeriodStudent; index: number };

/**
 * `index` is the position in the current order. A student without a roll number gets a number from
 * it, 0 giving `01` and 11 giving `12`, so this number can change when the rows are sorted
 * differently.
 */
function StudentRow({ register, student, index }: StudentRowProps) {
  const id = idOf(student);
  const { label, text, ground, edge } = periodMarks[useMark(register, id)];
  const name = studentName(student, index);
  const code = student.studentGeneratedId;
  // Reads the mark again after `next`, because `label` still belongs to the render before the tap.
  // For a student who was present, this returns the label of the absent mark, and `MarkRow`
  // announces it.
  function tap() {
    register.next(id);
    return periodMarks[register.markOf(id)].label;
  }
  return (
    <MarkRow name={name} label={label} roll={studentRoll(student)} edge={edge} ground={ground} onTap={tap}>
      <Words size="md" bold color={text} style={{ minWidth: 28 }}>
        {student.studentRollNumber || String(index + 1).padStart(2, '0')}
      </Words>
      <Column gap={0}>
        <Words size="md" strong color={text}>
          {name}
        </Words>
        {code ? (
          <Words size="sm" quiet>
            ID: {code}
          </Words>
        ) : null}
      </Column>
      <Pill text={label} colors={[ground, text]} style={{ borderWidth: 1, borderColor: text }} />
    </MarkRow>
  );
}
