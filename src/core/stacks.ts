import type { RoleKey } from '@/ui/tokens';
import { ROLE_HOME_ROUTES, roleKey } from './roles';

/** The folder of routes that each role opens over its tabs. */
export const stacks: Record<RoleKey, string> = {
  Student: '(mainScreen)',
  Parent: '(parentScreen)',
  Teacher: '(teacherScreen)',
  Staff: '(staffScreen)',
  Principal: '(principalScreen)',
  Admin: '(adminScreen)',
  Management: '(managementScreen)',
};

/** More folders, for all who work in the office. */
const modules = ['(studentModule)', '(teacherModule)', '(staffModule)', '(attendanceModule)', '(examinationModule)'];
const office: readonly RoleKey[] = ['Principal', 'Staff', 'Admin'];

type Loan = readonly [from: RoleKey, to: readonly RoleKey[], screens?: readonly string[]];
const everybody = Object.keys(stacks) as RoleKey[];

/** A screen of a stack, or a folder of them, is its role's own. These are lent to others too; without names it is the whole stack. */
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
  // Whose tabs are open to administrators as well.
  ['Staff', ['Admin']],
];

/** In whose stacks somebody may open a screen of that name: first in that of the own role. */
export function ownersOf(screen: string, role: string | null | undefined): RoleKey[] {
  const mine = roleKey(role);
  const lenders = loans.filter(([, to, screens]) => to.includes(mine) && (screens?.includes(screen) ?? true));
  return [mine, ...lenders.map(([from]) => from)];
}

/** The folders in which an address without its folder is looked up: the own ones come before those that are lent. */
export function foldersOf(screen: string, role: string) {
  const [mine, ...lenders] = ownersOf(screen, role).map((owner) => stacks[owner]);
  return [
    ROLE_HOME_ROUTES[roleKey(role)].slice(1),
    mine,
    ...(office.includes(roleKey(role)) ? modules : []),
    ...lenders,
  ];
}
