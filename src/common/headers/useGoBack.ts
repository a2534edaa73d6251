import { router } from 'expo-router';
import { useContext } from 'react';
import { useAuth } from '@/core/auth';
import { homeRoute } from '@/core/roles';
import { NavigationContext } from '@/platform/router';
import { useIsHere } from '@/ui/useIsHere';

/**
 * Leads back to the previous screen. If the screen was opened by its address, there is none, and it leads home. Does nothing when the
 * person has left the screen meanwhile.
 */
export function useGoBack() {
  const navigation = useContext(NavigationContext);
  const { userDetails } = useAuth();
  // After a step back in a browser the router may report the screen that was left as focused, so `isFocused` alone is not enough.
  const isHere = useIsHere();
  return () => {
    if (!isHere.current || navigation?.isFocused() === false) return;
    if (router.canGoBack()) router.back();
    else router.replace(homeRoute(userDetails?.role));
  };
}
