/*
 * Checks which roles a school's setting lets in and which definition a role text gets.
 */
import { enabledRoles, getRoleDefinition } from './roles';

// Of two names for one role the first decides: administrator false beats a later admin true. Only
// a real true counts, not "true" or 1.
test.each<[unknown, string[]]>([
  [
    ['student', ' Teacher ', 7, null, 'Driver'],
    ['Student', 'Teacher'],
  ],
  [
    ['PARENT', 'administrator'],
    ['Parents', 'Admin'],
  ],
  [{ admin: true, administrator: false }, ['Admin']],
  [{ administrator: false, admin: true, staff: true }, ['Staff']],
  [{ student: 'true', Teacher: 1 }, []],
  [[], []],
  [{}, []],
  ['Student', []],
  [null, []],
])('the setting %j lets in %j', (setting, roles) =>
  expect(enabledRoles(setting).map(({ value }) => value)).toEqual(roles),
);

test.each([
  ['parent', 'Parents'],
  [' MANAGEMENT ', 'Management'],
  ['superAdmin', 'Student'],
  [undefined, 'Student'],
])('the role text %j is drawn as %s', (text, role) => expect(getRoleDefinition(text).value).toBe(role));
