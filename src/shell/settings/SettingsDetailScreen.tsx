/*
 * Shows one settings section, chosen by the `section` parameter of the route. The parameter is
 * checked first, and an unknown one redirects to the splash route. A known one picks both the
 * texts and icon at the top and the component below them.
 */
import { Redirect, useLocalSearchParams } from 'expo-router';
import type { ComponentType } from 'react';
import { PasswordForm } from '@/common/PasswordForm';
import { useTexts } from '@/core/translations';
import { Card, Column, Line } from '@/ui/Card';
import { IconSquare } from '@/ui/IconRows';
import { Words } from '@/ui/Words';
import { About, Appearance, Help, Language, Notifications, Privacy } from './pages';
import { SettingsPage } from './SettingsPage';
import { isSettingsSection, SETTINGS_SECTIONS, type SettingsSection } from './sections';

/**
 * The `Record` type demands a page for each section, so adding a section without one fails the
 * type check. The pages are rendered without props and must get what they need from hooks.
 */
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
  // The parameter comes from the address and can be missing or a list, so it must pass
  // `isSettingsSection` before it may index the tables.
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

/** The icon, title and description at the top of the page. */
function Hero({ section }: { section: SettingsSection }) {
  const texts = useTexts();
  const { icon, tone, title, subtitle } = SETTINGS_SECTIONS[section];
  return (
    <Card framed>
      <Line gap="base">
        <IconSquare icon={icon} tone={tone} size={48} />
        <Column>
          <Words size="lg" bold>
            {texts[title]}
          </Words>
          <Words quiet style={{ lineHeight: 20 }}>
            {texts[subtitle]}
          </Words>
        </Column>
      </Line>
    </Card>
  );
}
