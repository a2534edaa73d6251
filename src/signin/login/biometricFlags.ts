// Remembers in the secure store which saved accounts open only with a fingerprint or a face. Each account has an entry of its own.
import { safeStorage } from '@/core/storage';

const PREFIX = 'bio_enabled_';

/** Whether the secure store accepts a key. */
export const isValidSecureStoreKey = (key: string) => /^[\w.-]+$/.test(key);

/**
 * The key of an account's entry. Characters that the store doesn't accept become "_". A hash at the end keeps accounts apart that would
 * otherwise have the same key, such as "a b" and "a+b".
 */
export function getBiometricKey(account: string) {
  const text = account.trim();
  if (!text) return null;
  let hash = 5381;
  for (let at = 0; at < text.length; at++) hash = Math.imul(hash, 33) ^ text.charCodeAt(at);
  return `${PREFIX}${text.replace(/[^\w.-]/g, '_')}_${(hash >>> 0).toString(36)}`;
}

export async function setBiometricEnabled(account: string, enabled: boolean) {
  const key = getBiometricKey(account);
  if (key) await safeStorage.setItemAsync(key, enabled ? '1' : '0');
}

export async function getBiometricEnabled(account: string) {
  const key = getBiometricKey(account);
  if (!key) return false;
  const value = await safeStorage.getItemAsync(key);
  if (value !== null) return value === '1';
  // Older versions of the app used a key without the hash.
  const older = PREFIX + account;
  if (!isValidSecureStoreKey(older) || (await safeStorage.getItemAsync(older)) !== '1') return false;
  await setBiometricEnabled(account, true);
  return true;
}
