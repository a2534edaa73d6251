import Bell from 'lucide-react-native/icons/bell';
import HelpCircle from 'lucide-react-native/icons/circle-question-mark';
import Globe from 'lucide-react-native/icons/globe';
import Info from 'lucide-react-native/icons/info';
import Lock from 'lucide-react-native/icons/lock';
import Moon from 'lucide-react-native/icons/moon';
import Shield from 'lucide-react-native/icons/shield';
import type { Texts } from '@/core/translations';
import type { Icon } from '@/ui/Button';
import type { Tone } from '@/ui/rows';

const section = (icon: Icon, tone: Tone, title: keyof Texts, subtitle: keyof Texts) => ({
  icon,
  tone,
  title,
  subtitle,
});

/** The pages behind "/settings/…", by their part of the address. */
export const SETTINGS_SECTIONS = {
  notifications: section(Bell, ['#FEF3C7', '#D97706'], 'notifications', 'notificationsSubtitle'),
  appearance: section(Moon, ['#EDE9FE', '#7C3AED'], 'appearance', 'appearanceSubtitle'),
  language: section(Globe, ['#E0F2FE', '#0369A1'], 'language', 'languageSubtitle'),
  privacy: section(Shield, ['#D1FAE5', '#059669'], 'privacy', 'privacySubtitle'),
  help: section(HelpCircle, ['#FFE4E6', '#E11D48'], 'help', 'helpSubtitle'),
  about: section(Info, ['#F1F5F9', '#475569'], 'about', 'aboutSubtitle'),
  'change-password': section(Lock, ['#EEF2FF', '#4338CA'], 'changePassword', 'passwordSubtitle'),
};

export type SettingsSection = keyof typeof SETTINGS_SECTIONS;

export const isSettingsSection = (value: unknown): value is SettingsSection =>
  typeof value === 'string' && Object.hasOwn(SETTINGS_SECTIONS, value);
