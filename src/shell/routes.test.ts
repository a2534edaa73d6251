import { globSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { keptScreens, stackHeaders } from './RoleStack';

const source = join(__dirname, '..');
const files = (pattern: string) => globSync(pattern, { cwd: source }).filter((file) => !/\.test\.|_layout/.test(file));
/** Whatever stands for an id in a route or in the text that names one. */
const plain = (route: string) => route.replace(/\[[^\]]*\]|\$\{[^}]*\}/g, '*').replace(/\?.*/, '');

/** Every address that the route tree answers, with its groups. */
const routes = files('routes/**/*.tsx').map((file) => plain(file.replace(/^routes|(\/index)?\.tsx$/g, '')));
const known = new Set(routes);

const stacks = {
  Student: '(mainScreen)',
  Parent: '(parentScreen)',
  Teacher: '(teacherScreen)',
  Principal: '(principalScreen)',
  Staff: '(staffScreen)',
  Admin: '(adminScreen)',
  Management: '(managementScreen)',
};

test('whatever names a screen names one that exists', () => {
  const named = files('{core,calendar,signin,shell,features}/**/*.{ts,tsx}').flatMap((file) =>
    [...readFileSync(join(source, file), 'utf8').matchAll(/(['"`])\/?(\(\w+\)[^'"`\s]*)\1/g)].map(
      ([, , route = '']) => `/${plain(route)}`,
    ),
  );
  expect(named.length).toBeGreaterThan(150);
  expect([...new Set(named)].filter((route) => !known.has(route))).toEqual([]);
});

test('every title stands over a screen, or over a folder of them, and every kept screen exists', () => {
  const inStack = (role: string, names: string[]) =>
    names.map((name) => `/${stacks[role as keyof typeof stacks]}/${name}`);
  const titled = [
    ...Object.entries(stackHeaders).flatMap(([role, titles]) => inStack(role, Object.keys(titles))),
    ...Object.entries(keptScreens).flatMap(([role, names]) => inStack(role, names)),
  ];
  const isFolder = (route: string) => routes.some((one) => one.startsWith(`${route}/`));
  expect(titled.filter((route) => !known.has(route) && !isFolder(route))).toEqual([]);
});
