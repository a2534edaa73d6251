/*
 * Lets the user choose an exam and a student, and shows that student's marks as a report card. The
 * exam, narrowed by class and section, determines the roster query, which fills the student list.
 * Exam and student together determine the detail query, whose ledger `Report` draws. The roster is
 * used a second time there, to fill in a name, roll number or ID that the ledger lacks. The first
 * choices may come from the address.
 */
import { useLocalSearchParams } from 'expo-router';
import ClipboardList from 'lucide-react-native/icons/clipboard-list';
import { useState } from 'react';
import { View } from 'react-native';
import { RESULT_LEDGER_PRINCIPAL_DETAIL, RESULT_LEDGER_PRINCIPAL_SUMMARY } from '@/api/principal';
import { useClasses, useSections } from '@/common/classes/rooms';
import { usePrincipalExams, YearLine } from '@/common/exams/yearExams';
import { numberIn } from '@/core/money';
import { useCurrentAcademicYear } from '@/core/years';
import { Answered, explain, useAsk } from '@/data/ask';
import { orAll } from '@/data/choices';
import { scrolledByKeys } from '@/platform/keys';
import { BelowStatusBar } from '@/ui/BelowStatusBar';
import { Card, Line } from '@/ui/Card';
import { Figures } from '@/ui/Figures';
import { Page } from '@/ui/Page';
import { PageTitle } from '@/ui/PageTitle';
import { Placeholder } from '@/ui/Placeholder';
import { ScreenColors, useScreenColors } from '@/ui/palette';
import { Select, type SelectProps } from '@/ui/Select';
import { ScrollView } from '@/ui/scrolling';
import { firstText, joinParts } from '@/ui/text';
import { Colors, RoleColors, Spacing } from '@/ui/tokens';
import { useCascade } from '@/ui/useCascade';
import { Words } from '@/ui/Words';
import { type Amount, fixed, reportGradeColor } from './formats';
import { byOrderAndName, type ResultLedgerRow, type SubjectResult } from './records';

/** One student's result as a table. No button leads to this screen: it opens only by its address. */
export const DashboardReportCard = () => (
  <ScreenColors value={RoleColors.Principal}>
    <ReportCard />
  </ScreenColors>
);

/**
 * Holds the choices and the queries that depend on them. Both queries are skipped until their ids
 * are chosen, so their hooks can be called in the same order on each render, as React requires.
 */
