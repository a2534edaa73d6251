import { useEffect, useState } from 'react';
import { useTooLong } from '@/core/clock';
import { LANDING_SCHOOL_ID } from '@/core/config';
import { useAsk } from '@/data/ask';
import { firstText } from '@/ui/text';
import { GET_MOBILE_LOGIN_ROLES_SETTINGS, GET_PUBLIC_LANDING_DATA } from '../documents';
import { keepLandingData, textsOf, useCachedLandingData } from '../landingData';
import { type DomainSchool, resolveDomainSchool } from './device';
import { ALL_ROLES, enabledRoles } from './roles';

/** The school of this login, and the roles that may use it. */
export function useLoginSchool() {
  const [domain, setDomain] = useState<DomainSchool | null>(null);
  useEffect(() => {
    resolveDomainSchool().then(setDomain);
  }, []);
  const schoolId = LANDING_SCHOOL_ID.trim() || domain?.schoolId || '';

  const landing = useAsk({
    query: GET_PUBLIC_LANDING_DATA,
    variables: { schoolId },
    skip: !schoolId,
    fetchPolicy: 'network-only',
  });
  const settings = useAsk({ query: GET_MOBILE_LOGIN_ROLES_SETTINGS, skip: !!schoolId, fetchPolicy: 'network-only' });
  const live = landing.data?.getPublicLandingData;
  const copy = useCachedLandingData(schoolId);
  useEffect(() => {
    if (live) keepLandingData(schoolId, live);
  }, [schoolId, live]);

  const asked = schoolId ? landing : settings;
  const waiting = asked.loading && !asked.data;
  const tooLong = useTooLong(waiting);

  // Until the server answers, the roles are those of the last visit. If the school isn't known, there are none yet.
  const allowed = schoolId
    ? (live?.settings?.loginRoles ?? copy?.settings?.loginRoles)
    : settings.data?.getMobileLoginRolesSettings.data?.loginRoles;
  const undecided = !schoolId && waiting && tooLong;
  const { schoolName, logoUrl } = textsOf(live?.appDetails ?? copy?.appDetails);
  return {
    /** The school of the web address, which goes out with each login. If the build names a school, `login` sends that one instead. */
    domainSchoolId: domain?.schoolId,
    logo: firstText(domain?.logo, logoUrl),
    name: firstText(schoolName, domain?.name, 'Kelvra School'),
    roles: undecided ? [] : enabledRoles(allowed ?? ALL_ROLES),
    /** True on a slow connection, when the form shows before the server has said which roles may use it. */
    undecided,
    waiting: waiting && !tooLong,
  };
}

export type LoginSchool = ReturnType<typeof useLoginSchool>;
