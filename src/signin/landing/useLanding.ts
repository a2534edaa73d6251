import { useEffect } from 'react';
import { LANDING_SCHOOL_ID } from '@/core/config';
import { useAsk } from '@/data/ask';
import { GET_PUBLIC_LANDING_DATA } from '../documents';
import { keepLandingData, type Landing, useCachedLandingData } from '../landingData';

const isOff = (landing: Landing | null | undefined) => landing?.settings?.landingPageEnabled === false;

/**
 * The public page of the school for which the app was built. Until the server answers, it is the copy of the last visit. `closed` means
 * that the school has no public page, and `waiting` that this isn't known yet.
 */
export function useLanding() {
  const schoolId = LANDING_SCHOOL_ID.trim();
  const copy = useCachedLandingData(schoolId);
  const { data, error, loading, refetch } = useAsk({
    query: GET_PUBLIC_LANDING_DATA,
    variables: { schoolId },
    skip: !schoolId,
    fetchPolicy: 'network-only',
  });
  const live = data?.getPublicLandingData;

  useEffect(() => {
    if (live) keepLandingData(schoolId, isOff(live) ? null : live);
  }, [schoolId, live]);

  const landing = live ?? copy;
  const off = isOff(landing);
  return {
    landing,
    closed: !schoolId || (off && !loading),
    waiting: off || (!landing && (copy === undefined || loading)),
    error: landing ? undefined : error,
    refetch,
  };
}
