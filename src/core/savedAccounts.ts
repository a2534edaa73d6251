/** An account used on this phone before. Only the secure store and the login screen's list hold its password. */
export type SavedCredential = {
  schoolId?: string;
  schoolName?: string;
  email?: string;
  uniqueId?: string;
  name?: string;
  password: string;
  lastLogin: string;
  source: string;
  authId?: string;
};

const isAccount = (value: unknown) =>
  value && typeof value === 'object' && Object.values(value).every((part) => part == null || typeof part === 'string');

/** The stored list without what is damaged in it. Fails on a text that is no list at all. */
export function parseAccounts(text: string | null): SavedCredential[] {
  const accounts: unknown[] = JSON.parse(text || '[]');
  return accounts.filter(isAccount) as SavedCredential[];
}
