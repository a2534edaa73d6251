/*
 * Shows a class teacher the results of the assigned class in one examination, with a choice of
 * examination, sorting and a PDF. `useExamOfYear` turns the teacher's choice into the `examId`
 * that the paged query depends on, and `LedgerList` draws, sorts and exports the rows. Each row
 * becomes a `StudentListItem`, which unfolds the subjects that came with the student, so opening
 * one sends no further query. The PDF and the screen format grade points with the same function.
 */
import FileText from 'lucide-react-native/icons/file-text';
import School from 'lucide-react-native/icons/school';
import { memo, useState } from 'react';
import { View } from 'react-native';
import type { ResultOf } from '@/api/graphql';
import { type GET_MY_CLASS_TEACHER_ASSIGNMENT, RESULT_LEDGER_TEACHER_SUMMARY } from '@/api/teacher';
import { useCurrentAcademicYear } from '@/core/years';
import { explain } from '@/data/ask';
import { usePagedList } from '@/data/paged';
import { Card, Column, Line } from '@/ui/Card';
import { FailureCard } from '@/ui/ErrorScreen';
import { Expandable } from '@/ui/Expandable';
import { Fact } from '@/ui/Fact';
import { Figures } from '@/ui/Figures';
import { FilterAccordion } from '@/ui/FilterAccordion';
import { Pill } from '@/ui/Pill';
import { Placeholder } from '@/ui/Placeholder';
import { useScreenColors } from '@/ui/palette';
import { joinParts } from '@/ui/text';
import { Colors, Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { fixed, formatLedgerGpa, isAbove0, ledgerGradeColor } from '../formats';
import { LedgerList, ordersBy } from './LedgerList';
import { inPages, StudentLine } from './students';
import { useExamOfYear } from './useExamOfYear';

/**
 * Strips null from both the answer and its `data`, so the screen can be drawn only once an
 * assignment exists.
 */
export type ClassTeacherAssignment = NonNullable<
  NonNullable<ResultOf<typeof GET_MY_CLASS_TEACHER_ASSIGNMENT>['getMyClassTeacherAssignment']>['data']
>;
type Answer = NonNullable<ResultOf<typeof RESULT_LEDGER_TEACHER_SUMMARY>['resultLedgerTeacherSummary']>;
/**
 * Derived from the query, so a field removed there becomes a type error in the cells and rows that
 * use it.
 */
type Student = NonNullable<Answer['students']>[number];

/** In this ledger the roll number "12A" counts as 12. One without a number at its beginning, such as "B2", comes first. */
const ORDERS = ordersBy<Student>((text) => Number.parseInt(text, 10));

/**
 * Headers and cells are matched by position: eight of each, in the same order. A column added to
 * one needs its partner at the same place in the other.
 */
const pdf = {
  title: 'Result Ledger',
  headers: ['Roll No.', 'Student ID', 'Student Name', 'Total Marks', 'Grade', 'GPA', 'Percentage', 'Rank'],
  // A missing grade point is printed as "—" but a missing percentage as "0.00%". The other values
  // are handed over as they are, null included.
  cells: (one: Student) => [
    one.rollNumber,
    one.studentGeneratedId,
    one.studentName,
    one.totalMarks,
    one.totalGrade,
    formatLedgerGpa(one.totalGradePoint),
    `${fixed(one.percentage, 2, '0.00')}%`,
    one.rank,
  ],
  fileName: 'class-result-ledger.pdf',
};

/** The grade sheet of a class teacher, with the results of the whole class in one examination. */
export function ResultLedger({ assignment }: { assignment: ClassTeacherAssignment }) {
  const { classId, className, sectionName } = assignment;
  const { primary } = useScreenColors();
  const { academicYear, academicYearId } = useCurrentAcademicYear();
  // Holds what the teacher picked, and is empty until then. The query uses the `examId` that
  // `useExamOfYear` returns, not this value.
  const [chosen, choose] = useState('');
  // The hook takes undefined for a missing class, while the assignment may hold null, hence the
  // conversion.
  const { examId, examName, choice, isNone } = useExamOfYear(chosen, classId ?? undefined);
  // Skipped until there is an `examId`, because without one the filters would name no examination.
  // The year is added only when it is known.
  const list = usePagedList({
    ...inPages,
    query: RESULT_LEDGER_TEACHER_SUMMARY,
    filters: { examId, ...(academicYearId && { academicYearId }) },
    // Renames the field of the answer and reduces it to the rows and the total that paging needs.
    read: ({ resultLedgerTeacherSummary: answer }) => ({ rows: answer.students, total: answer.total }),
    skip: !examId,
  });
  // The order of the checks for `empty` matters. Without an examination nothing is shown, as no
  // query has run; loading comes before failure, so a message about an error or an empty result
  // waits until loading has ended. Once there are rows, `LedgerList` reports trouble above them
  // instead. The section is left out of the PDF's subtitle when the assignment has none.
  return (
    <LedgerList
      list={list}
      reload={list.refetch}
      orders={ORDERS}
      sortTitle="Sort by:"
      about={[
        `Exam: ${examName}`,
        `Class: ${className || 'Class'}`,
        ...(sectionName ? [`Section: ${sectionName}`] : []),
      ]}
      pdf={pdf}
      filters={
        <>
          <FilterAccordion
            alwaysExpanded
            title="Ledger filters"
            headerExtra={
              <Line gap="md">
                <Fact
                  icon={School}
                  tint={primary}
                  capitals
                  label="Assigned class teacher"
                  value={joinParts([className || 'Assigned class', sectionName && `Section ${sectionName}`], ' · ')}
                />
                <Pill text={academicYear?.academicYear || '—'} tone="indigo" />
              </Line>
            }
            fields={[{ key: 'exam', label: 'Exam', placeholder: 'Select exam', onSelect: choose, ...choice }]}
          />
          {isNone ? <Words quiet>{`No exams are assigned to ${className || 'this class'}.`}</Words> : null}
        </>
      }
      empty={
        !examId ? null : list.loading ? (
          <Placeholder text="Loading result ledger..." />
        ) : list.failed ? (
          <FailureCard text={explain(list.error, 'Failed to fetch student summary')} onRetry={list.refetch} />
        ) : (
          <Placeholder icon={FileText} text="No results found." />
        )
      }
      renderStudent={(student, index) => <StudentListItem key={student.studentId} student={student} index={index} />}
    />
  );
}

/**
 * `memo` compares these two props by identity, so a row is drawn again when its student object is
 * replaced or when sorting moves it to another `index`. The index is needed for the alternating
 * background.
 */
type StudentListItemProps = { student: Student; index: number };

/** A student of the grade sheet. A press unfolds the marks of each subject. */
export const StudentListItem = memo(function StudentListItem({ student, index }: StudentListItemProps) {
  const { studentName, rank, rollNumber, totalGrade, subjects } = student;
  // Used in both the spoken title and the visible header, so the two can't drift apart.
  const roll = `Roll: ${rollNumber ?? ''}`;
  // Pairs of a label and a value: `Figures` draws them, and the title joins each with a space, as
  // in "Marks 450" and "GPA 3.75". A total of 0 stays 0, and only a missing one becomes a dash.
  const figures = [
    ['Marks', student.totalMarks ?? '—'],
    ['GPA', formatLedgerGpa(student.totalGradePoint)],
  ] as const;
  // The title puts the header into words, and mentions the rank only when it is above 0. Missing
  // marks of a subject are dashes here, not 0. The colour is taken from the grade as received and
  // not from the "NG" written in its place, so a missing grade gets the default grey and a real
  // "NG" its own lighter one.
  return (
    <Card
      style={{
        padding: Spacing.md,
        backgroundColor: index % 2 ? Colors.surface : Colors.surfaceAlt,
      }}
    >
      <Expandable
        title={joinParts(
          [studentName, roll, isAbove0(rank) ? `Rank ${rank}` : '', ...figures.map((one) => one.join(' ')), totalGrade],
          ', ',
        )}
        header={
          <Column gap={Spacing.sm}>
            <StudentLine
              name={studentName}
              roll={roll}
              rank={rank}
              grade={totalGrade}
              gradeColor={ledgerGradeColor(totalGrade)}
            />
            <Figures items={figures} />
          </Column>
        }
      >
        {subjects?.length ? null : <Words quiet>No subject results entered.</Words>}
        {subjects?.map((one) => (
          <Line key={one.subjectId} top>
            <Column>
              <Words strong>{one.subjectName}</Words>
              <Words size="sm" quiet>
                {`Theory ${one.theoryObtainMark ?? '—'} · Practical ${one.practicalObtainMark ?? '—'} · Total ${one.totalMark ?? '—'}`}
              </Words>
            </Column>
            <View style={{ alignItems: 'flex-end' }}>
              <Words strong>{`${one.totalMark ?? '—'} marks`}</Words>
              <Words size="sm" quiet>{`GPA ${formatLedgerGpa(one.totalGradePoint)}`}</Words>
            </View>
            <Words bold color={ledgerGradeColor(one.totalGrade)} style={{ minWidth: 28, textAlign: 'right' }}>
              {one.totalGrade || 'NG'}
            </Words>
          </Line>
        ))}
      </Expandable>
    </Card>
  );
});
