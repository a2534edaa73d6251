import { ApolloProvider } from '@apollo/client/react';
import { DarkTheme, DefaultTheme, Stack, ThemeProvider, useSegments } from 'expo-router';
import { StatusBar } from 'expo-status-bar';
import { useEffect, useState } from 'react';
import { StyleSheet, useColorScheme, View } from 'react-native';
import { DataOwner, Waiting } from '@/data/ask';
import { useSignInNumber } from '@/data/signIn';
import { loadFonts } from '@/platform/font';
import { setPresentationRule } from '@/platform/notifications';
import { hideSplash, keepSplash } from '@/platform/splash';
import { tabTaken } from '@/platform/tab';
import { Button } from '@/ui/Button';
import { DialogHost } from '@/ui/DialogHost';
import { ErrorScreen } from '@/ui/ErrorScreen';
import { ToastHost, toastConfig } from '@/ui/toast';
import { Colors } from '@/ui/tokens';
import { AuthProvider, useAuth } from './auth';
import { Banner, BelowBanner, OfflineBanner } from './Banner';
import { restorePersistedCache } from './cache';
import { client, forceClearClientCache } from './client';
import { presentNotificationByPreferences } from './notifications';
import { isPublic, KeepPlace, startAgainAt } from './place';
import { AppPreferencesProvider, useAppPreferences } from './preferences';
import { NetworkProvider, RefreshProvider } from './refresh';
import { FeatureAccessGuard } from './schoolFeatures';
import { useStartUp } from './startUp';
import { UpdateNotification } from './UpdateNotification';
import { handleLater, handleUpdate } from './updates';
import { YearProvider } from './years';

keepSplash();
setPresentationRule(presentNotificationByPreferences);

// This work begins before the first component is drawn. The app also starts if a part of it fails.
const prepared = Promise.allSettled([
  tabTaken,
  restorePersistedCache(),
  loadFonts({ SpaceMono: require('@expo-google-fonts/space-mono/400Regular/SpaceMono_400Regular.ttf') }),
]);
let isPrepared = false;
prepared.then(() => {
  isPrepared = true;
});

/** The options of all screens. A `Stack.Screen` for each would change the order of the routes, and everything would be drawn twice. */
const screenOptions = ({ route }: { route: { name: string } }) =>
  ({ headerShown: false, animation: ['landing', 'auth'].includes(route.name) ? 'fade' : 'default' }) as const;

/** Stands in place of a screen that crashed. "Try Again" first clears the saved data, which may hold what the screen could not draw. */
export const ErrorBoundary = ({ retry }: { retry: () => Promise<void> }) => (
  <ErrorScreen onRetry={() => forceClearClientCache().then(retry)} />
);

/**
 * Covers the screens as long as nobody is signed in. It shows a spinner while the stored sign-in is checked, and leads to the login if
 * there is none. If a browser can't check the sign-in, the person is asked to try again or to sign out.
 */
function Doorkeeper() {
  const { isAuthenticated, isInitializing, isUnchecked, checkAgain, logout } = useAuth();
  const place: string[] = useSegments();
  const outside = !isAuthenticated && !isPublic(place) && place[0] !== '+not-found';
  const turnedAway = outside && !isInitializing;
  useEffect(() => {
    if (turnedAway) startAgainAt('/auth/login');
  }, [turnedAway]);
  if (!outside && !isUnchecked) return null;
  return (
    <View style={{ ...StyleSheet.absoluteFill, backgroundColor: Colors.background }}>
      {isUnchecked ? (
        <ErrorScreen
          title="Your sign-in could not be checked"
          text="The school can't be reached right now. Please try again in a moment, or sign out before somebody else uses this browser."
          onRetry={checkAgain}
        >
          <Button label="Sign Out" look="plain" onPress={logout} />
        </ErrorScreen>
      ) : (
        <Waiting />
      )}
    </View>
  );
}

export function RootLayout() {
  return (
    <AppPreferencesProvider>
      <RootApp />
    </AppPreferencesProvider>
  );
}

/** Draws nothing until the font and the saved data are loaded, or have failed to load. Until then the splash stays. */
export function RootApp() {
  const [ready, setReady] = useState(() => isPrepared);
  const { colorScheme, hydrated } = useAppPreferences();
  const device = useColorScheme();
  const owner = useSignInNumber();
  const update = useStartUp();

  useEffect(() => {
    prepared.then(() => setReady(true));
  }, []);
  useEffect(() => {
    if (ready) hideSplash();
  }, [ready]);

  if (!ready) return null;
  return (
    <View style={{ flex: 1 }}>
      <ThemeProvider value={(hydrated ? colorScheme : device) === 'dark' ? DarkTheme : DefaultTheme}>
        <ApolloProvider client={client}>
          <DataOwner value={owner}>
            <NetworkProvider>
              <AuthProvider>
                <YearProvider>
                  <RefreshProvider>
                    <KeepPlace />
                    {/* Some screens have their own status bar. The one that is mounted last counts, so this one comes before them. */}
                    <StatusBar style="auto" />
                    <FeatureAccessGuard>
                      <BelowBanner>
                        <Stack screenOptions={screenOptions} unstable_screenErrorBoundary={ErrorBoundary} />
                      </BelowBanner>
                    </FeatureAccessGuard>
                    <Doorkeeper />
                    <Banner />
                    <OfflineBanner />
                    <ToastHost config={toastConfig} />
                    <DialogHost />
                    <UpdateNotification
                      visible={update.visible}
                      onUpdate={() => {
                        update.hide();
                        handleUpdate();
                      }}
                      onLater={() => {
                        update.hide();
                        handleLater();
                      }}
                    />
                  </RefreshProvider>
                </YearProvider>
              </AuthProvider>
            </NetworkProvider>
          </DataOwner>
        </ApolloProvider>
      </ThemeProvider>
    </View>
  );
}
