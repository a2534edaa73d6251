import AsyncStorage from '@react-native-async-storage/async-storage';
import { useSignInNumber } from '@/data/signIn';
import { privateStore } from '@/platform/privateStore';
import { forgetRecords } from '@/platform/records';
import * as secureStore from '@/platform/secureStore';

/** A store of texts. A failure reaches the caller. */
type Store = {
  getItemAsync: (key: string) => Promise<string | null>;
  setItemAsync: (key: string, value: string) => Promise<void>;
  deleteItemAsync: (key: string) => Promise<void>;
};
/** The phone's secure store. */
export const safeStorage: Store = { ...secureStore };
const storeOf = ({ getItem, setItem, removeItem }: typeof privateStore): Store => ({
  getItemAsync: getItem,
  setItemAsync: setItem,
  deleteItemAsync: removeItem,
});
/** The store for what the next person at this phone or browser may read. */
export const plain = storeOf(AsyncStorage);
/** The store for what somebody has typed and not sent yet. In a browser it ends with the tab, so nobody else reads it. */
export const drafts = storeOf(privateStore);

export function parseStoredValue<Value>(text: string | null | undefined): Value | null {
  if (!text) return null;
  try {
    return JSON.parse(text);
  } catch {
    return null;
  }
}

/** One record kept as JSON under one key. What can't be read counts as absent. */
export const stored = <Value>(store: Store, key: string) => ({
  get: async () => parseStoredValue<Value>(await store.getItemAsync(key)),
  set: (value: Value) => store.setItemAsync(key, JSON.stringify(value)),
  clear: () => store.deleteItemAsync(key),
});

export type StoredAcademicYear = {
  academicYearId: string;
  academicYear?: string;
  startDateAD?: string | number | null;
  isCurrent?: boolean;
};
export type StoredFiscalYear = { fiscalYearId: string; fiscalYear?: string; isCurrent?: boolean };

const academicYear = stored<StoredAcademicYear>(safeStorage, 'activeAcademicYear');
const fiscalYear = stored<StoredFiscalYear>(safeStorage, 'activeFiscalYear');

export const getActiveAcademicYear = academicYear.get;
export const getActiveFiscalYear = fiscalYear.get;
export const clearActiveAcademicYear = academicYear.clear;
export const clearActiveFiscalYear = fiscalYear.clear;
export const saveActiveAcademicYear = (year: StoredAcademicYear) =>
  year.academicYearId ? academicYear.set(year) : academicYear.clear();

/** Stores the active fiscal year. A sign-in gives only its id and name; if the same year is stored already, its `isCurrent` stays. */
export async function saveActiveFiscalYear(year: StoredFiscalYear) {
  if (!year.fiscalYearId) return fiscalYear.clear();
  const known = await fiscalYear.get();
  await fiscalYear.set(known?.fiscalYearId === year.fiscalYearId ? { ...known, ...year } : year);
}

export async function clearActiveYears() {
  await clearActiveAcademicYear();
  await clearActiveFiscalYear();
}

// The records that one screen has handed to the next (`recordParam`) are for this person only.
useSignInNumber.subscribe(forgetRecords);
