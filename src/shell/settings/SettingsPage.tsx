import { useIsFocused } from 'expo-router';
import { StatusBar } from 'expo-status-bar';
import ChevronLeft from 'lucide-react-native/icons/chevron-left';
import type { ReactNode } from 'react';
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useGoBack } from '@/common/headers/useGoBack';
import { useAppPreferences } from '@/core/preferences';
import { IconButton } from '@/ui/Button';
import { Line } from '@/ui/Card';
import { Page } from '@/ui/Page';
import { PageTitle } from '@/ui/PageTitle';
import { Palette, palettes } from '@/ui/palette';
import { Radius, Spacing } from '@/ui/tokens';

/** The frame of all settings screens: a bar with the title, and the page below it, light or dark as the person has chosen. */
export function SettingsPage({ title, children }: { title: string; children: ReactNode }) {
  const { colorScheme, preferences } = useAppPreferences();
  const { top } = useSafeAreaInsets();
  const focused = useIsFocused();
  const goBack = useGoBack();
  const colors = palettes[colorScheme];
  return (
    <Palette value={colors}>
      {/* Sets the status bar's colour only where this page touches it, and only while the page is in front. */}
      {focused && top > 0 ? <StatusBar style={colorScheme === 'dark' ? 'light' : 'dark'} /> : null}
      <Page
        gap="xl"
        header={
          <Line
            style={{
              minHeight: 58 + top,
              paddingTop: top,
              paddingHorizontal: Spacing.base,
              borderBottomWidth: 1,
              borderColor: colors.border,
              backgroundColor: colors.surface,
            }}
          >
            <IconButton
              label="Go back"
              icon={ChevronLeft}
              color={colors.text}
              onPress={goBack}
              style={{ width: 40, height: 40, borderRadius: Radius.md, backgroundColor: colors.surfaceAlt }}
            />
            <PageTitle language={preferences.language} size="lg" bold centred lines={2} style={{ flex: 1 }}>
              {title}
            </PageTitle>
            <View style={{ width: 40 }} />
          </Line>
        }
      >
        {children}
      </Page>
    </Palette>
  );
}
