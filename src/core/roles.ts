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

/** The folder of routes where each role is at home. */
export const ROLE_HOME_ROUTES = {
  Student: '/(tabs)',
  Teacher: '/(TeacherTabs)',
  Staff: '/(StaffTabs)',
  Parent: '/(ParentTabs)',
  Admin: '/(adminTabs)',
  Principal: '/(PrincipalTabs)',
  Management: '/(ManagementTabs)',
} as const satisfies Record<RoleKey, string>;

/** Whom each home lets in, by the role as the server wrote it: only administrators are known in other capitals too. */
export const admits: Record<RoleKey, (role: string) => boolean> = {
  Student: (role) => role === 'Student',
  Teacher: (role) => role === 'Teacher',
  Staff: (role) => role === 'Staff' || isAdministrator(role),
  Parent: () => true,
  Admin: isAnyAdministrator,
  Principal: (role) => role === 'Principal',
  Management: (role) => role === 'Management',
};

/** Where whoever is signed in belongs. Without a home it is the login, which says why. */
export function homeRoute(role: string | null | undefined) {
  const home = roleKey(role);
  return admits[home](role ?? '') ? ROLE_HOME_ROUTES[home] : '/auth/login';
}
export const hasHome = (role: string | null | undefined) => homeRoute(role) !== '/auth/login';
