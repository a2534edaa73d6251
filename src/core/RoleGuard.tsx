import { router, useFocusEffect } from 'expo-router';
import type { ReactNode } from 'react';
import { useAuth } from './auth';
import { homeRoute } from './roles';

/** Leads the signed-in person home, which may be a step back, since the home often lies below this screen. */
export function WayHome() {
  const home = homeRoute(useAuth().userDetails?.role);
  useFocusEffect(() => router.dismissTo(home));
  return null;
}

type RoleGuardProps = { admit: (role: string) => boolean; children: ReactNode };

/** Shows screens to some roles only, and leads other people home. If nobody is signed in, `Doorkeeper` leads to the login. */
export function RoleGuard({ admit, children }: RoleGuardProps) {
  const { isAuthenticated, userDetails } = useAuth();
  if (!isAuthenticated) return null;
  return admit(userDetails?.role ?? '') ? children : <WayHome />;
}
