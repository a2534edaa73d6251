/*
 * Lists the vacation homework of one child for a parent. There is no day to choose: the query
 * needs only the student id from the route, and its answer is shown as one unpaged list.
 * VacationCard turns each record into a ChildWorkCard with a start, an end and a badge for the
 * days left.
 */
import { useLocalSearchParams } from 'expo-router';
import CalendarDays from 'lucide-react-native/icons/calendar-days';
import Clock from 'lucide-react-native/icons/clock';
import FileText from 'lucide-react-native/icons/file-text';
import { GET_STUDENT_VACATION_HOMEWORK_FOR_PARENT } from '@/api/parent';
import { englishDate } from '@/calendar/written';
import { openRoute } from '@/common/openRoute';
import { useNow } from '@/core/clock';
import { recordParam } from '@/core/recordParam';
import { useAsk } from '@/data/ask';
import { GrowingList, unpaged } from '@/data/GrowingList';
import { Pill } from '@/ui/Pill';
import { dueDaysLeft, parentDueBadge, type VacationHomeworkRecord } from '../work';
import { ChildWorkCard } from './ChildWorkCard';

/** The vacation homework of one child. Its dates are written in the English calendar. */
export function VaccationHomeWorkList() {
  const { id: studentId = '' } = useLocalSearchParams<{ id: string }>();
  const work = useAsk({ query: GET_STUDENT_VACATION_HOMEWORK_FOR_PARENT, variables: { studentId } });
  return (
    <GrowingList
      list={unpaged(work, work.data?.getStudentVacationHomeworkForParent.data)}
      id={({ vacationId }) => vacationId}
      row={(homework) => <VacationCard homework={homework} />}
      empty={{ icon: FileText, title: 'No Vacation Homework' }}
    />
  );
}

function VacationCard({ homework }: { homework: VacationHomeworkRecord }) {
  const { vacationId, startDate, endDate, files } = homework;
  // Counted from the time that useNow gives. Null means that there is no count and so no badge.
  // The check below compares with null because 0 is a count too and must keep its badge.
  const days = dueDaysLeft(endDate, useNow());
  const open = () =>
    openRoute('/(parentScreen)/vaccationHomeWork/homeWorkDetail/[id]', {
      id: vacationId ?? '',
      homework: recordParam(homework),
    });
  // `write` uses the same calendar as the two dates, so submissions match them. No `none` text is
  // passed, so a card without submissions ends after its files.
  return (
    <ChildWorkCard
      work={homework}
      files={files}
      days={[
        [CalendarDays, `Start: ${englishDate(startDate)}`],
        [Clock, `End: ${englishDate(endDate)}`],
      ]}
      write={englishDate}
      badge={days === null ? null : <Pill small {...parentDueBadge(days)} />}
      onPress={open}
    />
  );
}
