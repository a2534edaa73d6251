/*
 * Lists the name, role, e-mail and school of the signed-in account as facts, each with its own
 * icon, for reading only.
 */
import BriefcaseBusiness from 'lucide-react-native/icons/briefcase-business';
import Mail from 'lucide-react-native/icons/mail';
import School from 'lucide-react-native/icons/school';
import User from 'lucide-react-native/icons/user';
import { Facts } from '@/common/Facts';
import { schoolName } from '@/common/schoolName';
import { useAuth } from '@/core/auth';
import { Page } from '@/ui/Page';

/** The school's record of the signed-in person. */
export function StaffProfileScreen() {
  const { userDetails: user } = useAuth();
  // Each entry is a label, a value, the text for a missing value and the icon; `as const` keeps
  // them tuples, not loose arrays.
  const facts = [
    ['Name', user?.name, '—', { icon: User }],
    ['Role', user?.role, '—', { icon: BriefcaseBusiness }],
    ['E-mail', user?.email, '—', { icon: Mail }],
    ['School', schoolName(user), '—', { icon: School }],
  ] as const;
  return (
    <Page>
      <Facts sections={[['', User, facts]]} />
    </Page>
  );
}
