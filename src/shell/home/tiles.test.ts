/*
 * Tests which tiles each kind of user finds on the home, and how tiles are sorted under headings.
 * The real lists of tiles go through filterByModuleAccess with the codes a school has, and then
 * through the rule of that home, which may bring tiles back. The grouping tests check that no tile
 * is lost on the way.
 */
import { filterByModuleAccess } from '@/core/schoolFeatures';
import { ADMIN_MENU_ITEMS } from './tiles/admin';
import { MANAGEMENT_HOME_TILES } from './tiles/management';
import { PARENT_HOME_TILES } from './tiles/parent';
import { PRINCIPAL_HOME_TILES } from './tiles/principal';
import { STAFF_HOME_TILES } from './tiles/staff';
import { EXPLORE_TILES, STUDENT_HOME_TILES } from './tiles/student';
import { TEACHER_HOME_TILES } from './tiles/teacher';
import { categorizeHomeItem, groupHomeItemsByCategory } from './viewMode';
import { allRatherThanNone, alwaysVisibleLast, type HomeTile } from './visibleTiles';

/**
 * The plainest rule: what the school has enabled, and nothing else. It takes the place of the
 * rules that also look at the full list.
 */
const enabledOnly = (enabled: HomeTile[]) => enabled;

// Each row has the tiles, the rule, the codes of the school, and the labels that must be shown, in
// order, or hidden. Lunch shows how alwaysVisibleLast works: with its code it stands second,
// without it among the tiles that follow the enabled ones. A parent whose school enables none of
// the parents' tiles sees them all.
test.each([
  [
    'a student',
    STUDENT_HOME_TILES,
    alwaysVisibleLast,
    ['VORTANIS-lunch', 'VORTANIS-accounts'],
    'Notifications, Lunch, Fees, Result, Curriculum, Attendance, Library, Assignments',
    'Homework, Calendar',
  ],
  [
    'a student of a school without features',
    STUDENT_HOME_TILES,
    alwaysVisibleLast,
    [],
    'Notifications, Result, Curriculum, Attendance, Library, Lunch, Assignments',
    'Fees, Homework, Calendar',
  ],
  ['the cards that a student explores', EXPLORE_TILES, enabledOnly, ['VORTANIS-accounts'], 'Fees', 'Results, Homework'],
  [
    'a parent',
    PARENT_HOME_TILES,
    allRatherThanNone,
    ['VORTANIS-feedback'],
    'Feedback, Observations',
    'Fees, Attendance',
  ],
  [
    'a parent of a school without features',
    PARENT_HOME_TILES,
    allRatherThanNone,
    ['VORTANIS-lunch'],
    'Fees, Feedback, Attendance',
    '',
  ],
  [
    'a staff member',
    STAFF_HOME_TILES,
    enabledOnly,
    ['VORTANIS-students-list'],
    'Student Module',
    'Teacher Module, Salary',
  ],
  ['a principal', PRINCIPAL_HOME_TILES, enabledOnly, [], 'Daybook, Task Management, Salary', 'Hostel, Students List'],
  ['an administrator', ADMIN_MENU_ITEMS, enabledOnly, [], '', 'Feedback, Fee Payment'],
  [
    'management',
    MANAGEMENT_HOME_TILES,
    enabledOnly,
    ['VORTANIS-calendar'],
    'School Details, Principal Details',
    'Notices, Calendar',
  ],
])('%s sees the tiles that the school uses', (_who, tiles, rule, codes, shown, hidden) => {
  // The labels of the tiles that the test names. The school may get or lose other tiles.
  const among = (some: readonly HomeTile[]) =>
    some
      .map(({ label }) => label.replace('\n', ' '))
      .filter((label) => `${shown}, ${hidden}`.split(', ').includes(label));
  expect(among(rule(filterByModuleAccess(tiles, codes), tiles)).join(', ')).toBe(shown);
  // Every label named in a row must exist among the tiles. Otherwise a renamed tile would pass as
  // hidden.
  expect(among(tiles).sort()).toEqual(`${shown}, ${hidden}`.split(', ').filter(Boolean).sort());
});

test.each([
  ['students', STUDENT_HOME_TILES],
  ['parents', PARENT_HOME_TILES],
  ['teachers', TEACHER_HOME_TILES],
  ['staff', STAFF_HOME_TILES],
  ['administrators', ADMIN_MENU_ITEMS],
])('%s find every tile under one heading, in the order of the home', (_who, tiles) => {
  const groups = groupHomeItemsByCategory<HomeTile>(tiles).map(({ items }) => items);
  // The length shows that no tile is missing or filed twice; the comparison after it shows that
  // each group keeps the order of the home.
  expect(groups.flat()).toHaveLength(tiles.length);
  for (const items of groups) expect(items).toEqual(tiles.filter((tile) => items.includes(tile)));
  // A group without tiles would be a heading with nothing under it.
  expect(groups).not.toContainEqual([]);
});

// Some labels fit two headings, and one has to win: "Exam Result" goes to the results, "Attendance
// report card" to attendance. "CAS" counts as a word, not as the start of "Casual". What fits
// nowhere, even a missing label, ends up in "others".
test.each([
  ['Exam Result', 'result'],
  ['Attendance report card', 'attendance'],
  ['Check-out', 'attendance'],
  ['Student\nIN / OUT', 'others'],
  ['CAS Setup', 'exam'],
  ['Casual', 'others'],
  ['Marks Entry', 'others'],
  [undefined, 'others'],
])('%s is filed under %s', (label, category) => {
  expect(categorizeHomeItem(label)).toBe(category);
});
