import { globSync } from 'node:fs';
import { stackHeaders } from './RoleStack';
import { routesToCome } from './routesToCome';

/** Every address that a file of the route tree answers, with its groups. */
const routes = globSync('**/*.tsx', { cwd: `${__dirname}/../routes` })
  .filter((file) => !/_layout|\+/.test(file))
  .map((file) => `/${file.replace(/(\/?index)?\.tsx$/, '')}`);

const stacks = {
  Student: '(mainScreen)',
  Parent: '(parentScreen)',
  Teacher: '(teacherScreen)',
  Principal: '(principalScreen)',
  Staff: '(staffScreen)',
  Admin: '(adminScreen)',
  Management: '(managementScreen)',
};

const named: Record<string, string[]> = {
  'the headers of the stacks': Object.entries(stackHeaders).flatMap(([role, headers]) =>
    Object.keys(headers).map((route) => `/${stacks[role as keyof typeof stacks]}/${route}`),
  ),
};

test.each(Object.entries(named))('%s name routes that exist or are still to come', (_where, names) => {
  expect(names.filter((route) => !routes.includes(route) && !routesToCome.includes(route))).toEqual([]);
});

test('a finished screen leaves the list of routes to come, and nothing new enters it', () => {
  expect(routesToCome.filter((route) => routes.includes(route))).toEqual([]);
  expect(routesToCome.length).toBeLessThanOrEqual(183);
});