function ReportCard() {
  // Works because `DashboardReportCard` puts `ScreenColors` around this component. That is also
  // why the screen is split in two.
  const { primary } = useScreenColors();
  // The address gives only the starting values. After that the state leads, and choosing another
  // exam or student doesn't change the address.
  const first = useLocalSearchParams<Record<string, string>>();
  const { academicYearId } = useCurrentAcademicYear();
  const [examId, setExamId] = useState(first.examId ?? '');
  // Class and section start empty even if the address names a student. The roster then isn't
  // narrowed, so the student isn't left out of it by a filter.
  const { values, select } = useCascade(['class', 'section', 'student'], { first: { student: first.studentId } });
  const studentId = values.student;
  const classes = useClasses();
  const sections = useSections(values.class);
  const { asked: examsAsked, exams } = usePrincipalExams();
  // Spread into the variables of both queries. Without a current year the value is falsy and
  // spreads to nothing, so the variable is absent instead of empty.
  const year = academicYearId && { academicYearId };
  // Asks for one page of up to 1000 students, because they become the items of a single list.
  // Class and section are added only when chosen: '' means all in the selects, and is left out
  // here rather than sent as an id. It doesn't depend on the chosen student, so choosing one
  // doesn't change its variables.
  const roster = useAsk({
    query: RESULT_LEDGER_PRINCIPAL_SUMMARY,
    variables: {
      examId,
      page: 1,
      limit: 1000,
      ...(values.class && { classId: values.class }),
      ...(values.section && { sectionId: values.section }),
      ...year,
    },
    skip: !examId,
    fetchPolicy: 'network-only',
    whole: true,
  });
  // Empty before the roster arrives, which also keeps the student select disabled until there is
  // something to choose.
  const students = roster.data?.resultLedgerPrincipalSummary.students ?? [];
  // Needs just the exam and the student, not the roster. With both ids in the address the report
  // card can therefore load before the student list is there.
  const detail = useAsk({
    query: RESULT_LEDGER_PRINCIPAL_DETAIL,
    variables: { examId, studentId, ...year },
    skip: !examId || !studentId,
    fetchPolicy: 'network-only',
    whole: true,
  });
  // May be missing although the query itself succeeded. For that reason the ledger, and not the
  // whole answer, is passed to `Answered` as its data: no ledger after loading counts as failed.
  // The text then comes from the error, or else from the server's message, or else from the fixed
  // sentence.
  const ledger = detail.data?.resultLedgerPrincipalDetail.ledger;
  // Needed just for the title. If the exams haven't arrived or don't include this id, it is
  // undefined and the report is headed 'Result'.
  const exam = exams?.find((one) => one.examinationId === examId);
  const examItems = (exams ?? []).map((one) => ({ label: one.examinationName, value: one.examinationId ?? '' }));
  // Reads like 'Asha Rai - Roll 25'. The roll number helps to tell students with the same name
  // apart, and becomes '-' when it is missing or empty.
  const studentItems = students.map((one) => ({
    label: `${one.studentName ?? ''} - Roll ${one.rollNumber || '-'}`,
    value: one.studentId ?? '',
  }));
  // The look that the four selects share. `satisfies` checks the object against the props while
  // 'filter' and 'capitals' keep their literal types, which a plain object would widen to string.
  const picker = {
    look: 'filter',
    labelled: 'capitals',
    color: primary,
    style: { flex: 1 },
  } satisfies Partial<SelectProps>;
  return (
    <BelowStatusBar>
      <View style={{ gap: 2, padding: Spacing.base, backgroundColor: primary }}>
        <PageTitle size="xl" bold color={Colors.textOnPrimary}>
          Report Card
        </PageTitle>
        <Words size="sm" color={Colors.textOnPrimary}>
          Uses the existing result ledger response for student marks, subject codes, and credit hours.
        </Words>
      </View>
      <Page gap="md">
        <YearLine />
        <Line top gap="md">
          <Select
            {...picker}
            label="Exam"
            placeholder="Select exam"
            value={examId}
            onSelect={(value) => {
              setExamId(value);
              // The student was chosen from the roster of the previous exam. Without this, the
              // detail query would at once ask for that student in the new exam. Class and section
              // are kept, since they don't belong to an exam.
              select('student', '');
            }}
            items={[{ label: 'Select exam', value: '' }, ...examItems]}
            isDisabled={!examItems.length}
            isLoading={examsAsked.loading && !exams}
            {...(examsAsked.error && !exams && { error: explain(examsAsked.error), onRetry: examsAsked.refetch })}
          />
          <Select
            {...picker}
            label="Class"
            value={values.class}
            onSelect={(value) => select('class', value)}
            {...orAll(classes, 'All classes')}
          />
        </Line>
        <Line top gap="md">
          <Select
            {...picker}
            label="Section"
            value={values.section}
            onSelect={(value) => select('section', value)}
            {...orAll(sections, 'All sections')}
          />
          <Select
            {...picker}
            label="Student"
            // A school may have hundreds of them, so they can be searched.
            small={false}
            placeholder="Select student"
            value={studentId}
            onSelect={(value) => select('student', value)}
            items={[{ label: 'Select student', value: '' }, ...studentItems]}
            isDisabled={!studentItems.length}
            isLoading={roster.loading && !roster.data}
            {...(roster.failed && { error: explain(roster.error), onRetry: roster.refetch })}
          />
        </Line>
        {examId && studentId ? (
          <Answered
            card
            asked={{ ...detail, data: ledger ?? undefined, failed: !ledger && !detail.loading }}
            waiting={<Placeholder text="Loading report card..." />}
            failure={{
              title: 'Could not load report card',
              text: explain(
                detail.error,
                detail.data?.resultLedgerPrincipalDetail.message || 'No ledger detail was returned for this student.',
              ),
            }}
          >
            {(ledger) => (
              <Report
                title={exam?.examinationName || 'Result'}
                ledger={ledger}
                student={students.find((one) => one.studentId === studentId)}
              />
            )}
          </Answered>
        ) : (
          <Placeholder
            icon={ClipboardList}
            title="Select an exam and student"
            text="The report card will render directly from the existing ledger detail response."
          />
        )}
      </Page>
    </BelowStatusBar>
  );
}

/**
 * The fields that may be taken from either source. Limiting `known` to these names keeps marks and
 * grades out of the fallback, so they come from the ledger alone.
 */
type Person = Pick<ResultLedgerRow, 'studentName' | 'rollNumber' | 'studentGeneratedId'>;

