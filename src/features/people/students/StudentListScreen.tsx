/*
 * Lists students page by page, narrowed by class, section, group and a search text.
 * `StudentListScreen` holds the filters and the text, and `StudentView` turns them into a paged
 * query and draws the rows. The typed text goes to the search field at once, but reaches the query
 * through a delay. Pressing a row opens that student, and the list is also given the password
 * reset.
 */
import BookOpen from 'lucide-react-native/icons/book-open';
import CalendarDays from 'lucide-react-native/icons/calendar-days';
import Users from 'lucide-react-native/icons/users';
import { useState } from 'react';
import { GET_STUDENTS } from '@/api/principal';
import { shortDate } from '@/calendar/written';
import { RoomFilters } from '@/common/classes/RoomFilters';
import { fullName } from '@/common/words';
import { usePagedList } from '@/data/paged';
import { ErrorBoundary } from '@/ui/ErrorBoundary';
import { StatusBadge } from '@/ui/ProfilePicture';
import { joinParts, latinDigits } from '@/ui/text';
import { useCascade } from '@/ui/useCascade';
import { useDebounce } from '@/ui/useDebounce';
import { RESET_STUDENT_PASSWORD } from '../documents';
import { PersonCard } from '../PersonCard';
import { SwipeList } from '../SwipeList';
import { useResetPassword } from '../useResetPassword';
import { groupsOf, openStudent, type Student } from './student';

/**
 * Serves both as the limit sent to the server and as the page size told to the list, so the two
 * can't drift apart.
 */
const SIZE = 10;

/**
 * The state lives above the error boundary, so the filters and the search text are not lost when
 * `StudentView` throws.
 */
export function StudentListScreen() {
  const { values, select } = useCascade(['class', 'section', 'group']);
  const [search, setSearch] = useState('');
  // The text is cleaned before the delay and not after it. "५ " becomes "5", and a space typed at
  // the end gives the same text and so no new search.
  const searchQuery = useDebounce(latinDigits(search).trim(), 1000);
  return (
    <ErrorBoundary log="Student List Error:" text="We are having trouble loading the student list. Please try again.">
      <StudentView values={values} onSelect={select} search={search} onSearch={setSearch} searchQuery={searchQuery} />
    </ErrorBoundary>
  );
}

/**
 * Derived from the hook for exactly these three levels, so the props below follow when its types
 * change.
 */
type Values = ReturnType<typeof useCascade<'class' | 'section' | 'group'>>;
type StudentViewProps = {
  values: Values['values'];
  onSelect: Values['select'];
  search: string;
  onSearch: (text: string) => void;
  /** The text that the server searches for. It follows the typed text after a short pause. */
  searchQuery: string;
};

function StudentView({ values, onSelect, search, onSearch, searchQuery }: StudentViewProps) {
  // Levels without a choice are left out of the filters, not sent as empty ids: with class c8 and
  // no section, the class alone is sent.
  const list = usePagedList({
    query: GET_STUDENTS,
    filters: { searchQuery, filters: Object.fromEntries(Object.entries(values).filter(([, id]) => id)) },
    page: (page) => ({ page, limit: SIZE }),
    size: SIZE,
    // Renames the server's `students` to the `rows` that the list works with. The total comes from
    // the server, since one page can't tell how many students there are.
    read: ({ GetStudents: answer }) => ({ rows: answer.students, total: answer.total }),
    id: (student) => student.studentId,
    fetchPolicy: 'network-only',
  });
  // `useResetPassword` is a hook although it is called among the props, so this return must be
  // reached on each render, with no early return before it.
  return (
    <SwipeList
      title="Students"
      singular="student"
      plural="students"
      list={list}
      placeholder="Search students..."
      search={search}
      onSearch={onSearch}
      filters={<RoomFilters values={values} onSelect={onSelect} />}
      id={(student) => student.studentId}
      name={(student) => fullName(student) || student.studentGeneratedId || ''}
      password={useResetPassword(RESET_STUDENT_PASSWORD, 'studentId')}
      row={(student) => <StudentRow student={student} />}
    />
  );
}

/** The birthday as "DOB: BS 2066-11-21 · AD Mar 5, 2010". A date that can't be read is shown unchanged. */
function born({ dateOfBirthBS, dateOfBirthAD }: Student) {
  // An empty result from `shortDate` falls back to the record's own text.
  const english = shortDate(dateOfBirthAD) || dateOfBirthAD;
  const days = joinParts([dateOfBirthBS && `BS ${dateOfBirthBS.trim()}`, english && `AD ${english}`], ' · ');
  // Without any date `days` is empty and is returned as it is, so no lone "DOB:" appears. With
  // just an AD date the result reads "DOB: AD Mar 5, 2010".
  return days && `DOB: ${days}`;
}

function StudentRow({ student }: { student: Student }) {
  const dates = born(student);
  // A missing class or section has words of its own, so the line keeps both parts, as in "8 · No
  // section assigned".
  const room = joinParts(
    [
      student.studentClass?.className || 'No class assigned',
      student.studentSection?.sectionName || 'No section assigned',
    ],
    ' · ',
  );
  // The row names each group of the student, not just the first.
  const groups = groupsOf(student).map((one) => one.groupName);
  // A note is either plain text or a pair of icon and text. The spread leaves the date line out
  // altogether when there is no date.
  return (
    <PersonCard
      name={fullName(student) || 'Unnamed Student'}
      letters={2}
      size={56}
      notes={[
        student.email || 'No email',
        ...(dates ? [[CalendarDays, dates] as const] : []),
        [BookOpen, room],
        [Users, joinParts(groups, ', ') || 'No group assigned'],
      ]}
      end={<StatusBadge dot status={student.status} />}
      onPress={() => openStudent(student)}
    />
  );
}
