import { router, useFocusEffect } from 'expo-router';
import type { ReactNode } from 'react';
import { useAuth } from './auth';
import { homeRoute } from './roles';

/** Leads whoever is signed in home, which may lie below this screen already. */
export function WayHome() {
  const home = homeRoute(useAuth().userDetails?.role);
  useFocusEffect(() => router.dismissTo(home));
  return null;
}

type KeptProps = { admit: (role: string) => boolean; children: ReactNode };

/** Screens for some roles. Everybody else who is signed in is led home; for nobody at all the app's own door is there. */
export function Kept({ admit, children }: KeptProps) {
  const { isAuthenticated, userDetails } = useAuth();
  if (!isAuthenticated) return null;
  return admit(userDetails?.role ?? '') ? children : <WayHome />;
}