/** The report card. A name, roll number or ID that is missing in the ledger is taken from the list of students. */
function Report({ title, ledger, student }: { title: string; ledger: ResultLedgerRow; student: Person | undefined }) {
  // Takes the ledger's value first, then the roster's, then '-'. With no roll number in the ledger
  // and '25' in the roster it gives '25'. `student` is undefined when the roster doesn't contain
  // the student, for example after a failed load, and the ledger or '-' must then do.
  const known = (name: keyof Person) => firstText(ledger[name], student?.[name], '-');
  // Grade points are shown with one decimal, marks and percentage with two. A rank that comes out
  // as 0 is shown as '#-', since a real rank starts at 1. The subjects are copied before sorting,
  // because `sort` reorders an array in place and would otherwise change the query's answer.
  return (
    <Card>
      <Line apart top>
        <View style={{ flexShrink: 1, gap: Spacing.xs }}>
          <Words heading size="lg" bold>
            {title}
          </Words>
          <Words quiet>
            {joinParts(
              [known('studentName'), `Roll ${known('rollNumber')}`, `ID ${known('studentGeneratedId')}`],
              ' | ',
            )}
          </Words>
        </View>
        <View style={{ alignItems: 'center' }}>
          <Words size="sm" quiet>
            GPA
          </Words>
          <Words size="2xl" bold>
            {fixed(ledger.totalGradePoint, 1, '-')}
          </Words>
          <Grade grade={ledger.totalGrade} />
        </View>
      </Line>
      <Figures
        items={[
          ['Total Marks', fixed(ledger.totalMarks, 2, '-')],
          ['Percentage', `${fixed(ledger.percentage, 2, '-')}%`],
          ['Rank', `#${numberIn(ledger.rank) || '-'}`],
        ]}
      />
      <Table subjects={[...(ledger.subjects ?? [])].sort(byOrderAndName)} />
    </Card>
  );
}

/**
 * Used for the total grade and in the table, so equal grades have equal colours. The colour is
 * chosen from the grade as it came, and the '-' for a missing one is only for display.
 */
const Grade = ({ grade }: { grade: string | null | undefined }) => (
  <Words strong color={reportGradeColor(grade)}>
    {grade || '-'}
  </Words>
);

/**
 * Must have the same length and order as the list from `cells`, because a value belongs to a
 * heading by position alone. The headings also serve as the keys of the cells in a row, so no two
 * may be the same. A new column needs an entry in both places.
 */
const COLUMNS = ['Subject', 'Code', 'Theory', 'T.CH', 'Practical', 'P.CH', 'Total', 'Grade', 'GP'];
const twoDecimals = (value: Amount) => fixed(value, 2, '-');
/**
 * One row of the table, in the order of `COLUMNS`. A mark and its grade share a cell for theory
 * and for practical, and either half can be '-' by itself. The table wraps plain texts in `Words`
 * and draws other cells as they are, which lets the grade bring its own colour. The headings are
 * put in front as row 0, so the first subject is in row 1, and a row's key is therefore looked up
 * at its position minus one.
 */
const cells = (one: SubjectResult) => [
  one.subjectName || '-',
  one.subjectCode || '-',
  `${twoDecimals(one.theoryObtainMark)} / ${one.theoryGrade || '-'}`,
  twoDecimals(one.theoryCreditHour),
  `${twoDecimals(one.practicalObtainMark)} / ${one.practicalGrade || '-'}`,
  twoDecimals(one.practicalCreditHour),
  twoDecimals(one.totalMark),
  <Grade key="grade" grade={one.totalGrade} />,
  fixed(one.totalGradePoint, 1, '-'),
];

/** The marks of all subjects. The table is wider than a phone, so it scrolls sideways. */
const Table = ({ subjects }: { subjects: readonly SubjectResult[] }) => (
  <ScrollView horizontal {...scrolledByKeys('Marks')} contentContainerStyle={{ flexGrow: 1 }}>
    <View role="table" style={{ flexGrow: 1, minWidth: 920 }}>
      {[COLUMNS, ...subjects.map(cells)].map((row, at) => (
        <View
          key={subjects[at - 1]?.subjectId ?? at}
          role="row"
          style={{
            flexDirection: 'row',
            borderBottomWidth: 1,
            borderColor: Colors.border,
            backgroundColor: at ? undefined : Colors.surfaceAlt,
          }}
        >
          {row.map((cell, column) => (
            <View
              key={COLUMNS[column]}
              role={at ? 'cell' : 'columnheader'}
              style={{ flexGrow: column ? 1 : 1.7, flexBasis: 0, padding: Spacing.sm }}
            >
              {typeof cell === 'string' ? <Words strong={!at}>{cell}</Words> : cell}
            </View>
          ))}
        </View>
      ))}
    </View>
  </ScrollView>
);
