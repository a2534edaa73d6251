/*
 * Shows the management menu as a card with the user's name above a fixed list of rows, with a
 * sign-out button as the footer. The rows are made once at load and don't pass through
 * `useVisibleTiles`, so they don't vary with the school's features.
 */
import Bell from 'lucide-react-native/icons/bell';
import CalendarDays from 'lucide-react-native/icons/calendar-days';
import Crown from 'lucide-react-native/icons/crown';
import Newspaper from 'lucide-react-native/icons/newspaper';
import School from 'lucide-react-native/icons/school';
import Settings from 'lucide-react-native/icons/settings';
import Shield from 'lucide-react-native/icons/shield';
import UserRoundCog from 'lucide-react-native/icons/user-round-cog';
import Users from 'lucide-react-native/icons/users';
import { GradientCard } from '@/common/people/identity';
import { useAuth } from '@/core/auth';
import { initials } from '@/ui/text';
import { Colors } from '@/ui/tokens';
import { MenuScreen, menuRow, SignOut } from './MenuScreen';

/**
 * The first seven rows lead to the same routes as `MANAGEMENT_HOME_TILES`, in another order;
 * Settings and Privacy Policy are extra.
 */
export const managementMenu = [
  menuRow(School, 'School Details', 'View school information', '/(managementScreen)/schoolDetails'),
  menuRow(Users, 'Teacher List', 'Browse all teachers', '/(managementScreen)/teacherList'),
  menuRow(UserRoundCog, 'Staff List', 'Browse all staff', '/(managementScreen)/staffList'),
  menuRow(Crown, 'Principal Details', 'Principal contact and profile', '/(managementScreen)/principalDetails'),
  menuRow(CalendarDays, 'Calendar', 'Academic calendar and events', '/(ManagementTabs)/calendar'),
  menuRow(Bell, 'Notices', 'School notices and announcements', '/(managementScreen)/notices'),
  menuRow(Newspaper, 'Recent News', 'Latest school news', '/(managementScreen)/recentNews'),
  menuRow(Settings, 'Settings', 'Academic and fiscal year preferences', '/(ManagementTabs)/settings'),
  menuRow(Shield, 'Privacy Policy', 'How we collect and use your data', '/(mainScreen)/privacyPolicy'),
];

export function ManagementMenuTab() {
  // The fallback covers both missing user details and a missing name, and it feeds the initials
  // too, so the card has text in either case.
  const name = useAuth().userDetails?.name ?? 'Management';
  const card = <GradientCard band initials={initials(name, { words: 1 })} name={name} line="School Management" />;
  // The rows are a constant, so this screen has no list of its own to load again.
  return (
    <MenuScreen
      card={card}
      rows={managementMenu}
      arrows={false}
      refreshes={false}
      footer={<SignOut label="Sign Out" fill={Colors.errorLight} />}
    />
  );
}
