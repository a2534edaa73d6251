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

/** The preferences of this phone, which are the same for everybody who signs in on it. */
export type AppPreferences = typeof defaultPreferences;

/** Reads the saved preferences, for functions that can't use hooks. It fails if the stored text is damaged. */
export async function readPreferences(): Promise<Partial<AppPreferences>> {
  const text = await plain.getItemAsync(SETTINGS_STORAGE_KEY);
  return (text && JSON.parse(text)) || {};
}

export const savePreferences = (preferences: AppPreferences) =>
  plain.setItemAsync(SETTINGS_STORAGE_KEY, JSON.stringify(preferences));
