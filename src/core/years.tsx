import { useApolloClient, useQuery } from '@apollo/client/react';
import { createContext, type ReactNode, useContext, useEffect, useEffectEvent, useState } from 'react';
import { GET_ACADEMIC_YEARS, GET_FISCAL_YEARS } from '@/api/calendar';
import type { ResultOf } from '@/api/graphql';
import { useAuth } from './auth';
import { purgePersistedCache } from './client';
import { signInNumber, stands, useSignInNumber } from './signIn';
import { getActiveAcademicYear, getActiveFiscalYear, saveActiveAcademicYear, saveActiveFiscalYear } from './storage';
import { inTurn } from './tokens';

export type AcademicYear = {
  academicYearId: string;
  academicYear: string;
  startDateAD?: string | number | null;
  isCurrent: boolean;
};
export type FiscalYear = { fiscalYearId: string; fiscalYear: string; isCurrent: boolean };

type AcademicAnswer = ResultOf<typeof GET_ACADEMIC_YEARS>;
type FiscalAnswer = ResultOf<typeof GET_FISCAL_YEARS>;
type Entry<Answer> = Partial<NonNullable<Answer>>;
type AcademicEntry = Entry<NonNullable<NonNullable<AcademicAnswer['getAcademicYears']>['data']>[number]>;
type FiscalEntry = Entry<NonNullable<FiscalAnswer['getEnabledFiscalYears']>[number]>;

export const normalizeAcademicYear = (entry: AcademicEntry | null | undefined): AcademicYear | null =>
  entry?.academicYearId
    ? {
        academicYearId: String(entry.academicYearId),
        academicYear: String(entry.academicYear ?? ''),
        startDateAD: entry.startDateAD,
        isCurrent: Boolean(entry.isCurrent),
      }
    : null;

export const normalizeFiscalYear = (entry: FiscalEntry | null | undefined): FiscalYear | null =>
  entry?.fiscalYearId
    ? {
        fiscalYearId: String(entry.fiscalYearId),
        fiscalYear: String(entry.nameAD || entry.nameBS || ''),
        isCurrent: Boolean(entry.isActive),
      }
    : null;

type Kind<Year, Stored> = {
  list: (data: AcademicAnswer & FiscalAnswer) => (Year | null)[] | undefined;
  id: (year: Year | Stored) => string;
  load: () => Promise<Stored | null>;
  save: (year: Year) => Promise<void>;
};

const academic: Kind<AcademicYear, { academicYearId: string }> = {
  list: (data) => data.getAcademicYears?.data?.map(normalizeAcademicYear),
  id: (year) => year.academicYearId,
  load: getActiveAcademicYear,
  save: saveActiveAcademicYear,
};

const fiscal: Kind<FiscalYear, { fiscalYearId: string }> = {
  list: (data) => data.getEnabledFiscalYears?.map(normalizeFiscalYear),
  id: (year) => year.fiscalYearId,
  load: getActiveFiscalYear,
  save: saveActiveFiscalYear,
};

let changes = 0;
/** Goes up whenever the user chooses another year: what belongs to the former one must not come back. */
export const yearChanges = () => changes;

