import { createContext, type ReactNode, useContext, useEffect, useRef, useState } from 'react';
import { useColorScheme } from 'react-native';
import { cancelAllScheduled, channelState, notificationsSupported } from '@/platform/notifications';
import { usePress } from '@/ui/Button';
import {
  notificationsAllowed,
  offerKeepingTime,
  offerSettings,
  offerSound,
  openMessageSettings,
  setUpChannel,
} from './notifications';
import { runningSync, syncDailyMorningNotifications } from './reminders';
import { hasShifts } from './shiftReminders';
import { type AppPreferences, defaultPreferences, readPreferences, savePreferences } from './storedPreferences';
import { switchLanguage } from './translations';

export { type AppPreferences, defaultPreferences, SETTINGS_STORAGE_KEY } from './storedPreferences';

type Preferences = {
  preferences: AppPreferences;
  /** Shows the changes at once and ends when they are stored and have taken effect. */
  updatePreferences: (changes: Partial<AppPreferences>) => Promise<void>;
  colorScheme: 'light' | 'dark';
  /** False until the stored preferences have been read, or could not be read. */
  hydrated: boolean;
};

const PreferencesContext = createContext<Preferences | undefined>(undefined);

/** Older versions of the app stored the language's name instead of its code. */
const LANGUAGES: Record<string, AppPreferences['language']> = { English: 'en', नेपाली: 'ne' };

async function applyToNotifications({ push, sound }: AppPreferences, changes: Partial<AppPreferences>) {
  // If a sync of the reminders is running, it has read the old preferences, so it has to end first.
  if ('push' in changes) await runningSync();
  if (changes.push === false) await cancelAllScheduled();
  if (changes.push) await syncDailyMorningNotifications();
  if ('push' in changes || 'sound' in changes) await setUpChannel('default', { loud: push, sound });
}

export function AppPreferencesProvider({ children }: { children: ReactNode }) {
  const [preferences, setPreferences] = useState(defaultPreferences);
  const [hydrated, setHydrated] = useState(false);
  const device = useColorScheme();
  // The newest preferences, even before they are drawn: a second change right after the first must not undo it.
  const held = useRef(preferences);

  useEffect(() => {
    readPreferences()
      .then((stored) => {
        const language = stored.language ?? 'en';
        held.current = { ...defaultPreferences, ...stored, language: LANGUAGES[language] ?? language };
        setPreferences(held.current);
        switchLanguage(held.current.language);
      })
      .catch(() => {})
      .finally(() => setHydrated(true));
  }, []);

  async function updatePreferences(changes: Partial<AppPreferences>) {
    const next = { ...held.current, ...changes };
    held.current = next;
    setPreferences(next);
    await savePreferences(next);
    if (changes.language) switchLanguage(changes.language);
    await applyToNotifications(next, changes);
  }

  const { appearance } = preferences;
  const colorScheme = (appearance === 'system' ? device : appearance) === 'dark' ? 'dark' : 'light';
  return (
    <PreferencesContext value={{ preferences, updatePreferences, colorScheme, hydrated }}>
      {children}
    </PreferencesContext>
  );
}

export function useAppPreferences() {
  const value = useContext(PreferencesContext);
  if (!value) throw new Error('useAppPreferences must be used inside AppPreferencesProvider');
  return value;
}

/** What the switch for push notifications does. It stays off while the phone forbids them. */
export function usePushSwitch() {
  const { updatePreferences } = useAppPreferences();
  // A second press while the phone is still asking must not ask again.
  const [turnOn] = usePress(async () => {
    if (notificationsSupported && !(await notificationsAllowed({ again: true }))) return offerSettings();
    await updatePreferences({ push: true });
    if ((await channelState('default'))?.shown === false) await offerSettings(openMessageSettings);
    if (await hasShifts()) await offerKeepingTime();
  });
  return (on: boolean) => (on ? turnOn() : updatePreferences({ push: false }));
}

/** What the switch for the sound does. It decides for the open app; while the app is closed, the phone's settings decide. */
export function useSoundSwitch() {
  const { preferences, updatePreferences } = useAppPreferences();
  return async (sound: boolean) => {
    await updatePreferences({ sound });
    const channel = preferences.push && (await channelState('default'));
    if (channel && channel.heard !== sound) await offerSound(sound);
  };
}
