import { Redirect } from 'expo-router';
import type { ReactElement } from 'react';
import { useAuth } from '@/core/auth';
import { homeRoute } from '@/core/roles';
import { ownersOf } from '@/core/stacks';
import { PlainStack } from '@/ui/PlainStack';
import type { RoleKey } from '@/ui/tokens';
import { worksInOffice } from './RoleTabs';

type Admit = (role: string) => boolean;
/** Whoever else knows the address is led home. For nobody at all the app's own door is there. */
function Kept({ admit, children }: { admit: Admit; children: ReactElement }) {
  const { isAuthenticated, userDetails } = useAuth();
  if (!isAuthenticated) return null;
  const role = userDetails?.role ?? '';
  return admit(role) ? children : <Redirect href={homeRoute(role)} />;
}

/** Screens that show and change everybody's record: for principals, administrators and staff alone. */
export const OfficeStack = () => (
  <Kept admit={worksInOffice}>
    <PlainStack />
  </Kept>
);

type ScreenLayout = { route: { name: string }; children: ReactElement };
/** Around the screens of a role's stack: each is for that role, and for whom it is lent to. */
export const keepFor =
  (owner: RoleKey) =>
  ({ route, children }: ScreenLayout) => (
    <Kept admit={(role) => ownersOf(route.name.split('/')[0] ?? '', role).includes(owner)}>{children}</Kept>
  );
