/*
 * Loads the students of one class for one day, keeps their marks in a register and sends or
 * deletes them. The chosen day runs through everything: it selects the roster, is part of the
 * register's key and decides whether the panel is unfolded. The marks start from the loaded
 * roster, taps change them in the register, and rows, counts and buttons read them from there.
 * Saving and deleting both go through the roster, which wraps the actual requests.
 */
import Trash from 'lucide-react-native/icons/trash-2';
import Users from 'lucide-react-native/icons/users';
import { type ComponentProps, useState } from 'react';
import type { ResultOf } from '@/api/graphql';
import {
  CREATE_BULK_ATTENDANCE,
  DELETE_DAY_ATTENDANCE_FOR_TEACHER,
  type GET_MY_CLASS_TEACHER_ASSIGNMENT,
  GET_STUDENTS_ATTENDANCE_CLASS_TEACHER_WISE,
} from '@/api/teacher';
import { nepaliDay } from '@/calendar/written';
import { GlobalRefreshControl } from '@/common/GlobalRefreshControl';
import { useAuth } from '@/core/auth';
import { useAttendanceDateStore, useDay } from '@/core/day';
import { Answered, explain, Outdated, type Received } from '@/data/ask';
import { DraftLine } from '@/data/DraftLine';
import { type Register, useCounts, useMark, useRegister, useRowsInSight } from '@/data/register';
import { useSend } from '@/data/send';
import { useRoster } from '@/data/useRoster';
import { confirm, tell } from '@/ui/dialogs';
import { List } from '@/ui/List';
import { Placeholder } from '@/ui/Placeholder';
import { firstText, joinParts } from '@/ui/text';
import { Tones } from '@/ui/tokens';
import { studentName, studentRoll } from '../students';
import { DayMarkRow } from './DayMarkRow';
import { DayPanel } from './DayPanel';
import { allButton } from './DayTools';
import { DAY_CODES, DAY_MARKS, type DayMark, type DayStudent, markOfStudent, recordOf } from './dayMarks';
import { RoundButton, SaveBar } from './SaveBar';
import { useLeftOvernight } from './useLeftOvernight';

type Data = Received<ResultOf<typeof GET_STUDENTS_ATTENDANCE_CLASS_TEACHER_WISE>>;
/**
 * A student without an id gives an empty string, which is falsy. That lets `studentsIn` use this
 * same function as its filter, so such a student gets no row and no mark.
 */
const idOf = (student: DayStudent) => student.studentId ?? '';
const studentsIn = (data: Data | undefined) => (data?.getStudentsAttendanceClassTeacherWise.data ?? []).filter(idOf);

type Assignment = NonNullable<ResultOf<typeof GET_MY_CLASS_TEACHER_ASSIGNMENT>['getMyClassTeacherAssignment']>;
type DayRegisterProps = { academicYearId: string; room: NonNullable<Assignment['data']> };

