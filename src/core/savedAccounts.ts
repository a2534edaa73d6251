import { safeStorage, stored } from './storage';

/** An account used here before. Only the secure store and the login screen's list hold its password. */
export type SavedCredential = {
  schoolId?: string;
  schoolName?: string;
  email?: string;
  uniqueId?: string;
  name?: string;
  /** Empty in a browser, which has no secure store. */
  password: string;
  lastLogin: string;
  /** The role, such as "Teacher". */
  source: string;
  authId?: string;
};

/** The name that tells an account from the others on this phone. */
export const accountKey = ({ uniqueId, email }: { uniqueId?: string | null; email?: string | null }) =>
  uniqueId || email || '';

const isAccount = (value: unknown): value is SavedCredential =>
  !!value &&
  typeof value === 'object' &&
  Object.values(value).every((part) => part == null || typeof part === 'string');

const accounts = stored<unknown>(safeStorage, 'savedCredentials');
export const storeSavedCredentials = accounts.set;
/** The saved accounts without damaged ones. It fails only if the store can't be read. */
export async function loadSavedCredentials() {
  const list = await accounts.get();
  return Array.isArray(list) ? list.filter(isAccount) : [];
}
