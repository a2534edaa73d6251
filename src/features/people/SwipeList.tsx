import LockReset from 'lucide-react-native/icons/rotate-ccw-key';
import SearchX from 'lucide-react-native/icons/search-x';
import Users from 'lucide-react-native/icons/users';
import type { ComponentProps, ReactElement, ReactNode } from 'react';
import { View } from 'react-native';
import { GlobalRefreshControl } from '@/common/GlobalRefreshControl';
import { PrincipalHeader } from '@/common/headers/roleHeaders';
import { type Asked, figure } from '@/data/ask';
import { GrowingList } from '@/data/GrowingList';
import { SearchField } from '@/ui/SearchField';
import { SwipeRow } from '@/ui/SwipeRow';
import { Colors, Spacing } from '@/ui/tokens';
import { useEver } from '@/ui/useEver';
import { Words } from '@/ui/Words';
import type { useResetPassword } from './useResetPassword';

type SwipeListProps<Row> = {
  title: string;
  /** The words for the people in the list, such as "teacher" and "teachers". */
  singular: string;
  plural: string;
  list: ComponentProps<typeof GrowingList<Row>>['list'] & Asked & { answered: boolean; total: number | undefined };
  placeholder: string;
  search: string;
  onSearch: (text: string) => void;
  /** Shown below the search field. */
  filters: ReactNode;
  id: (row: Row) => string | null | undefined;
  /** The name of the person, for the question whether to reset the password. */
  name: (row: Row) => string;
  password: ReturnType<typeof useResetPassword>;
  row: (row: Row) => ReactElement;
};

/** A list of people of one kind, page by page. Swiping a row shows the button that resets the person's password. */
export function SwipeList<Row>({
  title,
  singular,
  plural,
  list,
  placeholder,
  search,
  onSearch,
  filters,
  id,
  name,
  password: { resetting, reset },
  row,
}: SwipeListProps<Row>) {
  const count = list.rows.length;
  // The hint above the list appears with the first answer, and stays while a new search is loading.
  const showsHint = useEver(list.answered);
  const called = (person: Row) => name(person) || `this ${singular}`;
  return (
    <GrowingList
      list={list}
      reload={<GlobalRefreshControl />}
      id={id}
      waiting={`Loading ${plural}...`}
      empty={
        search.trim()
          ? {
              icon: SearchX,
              title: `No matching ${plural} found`,
              text: `No ${plural} match "${search}". Try a different search term.`,
            }
          : { icon: Users, title: `No ${plural} found`, text: 'Try adjusting your filters or check back later' }
      }
      header={<PrincipalHeader title={title} subtitle={`${figure(list, list.total ?? 0)} total ${plural}`} />}
      top={
        <>
          <SearchField color={Colors.primary} placeholder={placeholder} value={search} onChange={onSearch} />
          {filters}
          {showsHint ? (
            <View style={{ gap: Spacing.xs }}>
              {list.answered && search.trim() ? (
                <Words strong>{`${count} result${count === 1 ? '' : 's'} found`}</Words>
              ) : null}
              <Words size="sm" quiet>{`Swipe a ${singular} left for actions`}</Words>
            </View>
          ) : null}
        </>
      }
      row={(person) => (
        <SwipeRow
          key={id(person)}
          icon={LockReset}
          label={resetting ? 'Resetting' : 'Reset'}
          spoken={`Reset password of ${called(person)}`}
          disabled={resetting}
          onPress={() => void reset(id(person), called(person))}
        >
          {row(person)}
        </SwipeRow>
      )}
    />
  );
}
