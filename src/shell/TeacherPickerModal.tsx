/*
 * Shows a sheet that searches for teachers on the server and hands the pressed one to the parent.
 * The typed text is trimmed and debounced into the query's variables, and the answer, less the
 * excluded person, fills the list. Waiting, failure and "none found" all appear in the list's
 * empty slot. The parent owns `visible`; only the search text is kept here.
 */
import User from 'lucide-react-native/icons/user';
import { useState } from 'react';
import { FlatList, Pressable, View } from 'react-native';
import type { ResultOf } from '@/api/graphql';
import { SEARCH_TEACHERS_FOR_PROXY_QUERY } from '@/api/teacher';
import { Column, EmptyCard, Line } from '@/ui/Card';
import { Answered, useAsk } from '@/ui/data';
import { Placeholder } from '@/ui/Placeholder';
import { useDebounce } from '@/ui/paged';
import { IconSquare } from '@/ui/rows';
import { SearchField } from '@/ui/SearchField';
import { Sheet } from '@/ui/Sheet';
import { Colors, Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';

/**
 * Both types are derived from the query, so they follow its fields. `NonNullable` strips the null
 * that the answer, the list and each entry may be.
 */
type Answer = NonNullable<ResultOf<typeof SEARCH_TEACHERS_FOR_PROXY_QUERY>['searchTeachersForProxy']>;
export type FoundTeacher = NonNullable<NonNullable<Answer['teachers']>[number]>;

type TeacherPickerModalProps = {
  /** The sheet never hides itself. */
  visible: boolean;
  title?: string;
  /** The `personalInfoId` of someone who is not offered. */
  excludeTeacherId?: string | null;
  onClose: () => void;
  /**
   * Called without `onClose`, so the parent has to hide the sheet after a choice too.
   */
  onSelect: (teacher: FoundTeacher) => void;
};

/** Finds a teacher of the school by name. */
export function TeacherPickerModal({
  visible,
  title = 'Choose Proxy Teacher',
  excludeTeacherId,
  onClose,
  onSelect,
}: TeacherPickerModalProps) {
  const [search, setSearch] = useState('');
  // Trimmed before the delay, so "sita" and "sita " give the same variables.
  const searchQuery = useDebounce(search.trim(), 300);
  // Asks nothing while the sheet is hidden. Only the first 20 matches are fetched, so a teacher
  // beyond them is found by typing more of the name.
  const asked = useAsk({
    query: SEARCH_TEACHERS_FOR_PROXY_QUERY,
    variables: { searchQuery, page: 1, limit: 20 },
    skip: !visible,
  });
  const found = asked.data?.searchTeachersForProxy?.teachers ?? [];
  // Filters after the fetch: 20 matches can leave 19 rows, and if the excluded person is the only
  // match, the list counts as empty.
  const teachers = excludeTeacherId ? found.filter((one) => one.personalInfoId !== excludeTeacherId) : found;

  // Both ways out pass through here. The component can stay mounted while hidden, and would
  // otherwise open again with the old search.
  function leave(then: () => void) {
    setSearch('');
    then();
  }
  return (
    <Sheet open={visible} onClose={() => leave(onClose)} title={title} height={0.82} atLeast={0.5}>
      <SearchField
        placeholder="Search teacher by name"
        value={search}
        onChange={setSearch}
        style={{ marginHorizontal: Spacing.base, marginBottom: Spacing.md }}
      />
      <FlatList
        data={teachers}
        keyExtractor={({ personalInfoId }, index) => personalInfoId ?? String(index)}
        keyboardShouldPersistTaps="handled"
        style={{ flexGrow: 0, flexShrink: 1, marginHorizontal: Spacing.base }}
        ItemSeparatorComponent={Rule}
        ListEmptyComponent={
          <Answered
            card
            asked={asked}
            waiting={<Placeholder text="Searching teachers…" />}
            failure={{ title: "Couldn't load teachers" }}
          >
            {() => <EmptyCard title="No teachers found" text="Try a different search term." />}
          </Answered>
        }
        renderItem={({ item }) => <TeacherRow teacher={item} onPress={() => leave(() => onSelect(item))} />}
      />
    </Sheet>
  );
}

const Rule = () => <View style={{ height: 1, backgroundColor: Colors.border }} />;

function TeacherRow({ teacher, onPress }: { teacher: FoundTeacher; onPress: () => void }) {
  const department = teacher.department?.departmentName;
  return (
    <Pressable role="button" onPress={onPress} style={({ pressed }) => ({ opacity: pressed ? 0.6 : 1 })}>
      <Line gap="md" style={{ minHeight: 56, paddingVertical: Spacing.sm }}>
        <IconSquare icon={User} tone="indigo" />
        <Column gap={0}>
          <Words size="md" lines={1}>
            {teacher.fullName}
          </Words>
          {department ? (
            <Words size="sm" quiet>
              {department}
            </Words>
          ) : null}
        </Column>
      </Line>
    </Pressable>
  );
}
