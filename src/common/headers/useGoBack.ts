import { router } from 'expo-router';
import { useContext } from 'react';
import { useAuth } from '@/core/auth';
import { homeRoute } from '@/core/roles';
import { NavigationContext } from '@/platform/router';
import { useIsHere } from '@/ui/useIsHere';

/** To the screen before, or home from one that was opened by its address. Whoever has left the screen meanwhile stays where they are. */
export function useGoBack() {
  const navigation = useContext(NavigationContext);
  const { userDetails } = useAuth();
  // After a step back in a browser the next screen takes the name of the one that was left, which then passes for focused.
  const isHere = useIsHere();
  return () => {
    if (!isHere.current || navigation?.isFocused() === false) return;
    if (router.canGoBack()) router.back();
    else router.replace(homeRoute(userDetails?.role));
  };
}
