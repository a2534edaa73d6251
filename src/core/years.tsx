import type { ErrorLike } from '@apollo/client';
import { CombinedGraphQLErrors } from '@apollo/client/errors';
import { useApolloClient, useQuery } from '@apollo/client/react';
import { createContext, type ReactNode, useContext, useEffect, useEffectEvent, useState } from 'react';
import { GET_ACADEMIC_YEARS, GET_FISCAL_YEARS } from '@/api/calendar';
import type { ResultOf } from '@/api/graphql';
import { DataYears } from '@/data/ask';
import { EXPIRED, stands, useSignInNumber } from '@/data/signIn';
import { useAuth } from './auth';
import { purgePersistedCache } from './cache';
import { watchClock } from './clock';
import {
  getActiveAcademicYear,
  getActiveFiscalYear,
  type StoredAcademicYear,
  type StoredFiscalYear,
  saveActiveAcademicYear,
  saveActiveFiscalYear,
} from './storage';
import { inTurn } from './tokens';

type AcademicYear = {
  academicYearId: string;
  academicYear: string;
  startDateAD?: string | number | null;
  isCurrent: boolean;
};
type FiscalYear = { fiscalYearId: string; fiscalYear: string; isCurrent: boolean };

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

type Data = AcademicAnswer & FiscalAnswer;
type Kind<Year, Stored> = {
  document: typeof GET_ACADEMIC_YEARS | typeof GET_FISCAL_YEARS;
  list: (data: Data) => (Year | null)[] | undefined;
  id: (year: Year | Stored) => string;
  load: () => Promise<Stored | null>;
  save: (year: Year) => Promise<void>;
};

const academic: Kind<AcademicYear, StoredAcademicYear> = {
  document: GET_ACADEMIC_YEARS,
  list: (data) => data.getAcademicYears?.data?.map(normalizeAcademicYear),
  id: (year) => year.academicYearId,
  load: getActiveAcademicYear,
  save: saveActiveAcademicYear,
};

const fiscal: Kind<FiscalYear, StoredFiscalYear> = {
  document: GET_FISCAL_YEARS,
  list: (data) => data.getEnabledFiscalYears?.map(normalizeFiscalYear),
  id: (year) => year.fiscalYearId,
  load: getActiveFiscalYear,
  save: saveActiveFiscalYear,
};

let changes = 0;
/** How often the year was changed. Code that restores older data compares this number, so that no data of another year comes back. */
export const yearChanges = () => changes;

/** The academic or the fiscal years, and which of them is active: the one that was chosen by hand, or else the school's current one. */
function useYears<Year extends { isCurrent: boolean }, Stored extends { isCurrent?: boolean }>(
  kind: Kind<Year, Stored>,
  onChange: (year: Year) => Promise<unknown>,
) {
  const { isAuthenticated } = useAuth();
  const number = useSignInNumber();
  const [read, setRead] = useState<{ signIn: string; year: Year | Stored | null }>();
  const [last, setLast] = useState<{ signIn: string; data: unknown; list: Year[] }>();
  const signIn = `${number} ${isAuthenticated}`;
  /** Gives the value, or undefined if it came for another sign-in. */
  const ifOurs = <Value extends { signIn: string }>(value?: Value) => (value?.signIn === signIn ? value : undefined);
  // Undefined while the store is being read, and null if it holds no year.
  const stored = isAuthenticated ? ifOurs(read)?.year : null;
  const hydrated = stored !== undefined;
  // Each sign-in reads the store first, so no answer of the last one is taken for it.
  const isAsked = isAuthenticated && hydrated;
  const asked = useQuery(kind.document, { skip: !isAsked, fetchPolicy: 'cache-and-network' });
  const { error, refetch } = asked;
  const data = isAsked ? (asked.data as Data | undefined) : undefined;

  // The last list stays while the years are loaded again, even if that fails. So a year changed without a connection can be changed back.
  const answer = ((data && kind.list(data)) ?? []).filter((year) => year !== null);
  const known = ifOurs(last);
  if (answer.length && known?.data !== data) setLast({ signIn, data, list: answer });
  const list = known?.list ?? [];

  const current = list.find((year) => year.isCurrent);
  const listed = stored && list.find((year) => kind.id(year) === kind.id(stored));
  // The stored year stays active if it is the school's current one, or if somebody chose it by hand: then it was stored with
  // `isCurrent: false`. A sign-in stores only an id.
  const keepsStored = listed?.isCurrent || stored?.isCurrent === false;
  const best = (keepsStored && listed) || current || listed || list[0] || null;
  const active = stored === undefined ? null : best;
  const id = active ? kind.id(active) : '';
  // Whether the active year is not the school's current one. While the list of years is missing, the stored year decides this, since
  // requests already carry its id.
  const isOther = active ? !active.isCurrent && !!current : stored?.isCurrent === false;
  const other = isOther ? (active ?? stored) : undefined;

  useEffect(() => {
    if (!isAuthenticated) return;
    let latest = true;
    kind.load().then(
      (year) => latest && setRead({ signIn, year }),
      () => latest && setRead({ signIn, year: null }),
    );
    return () => {
      latest = false;
    };
  }, [kind, signIn, isAuthenticated]);

  const store = (year: Year) =>
    inTurn(async () => (stands(number) ? kind.save(year) : undefined)).then(() => {
      if (stands(number)) setRead({ signIn, year });
    });
  async function choose(year: Year) {
    await store(year);
    if (stands(number)) await onChange(year);
  }

  const isStored = listed === active && (stored?.isCurrent || !active?.isCurrent);
  /** Stores the active year. If it has taken the place of another one, everything is loaded again for it. */
  const follow = useEffectEvent(async () => {
    if (!active) return;
    // If the school names no current year, the first of the list stands in for it. It is stored without `isCurrent`, since
    // `isCurrent: false` would mean that somebody chose it by hand.
    const year = { ...active, isCurrent: active.isCurrent || undefined };
    await (stored && listed !== active ? choose(year) : store(year));
  });
  useEffect(() => {
    if (id && !isStored) follow().catch((failure) => console.warn('Could not keep the active year:', failure));
  }, [id, isStored]);

  const loading = isAuthenticated && (asked.loading || !hydrated);
  // While nobody knows whether the school has entered its next year, the app asks again each minute: all that is saved names the year.
  const isAnswered = !error || CombinedGraphQLErrors.is(error) || error.message === EXPIRED;
  const isUnsure = !!id && !isAnswered;
  useEffect(() => (isUnsure ? watchClock(() => void refetch().catch(() => {})) : undefined), [isUnsure, refetch]);
  return { list, active, id, other, hydrated, loading, data, error, refetch, choose };
}

