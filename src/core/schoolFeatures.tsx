import { useQuery } from '@apollo/client/react';
import { type ReactNode, useEffect, useState } from 'react';
import { create } from 'zustand';
import type { ResultOf } from '@/api/graphql';
import { GET_SCHOOL_SERVICES } from '@/api/shared';
import { useSignInNumber } from '@/data/signIn';

/** The server's name for a feature, such as "VORTANIS-attendance". */
export type FeatureModuleCode = `VORTANIS-${string}`;

/** An item, such as a tile, that shows only in schools that use its feature. Without a code it always shows. */
export type ModuleItem = { moduleId?: FeatureModuleCode | '' | null };

/** Cuts off the number at the end of a code, such as "_2", which is not part of the feature's name. */
export const normalizeModuleId = (code: string) => code.replace(/_\d+$/, '');

export const isModuleEnabled = (code: string | null | undefined, enabled: readonly string[]) =>
  !code || enabled.includes(normalizeModuleId(code));

export const filterByModuleAccess = <Item extends ModuleItem>(items: readonly Item[], enabled: readonly string[]) =>
  items.filter((item) => isModuleEnabled(item.moduleId, enabled));

type Data = ResultOf<typeof GET_SCHOOL_SERVICES>;
/** An answer, and the number of the sign-in for which it came. */
const answer = (number: number, data?: Data) => ({
  number,
  data,
  codes: data && (data.getSchoolServices ?? []).map(normalizeModuleId),
});

/** The last answer. It is not in the cache, since a reload empties the cache, and the tiles must not disappear meanwhile. */
const useLastAnswer = create(() => answer(-1));

type Asking = { skip?: boolean; fetchPolicy?: 'cache-first' | 'cache-and-network' };
/**
 * Which features the school uses. Until the first answer `filterByModuleAccess` lets every item through, and `loading` or `error` is set.
 * After that the last answer counts, also while the server is asked again.
 */
export function useSchoolServices({ skip = false, fetchPolicy = 'cache-and-network' }: Asking = {}) {
  const number = useSignInNumber();
  const { data, loading, error } = useQuery(GET_SCHOOL_SERVICES, { skip, fetchPolicy });
  const [own, setOwn] = useState(() => answer(number, data));
  if (own.data !== data) setOwn(answer(number, data));
  useEffect(() => {
    if (own.codes) useLastAnswer.setState(own);
  }, [own]);

  const last = useLastAnswer();
  const known = [own, last].find((one) => one.codes && one.number === number)?.codes;
  return {
    loading: !known && loading,
    error: known || loading ? undefined : error,
    hasModule: (code: string) => isModuleEnabled(code, known ?? []),
    filterByModuleAccess: <Item extends ModuleItem>(items: readonly Item[]) =>
      known ? filterByModuleAccess(items, known) : [...items],
  };
}

/** No route is closed so far: a feature that the school doesn't use has no tile, so nothing leads to its screens. */
export const getRequiredModuleForPath = (_path: string): string | undefined => undefined;
export const FeatureAccessGuard = ({ children }: { children: ReactNode }) => children;
