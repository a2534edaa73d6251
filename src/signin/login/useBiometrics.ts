import { useEffect, useState } from 'react';
import { accountKey, type SavedCredential } from '@/core/savedAccounts';
import { authenticateBiometric, getBiometricLabel, isBiometricSupported } from '@/platform/biometrics';
import { confirm } from '@/ui/dialogs';
import { getBiometricEnabled, setBiometricEnabled } from './biometricFlags';

const ignore = () => {};

/**
 * Protects saved accounts with a fingerprint or a face. `enabled` is only for the screen: when somebody signs in, the secure store says
 * whether the account is protected.
 */
export function useBiometrics(accounts: SavedCredential[]) {
  const [supported, setSupported] = useState(false);
  const [label, setLabel] = useState('Biometrics');
  const [enabled, setEnabled] = useState<Record<string, boolean>>({});

  useEffect(() => {
    async function find() {
      if (!(await isBiometricSupported())) return;
      setSupported(true);
      setLabel(await getBiometricLabel());
    }
    find().catch(ignore);
  }, []);

  useEffect(() => {
    if (!supported) return;
    let current = true;
    async function read() {
      const flags: Record<string, boolean> = {};
      for (const key of accounts.map(accountKey)) flags[key] = await getBiometricEnabled(key).catch(() => false);
      if (current) setEnabled(flags);
    }
    read();
    return () => {
      current = false;
    };
  }, [accounts, supported]);

  async function keep(key: string, on: boolean) {
    if (!(await authenticateBiometric(`Confirm your ${label}`))) return;
    await setBiometricEnabled(key, on);
    setEnabled((flags) => ({ ...flags, [key]: on }));
  }

  /** Offers biometrics for an account and waits for the answer. A failure is ignored, since the person may just have signed in. */
  async function promptBiometricSetup(name: string, key: string) {
    if (await confirm(`Enable ${label}`, `Use ${label} to sign in as ${name} next time?`, 'Enable', { no: 'Not Now' }))
      await keep(key, true).catch(ignore);
  }

  async function toggleBiometricForAccount(account: SavedCredential) {
    const key = accountKey(account);
    if (!enabled[key]) return promptBiometricSetup(account.name || 'account', key);
    const text = `Remove biometric login for ${account.name || 'this account'}?`;
    if (await confirm(`Disable ${label}`, text, 'Disable', { destructive: true })) await keep(key, false).catch(ignore);
  }

  return { supported, label, enabled, promptBiometricSetup, toggleBiometricForAccount };
}

export type Biometrics = ReturnType<typeof useBiometrics>;
