/*
 * Builds the menu tab of a principal. The card takes each line from the principal's record or,
 * where that has nothing, from the account, so it changes once the record has loaded. The rows
 * come from a fixed table, which the route test reads as well.
 */
import GraduationCap from 'lucide-react-native/icons/graduation-cap';
import MapPinned from 'lucide-react-native/icons/map-pinned';
import Shield from 'lucide-react-native/icons/shield';
import User from 'lucide-react-native/icons/user';
import { IdentityCard } from '@/common/people/identity';
import { usePrincipalRecord } from '@/common/people/records';
import { useAuth } from '@/core/auth';
import { firstText, initials } from '@/ui/text';
import { MenuScreen, menuRow, SignOut } from './MenuScreen';

export const principalMenu = [
  menuRow(MapPinned, 'Home Visits', 'Record visits and review follow-up', '/(principalScreen)/homeVisits'),
  menuRow(User, 'My Profile', 'View and edit your profile', '/(principalScreen)/profile'),
  menuRow(GraduationCap, 'Exam Routine', 'View your exam routine', '/(principalScreen)/examRoutine'),
  menuRow(Shield, 'Privacy Policy', 'How we collect and use your data', '/(mainScreen)/privacyPolicy'),
];

export function PrincipalMenuScreen() {
  const { userDetails: user } = useAuth();
  const { record } = usePrincipalRecord();
  // No fixed word ends this list; if neither source has a name, the initials use 'P'.
  const name = firstText(record?.fullName, user?.name);
  const card = (
    <IdentityCard
      initials={initials(name, { fallback: 'P' })}
      name={name}
      line={`Email: ${firstText(record?.email, user?.email)}`}
    />
  );
  // With `arrows` off, each row gets null for `leads`, and without a title the rows stand outside
  // a Section.
  return <MenuScreen card={card} rows={principalMenu} arrows={false} footer={<SignOut label="Log Out" />} />;
}
