// Which accounts open with a finger or a face: one entry of the secure store for each.
import { safeStorage } from '@/core/storage';

const PREFIX = 'bio_enabled_';

/** The secure store takes no other keys. */
export const isValidSecureStoreKey = (key: string) => /^[\w.-]+$/.test(key);

/** Accounts that only differ in what a key can't hold still differ in the hash at its end. */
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
  // Older versions kept it without the hash.
  const older = PREFIX + account;
  if (!isValidSecureStoreKey(older) || (await safeStorage.getItemAsync(older)) !== '1') return false;
  await setBiometricEnabled(account, true);
  return true;
}
