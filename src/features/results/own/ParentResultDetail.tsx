/*
 * Loads one child's result in an examination and hands it to `OwnResult` in a common form. The
 * address says which examination it is and whether it uses Result V2, and this decides which of
 * two queries runs. The child's row is then picked from the answer, and a V2 row is converted, so
 * that both kinds show the same summary. Only the lines within a subject's card differ between the
 * two.
 */
import { useLocalSearchParams } from 'expo-router';
import FileWarning from 'lucide-react-native/icons/file-warning';
import Lock from 'lucide-react-native/icons/lock';
import { GET_STUDENT_EXAMINATIONS_FOR_PARENT, RESULT_LEDGER_PARENT, RESULT_V2_PARENT_LEDGER } from '@/api/parent';
import { useChild } from '@/common/people/children';
import { useCurrentAcademicYear } from '@/core/years';
import { useAsk } from '@/data/ask';
import { firstText, joinParts } from '@/ui/text';
import { Colors, RoleColors } from '@/ui/tokens';
import { type Amount, getGradeColor } from '../formats';
import { byOrderAndName, fromResultV2, type ResultV2SubjectResult } from '../records';
import { OwnResult } from './OwnResult';
import { type MarkLine, SubjectCard, theoryAndPractical } from './SubjectCard';
import { useWithheld } from './useWithheld';

const { light } = RoleColors.Parent;

/** The result of one child in an examination, for parents. */
export function ParentResultDetail() {
  const { id = '', resultV2Enabled, ...named } = useLocalSearchParams<Record<string, string>>();
  // Parameters of an address are text, so "false" would count as true without this comparison.
  const isV2 = resultV2Enabled === 'true';
  const { academicYearId, ...year } = useCurrentAcademicYear();
  const { child, ...children } = useChild(named.studentId);
  // The student in the address comes first, then the child from `useChild`. The empty text means
  // that neither is known yet, and it holds back the queries that need a student.
  const studentId = named.studentId || child?.studentId || '';
  // Names no student, so the child's row has to be found in the answer. The screen reads this
  // single page, and a row beyond the first 1000 would not be found.
  const plain = useAsk({
    query: RESULT_LEDGER_PARENT,
    variables: { examId: id, page: 1, limit: 1000, academicYearId },
    skip: isV2 || !id || !academicYearId,
    whole: true,
  });
  // Asks for the student directly and needs no academic year. Both queries are set up on each
  // render, as React's hooks require, and `skip` lets at most one of them run.
  const v2 = useAsk({
    query: RESULT_V2_PARENT_LEDGER,
    variables: { examId: id, studentId },
    skip: !isV2 || !id || !studentId,
    whole: true,
  });
  // Needed just for the title, the name of the examination, so a cached list will do.
  const exams = useAsk({
    query: GET_STUDENT_EXAMINATIONS_FOR_PARENT,
    variables: { studentId },
    skip: !studentId,
    fetchPolicy: 'cache-first',
  });

  // What the screen waits for now: first the child and the academic year, then the result, which can't be asked for without them.
  const asked = !studentId ? children : isV2 ? v2 : academicYearId ? plain : year;
  // The same choice between the two kinds is made again for the key given to `useWithheld`; answer
  // and key must match.
  const answer = isV2 ? v2.data?.resultV2ParentLedger : plain.data?.resultLedgerParent;
  // Without the check for an empty `studentId`, a row whose own id is empty would pass as this
  // child's while the child is still unknown.
  const isOwn = (row: { studentId: string | null }) => Boolean(studentId) && row.studentId === studentId;
  const rowV2 = v2.data?.resultV2ParentLedger.ledger?.find(isOwn);
  // `rowV2 &&` keeps the conversion from running on a missing row. The result is then undefined,
  // and `OwnResult` shows why there is nothing.
  const row = isV2 ? rowV2 && fromResultV2(rowV2, 'parent') : plain.data?.resultLedgerParent.ledger?.find(isOwn);
  const name = firstText(child?.studentName, row?.studentName);
  // The subjects are copied before sorting, because `sort` changes its array in place and that
  // array may belong to the loaded answer. The name comes from the child or else from the row, and
  // "Student" stands in while both lack it.
  return (
    <OwnResult
      examId={id}
      exams={{ ...exams, data: exams.data?.getStudentExaminationsForParent }}
      subtitle={joinParts([name || 'Student', row?.rollNumber && `Roll: ${row.rollNumber}`], ' • ')}
      asked={asked}
      withheld={useWithheld(asked, isV2 ? 'resultV2ParentLedger' : 'resultLedgerParent', answer)}
      row={row}
      isV2={isV2}
      gpaColor={Colors.warning}
      icons={{ withheld: Lock, none: FileWarning }}
      none={`${name ? `${name}'s` : 'The'} result for this examination is not available yet.`}
      subjects={[...(row?.subjects ?? [])].sort(byOrderAndName)}
      renderSubject={(subject) => (
        <SubjectCard
          key={subject.subjectId}
          subject={subject}
          lines={isV2 ? components(subject) : theoryAndPractical(subject)}
          gradeColor={getGradeColor}
          alpha="1A"
          light={light}
        />
      )}
    />
  );
}

/**
 * Takes the first value that isn't null or undefined, so a mark of 0 stays "0". With a written
 * mark of null and a theory mark of 35 it gives "35", and with neither it gives "-".
 */
const orDash = (...values: Amount[]) => String(values.find((value) => value != null) ?? '-');
/**
 * Gives "FM: 75" for a full mark of 75. Without one the list holds `false` instead of a text.
 */
const fullMark = (value: Amount) => [value != null && `FM: ${value}`];

/** The parts of a subject's mark in Result V2. */
const components = (one: ResultV2SubjectResult): MarkLine[] => [
  { label: 'Attendance', mark: orDash(one.attendanceMark) },
  { label: 'Project / Practical', mark: orDash(one.projectMark) },
  {
    label: 'Written / Theory',
    chips: fullMark(one.theoryFullMark),
    mark: orDash(one.writtenMark, one.theoryObtained),
    grade: orDash(one.theoryGrade),
  },
  {
    label: 'Internal Total',
    chips: fullMark(one.internalFullMark),
    mark: orDash(one.internalObtained),
    grade: orDash(one.internalGrade),
  },
];
