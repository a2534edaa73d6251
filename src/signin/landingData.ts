// What a school's public page says, and the copy of it that the phone keeps. The login reads the school's name and roles from it too.
import { useEffect, useState } from 'react';
import type { ResultOf } from '@/api/graphql';
import { plain, stored } from '@/core/storage';
import type { GET_PUBLIC_LANDING_DATA } from './documents';

export type Landing = NonNullable<ResultOf<typeof GET_PUBLIC_LANDING_DATA>['getPublicLandingData']>;

const copyOf = (schoolId: string) => stored<Landing>(plain, `publicLandingData:${schoolId}`);

export const loadCachedLandingData = (schoolId: string) =>
  copyOf(schoolId)
    .get()
    .catch(() => null);

/** The copy of the last visit: undefined until the phone's store has answered, null when there is none. */
export function useCachedLandingData(schoolId: string) {
  const [copy, setCopy] = useState<Landing | null>();
  useEffect(() => {
    if (schoolId) loadCachedLandingData(schoolId).then(setCopy);
  }, [schoolId]);
  return copy;
}

/** Stores the page for the next visit. Null removes the stored one. */
export function keepLandingData(schoolId: string, landing: Landing | null) {
  const copy = copyOf(schoolId);
  (landing ? copy.set(landing) : copy.clear()).catch(() => {});
}

/** Makes each value of an object a text, since a school may have written anything. What is neither text nor number becomes ''. */
export const textsOf = (json: unknown): Record<string, string> =>
  Object.fromEntries(
    Object.entries(json ?? {}).map(([key, value]) => [
      key,
      typeof value === 'string' || typeof value === 'number' ? String(value) : '',
    ]),
  );
