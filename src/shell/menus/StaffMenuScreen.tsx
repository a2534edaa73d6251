import BookOpen from 'lucide-react-native/icons/book-open';
import Calendar from 'lucide-react-native/icons/calendar';
import Camera from 'lucide-react-native/icons/camera';
import Clock from 'lucide-react-native/icons/clock';
import MapPinned from 'lucide-react-native/icons/map-pinned';
import Shield from 'lucide-react-native/icons/shield';
import User from 'lucide-react-native/icons/user';
import { IdentityCard } from '@/common/people/identity';
import { useAuth } from '@/core/auth';
import { ScreenColors } from '@/ui/palette';
import { firstText, initials } from '@/ui/text';
import { RoleColors } from '@/ui/tokens';
import { staffWord } from '../TopBars';
import { MenuScreen, menuRow, SignOut } from './MenuScreen';

export const staffMenu = [
  menuRow(MapPinned, 'Home Visits', 'Record visits and review follow-up', '/(staffScreen)/homeVisits'),
  menuRow(User, 'My Profile', 'View and edit your profile', '/(staffScreen)/profile'),
  menuRow(Calendar, 'Attendance', 'Check your attendance record', '/(staffScreen)/attendance'),
  menuRow(Camera, 'Student Photos', 'Capture and replace student photos', '/(staffScreen)/studentPhotos'),
  menuRow(BookOpen, 'Assignments', 'View pending assignments', '/(staffScreen)/assignments'),
  menuRow(Clock, 'Leave Notes', 'Apply for leave', '/(staffScreen)/leaveNotes'),
  menuRow(Shield, 'Privacy Policy', 'How we collect and use your data', '/(mainScreen)/privacyPolicy'),
];

export function StaffMenuScreen() {
  const { userDetails: user } = useAuth();
  // A 'superAdmin' comes out as 'Staff', so the badge reads STAFF. The word must be a key of
  // RoleColors, which is read with it below.
  const role = staffWord(user?.role);
  const card = (
    <IdentityCard
      pale
      initials={initials(firstText(user?.name, user?.email), { fallback: 'S' })}
      name={firstText(user?.name, `${role} Member`)}
      badge={role.toUpperCase()}
      line={user?.email ?? ''}
    />
  );
  // MenuScreen reads the colours with useScreenColors, so the provider has to stand around it;
  // otherwise rows without a tone would miss the role's colours.
  return (
    <ScreenColors value={RoleColors[role]}>
      <MenuScreen card={card} rows={staffMenu} footer={<SignOut label="Log Out" />} />
    </ScreenColors>
  );
}
