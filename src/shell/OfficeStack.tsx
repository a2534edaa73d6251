import { Redirect } from 'expo-router';
import type { ReactElement } from 'react';
import { useAuth } from '@/core/auth';
import { homeRoute } from '@/core/roles';
import { PlainStack } from '@/ui/PlainStack';
import { worksInOffice } from './RoleTabs';

type Admit = (role: string) => boolean;
/** Whoever else knows the address is led home. */
function Kept({ admit, children }: { admit: Admit; children: ReactElement }) {
  const { isAuthenticated, isInitializing, userDetails } = useAuth();
  if (!isAuthenticated && isInitializing) return null;
  const role = isAuthenticated ? userDetails?.role : undefined;
  return role && admit(role) ? children : <Redirect href={homeRoute(role)} />;
}

/** Screens that show and change everybody's record: for principals, administrators and staff alone. */
export const OfficeStack = () => (
  <Kept admit={worksInOffice}>
    <PlainStack />
  </Kept>
);

type ScreenLayout = { route: { name: string }; children: ReactElement };
const keepTo = (admit: Admit) => (routes: readonly string[]) => (screen: ScreenLayout) =>
  routes.includes(screen.route.name.split('/')[0] ?? '') ? (
    <Kept admit={admit}>{screen.children}</Kept>
  ) : (
    screen.children
  );

/** For a stack that is open to every role: these of its screens, or folders of screens, are for the office alone. */
export const keepToOffice = keepTo(worksInOffice);
export const keepToTeachersAndOffice = keepTo((role) => role === 'Teacher' || worksInOffice(role));
