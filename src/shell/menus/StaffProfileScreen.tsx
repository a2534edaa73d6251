import BriefcaseBusiness from 'lucide-react-native/icons/briefcase-business';
import Mail from 'lucide-react-native/icons/mail';
import School from 'lucide-react-native/icons/school';
import User from 'lucide-react-native/icons/user';
import { ScrollView } from 'react-native';
import { useAuth } from '@/core/auth';
import { Rows } from '@/ui/rows';
import { Colors, RoleColors, Spacing } from '@/ui/tokens';
import { schoolName } from '../home/schoolName';

const { light, primary } = RoleColors.Staff;

/** What the school has written down about the person who is signed in. */
export function StaffProfileScreen() {
  const { userDetails: user } = useAuth();
  const facts = [
    { icon: User, title: 'Name', description: user?.name },
    { icon: BriefcaseBusiness, title: 'Role', description: user?.role },
    { icon: Mail, title: 'E-mail', description: user?.email },
    { icon: School, title: 'School', description: schoolName(user) },
  ];
  return (
    <ScrollView style={{ backgroundColor: Colors.background }} contentContainerStyle={{ padding: Spacing.base }}>
      <Rows
        rows={facts.map(({ description, ...fact }) => ({
          ...fact,
          tone: [light, primary],
          description: description || '—',
        }))}
      />
    </ScrollView>
  );
}
