import { Redirect } from 'expo-router';
import { useAuth } from '@/core/auth';
import { homeRoute } from '@/core/roles';
import { PlainStack } from '@/ui/PlainStack';
import { worksInOffice } from './RoleTabs';

/** Screens that show and change everybody's record: for principals, administrators and staff alone, whoever knows their address. */
export function OfficeStack() {
  const { isAuthenticated, isInitializing, userDetails } = useAuth();
  if (!isAuthenticated && isInitializing) return null;
  const role = isAuthenticated ? userDetails?.role : undefined;
  return role && worksInOffice(role) ? <PlainStack /> : <Redirect href={homeRoute(role)} />;
}
