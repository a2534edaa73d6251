/*
 * Compares the tables of routes in the app with the screen files on disk and with the rules on who
 * may open what. The addresses of the screens are worked out from file names, so no screen has to
 * be rendered. Headers and lent screens are checked against these addresses, and the rows of
 * tiles, menus and search against the stacks of each role.
 */
import { globSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import type { Route } from '@/common/openRoute';
import { homeRoute } from '@/core/roles';
import { loans, ownersOf, stacks } from '@/core/stacks';
import type { RoleKey } from '@/ui/tokens';
import { getFeatureCatalog } from './featureCatalog';
import { ADMIN_MENU_ITEMS } from './home/tiles/admin';
import { MANAGEMENT_HOME_TILES } from './home/tiles/management';
import { PARENT_HOME_TILES } from './home/tiles/parent';
import { PRINCIPAL_HOME_TILES } from './home/tiles/principal';
import { STAFF_HOME_TILES } from './home/tiles/staff';
import { EXPLORE_TILES, STUDENT_HOME_TILES } from './home/tiles/student';
import { TEACHER_HOME_TILES } from './home/tiles/teacher';
import { adminMenu } from './menus/AdminMenuScreen';
import { managementMenu } from './menus/ManagementMenuTab';
import { parentMenu } from './menus/ParentMenuScreen';
import { principalMenu } from './menus/PrincipalMenuScreen';
import { staffMenu } from './menus/StaffMenuScreen';
import { studentMenu, studentMenuTiles } from './menus/StudentMenuScreen';
import { teacherMenu } from './menus/TeacherMenuScreen';
import { worksInOffice } from './OfficeStack';
import { stackHeaders } from './RoleStack';

/**
 * The folder above this one; the patterns and the results of `files` are relative to it.
 */
const source = join(__dirname, '..');
const files = (pattern: string) => globSync(pattern, { cwd: source }).filter((file) => !/\.test\.|_layout/.test(file));
const text = (file: string) => readFileSync(join(source, file), 'utf8');

/** The address of every screen, with its folder in brackets. */
const routes = files('routes/**/*.tsx').map((file) => file.replace(/^routes|(\/index)?\.tsx$/g, ''));

test('screens are opened only by openRoute, which keeps names out of addresses', () => {
  const opening = files('{calendar,common,shell,features}/**/*.{ts,tsx}').filter((file) =>
    /router\.(push|navigate|setParams)\(|<Link href/.test(text(file)),
  );
  expect(opening).toEqual(['common/openRoute.ts']);
});

test('every header belongs to a screen or to a folder of screens, and every lent screen exists', () => {
  // Builds addresses in the same form as `routes`: the folder of the role's stack, then the name
  // of the screen.
  const inStack = (role: string, names: readonly string[]) =>
    names.map((name) => `/${stacks[role as RoleKey]}/${name}`);
  // A loan may leave out its list of screens; the default of [] then adds nothing to check.
  const named = [
    ...Object.entries(stackHeaders).flatMap(([role, titles]) => inStack(role, Object.keys(titles))),
    ...loans.flatMap(([from, , screens = []]) => inStack(from, screens)),
  ];
  // The slash at the end matters: without it, a folder "fee" would be found in "fees/list".
  const isFolder = (route: string) => routes.some((one) => one.startsWith(`${route}/`));
  // Compares a list with [] instead of counting, so that a failure prints the addresses that lead
  // nowhere.
  expect(named.filter((route) => !routes.includes(route) && !isFolder(route))).toEqual([]);
});

/**
 * A table of tiles or rows is checked only if it is listed here under its role. Admin and
 * superAdmin share the same tables but are tested apart, since their rights are looked up by role.
 */
const rows: Record<string, readonly { route: Route }[]> = {
  Student: [...STUDENT_HOME_TILES, ...EXPLORE_TILES, ...studentMenuTiles, ...studentMenu],
  Parents: [...PARENT_HOME_TILES, ...parentMenu],
  Teacher: [...TEACHER_HOME_TILES, ...teacherMenu],
  Staff: [...STAFF_HOME_TILES, ...staffMenu],
  Principal: [...PRINCIPAL_HOME_TILES, ...principalMenu],
  Admin: [...ADMIN_MENU_ITEMS, ...adminMenu],
  superAdmin: [...ADMIN_MENU_ITEMS, ...adminMenu],
  Management: [...MANAGEMENT_HOME_TILES, ...managementMenu],
};
test.each(Object.entries(rows))(
  'the home, the menu and the search of the role %s lead to screens that it may open',
  (role, own) => {
    const mayOpen = ({ route }: { route: Route }) => {
      // '/(mainScreen)/privacyPolicy?x=1' splits into '', '(mainScreen)', 'privacyPolicy' and
      // 'x=1'. The empty first piece is dropped, so a route needs its leading slash here, and the
      // query plays no part.
      const [, group = '', screen = ''] = route.split(/[/?]/);
      if (group.endsWith('Module)')) return worksInOffice(role);
      // Either the group is the role's own home, or one of the owners of the screen for this role
      // has its stack in that very group.
      return `/${group}` === homeRoute(role) || ownersOf(screen, role).some((owner) => stacks[owner] === group);
    };
    expect([...own, ...getFeatureCatalog(role)].filter((row) => !mayOpen(row))).toEqual([]);
  },
);
