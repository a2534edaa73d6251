import { Redirect, useLocalSearchParams } from 'expo-router';
import type { ComponentType } from 'react';
import { Text, View } from 'react-native';
import { useTexts } from '@/core/translations';
import { Card } from '@/ui/Card';
import { usePalette } from '@/ui/palette';
import { IconSquare } from '@/ui/rows';
import { FontSize, FontWeight, Spacing } from '@/ui/tokens';
import { PasswordForm } from './PasswordForm';
import { About, Appearance, Help, Language, Notifications, Privacy } from './pages';
import { SettingsPage } from './SettingsPage';
import { isSettingsSection, SETTINGS_SECTIONS, type SettingsSection } from './sections';

const PAGES: Record<SettingsSection, ComponentType> = {
  notifications: Notifications,
  appearance: Appearance,
  language: Language,
  privacy: Privacy,
  help: Help,
  about: About,
  'change-password': PasswordForm,
};

export function SettingsDetailRoute() {
  const { section } = useLocalSearchParams();
  return isSettingsSection(section) ? <SettingsDetailScreen section={section} /> : <Redirect href="/(splash)" />;
}

export function SettingsDetailScreen({ section }: { section: SettingsSection }) {
  const texts = useTexts();
  const Page = PAGES[section];
  return (
    <SettingsPage title={texts[SETTINGS_SECTIONS[section].title]}>
      <Hero section={section} />
      <Page />
    </SettingsPage>
  );
}

/** Says what the page is for. */
function Hero({ section }: { section: SettingsSection }) {
  const texts = useTexts();
  const colors = usePalette();
  const { icon, tone, title, subtitle } = SETTINGS_SECTIONS[section];
  return (
    <Card framed style={{ flexDirection: 'row', alignItems: 'center', gap: Spacing.base, padding: Spacing.base }}>
      <IconSquare icon={icon} tone={tone} size={48} />
      <View style={{ flex: 1, gap: 2 }}>
        <Text style={{ fontSize: FontSize.lg, fontWeight: FontWeight.bold, color: colors.text }}>{texts[title]}</Text>
        <Text style={{ fontSize: FontSize.base, lineHeight: 20, color: colors.secondaryText }}>{texts[subtitle]}</Text>
      </View>
    </Card>
  );
}
