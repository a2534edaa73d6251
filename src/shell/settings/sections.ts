/*
 * Maps each settings page to its icon, tone and translation keys, and derives from that one table
 * both the type of a valid page name and the check for it. An entry added to the table is
 * therefore accepted by both.
 */
import Bell from 'lucide-react-native/icons/bell';
import HelpCircle from 'lucide-react-native/icons/circle-question-mark';
import Globe from 'lucide-react-native/icons/globe';
import Info from 'lucide-react-native/icons/info';
import Lock from 'lucide-react-native/icons/lock';
import Moon from 'lucide-react-native/icons/moon';
import Shield from 'lucide-react-native/icons/shield';
import type { Texts } from '@/core/translations';
import type { Icon } from '@/ui/Button';
import type { IconTone } from '@/ui/IconRows';

const section = (icon: Icon, tone: IconTone, title: keyof Texts, subtitle: keyof Texts) => ({
  icon,
  tone,
  title,
  subtitle,
});

/** The pages of the settings, by the last part of their address "/settings/…". */
export const SETTINGS_SECTIONS = {
  notifications: section(Bell, 'amber', 'notifications', 'notificationsSubtitle'),
  appearance: section(Moon, 'violet', 'appearance', 'appearanceSubtitle'),
  language: section(Globe, 'sky', 'language', 'languageSubtitle'),
  privacy: section(Shield, 'emerald', 'privacy', 'privacySubtitle'),
  help: section(HelpCircle, 'rose', 'help', 'helpSubtitle'),
  about: section(Info, 'slate', 'about', 'aboutSubtitle'),
  'change-password': section(Lock, 'indigo', 'changePassword', 'passwordSubtitle'),
};

/**
 * Follows the keys of the table, so it includes the hyphenated 'change-password'.
 */
export type SettingsSection = keyof typeof SETTINGS_SECTIONS;

/**
 * Looks at own keys only: "toString" would pass an `in` check through the prototype. The typeof
 * test refuses arrays such as ['help'], which would otherwise turn into a valid key.
 */
export const isSettingsSection = (value: unknown): value is SettingsSection =>
  typeof value === 'string' && Object.hasOwn(SETTINGS_SECTIONS, value);