/** The register of a class for one day, which its class teacher fills in. */
export function DayRegister({
  academicYearId,
  room: { classId, className, sectionId, sectionName },
}: DayRegisterProps) {
  const { userDetails } = useAuth();
  const [day, setDay] = useDay(useAttendanceDateStore);
  // The day for which the teacher has unfolded the panel. On other days it is folded, which leaves more room for the students.
  const [unfoldedDay, setUnfoldedDay] = useState('');
  // The section is added only if it has a name: class "5" with section "A" gives "5 - Section A".
  const room = joinParts([className, sectionName && `Section ${sectionName}`], ' - ');
  const name = joinParts([room, nepaliDay(day)], ', ');
  // The type still allows a missing `classId`, hence the fallback. `sectionId` is left out
  // altogether when there is none, rather than sent as an empty value.
  const input = { date: day, academicYearId, classId: classId ?? '', ...(sectionId && { sectionId }) };
  const roster = useRoster(GET_STUDENTS_ATTENDANCE_CLASS_TEACHER_WISE, input, name);
  const students = studentsIn(roster.data);
  const register = useRegister({
    owner: userDetails?.id,
    // Without the year: the school may enter its next one while the marks are not saved yet.
    key: joinParts(['day', day, classId, sectionId], ' '),
    data: roster.data,
    // Reads through `studentsIn` as the list does, so the marks and the rows cover the same
    // students under the same ids.
    read: (data) => studentsIn(data).map((student) => [idOf(student), markOfStudent(student)]),
    cycle: DAY_MARKS,
    none: 'absent',
    // A mark that has no entry in `DAY_CODES` can't be expressed in a request, so it becomes
    // undefined here.
    asSent: (mark) => (DAY_CODES[mark] ? mark : undefined),
  });
  useLeftOvernight(name, register);
  const list = useRowsInSight(register, students, idOf);
  // A delete empties `register.stored` at once, but `students` keep their deleted records until the list has loaded again.
  const isTaken = [...register.stored.values()].some((mark) => mark !== null);
  // Counts the students whose record has an id. With 30 students of whom 28 have one, `recorded`
  // is 28, `complete` is false, the draft line gets 'partly' and deleting isn't offered.
  const recorded = isTaken ? students.filter((student) => recordOf(student)?.attendanceId).length : 0;
  // Also true for an empty list (0 of 0), but the draft line and the buttons are shown only when
  // there are students.
  const complete = recorded === students.length;

  const [sendMarks] = useSend(CREATE_BULK_ATTENDANCE, { refused: ['Error', 'Failed to save attendance.'], name });
  // `deleting` also tells the two kinds of work apart: the buttons show a save only while the
  // roster is saving and no delete is running.
  const [deleteDay, deleting] = useSend(DELETE_DAY_ATTENDANCE_FOR_TEACHER, {
    refused: ['Error', 'Failed.'],
    failed: ['Error', 'Failed to delete attendance.'],
  });

  async function save() {
    const unmarked = register.unmarked();
    const question = `${unmarked} ${unmarked === 1 ? 'student has' : 'students have'} no mark yet and will be saved as absent.`;
    // Asks only if students lack a mark and none has been touched. Declining returns before
    // anything is sent.
    if (unmarked && !register.touched().length && !(await confirm('Save without marking?', question, 'Save'))) return;

    // The register goes in as a list of one, and its marks come back as the first item of a list.
    // The callback returns true only if the whole batch was saved.
    await roster.saveRegister([register], async (_, arrived, [marks]) => {
      // `day` and `academicYearId` are those of the render in which saving began, so choosing
      // another day meanwhile doesn't change what these entries say.
      const entries = [...marks].map(([studentId, mark]) => ({
        studentId,
        date: day,
        status: DAY_CODES[mark],
        academicYearId,
      }));
      // All entries travel in one request, as a single JSON string and not as a list of objects.
      const answer = await sendMarks({ input: JSON.stringify(entries) }, { arrived });
      if (!answer) return false;
      // If the answer got lost but the marks are at the school, `answer` is empty: then all of them were saved.
      const outcome = Object.assign({ successCount: entries.length }, answer);
      // Not awaited, so an open dialog doesn't hold up the result. For 30 entries with 28 saved
      // and 2 failed the callback returns false; with an empty `answer`, `successCount` stays 30
      // and it returns true.
      void tellOutcome(outcome, name);
      // After a partial save, all marks stay unsaved here until the list has loaded again and shows which ones the school has.
      return outcome.successCount === entries.length && !outcome.failedCount;
    });
  }
  async function remove() {
    const question = `Delete all records for ${nepaliDay(day)}?`;
    if (!(await confirm('Delete Attendance', question, 'Delete', { destructive: true }))) return;
    // The request carries only the day, no class or section. If the answer has no `deletedCount`,
    // the message falls back to `recorded` as it was when the delete began. Without an outcome
    // nothing is told here, and the empty result is passed on to the roster.
    await roster.emptyRegister(register, async (arrived) => {
      const outcome: Partial<Deletion> | null = await deleteDay({ date: day }, { arrived });
      if (outcome) void tell('Deleted', `${outcome.deletedCount ?? recorded} record(s) deleted.`);
      return outcome;
    });
  }

  // False during the first load, when there is neither data nor a failure. Once it is certain that
  // there are no students to make room for, the panel is kept unfolded, so the tools for choosing
  // another day stay in reach.
  const isEmpty = !students.length && (roster.data !== undefined || roster.failed);
  const open = isEmpty || unfoldedDay === day;
  return (
    <List
      ref={list}
      register
      gap="xs"
      header={
        <DayPanel
          title={room || 'Class Teacher Attendance'}
          day={day}
          onDay={(next) => {
            // Forgetting the unfolded day together with the change means that coming back to that
            // day later finds the panel folded again.
            setDay(next);
            setUnfoldedDay('');
          }}
          register={register}
          total={roster.data && students.length}
          open={open}
          onOpen={(wanted) => setUnfoldedDay(wanted ? day : '')}
        />
      }
      rows={students}
      id={idOf}
      row={(student, index) => <StudentRow register={register} student={student} index={index} />}
      top={
        students.length ? (
          <>
            <Outdated asked={roster} />
            <DayDraft
              register={register}
              taken={complete || (recorded > 0 && 'partly')}
              start={open ? undefined : allButton(register, 'present')}
            />
          </>
        ) : null
      }
      reload={<GlobalRefreshControl />}
      footer={
        students.length ? (
          <Actions
            register={register}
            saving={roster.saving && !deleting}
            deleting={deleting}
            onSave={save}
            onDelete={complete ? remove : undefined}
          />
        ) : null
      }
      empty={
        <Answered
          asked={roster}
          card
          waiting={<Placeholder text="Loading students…" />}
          failure={{ text: `Error: ${explain(roster.error)}` }}
        >
          {({ getStudentsAttendanceClassTeacherWise: answer }) => (
            <Placeholder icon={Users} text={firstText(answer.message, 'No students found for this class.')} />
          )}
        </Answered>
      }
    />
  );
}