/** The years of one kind, and which of them is active: the stored one, else the school's current one, else the first. */
function useYears<Year extends { isCurrent: boolean }, Stored>(
  kind: Kind<Year, Stored>,
  document: typeof GET_ACADEMIC_YEARS | typeof GET_FISCAL_YEARS,
) {
  const { isAuthenticated } = useAuth();
  const number = useSignInNumber();
  const { data, loading, error, refetch } = useQuery(document, {
    skip: !isAuthenticated,
    fetchPolicy: 'cache-and-network',
  });
  const [state, setState] = useState<{ signIn: string; storedId: string; chosen?: Year }>();
  const [last, setLast] = useState<{ signIn: string; data: unknown; answer: (Year | null)[] }>();
  // What was read for another sign-in, or before this one was stored, counts no more.
  const signIn = `${number} ${isAuthenticated}`;
  const known = state?.signIn === signIn ? state : undefined;

  const answer = isAuthenticated && data ? kind.list(data as AcademicAnswer & FiscalAnswer) : undefined;
  // The last list outlives a reload, also a failed one: who changed the year without a connection can change it back.
  if (answer && (last?.data !== data || last?.signIn !== signIn)) setLast({ signIn, data, answer });
  const list = (answer ?? (last?.signIn === signIn ? last.answer : [])).filter((year) => year !== null);
  const candidate =
    known && (list.find((year) => kind.id(year) === known.storedId) ?? list.find((year) => year.isCurrent) ?? list[0]);
  const adopted = candidate && kind.id(candidate);
  // An empty list, as after a failed reload, leaves the last year active.
  if (known && candidate && (!known.chosen || kind.id(known.chosen) !== adopted))
    setState({ ...known, chosen: candidate });
  const active = candidate ?? known?.chosen ?? null;

  useEffect(() => {
    let latest = true;
    (isAuthenticated ? kind.load().catch(() => null) : Promise.resolve(null)).then((stored) => {
      if (latest) setState({ signIn, storedId: stored ? kind.id(stored) : '' });
    });
    return () => {
      latest = false;
    };
  }, [kind, signIn, isAuthenticated]);

  const save = (year: Year) => inTurn(async () => (stands(number) ? kind.save(year) : undefined));
  const keep = useEffectEvent(() => {
    if (candidate) save(candidate).catch((failure) => console.warn('Could not keep the active year:', failure));
  });
  useEffect(() => {
    if (adopted) keep();
  }, [adopted]);

  async function choose(year: Year) {
    await save(year);
    setState({ signIn, storedId: kind.id(year), chosen: year });
  }
  const id = active ? kind.id(active) : '';
  return { list, active, id, hydrated: known !== undefined, loading, failed: Boolean(error), refetch, choose };
}

type YearValue = {
  academicYears: AcademicYear[];
  activeAcademicYear: AcademicYear | null;
  activeAcademicYearId: string;
  fiscalYears: FiscalYear[];
  activeFiscalYear: FiscalYear | null;
  activeFiscalYearId: string;
  loading: boolean;
  setActiveAcademicYear: (id: string) => Promise<void>;
  setActiveFiscalYear: (id: string) => Promise<void>;
  refreshYears: () => Promise<void>;
};

const YearContext = createContext<YearValue | undefined>(undefined);

export function YearProvider({ children }: { children: ReactNode }) {
  const client = useApolloClient();
  const { updateUserDetails } = useAuth();
  const years = useYears(academic, GET_ACADEMIC_YEARS);
  const fiscals = useYears(fiscal, GET_FISCAL_YEARS);

  /** Everything on screen is asked for again, now under the new year. */
  async function startAnew() {
    changes++;
    await Promise.all([client.resetStore(), purgePersistedCache()]);
  }

  const value: YearValue = {
    academicYears: years.list,
    activeAcademicYear: years.active,
    activeAcademicYearId: years.id,
    fiscalYears: fiscals.list,
    activeFiscalYear: fiscals.active,
    activeFiscalYearId: fiscals.id,
    loading: !years.hydrated || !fiscals.hydrated || years.loading || (fiscals.loading && !fiscals.failed),
    setActiveAcademicYear: async (id) => {
      const year = years.list.find((one) => one.academicYearId === id);
      if (!year) return;
      await years.choose(year);
      await startAnew();
    },
    setActiveFiscalYear: async (id) => {
      const year = fiscals.list.find((one) => one.fiscalYearId === id);
      if (!year) return;
      const number = signInNumber();
      await fiscals.choose(year);
      if (!stands(number)) return;
      await updateUserDetails({ fiscalYearId: year.fiscalYearId, fiscalYear: year.fiscalYear });
      await startAnew();
    },
    refreshYears: async () => {
      const [answer] = await Promise.all([years.refetch(), fiscals.refetch().catch(() => {})]);
      if (answer.error) throw answer.error;
    },
  };
  return <YearContext value={value}>{children}</YearContext>;
}

export function useActiveYears() {
  const value = useContext(YearContext);
  if (!value) throw new Error('useActiveYears must be used within a YearProvider');
  return value;
}

/** The academic year that screens ask with; an empty id means: don't ask yet. */
export function useCurrentAcademicYear() {
  const { activeAcademicYear, activeAcademicYearId, loading, refreshYears } = useActiveYears();
  return { academicYear: activeAcademicYear, academicYearId: activeAcademicYearId, loading, refetch: refreshYears };
}
