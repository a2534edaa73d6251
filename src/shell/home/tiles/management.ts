/*
 * Lays out the management home as a fixed table of tiles, each tying an icon and a label to a
 * route, a module code and a colour. It is plain data in the shape that `useVisibleTiles` takes,
 * so what is shown in a given school is decided there and not here.
 */
import Bell from 'lucide-react-native/icons/bell';
import BookOpen from 'lucide-react-native/icons/book-open';
import CalendarDays from 'lucide-react-native/icons/calendar-days';
import Crown from 'lucide-react-native/icons/crown';
import School from 'lucide-react-native/icons/school';
import UserCog from 'lucide-react-native/icons/user-cog';
import Users from 'lucide-react-native/icons/users';
import { type HomeTile, tile } from '../visibleTiles';

/**
 * The same seven destinations are rows of `managementMenu`, so a route changed here must change
 * there too. Calendar alone lies under `/(ManagementTabs)`.
 */
export const MANAGEMENT_HOME_TILES: readonly HomeTile[] = [
  tile(School, 'School\nDetails', '/(managementScreen)/schoolDetails', '', 'teal'),
  tile(Users, 'Teacher\nList', '/(managementScreen)/teacherList', 'VORTANIS-teachers-list', 'indigo'),
  tile(Crown, 'Principal\nDetails', '/(managementScreen)/principalDetails', '', 'red'),
  tile(CalendarDays, 'Calendar', '/(ManagementTabs)/calendar', 'VORTANIS-academic-calendar', 'teal'),
  tile(Bell, 'Notices', '/(managementScreen)/notices', 'VORTANIS-notifications-notice', 'amber'),
  tile(BookOpen, 'Recent\nNews', '/(managementScreen)/recentNews', 'VORTANIS-notifications-news', 'slate'),
  tile(UserCog, 'Staff\nList', '/(managementScreen)/staffList', 'VORTANIS-staffs-list', 'teal'),
];
