/*
 * Builds three menu pages for school staff from one private component, Hub, which shows a header,
 * a quiet intro and a column of link cards. The exported screens hold no state and fetch nothing:
 * each hands Hub its wording and its routes, and a tap on a card is left to LinkCard. What tells
 * the cards apart visually comes from their position in the array, not from their content.
 */
import Search from 'lucide-react-native/icons/search';
import UserPlus from 'lucide-react-native/icons/user-plus';
import Users from 'lucide-react-native/icons/users';
import { ModuleHeader } from '@/common/headers/ModuleHeader';
import { LinkCard } from '@/common/LinkCard';
import type { Route } from '@/common/openRoute';
import { Page } from '@/ui/Page';
import { Words } from '@/ui/Words';

/**
 * The order of `cards` decides the sequence on the page and, through the index, the look of each
 * card. Titles must differ within one page, because they double as React keys.
 */
type HubProps = {
  title: string;
  intro: string;
  /** The cards that open the form, the list and the search. */
  cards: readonly (readonly [title: string, text: string, route: Route])[];
};

/**
 * Looks are matched by index: card 0 is emerald, card 1 sky, card 2 violet. A fourth card would
 * have index 3, find nothing here and fall back to the emerald entry. Reordering a page's cards
 * therefore moves the icons to other cards.
 */
const LOOKS = [
  { icon: UserPlus, tone: 'emerald' },
  { icon: Users, tone: 'sky' },
  { icon: Search, tone: 'violet' },
] as const;

/** The page from which administrators and staff open lists of people. Principals open the same lists from their home. */
const Hub = ({ title, intro, cards }: HubProps) => (
  <Page header={<ModuleHeader kicker="School Admin" title={title} />} gap="md">
    <Words quiet style={{ lineHeight: 20 }}>
      {intro}
    </Words>
    {cards.map(([name, text, route], at) => (
      <LinkCard key={name} {...(LOOKS[at] ?? LOOKS[0])} title={name} text={text} route={route} />
    ))}
  </Page>
);

/**
 * The middle card leads into the principal's route group, while adding and searching have routes
 * in the student group.
 */
export const StudentModuleScreen = () => (
  <Hub
    title="Student Module"
    intro="Add students, open the student list, and view profiles. Swipe a student left in the list to reset their password."
    cards={[
      ['Add Student', 'Create a new student account with class and section', '/(studentModule)/add'],
      ['Student List', 'View students, open profile, and check class details', '/(principalScreen)/studentList'],
      ['Student Profile', 'Search the list and open a complete student profile', '/(studentModule)/profile'],
    ]}
  />
);

export const StaffModuleScreen = () => (
  <Hub
    title="Staff Module"
    intro="Open staff records and profiles from one place. Swipe a staff member left in the list to reset their password."
    cards={[
      ['Add Staff', 'Staff creation form will be added here next', '/(principalScreen)/staffList'],
      ['Staff List', 'View staff, open profile, and manage records', '/(principalScreen)/staffList'],
      ['Staff Profile', 'Search the list and open a complete staff profile', '/(staffModule)/profile'],
    ]}
  />
);

export const TeacherModuleScreen = () => (
  <Hub
    title="Teacher Module"
    intro="Open teacher records and profiles from one place. Swipe a teacher left in the list to reset their password."
    cards={[
      ['Add Teacher', 'Teacher creation form will be added here next', '/(principalScreen)/teacherList'],
      ['Teacher List', 'View teachers, open profile, and manage records', '/(principalScreen)/teacherList'],
      ['Teacher Profile', 'Search the list and open a complete teacher profile', '/(teacherModule)/profile'],
    ]}
  />
);
