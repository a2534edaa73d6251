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

/** The app's name for a role text of the server, such as "Admin" for "administrator". An unknown text stays as it is. */
export const normalizeRoleValue = (role: string | null | undefined): UserRole | string =>
  NAMES.get(key(role)) ?? role ?? '';

/** The colour set whose name is exactly the server's role text, or else the students'. */
export function colorsNamed(role: string | null | undefined): RoleKey {
  const name = role === 'Parents' ? 'Parent' : (role ?? '');
  return Object.hasOwn(RoleColors, name) ? (name as RoleKey) : 'Student';
}

/** The colour set of a role text, however the server writes it. */
export const roleKey = (role: string | null | undefined) =>
  colorsNamed(key(role) === 'superadmin' ? 'Admin' : normalizeRoleValue(role));

const ADMINISTRATORS = ['Admin', 'superAdmin', 'Administrator'];
/** Whether a role is an administrator's. Capitals must be as the server writes them. */
export const isAdministrator = (role: string | null | undefined) => ADMINISTRATORS.includes(role ?? '');
/** Whether a role is an administrator's, in any capitals. */
export const isAnyAdministrator = (role: string) =>
  ADMINISTRATORS.some((one) => one.toLowerCase() === role.toLowerCase());

/** Who may add events to the calendar: "admin" and "principal", but not "administrator" and "superAdmin". */
export const mayAddEvents = (role: string | null | undefined) => ['admin', 'principal'].includes(key(role));

/** The folder of routes with the home and the tabs of each role. */
export const ROLE_HOME_ROUTES = {
  Student: '/(tabs)',
  Teacher: '/(TeacherTabs)',
  Staff: '/(StaffTabs)',
  Parent: '/(ParentTabs)',
  Admin: '/(adminTabs)',
  Principal: '/(PrincipalTabs)',
  Management: '/(ManagementTabs)',
} as const satisfies Record<RoleKey, string>;

/** Which roles each home lets in, as the server writes them. Only the administrators' home accepts other capitals. */
export const admits: Record<RoleKey, (role: string) => boolean> = {
  Student: (role) => role === 'Student',
  Teacher: (role) => role === 'Teacher',
  Staff: (role) => role === 'Staff' || isAdministrator(role),
  Parent: () => true,
  Admin: isAnyAdministrator,
  Principal: (role) => role === 'Principal',
  Management: (role) => role === 'Management',
};

/** The home of a role. An unknown role has none and stays at the login, which says why. */
export function homeRoute(role: string | null | undefined) {
  const home = roleKey(role);
  return admits[home](role ?? '') ? ROLE_HOME_ROUTES[home] : '/auth/login';
}
export const hasHome = (role: string | null | undefined) => homeRoute(role) !== '/auth/login';
