/*
 * Checks how an account's name becomes a storage key, and how its flag is read, carried over from
 * the older key and changed.
 */
import { safeStorage } from '@/core/storage';
import { getBiometricEnabled, getBiometricKey, setBiometricEnabled } from './biometricFlags';

jest.mock('@/platform/secureStore', () => require('@/core/testing/stores').secureStore);
const { secureStore } = jest.requireActual<typeof import('@/core/testing/stores')>('@/core/testing/stores');
beforeEach(() => secureStore.clear());

// The characters of "abc" hash to 193409669, which is 375fut in base 36. Spaces around the name
// are trimmed before hashing, and a blank name has no key.
test.each([
  ['abc', 'bio_enabled_abc_375fut'],
  ['  abc\n', 'bio_enabled_abc_375fut'],
  ['a b', 'bio_enabled_a_b_375hfq'],
  ['ram@school.np', 'bio_enabled_ram_school.np_s850gv'],
  ['  ', null],
])('the account %j has the key %s', (account, key) => expect(getBiometricKey(account)).toBe(key));

// An entry under the new key wins, even a 0 over an older 1. An older key with a space is invalid
// and isn't looked up.
test.each<[string, Record<string, string>, boolean]>([
  ['abc', {}, false],
  ['abc', { bio_enabled_abc_375fut: '1' }, true],
  ['abc', { bio_enabled_abc: '1' }, true],
  ['abc', { bio_enabled_abc: '0' }, false],
  ['abc', { bio_enabled_abc: '1', bio_enabled_abc_375fut: '0' }, false],
  ['a b', { 'bio_enabled_a b': '1' }, false],
  ['', { bio_enabled_: '1' }, false],
])('the flag of %j in %j is %s', async (account, entries, enabled) => {
  for (const [key, value] of Object.entries(entries)) await safeStorage.setItemAsync(key, value);
  expect(await getBiometricEnabled(account)).toBe(enabled);
  // An entry that an older version of the app has stored is now under the new key too.
  if (enabled) expect(secureStore.get('bio_enabled_abc_375fut')).toBe('1');
  // Without a key nothing is written, so the empty account stays off.
  await setBiometricEnabled(account, !enabled);
  expect(await getBiometricEnabled(account)).toBe(!enabled && account !== '');
});
