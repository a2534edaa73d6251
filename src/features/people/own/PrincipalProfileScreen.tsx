/*
 * Shows a principal's own record as a banner with name and ID above five sections of facts.
 * Profile takes the hook's answer and deals with loading and failure, so the render function can
 * rely on a record being present. Rows given null are deliberate placeholders in the layout: they
 * stay visible and read "N/A" through OwnFacts.
 */
import Car from 'lucide-react-native/icons/car';
import GraduationCap from 'lucide-react-native/icons/graduation-cap';
import HeartPulse from 'lucide-react-native/icons/heart-pulse';
import Info from 'lucide-react-native/icons/info';
import User from 'lucide-react-native/icons/user';
import { deviceDate } from '@/calendar/written';
import { PrincipalHeader } from '@/common/headers/roleHeaders';
import { GradientCard } from '@/common/people/identity';
import { usePrincipalRecord } from '@/common/people/records';
import { initials } from '@/ui/text';
import { OwnFacts } from './OwnFacts';
import { Badge, MISSING, Profile } from './Profile';

/**
 * The hook is called while this component renders, not inside the render function, so it runs on
 * every render whether or not a record has arrived.
 */
export const PrincipalProfileScreen = () => (
  <Profile
    own={usePrincipalRecord('cache-and-network', true)}
    header={<PrincipalHeader title="My Profile" subtitle="Principal Details" />}
  >
    {(one) => {
      // Trimming comes before the fallback: a name of three spaces becomes empty and then "N/A".
      // Without the trim the spaces would count as a name and the banner would look blank.
      const name = one.fullName?.trim() || MISSING;
      // Allergies are passed without an empty-list default, so an unrecorded value reads "N/A" and
      // only a list that is really empty reads "None".
      return (
        <>
          <GradientCard initials={initials(name)} name={name}>
            <Badge text={`ID: ${one.principalId || MISSING}`} />
          </GradientCard>
          <OwnFacts
            capitals="labels"
            title="Personal Information"
            icon={User}
            facts={{
              Email: one.email,
              Phone: one.phone,
              'Temporary Address': null,
              'Permanent Address': null,
              'Date of Birth': `${deviceDate(one.dateOfBirthAD) || '-'} || ${MISSING}`,
            }}
          />
          <OwnFacts
            capitals="labels"
            title="Academic Information"
            icon={GraduationCap}
            facts={{ Class: null, Section: null, 'Roll Number': null }}
          />
          <OwnFacts
            capitals="labels"
            title="Transport Information"
            icon={Car}
            facts={{ 'Vehicle Number': null, 'Pickup Point': null }}
          />
          <OwnFacts
            capitals="labels"
            title="Health Information"
            icon={HeartPulse}
            facts={{
              'Blood Group': one.bloodGroup,
              'Health Issues': null,
              Allergies: one.allergies,
              Medications: null,
            }}
          />
          <OwnFacts
            capitals="labels"
            title="Miscellaneous Information"
            icon={Info}
            facts={{ Ethnicity: one.ethnicity, Status: null, 'Postal Code': null, 'Hostel Student': 'No' }}
          />
        </>
      );
    }}
  </Profile>
);
