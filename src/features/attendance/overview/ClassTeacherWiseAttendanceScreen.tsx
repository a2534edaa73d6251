/*
 * Shows one class's marks for one day, with pickers for day, class and section above the rows. The
 * selections on screen are worked out anew in each render from what was chosen and what the option
 * lists now hold, so control runs from class to section to query. The answer's rows then feed both
 * the figures at the top and the list, and both turn a record into a word through the same
 * function. While no rows are there, the state of the answer and of the class list decides which
 * message stands in their place.
 */
import GraduationCap from 'lucide-react-native/icons/graduation-cap';
import UserX from 'lucide-react-native/icons/user-x';
import { useState } from 'react';
import { View } from 'react-native';
import type { ResultOf } from '@/api/graphql';
import { DayArrows } from '@/calendar/DayArrows';
import { useClasses, useSections } from '@/common/classes/rooms';
import { GlobalRefreshControl } from '@/common/GlobalRefreshControl';
import { useDay } from '@/core/day';
import { useCurrentAcademicYear } from '@/core/years';
import { useAsk } from '@/data/ask';
import { GrowingList, unpaged } from '@/data/GrowingList';
import { usePageTitle } from '@/platform/usePageTitle';
import { BelowStatusBar } from '@/ui/BelowStatusBar';
import { Line } from '@/ui/Card';
import { Placeholder } from '@/ui/Placeholder';
import { Select } from '@/ui/Select';
import { firstText, joinParts } from '@/ui/text';
import { Words } from '@/ui/Words';
import { CLASS_TEACHER_WISE_DAY_QUERY } from '../documents';
import { recordsOf } from '../records';
import { StatusFigures, StatusRow } from './DayStatus';

/**
 * Turns one-letter codes into the words that the figures and the pill use. A status that is not a
 * key here passes through as it is, in lower case. "Not Marked" matches no status that
 * `StatusFigures` counts, so such a student appears in none of its figures.
 */
const CODES = new Map([
  ['p', 'present'],
  ['a', 'absent'],
  ['l', 'late'],
  ['n', 'Not Marked'],
]);

type Answer = NonNullable<ResultOf<typeof CLASS_TEACHER_WISE_DAY_QUERY>['getStudentsAttendanceClassTeacherWise']>;
type Row = NonNullable<Answer['data']>[number];

/** The student's mark in words. A student without a record counts as absent. */
function statusOf({ attendance }: Row) {
  // The first record alone decides. `||` rather than `??` makes an empty status count as absent
  // too. For example "P" becomes "p" and then "present", while "Leave" stays "leave".
  const word = recordsOf(attendance)[0]?.status?.toLowerCase() || 'absent';
  return CODES.get(word) ?? word;
}

/** The chosen value if it is still among the options, or else the first one. */
const pick = (options: readonly { value: string }[] = [], chosen?: string) =>
  (options.find(({ value }) => value === chosen) ?? options[0])?.value ?? '';

/** The screen for its route, which has no header. `BelowStatusBar` keeps the page clear of the status bar. */
export const ClassTeacherWiseScreenWrapper = () => (
  <BelowStatusBar>
    <ClassTeacherWiseAttendanceScreen />
  </BelowStatusBar>
);

/** The register of a class for one day, as its class teacher has filled it in. */
export function ClassTeacherWiseAttendanceScreen() {
  usePageTitle('Class Attendance');
  const { academicYearId } = useCurrentAcademicYear();
  const [day, setDay] = useDay();
  const [chosenClass, setClass] = useState('');
  // An empty text means "All sections". As long as this is undefined, the first section is shown.
  const [chosenSection, setSection] = useState<string>();

  const classes = useClasses();
  // Falls back to the first class until one is chosen, and also when the chosen one has left the
  // list.
  const classId = pick(classes.items, chosenClass);
  const sections = useSections(classId);
  // The empty text must be caught before `pick`, which would find no such section and return the
  // first one instead.
  const sectionId = chosenSection === '' ? '' : pick(sections.items, chosenSection);
  // Waits for the sections, because until they are known `sectionId` can be empty, and an empty
  // one is sent as null, which stands for all sections.
  const asked = useAsk({
    query: CLASS_TEACHER_WISE_DAY_QUERY,
    variables: { date: day, academicYearId: academicYearId || null, classId, sectionId: sectionId || null },
    skip: !classId || sections.isLoading,
  });
  const answer = asked.data?.getStudentsAttendanceClassTeacherWise;
  const rows = answer?.data ?? [];
  const words = rows.map(statusOf);

  // The order of the cases for `empty` matters: an answer without rows comes first, then waiting,
  // then a failed class list, which leaves the space blank. The request to select a class is left
  // for a class list that has loaded without giving a class.
  return (
    <GrowingList
      list={unpaged(asked, rows)}
      id={({ studentId }) => studentId}
      row={(student) => <StudentRow student={student} />}
      reload={<GlobalRefreshControl />}
      top={
        <>
          <DayArrows day={day} onDay={setDay} text="Day-wise class attendance" />
          <Line top gap="md">
            <Select
              look="filter"
              labelled="capitals"
              label="Class"
              {...classes}
              items={[{ label: 'Select class', value: '' }, ...classes.items]}
              value={classId}
              onSelect={(value) => {
                setClass(value);
                // Lets the new class start at its first section. Otherwise a choice of "All
                // sections" would carry over from the class before.
                setSection(undefined);
              }}
              style={{ flex: 1 }}
            />
            <Select
              look="filter"
              labelled="capitals"
              label="Section"
              {...sections}
              items={[{ label: 'All sections', value: '' }, ...sections.items]}
              value={sectionId}
              onSelect={setSection}
              style={{ flex: 1 }}
            />
          </Line>
          {rows.length ? <StatusFigures words={words} people={rows} /> : null}
        </>
      }
      empty={
        answer ? (
          <Placeholder
            icon={UserX}
            title="No students"
            text={firstText(answer.message, 'No active students found for this class and date.')}
          />
        ) : classId || classes.isLoading ? (
          <Placeholder />
        ) : classes.error ? (
          <View />
        ) : (
          <Placeholder
            icon={GraduationCap}
            title="Select a class"
            text="Choose a class and section to view attendance."
          />
        )
      }
    />
  );
}

function StudentRow({ student }: { student: Row }) {
  const { studentFirstName, studentLastName, studentRollNumber, studentGeneratedId } = student;
  return (
    <StatusRow name={joinParts([studentFirstName, studentLastName], ' ')} letter="S" word={statusOf(student)}>
      <Words size="sm" quiet>
        {joinParts([`Roll ${studentRollNumber || '—'}`, studentGeneratedId], ' · ')}
      </Words>
    </StatusRow>
  );
}
