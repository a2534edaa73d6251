import { useEffect, useState } from 'react';
import { LANDING_SCHOOL_ID } from '@/core/config';
import { plain, stored } from '@/core/storage';
import { useAsk } from '@/ui/data';
import { GET_PUBLIC_LANDING_DATA } from '../documents';
import type { Landing } from './items';

const SCHOOL = LANDING_SCHOOL_ID.trim();
const copyStore = stored<Landing>(plain, `publicLandingData:${SCHOOL || 'unset'}`);

/**
 * The public page of the build's school: as the phone kept it from the last visit, until the server has answered. `closed` means that
 * there is none to show, and `waiting` that nobody knows yet.
 */
export function useLanding() {
  // Undefined until the phone's store has answered.
  const [copy, setCopy] = useState<Landing | null>();
  const { data, error, loading, refetch } = useAsk({
    query: GET_PUBLIC_LANDING_DATA,
    variables: { schoolId: SCHOOL },
    skip: !SCHOOL,
    fetchPolicy: 'network-only',
  });
  const live = data?.getPublicLandingData;

  useEffect(() => {
    if (SCHOOL) copyStore.get().then(setCopy, () => setCopy(null));
  }, []);
  useEffect(() => {
    if (!live) return;
    const kept = live.settings?.landingPageEnabled === false ? copyStore.clear() : copyStore.set(live);
    kept.catch(() => {});
  }, [live]);

  const landing = live ?? copy;
  const off = landing?.settings?.landingPageEnabled === false;
  return {
    landing,
    closed: !SCHOOL || (off && !loading),
    waiting: off || (!landing && (copy === undefined || loading)),
    error: landing ? undefined : error,
    refetch,
  };
}
