/*
 * Lets the teacher search for students and choose one from a row of cards. The search text goes
 * into a query, and the found students become the cards. The chosen student belongs to the parent
 * component, which gets a tap through onChoose and passes the choice back in. The note about
 * loading, failure or no hits stands after the cards, or in their place when there are none.
 */
import { type ComponentRef, useRef, useState } from 'react';
import { View } from 'react-native';
import type { ResultOf } from '@/api/graphql';
import { GET_STUDENT_LIST_FOR_CLASS_SECTION_WISE } from '@/api/teacher';
import { fullName } from '@/common/words';
import { explain, useAsk } from '@/data/ask';
import { Card } from '@/ui/Card';
import { FailureLine } from '@/ui/ErrorScreen';
import { RoomFor } from '@/ui/RoomFor';
import { SearchField } from '@/ui/SearchField';
import { FlatList } from '@/ui/scrolling';
import { firstText, joinParts, latinDigits } from '@/ui/text';
import { Colors, Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';

export type Student = NonNullable<
  NonNullable<ResultOf<typeof GET_STUDENT_LIST_FOR_CLASS_SECTION_WISE>['GetStudentListForClassSectionWise']>['students']
>[number];

/**
 * Class "5" with section "A" gives "5 A", and a student without both gives "-". It takes a partial
 * student because StudentCard can be drawn without one.
 */
export const roomOf = ({ studentClass, studentSection }: Partial<Student>) =>
  joinParts([studentClass?.className || '-', studentSection?.sectionName], ' ');

type StudentStripProps = { chosen: Student | undefined; onChoose: (student: Student) => void };

/** The teacher's students in a row that scrolls sideways. The chosen student is always first, even during a search. */
export function StudentStrip({ chosen, onChoose }: StudentStripProps) {
  const [search, setSearch] = useState('');
  // The trimmed text is part of the variables, so a new search word asks a new question, while a
  // space at the end doesn't.
  const asked = useAsk({
    query: GET_STUDENT_LIST_FOR_CLASS_SECTION_WISE,
    variables: { searchQuery: latinDigits(search).trim(), filters: {} },
  });
  const found = asked.data?.GetStudentListForClassSectionWise.students ?? [];
  // Takes the chosen student out of the found ones, who would otherwise stand in the row twice
  // under the same key. It compares ids because a later answer can hold another object for the
  // same student.
  const others = found.filter((one) => one.studentId !== chosen?.studentId);
  const strip = useRef<ComponentRef<typeof FlatList<Student>>>(null);

  // True for a moment after a choice. The cards move then, so the second tap of a double tap would choose another student.
  const isMoving = useRef(false);
  function choose(student: Student) {
    if (isMoving.current) return;
    // Set before onChoose, and in a ref rather than in state, so that a second tap sees it without
    // waiting for a render.
    isMoving.current = true;
    // Choosing works again after 600 ms, whether or not the choice has changed the row.
    setTimeout(() => {
      isMoving.current = false;
    }, 600);
    onChoose(student);
    // The chosen card moves to the front, so a teacher who had scrolled far to the right would
    // lose sight of it without this.
    strip.current?.scrollToOffset({ offset: 0 });
  }
  // With Anu chosen, the answer Om, Anu becomes Anu, Om, and a search that finds just Om gives the
  // same row. The chosen object itself goes in, which `item === chosen` in renderItem relies on.
  const students = chosen ? [chosen, ...others] : others;
  // Goes by `found` and not by `students`, so a search without hits says so even while the chosen
  // student's card is there. A failure comes first, as it would otherwise read as "No students
  // found".
  const note = asked.failed ? (
    <FailureLine text={explain(asked.error)} onRetry={asked.refetch} of="Student" />
  ) : found.length ? undefined : (
    <Words quiet aria-live="polite">
      {asked.loading ? 'Loading students...' : 'No students found'}
    </Words>
  );
  return (
    <View style={{ gap: Spacing.sm }}>
      <SearchField placeholder="Search assigned students" value={search} onChange={setSearch} />
      {students.length ? (
        <FlatList
          ref={strip}
          horizontal
          role="group"
          aria-label="Student"
          showsHorizontalScrollIndicator={false}
          data={students}
          keyExtractor={({ studentId }) => studentId ?? ''}
          contentContainerStyle={{ gap: Spacing.sm, alignItems: 'center' }}
          renderItem={({ item }) => (
            <StudentCard student={item} chosen={item === chosen} onPress={() => choose(item)} />
          )}
          ListFooterComponent={note}
        />
      ) : (
        <RoomFor what={<StudentCard />}>{note}</RoomFor>
      )}
    </View>
  );
}

/**
 * The props are optional because RoomFor gets a card without a student, which then reads "Student"
 * and "-".
 */
type StudentCardProps = { student?: Partial<Student>; chosen?: boolean; onPress?: () => void };

const StudentCard = ({ student = {}, chosen, onPress }: StudentCardProps) => (
  <Card
    framed
    role="radio"
    aria-checked={chosen}
    onPress={onPress}
    style={{
      gap: 0,
      maxWidth: 200,
      padding: Spacing.md,
      ...(chosen && { borderColor: Colors.primary, backgroundColor: Colors.primaryLight }),
    }}
  >
    <Words strong lines={2} color={chosen ? Colors.primary : undefined}>
      {firstText(fullName(student), 'Student')}
    </Words>
    <Words size="sm" quiet>
      {roomOf(student)}
    </Words>
  </Card>
);
