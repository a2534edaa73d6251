import User from 'lucide-react-native/icons/user';
import { type ReactNode, useState } from 'react';
import { ActivityIndicator, FlatList, Pressable, Text, View } from 'react-native';
import type { ResultOf } from '@/api/graphql';
import { SEARCH_TEACHERS_FOR_PROXY_QUERY } from '@/api/teacher';
import { explain, useAsk } from '@/ui/data';
import { useDebounce } from '@/ui/paged';
import { SearchField } from '@/ui/SearchField';
import { Sheet } from '@/ui/Sheet';
import { Colors, FontSize, FontWeight, Radius, Spacing } from '@/ui/tokens';

type Answer = NonNullable<ResultOf<typeof SEARCH_TEACHERS_FOR_PROXY_QUERY>['searchTeachersForProxy']>;
export type FoundTeacher = NonNullable<NonNullable<Answer['teachers']>[number]>;

type TeacherPickerModalProps = {
  /** The sheet never hides itself. */
  visible: boolean;
  title?: string;
  /** The `personalInfoId` of someone who is not offered. */
  excludeTeacherId?: string | null;
  onClose: () => void;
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
  const searchQuery = useDebounce(search.trim(), 300);
  const { data, error, loading } = useAsk({
    query: SEARCH_TEACHERS_FOR_PROXY_QUERY,
    variables: { searchQuery, page: 1, limit: 20 },
    skip: !visible,
  });
  const found = data?.searchTeachersForProxy?.teachers ?? [];
  const teachers = excludeTeacherId ? found.filter((one) => one.personalInfoId !== excludeTeacherId) : found;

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
        ItemSeparatorComponent={Line}
        ListEmptyComponent={
          loading ? (
            <Note text="Searching teachers…">
              <ActivityIndicator color={Colors.primary} />
            </Note>
          ) : error ? (
            <Note title="Couldn't load teachers" text={explain(error)} />
          ) : (
            <Note title="No teachers found" text="Try a different search term." />
          )
        }
        renderItem={({ item }) => <TeacherRow teacher={item} onPress={() => leave(() => onSelect(item))} />}
      />
    </Sheet>
  );
}

const Line = () => <View style={{ height: 1, backgroundColor: Colors.border }} />;

const Note = ({ title, text, children }: { title?: string; text: string; children?: ReactNode }) => (
  <View style={{ alignItems: 'center', gap: Spacing.xs, padding: Spacing.xl }}>
    {children}
    {title ? (
      <Text style={{ fontSize: FontSize.md, fontWeight: FontWeight.semibold, color: Colors.text }}>{title}</Text>
    ) : null}
    <Text style={{ fontSize: FontSize.base, textAlign: 'center', color: Colors.textSecondary }}>{text}</Text>
  </View>
);

function TeacherRow({ teacher, onPress }: { teacher: FoundTeacher; onPress: () => void }) {
  const department = teacher.department?.departmentName;
  return (
    <Pressable
      role="button"
      onPress={onPress}
      style={({ pressed }) => ({
        minHeight: 56,
        flexDirection: 'row',
        alignItems: 'center',
        gap: Spacing.md,
        paddingVertical: Spacing.sm,
        opacity: pressed ? 0.6 : 1,
      })}
    >
      <View style={{ padding: Spacing.sm, borderRadius: Radius.full, backgroundColor: Colors.primaryLight }}>
        <User size={20} color={Colors.primary} />
      </View>
      <View style={{ flex: 1 }}>
        <Text numberOfLines={1} style={{ fontSize: FontSize.md, color: Colors.text }}>
          {teacher.fullName}
        </Text>
        {department ? <Text style={{ fontSize: FontSize.sm, color: Colors.textSecondary }}>{department}</Text> : null}
      </View>
    </Pressable>
  );
}
