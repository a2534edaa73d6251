/*
 * Loads the ledger of one student in one examination and shows it as summary tiles followed by a
 * card for each subject. The caller can swap the query, so that different roles share the screen,
 * and can narrow it to a single subject. The answer passes from `LedgerStudentDetailsScreen`,
 * which handles waiting, failure and an absent ledger, to `Ledger`, which sorts the subjects, and
 * on to `SubjectCard`. Missing values are replaced only at the point where they are drawn.
 */
import type { OperationVariables, TypedDocumentNode } from '@apollo/client';
import Award from 'lucide-react-native/icons/award';
import BookOpen from 'lucide-react-native/icons/book-open';
import Calculator from 'lucide-react-native/icons/calculator';
import FlaskConical from 'lucide-react-native/icons/flask-conical';
import Hash from 'lucide-react-native/icons/hash';
import IdCard from 'lucide-react-native/icons/id-card';
import Percent from 'lucide-react-native/icons/percent';
import TrendingUp from 'lucide-react-native/icons/trending-up';
import { View } from 'react-native';
import { RESULT_LEDGER_TEACHER_DETAIL } from '@/api/teacher';
import { QuickAccessHeader } from '@/common/headers/QuickAccessHeader';
import { useAuth } from '@/core/auth';
import { roleKey } from '@/core/roles';
import { Answered, explain, useAsk } from '@/data/ask';
import type { Icon } from '@/ui/Button';
import { Card, Column, EmptyCard, Line } from '@/ui/Card';
import { ErrorScreen } from '@/ui/ErrorScreen';
import { Fact } from '@/ui/Fact';
import { Page } from '@/ui/Page';
import { Pill } from '@/ui/Pill';
import { Placeholder } from '@/ui/Placeholder';
import { Section } from '@/ui/Section';
import { SummaryTiles } from '@/ui/SummaryTiles';
import { textIcon } from '@/ui/textIcon';
import { Colors, Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { type Amount, addUp, fixed, isAbove0, ledgerGradeColor } from '../formats';
import { bySubjectOrder, type ResultLedgerRow, type SubjectResult } from '../records';

/**
 * Both the envelope and the ledger in it can be null, so the screen reads them with optional
 * chaining and treats either case as no data.
 */
type Envelope = { ledger: ResultLedgerRow | null } | null;

/**
 * The props are optional, but without `studentId` and `examId` nothing is asked and the failure
 * view appears.
 */
type LedgerStudentDetailsProps = {
  studentId?: string;
  examId?: string;
  academicYearId?: string;
  /** Shows a single subject, which the three ids below name, and no totals. */
  subjectMode?: boolean;
  /**
   * This id and the next two are collected in `room` and sent only in subject mode; otherwise they
   * have no effect.
   */
  classId?: string;
  sectionId?: string;
  subjectId?: string;
  /**
   * Must be passed together with the matching `queryKey`, or the ledger isn't found in the answer
   * and the screen says that there is no data. `never` as the type of the variables lets a
   * document with other variables be passed in.
   */
  query?: TypedDocumentNode<Record<string, Envelope>, never>;
  /** The field of the answer that has the ledger. */
  queryKey?: string;
};

/** A student's result in one examination, for teachers and principals. */
export function LedgerStudentDetailsScreen({
  studentId = '',
  examId = '',
  academicYearId,
  subjectMode = false,
  query = RESULT_LEDGER_TEACHER_DETAIL,
  queryKey = 'resultLedgerTeacherDetail',
  ...room
}: LedgerStudentDetailsProps) {
  const { userDetails } = useAuth();
  // An id left out has become empty text by now, so this one check covers both missing and empty
  // ids.
  const isKnown = Boolean(studentId && examId);
  // An absent year is left out of the variables altogether, because spreading undefined adds no
  // key. The cast undoes the `never` of the prop, which would accept no variables here.
  const asked = useAsk({
    query: query as TypedDocumentNode<Record<string, Envelope>, OperationVariables>,
    variables: { examId, studentId, ...(academicYearId && { academicYearId }), ...(subjectMode && room) },
    skip: !isKnown,
    whole: true,
  });
  // Stays undefined until an answer arrives, which is why the title below starts with "Student".
  const ledger = asked.data?.[queryKey]?.ledger;
  // A skipped query doesn't fail by itself, so missing ids are counted as a failure here. Retrying
  // then does nothing, since a refetch would send the query without its ids.
  return (
    <View style={{ flex: 1 }}>
      <QuickAccessHeader
        centred
        tab="Student Result"
        title={`${ledger?.studentName || 'Student'} ${subjectMode ? 'Subject Result' : 'Result'}`}
        role={roleKey(userDetails?.role)}
      />
      <Answered
        asked={{ ...asked, failed: asked.failed || !isKnown, refetch: isKnown ? asked.refetch : async () => {} }}
        waiting={<Placeholder color={Colors.primary} text="Loading student details..." />}
        failure={{
          title: 'Unable to Load Details',
          text: explain(asked.error, 'Failed to load student details'),
          retry: 'Retry',
        }}
      >
        {() =>
          ledger ? (
            <Ledger ledger={ledger} subjectMode={subjectMode} />
          ) : (
            <ErrorScreen title="Unable to Load Details" text="No student data available" />
          )
        }
      </Answered>
    </View>
  );
}

/**
 * `gradeColor` is a constant declared further down; that works because it is called while
 * rendering, after the whole module has run.
 */
function Ledger({ ledger, subjectMode }: { ledger: ResultLedgerRow; subjectMode: boolean }) {
  // Sorts a copy, because `sort` would otherwise reorder the array inside the answer that other
  // readers may hold.
  const subjects = [...(ledger.subjects ?? [])].sort(bySubjectOrder);
  // Subject mode keeps the two tiles that identify the student and drops the four with totals. A
  // missing grade is written "NG", a missing grade point "0.0" and a missing percentage "0.00%".
  return (
    <Page gap="lg">
      <Section title={subjectMode ? 'Student Details' : 'Academic Summary'}>
        <SummaryTiles
          color={Colors.primary}
          tiles={[
            [IdCard, 'Student ID', ledger.studentGeneratedId || 'N/A'],
            [Hash, 'Roll Number', ledger.rollNumber || 'N/A'],
            ...(subjectMode
              ? []
              : ([
                  [TrendingUp, 'Total Marks', ledger.totalMarks ?? 0],
                  [Award, 'Grade', ledger.totalGrade || 'NG', gradeColor(ledger.totalGrade)],
                  [textIcon('GP'), 'Grade Point', fixed(ledger.totalGradePoint, 1, '0.0')],
                  [Percent, 'Percentage', `${fixed(ledger.percentage, 2, '0.00')}%`],
                ] as const)),
          ]}
        />
      </Section>
      <Section title={subjectMode ? 'Subject Performance' : 'Subject-wise Performance'}>
        {subjects.length ? null : <EmptyCard title="No subject results available" />}
        {subjects.map((subject) => (
          <SubjectCard key={subject.subjectId} subject={subject} />
        ))}
      </Section>
    </Page>
  );
}

/** On this screen "NG" (not graded) has the colour of an unknown grade. */
const gradeColor = (grade: string | null | undefined) => ledgerGradeColor(grade === 'NG' ? '' : grade);

function SubjectCard({ subject }: { subject: SubjectResult }) {
  // The total hours are added up here and not read from the subject. A missing part counts as 0,
  // so theory 3 without practical hours still gives 3.
  const { theoryCreditHour, practicalCreditHour, totalGrade } = subject;
  // The three parts share one row, and the grade lines below repeat the split into theory and
  // practical.
  return (
    <Card>
      <Line apart top>
        <Column>
          <Words size="md" bold>
            {subject.subjectName || 'Unknown Subject'}
          </Words>
          <Words size="sm" quiet>
            Code: {subject.subjectCode || '-'}
          </Words>
        </Column>
        <Pill text={totalGrade || 'NG'} colors={[gradeColor(totalGrade), Colors.textOnPrimary]} />
      </Line>
      <Line top>
        <Part icon={BookOpen} label="Theory" mark={subject.theoryObtainMark} hours={theoryCreditHour} />
        <Part icon={FlaskConical} label="Practical" mark={subject.practicalObtainMark} hours={practicalCreditHour} />
        <Part
          icon={Calculator}
          label="Total"
          mark={subject.totalMark}
          hours={addUp(theoryCreditHour, practicalCreditHour)}
          total
        />
      </Line>
      <GradeLine label="Theory Grade" grade={subject.theoryGrade} point={subject.theoryGradePoint} />
      <GradeLine label="Practical Grade" grade={subject.practicalGrade} point={subject.practicalGradePoint} />
    </Card>
  );
}

/**
 * `total` marks the column with the sum: it gets the primary colour, and its hours have one
 * decimal instead of two.
 */
type PartProps = { icon: Icon; label: string; mark: Amount; hours: Amount; total?: boolean };

/**
 * `accessible` makes a screen reader read the icon's label, hours and mark as one item. Hours that
 * are missing or 0 show no pill, so the empty replacement given to `fixed` isn't reached. Theory
 * hours of 3 read "CH: 3.00", and a total of 4 reads "CH: 4.0". A missing mark is shown as 0.
 */
const Part = ({ icon: Picture, label, mark, hours, total = false }: PartProps) => (
  <View accessible style={{ flex: 1, alignItems: 'center', gap: Spacing.xs }}>
    <Picture size={18} color={total ? Colors.primary : Colors.textSecondary} />
    <Words size="sm" quiet>
      {label}
    </Words>
    {isAbove0(hours) ? <Pill small text={`CH: ${fixed(hours, total ? 1 : 2, '')}`} /> : null}
    <Words size="lg" bold color={total ? Colors.primary : undefined}>
      {mark ?? 0}
    </Words>
  </View>
);

/**
 * A grade "B" with the point 3.25 reads "B (3.3)". Without either, the line reads "NG (0.0)".
 */
const GradeLine = ({ label, grade, point }: { label: string; grade?: string | null; point: Amount }) => (
  <Fact apart label={label} value={`${grade || 'NG'} (${fixed(point, 1, '0.0')})`} color={gradeColor(grade)} />
);
