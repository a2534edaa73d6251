import type { SavedCredential } from '@/core/auth';

/** What names an account on this phone. */
export const accountKey = ({ uniqueId, email }: { uniqueId?: string | null; email?: string | null }) =>
  uniqueId || email || '';

/** False for what is left of a damaged account and names nobody. */
export const isReadable = (account: SavedCredential) =>
  accountKey(account) !== '' && Object.values(account).every((part) => part == null || typeof part === 'string');
