import { plain } from './storage';

export const SETTINGS_STORAGE_KEY = '@kelvra/settings/preferences';

export const defaultPreferences = {
  push: true,
  sound: true,
  announcements: true,
  academic: true,
  fees: true,
  appearance: 'system' as 'system' | 'light' | 'dark',
  language: 'en' as 'en' | 'ne',
};

/** What this phone is set to, whoever is signed in. */
export type AppPreferences = typeof defaultPreferences;

/** As they were saved last, also where no screen is open. Fails on a text that can't be read. */
export async function readPreferences(): Promise<Partial<AppPreferences>> {
  const text = await plain.get(SETTINGS_STORAGE_KEY);
  return (text && JSON.parse(text)) || {};
}

export const savePreferences = (preferences: AppPreferences) =>
  plain.set(SETTINGS_STORAGE_KEY, JSON.stringify(preferences));
