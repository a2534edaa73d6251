import { useState } from 'react';
import type { ResultOf } from '@/api/graphql';
import { usePagedList } from '@/data/paged';
import { latinDigits } from '@/ui/text';
import { useDebounce } from '@/ui/useDebounce';
import { SEARCH_HOME_VISIT_PEOPLE } from '../documents';

type Found = NonNullable<ResultOf<typeof SEARCH_HOME_VISIT_PEOPLE>['searchHomeVisitPeople']>;
/** A student or a parent. Only students have a class. */
export type Person = NonNullable<Found['parents']>[number] & Partial<NonNullable<Found['students']>[number]>;
export type PeopleTab = 'students' | 'parents';

const personId = ({ id }: Person) => id;

const usePeopleOf = (tab: PeopleTab, search: string) =>
  usePagedList({
    query: SEARCH_HOME_VISIT_PEOPLE,
    filters: { input: { search } },
    page: (page) => ({ input: { search, page, limit: 30 } }),
    size: 30,
    read: ({ searchHomeVisitPeople: found }) => ({
      rows: found[tab],
      total: tab === 'students' ? found.studentTotal : found.parentTotal,
    }),
    id: personId,
  });

/** Searches students and parents with a single query. */
export function usePeople() {
  const [typed, type] = useState('');
  const search = useDebounce(latinDigits(typed), 300).trim();
  return { typed, type, students: usePeopleOf('students', search), parents: usePeopleOf('parents', search) };
}
