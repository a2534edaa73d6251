/*
 * Builds the menu tab of a parent from a fixed table of rows and a card about the person. The card
 * prefers the guardian record and falls back on the signed-in account, so it has something to show
 * before the record arrives. MenuScreen turns the rows into buttons and puts the sign-out below
 * them.
 */
import Settings from 'lucide-react-native/icons/settings';
import Shield from 'lucide-react-native/icons/shield';
import User from 'lucide-react-native/icons/user';
import { IdentityCard } from '@/common/people/identity';
import { useGuardianRecord } from '@/common/people/records';
import { useAuth } from '@/core/auth';
import { firstText, initials } from '@/ui/text';
import { MenuScreen, menuRow, SignOut } from './MenuScreen';

export const parentMenu = [
  menuRow(User, 'My Profile', 'View and edit your profile', '/(parentScreen)/profile'),
  menuRow(Settings, 'Change Password', 'Update your account password', '/(parentScreen)/changePassword'),
  menuRow(Shield, 'Privacy Policy', 'How we collect and use your data', '/(mainScreen)/privacyPolicy'),
];

export function ParentMenuScreen() {
  const { userDetails: user } = useAuth();
  const { record } = useGuardianRecord();
  // An empty string counts as missing, just as null does, and 'Parent' keeps the card from having
  // no name.
  const name = firstText(record?.guardianName, user?.name, 'Parent');
  const card = (
    <IdentityCard
      initials={initials(name, { words: 1 })}
      name={name}
      badge="PARENT"
      badgeLast
      line={firstText(record?.guardianEmail, user?.email)}
    />
  );
  return <MenuScreen title="Account" card={card} rows={parentMenu} footer={<SignOut label="Log Out" />} />;
}
