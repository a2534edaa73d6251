/*
 * Takes a principal from a list of examinations to the students of the chosen one, within a single
 * route. `examId` in `PrincipalResultLedger` decides which of the two is on screen: empty text
 * means the list, and an id means the students. `Students` builds its query from that id, the
 * current academic year and the two filters, and loads the answer page by page. Pressing a student
 * leaves for the route with the details.
 */
import Award from 'lucide-react-native/icons/award';
import ChevronRight from 'lucide-react-native/icons/chevron-right';
import Users from 'lucide-react-native/icons/users';
import { useState } from 'react';
import { View } from 'react-native';
import { RESULT_LEDGER_PRINCIPAL_SUMMARY } from '@/api/principal';
import { useClasses, useSections } from '@/common/classes/rooms';
import { ExamList, type ExamLook } from '@/common/exams/ExamList';
import { brightColors, examDay, examLook } from '@/common/exams/look';
import { usePrincipalExams, YearBar } from '@/common/exams/yearExams';
import { PrincipalHeader } from '@/common/headers/roleHeaders';
import { openRoute } from '@/common/openRoute';
import { useCurrentAcademicYear } from '@/core/years';
import { orAll } from '@/data/choices';
import { GrowingList } from '@/data/GrowingList';
import { usePagedList } from '@/data/paged';
import { Card, Line } from '@/ui/Card';
import { Select } from '@/ui/Select';
import { Colors, RoleColors, Spacing } from '@/ui/tokens';
import { useCascade } from '@/ui/useCascade';
import { Words } from '@/ui/Words';
import { fixed, ledgerGradeColor } from '../formats';
import { inPages, StudentLine } from './students';

const { primary } = RoleColors.Principal;
const TITLE = 'Result Ledger';
/**
 * Stands in for the name of the examination in the header, both before a choice and when the
 * chosen one has no name.
 */
const HINT = 'Select an exam to view results';

/**
 * `examLook()` is spread first so that the entries after it replace its defaults; moved to the
 * end, it would overwrite them.
 */
const look: ExamLook = {
  ...examLook(),
  colors: brightColors((color) => [color, Colors.textOnPrimary]),
  asSent: true,
  asWritten: true,
  capitals: true,
  // A missing year is shown as a dash, so each examination keeps its three facts.
  facts: (exam) => [
    ['Start Date', examDay(exam.examinationStartDate)],
    ['End Date', examDay(exam.examinationEndDate)],
    ['Academic Year', exam.examinationYear ?? '—'],
  ],
  waiting: 'Loading examinations…',
  empty: { icon: Award, title: 'No Examinations', text: 'No examinations found for the selected academic year.' },
};

/** Where principals choose an examination and then see its students, whom they can filter by class and section. */
export function PrincipalResultLedger() {
  // The same `exams` serve the list and the lookup of the name below, so the header needs no query
  // of its own.
  const { asked, exams } = usePrincipalExams();
  // Kept in state and not in the route, so going back from the students means clearing it. The
  // header gets its own `onBack` for that only while an examination is open.
  const [examId, setExamId] = useState('');
  // Undefined while the examinations are loading or when the id isn't among them; the header then
  // shows the hint.
  const examName = exams?.find((one) => one.examinationId === examId)?.examinationName;
  // The two views replace each other, so React unmounts `Students` on the way back, and a newly
  // opened examination mounts it afresh. The year can be changed only in the list, because
  // `YearBar` isn't drawn beside the students.
  return (
    <View style={{ flex: 1 }}>
      <PrincipalHeader title={TITLE} subtitle={examName || HINT} onBack={examId ? () => setExamId('') : undefined} />
      {examId ? (
        <Students examId={examId} />
      ) : (
        <>
          <YearBar />
          <ExamList {...look} asked={asked} exams={exams} refreshControl={null} onOpen={setExamId} />
        </>
      )}
    </View>
  );
}

function Students({ examId }: { examId: string }) {
  const { academicYearId } = useCurrentAcademicYear();
  // The class is named before the section because the choice of sections depends on it.
  const { values, select } = useCascade(['class', 'section']);
  const classes = useClasses();
  // Gets the chosen class, so the sections on offer follow the first filter.
  const sections = useSections(values.class);
  // Filters without a value are left out instead of being sent as empty text: spreading '' or
  // undefined adds no key. With only a class chosen, the query carries `examId`, `classId` and, if
  // known, the year. `inPages` comes first and supplies the settings for paging.
  const list = usePagedList({
    ...inPages,
    query: RESULT_LEDGER_PRINCIPAL_SUMMARY,
    filters: {
      examId,
      ...(values.class && { classId: values.class }),
      ...(values.section && { sectionId: values.section }),
      ...(academicYearId && { academicYearId }),
    },
    // Brings the answer into the shape of `rows` and `total` that the paged list works with.
    read: ({ resultLedgerPrincipalSummary: answer }) => ({ rows: answer.students, total: answer.total }),
  });
  // The class and section filters are not passed on; the details get the student's id, the
  // examination and the year.
  const params = { examId, ...(academicYearId && { academicYearId }) };
  // `inPages.id` also identifies the rows here, so paging and drawing agree on which student is
  // which. Every second card has another background, by its position and not by the student. The
  // grade point has one decimal here, so 3.75 reads "3.8", while the class teacher's ledger writes
  // "3.75".
  return (
    <View style={{ flex: 1 }}>
      <Line top gap="md" style={{ padding: Spacing.base, paddingBottom: 0 }}>
        <Select
          look="filter"
          labelled="capitals"
          label="Class"
          placeholder="Select Class"
          value={values.class}
          onSelect={(value) => select('class', value)}
          color={primary}
          {...orAll(classes, 'All Classes')}
          style={{ flex: 1 }}
        />
        <Select
          look="filter"
          labelled="capitals"
          label="Section"
          placeholder="Select Section"
          value={values.section}
          onSelect={(value) => select('section', value)}
          color={primary}
          {...orAll(sections, 'All Sections')}
          style={{ flex: 1 }}
        />
      </Line>
      <GrowingList
        list={list}
        id={inPages.id}
        waiting="Loading students…"
        failure={{ title: 'Error' }}
        empty={{ icon: Users, title: 'No Students', text: 'No students found for the selected filters.' }}
        row={(student, at) => (
          <Card
            onPress={() =>
              openRoute('/(principalScreen)/resultLedger/details/[id]', { id: student.studentId ?? '', ...params })
            }
            style={{
              padding: Spacing.md,
              backgroundColor: at % 2 ? Colors.surface : Colors.surfaceAlt,
            }}
          >
            <StudentLine
              name={student.studentName}
              roll={`Roll: ${student.rollNumber ?? ''}`}
              rank={student.rank}
              grade={student.totalGrade}
              gradeColor={ledgerGradeColor(student.totalGrade)}
              end={<ChevronRight size={18} color={Colors.textSecondary} />}
            >
              <View style={{ alignItems: 'center' }}>
                <Words size="xs" strong quiet>
                  GPA
                </Words>
                <Words strong>{fixed(student.totalGradePoint, 1, 'N/A')}</Words>
              </View>
            </StudentLine>
          </Card>
        )}
      />
    </View>
  );
}