type YearValue = {
  academicYears: AcademicYear[];
  activeAcademicYear: AcademicYear | null;
  activeAcademicYearId: string;
  fiscalYears: FiscalYear[];
  activeFiscalYear: FiscalYear | null;
  activeFiscalYearId: string;
  /** The years chosen by hand, while they are not the school's current ones. */
  otherAcademicYear: AcademicYear | StoredAcademicYear | null | undefined;
  otherFiscalYear: FiscalYear | StoredFiscalYear | null | undefined;
  loading: boolean;
  /** Why there is no academic year, once the school has been asked for one. */
  error: ErrorLike | undefined;
  fiscalError: ErrorLike | undefined;
  setActiveAcademicYear: (id: string) => Promise<void>;
  setActiveFiscalYear: (id: string) => Promise<void>;
  refreshYears: () => Promise<void>;
};

const YearContext = createContext<YearValue | undefined>(undefined);

/** The error for an answer that holds no academic year. */
const noYear = ({ getAcademicYears: answer }: Data) =>
  new Error((answer?.success === false && answer.message) || 'No academic years available.');

export function YearProvider({ children }: { children: ReactNode }) {
  const client = useApolloClient();
  const { updateUserDetails } = useAuth();

  const [change, setChange] = useState(changes);
  /** Loads everything on the screen again, now for the new year. */
  async function startAnew() {
    setChange(++changes);
    await Promise.all([client.resetStore(), purgePersistedCache()]);
  }
  const years = useYears(academic, startAnew);
  const fiscals = useYears(fiscal, async ({ fiscalYearId, fiscalYear }) => {
    await updateUserDetails({ fiscalYearId, fiscalYear });
    await startAnew();
  });
  const loading = !years.hydrated || !fiscals.hydrated || years.loading || (fiscals.loading && !fiscals.error);

  const value: YearValue = {
    academicYears: years.list,
    activeAcademicYear: years.active,
    activeAcademicYearId: years.id,
    fiscalYears: fiscals.list,
    activeFiscalYear: fiscals.active,
    activeFiscalYearId: fiscals.id,
    otherAcademicYear: years.other,
    otherFiscalYear: fiscals.other,
    loading,
    error: years.id || loading ? undefined : (years.error ?? (years.data && noYear(years.data))),
    fiscalError: fiscals.id ? undefined : fiscals.error,
    setActiveAcademicYear: async (id) => {
      const year = years.list.find((one) => one.academicYearId === id);
      if (year) await years.choose(year);
    },
    setActiveFiscalYear: async (id) => {
      const year = fiscals.list.find((one) => one.fiscalYearId === id);
      if (year) await fiscals.choose(year);
    },
    refreshYears: async () => {
      const [answer] = await Promise.all([years.refetch(), fiscals.refetch().catch(() => {})]);
      if (answer.error) throw answer.error;
    },
  };
  return (
    <YearContext value={value}>
      <DataYears value={String(change)}>{children}</DataYears>
    </YearContext>
  );
}

export function useActiveYears() {
  const value = useContext(YearContext);
  if (!value) throw new Error('useActiveYears must be used within a YearProvider');
  return value;
}

/**
 * The academic year that a screen's queries need. While `academicYearId` is empty, the screen doesn't ask yet, and gives this result to
 * `Answered`, which shows a spinner or the failure.
 */
export function useCurrentAcademicYear() {
  const { activeAcademicYear, activeAcademicYearId, loading, error, refreshYears } = useActiveYears();
  return {
    academicYear: activeAcademicYear,
    academicYearId: activeAcademicYearId,
    data: activeAcademicYearId || undefined,
    failed: !activeAcademicYearId && !loading,
    loading,
    error,
    refetch: refreshYears,
  };
}
