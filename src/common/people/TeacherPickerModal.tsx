import { useState } from 'react';
import type { ResultOf } from '@/api/graphql';
import { SEARCH_TEACHERS_FOR_PROXY_QUERY } from '@/api/teacher';
import { Answered } from '@/data/ask';
import { ListFoot, usePagedList } from '@/data/paged';
import { EmptyCard } from '@/ui/Card';
import { PeopleSheet } from '@/ui/PeopleSheet';
import { Placeholder } from '@/ui/Placeholder';
import { useDebounce } from '@/ui/useDebounce';

type Answer = NonNullable<ResultOf<typeof SEARCH_TEACHERS_FOR_PROXY_QUERY>['searchTeachersForProxy']>;
export type FoundTeacher = NonNullable<NonNullable<Answer['teachers']>[number]>;

type TeacherPickerModalProps = {
  /** Whether the sheet is open. It doesn't close by itself after a choice. */
  visible: boolean;
  title?: string;
  /** The `personalInfoId` of someone who is not offered. */
  excludeTeacherId?: string | null;
  /** True while the choice is being sent. */
  busy?: boolean;
  onClose: () => void;
  onSelect: (teacher: FoundTeacher) => void;
};

/** Finds a teacher of the school by name. */
export function TeacherPickerModal({
  visible,
  title = 'Choose Proxy Teacher',
  excludeTeacherId,
  busy,
  onClose,
  onSelect,
}: TeacherPickerModalProps) {
  const [search, setSearch] = useState('');
  const searchQuery = useDebounce(search.trim(), 300);
  const list = usePagedList({
    query: SEARCH_TEACHERS_FOR_PROXY_QUERY,
    filters: { searchQuery },
    page: (page) => ({ page, limit: 20 }),
    size: 20,
    read: ({ searchTeachersForProxy: found }) => ({ rows: found.teachers, total: found.totalCount }),
    id: (one) => one.personalInfoId,
    skip: !visible,
    whole: true,
  });

  // The rows belong to an earlier text. They are hidden, since the next answer would replace them under the finger.
  const isOld = searchQuery !== search.trim();
  const people = isOld ? [] : list.rows.filter((one) => !excludeTeacherId || one.personalInfoId !== excludeTeacherId);
  // "Nobody found" is only said after a fresh answer, and never because the phone's saved data holds nobody.
  const loading = list.loading || isOld;
  const failed = !loading && list.trouble !== undefined;
  const fresh = { ...list, loading, failed, error: list.trouble, data: loading || failed ? undefined : list.data };

  function leave(then: () => void) {
    setSearch('');
    then();
  }
  return (
    <PeopleSheet
      open={visible}
      onClose={() => leave(onClose)}
      title={title}
      height={0.82}
      people={people}
      id={(one) => one.personalInfoId ?? ''}
      name={(one) => one.fullName ?? ''}
      line={(one) => one.department?.departmentName}
      onPick={(one) => leave(() => onSelect(one))}
      busy={busy}
      placeholder="Search teacher by name"
      search={search}
      onSearch={setSearch}
      onEnd={list.loadMore}
      foot={people.length ? <ListFoot list={list} /> : undefined}
      empty={
        <Answered
          card
          asked={fresh}
          waiting={<Placeholder text="Searching teachers…" />}
          failure={{ title: "Couldn't load teachers" }}
        >
          {() => <EmptyCard title="No teachers found" text="Try a different search term." />}
        </Answered>
      }
    />
  );
}
