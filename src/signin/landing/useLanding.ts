import { useEffect, useState } from 'react';
import { LANDING_SCHOOL_ID } from '@/core/config';
import { plain, stored } from '@/core/storage';
import { useAsk } from '@/ui/data';
import { GET_PUBLIC_LANDING_DATA } from '../documents';
import type { Landing } from './items';

const copyOf = (schoolId: string) => stored<Landing>(plain, `publicLandingData:${schoolId}`);

/**
 * The public page of the build's school: as the phone kept it from the last visit, until the server has answered. `closed` means that
 * there is none to show, and `waiting` that nobody knows yet.
 */
export function useLanding() {
  const schoolId = LANDING_SCHOOL_ID.trim();
  // Undefined until the phone's store has answered.
  const [copy, setCopy] = useState<Landing | null>();
  const { data, error, loading, refetch } = useAsk({
    query: GET_PUBLIC_LANDING_DATA,
    variables: { schoolId },
    skip: !schoolId,
    fetchPolicy: 'network-only',
  });
  const live = data?.getPublicLandingData;

  useEffect(() => {
    if (schoolId)
      copyOf(schoolId)
        .get()
        .then(setCopy, () => setCopy(null));
  }, [schoolId]);
  useEffect(() => {
    if (!live) return;
    const copy = copyOf(schoolId);
    const kept = live.settings?.landingPageEnabled === false ? copy.clear() : copy.set(live);
    kept.catch(() => {});
  }, [schoolId, live]);

  const landing = live ?? copy;
  const off = landing?.settings?.landingPageEnabled === false;
  return {
    landing,
    closed: !schoolId || (off && !loading),
    waiting: off || (!landing && (copy === undefined || loading)),
    error: landing ? undefined : error,
    refetch,
  };
}
