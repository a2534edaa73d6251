import { router } from 'expo-router';
import { NavigationContext } from 'expo-router/build/react-navigation/core/NavigationContext';
import { useContext } from 'react';
import { useAuth } from '@/core/auth';
import { homeRoute } from '@/core/roles';

/** To the screen before, or home from one that was opened by its address. Whoever has left the screen meanwhile stays where they are. */
export function useGoBack() {
  const navigation = useContext(NavigationContext);
  const { userDetails } = useAuth();
  return () => {
    if (navigation?.isFocused() === false) return;
    if (router.canGoBack()) router.back();
    else router.replace(homeRoute(userDetails?.role));
  };
}
