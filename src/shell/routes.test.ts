import { existsSync, globSync, readFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { homeRoute } from '@/core/roles';
import { loans, ownersOf, stacks } from '@/core/stacks';
import type { RoleKey } from '@/ui/tokens';
import { getFeatureCatalog } from './featureCatalog';
import { worksInOffice } from './OfficeStack';
import { stackHeaders } from './RoleStack';

const source = join(__dirname, '..');
const files = (pattern: string) => globSync(pattern, { cwd: source }).filter((file) => !/\.test\.|_layout/.test(file));
const text = (file: string) => readFileSync(join(source, file), 'utf8');
/** Replaces "[id]" by "*" and drops parameters, so that a link in the code can be compared with the routes. */
const plain = (route: string) => route.replace(/\[[^\]]*\]/g, '*').replace(/\?[\w=]*$/, '');
const linksIn = (code: string) =>
  [...code.matchAll(/['"`]\/?(\(\w+\)(?:\$\{[^}]*\}|[^'"`\s])*)['"`]/g)].map(([, route = '']) => `/${plain(route)}`);

/** The file of every route, by its address with groups. */
const routes = new Map(
  files('routes/**/*.tsx').map((file) => [plain(file.replace(/^routes|(\/index)?\.tsx$/g, '')), file]),
);

test('screens are opened only by openRoute, which keeps names out of addresses', () => {
  const opening = files('{calendar,common,shell,features}/**/*.{ts,tsx}').filter((file) =>
    /router\.(push|navigate|setParams)\(|<Link href/.test(text(file)),
  );
  expect(opening).toEqual(['common/openRoute.ts']);
});

test('every header belongs to a screen or to a folder of screens, and every lent screen exists', () => {
  const inStack = (role: string, names: readonly string[]) =>
    names.map((name) => `/${stacks[role as RoleKey]}/${name}`);
  const named = [
    ...Object.entries(stackHeaders).flatMap(([role, titles]) => inStack(role, Object.keys(titles))),
    ...loans.flatMap(([from, , screens = []]) => inStack(from, screens)),
  ];
  const isFolder = (route: string) => [...routes.keys()].some((one) => one.startsWith(`${route}/`));
  expect(named.filter((route) => !routes.has(route) && !isFolder(route))).toEqual([]);
});

// Some modules have declarations for several roles. So this follows the single declarations that make up a screen, not whole files.
type Module = { declarations: Map<string, string>; imports: Map<string, readonly [file: string, name: string]> };
const modules = new Map<string, Module>();

function read(file: string): Module {
  const code = text(file);
  const parts = code.split(/^(?=(?:export )?(?:const|function) )/m);
  const declarations = new Map(
    parts.map((part) => [/^(?:export )?(?:const|function) (\w+)/.exec(part)?.[1] ?? '', part]),
  );
  const imports: Module['imports'] = new Map();
  for (const [, names = '', path = ''] of code.matchAll(/^(?:import|export) ([^'"]*?) from '((?:@|\.)[^']+)'/gm)) {
    const base = path.startsWith('@') ? path.slice(2) : join(dirname(file), path);
    const found = [`${base}.tsx`, `${base}.ts`].find((one) => existsSync(join(source, one)));
    // `src/core` only names the homes, and leads everybody to their own.
    if (!found || found.startsWith('core')) continue;
    for (const [, name = '', as = name] of names.matchAll(/(\w+)(?: as (\w+))?/g)) imports.set(as, [found, name]);
  }
  return { declarations, imports };
}

/** Tables with rows for all roles: a screen that uses one doesn't link to everything in it. */
const TABLES = ['catalogue', 'ALL_NOTICES'];

/** The links in a declaration and in all declarations that it uses. */
function linksOf(file: string, name: string, seen = new Set<string>()): string[] {
  if (seen.has(`${file} ${name}`) || TABLES.includes(name)) return [];
  seen.add(`${file} ${name}`);
  const { declarations, imports } = modules.get(file) ?? read(file);
  modules.set(file, { declarations, imports });
  const code = declarations.get(name) ?? name;
  const links = linksIn(code);
  for (const [word] of code.matchAll(/\w+/g)) {
    const imported = imports.get(word);
    if (imported) links.push(...linksOf(...imported, seen));
    else if (declarations.has(word)) links.push(...linksOf(file, word, seen));
  }
  return links;
}

const roles = [
  'Student',
  'Parents',
  'Teacher',
  'Staff',
  'Principal',
  'Admin',
  'superAdmin',
  'Administrator',
  'Management',
];
test.each(roles)('every link that the role %s sees leads to a screen that it may open', (role) => {
  const mayOpen = (route: string) => {
    const [, group = '', screen = ''] = route.split('/');
    if (group.endsWith('Module)')) return worksInOffice(role);
    return `/${group}` === homeRoute(role) || ownersOf(screen, role).some((owner) => stacks[owner] === group);
  };
  const open = [...routes].filter(([route]) => mayOpen(route));
  const links = [
    ...open.flatMap(([route, file]) => linksOf(file, 'default').map((link) => [route, link] as const)),
    ...getFeatureCatalog(role).map(({ route }) => ['the search', plain(route)] as const),
  ];
  expect(links.length).toBeGreaterThan(20);
  expect(links.filter(([, link]) => !mayOpen(link)).map((way) => way.join(' leads to '))).toEqual([]);
});