type Outcome = NonNullable<ResultOf<typeof CREATE_BULK_ATTENDANCE>['createBulkAttendance']>;
type Deletion = NonNullable<ResultOf<typeof DELETE_DAY_ATTENDANCE_FOR_TEACHER>['deleteDayAttendanceForTeacher']>;

/** Tells how many marks were saved. It also names the register, since the screen may show another one by then. */
async function tellOutcome({ successCount, failedCount, message, errors }: Outcome, register: string) {
  // Puts the register's name on the last line of the message. It returns the promise of the
  // dialog, so that the caller can show a second one after the first.
  const say = (title: string, ...lines: (string | null | undefined)[]) =>
    tell(title, joinParts([...lines, register], '\n'));
  // Both dialogs can appear, one after the other: 28 saved and 2 failed gives "Saved", then
  // "Partial save". With 0 and 0 only "Not saved" comes, with 0 and 5 only "Partial save".
  if (successCount) await say('Saved', `Attendance saved for ${successCount} students.`);
  else if (!failedCount) await say('Not saved', message || 'No attendance records were saved.');
  // Of the errors only the first is shown, however many records failed.
  if (failedCount) await say('Partial save', `${failedCount} record(s) had issues.`, errors?.[0]?.error);
}

/** The `DraftLine` with the number of unmarked students. It reads that number itself, so that a tap doesn't redraw the list. */
function DayDraft({ register, ...draft }: ComponentProps<typeof DraftLine> & { register: Register<DayMark> }) {
  const { not_marked: missing } = useCounts(register);
  // Undefined when everybody has a mark; otherwise, for example, "1 student not marked" or "3
  // students not marked".
  const obstacle = missing ? `${missing} student${missing === 1 ? '' : 's'} not marked` : undefined;
  // `draft` is spread last, so an `obstacle` passed in by the caller would replace the one worked
  // out here.
  return <DraftLine register={register} obstacle={obstacle} {...draft} />;
}

type StudentRowProps = { register: Register<DayMark>; student: DayStudent; index: number };

function StudentRow({ register, student, index }: StudentRowProps) {
  const id = idOf(student);
  // Reads the mark of this one student, by id, instead of getting it from the list through a prop.
  const mark = useMark(register, id);
  function tap() {
    // A mark that the register doesn't know is shown as "Absent", so the next one is "Late".
    if (register.markOf(id) === 'other') register.mark(id, 'late');
    else register.next(id);
    // Asks the register again, because `mark` still holds the value from before the tap, and
    // `DayMarkRow` needs the new one for its label.
    return register.markOf(id);
  }
  return <DayMarkRow name={studentName(student, index)} detail={studentRoll(student)} mark={mark} onTap={tap} />;
}

type ActionsProps = {
  register: Register<DayMark>;
  saving: boolean;
  deleting: boolean;
  onSave: () => unknown;
  /**
   * Left out unless the whole class has records; the delete button is then not drawn at all.
   */
  onDelete?: () => unknown;
};

function Actions({ register, saving, deleting, onSave, onDelete }: ActionsProps) {
  const { not_marked, present, absent, late } = useCounts(register);
  // One unmarked student is enough to block saving. Marks counted as `other` don't add to the sum,
  // so a class with nothing but those can't be saved either, while a single present, absent or
  // late mark beside them is enough.
  const ready = !deleting && !not_marked && present + absent + late > 0;
  return (
    <SaveBar saving={saving} disabled={!ready} onSave={onSave}>
      {onDelete ? (
        <RoundButton
          label="Delete attendance"
          icon={Trash}
          color={Tones.red.icon}
          disabled={saving || deleting}
          onPress={onDelete}
        />
      ) : null}
    </SaveBar>
  );
}
