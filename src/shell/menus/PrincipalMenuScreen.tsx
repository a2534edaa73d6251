import GraduationCap from 'lucide-react-native/icons/graduation-cap';
import MapPinned from 'lucide-react-native/icons/map-pinned';
import Shield from 'lucide-react-native/icons/shield';
import User from 'lucide-react-native/icons/user';
import { initials } from '@/ui/text';
import { usePrincipalRecord } from '../records';
import { IdentityCard, MenuScreen, menuRow, SignOut } from './MenuScreen';

export const principalMenu = [
  menuRow(MapPinned, 'Home Visits', 'Record visits and review follow-up', '(principalScreen)/homeVisits'),
  menuRow(User, 'My Profile', 'View and edit your profile', '(principalScreen)/profile'),
  menuRow(GraduationCap, 'Exam Routine', 'View your exam routine', '(principalScreen)/examRoutine'),
  menuRow(Shield, 'Privacy Policy', 'How we collect and use your data', '(mainScreen)/privacyPolicy'),
];

export function PrincipalMenuScreen() {
  const { record } = usePrincipalRecord();
  const card = (
    <IdentityCard
      colors="Principal"
      initials={initials(record?.fullName, { fallback: 'P' })}
      name={record?.fullName ?? ''}
      line={`Email: ${record?.email ?? ''}`}
    />
  );
  return (
    <MenuScreen
      colors="Principal"
      card={card}
      rows={principalMenu}
      arrows={false}
      footer={<SignOut label="Log Out" />}
    />
  );
}
