/*
 * Holds, for each role, the list of screens that can be found by search, and turns the list for
 * one role into objects with an icon, a label and a route. The lists are written as short tuples
 * to keep them readable, and getFeatureCatalog unpacks them on each call. The order of the rows is
 * the order that callers receive.
 */
import Bell from 'lucide-react-native/icons/bell';
import BookOpen from 'lucide-react-native/icons/book-open';
import CalendarDays from 'lucide-react-native/icons/calendar-days';
import ClipboardList from 'lucide-react-native/icons/clipboard-list';
import GraduationCap from 'lucide-react-native/icons/graduation-cap';
import Library from 'lucide-react-native/icons/library';
import CheckSquare from 'lucide-react-native/icons/square-check';
import User from 'lucide-react-native/icons/user';
import Users from 'lucide-react-native/icons/users';
import WalletCards from 'lucide-react-native/icons/wallet-cards';
import type { Route } from '@/common/openRoute';
import type { Icon } from '@/ui/Button';

export type FeatureCatalogItem = { icon: Icon; label: string; route: Route };
/**
 * The compact form used inside the lists. getFeatureCatalog unpacks it by position, so the order
 * of the three parts must stay in step with the destructuring there.
 */
type Row = readonly [icon: Icon, label: string, route: Route];

/**
 * Kept outside the catalogue because two keys, `parent` and `parents`, point to this same array. A
 * row changed here changes for both spellings of the role.
 */
const parent: readonly Row[] = [
  [CalendarDays, 'Academic Calendar', '/(parentScreen)/calendar'],
  [Bell, 'Notices', '/(parentScreen)/notices'],
  [User, 'Profile', '/(parentScreen)/profile'],
  [ClipboardList, 'Homework', '/(parentScreen)/homework'],
  [CheckSquare, 'Attendance', '/(parentScreen)/attendance'],
  [GraduationCap, 'Results', '/(parentScreen)/result'],
  [WalletCards, 'Fees', '/(parentScreen)/fee'],
];

/**
 * The keys must be lower case, since the lookup lowers the role before it compares. `satisfies`
 * checks the rows but keeps the exact key names in the type, which the `keyof typeof catalogue`
 * cast below relies on. A `Record<string, …>` annotation would widen them to any string.
 */
const catalogue = {
  student: [
    [CalendarDays, 'Academic Calendar', '/(mainScreen)/calendar'],
    [Bell, 'Notices', '/(mainScreen)/notices'],
    [User, 'Profile', '/(mainScreen)/profile'],
    [ClipboardList, 'Homework', '/(mainScreen)/homework'],
    [CheckSquare, 'Attendance', '/(mainScreen)/attendance'],
    [GraduationCap, 'Results', '/(mainScreen)/result'],
    [WalletCards, 'Fees', '/(mainScreen)/fee'],
    [Library, 'Library', '/(mainScreen)/library'],
  ],
  parent,
  parents: parent,
  teacher: [
    [CalendarDays, 'Academic Calendar', '/(teacherScreen)/calendar'],
    [Bell, 'Notices', '/(teacherScreen)/notices'],
    [User, 'Profile', '/(teacherScreen)/profile'],
    [CheckSquare, 'Take Attendance', '/(teacherScreen)/makeAttendance'],
    [ClipboardList, 'Homework', '/(teacherScreen)/homework'],
    [GraduationCap, 'Add Results', '/(teacherScreen)/addResult'],
    [Users, 'Student Directory', '/(teacherScreen)/studentsDirectory'],
    [Library, 'Library', '/(teacherScreen)/library'],
  ],
  principal: [
    [CalendarDays, 'Academic Calendar', '/(principalScreen)/calendar'],
    [Bell, 'Notices', '/(principalScreen)/notices'],
    [User, 'Profile', '/(principalScreen)/profile'],
    [Users, 'Students', '/(principalScreen)/studentList'],
    [Users, 'Teachers', '/(principalScreen)/teacherList'],
    [CheckSquare, 'Attendance', '/(principalScreen)/principalAttendance'],
    [GraduationCap, 'Result Ledger', '/(principalScreen)/resultLedger'],
  ],
  staff: [
    [CalendarDays, 'Academic Calendar', '/(staffScreen)/academicCalendar'],
    [ClipboardList, 'Assignments', '/(staffScreen)/assignments'],
    [CheckSquare, 'Attendance', '/(staffScreen)/attendance'],
    [Library, 'Library', '/(staffScreen)/library'],
    [BookOpen, 'Tasks', '/(staffScreen)/tasks'],
  ],
  management: [
    [GraduationCap, 'School Details', '/(managementScreen)/schoolDetails'],
    [Users, 'Teachers', '/(managementScreen)/teacherList'],
    [Users, 'Staff', '/(managementScreen)/staffList'],
    [Bell, 'Notices', '/(managementScreen)/notices'],
  ],
  admin: [
    [Users, 'Students', '/(adminTabs)'],
    [CalendarDays, 'Calendar', '/(adminTabs)/calendar'],
    [Bell, 'News Feed', '/(adminTabs)/feed'],
    [BookOpen, 'Tasks', '/(adminScreen)/tasks'],
    [ClipboardList, 'Results', '/(adminScreen)/result'],
  ],
} satisfies Record<string, readonly Row[]>;

/** The features that a role finds by the search. A role without a list of its own gets the administrators' list. */
export function getFeatureCatalog(role?: string | null): FeatureCatalogItem[] {
  // "Teacher" and "TEACHER" both become `teacher`. A null or undefined role becomes an empty
  // string, which matches no key and so ends in the fallback.
  const key = role?.toLowerCase() ?? '';
  // Only the catalogue's own keys count. With `in`, a role such as "constructor" would match a
  // member inherited from Object, and `rows.map` would then fail because that value is not an
  // array.
  const rows: readonly Row[] = Object.hasOwn(catalogue, key)
    ? catalogue[key as keyof typeof catalogue]
    : catalogue.admin;
  // The array and its objects are new on each call, so a component that needs a stable reference
  // has to memoize the result.
  return rows.map(([icon, label, route]) => ({ icon, label, route }));
}
