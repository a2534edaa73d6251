/*
 * Builds the menu tab of a teacher from a card and a fixed table of rows. The name comes from the
 * teacher's record or else from the account, while the ID can come only from the record.
 * MenuScreen draws the rows with their arrows, and a press opens the row's route through
 * openRoute.
 */
import BriefcaseBusiness from 'lucide-react-native/icons/briefcase-business';
import Calendar from 'lucide-react-native/icons/calendar';
import Camera from 'lucide-react-native/icons/camera';
import ClipboardCheck from 'lucide-react-native/icons/clipboard-check';
import GraduationCap from 'lucide-react-native/icons/graduation-cap';
import MapPinned from 'lucide-react-native/icons/map-pinned';
import Settings from 'lucide-react-native/icons/settings';
import Shield from 'lucide-react-native/icons/shield';
import User from 'lucide-react-native/icons/user';
import UsersRound from 'lucide-react-native/icons/users-round';
import { IdentityCard } from '@/common/people/identity';
import { useTeacherRecord } from '@/common/people/records';
import { useAuth } from '@/core/auth';
import { firstText, initials } from '@/ui/text';
import { MenuScreen, menuRow, SignOut } from './MenuScreen';

/**
 * The route test reads this table too. A row must lead into the home group of the teacher, or to a
 * screen that the stacks let a teacher open in another group, as the privacy policy in
 * (mainScreen) does.
 */
export const teacherMenu = [
  menuRow(MapPinned, 'Home Visits', 'Record visits and review follow-up', '/(teacherScreen)/homeVisits'),
  menuRow(GraduationCap, 'Students', 'View students in your assigned classes', '/(teacherScreen)/studentsDirectory'),
  menuRow(UsersRound, 'Teachers', 'View and call teacher colleagues', '/(teacherScreen)/teachersDirectory'),
  menuRow(BriefcaseBusiness, 'Staff', 'View and call school staff', '/(teacherScreen)/staffDirectory'),
  menuRow(User, 'My Profile', 'View and edit your profile', '/(teacherScreen)/profile'),
  menuRow(Calendar, 'Teacher Attendance', 'Check your attendance record', '/(teacherScreen)/teacherAttendance'),
  menuRow(ClipboardCheck, 'Result V2', 'Create attendance and project evaluations', '/(teacherScreen)/resultV2'),
  menuRow(Camera, 'Student Photos', 'Capture and replace student photos', '/(teacherScreen)/studentPhotos'),
  menuRow(Settings, 'Change Password', 'Update your account password', '/(teacherScreen)/changePassword'),
  menuRow(Shield, 'Privacy Policy', 'How we collect and use your data', '/(mainScreen)/privacyPolicy'),
];

export function TeacherMenuScreen() {
  const { userDetails: user } = useAuth();
  const { record } = useTeacherRecord();
  // The account fills in while the record is on its way. If both lack a name, the initials use
  // 'T'.
  const name = firstText(record?.fullName, user?.name);
  // Without `?? ''` the template would print the word "undefined" as long as there is no record.
  const card = (
    <IdentityCard initials={initials(name, { fallback: 'T' })} name={name} badge={`ID: ${record?.generatedId ?? ''}`} />
  );
  return <MenuScreen card={card} rows={teacherMenu} footer={<SignOut label="Log Out" />} />;
}
