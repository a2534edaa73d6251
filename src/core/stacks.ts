import type { RoleKey } from '@/ui/tokens';
import { ROLE_HOME_ROUTES, roleKey } from './roles';

/** The folder with the screens that each role opens over its tabs. */
export const stacks: Record<RoleKey, string> = {
  Student: '(mainScreen)',
  Parent: '(parentScreen)',
  Teacher: '(teacherScreen)',
  Staff: '(staffScreen)',
  Principal: '(principalScreen)',
  Admin: '(adminScreen)',
  Management: '(managementScreen)',
};

/** More folders of routes, which are open to all roles in `office`. */
const modules = ['(studentModule)', '(teacherModule)', '(staffModule)', '(attendanceModule)', '(examinationModule)'];
const office: readonly RoleKey[] = ['Principal', 'Staff', 'Admin'];

type Loan = readonly [from: RoleKey, to: readonly RoleKey[], screens?: readonly string[]];
const everybody = Object.keys(stacks) as RoleKey[];

/** Screens of one role's stack that other roles may open too. If no screens are named, it is the whole stack. */
export const loans: readonly Loan[] = [
  ['Student', everybody, ['notices', 'privacyPolicy']],
  ['Student', ['Parent'], ['homework']],
  ['Teacher', ['Staff', 'Admin'], ['addResult']],
  ['Principal', ['Admin'], ['leaveNotes']],
  [
    'Principal',
    ['Staff', 'Admin'],
    [
      'studentList',
      'teacherList',
      'staffList',
      'studentAttendance',
      'teacherAttendance',
      'staffAttendance',
      'classTeacherWise',
      'proxyClasses',
    ],
  ],
  ['Admin', ['Principal', 'Staff'], ['examRoutine']],
  // Administrators may use the staff's tabs, so they need every screen that opens from there.
  ['Staff', ['Admin']],
];

/** The roles in whose stacks a person may open the screen: first their own role, then the roles that share it with them. */
export function ownersOf(screen: string, role: string | null | undefined): RoleKey[] {
  const mine = roleKey(role);
  const lenders = loans.filter(([, to, screens]) => to.includes(mine) && (screens?.includes(screen) ?? true));
  return [mine, ...lenders.map(([from]) => from)];
}

/** Where to look up an address without a folder, such as "/notices": first in the person's own folders, then in those of other roles. */
export function foldersOf(screen: string, role: string) {
  const [mine, ...lenders] = ownersOf(screen, role).map((owner) => stacks[owner]);
  return [
    ROLE_HOME_ROUTES[roleKey(role)].slice(1),
    mine,
    ...(office.includes(roleKey(role)) ? modules : []),
    ...lenders,
  ];
}
