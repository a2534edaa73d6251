import { RoleColors, type RoleKey } from '@/ui/tokens';

export type UserRole = 'Student' | 'Parents' | 'Teacher' | 'Staff' | 'Principal' | 'Admin' | 'Management';

const NAMES = new Map<string, UserRole>([
  ['student', 'Student'],
  ['parent', 'Parents'],
  ['parents', 'Parents'],
  ['teacher', 'Teacher'],
  ['staff', 'Staff'],
  ['principal', 'Principal'],
  ['admin', 'Admin'],
  ['administrator', 'Admin'],
  ['management', 'Management'],
]);

const key = (role: string | null | undefined) => role?.trim().toLowerCase() ?? '';

/** The app's word for the server's role text; a text it doesn't know stays as it is. */
export const normalizeRoleValue = (role: string | null | undefined): UserRole | string =>
  NAMES.get(key(role)) ?? role ?? '';

/** Where each role lands after a sign-in; looked up with the normalised role. */
export const ROLE_HOME_ROUTES = {
  Student: '/(tabs)',
  Teacher: '/(TeacherTabs)',
  Staff: '/(StaffTabs)',
  Parents: '/(ParentTabs)',
  Admin: '/(adminTabs)',
  superAdmin: '/(adminTabs)',
  Administrator: '/(adminTabs)',
  Principal: '/(PrincipalTabs)',
  Management: '/(ManagementTabs)',
} as const;

export function homeRoute(role: string | null | undefined) {
  const name = normalizeRoleValue(role);
  return Object.hasOwn(ROLE_HOME_ROUTES, name) ? ROLE_HOME_ROUTES[name as keyof typeof ROLE_HOME_ROUTES] : '/(tabs)';
}

/** The colour set that bears the role's name as the server wrote it. Without one it is the students'. */
export function colorsNamed(role: string | null | undefined): RoleKey {
  const name = role === 'Parents' ? 'Parent' : (role ?? '');
  return Object.hasOwn(RoleColors, name) ? (name as RoleKey) : 'Student';
}

/** The colour set of a role text, however the server writes it. */
export const roleKey = (role: string | null | undefined) =>
  colorsNamed(key(role) === 'superadmin' ? 'Admin' : normalizeRoleValue(role));

const ADMINISTRATORS = ['Admin', 'superAdmin', 'Administrator'];
/** In the server's own spelling. */
export const isAdministrator = (role: string | null | undefined) => ADMINISTRATORS.includes(role ?? '');
/** Also in other capitals. */
export const isAnyAdministrator = (role: string) =>
  ADMINISTRATORS.some((one) => one.toLowerCase() === role.toLowerCase());

/** Principals and administrators add events to the calendar; the long and the super form of the role don't. */
export const mayAddEvents = (role: string | null | undefined) => ['admin', 'principal'].includes(key(role));
