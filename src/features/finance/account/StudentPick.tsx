/*
 * Lets an administrator search for a student, or shows the chosen one with a button that leads
 * back to the search. The choice and the search text belong to the parent, which hears of changes
 * through callbacks. Typed text is tidied and held back for a moment before it becomes the query,
 * so the result list gets the settled query together with a flag that says whether it lags behind
 * the typing.
 */
import CircleCheck from 'lucide-react-native/icons/circle-check';
import X from 'lucide-react-native/icons/x';
import { ActivityIndicator, View } from 'react-native';
import type { ResultOf } from '@/api/graphql';
import { classLabel, fullName } from '@/common/words';
import { explain } from '@/data/ask';
import { ListFoot, usePagedList } from '@/data/paged';
import { Button, IconButton } from '@/ui/Button';
import { Card, Column, Line } from '@/ui/Card';
import { FailureLine } from '@/ui/ErrorScreen';
import { Press } from '@/ui/Press';
import { SearchField } from '@/ui/SearchField';
import { joinParts, latinDigits } from '@/ui/text';
import { RoleColors, Spacing } from '@/ui/tokens';
import { useDebounce } from '@/ui/useDebounce';
import { Words } from '@/ui/Words';
import { STUDENT_SEARCH } from '../documents';

type Row = NonNullable<NonNullable<ResultOf<typeof STUDENT_SEARCH>['GetStudents']>['students']>[number];

/**
 * useFeePayment compares students by reference, so the same object must be passed on from render
 * to render. A copy made on each render would never match the one it remembers.
 */
export type ChosenStudent = {
  studentId: string;
  generatedId: string;
  name: string;
  className: string;
  sectionName: string;
};

const { primary } = RoleColors.Admin;
/**
 * Goes to the server as the limit and to usePagedList as the page size, so the two agree.
 */
const SIZE = 10;
/**
 * Tested twice: on the typed text, to show the results box, and on the delayed query, to hold back
 * the request.
 */
const SHORTEST = 2;

/**
 * Missing values become blank strings, so the rest of the form needs no null checks on a student.
 */
const chosen = (row: Row): ChosenStudent => ({
  studentId: row.studentId ?? '',
  generatedId: row.studentGeneratedId ?? '',
  name: fullName(row),
  className: row.studentClass?.className ?? '',
  sectionName: row.studentSection?.sectionName ?? '',
});

type StudentPickProps = {
  student: ChosenStudent | null;
  onChoose: (student: ChosenStudent | null) => void;
  text: string;
  onText: (text: string) => void;
};

/** The student whose fee is paid: first a search by name or ID, then the chosen student. */
export function StudentPick({ student, ...search }: StudentPickProps) {
  // While a student is chosen the search is not mounted, and its results are loaded anew when it
  // returns.
  if (!student) return <StudentSearch {...search} />;
  const { generatedId, name, className, sectionName } = student;
  return (
    <Card framed>
      <Line gap="md">
        <CircleCheck size={22} color={primary} />
        <Column>
          <Words size="md" strong>
            {name}
          </Words>
          <Words size="sm" quiet>
            {joinParts([generatedId, classLabel(className), sectionName && `Sec ${sectionName}`], ' · ')}
          </Words>
        </Column>
        <IconButton label="Choose another student" icon={X} onPress={() => search.onChoose(null)} />
      </Line>
    </Card>
  );
}

function StudentSearch({ onChoose, text, onText }: Omit<StudentPickProps, 'student'>) {
  // Comparing the tidied text means that a trailing space starts no new search. The field itself
  // still shows exactly what was typed.
  const wanted = latinDigits(text).trim();
  // After "ram" is typed quickly, wanted is "ram" at once, while this value follows when the text
  // has rested for 400 ms. In between the two differ, which marks the results as old.
  const searchQuery = useDebounce(wanted, 400);
  return (
    <View style={{ gap: Spacing.sm }}>
      <Words size="sm" strong quiet>
        Student
      </Words>
      <SearchField label="Student" placeholder="Search by name or student ID" value={text} onChange={onText} />
      {wanted.length >= SHORTEST ? (
        <Found searchQuery={searchQuery} isOld={searchQuery !== wanted} onChoose={onChoose} />
      ) : null}
    </View>
  );
}

type FoundProps = {
  searchQuery: string;
  /** True while the results belong to an earlier text than the typed one. */
  isOld: boolean;
  /**
   * Never gets null, unlike the callback of StudentPick: a row can only choose, not clear.
   */
  onChoose: (student: ChosenStudent) => void;
};

function Found({ searchQuery, isOld, onChoose }: FoundProps) {
  // The network-only policy makes Apollo ask the server instead of answering a search from its
  // cache.
  const list = usePagedList({
    query: STUDENT_SEARCH,
    filters: { limit: SIZE, searchQuery },
    page: (page) => ({ page }),
    size: SIZE,
    read: ({ GetStudents }) => ({ rows: GetStudents.students, total: GetStudents.total }),
    id: (row) => row.studentId,
    skip: searchQuery.length < SHORTEST,
    whole: true,
    fetchPolicy: 'network-only',
  });
  // Separates an answer with no rows from no answer at all; only the first may say "No students
  // found".
  const isKnown = !!list.data?.GetStudents;
  // Rows already loaded stay above the status line. The spinner must be tested first: while the
  // delayed query is still too short, nothing is loading and nothing is known, and the failure
  // line would appear without isOld.
  return (
    <Card framed style={{ gap: 0, paddingVertical: Spacing.xs }}>
      {list.rows.map((row, at) => {
        // Built once per row, so what is shown and what is chosen are the same object.
        const student = chosen(row);
        return (
          <Press
            key={student.studentId || at}
            role="button"
            onPress={() => onChoose(student)}
            style={({ pressed }) => ({ minHeight: 52, justifyContent: 'center', opacity: pressed ? 0.6 : 1 })}
          >
            <Words strong>{student.name}</Words>
            <Words size="sm" quiet>
              {joinParts([student.generatedId, classLabel(student.className)], ' · ')}
            </Words>
          </Press>
        );
      })}
      {list.loading || isOld ? (
        <ActivityIndicator aria-label="Searching" color={primary} style={{ margin: Spacing.md }} />
      ) : !isKnown ? (
        <FailureLine text={explain(list.error)} onRetry={list.refetch} />
      ) : !list.rows.length ? (
        <Words quiet style={{ paddingVertical: Spacing.md }}>
          No students found
        </Words>
      ) : list.loadingMore || list.failure ? (
        <ListFoot list={list} />
      ) : list.more ? (
        <Button look="plain" label="Load more" onPress={list.loadMore} />
      ) : null}
    </Card>
  );
}
