import { router } from 'expo-router';
import { useAuth } from '@/core/auth';
import { homeRoute } from '@/core/roles';

/** To the screen before, or home from one that was opened by its address. */
export function useGoBack() {
  const { userDetails } = useAuth();
  return () => (router.canGoBack() ? router.back() : router.replace(homeRoute(userDetails?.role)));
}
